#include "games/jigsaw/JigsawScreen.h"

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "games/jigsaw/JigsawPopups.h"
#include "guide/Guide.h"
#include "made/names/board.h"
#include "made/names/events.h"
#include "made/names/jigsaw.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/features/flower_sale.h"
#include "player/Rewards.h"
#include "player/ShownLater.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::flower_sale;

namespace {

constexpr Size canvas{512, 384};
constexpr Point middle{290, 230}; // of the frame
constexpr DieLook itsDie{.faces = 6, .pictures = "jigsaw/die_", .body = Colour::hex(0xe6ecf8), .tilt = 42};

constexpr HelpPage help{res::jigsaw_help,
                        {words::jigsaw_help_dice, words::jigsaw_help_throw, words::jigsaw_help_chests},
                        "quillmoor_saf_playground"};
const GuideProgress known{puzzle::lesson, puzzle::setLesson};
constexpr GuideStep itsIcon{.text = words::guide_jigsaw, .textY = 480, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsButton{.text = words::guide_throw, .textY = 480, .turn = -90, .hand = {-150, 60}};
constexpr GuideStep onceMore{
    .text = words::guide_throw_again, .lines = 1, .textY = 480, .turn = -90, .hand = {-150, -20}};

} // namespace

void LayerSerializationAeroplane::open(Node& home) {
    openPopup<LayerSerializationAeroplane>(home, 0, res::LayerJigsaw);
}

bool LayerSerializationAeroplane::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, 0, itsIcon, {icon});
}

