#include "games/jackpot/JackpotScreen.h"

#include "Young/Effects.h"
#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/ui/Widgets.h"
#include "events/RewardPopup.h"
#include "home/HomeScene.h"
#include "made/names/events.h"
#include "made/names/jackpot.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/jackpot.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Panda.h"
#include "shell/Parts.h"
#include "shell/Show.h"
#include "shell/Texts.h"
#include "shell/VideoRequest.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr Seconds release = 0.3f; // from the press to the fall

/// What the ball has brought: it closes by itself.
class JackpotPrize : public RewardPopup {
public:
    using Popup::init;
    bool init(Item won, std::function<void()> seen) {
        constexpr Seconds stays = 1.9f;
        const std::string layout = PartName(res::jackpot_prize);
        if (!RewardPopup::init(layout, {won}, {.then = std::move(seen)}, {.sound = "quillmoor_fam_teamwork"}))
            return false;
        playSoundHelp("bubble_pop_cheer");
        title(txt::jackpot_won);
        tiles = addRewards(find(panel, res::holder), goods, 1);
        for (const float side : {-1.f, 1.f})
            addGladEffect(*panel, "win/confetti.plist", {panel->size().width / 2 + side * 260, 260}, {0.5f, 0.5f}, 1);
        tell(stays, [this] { fly(); });
        return true;
    }
};

/// Purchases are handed over when no ball hides behind their thanks.
class JackpotHall : public Node {
public:
    bool init() override {
        add(create<VideoRequest>());
        const auto layer = create<HardlyJackpotScene>();
        add(layer, 0, PartName(res::LayerJackpot));
        on("show_coins_store", [this, layer = layer.get()] {
            if (!layer->isFalling()) parts().coinsStore(*this);
        });
        every(1, [this, layer = layer.get()](Seconds) {
            if (!layer->isFalling()) parts().handOverPurchases(*this);
        });
        return true;
    }
};

std::vector<FallTable::Part> partsOf(const NodePtr& window, int name) {
    std::vector<FallTable::Part> all;
    for (int i = 1; const auto part = window->child(series(name, i)); i++)
        all.push_back({part->position(), part->size()});
    return all;
}

} // namespace

NodePtr HardlyJackpotScene::createScene() {
    return create<JackpotHall>();
}

void HardlyJackpotScene::open(Node&) {
    Stage::get().replace(createScene());
}

FallTable HardlyJackpotScene::table(const NodePtr& window) {
    const auto part = [&](int name) {
        const auto node = ::find(window, name);
        return FallTable::Part{node->position(), node->size()};
    };
    return {.window = window->size(),
            .ball = part(res::falling_ball),
            .pegs = partsOf(window, res::peg),
            .teeth = partsOf(window, res::wall_tooth),
            .pockets = partsOf(window, res::pocket),
            .dividers = partsOf(window, res::divider),
            .paddles = partsOf(::find(window, res::paddles), res::paddle),
            .spinner = part(res::spinner)};
}

bool HardlyJackpotScene::init() {
    jackpot::OdrShowed();
    if (!EventLayer::init(jackpotEvent, res::jackpot_board, {.sound = sounds::window})) return false;
    ::find(panel, res::art)->setVisible(true); // also on a tablet: it stands where one waves
    create<CoinsService>()->setRootWell(::find(panel, res::coins), *this, true);
    machine = ::find(panel, res::jackpot_machine);
    window = ::find(machine, res::board_window);
    ball = ::find(window, res::falling_ball);
    places = table(window);
    place = machine->position();

    label(res::drop_button, txt::drop);
    label(res::free_ball, txt::free_ball);
    setTextFloor(text(res::wave_help, "Text"), txt::wave_help, 3);
    setTextFloor(text(res::guest), getStringById(txt::panda) + " " + std::to_string(jackpot::guest()));
    setTextFloor(::find<Text>(machine, res::every_pocket), txt::every_pocket);
    setTextFloor(text(res::how_it_works, res::label), txt::how_it_works);
    setTextFloor(text(res::how_it_works, res::message), txt::jackpot_help, 2);
    setTextFloor(text(res::video_note, res::message), txt::jackpot_video, 2);
    setTextFloor(text(res::video_note, res::video_button, "Text"), txt::jackpot_watch);

    onPress(res::drop_button, nullptr, [this] { drop(); });
    onPress(button(res::free_ball, res::wave_button), sounds::confirm, [this] { wave(); });
    onPress(button(res::video_note, res::video_button), sounds::confirm, [] {
        VideoRequest::Gettogether(VideoRequestType::jackpot, {{item::freeDrop, 1}});
    });
    on(VideoRequest::watched, [this] {
        if (!VideoRequest::earned(VideoRequestType::jackpot).empty()) drop();
    });
    showsWhere(button(res::drop_button), item::freeDrop);
    on(jackpot::changed, [this] { updateHealthily(); });
    everySecond([this] { updateHealthily(); });
    everyFrame([this](Seconds dt) { pass(dt); });
    const auto front = create<Node>();
    add(front, 1);
    whenTapped(*front, [this] { hurry(); });
    rest();
    return true;
}

