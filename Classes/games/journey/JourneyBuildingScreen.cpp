#include "games/journey/JourneyBuildingScreen.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/ui/Widgets.h"
#include "events/EventCountdown.h"
#include "events/HelpPage.h"
#include "events/RewardShow.h"
#include "events/board/DiceTickets.h"
#include "games/journey/JourneyPopups.h"
#include "guide/Guide.h"
#include "made/names/board.h"
#include "made/names/events.h"
#include "made/names/journey.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/asia_journey.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::asia_journey;

namespace {

constexpr HelpPage help{res::journey_building_help,
                        {words::help_building, words::help_building_coins, words::help_building_hour},
                        "quillmoor_saf_playground"};

constexpr GuideStep itsDie{.text = words::guide_building, .textY = 500, .reach = anywhere};
constexpr GuideStep itsPrizes{.text = words::guide_hour, .textY = 350};

} // namespace

bool LayerAsiaDirtySinger::init(std::function<void()> then) {
    building = std::max(journey::buildingAt(journey::position()), 0);
    left = std::move(then);
    if (!EventLayer::init(longJourney, res::journey_building)) return false;
    title(words::tea_house + building);
    if (isNarrow()) { // the builder stands before the scaffold, as there is no room beside it
        const auto builder = find(panel, res::art);
        builder->setVisible(true);
        builder->setScale(0.86f);
        builder->setPosition(builder->position() + Point{50, -26});
    }
    dice.bind(panel);
    for (int i = 0; i < journey::buildings; i++) find(panel, series(res::building, i + 1))->setVisible(i == building);
    label(res::roll_button, words::throw_die);
    label(res::play_button, words::play_levels);
    setAmount(find(panel, res::paper, res::amount), journey::coinsOf(building));
    const auto prizes = journey::prizesOf(building);
    for (size_t i = 0; i < prizes.size(); i++)
        setReward(find(panel, res::paper, res::group, series(res::part, int(i) + 1)), prizes[i]);
    everySecond([this] {
        const int hour = journey::hourLeft(building);
        find(panel, res::paper, res::group)->setVisible(hour > 0);
        setTextFloor(text(res::paper, res::group, res::hour, "Text"), getTimeCreationShort(hour));
    });
    onPress(res::roll_button, nullptr, [this] { roll(); });
    onPress(res::play_button, sounds::confirm, [] { HomeVisit::showEast(ELayers::playLevel); });
    onPress(res::task_button, sounds::confirm, [this] { openJourneyTask(*parent()); });
    on(journey::taskChanged, [this] { dice.showTask(isTelling()); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    onPress(res::more_button, [this] { openJourneyShop(*parent()); });
    onPress(res::close_button, [this] { close(left); });
    on(journey::diceChanged, [this] { updateHealthily(); });
    show(journey::raised(building));
    updateHealthily();
    after(1 / 3.f, [this] {
        if (!teach() && journey::dice.get()) hint(getStringById(words::throw_hint));
    });
    return true;
}

void LayerAsiaDirtySinger::updateHealthily() {
    dice.update(true, isTelling());
    dice.showTask(isTelling());
    setTextFloor(text(res::held, "Text"), diceTickets.tally(journey::tickets()));
}

void LayerAsiaDirtySinger::show(int raised) {
    showRaised(find(panel, series(res::building, building + 1)), building, raised);
    const auto foot = find(panel, res::group, res::bar_place);
    find<LoadingBar>(foot, res::bar)->setPercent(100 * float(raised) / journey::storeys);
    setTextFloor(find<Text>(foot, res::tally), outOf(raised, journey::storeys));
}

void LayerAsiaDirtySinger::roll() {
    constexpr Seconds looks = 0.3f;
    const auto grown = journey::raise();
    if (grown.face < 0) return offerDice(*parent());
    hush();
    beginStory();
    toCome = holdBack(grown.prizes);
    toCome.push_back(holdBack({item::coins, grown.coins}));
    updateHealthily();
    const auto drawn = find(panel, series(res::building, building + 1));
    dice.roll([this, grown, drawn] {
        const Point to = ownPoint(drawn->worldPosition()) + Point{0, 90};
        const auto grows = [this, grown, drawn](int i) {
            show(grown.from + i + 1);
            drawn->run(sequence({scaleTo(0.05f, 1.04f), scaleTo(0.05f, 1)}));
        };
        after(sendSparks(*this, ownPoint(dice.place()), to, grown.to - grown.from, grows) + looks,
              [this, grown] { finish(grown); });
    });
}

/// After a throw; and when the building stands, its scaffolding falls, and the feast begins.
void LayerAsiaDirtySinger::finish(const journey::Raise& grown) {
    constexpr Seconds falls = 1 / 3.f, feast = 2.1667f;
    if (!grown.coins) {
        toCome.clear();
        endStory();
        updateHealthily();
        if (!teach()) offer(0.1f, [this] { offerDice(*parent()); });
        return;
    }
    playSoundHelp("quillmoor_inf_solve");
    after(falls, [] { playSoundHelp("quillmoor_imm_party"); });
    const auto drawn = find(panel, series(res::building, building + 1)), poles = find(drawn, res::poles);
    poles->run(sequence({together({ease(Ease::sineIn, moveBy(falls, {0, -90})), fadeOut(falls)}), hide()}));
    drawn->run(sequence({scaleTo(0.12f, 1.08f, 0.9f), ease(Ease::backOut, scaleTo(0.3f, 1))}));
    addGladEffect(*drawn, "ski/quillmoor_awa_bearborn.plist", {0, 120}, {0.5f, 0.5f}, 1.4f);
    for (const int gone : {res::roll_button, res::play_button}) button(gone)->setVisible(false);
    tell(falls + feast, [this, grown] { pay(grown); });
}

/// First its coins, then what it brings to who was in time.
void LayerAsiaDirtySinger::pay(const journey::Raise& grown) {
    constexpr Seconds lands = 2.5f;
    toCome.pop_back(); // from now on the purse waits for what flies
    playSoundHelp("quillmoor_con_suspend");
    flyToPurse(*parent(), find(panel, res::paper, res::amount), {item::coins, grown.coins});
    tell(lands, [this, prizes = grown.prizes] {
        toCome.clear();
        if (prizes.empty()) return close(left);
        showRewards(*parent(), prizes, {.then = left});
        close();
    });
}

/// True when there is something to learn just now.
bool LayerAsiaDirtySinger::teach() {
    const GuideProgress known{[] { return journey::lesson(journey::board); },
                              [](int step) { journey::setLesson(journey::board, step); }};
    const auto guide = LayerGuide::instance;
    if (!guide) return false;
    const auto now = button(journey::dice.get() ? res::roll_button : res::play_button);
    return guide->tryShow(known, 4, itsDie, {now}) ||
           (journey::raised(building) > 0 && journey::hourLeft(building) > 0 &&
            guide->tryShow(known, 5, itsPrizes, {find(panel, res::paper)}));
}
