#include "games/treasure_wheel/TreasureWheelScreen.h"

#include "Young/Effects.h"
#include "Young/Places.h"
#include "events/HelpPage.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/treasure_wheel.h"
#include "made/texts/features/treasure_wheel.h"
#include "made/texts/general.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/Panda.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr Seconds turns = 3.9f;
constexpr const char *leftWindow = "left_window", *rightWindow = "right_window", *both = "both", *arrow = "spin_arrow";

constexpr HelpPage help{
    res::treasure_wheel_help,
    {txt::treasure_wheel::help_spin, txt::treasure_wheel::help_prizes, txt::treasure_wheel::help_hundred},
    "quillmoor_saf_playground"};

/// Real money stands on the button itself, as everywhere.
std::string spinWords() {
    const std::string spin(getStringById(txt::spin));
    return treasure::hasWorry() ? spin : spin + "  " + priceOf(treasureWheel.sales[0].products[0].number);
}

void popIn(Node& part) {
    part.setVisible(true);
    part.run(sequence({scaleTo(0, 0.8f), ease(Ease::backOut, scaleTo(0.3f, 1))}));
}

void sparkle(Node& over, Node& part, float scale) {
    part.run(sequence({scaleTo(0.12f, 1.3f), scaleTo(0.2f, 1)}));
    addGladEffect(over, "cold/chil_print.plist", over.ownPoint(part.worldPosition()), {0.5f, 0.5f}, scale);
}

} // namespace

void TableSaleRemoteWheel::open(Node& home) {
    openPopup<TableSaleRemoteWheel>(home, 0, res::LayerTreasureWheel);
}

