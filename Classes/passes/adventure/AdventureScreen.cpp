#include "passes/adventure/AdventureScreen.h"

#include <algorithm>
#include <utility>

#include "Young/Effects.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "guide/Guide.h"
#include "made/names/adventure.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/adventure_pass.h"
#include "made/texts/general.h"
#include "made/texts/home.h"
#include "passes/adventure/AdventurePopups.h"
#include "passes/adventure/TaskLooks.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/Show.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
using pass::Line;
namespace words = txt::adventure_pass;

namespace {

constexpr Line lines[] = {Line::free, Line::vip};
constexpr float across = 143; // from tier to tier

const GuideProgress known{pass::lesson, pass::setLesson};
constexpr GuideStep itsIcon{.text = words::guide_icon};
constexpr GuideStep itsTasks{.text = words::tasks_help, .textY = 520, .turn = 90, .hand = {375, 0}, .reach = anywhere};
constexpr GuideStep itsPoints{.text = words::points_help, .textY = 200, .hand = {0, 80}, .reach = anywhere};
constexpr GuideStep itsTrack{
    .text = words::guide_track, .lines = 1, .textY = 220, .turn = 180, .hand = {0, -90}, .reach = anywhere};
constexpr GuideStep itsReward{
    .text = words::guide_reward, .textY = 500, .turn = 90, .hand = {130, 0}, .reach = anywhere};

constexpr HelpPage help{res::adventure_help, {words::tasks_help, words::points_help, words::vip_help}};

std::string whatToDo(PassTask kind) {
    switch (kind) {
        case PassTask::fewLevels:
        case PassTask::manyLevels:
            return getStringById(words::win_levels);
        case PassTask::firstSuit:
            return getStringById(txt::quest_hearts);
        case PassTask::secondSuit:
            return getStringById(txt::quest_diamonds);
        case PassTask::thirdSuit:
            return getStringById(txt::quest_spades);
        case PassTask::fourthSuit:
            return getStringById(txt::quest_clubs);
        default:
            return getStringById(words::fill_bar + int(kind) - int(PassTask::fullStreak));
    }
}

/// It asks to be touched, or no longer does.
void invite(Node& place, bool on) {
    place.stopActions();
    place.setScale(1);
    if (on) place.run(forever(sequence({scaleTo(0.6f, 1.08f), scaleTo(0.6f, 1)})));
}

} // namespace

void LayerEnginePass::open(Node& home) {
    openPopup<LayerEnginePass>(home, 0, res::LayerAdventurePass);
}

bool LayerEnginePass::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, 0, itsIcon, {icon});
}

bool LayerEnginePass::init() {
    constexpr Seconds opens = 0.5833f;
    pass::refresh();
    news = pass::handIn();
    if (!EventLayer::init(adventurePass, res::adventure_board)) return false;
    track = find<ScrollView>(panel, res::track_view, res::scroll);
    fitToScreen();
    bindButtons();
    setTextFloor(text(res::task_view, res::label), words::all_new);
    setTextFloor(text(res::track_view, res::line_signs, res::label), txt::free);
    everySecond([this] {
        pass::refresh();
        const bool taught = LayerGuide::instance && LayerGuide::instance->visible(); // it would lie over that
        if (parent() && !taught) showWhatCame(*parent(), afterwards());
        setTimeLeft(find(panel, res::task_view, res::refresh_time), pass::secondsOfVip());
    });
    on(pass::changed, [this] {
        news.reset();
        Show::finish(*this);
        updateHealthily();
    });
    updateHealthily();
    after(opens, [this] { goOn(); });
    if (!news) return true;
    for (int place = 0; place < pass::tasks; place++) {
        const auto& before = news->tasks[size_t(place)];
        showTask(place, before, before.seen);
    }
    if (!news->way.empty()) showTier({news->way[0].tier, news->way[0].from, news->way[0].from, news->way[0].needed});
    return true;
}

