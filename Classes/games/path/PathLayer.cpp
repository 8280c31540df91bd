#include "games/path/PathLayer.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/core/Events.h"
#include "engine/layout/Figure.h"
#include "engine/ui/Widgets.h"
#include "events/RewardShow.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/path.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/path.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

// In percent of the way.
constexpr float stones[Path::boards] = {5, 13, 30, 38, 55, 64, 80, 89};
constexpr float chests[Path::boards / 2] = {22, 48, 73, 100};
constexpr Seconds walks = 0.5f;

} // namespace

bool PathLayer::init(const Path& itsPath, const Look& itsLook) {
    path = &itsPath;
    its = &itsLook;
    if (!EventLayer::init(path->event, its->layout)) return false;
    way = find(panel, res::path_way);
    way->setScale(std::min(1.f, float(designWidth) / 1280)); // a tablet is narrower
    panda = find(way, res::marker);
    setAmount(find(way, res::amount), Path::lastCoins);
    label(res::start_button, txt::play);
    setTextFloor(text(res::way_hint), txt::path_tickets, 2);
    onPress(res::start_button, nullptr, [this] { press(); });
    onPress(res::help_button, [this] { openHelp(*parent(), its->help); });
    for (const int button : {res::shop_button, res::more_button})
        onPress(button, [this] { TicketShop::open(*parent(), *path); });
    on(path->changed, [this] { updateHealthily(); });

    const auto step = path->goOn();
    stands = step ? step->cleared : path->get(Path::board);
    drawWay();
    updateHealthily();
    if (!step) return true;
    toCome = holdBack(step->chest);
    tell(1 / 3.f, [this, step] { showStep(*step); });
    return true;
}

NodePtr PathLayer::stone(int board) const {
    return find(way, series(res::way_stone, board));
}

NodePtr PathLayer::chestBehind(int board) const {
    return find(way, series(res::way_chest, board / 2));
}

void PathLayer::updateHealthily() {
    const bool isOpen = path->isOpen();
    const auto price = find(button(res::start_button), res::price);
    price->setVisible(!isOpen);
    setAmount(price, path->price());
    text(res::way_hint)->setVisible(!isOpen && !path->atEnd() && path->get(Path::tickets) < path->price());
    showTickets();
    if (path->get(Path::board) >= stands) return;
    stands = path->get(Path::board); // it has begun anew
    drawWay();
}

/// The way as it is where the panda stands.
void PathLayer::drawWay() {
    for (int board = 1; board <= Path::boards; board++) {
        const auto picture = find<Sprite>(stone(board));
        picture->setPicture(board <= stands ? "path/stone_done.png" : "path/stone.png");
        picture->setScale(board == stands ? 1.15f : 0.64f + 0.025f * float(board)); // the nearer, the larger
        find(picture, res::tick)->setVisible(board < stands);
        find(picture, "Text")->setVisible(board >= stands);
        if (board % 2) continue;
        const std::string look = board < stands ? "path/opened_" : "path/chest_";
        find<Sprite>(chestBehind(board), res::picture)->setPicture(look + std::to_string(board / 2) + ".png");
    }
    find<LoadingBar>(way, res::bar)->setPercent(stones[stands - 1]);
    panda->setPosition(stone(stands)->position());
}

void PathLayer::press() {
    constexpr Seconds drums = 2;
    constexpr int inFront = 5;
    if (path->atEnd()) {
        openPopup<PathRestart>(*parent(), 0, "LayerPathRestart", *path);
        return;
    }
    if (!path->play()) return TicketShop::open(*parent(), *path);
    decide();
    playSoundHelp("quillmoor_ite_interoperability");
    const auto curtain = create<Figure>(PartName(res::path_curtain));
    curtain->setPosition(float(designWidth) / 2, 360);
    curtain->play("closes", false);
    parent()->add(curtain, inFront);
    tell(drums, [this, curtain] {
        playSoundHelp("quillmoor_vow_in_place");
        curtain->play("opens", false);
        curtain->run(sequence({wait(curtain->lasts("opens")), removeSelf()}));
        if (path->isOpen()) its->openBoard(*parent()); // unless a new run has begun meanwhile
        remove();
    });
}

