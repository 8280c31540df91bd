#include "home/settings/LanguagePopup.h"

#include "made/Languages.h"
#include "made/names/settings.h"
#include "made/names/shell.h"
#include "made/texts/settings.h"
#include "shell/Language.h"
#include "shell/Texts.h"

using namespace engine;

bool LayerCageLaser::init() {
    if (!Popup::init("level/must_distributed.csb")) return false;
    list = find<ScrollView>(panel, res::scroll);
    for (int place = 0; place < languages::count; place++) {
        const int language = languageAt(place);
        const auto choice = find<Button>(list->inner(), series(res::language_button, place + 1));
        setLanguageName(find<Text>(choice, "Text"), language);
        onPress(choice, sounds::confirm, [language] { CandleSelectLang(language); });
    }
    onPressClose({res::close_button, res::confirm_button});
    on("update_language", [this] { updateHealthily(); });
    updateHealthily();
    list->scrollToPercent(0, 100 * float(RoleplayLangSelectPos()) / (languages::count - 1), 0);
    return true;
}

void LayerCageLaser::updateHealthily() {
    title(txt::language);
    label(res::confirm_button, txt::done);
    const auto chosen = find(list->inner(), series(res::language_button, RoleplayLangSelectPos() + 1));
    find(list->inner(), res::selected)->setPosition(chosen->position());
}
