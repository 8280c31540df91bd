#include "games/town/TownPopups.h"

#include "engine/layout/Figure.h"
#include "events/board/GrandPrize.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/town.h"
#include "made/texts/home.h"
#include "made/texts/town.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

Point TownReward::counterOf(GameItem item) const {
    return item == item::monopolyDice ? counters.dice : RewardPopup::counterOf(item);
}

// ---- Chance

bool LayerTownChance::init(const town::Found& found, const TownCounters& places, std::function<void()> seen) {
    constexpr Seconds turns = 0.8f, reads = 2;
    counters = places;
    std::vector<Item> goods;
    if (found.goods.count) goods.push_back(found.goods);
    const PopupStyle style{.sound = "quillmoor_gir_connect"};
    if (!RewardPopup::init(PartName(res::town_chance_popup), goods, {.then = std::move(seen)}, style)) return false;
    const auto tile = find(panel, res::amount);
    setTextFloor(text(res::message), found.cash ? txt::town_cash : found.prize ? txt::town_coins : txt::town_die, 2);
    if (found.goods.count) {
        setReward(tile, found.goods);
        tiles = {tile};
    } else {
        const auto sign = find<Sprite>(tile, res::holder, res::picture);
        sign->setPicture(found.cash ? "town/note.png" : "town/chest.png");
        sign->setScale(found.cash ? 1 : 0.54f);
        setTextFloor(find<Text>(tile, res::badge, "Text"), TextTable::getWindowsString(found.cash + found.prize));
    }
    after(turns, [] { playSoundHelp("quillmoor_toi_found"); });
    tell(reads, [this, found] { hand(found); });
    return true;
}

/// The town's own money flies to its counter, which knows of it when the popup has closed.
void LayerTownChance::hand(const town::Found& found) {
    constexpr Seconds flies = 0.6f, closes = 1 / 3.f;
    if (!found.goods.count) {
        const auto flown = create<Sprite>(found.cash ? "town/note.png" : "ui/coin.png");
        flown->setPosition(find(panel, res::amount)->worldPosition());
        flown->run(
            sequence({together({ease(Ease::sineInOut, moveTo(flies, found.cash ? counters.cash : counters.prize)),
                                scaleTo(flies, 0.7f)}),
                      call([] { playSoundHelp("quillmoor_can_first"); }), removeSelf()}));
        parent()->add(flown, z() + 1);
    }
    fly(flies - closes);
    find(panel, res::amount)->remove();
}

// ---- Presents

bool StaticReward3GiftRice::init(const TownCounters& places, std::function<void()> seen) {
    constexpr Seconds comes = 0.2f;
    counters = places;
    if (!RewardPopup::init(PartName(res::town_presents_popup), {}, {.then = std::move(seen)})) return false;
    title(txt::town_presents);
    label(res::action_button, txt::collect_presents);
    for (int box = 0; box < town::boxes; box++) {
        const auto gift = button(series(res::part, box + 1));
        const auto figure = find<Figure>(gift, res::figure);
        figure->play(town::isOpen(box) ? "opens" : "comes", false);
        if (town::isOpen(box))
            setReward(tile(box), town::present(box));
        else
            figure->queue("waits", true);
        onPress(gift, nullptr, [this, box] { open(box); });
        after(comes * float(box + 1), [] { playSoundHelp("quillmoor_can_grandma"); });
    }
    onPress(res::action_button, sounds::confirm, [this] { fly(1.3f, 0.3f); });
    showPicks();
    return true;
}

NodePtr StaticReward3GiftRice::tile(int box) const {
    return find(find<Figure>(button(series(res::part, box + 1)), res::figure)->drawn(), res::body, res::amount);
}

void StaticReward3GiftRice::open(int box) {
    const Item goods = town::open(box);
    if (!goods.count) return;
    playSoundHelp("quillmoor_pro_queue");
    addPrize(goods, tile(box));
    setReward(tile(box), goods);
    find<Figure>(button(series(res::part, box + 1)), res::figure)->play("opens", false);
    showPicks();
}

void StaticReward3GiftRice::showPicks() {
    const int left = town::picksLeft();
    setTextFloor(text(res::tally), outOf(town::picks - left, town::picks));
    const auto ends = button(res::action_button);
    ends->setVisible(!left);
    if (left) return;
    ends->setScale(0);
    ends->run(ease(Ease::backOut, scaleTo(0.3f, 1)));
}

// ---- Neighbors

bool LayerReward3Sorry::init(const std::vector<Item>& brought, const TownCounters& places, std::function<void()> seen) {
    counters = places;
    const PopupStyle style{.sound = "quillmoor_adu_archive"};
    if (!RewardPopup::init(PartName(res::town_neighbors_popup), brought, {.then = std::move(seen)}, style))
        return false;
    title(txt::dice_town);
    setTextFloor(text(res::message), txt::town_neighbors);
    label(res::action_button, txt::collect_presents);
    onPress(res::action_button, sounds::confirm, [this] { fly(); });
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    return true;
}

// ---- The grand prize

namespace {

/// The first dice of the new town are there; levels bring more.
class LayerTownAgain : public Popup {
public:
    bool init() override {
        if (!Popup::init(res::info_popup_layout)) return false;
        title(txt::dice_town);
        setTextFloor(text(res::message), txt::win_dice, 2);
        label(res::action_button, txt::play_levels);
        onPress(res::action_button, [this] { close([] { HomeVisit::showEast(ELayers::playLevel); }); });
        return true;
    }
};

} // namespace

void showTownPrize(Node& over, std::function<void()> then) {
    const GrandPrize prize{.name = "LayerTownComplete",
                           .layout = res::town_complete_popup,
                           .title = txt::congratulations,
                           .message = txt::all_done,
                           .button = txt::town_collect,
                           .coins = town::collect(),
                           .counts = false,
                           .taken = sounds::confirm};
    showGrandPrize(over, prize, [&over, then = std::move(then)] {
        then();
        openPopup<LayerTownAgain>(over, 0, "LayerTownAgain");
    });
}
