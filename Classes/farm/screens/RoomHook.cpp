// For scripts: a farm as one needs it, and its rooms without the way there.
#include <map>

#include "Young/DriverHooks.h"
#include "engine/core/Stage.h"
#include "farm/model/FarmProgress.h"
#include "farm/model/FarmState.h"
#include "farm/screens/BarnScreen.h"
#include "farm/screens/ChapterProgress.h"
#include "farm/screens/FactoriesScreen.h"
#include "farm/screens/FactoryScreen.h"
#include "farm/screens/FarmLevelUpPopup.h"
#include "farm/screens/FarmRewards.h"
#include "farm/screens/OrdersScreen.h"

namespace {

using Call = std::function<void(int number, int count)>;

std::string choose(const std::map<std::string, Call>& from, const DriverHook::Words& words) {
    const auto found = words.empty() ? from.end() : from.find(words[0]);
    if (found == from.end()) throw std::runtime_error("name one of those that --help tells");
    const auto number = [&](size_t i) { return words.size() > i ? std::stoi(words[i]) : 0; };
    found->second(number(1), number(2));
    return {};
}

template <class T, class... Values>
void open(Values&&... values) {
    openPopup<T>(*engine::Stage::get().scene(), 0, "room", std::forward<Values>(values)...);
}

const DriverHook gifts("farm_gets", "factory N | product N COUNT | cash N | experience N | stars N",
                       "the farm gets something", [](const auto& words) {
                           return choose({{"factory", [](int n, int) { FarmRowProgram::factorySetAsp(n); }},
                                          {"product", [](int n, int count) { farmState().inBarn.change(n, count); }},
                                          {"cash", [](int n, int) { FarmRowProgram::PaneCashCount(n); }},
                                          {"experience", [](int n, int) { FarmRowProgram::UncheckedExp(n); }},
                                          {"stars", [](int n, int) { FarmProgress::addStars(n); }}},
                                         words);
                       });

const DriverHook rooms(
    "room", "factory N | factories | orders | barn | reward | half | area | shown | level", "opens a room of the farm",
    [](const auto& words) {
        return choose({{"factory",
                        [](int n, int) {
                            FarmPdaFactoryTemplefairs::factoryType = n;
                            open<FarmPdaFactoryTemplefairs>();
                        }},
                       {"factories", [](int, int) { open<wonderfulLoop>(); }},
                       {"orders", [](int, int) { open<FarmMeetingOrders>(); }},
                       {"barn", [](int, int) { open<FarmOntoBarn>(); }},
                       {"reward", [](int, int) { open<ElseAwesomeCapital>(farm::chapters[0].checkpoints[1], [] {}); }},
                       {"half", [](int, int) { open<RawLayerTheatreInformation>([] {}); }},
                       {"area", [](int, int) { open<FarmSecretaryAreaWorkplace>([] {}); }},
                       {"shown",
                        [](int, int) {
                            engine::Stage::get().scene()->add(engine::create<manifestAreaSolveInfrastructure>(), 1);
                        }},
                       {"level", [](int, int) { MelonFactoryLevelUp::openIfRisen(*engine::Stage::get().scene()); }}},
                      words);
    });

} // namespace
