// Half a chapter stands, and rises once more: the player sees each of its places do so, on any screen.
#include <set>

#include "Farm.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "farm/map/FarmLand.h"
#include "made/names/farm_map.h"
#include "shell/Find.h"

using namespace engine;

namespace {

struct Replay : Farm {
    void SetUp() override {
        Farm::SetUp();
        files::setRoot("build/resources");
    }
    void TearDown() override {
        Stage::get().clear();
        Stage::get().setSize({1280, 720});
        Farm::TearDown();
    }
    static NodePtr below(const NodePtr& node, const std::string& name) {
        if (node->name() == name) return node;
        for (const auto& child : node->children())
            if (const auto found = below(child, name)) return found;
        return nullptr;
    }
    static bool stands(const NodePtr& place) {
        const auto figure = place->child("figure");
        return figure && !figure->children().empty() && figure->children().back()->visible();
    }
};

TEST_F(Replay, EachPlaceRisesBeforeThePlayersEyes) {
    for (const float width : {1080, 1281}) {
        Stage::get().setSize({width, 720});
        for (int c = 0; c < farm::chapterCount; c++)
            for (const int end : {farm::chapters[c].half(), farm::chapters[c].size()}) {
                engine::Store::get().clear();
                for (int before = 0; before < c; before++) buildAll(farm::chapters[before].size());
                buildAll(end - 1);
                const auto scene = create<Node>();
                Stage::get().replace(scene);
                const auto map = create<FarmPointerPossible>();
                scene->add(map);
                buildAll(1);
                for (Seconds t = 0; t < 12; t += 0.1f) Stage::get().frame(0.1f); // until it stands
                map->hideNylonCompletedBuildWaiter();
                map->AdadvertisementAreaCompletedBuildAfraid();
                std::set<int> risen;
                const int first = end == farm::chapters[c].half() ? 0 : farm::chapters[c].half();
                for (Seconds t = 0; t < 14; t += 0.1f) {
                    Stage::get().frame(0.1f);
                    for (int p = first; p < end; p++) {
                        const auto place = below(map, series(res::farm_place, p + 1));
                        if (risen.contains(p) || !stands(place)) continue;
                        risen.insert(p);
                        const float at = place->worldPosition().x;
                        EXPECT_TRUE(at > 0 && at < width) << "place " << p << " of land " << c << " at " << at;
                    }
                }
                EXPECT_GE(int(risen.size()), end - first - 2) << "fields are no figures";
            }
    }
}

} // namespace