bool LayerSerializationAeroplane::init() {
    puzzle::changeTickets();
    if (!EventLayer::init(jigsaw, res::jigsaw_board)) return false;
    die = create<Die>(itsDie, 128.f);
    ::find(panel, res::stage, res::die)->add(die);
    die->show(puzzle::face());
    if (isNarrow()) fitToTablet();
    label(res::roll_button, words::throw_die);
    showsWhere(::find(panel, res::held), item::jigsawDice);
    onPress(res::roll_button, sounds::confirm, [this] { press(); });
    onPress(res::next_page, sounds::confirm, [this] { showPage((page + 1) % puzzle::pictures); });
    onPress(res::last_page, sounds::confirm, [this] { showPage((page + puzzle::pictures - 1) % puzzle::pictures); });
    for (int chest = 0; chest < puzzle::chests; chest++)
        onPress(::find<Button>(panel, res::group, series(res::chest, chest), res::button), sounds::confirm,
                [this, chest] { showInside(chest); });
    onPress(button(res::left_side, res::play_button), sounds::confirm, [] { HomeVisit::showEast(ELayers::playLevel); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    for (const int more : {res::shop_button, res::more_button}) onPress(more, sounds::confirm, [this] { openShop(); });
    on(puzzle::changed, [this] { updateHealthily(); });
    laid = puzzle::picture();
    showPage(laid);
    updateHealthily();
    offer(0.5f, [this] { teach(); });
    return true;
}

/// The picture comes to where the panda would stand, as the die needs its room.
void LayerSerializationAeroplane::fitToTablet() {
    for (const int part : {res::puzzle, res::last_page, res::next_page})
        ::find(panel, part)->setPosition(::find(panel, part)->position() - Point{104, 0});
    const auto foot = ::find(panel, res::group);
    foot->setScale(0.88f);
    foot->setPosition(foot->position() + Point{24, 0});
}

void LayerSerializationAeroplane::updateHealthily() {
    const int dice = puzzle::dice.get();
    setAmount(::find(panel, res::held), ShownLater::landed(dice, puzzle::changed));
    setTextFloor(text(res::left_side, res::tally), outOf(puzzle::tickets(), puzzle::twoForTen.price));
    ::find<LoadingBar>(panel, res::left_side, res::progress)
        ->setPercent(100 * float(puzzle::tickets()) / puzzle::twoForTen.price);
    button(res::roll_button)->setUsable(!isTelling() && dice > 0);
    hintWhen(!isTelling() && dice < 1, words::no_dice);
}

// ---- The pictures

Point LayerSerializationAeroplane::placeOf(int picture, int piece) const {
    const auto side = float(puzzle::side(picture));
    const float column = float(piece % puzzle::side(picture)) + 0.5f, row = float(piece / puzzle::side(picture)) + 0.5f;
    return middle + Point{(column / side - 0.5f) * canvas.width, (0.5f - row / side) * canvas.height};
}

NodePtr LayerSerializationAeroplane::addPiece(int picture, int piece) {
    const auto sprite = create<Sprite>(format("jigsaw/piece_%d_%d.png", picture + 1, piece));
    sprite->setPosition(placeOf(picture, piece));
    ::find(panel, res::puzzle)->add(sprite);
    return sprite;
}

/// Pictures before the one that is being laid are complete; those after it wait.
void LayerSerializationAeroplane::showPage(int picture) {
    page = picture;
    const auto frame = image(res::puzzle);
    frame->removeChildren();
    frame->setPicture(format("jigsaw/frame_%d.png", puzzle::side(picture)));
    int there = 0;
    for (int piece = 0; piece < puzzle::pieces(picture); piece++) {
        const bool found = picture < laid || (picture == laid && laid == puzzle::picture() && puzzle::isFound(piece));
        if (!found) continue;
        addPiece(picture, piece);
        there++;
    }
    showBar(picture, there);
}

void LayerSerializationAeroplane::showBar(int picture, int found) {
    constexpr float begins = -144, length = 380, large = 1.25f;
    const int all = puzzle::pieces(picture);
    int next = 0; // chest
    while (next < puzzle::chests - 1 && found >= puzzle::goal(picture, next)) next++;
    const auto group = ::find(panel, res::group);
    ::find<LoadingBar>(group, res::bar)->run(percentTo(0.6f, 100 * float(found) / float(all)));
    for (int number = 0; number < puzzle::chests; number++) {
        const int goal = puzzle::goal(picture, number);
        const auto chest = ::find(group, series(res::chest, number));
        chest->setPosition(group->size().width / 2 + begins + length * float(goal) / float(all), chest->position().y);
        ::find<Sprite>(chest, res::button, res::picture)
            ->setPicture(format("path/%s_%d.png", found >= goal ? "opened" : "chest", number + 1));
        ::find(chest, res::tick)->setVisible(found >= goal);
        ::find(chest, res::button)->setScale(number == next && found < goal ? large : 1);
    }
}

void LayerSerializationAeroplane::showInside(int chest) {
    const auto tip = ::find(panel, res::group, series(res::chest, chest), res::tip);
    const auto holder = create<Node>();
    holder->setPosition(tip->size().width / 2, tip->size().height / 2);
    tip->removeChildren();
    tip->add(holder);
    fitRewards(holder, puzzle::inside(page, chest), {210, 92});
    popBubble(tip);
}

// ---- The story of a throw

void LayerSerializationAeroplane::press() {
    if (page != laid) showPage(laid);
    roll();
}

void LayerSerializationAeroplane::roll() {
    constexpr Seconds looks = 0.55f;
    const auto thrown = puzzle::roll();
    if (!thrown.face) return;
    beginStory();
    updateHealthily();
    playSoundHelp("quillmoor_jud_sax");
    const Seconds lies = die->roll(thrown.face, {60, -240}, {0, 0});
    const auto shown = whileHere([this, thrown] { thrown.piece < 0 ? goOn() : find(thrown); });
    toCome = holdBack(thrown.chest < 0 ? std::vector{thrown.goods} : puzzle::inside(thrown.picture, thrown.chest));
    tell(lies + looks, [this, thrown, shown] {
        if (thrown.chest < 0) toCome.clear(); // from now on the popup keeps it back
        if (thrown.allDone)
            openPopup<LayerFairConvert>(*parent(), 0, "LayerJigsawConvert", thrown, shown);
        else
            openPopup<LayerUsaReward>(*parent(), 0, "LayerJigsawReward", thrown, shown);
    });
}

/// The piece grows in its place.
void LayerSerializationAeroplane::find(const puzzle::Throw& thrown) {
    constexpr Seconds grows = 0.8f, fills = 0.6f, admired = 0.8f; // a whole picture is worth a look
    const auto frame = ::find(panel, res::puzzle);
    const auto piece = addPiece(thrown.picture, thrown.piece);
    piece->setScale(0);
    piece->setRotation(10);
    piece->run(together({scaleTo(grows, 1), sequence({wait(0.4f), rotateTo(0.2f, -10), rotateTo(0.1f, 0)})}));
    after(grows, [this, thrown, frame] {
        playSoundHelp("quillmoor_lon_worse");
        showBar(thrown.picture, int(frame->children().size()));
        if (thrown.ends) addGladEffect(*frame, "particles/confetti_burst.json", middle, {0.5f, 0.5f}, 1);
    });
    tell(grows + fills + (thrown.ends ? admired : 0),
         [this, thrown] { thrown.chest < 0 ? goOn() : openChest(thrown); });
}

void LayerSerializationAeroplane::openChest(const puzzle::Throw& thrown) {
    toCome.clear(); // from now on the chest keeps it back
    showRewards(*parent(), puzzle::inside(thrown.picture, thrown.chest), {.then = whileHere([this] { goOn(); })});
}

void LayerSerializationAeroplane::goOn() {
    if (laid != puzzle::picture()) return layNext();
    endStory();
    updateHealthily();
    puzzle::dice.get() ? teach() : offer(0.1f, [this] { openShop(); });
}

/// The next picture comes into the frame.
void LayerSerializationAeroplane::layNext() {
    constexpr Seconds fades = 0.3f;
    laid = puzzle::picture();
    const auto frame = ::find(panel, res::puzzle);
    frame->run(sequence({wait(fades), fadeTo(fades, 0), call([this] { showPage(laid); }), fadeTo(fades, 255)}));
    tell(3 * fades, [this] { goOn(); });
}

void LayerSerializationAeroplane::openShop() {
    openPopup<EnterJigsawShop>(*parent(), 0, res::LayerJigsawShop);
}

void LayerSerializationAeroplane::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide || isTelling() || !puzzle::dice.get()) return;
    const NodePtr throws = button(res::roll_button);
    if (guide->tryShow(known, 1, itsButton, {throws})) return;
    guide->tryShow(known, 2, onceMore, {throws});
}
