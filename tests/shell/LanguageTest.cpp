#include "shell/Language.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/store/Store.h"
#include "made/Languages.h"

TEST(LanguageTest, EachStandsInTheListOnce) {
    std::set<int> places;
    for (int language = 0; language < languages::count; language++) {
        CandleSelectLang(language);
        EXPECT_EQ(languageAt(RoleplayLangSelectPos()), language);
        places.insert(RoleplayLangSelectPos());
    }
    EXPECT_EQ(places.size(), size_t(languages::count));
    EXPECT_EQ(languages::all[languageAt(11)].name, "Русский");
    engine::Store::get().clear();
}
