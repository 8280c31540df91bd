// tests/drive: the way home, and events without waiting for their day.
#include <algorithm>
#include <iterator>

#include "Young/DriverHooks.h"
#include "home/SceneHome.h"
#include "shell/Feature.h"

namespace {

constexpr const char* names[] = {
    "starTournament", "runner",       "magicPair",       "shellClimb",    "monopoly",     "jackpot",  "dreamBoard",
    "treasureWheel",  "wishWheel",    "treasureExpress", "magicalSale",   "flowerSale",   "jigsaw",   "journey",
    "wonderDeals",    "carRace",      "superRoulette",   "snowmanIsland", "pandaHome",    "eggSmash", "pandaMaze",
    "santa",          "decorateHome", "pandaBingo",      "openBox",       "adventurePass"};
static_assert(std::size(names) == size_t(EActivitiesType::count));

const DriverHook home("home", "", "goes to the home screen, as from another scene", [](const auto&) {
    SceneHome::changeToCardCome(EnterLevelFromType::otherScene);
    return std::string();
});

const DriverHook event("event", "NAME [SECONDS]",
                       "begins a run of a timed event, which ends after so long; home shows it from the next visit on",
                       [](const DriverHook::Words& words) {
                           const auto type = std::ranges::find(names, words[0]) - names;
                           for (const Feature* feature : features::all()) {
                               if (int(feature->run.type) != type) continue;
                               ActivitiesManager::begin(feature->run,
                                                        words.size() > 1 ? std::atoi(words[1].c_str()) : 0);
                               return std::string();
                           }
                           std::string there;
                           for (const Feature* feature : features::all())
                               if (feature->run.type != EActivitiesType::none)
                                   there += std::string(" ") + names[int(feature->run.type)];
                           throw std::runtime_error("no event of that name; there are:" + there);
                       });

} // namespace