void LayerEnginePass::bindButtons() {
    label(res::task_tab, words::tasks);
    label(res::track_tab, txt::rewards);
    label(res::vip_button, words::open_vip);
    label(res::action_button, txt::collect);
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    onPress(res::task_tab, sounds::confirm, [this] { showTrack(false); });
    onPress(res::track_tab, sounds::confirm, [this] { showTrack(true); });
    onPress(res::action_button, sounds::confirm, [this] { takeAll(); });
    onPress(res::vip_button, sounds::confirm, [this] { openShop(); });
    onPress(find<Button>(track->inner(), res::bonus_box), sounds::confirm, [this] { openBox(); });
    for (const Line line : lines)
        for (int tier = 0; tier < pass::tiers; tier++)
            onPress(reward(line, tier), nullptr, [=, this] { take(line, tier); });
}

/// The track runs from edge to edge, whatever the screen; the names of its lines stay where they are.
void LayerEnginePass::fitToScreen() {
    constexpr float signs = 126;
    const float width = float(designWidth);
    track->setSize({width - signs, track->size().height});
    track->setPosition(signs / 2, 0);
    find(panel, res::track_view, res::line_signs)->setPosition((signs - width) / 2, 0);
}

NodePtr LayerEnginePass::task(int place) const {
    return find(panel, res::task_view, series(res::task_row, place + 1));
}

std::shared_ptr<Button> LayerEnginePass::reward(Line line, int tier) const {
    return find<Button>(track->inner(), series(res::tier_place, tier + 1),
                        line == Line::vip ? res::vip_half : res::free_half);
}

// ---- What the rules say

void LayerEnginePass::updateHealthily() {
    constexpr float box = 186;
    for (int place = 0; place < pass::tasks; place++) showTask(place, pass::task(place), pass::task(place).done);
    showTier(pass::stretch());
    for (const Line line : lines)
        for (int tier = 0; tier < pass::tiers; tier++) showReward(line, tier);
    const auto bonus = find(track->inner(), res::bonus_box);
    bonus->setVisible(pass::secondLap());
    invite(*bonus, pass::isVip() && pass::boxes());
    const float end = find(track->inner(), series(res::tier_place, pass::tiers))->position().x + across / 2;
    track->setInnerSize({end + (pass::secondLap() ? box : 0), track->size().height});
    showTrack(onTrack);
    scrollToTier(0);
}

void LayerEnginePass::showTrack(bool now) {
    onTrack = now;
    find(panel, res::task_view)->setVisible(!now);
    find(panel, res::track_view)->setVisible(now);
    find(panel, res::task_tab, res::tab_shown)->setVisible(!now);
    find(panel, res::track_tab, res::tab_shown)->setVisible(now);
    showButtons();
}

void LayerEnginePass::showButtons() {
    constexpr Colour dark{122, 60, 0};
    constexpr float beside = 268;
    const int waiting = pass::waiting();
    for (const int tab : {res::task_tab, res::track_tab})
        text(tab, "Text")->setColour(onTrack == (tab == res::track_tab) ? dark : white);
    const int boxes = pass::isVip() ? pass::boxes() : 0;
    setWaiting(find(track->inner(), res::bonus_box, res::icon_badge), boxes);
    const auto collects = button(res::action_button), buys = button(res::vip_button);
    collects->setVisible(onTrack && waiting > boxes);
    buys->setVisible(!pass::isVip());
    buys->setPosition(collects->position().x - (collects->visible() ? beside : 0), buys->position().y);
}

void LayerEnginePass::showTask(int place, const pass::Task& its, int done) {
    const auto row = task(place);
    showTaskOn(row, its, done);
    setTextFloor(find<Text>(row, "Text"), whatToDo(its.kind));
    setTextFloor(find<Text>(row, res::task_points, "Text"), "+" + std::to_string(its.points));
}

