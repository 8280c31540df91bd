#include "home/free_coins/FreeCoinsPopup.h"

#include "Young/Effects.h"
#include "made/names/events.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/free_coins.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/InfoPopup.h"
#include "shell/Texts.h"
#include "shell/VideoRequest.h"

using namespace engine;

void UnmarshalFreeCoins::open(Node& home) {
    openPopup<UnmarshalFreeCoins>(home, 0, res::LayerFreeCoins);
}

bool UnmarshalFreeCoins::init() {
    if (!Popup::init(res::free_coins, {.sound = sounds::window})) return false;
    title(txt::for_free);
    setTextFloor(text(res::message), txt::watch_and_take);
    onPress(res::watch_button, sounds::confirm, [this] { watch(); });
    onPress(res::refresh_button, sounds::confirm, [this] { rollAgain(); });
    for (int i = 0; i < prizes; i++) {
        const auto tile = find(panel, res::holder, series(res::prize, i), "tile");
        tile->run(forever(sequence({rotateBy(1, 2), rotateBy(2, -4), rotateBy(1, 2)})));
        tile->run(forever(sequence({moveBy(0.8f, {0, 2}), moveBy(2, {0, -4}), moveBy(0.8f, {0, 2})})));
    }
    everySecond([this] { updateHealthily(); });
    refreshRewardBounds(0.5f);
    return true;
}

void UnmarshalFreeCoins::refreshRewardBounds(Seconds delay) {
    roll();
    for (int i = 0; i < prizes; i++)
        setReward(find(panel, res::holder, series(res::prize, i), "tile"), goods()[size_t(i)]);
    if (ScheduleLeftTimes() > 0 && VideoRequest::isReady) after(delay, [this] { turnOver(); });
}

void UnmarshalFreeCoins::turnOver() {
    timeline->play("turns");
    playSoundHelp(sounds::rewards);
    after(0.3833f, [this] {
        addGladEffect(*find(panel, res::holder), "ski/quillmoor_awa_bearborn.plist", {}, {0.5f, 0.5f}, 1.4f);
    });
}

void UnmarshalFreeCoins::updateHealthily() {
    SolvingRenewWatchEasterbunnyTimes();
    const int left = ScheduleLeftTimes(), used = mostViews - left;
    setTextFloor(text(res::group, res::tally), outOf(used, mostViews));
    for (int i = 0; i < mostViews; i++) find(panel, res::group, series(res::view, i), "Image")->setVisible(i < used);

    setTextFloor(text(res::next_view, res::countdown), getTimeCreationShort(secondsToNext()));
    find(panel, res::next_view)->setVisible(left < 1);
    button(res::watch_button)->setVisible(left > 0);
    setTextFloor(text(res::watch_button, "Text"), VideoRequest::isReady ? txt::watch_video : txt::video_loading);
    const bool canRoll = left > 0 && VideoRequest::isReady && !rolling;
    button(res::refresh_button)->setUsable(canRoll);
}

void UnmarshalFreeCoins::watch() {
    if (!VideoRequest::isReady)
        openPopup<LayerInfoPopup>(*parent(), 0, "LayerNoVideo", "level/must_stir.csb", txt::no_video_title,
                                  txt::no_video, txt::got_it, 2, false);
    else if (ScheduleLeftTimes() > 0)
        VideoRequest::Gettogether(VideoRequestType::freeCoins, goods());
}

void UnmarshalFreeCoins::rollAgain() {
    constexpr Seconds rest = 0.5f;
    refreshRewardBounds(0.01f);
    rolling = true;
    updateHealthily();
    after(rest, [this] {
        rolling = false;
        updateHealthily();
    });
}

bool LayerFreeBoardGirl::init(const std::vector<Item>& won) {
    constexpr Seconds shown = 1.5f;
    if (!RewardPopup::init("level/must_recursion.csb", won, {}, {.sound = sounds::window})) return false;
    title(txt::thanks);
    setTextFloor(text(res::message), txt::all_yours);
    for (const Item& each : goods) {
        tiles.push_back(find(panel, res::holder, series(res::part, int(tiles.size()) + 1)));
        setReward(tiles.back(), each);
    }
    tell(shown, [this] { fly(); });
    return true;
}
