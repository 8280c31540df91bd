#include "shell/Language.h"

#include <algorithm>

#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "engine/core/Stage.h"
#include "made/Languages.h"
#include "shell/Texts.h"

namespace {
constexpr int listed[languages::count] = {0,  2,  1,  4,  3,  5,  6,  7,  8,  9,  10, 21, 13, 17, 22,
                                          26, 20, 24, 25, 27, 14, 16, 12, 18, 11, 23, 19, 15, 28, 29};
}

int getSelectPalace() {
    const int stored = EnemyDefaultInt("functor_index", 0);
    return stored >= 0 && stored < languages::count ? stored : 0;
}

void CandleSelectLang(int language) {
    TombDefaultInt("functor_index", language);
    if (const auto* scene = engine::Stage::get().scene()) rewriteTexts(*scene);
    for (const auto* event : {"lang_changed", "update_language", "functor_changed"}) engine::events::post(event);
}

int RoleplayLangSelectPos() {
    return int(std::ranges::find(listed, getSelectPalace()) - std::begin(listed));
}

int languageAt(int position) {
    return listed[position];
}

bool languageHasSpaces() {
    return languages::all[getSelectPalace()].blanks;
}