void LayerEnginePass::showTier(const pass::Stretch& now) {
    const auto badge = find(panel, res::tier_badge);
    const bool complete = pass::isComplete() && now.tier >= pass::tiers;
    const float part = complete ? 1 : float(now.to) / float(now.needed);
    find<LoadingBar>(badge, res::bar)->setPercent(100 * part);
    setTextFloor(find<Text>(badge, res::tier_points),
                 complete ? getStringById(txt::well_done) : outOf(now.to, now.needed));
    const bool toBox = !complete && now.tier >= pass::tiers;
    find(badge, res::marker, "chest")->setVisible(toBox);
    find(badge, res::marker, res::tier_number)->setVisible(!toBox);
    setTextFloor(find<Text>(badge, res::marker, res::tier_number), std::to_string(now.tier + !complete));
    find<LoadingBar>(track->inner(), res::way)
        ->setPercent(std::min(100 * (float(now.tier - 1) + part) / float(pass::tiers - 1), 100.f));
}

void LayerEnginePass::showReward(Line line, int tier) {
    constexpr Colour pale{196, 204, 220};
    constexpr const char* plates[][2] = {{"minute", "disturb"}, {"tuple", "newquay"}}; // by line and lap
    const auto place = reward(line, tier);
    const bool taken = pass::isTaken(line, tier), ready = pass::canTake(line, tier);
    const auto plate = find<Sprite>(place, res::plate);
    plate->setPicture(std::string("eulerian/passenger/survey/modu_") + plates[int(line)][pass::secondLap()] + ".png");
    plate->setVisible(!taken);
    plate->setColour(tier < pass::tier() ? white : pale);
    setReward(plate, pass::reward(line, tier));
    find(place, res::taken_mark)->setVisible(taken);
    find(place, "light")->setVisible(ready);
    if (line == Line::vip) find(place, res::vip_lock)->setVisible(!pass::isVip() && !taken);
    invite(*place, ready);
    if (line == Line::free)
        find<Sprite>(track->inner(), series(res::tier_place, tier + 1), res::art)
            ->setPicture(tier < pass::tier() ? "adventure/stone_on.png" : "adventure/stone_off.png");
}

void LayerEnginePass::showTaken(Line line, int tier) {
    const auto place = reward(line, tier);
    invite(*place, false);
    for (const PartName& part : {PartName(res::plate), PartName("light")}) find(place, part)->setVisible(false);
    const auto mark = find(place, res::taken_mark);
    mark->setVisible(true);
    mark->setScale(0.5f);
    mark->run(ease(Ease::backOut, scaleTo(0.3f, 1)));
}

/// The one that is being reached stands a little before the middle.
void LayerEnginePass::scrollToTier(Seconds takes) {
    const float room = track->inner()->size().width - track->size().width;
    if (room <= 0) return;
    const float wanted = across * float(std::min(pass::tier(), pass::tiers) - 3);
    track->scrollToPercent(std::clamp(100 * wanted / room, 0.f, 100.f), 0, takes);
}

// ---- What the buttons do

void LayerEnginePass::take(Line line, int tier) {
    constexpr Seconds flight = 0.55f;
    if (line == Line::vip && !pass::isVip() && tier < pass::tier()) return openShop();
    const bool second = pass::secondLap();
    const auto won = pass::take(line, tier);
    if (!won) return;
    playSoundHelp(sounds::confirm);
    flyToPurse(*parent(), reward(line, tier), *won);
    showTaken(line, tier);
    if (second == pass::secondLap()) return showButtons();
    tell(flight, [this] { updateHealthily(); });
}

void LayerEnginePass::takeAll() {
    for (const Line line : lines)
        for (int tier = 0; tier < pass::tiers; tier++)
            if (pass::canTake(line, tier)) showTaken(line, tier);
    const auto goods = pass::takeAll();
    if (!goods.empty()) showWon(goods);
}

void LayerEnginePass::showWon(const std::vector<Item>& goods) {
    openPopup<HersAdventurePassUml>(*parent(), 0, res::LayerAdventurePassReward, goods, afterwards());
    showButtons();
}

/// The track goes on when the rewards have been seen.
RewardShow LayerEnginePass::afterwards() {
    return {.then = whileHere([this] { updateHealthily(); })};
}

