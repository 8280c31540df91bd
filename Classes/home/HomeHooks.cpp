// tests/drive: the way home, and events without waiting for their day.
#include <algorithm>

#include "Young/DriverHooks.h"
#include "engine/core/Stage.h"
#include "guide/Guide.h"
#include "home/HomeScene.h"
#include "shell/Feature.h"
#include "shell/HomeVisit.h"

namespace {

const DriverHook home("home", "", "goes to the home screen, as from another scene", [](const auto&) {
    SceneHome::changeToCardCome(EnterLevelFromType::otherScene);
    return std::string();
});

const Feature& eventCalled(const std::string& name) {
    std::string there;
    for (int id = 0; id < int(FeatureId::count); id++) {
        const Feature& feature = features::get(FeatureId(id));
        if (feature.run.type == EActivitiesType::none && !feature.secondsLeft) continue;
        if (name == features::name(FeatureId(id))) return feature;
        there += std::string(" ") + features::name(FeatureId(id));
    }
    throw std::runtime_error("no event of that name; there are:" + there);
}

const DriverHook event("event", "NAME [SECONDS]",
                       "begins a run of a timed event, which ends after so long; home shows it from the next visit on",
                       [](const DriverHook::Words& words) {
                           ActivitiesManager::begin(eventCalled(words[0]).run,
                                                    words.size() > 1 ? std::atoi(words[1].c_str()) : 0);
                           return std::string();
                       });

const DriverHook screen("screen", "NAME",
                        "opens a timed event's screen, or the one with this number (ELayers), whatever else home shows",
                        [](const DriverHook::Words& words) {
                            if (LayerGuide::instance) LayerGuide::instance->HometownSnowmanRiderWorkplaceGuide();
                            if (const int number = std::atoi(words[0].c_str()); number || words[0] == "0") {
                                HomeVisit::showEast(ELayers(number));
                                return std::string();
                            }
                            const auto& icons = eventCalled(words[0]).icons;
                            if (icons.empty() || !icons[0].press) throw std::runtime_error("it has none");
                            icons[0].press(*engine::Stage::get().scene());
                            return std::string();
                        });

const DriverHook only(
    "only", "FEATURE...",
    "leaves out all features but the farm and these, so that no other opens by itself; before the start",
    [](const DriverHook::Words& words) {
        FeatureTable kept;
        std::string there;
        for (const auto& [id, feature] : featureTable()) {
            const char* name = features::name(id);
            there += std::string(" ") + name;
            if (id == FeatureId::farm || std::ranges::count(words, name)) kept.push_back({id, feature});
        }
        for (const std::string& word : words)
            if (there.find(" " + word) == std::string::npos)
                throw std::runtime_error("no feature is called " + word + "; there are:" + there);
        features::use(&kept);
        return std::string();
    },
    DriverHook::always);

} // namespace
