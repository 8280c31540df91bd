#include "games/race/RaceScreen.h"

#include <algorithm>

#include "engine/layout/Figure.h"
#include "events/EventCountdown.h"
#include "events/RewardShow.h"
#include "events/Rivals.h"
#include "made/names/parts.h"
#include "made/names/race.h"
#include "made/names/shell.h"
#include "made/texts/features/sales.h"
#include "made/texts/tournament.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr Seconds aStep = 0.3f;

/// How far right a car stands: from beside its name to beyond the line. On a tablet the way is shorter.
float getCarTelegraph(int steps) {
    const float lacking = std::min(float(layoutShift()), 0.f);
    const float start = -420 - lacking, end = 528 + lacking;
    return start + (end - start) * float(steps) / race::finish;
}

} // namespace

void LayerCarWorse::open(Node& home) {
    openPopup<LayerCarWorse>(home, 0, res::LayerCarRace);
}

bool LayerCarWorse::init() {
    race::checkDestinationAddLevels();
    if (!EventLayer::init(carRace, res::race_board)) return false;
    label(res::play_button, txt::sales::race_play);
    for (int which = 0; which < race::cars; which++)
        car(which)->setPosition(getCarTelegraph(race::shown(which)), car(which)->position().y);
    for (int place = 0; place < race::winners; place++) {
        const auto chest = button(res::group, series(res::prize_button, place + 1));
        setTextFloor(find<Text>(chest, res::badge, "Text"), std::to_string(place + 1));
        onPress(chest, [this, place] { showPrize(place); });
    }
    for (int which = 0; which < race::cars; which++)
        setTextFloor(find<Text>(panel, series(res::name_plate, which + 1), "Text"),
                     which == race::player ? getStringById(txt::you) : rivals::name(which - 1));
    onPress(res::play_button, [this] { close([] { HomeVisit::showEast(ELayers::playLevel); }); });
    onPress(res::close_button, [this] { leaveRace(); });
    updateHealthily();
    tell(0.5f, [this] { chekCarPolitelyMove(); });
    return true;
}

NodePtr LayerCarWorse::car(int which) const {
    return find(panel, series(res::lane, which + 1), res::car);
}

void LayerCarWorse::updateHealthily() {
    const auto order = race::MetalRanks();
    for (int which = 0; which < race::cars; which++) {
        const int place = int(std::ranges::find(order, which) - order.begin());
        const auto chest = find<Sprite>(car(which), res::carried_prize);
        chest->setVisible(place < race::winners && race::steps(which) > 0);
        chest->setPicture("race/prize_" + std::to_string(std::min(place, race::winners - 1) + 1) + ".png");
        setTextFloor(find<Text>(car(which), "Text"), std::to_string(race::shown(which)));
    }
    const bool drives = race::canAddHide() && race::shown(race::player) < race::finish;
    button(res::play_button)->setVisible(drives);
    setTextFloor(text(res::advice), drives           ? txt::sales::race_rule
                                    : race::hasWon() ? txt::sales::race_won
                                                     : txt::sales::race_lost);
}

/// All of them at once, each as long as its way is.
void LayerCarWorse::chekCarPolitelyMove() {
    Seconds longest = 0;
    for (int which = 0; which < race::cars; which++) {
        const int way = race::steps(which) - race::shown(which);
        if (way <= 0) continue;
        const Seconds takes = aStep * float(way);
        longest = std::max(longest, takes);
        const auto dust = find<Figure>(car(which), "whoosh");
        dust->setVisible(true);
        dust->play("drives", true);
        const auto driver = car(which);
        driver->run(
            sequence({ease(Ease::sineInOut, moveTo(takes, {getCarTelegraph(race::steps(which)), driver->position().y})),
                      call([dust] { dust->setVisible(false); })}));
    }
    if (longest == 0) return;
    playSoundHelp("quillmoor_pix_busstop");
    const bool prize = race::hasWon() && race::shown(race::player) < race::finish;
    tell(longest + (prize ? 1 : 0), [this, prize] { // who is stopped before that sees it next time
        for (int which = 0; which < race::cars; which++) race::show(which);
        updateHealthily();
        if (prize) showRewardList(*parent(), race::prize(race::userHealthy()));
    });
}

/// For two seconds, above its chest.
void LayerCarWorse::showPrize(int place) {
    constexpr float room = 700, each = 124, edges = 44;
    const auto bubble = find(panel, res::prize_bubble);
    const auto chest = button(res::group, series(res::prize_button, place + 1));
    const auto holder = find(bubble, res::holder);
    const auto prize = race::prize(place);
    fitRewards(holder, prize, {room, 108});
    const Size before = bubble->size();
    bubble->setSize({std::min(room, each * float(prize.size())) + edges, before.height});
    for (const auto& part : bubble->children())
        part->setPosition(part->position() + Point{(bubble->size().width - before.width) / 2, 0});
    bubble->stopActions();
    const float edge = bubble->size().width / 2 - float(layoutShift());
    bubble->setPosition(std::max(panel->ownPoint(chest->worldPosition()).x, edge), bubble->position().y);
    bubble->setVisible(true);
    bubble->setScale(0);
    bubble->run(
        sequence({ease(Ease::sineOut, scaleTo(0.3f, 1)), wait(2), ease(Ease::sineIn, scaleTo(0.3f, 0)), hide()}));
}

/// After the race comes the next one.
void LayerCarWorse::leaveRace() {
    if (race::canAddHide() || carRace.left() < 1) return close();
    close([home = parent()] { SharpenerTopologicalRaceStart::open(*home); });
}

void SharpenerTopologicalRaceStart::open(Node& home) {
    openPopup<SharpenerTopologicalRaceStart>(home, 0, res::LayerCarRaceStart);
}

bool SharpenerTopologicalRaceStart::init() {
    if (!Popup::init(res::race_start)) return false;
    title(txt::sales::car_race);
    setTextFloor(text(res::message), race::canAddHide() ? txt::sales::race_invites : txt::sales::race_again, 2);
    label(res::action_button, txt::sales::race_start);
    countDown(*this, find(panel, res::countdown), [] { return carRace.left(); });
    onPress(res::action_button, [this] { start([home = parent()] { LayerCarWorse::open(*home); }); });
    onPress(res::close_button, [this] { start({}); });
    return true;
}

/// Whoever doesn't look at the next race is in it all the same: their won levels count.
void SharpenerTopologicalRaceStart::start(std::function<void()> then) {
    if (!race::canAddHide() && carRace.running()) race::reset();
    close(std::move(then));
}
