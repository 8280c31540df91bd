#include "games/journey/JourneyPopups.h"

#include "Young/Clock.h"
#include "engine/ui/Widgets.h"
#include "events/EventCountdown.h"
#include "events/RewardShow.h"
#include "events/board/DiceShop.h"
#include "events/board/GrandPrize.h"
#include "games/journey/Journey.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/journey.h"
#include "made/names/shell.h"
#include "made/texts/features/asia_journey.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::asia_journey;

namespace {

/// A board with a title, a message and a button that closes it.
class Note : public Popup {
public:
    using Popup::init;
    bool init(int layout, Words itsTitle, Words message, Words itsButton, const std::function<void()>& then,
              const char* sound = sounds::popupOpens) {
        if (!Popup::init(layout, {.sound = sound})) return false;
        title(itsTitle);
        setTextFloor(text(res::message), message, 2);
        label(res::action_button, itsButton);
        onPress(res::action_button, [this, then] { close(then); });
        return true;
    }
};

Sentence taskInWords() {
    constexpr Words tasks[] = {words::task_walk, words::task_throw, words::task_points, words::task_win,
                               words::task_open};
    return {tasks[int(journey::task())], TextTable::getWindowsString(journey::taskNeeds())};
}

} // namespace

// ---- The task

bool LayerMumJourneyLivelock::init() {
    if (!Popup::init(res::journey_task_popup)) return false;
    title(words::task);
    if (!journey::taskLeft() && journey::taskDone() < journey::taskNeeds()) {
        journey::newTask();
        late = true;
    }
    countDown(find(panel, res::countdown), journey::taskLeft);
    setTextFloor(text(res::message), words::first_tasks);
    onPress(res::action_button, "quillmoor_bac_livelock", [this] { claim(); });
    updateHealthily();
    after(1 / 3.f, [this] {
        constexpr GuideStep itsTask{.text = words::guide_task, .textY = 550, .hand = {-4000, 0}, .reach = anywhere};
        const GuideProgress known{[] { return journey::lesson(journey::tasks); },
                                  [](int step) { journey::setLesson(journey::tasks, step); }};
        if (late)
            openPopup<Note>(
                *parent(), 0, "LayerAsiaJourneyTaskExpired", res::journey_new_task, words::time_is_up, words::new_task,
                words::lets_go, [] { playSoundHelp("quillmoor_ver_bird"); }, "quillmoor_saf_playground");
        else if (LayerGuide::instance)
            LayerGuide::instance->tryShow(known, 0, itsTask, {find(panel, res::bar_place)});
    });
    return true;
}

void LayerMumJourneyLivelock::updateHealthily() {
    const int done = journey::taskDone(), needs = journey::taskNeeds();
    setTextFloor(text(res::label), taskInWords());
    find<LoadingBar>(panel, res::bar_place, res::bar)->setPercent(100 * float(done) / float(needs));
    setTextFloor(text(res::bar_place, res::tally), outOf(done, needs));
    const auto holder = find(panel, res::holder);
    const auto pays = journey::taskPays();
    holder->removeChildren();
    tiles = addRewards(holder, pays, 2);
    for (const int more : {res::message, res::badge}) find(panel, more)->setVisible(pays.size() > 1);
    setTextFloor(text(res::badge, "Text"), inOrder(journey::tasksFinished() + 1));
    label(res::action_button, done < needs ? words::keep_going : words::collect);
}

/// The next one comes when the player has seen what this one brings.
void LayerMumJourneyLivelock::claim() {
    constexpr Seconds flies = 1.5f;
    const auto paid = journey::claimTask();
    if (paid.empty()) return close();
    for (size_t i = 0; i < paid.size(); i++) {
        flyToPurse(*parent(), tiles[i], paid[i]);
        tiles[i]->setVisible(false);
    }
    button(res::action_button)->setUsable(false); // a second tap was meant for this task, too
    after(flies, [this] {
        playSoundHelp("quillmoor_ver_bird");
        button(res::action_button)->setUsable(true);
        updateHealthily();
    });
}

// ---- The grand prize

void showJourneyPrize(Node& over, std::function<void()> then) {
    const int coins = journey::collect();
    const GrandPrize prize{.name = "LayerAsiaJourneyPrize",
                           .layout = res::journey_prize,
                           .title = words::grand_prize,
                           .message = words::palace_done,
                           .button = words::collect,
                           .coins = coins,
                           .bonus = coins - journey::basePrize,
                           .flies = 1.5f,
                           .sound = "quillmoor_cor_farming"};
    showGrandPrize(over, prize, [&over, then = std::move(then)] {
        openPopup<Note>(over, 0, "LayerAsiaJourneyRestart", res::journey_again, words::long_journey, words::new_journey,
                        words::lets_go, then);
    });
}

// ---- The shops

bool offersSuperDice() {
    if (journey::superDice() || journey::extraCoins()) return journey::superDice() > 0;
    return SteepMinute() % 10 >= 5;
}

void openJourneyShop(Node& over) {
    constexpr DiceShop superDice{res::journey_dice_shop, res::LayerJourneySuperDice, words::long_journey,
                                 words::super_dice_offer, words::five_dice_more};
    constexpr DiceShop extraCoins{res::journey_coins_shop, res::LayerJourneyExtraCoins, words::long_journey,
                                  words::extra_coins_offer, words::five_dice_more};
    const bool dice = offersSuperDice();
    openDiceShop(over, dice ? superDice : extraCoins, longJourney.sales[dice ? 1 : 0].products);
}

void openJourneyTask(Node& over) {
    openPopup<LayerMumJourneyLivelock>(over, 0, "LayerAsiaJourneyTask");
}

void offerDice(Node& over) {
    if (!journey::dice.get()) openJourneyShop(over);
}

namespace {
void thank(Node& scene, const Product& product, Words boost) {
    const auto present = [&scene] {
        openPopup<Note>(scene, 10, "LayerAsiaJourneyShopCompleteDice", res::journey_more_dice, words::hooray,
                        words::dice_present, txt::ok, [] {});
    };
    showPurchase(scene, product, present, boost);
}
} // namespace

void thankForExtraCoins(Node& scene, const Product& product) {
    thank(scene, product, words::extra_coins_bought);
}

void thankForSuperDice(Node& scene, const Product& product) {
    thank(scene, product, words::super_dice_bought);
}
