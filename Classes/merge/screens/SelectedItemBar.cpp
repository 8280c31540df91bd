#include "merge/screens/SelectedItemBar.h"

#include "Young/Sound.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Widgets.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/home.h"
#include "made/texts/lives.h"
#include "made/texts/merge_board.h"
#include "made/texts/units.h"
#include "merge/screens/MergeBoardLayer.h"
#include "merge/screens/MergeShopScreens.h"
#include "merge/screens/MergeVideoPopup.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Find.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VideoRequest.h"

using namespace engine;
using namespace merge;

namespace {

constexpr double stands = 1; // before a press of what costs something counts
constexpr const char *coin = "ui/coin.png", *ruby = "items/ruby.png", *video = "ui/video.png";

/// Where popups open: over the board's screen.
Node& room() {
    return *MergeBoardLayer::instance->parent()->parent();
}

/// What the player should know of it.
std::string hintFor(const Thing& thing) {
    const auto [type, level] = thing.item;
    if (copiesUpTo(thing.item)) return getStringById(txt::merge_blue_gem + (type - blueStone));
    if (thing.bursts)
        return getStringById(bubbleVideos() < videosForBubbles && VideoRequest::isReady ? txt::merge::watch_to_free
                                                                                        : txt::merge_bubble);
    if (type == coinHeap)
        return getStringById({txt::merge::tap_for_coins, TextTable::getWindowsString(coinsIn(level))});
    constexpr Words helps[] = {txt::merge::kiosk_help, txt::merge::printer_help, txt::merge::safe_help};
    if (type >= toolhouse && type <= safetybox) return getStringById(helps[type - toolhouse]);
    if (thing.hungry() || thing.item == MergeItemData{cookbook, 3}) return getStringById(txt::merge::book_opens_chest);
    if (type == treasure && thing.gives()) return getStringById(txt::merge::chest_help);
    if (thing.gives()) return getStringById(txt::merge::tap_again);
    if (level < topLevel(type)) return getStringById({txt::merge_next, SelectedItemBar::nameOf({type, level + 1})});
    return getStringById(leadsOn(thing.item) ? txt::merge_surprise : txt::merge::top_level);
}

} // namespace

std::string SelectedItemBar::nameOf(MergeItemData item) {
    if (item == MergeItemData{treasure, 6}) return getStringById(txt::merge::adventure_chest);
    return getStringById({txt::thing_of_level, getStringById(merge::nameOf(item.type)), item.level});
}

bool SelectedItemBar::init(const NodePtr& itsBar) {
    bar = itsBar;
    const auto button = find<Button>(bar, res::action_button);
    button->onPress([this] { act(); });
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
    every(0.1f, [this, button](Seconds) { button->setAsleep(Stage::get().time() < counts); });
    for (const char* event : {changed, bubbleVideosChanged}) on(event, [this] { updateHealthily(); });
    on("check_show_layer", [this] { // a lesson or a popup lay over it
        if (costs(shown)) counts = Stage::get().time() + stands;
    });
    return true;
}

void SelectedItemBar::selectConvex(int which) {
    cell = which;
    updateHealthily();
}

SelectedItemBar::Offer SelectedItemBar::offer() const {
    const Thing& thing = at(cell);
    if (thing.bursts) {
        if (bubbleVideos() < videosForBubbles && VideoRequest::isReady)
            return {txt::merge::for_free, video, 0, &SelectedItemBar::watch};
        return {txt::merge_collect, coin, bubblePrice(thing.item.level), &SelectedItemBar::buyBubble};
    }
    if (thing.secondsToFull())
        return {thing.item.type == backpack ? txt::open_chest : txt::refill, ruby, wakePrice(cell),
                &SelectedItemBar::wake};
    if (price(cell)) return {txt::merge_sell, coin, price(cell), &SelectedItemBar::sell};
    return {};
}

bool SelectedItemBar::costs(const Offer& one) {
    return one.act == &SelectedItemBar::buyBubble || one.act == &SelectedItemBar::wake;
}

void SelectedItemBar::updateHealthily() {
    const Thing& thing = at(cell);
    const auto picture = find<Sprite>(bar, res::picture);
    picture->setVisible(bool(thing));
    if (thing) picture->setPicture(merge::picture(thing.item));
    setTextFloor(find<Text>(bar, "Text"), thing ? nameOf(thing.item) : getStringById(txt::merge_two));
    constexpr size_t oneLine = 34; // letters
    const std::string hint = thing ? hintFor(thing) : getStringById(txt::merge_how);
    setTextFloor(find<Text>(bar, "how"), hint, hint.size() > oneLine ? 2 : 1);

    find(bar, "info_button")->setVisible(bool(thing));

    const int left = thing.bursts ? thing.secondsToBurst() : thing.secondsToFull();
    const auto clock = find(bar, res::countdown);
    clock->setVisible(left > 0);
    if (thing.bursts)
        setTextFloor(find<Text>(clock, "Text"), {txt::seconds, left});
    else if (left)
        setTimeLeft(clock, left);

    const auto need = find(bar, "need");
    need->setVisible(thing.hungry());
    if (thing.hungry()) {
        const auto& [wanted, count] = merge::generator(thing.item)->needs[0];
        find<Sprite>(need, res::picture)->setPicture(merge::picture(wanted));
        setTextFloor(find<Text>(need, "Text"), outOf(thing.putIn[0], count));
    }

    const Offer now = offer();
    const bool another = now.act != shown.act && shown.act; // under the same thumb
    if (costs(now) ? now != shown : another) counts = Stage::get().time() + stands;
    shown = now;
    const auto button = find<Button>(bar, res::action_button);
    button->setVisible(now.act);
    if (!now.act) return;
    setTextFloor(find<Text>(button, "Text"), now.label);
    const auto tag = find(button, res::price);
    find<Sprite>(tag, res::picture)->setPicture(now.sign);
    setTextFloor(find<Text>(tag, "Text"),
                 now.sign == video ? outOf(bubbleVideos(), videosForBubbles) : TextTable::getWindowsString(now.price));
}

/// The tap may have been meant for what was there before.
void SelectedItemBar::act() {
    if (!shown.act || offer() != shown || Stage::get().time() < counts) return;
    playSoundHelp(sounds::confirm);
    (this->*shown.act)();
}

void SelectedItemBar::sell() {
    const auto board = MergeBoardLayer::instance;
    const Point from = board->cell(cell)->worldPosition();
    const int coins = merge::sell(cell);
    CoinsService::flyCoins(*board, board->ownPoint(from), board->ownPoint(CoinsService::endPos), coins);
}

/// Who has too few coins finds some here that come with a chest.
void SelectedItemBar::buyBubble() {
    if (CoinsService::count() < shown.price) return MergeCoinStore::open(room());
    merge::buyBubble(cell);
}

void SelectedItemBar::watch() {
    ChanceMergeRewardCap::open(room(), {cell});
}

void SelectedItemBar::wake() {
    merge::wake(cell);
}