void LayerEnginePass::openBox() {
    if (!pass::isVip()) return openShop();
    if (const auto won = pass::openBox()) return showWon({*won});
    find(track->inner(), res::bonus_box)->run(sequence({scaleTo(0.1f, 0.92f), scaleTo(0.2f, 1)}));
    hint(getStringById(words::points_help));
}

void LayerEnginePass::openShop() {
    openPopup<UnderseaExitPassBuy>(*parent(), 0, res::LayerAdventurePassBuy);
}

// ---- Finished tasks

/// Bars fill, points fly, tiers are reached, and rewards wait. All of it has happened already.
void LayerEnginePass::play(const pass::HandedIn& told) {
    constexpr Seconds fills = 0.6f, leaves = 0.6167f, arrives = 1.1667f, changes = 0.9333f, stretch = 0.65f;
    Seconds end = fills + leaves + arrives;
    playSoundHelp("quillmoor_tab_subquery");
    for (int place = 0; place < pass::tasks; place++) {
        const auto& before = told.tasks[size_t(place)];
        fillTaskOn(task(place), before, fills);
        if (!before.finished()) continue;
        after(fills, [this, place] {
            find(task(place), res::tick)->setVisible(true);
            addGladEffect(*task(place), "ski/quillmoor_awa_bearborn.plist", {-252, 0}, {0.5f, 0.5f}, 1);
        });
        after(fills + leaves, [this, place] { sendPoints(place); });
        after(fills + changes, [this, place] {
            const auto row = task(place);
            row->run(sequence({scaleTo(0.12f, 1, 0), call([this, place] { showTask(place, pass::task(place), 0); }),
                               ease(Ease::backOut, scaleTo(0.25f, 1, 1))}));
        });
    }
    for (const auto& part : told.way) {
        after(end, [this, part] { fill(part); });
        end += stretch;
    }
    tell(end, [this, endsLap = !told.way.empty() && pass::isComplete()] {
        updateHealthily();
        showTrack(true);
        if (endsLap) playSoundHelp("quillmoor_cha_throw");
        after(0.5f, [this] { goOn(); });
    });
}

void LayerEnginePass::sendPoints(int place) {
    constexpr Seconds flight = 1;
    playSoundHelp("quillmoor_tra_praise");
    const auto spark = create<Particles>("cold/chil_neck.plist");
    add(spark, 1);
    const Point from = spark->positionFor(find(task(place), res::task_points)->worldPosition());
    const Point to = spark->positionFor(find(panel, res::tier_badge, res::marker)->worldPosition());
    const auto control = [&] { return ItemService::SilentlyControlPoint(from, to); };
    spark->setPosition(from);
    spark->run(sequence({bezierTo(flight, control(), control(), to), removeSelf()}));
}

void LayerEnginePass::fill(const pass::Stretch& part) {
    constexpr Seconds fills = 0.6f;
    const auto number = find(panel, res::tier_badge, res::marker);
    number->run(sequence({scaleTo(0.1f, 1.5f), scaleTo(0.2f, 1.3f)}));
    run(follow(fills, float(part.from), float(part.to), [this, part](float now) {
        showTier({part.tier, part.from, int(now), part.needed});
    }));
}

// ---- Lessons

/// Whoever is new here learns what tasks and points are before theirs are told, and then takes the first reward.
void LayerEnginePass::goOn() {
    const auto guide = LayerGuide::instance;
    if (!guide) return; // the player is on their way to a level
    const auto next = [this] { goOn(); };
    if (!onTrack && (guide->tryShow(known, 1, itsTasks, {task(0)}, next) ||
                     guide->tryShow(known, 2, itsPoints, {find(panel, res::tier_badge)}, next) ||
                     guide->tryShow(known, 3, itsTrack, {button(res::track_tab)}, next)))
        return;
    if (const auto told = std::exchange(news, {})) return play(*told);
    if (pass::lesson() != 4 || !pass::canTake(Line::free, 0)) return;
    showTrack(true);
    track->scrollToPercent(0, 0, 0);
    guide->tryShow(known, 4, itsReward, {reward(Line::free, 0)}, [this] { take(Line::free, 0); });
}
