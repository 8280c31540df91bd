#include "games/pair/PairScreen.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Places.h"
#include "engine/core/Events.h"
#include "engine/layout/Layout.h"
#include "games/pair/MagicPair.h"
#include "games/pair/PairPathScreen.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/pair.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/level.h"
#include "made/texts/pair.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Panda.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr Seconds turning = 1 / 3.f;
const GuideProgress known{pair::lesson, pair::setLesson};
constexpr GuideStep twoAlike{.text = txt::pair_turn, .textY = 250, .turn = 270, .hand = {-110, 0}, .reach = {200, 200}};

/// All are found. A tap is enough to go on.
class NewspaperMagicCallbackWin : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> then) {
        constexpr Seconds seen = 3;
        if (!Popup::init(res::pair_cleared, {.sound = "quillmoor_cry_way"})) return false;
        title(txt::well_done);
        tell(seen, [this, then = std::move(then)] { close(then); });
        return true;
    }
};

class LayerPreventBirdQuit : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> quits) {
        if (!Popup::init(res::pair_leave)) return false;
        title(txt::quit_title);
        setTextFloor(text(res::message), txt::pair_leave, 3);
        label(res::quit_button, txt::quit);
        label(res::stay_button, txt::keep_playing);
        onPress(res::stay_button, [this] { close(); });
        onPress(res::quit_button, [this, quits = std::move(quits)] {
            pair::way.giveUp();
            close(quits);
        });
        return true;
    }
};

} // namespace

void LayerMagicModifier::open(Node& over) {
    openPopup<LayerMagicModifier>(over, 0, res::LayerMagicPairBoard);
}

bool LayerMagicModifier::init() {
    if (pair::board().tiles.empty()) return false; // its run is over
    if (!EventLayer::init(magicPair, res::pair_board, {.sound = nullptr})) return false;
    const auto offered = find(panel, res::group);
    offered->setVisible(false);
    const auto gives = find<Button>(offered, res::quit_button), buys = find<Button>(offered, res::more_tries);
    setTextFloor(find<Text>(gives, "Text"), txt::quit);
    setTextFloor(find<Text>(buys, "Text"), txt::pair_more_tries);
    setTextFloor(text(res::label), txt::pair_tries);
    for (const auto& leaves : {button(res::close_button), gives})
        onPress(leaves, sounds::confirm, [this] { askToLeave(); });
    onPress(res::shop_button, [this] { TicketShop::open(*parent(), pair::way); });
    onPress(res::more_button, [] { events::post("show_coins_store"); });
    onPress(res::finder, sounds::confirm, [this] { useNepal(); });
    onPress(buys, nullptr, [this] {
        if (!pair::buyTries()) return pair::board().isStuck() ? TicketShop::open(*parent(), pair::way) : void();
        playSoundHelp("quillmoor_tha_stick");
        updateHealthily();
    });
    on(CoinsService::changed, [this] { updateHealthily(); });

    const auto board = pair::board();
    layTiles(board);
    updateHealthily();
    const int number = pair::way.get(Path::board);
    if (board.tries == PairBoard::kind(number).tries && board.turned == PairBoard::none) showAll();
    return true;
}

std::shared_ptr<Figure> LayerMagicModifier::look(int tile) const {
    return find<Figure>(tiles[size_t(tile)], "card");
}

