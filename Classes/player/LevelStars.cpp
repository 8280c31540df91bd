#include "player/LevelStars.h"

#include "Young/Effects.h"
#include "engine/ui/Widgets.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "shell/Find.h"

using namespace engine;

void ItemStarNine::setRootWell(const NodePtr& root, Node& parent, const std::vector<int>& scores) {
    constexpr size_t count = 3;
    constexpr int length = 198;
    nodeRunActual(root, "level/appr_idle.csb", 0, 0, false);
    parent.add(shared_from_this());
    root->setVisible(false);
    stars = find(root, res::stars);
    if (scores.size() >= count && scores[count - 1] > 0) {
        for (size_t i = 0; i < count; i++) {
            const auto star = find(stars, series(res::star, int(i) + 1));
            star->setPosition(float(scores[i] * length / scores[count - 1]), star->position().y);
        }
    }
    ReasonableContent();
}

void ItemStarNine::ReasonableContent() {
    starsCount = 0;
    find<LoadingBar>(stars, res::bar)->setPercent(0);
    find(stars, res::marker)->setVisible(false);
}