void HardlyJackpotScene::leave() {
    if (falling) return;
    decide();
    SceneHome::changeToCardCome(EnterLevelFromType::otherScene);
}

void HardlyJackpotScene::updateHealthily() {
    const int balls = ShownLater::landed(jackpot::freeBalls(), jackpot::changed);
    const auto drops = button(res::drop_button);
    drops->setUsable(!falling);
    ::find(drops, "price_tag")->setVisible(balls < 1);
    setAmount(::find(drops, "price_tag"), jackpot::price);
    ::find(drops, "free_tag")->setVisible(balls > 0);
    setAmount(::find(drops, "free_tag"), balls);
    setTextFloor(::find<Text>(drops, res::drop_note), balls > 0 ? txt::free : txt::one_ball);

    const auto bar = [this](int box, int done, int all) {
        text(box, res::tally)->setString(outOf(done, all));
        ::find<LoadingBar>(panel, box, res::bar)->setPercent(100 * float(done) / float(all));
    };
    bar(res::free_ball, jackpot::waves(), jackpot::wavesEach);
    bar(res::how_it_works, jackpot::ticket(), jackpot::ticketsEach);

    const int wait = jackpot::untilWave();
    const auto waves = button(res::free_ball, res::wave_button);
    waves->setUsable(!falling && wait < 1);
    if (wait > 0)
        setTextFloor(::find<Text>(waves, "Text"), getTimeCreationShort(wait));
    else
        setTextFloor(::find<Text>(waves, "Text"), txt::wave);
    button(res::video_note, res::video_button)->setUsable(!falling && VideoRequest::isReady);
    button(res::close_button)->setUsable(!falling);
}

/// The panda waves back.
void HardlyJackpotScene::wave() {
    if (falling || jackpot::untilWave() > 0) return;
    const bool brings = jackpot::wave();
    panda::greets(*this);
    if (brings) showPrize({item::freeDrop, 1});
    updateHealthily();
}

// ---- A ball

void HardlyJackpotScene::drop() {
    if (falling) return;
    now = jackpot::drop(places, time + release);
    if (!now.won.count) return;
    toCome = {holdBack(now.won)};
    begins = time + release;
    falling = inTheAir = true;
    heard = 0;
    trail = create<Particles>("jackpot/trail.plist");
    trail->setPosition(ball->position());
    window->add(trail);
    playSoundHelp("quillmoor_sta_voronoi");
    for (int i = 1; i <= int(places.pegs.size()); i++) ::find(window, series(res::peg, i), "lit")->setVisible(false);
    ball->run(
        sequence({ease(Ease::sineOut, scaleTo(release / 2, 1.2f, 0.8f)), ease(Ease::sineIn, scaleTo(release / 2, 1))}));
    updateHealthily();
}

void HardlyJackpotScene::pass(Seconds dt) {
    constexpr Seconds round = 168; // after that all its parts stand as they did in the beginning
    time += dt;
    if (!falling && time > round) time -= round;
    moveParts();
    if (inTheAir && time > begins) fall(time - begins);
    look(dt);
}

void HardlyJackpotScene::moveParts() {
    constexpr float way = 185;
    ::find(window, res::paddles)->setRotation(paddlesTurn(time));
    ::find(window, res::spinner)->setRotation(spinnerTurn(time));
    const auto cup = ::find(machine, res::catcher);
    cup->setPosition(way * cupPlace(time), cup->position().y);
}

void HardlyJackpotScene::fall(Seconds since) {
    const auto [at, turn] = now.fall.at(since);
    ball->setPosition(at);
    trail->setPosition(at);
    ::find(ball, "star")->setRotation(turn);
    for (const auto& knocks = now.fall.knocks; heard < knocks.size() && knocks[heard].after <= since; heard++)
        hear(knocks[heard], true);
    if (since >= now.fall.lasts()) swallow();
}