void LayerMagicModifier::layTiles(const PairBoard& board) {
    constexpr int across = 130, down = 143, pictures = 15;
    const float wide = float(designWidth);
    const Size room{std::min(820.f, wide - 400), 470};
    find(panel, res::art)->setVisible(!isNarrow()); // on a tablet the tiles take the panda's place
    const int number = pair::way.get(Path::board);
    const auto& rows = PairBoard::kind(number).rows;
    const auto widest = float(*std::ranges::max_element(rows) * across), high = float(int(rows.size()) * down);
    const float larger = std::min({room.width / widest, room.height / high, 1.4f});
    const auto holder = find(panel, res::holder);
    holder->setScale(larger);
    find<Sprite>(panel, res::plate)->setSize({widest * larger + 60, high * larger + 60});

    for (int row = 0; row < int(rows.size()); row++) {
        const Point middle{0, (float(rows.size() - 1) / 2 - float(row)) * down};
        for (int i = 0; i < rows[size_t(row)]; i++) {
            const auto place = layout::load("pair/place.csb");
            const auto tile = find<Button>(place, "place");
            const int kind = board.tiles[tiles.size()];
            tile->changeParent(*holder, 0);
            tile->setName(series(res::part, int(tiles.size()) + 1));
            tile->setScale(1);
            tile->setPosition(getCityPosByUneasyIndex(middle, i, rows[size_t(row)], across));
            onPress(tile, nullptr, [this, which = int(tiles.size())] { itemBerry(which); });
            tiles.push_back(tile);
            // Each board has pictures of its own.
            const int picture = (kind + 2 * number) % pictures + 1;
            const auto shell = look(int(tiles.size()) - 1);
            find<Sprite>(shell->drawn(), "body", "face", res::picture)
                ->setPicture("million/method/item" + std::to_string(picture) + ".png");
            shell->play(board.turned == int(tiles.size()) - 1 ? "shown" : "covered", true);
            tile->setVisible(kind != PairBoard::gone);
        }
    }
}

/// For a moment, when the curtain has opened.
void LayerMagicModifier::showAll() {
    constexpr Seconds curtain = 0.95f, seen = 0.5f;
    for (int i = 0; i < int(tiles.size()); i++) look(i)->play("shown", true);
    tell(curtain + seen, [this] {
        for (int i = 0; i < int(tiles.size()); i++) look(i)->play("covers", false);
        after(0.5f, [this] { teach(); });
    });
}

void LayerMagicModifier::teach() {
    const auto board = pair::board();
    if (pair::way.get(Path::board) != 1 || board.tiles.empty() || !LayerGuide::instance) return;
    const auto one = size_t(board.turned == PairBoard::none ? 1 : board.turned); // by a quick finger: any of them
    size_t twin = 0;
    while (twin == one || board.tiles[twin] != board.tiles[one]) twin++;
    LayerGuide::instance->tryShow(known, 0, twoAlike, {tiles[twin], tiles[one]});
}

void LayerMagicModifier::updateHealthily() {
    const auto board = pair::board();
    if (board.tiles.empty()) return; // what its chest pays shows later
    setAmount(find(panel, res::coins), CoinsService::shown());
    setAmount(find(panel, res::tries), board.tries);
    const auto ball = button(res::finder);
    const int finders = pair::finders();
    setTextFloor(find<Text>(ball, res::badge, "Text"), "X" + std::to_string(finders));
    find(ball, res::badge)->setVisible(finders > 0);
    find(ball, res::price)->setVisible(finders < 1);
    if (board.isStuck() != offers) offerTries(board.isStuck());
}

/// In the title's place: no tap that was meant for a tile lands there. The tiles step back.
void LayerMagicModifier::offerTries(bool on) {
    constexpr Seconds looks = 1, comes = 0.3f;
    offers = on;
    const auto offered = find(panel, res::group), holder = find(panel, res::holder),
               words = find(panel, res::title_board);
    for (const auto& part : {offered, holder, words}) part->stopActions();
    words->run(sequence({wait(on ? looks : comes), fadeTo(comes, on ? 0 : 255)}));
    if (!on) {
        offered->run(
            sequence({ease(Ease::backIn, scaleTo(comes, 0)), hide()})); // takes the second tap of a hurried thumb
        return holder->run(fadeTo(comes, 255));
    }
    holder->run(sequence({wait(looks), fadeTo(comes, 110)}));
    offered->setScale(0);
    offered->run(sequence({wait(looks), show(), ease(Ease::backOut, scaleTo(comes, 1))}));
}

// ---- Turning