// ---- How the way goes on. The player has everything already; a tap hurries it

void PathLayer::showStep(const Path::Step& step) {
    stands = step.cleared;
    if (stands == Path::boards && step.chest.empty()) return press(); // all has been seen but the new beginning
    constexpr Seconds ticks = 2 / 3.f;
    playSoundHelp("quillmoor_ins_everybody");
    const auto done = stone(stands);
    find(done, res::tick)->setVisible(true);
    find(done, "Text")->setVisible(false);
    done->run(sequence({scaleTo(0.12f, done->scale().x * 1.25f), ease(Ease::backOut, scaleTo(0.3f, done->scale().x))}));
    addGladEffect(*done, "alone/tire_raise.plist", {done->size().width / 2, done->size().height / 2}, {0.5f, 0.5f}, 1);

    const bool hasChest = stands % 2 == 0;
    after(ticks, [this, hasChest] {
        if (!hasChest) return arrive();
        walkTo(chests[stands / 2 - 1], chestBehind(stands));
    });
    tell(ticks + walks, [this, step, hasChest] {
        if (hasChest) openChest(step);
    });
}

void PathLayer::walkTo(float percent, const NodePtr& place) {
    constexpr float high = 90;
    find<LoadingBar>(way, res::bar)->run(percentTo(walks, percent));
    panda->run(jumpTo(walks, place->position(), high));
}

void PathLayer::openChest(const Path::Step& step) {
    const auto chest = find<Sprite>(chestBehind(step.cleared), res::picture);
    chest->setPicture("path/opened_" + std::to_string(step.cleared / 2) + ".png");
    const auto goOn = whileHere([this] { arrive(); });
    toCome.clear(); // from now on the chest keeps it back
    showRewards(*parent(), step.chest, {.then = goOn});
}

/// On the next board.
void PathLayer::arrive() {
    if (path->atEnd()) return press();
    stands = path->get(Path::board);
    walkTo(stones[stands - 1], stone(stands));
    after(walks, [this] { drawWay(); });
}

bool PathRestart::init(const Path& path) {
    if (!Popup::init(res::path_restart)) return false;
    title(path.event.name);
    setTextFloor(text(res::message), txt::path_anew, 2);
    label(res::action_button, txt::play);
    for (const int button : {res::close_button, res::action_button}) {
        onPress(button, [this, &path] {
            path.begin();
            close();
        });
    }
    return true;
}

// ---- The shop

void TicketShop::open(Node& over, const Path& path) {
    openPopup<TicketShop>(over, 0, "LayerMagicPairShop", path);
}

std::vector<Product> TicketShop::packs(GameItem ticket) {
    return {{26, {{ticket, 75}, {item::coins, 20'000}, {item::fiveCards, 3}}},
            {27, {{ticket, 150}, {item::coins, 30'000}, {item::joker, 4}}},
            {28, {{ticket, 240}, {item::coins, 40'000}, {item::joker, 6}}}};
}

bool TicketShop::init(const Path& path) {
    if (!Popup::init(res::ticket_shop)) return false;
    title(path.event.name);
    int shown = 0;
    for (const Product& pack : packs(path.ticket)) {
        const auto card = find(panel, series(res::bundle, ++shown));
        for (int i = 0; i < int(pack.goods.size()); i++)
            setReward(find(card, series(res::part, i + 1)), pack.goods[size_t(i)]);
        setPrice(find(card, res::buy_button), pack.number);
        // The order says which event's tickets they are: others sell theirs by the same numbers.
        onPress(find<Button>(card, res::buy_button), sounds::confirm, [pack] { order(pack); });
    }
    return true;
}
