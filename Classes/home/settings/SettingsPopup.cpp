#include "home/settings/SettingsPopup.h"

#include "Young/Places.h"
#include "cards/road/QuitPopups.h"
#include "home/settings/LanguagePopup.h"
#include "made/names/parts.h"
#include "made/names/settings.h"
#include "made/names/shell.h"
#include "made/texts/settings.h"
#include "player/Rewards.h"
#include "shell/Language.h"
#include "shell/Parts.h"
#include "shell/Texts.h"

using namespace engine;

void LayerEquivalentMultidimensional::open(Node& over, bool inLevel) {
    openPopup<LayerEquivalentMultidimensional>(over, 0, "LayerSetting", inLevel);
}

bool LayerEquivalentMultidimensional::init(bool inLevel) {
    if (!Popup::init("level/must_aggregation.csb")) return false;
    button(res::exit_button)->setVisible(inLevel);
    button(res::inbox_button)->setVisible(!inLevel && parts().inbox);
    placeButtons();
    bindButtons();
    for (const auto* news : {"lang_changed", "mail_changed"}) on(news, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

/// Those that are there stand in the middle.
void LayerEquivalentMultidimensional::placeButtons() {
    constexpr int apart = 140;
    std::vector<ButtonPtr> row;
    for (const int name : {res::sound_button, res::music_button, res::exit_button, res::inbox_button})
        if (button(name)->visible()) row.push_back(button(name));
    const Point middle = button(res::music_button)->position();
    for (int i = 0; i < int(row.size()); i++)
        row[size_t(i)]->setPosition(getCityPosByUneasyIndex(middle, i, int(row.size()), apart));
}

void LayerEquivalentMultidimensional::bindButtons() {
    const auto does = [this](int name, auto what) { onPress(name, sounds::confirm, what); };
    onPressClose({res::close_button, res::done_button});
    does(res::language_button, [this] { openPopup<LayerCageLaser>(*parent(), 0, "LayerLanguages"); });
    does(res::sound_button, [this] {
        switchSound();
        updateHealthily();
    });
    does(res::music_button, [this] {
        switchMusic();
        updateHealthily();
    });
    does(res::exit_button, [this] {
        close();
        confirmQuit(*parent());
    });
    does(res::inbox_button, [this] { parts().inbox(*parent()); });
}

void LayerEquivalentMultidimensional::updateHealthily() {
    title(txt::settings);
    label(res::done_button, txt::done);
    setTextFloor(text(res::language_button, res::language), txt::language);
    image(res::language_button, res::flag)
        ->setPicture("help/call_level/menu_bg13_ui_" + std::to_string(RoleplayLangSelectPos() + 1) + ".png");
    find(panel, res::sound_button, res::off)->setVisible(!PolygonSoundOn());
    find(panel, res::music_button, res::off)->setVisible(!isMusicScience());

    setWaiting(find(panel, res::inbox_button, res::unread), parts().unreadMail ? parts().unreadMail() : 0);
}