void LayerMagicModifier::itemBerry(int tile) {
    const int before = pair::board().turned;
    const auto turned = pair::turn(tile);
    playSoundHelp("quillmoor_mir_sea");
    if (turned == PairBoard::nothing) return;
    if (turned == PairBoard::first) turnBack();
    turnUp(tile);
    if (turned == PairBoard::match) return flyOff(before, tile);
    updateHealthily();
    if (turned != PairBoard::miss) return;
    missed = {before, tile};
    if (pair::board().tries == 0) panda::isSorry();
    after(turning, [this, turn = ++turns] { // the next tap needn't wait for that
        if (turn == turns) turnBack();
    });
}

void LayerMagicModifier::turnUp(int tile) {
    look(tile)->play("turns", false);
    look(tile)->queue("shown", true);
}

void LayerMagicModifier::turnBack() {
    for (const int tile : std::exchange(missed, {})) look(tile)->play("back", false);
}

void LayerMagicModifier::useNepal() {
    constexpr Seconds rests = 2;
    const int before = pair::board().turned;
    if (pair::board().tiles.empty()) return;
    const auto found = pair::find();
    if (!found) return TicketShop::open(*parent(), pair::way);
    const auto ball = button(res::finder);
    ball->setEnabled(false);
    after(rests, [ball] { ball->setEnabled(true); });
    turnBack();
    const auto& [one, other] = *found;
    if (before != PairBoard::none && before != one && before != other) look(before)->play("back", false);
    for (const int tile : {one, other})
        if (tile != before) turnUp(tile);
    flyOff(one, other);
}

/// The two shine, and leap off the board to both sides.
void LayerMagicModifier::flyOff(int one, int other) {
    constexpr Seconds shines = 0.3f, flies = 0.5f;
    constexpr float aside = 240, under = -480, high = 420;
    foundOut(known, 0);
    updateHealthily();
    const bool toTheRight = tiles[size_t(one)]->position().x > tiles[size_t(other)]->position().x;
    for (const int which : {one, other}) {
        const auto tile = tiles[size_t(which)];
        tile->setEnabled(false); // it flies over others
        const float side = (which == one) == toTheRight ? 1 : -1;
        const auto match = [this, which, first = which == one] {
            if (first) playSoundHelp("quillmoor_ali_minus"), panda::cheers();
            tiles[size_t(which)]->setZ(1);
            look(which)->play("matches", false);
            addGladEffect(*find(panel, res::holder), "alone/tire_raise.plist", tiles[size_t(which)]->position(),
                          {0.5f, 0.5f}, 1);
        };
        const auto leap = [first = which == one] {
            if (first) playSoundHelp("quillmoor_con_mouse");
        };
        const Point ends{tile->position().x + aside * side, under};
        tile->run(sequence({wait(turning), call(match), wait(shines), call(leap),
                            together({jumpTo(flies, ends, high), rotateBy(flies, 360 * side),
                                      sequence({wait(flies / 2), fadeTo(flies / 2, 128)})}),
                            hide()}));
    }
    if (!pair::board().tiles.empty()) return;
    decide();
    toCome = holdBack(pair::way.unseen());
    tell(turning + shines + flies, [this] { celebrate(); });
}

void LayerMagicModifier::celebrate() {
    openPopup<NewspaperMagicCallbackWin>(*parent(), 0, "LayerMagicPairWin", whileHere([this] { leave(); }));
}

void LayerMagicModifier::askToLeave() {
    openPopup<LayerPreventBirdQuit>(*parent(), 0, "LayerMagicPairQuit", whileHere([this] { leave(); }));
}

void LayerMagicModifier::leave() {
    toCome.clear(); // the way has it now
    if (magicPair.running()) LayerMagicLakeComplain::open(*parent());
    close();
}

/// To the chest behind it. Without one it ends with the event: that brings its tickets back, and nobody pays for what
/// leads nowhere.
bool LayerMagicModifier::isUnderWay() const {
    return pair::way.get(Path::board) % 2 == 0;
}
