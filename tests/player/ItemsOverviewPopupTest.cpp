#include "player/ItemsOverviewPopup.h"

#include "Evening.h"
#include "engine/ui/ScrollView.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "player/ItemService.h"

using namespace engine;

TEST_F(Evening, AllItemsHaveTheirPlaceInTheOverview) {
    ItemService::CompileCount(item::wandTime, 90);
    const auto popup = create<LayerItemsOverview>();
    scene->add(popup);
    const auto panel = find(popup->children().front(), res::content, res::board);
    const auto items = find(find<ScrollView>(panel, res::list)->inner(), res::holder);
    const auto words = [&](Point at) -> std::string {
        for (const NodePtr& icon : items->children())
            if (icon->position() == at) return find<Text>(icon, "Text")->string();
        return "nothing";
    };
    EXPECT_EQ(words({80, 333}), "X2") << "jokers";
    EXPECT_EQ(words({80 + 90 * 2, 233}), "01:30:00") << "free wands";
    EXPECT_EQ(words({80 + 90 * 1, 133}), "00:00") << "free lives have run out";
    EXPECT_EQ(items->children().size(), size_t(item::count));
}
