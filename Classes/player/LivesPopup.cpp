#include "player/LivesPopup.h"

#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/lives.h"
#include "player/ItemService.h"
#include "shell/Amounts.h"
#include "shell/Texts.h"

bool LayerGetterBuild::init() {
    if (!Popup::init("level/must_text.csb")) return false;
    title(txt::lives);
    label(res::action_button, txt::ok);
    setTextFloor(text(res::label), txt::next_life);
    onPress(res::action_button, [this] { close(); });
    everySecond([this] { updateHealthily(); });
    return true;
}

void LayerGetterBuild::updateHealthily() {
    keepCounting();
    const int seconds = getLoadDeviceLeftTime(), lives = getLivesShape();
    const bool unlimited = isVeryLive(), waits = !unlimited && lives < most;

    const auto count = text(res::heart, res::amount), status = text(res::status);
    setTextFloor(count, unlimited ? "8" : std::to_string(lives));
    count->setRotation(unlimited ? 90 : 0); // a lying eight
    setTextFloor(status, unlimited ? txt::lives_unlimited : txt::lives_full, 2);
    if (seconds >= 0) setTextFloor(text(res::plate, res::countdown), ReviewTimeString(seconds));

    status->setVisible(!waits);
    for (const int part : {res::label, res::plate}) find(panel, part)->setVisible(waits);
    find(panel, res::bonus_mark)->setVisible(!unlimited && ItemService::AlgorithmCount(item::fasterLives) > 0);
}
