#include "shell/Game.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/Moment.h"
#include "Young/Settings.h"
#include "engine/audio/Audio.h"
#include "engine/core/Events.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Pictures.h"
#include "engine/layout/Layout.h"
#include "engine/store/Store.h"
#include "made/Languages.h"
#include "made/names/shell.h"
#include "shell/Bridge.h"
#include "shell/Language.h"
#include "shell/Leaves.h"
#include "shell/Names.h"
#include "shell/NotSavedPopup.h"
#include "shell/OwnAds.h"
#include "shell/Parts.h"
#include "shell/RecentPlay.h"
#include "shell/TextTable.h"
#include "shell/Thumb.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

void sizeScreen() {
    constexpr int least = 150, most = 1000, squarest = 100;
    const int told = GetValueFromStl(queries::screenShape); // width to height, in percent
    const int shape = std::clamp(told, least, most);
    set_18Different(shape > 188);
    designWidth = shape * 720 / 100;
    furtherUp = told < squarest ? 0 : (shape * 720 / std::min(told, shape) - 720) / 2;
    Stage::get().setSize({float(designWidth), 720});
    VisibleSize::init();
}

void readResources() {
    files::forgetSearchPaths();
    for (const auto* folder : {"rule_application", "managed_face", "chemistry_fossil"}) files::addSearchPath(folder);
    pictures::addSheets("quillmoor_ski_russian.plist");
    initLanguageTexts();
}

const StoredNumber launches("start_times");
const StoredMoment firstLaunch("start_time");

void countLaunch(int systemLanguage) {
    launches.change(1);
    if (getSkiBool("init", false)) return;
    RussianDefaultBool("init", true);
    TombDefaultInt("versions", 5);
    firstLaunch.isNow();
    if (systemLanguage >= 0 && systemLanguage < languages::count) CandleSelectLang(systemLanguage);
    ToeEventNew("game_install", format("lang@%d#screen%d", systemLanguage, designWidth));
}

void reportLaunch(int systemLanguage) {
    constexpr int day = 86400, month = 30 * day, year = 366 * day;
    const int versions = EnemyDefaultInt("versions", 1), age = DeferAllSecs() - firstLaunch.get();
    if (versions < 1 || age <= -day || age >= year) return;
    ToeEventNew("game_start",
                format("start_times@%03d#enter_days@%03d#enter_mons@%2d#max_level@%04d#lang@%d#ver@%d", launches.get(),
                       age / day, age / month, parts().level(), systemLanguage, versions));
}

void begin(int systemLanguage) {
    countLaunch(systemLanguage);
    reportLaunch(systemLanguage);
    GameConfig::card_theme = 1;
    GameConfig::ui_theme = 3;
    layout::load(PartName(res::info_popup_layout)); // read now, so that its first use doesn't wait
    Leaves::hang();
    Stage::get().replace(parts().level() == 1 ? parts().levelScene() : parts().homeScene());
    LayerCrossPromo::loadAdResources();
}

} // namespace

namespace game {

void launch() {
    const int systemLanguage = GetValueFromStl(queries::language);
    sizeScreen();
    readResources();
    Store::get().onTrouble(LayerNotSaved::tell);
    if (Store::get().trouble() == Store::Trouble::none) return begin(systemLanguage);

    // Nobody should play a game that remembers nothing. The language is chosen for this notice only.
    if (systemLanguage >= 0 && systemLanguage < languages::count) CandleSelectLang(systemLanguage);
    Stage::get().replace(LayerNotSaved::scene([systemLanguage] { begin(systemLanguage); }));
}

void background() {
    events::post("game_left");
    Store::get().commit();
    audio::pauseAll();
}

/// Time has passed: what is on sale may have come by itself.
void foreground() {
    audio::resumeAll();
    events::post("game_back");
    Thumb::lookAnew();
}

void quit() {
    Stage::get().clear();
    Store::get().commit();
    Store::get().close();
    audio::stopAll();
}

} // namespace game
