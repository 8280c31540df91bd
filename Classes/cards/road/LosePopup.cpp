#include "cards/road/LosePopup.h"

#include "cards/road/CoinSheet.h"
#include "cards/road/PreLevelPopup.h"
#include "cards/road/Result.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/road.h"
#include "made/names/shell.h"
#include "made/texts/level.h"
#include "player/Lives.h"
#include "shell/Bridge.h"
#include "shell/HomeVisit.h"

namespace {
constexpr const char* tap = "itemtaped";
}

bool LayerLose::init(const CardTable& table) {
    if (!Popup::init("level/must_arbitrary.csb")) return false;
    const int lives = Lives::getLivesShape();
    recordLoss(table);
    find(panel, res::heart)->setVisible(Lives::getLivesShape() < lives);

    title(txt::level_lost);
    label(res::leave_button, txt::leave);
    label(res::retry_button, txt::try_again);
    CoinSheet{.streak = table.streakCoinsCount}.show(panel);
    playSoundHelp("quillmoor_cos_flag");

    for (const int button : {res::close_button, res::leave_button}) onPress(button, tap, [this] { leave(); });
    onPress(res::retry_button, tap, [this] { retry(); });
    return true;
}

void LayerLose::leave() {
    playSoundHelp(sounds::click);
    close([] {
        MacaoMesseageToAndroid(messages::interstitial);
        HomeVisit::leaveLevel(EnterLevelFromType::lost);
    });
}

void LayerLose::retry() {
    close();
    MacaoMesseageToAndroid(messages::interstitial);
    LayerPreLevel::open(*parent(), true);
}