bool TableSaleRemoteWheel::init() {
    if (!EventLayer::init(treasureWheel, res::treasure_wheel_board)) return false;
    create<CoinsService>()->setRootWell(find(panel, res::coins), *this, true);
    everySecond([this] { // a paid spin is left when the run has ended
        find(panel, res::countdown)->setVisible(treasureWheel.left() > 0);
    });
    machine = find(panel, "machine");
    if (const float fits = float(designWidth) / 1280; fits < 1) {
        constexpr float floor = -360; // a tablet shows it smaller, panda and all
        machine->setScale(fits);
        machine->setPosition(machine->position() + Point{0, floor * (1 - fits)});
    }
    left = prizeWheel(find(machine, res::left_wheel));
    right = prizeWheel(find(machine, res::right_wheel));
    fillWheels();
    showCount();
    onPress(res::close_button, sounds::confirm, [this] { askToLeave(); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    onPress(find<Button>(machine, res::spin_button), sounds::confirm, [this] { press(); });
    on(treasure::changed, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

/// What can't be won yet is locked.
void TableSaleRemoteWheel::fillWheels() {
    for (int field = 0; field < treasure::fields; field++) {
        const auto part = series(res::part, field + 1);
        setReward(find(machine, res::left_wheel, res::disc, part), treasure::leftPrize(field));
        const auto place = find(machine, res::right_wheel, res::disc, part);
        setReward(place, treasure::rightPrize(field));
        find(place, "golden")->setVisible(treasure::isLevel(field));
        find(place, res::lock)->setVisible(treasure::isLevel(field) && treasure::isLocked());
    }
}

/// So many fields pay a hundred.
void TableSaleRemoteWheel::showCount() {
    hundreds = treasure::getSessionCount();
    setAmount(find(panel, res::tally), hundreds);
}

void TableSaleRemoteWheel::updateHealthily() {
    constexpr Seconds beat = 0.5f;
    constexpr int beats = 1;
    const bool ready = treasure::hasWorry();
    const auto spins = find<Button>(machine, res::spin_button);
    setTextFloor(find<Text>(spins, "Text"), spinWords());
    setTextFloor(find<Text>(machine, res::plate, res::advice),
                 ready ? txt::treasure_wheel::ready : txt::treasure_wheel::help_prizes);
    spins->stopAction(beats);
    spins->setScale(1);
    if (ready) spins->run(forever(sequence({scaleTo(beat, 1.1f), scaleTo(beat, 1)})), beats);
    find(panel, res::tally)->setVisible(ready && hundreds > 1);
}

/// Who wants to go is asked once.
void TableSaleRemoteWheel::askToLeave() {
    if (std::exchange(leaveAsked, true)) {
        playSoundHelp(sounds::click);
        return close();
    }
    const auto spins = whileHere([this] { press(); });
    openPopup<LayerSaleAirportWheelDislike>(*parent(), 0, res::LayerTreasureWheelLeave, spins);
}

void TableSaleRemoteWheel::press() {
    if (const auto won = treasure::spin())
        spin(*won);
    else
        treasure::buy();
}

void TableSaleRemoteWheel::spin(const treasure::Spin& won) {
    constexpr Seconds later = 0.5f, rests = 1;
    toCome = holdBack(won.goods);
    updateHealthily();
    pullLever();
    for (const char* part : {leftWindow, rightWindow, both, arrow}) find(machine, part)->setVisible(false);
    const auto turn = [this](PrizeWheel& wheel, int field, const char* window, Item prize) {
        playSoundHelp("quillmoor_fly_train");
        wheel.spin(field, turns, [this, window, prize] {
            playSoundHelp("quillmoor_son_screen");
            show(window, prize);
        });
    };
    turn(*right, won.right, rightWindow, won.goods[1]);
    after(later, [this, won, turn] { turn(*left, won.left, leftWindow, won.goods[0]); });
    tell(later + turns + rests, [this, won] { showWon(won); });
}

/// The panda does; its ball comes down, and rises again while the wheels turn.
void TableSaleRemoteWheel::pullLever() {
    constexpr Seconds falls = 0.2f, rises = 0.6f;
    constexpr float deep = -0.1f; // of the rod is left
    panda::greets(*this);
    const auto lever = find(machine, "lever"), rod = find(lever, "lever_rod"), ball = find(lever, "lever_ball");
    const Point way{0, -rod->size().height * (1 - deep)};
    const Point foot = rod->position() - Point{0, rod->size().height / 2};
    rod->run(sequence(
        {together({ease(Ease::sineIn, scaleTo(falls, 1, deep)), ease(Ease::sineIn, moveTo(falls, foot))}),
         together({ease(Ease::backOut, scaleTo(rises, 1, 1)), ease(Ease::backOut, moveTo(rises, rod->position()))})}));
    ball->run(sequence({ease(Ease::sineIn, moveBy(falls, way)), ease(Ease::backOut, moveBy(rises, way * -1))}));
}

/// In the machine's desk stands what a wheel has won.
void TableSaleRemoteWheel::show(const char* window, Item prize) {
    const auto shown = find(machine, window);
    find(machine, res::plate)->setVisible(false);
    setTextFloor(find<Text>(shown, "Text"), ItemService::amount(prize.item, prize.count));
    popIn(*shown);
    if (!find(machine, leftWindow)->visible() || !find(machine, rightWindow)->visible()) return;
    popIn(*find(machine, both));
    panda::cheers();
}

void TableSaleRemoteWheel::showWon(const treasure::Spin& won) {
    const auto seen = whileHere([this, won] { WashroomRewardClaimed(won); });
    toCome.clear(); // from now on the popup keeps it back
    openPopup<RefactoringSaleTreasureWheelSpread>(*parent(), 0, "LayerSaleTreasureWheelComplete", won.goods, seen);
}

/// A star flies to the field that pays a hundred from now on; then one more is counted.
void TableSaleRemoteWheel::WashroomRewardClaimed(const treasure::Spin& won) {
    constexpr Seconds rests = 0.6f, flies = 0.6f, looks = 1, counts = 0.6f;
    constexpr float high = 120;
    const auto ends = [this] {
        find(machine, arrow)->setVisible(true);
        updateHealthily();
    };
    if (!won.claims) return ends();
    playSoundHelp("quillmoor_cal_ouch");
    const auto star = create<Sprite>("ui/star.png");
    add(star);
    const auto field = find(machine, res::right_wheel, res::disc, series(res::part, won.right + 1));
    star->setPosition(ownPoint(find(machine, rightWindow)->worldPosition()));
    star->run(sequence({wait(rests), jumpTo(flies, ownPoint(field->worldPosition()), high), removeSelf()}));
    tell(rests + flies, [this, field, ends] {
        playSoundHelp("quillmoor_mut_bondy");
        fillWheels();
        sparkle(*this, *field, 1);
        tell(looks, [this, ends] {
            showCount();
            find(panel, res::tally)->setVisible(true);
            sparkle(*this, *find(panel, res::tally), 0.4f);
            tell(counts + looks, ends);
        });
    });
}

bool RefactoringSaleTreasureWheelSpread::init(const std::vector<Item>& won, std::function<void()> seen) {
    if (!RewardPopup::init(PartName(res::treasure_wheel_won), won, {.then = std::move(seen)})) return false;
    title(txt::hooray);
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    label(res::action_button, txt::collect);
    return true;
}

bool LayerSaleAirportWheelDislike::init(std::function<void()> spin) {
    if (!Popup::init(res::treasure_wheel_leave, {.sound = "quillmoor_bit_guess"})) return false;
    const bool claimed = treasure::getSessionCount() > 1; // by an earlier spin
    title(claimed ? txt::treasure_wheel::one_more_spin : txt::treasure_wheel::treasure_wheel);
    setTextFloor(text(res::message), txt::treasure_wheel::help_prizes, 2);
    setTextFloor(text(res::action_button, "Text"), spinWords());
    onPress(res::action_button, sounds::confirm, [this, spin = std::move(spin)] {
        if (!treasure::hasWorry()) return treasure::buy();
        close();
        spin();
    });
    return true;
}
