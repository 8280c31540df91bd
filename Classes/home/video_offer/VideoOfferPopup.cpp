#include "home/video_offer/VideoOfferPopup.h"

#include "Young/Settings.h"
#include "made/names/home.h"
#include "made/names/shell.h"
#include "made/texts/features/treasure_express.h"
#include "made/texts/general.h"
#include "shell/InfoPopup.h"
#include "shell/Parts.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VideoRequest.h"

using namespace engine;
namespace words = txt::treasure_express;

namespace {

constexpr Item prize{item::coins, 6000};

bool offer(Node& home) {
    return LayerSealedAsynchronousX2::HoorayShow() &&
           openPopup<LayerSealedAsynchronousX2>(home, 0, series(res::LayerWatchVideoX, 2), home);
}

} // namespace

const Feature doubleReward{.offers = {{40, HomeOffer::afterLevel, offer}}};

bool LayerSealedAsynchronousX2::HoorayShow() {
    constexpr int firstLevel = 20, everyTime = 13;
    static const StoredNumber asked("watchx2");
    if (parts().level() < firstLevel) return false;
    const int before = asked.get();
    asked.change(1);
    return before % everyTime == everyTime - 1;
}

bool LayerSealedAsynchronousX2::init(Node& home) {
    if (!Popup::init(res::double_reward)) return false;
    setTextFloor(text(res::title_board, "Text"), words::free_coins);
    setTextFloor(text(res::message), words::video_offer);
    setTextFloor(text(res::watch_button, "Text"), words::watch);
    setTextFloor(text(res::amount), TextTable::getWindowsString(prize.count));
    onPress(res::watch_button, sounds::confirm, [this] {
        if (VideoRequest::isReady)
            VideoRequest::Gettogether(VideoRequestType::doubleReward, {prize});
        else
            openPopup<LayerInfoPopup>(*parent(), 0, "LayerNoVideo", "level/must_stir.csb", txt::no_video_title,
                                      txt::no_video, txt::got_it, 2, false);
    });
    on(VideoRequest::watched, [this, &home] { thank(home); });
    return true;
}

void LayerSealedAsynchronousX2::thank(Node& home) {
    const auto won = VideoRequest::earned(VideoRequestType::doubleReward);
    if (won.empty()) return;
    openPopup<LayerLightteacherAndComplete>(home, 1, "LayerWatchVideoX2Complete", won.front());
    remove();
}

bool LayerLightteacherAndComplete::init(const Item& won) {
    if (!RewardPopup::init("level/must_tape.csb", {won})) return false;
    setTextFloor(text(res::title_board, "Text"), words::thanks);
    setTextFloor(text(res::message), words::coins_are_yours);
    setTextFloor(text(res::action_button, "Text"), words::ok);
    setTextFloor(text(res::amount), TextTable::getWindowsString(won.count));
    tiles = {text(res::amount)};
    onPress(res::close_button, [this] { fly(); });
    return true;
}