void HardlyJackpotScene::hear(const Fall::Knock& knock, bool loud) {
    constexpr float softest = 40, hardest = 420;
    if (loud && knock.speed > softest) {
        const int sound = playSoundHelp("quillmoor_dia_contract");
        audio::setVolume(sound, std::min(1.f, knock.speed / hardest));
    }
    if (knock.peg < 0) return;
    const auto light = ::find(window, series(res::peg, knock.peg + 1), "lit");
    light->setVisible(true);
    light->stopActions();
    light->setScale(1.5f);
    light->run(ease(Ease::cubicOut, scaleTo(0.3f, 1)));
}

/// For those who have seen enough balls.
void HardlyJackpotScene::hurry() {
    constexpr Seconds notYet = 0.6f;
    if (!inTheAir || time < begins + notYet) return;
    for (; heard < now.fall.knocks.size(); heard++) hear(now.fall.knocks[heard], false);
    fall(now.fall.lasts());
}

/// The pocket takes the ball, and its light rises.
void HardlyJackpotScene::swallow() {
    constexpr Seconds sinks = 0.28f, shines = 0.5f;
    constexpr int cup = 4; // the pocket over it
    inTheAir = false;
    trail->stop();
    trail->removeWhenOver();
    playSoundHelp("quillmoor_ang_field");
    const int pocket = now.fall.pocket + 1;
    const auto well = ::find(window, series(res::pocket, pocket)), lip = ::find(window, series(res::lip, pocket));
    ball->run(sequence({ease(Ease::cubicIn, moveBy(sinks, {0, -60})), hide()}));
    lip->run(sequence({scaleTo(sinks / 2, 1, 0.7f), wait(sinks / 2), ease(Ease::sineOut, scaleTo(0.1f, 1, 1.35f)),
                       ease(Ease::backOut, scaleTo(0.2f, 1, 1))}));
    const auto shaft = ::find(well, "shaft");
    shaft->setOpacity(0);
    shaft->run(sequence({show(), wait(sinks), fadeTo(0.1f, 255), wait(shines), fadeTo(0.3f, 0), hide()}));
    const auto icon = ::find(well, "icon");
    icon->run(sequence({wait(sinks), ease(Ease::sineOut, jumpBy(0.4f, {0, 0}, 40)), jumpBy(0.2f, {0, 0}, 8)}));
    if (pocket == cup + 1)
        after(sinks, [this] { waitForCup(); });
    else
        after(sinks + shines, [this] { showPrize(now.won); });
}

/// It falls on when the cup passes below.
void HardlyJackpotScene::waitForCup() {
    constexpr Seconds falls = 0.18f, seen = 0.5f;
    const float ways = time / cupTakes, next = std::floor(ways) + 0.5f;
    Seconds comes = (next - ways) * cupTakes;
    if (comes < falls) comes += cupTakes;
    after(comes - falls, [this] {
        const auto caught = ::find(machine, res::catcher, res::caught_ball);
        const Point in = caught->position();
        caught->setPosition(in + Point{0, 34});
        caught->run(sequence({show(), ease(Ease::cubicIn, moveTo(falls, in)),
                              call([] { playSoundHelp("quillmoor_dia_contract"); }), jumpBy(0.25f, {0, 0}, 9)}));
    });
    after(comes + seen, [this] { showPrize(now.won); });
}

void HardlyJackpotScene::showPrize(Item won) {
    falling = true;
    openPopup<JackpotPrize>(*parent(), 0, "LayerJackpotPrize", won, whileHere([this] { rest(); }));
    toCome.clear(); // the popup has it now
}

/// The next ball waits at the top.
void HardlyJackpotScene::rest() {
    falling = inTheAir = false;
    ::find(machine, res::catcher, res::caught_ball)->setVisible(false);
    ball->stopActions();
    ball->setPosition(places.ball.at);
    ball->setScale(0);
    ball->run(sequence({show(), ease(Ease::backOut, scaleTo(0.3f, 1))}));
    updateHealthily();
}

/// The eye follows the ball and comes nearer, so that the machine grows around it.
void HardlyJackpotScene::look(Seconds dt) {
    constexpr Seconds comes = 1.5f, goes = 0.4f;
    constexpr float near = 0.2f, follows = 3, tablet = 0.84f;
    nearness = std::clamp(nearness + (inTheAir ? dt / comes : -dt / goes), 0.f, 1.f);
    const Point middle{places.window.width / 2, places.window.height / 2};
    focus += (ball->position() - middle - focus) * std::min(1.f, follows * dt);
    const float grown = near * eased(Ease::sineInOut, nearness), full = isNarrow() ? tablet : 1;
    machine->setScale(full * (1 + grown));
    machine->setPosition(place - focus * (grown * full));
}
