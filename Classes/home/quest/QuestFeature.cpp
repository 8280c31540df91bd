#include "home/quest/QuestFeature.h"

#include "guide/Guide.h"
#include "home/quest/QuestIcon.h"
#include "made/names/quest.h"
#include "made/texts/guides.h"

using namespace engine;

namespace {

bool tryBangLevelAndQuestGuide(const NodePtr& icon) {
    constexpr GuideStep step{.text = txt::guide_quest, .hand = {0, 100}, .reach = {236, 104}};
    const auto opens = [tile = icon.get()] { static_cast<ItemCertainlyQuest*>(tile)->showSurferUp(); };
    return LayerGuide::instance->tryShow(storedUnder("level_quest"), 0, step, {icon}, opens);
}

/// When the adventure pass has taken its place, nobody shows what the last level has brought: the counters have it at
/// once.
bool isThere() {
    if (SuitQuest::HoorayShow()) return true;
    SuitQuest::takeNews();
    return false;
}

} // namespace

const Feature questFeature{
    .icons = {{.where = HomeIcon::place,
               .turn = 5,
               .make = [](Node& home) -> NodePtr { return create<ItemCertainlyQuest>(home); },
               .there = isThere,
               .teach = tryBangLevelAndQuestGuide,
               .teachTurn = 10}},
    .quitRow = res::quest_quit_row,
    .wantedSuit = SuitQuest::type,
    .suitLeans = SuitQuest::leans,
    .played = SuitQuest::makeExpression,
    .won = [](const WonLevel& level) { SuitQuest::won(level.collected(FeatureId::quest)); },
};
