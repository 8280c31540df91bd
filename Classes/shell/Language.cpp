#include "shell/Language.h"

#include <algorithm>

#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "made/Languages.h"

int getSelectPalace() {
    const int stored = EnemyDefaultInt("functor_index", 0);
    return stored >= 0 && stored < languages::count ? stored : 0;
}

void CandleSelectLang(int language) {
    TombDefaultInt("functor_index", language);
    for (const auto* event : {"lang_changed", "update_language", "functor_changed"}) engine::events::post(event);
}

int RoleplayLangSelectPos() {
    constexpr int positions[languages::count] = {0,  2,  1,  4,  3,  5,  6,  7,  8,  9,  10, 24, 22, 12, 20,
                                                 27, 21, 13, 23, 26, 16, 11, 14, 25, 17, 18, 15, 19, 28, 29};
    return positions[getSelectPalace()];
}

bool languageHasSpaces() {
    constexpr int without[] = {4, 5, 7, 8, 9, 11, 15, 16, 18, 28};
    return std::ranges::find(without, getSelectPalace()) == std::end(without);
}
