#include "games/eggs/EggScreen.h"

#include "events/HelpPage.h"
#include "games/eggs/EggPopups.h"
#include "guide/Guide.h"
#include "made/names/eggs.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/eggs.h"
#include "made/texts/general.h"
#include "made/texts/units.h"
#include "player/Rewards.h"
#include "player/ShownLater.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

const GuideProgress known{eggs::lesson, eggs::setLesson};
constexpr GuideStep itsIcon{.text = txt::guide_eggs, .lines = 3, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsPrizes{.text = txt::guide_egg_prizes, .reach = anywhere};
constexpr GuideStep itsButton{.text = txt::guide_egg_button, .lines = 1, .textY = 500};
constexpr GuideStep itsEgg{.text = txt::guide_egg_smash, .lines = 1, .textY = 500, .pulses = true};
constexpr GuideStep itsRounds{.text = txt::guide_egg_round, .reach = anywhere};
constexpr int taughtEgg = 5;

constexpr HelpPage help{res::egg_help, {txt::egg_help_tickets, txt::egg_help_smash, txt::egg_help_round}};

} // namespace

void LayerEggList::open(Node& home) {
    openPopup<LayerEggList>(home, 0, res::LayerEggSmash);
}

bool LayerEggList::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, 0, itsIcon, {icon});
}

bool LayerEggList::init() {
    if (!EventLayer::init(eggSmash, res::egg_board)) return false;
    label(res::action_button, txt::smash);
    for (int i = 0; i < eggs::count; i++) {
        std::static_pointer_cast<Button>(egg(i))->onPress([this, i] { touch(i); });
        find<Sprite>(find<Figure>(egg(i), res::shell)->drawn(), res::body, "painted")
            ->setPicture("eggs/painted_" + std::to_string(i + 1) + ".png");
    }
    onPress(res::action_button, nullptr, [this] { press(); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    for (const int button : {res::shop_button, res::more_button}) onPress(button, [this] { openShop(); });
    on(eggs::changed, [this] { showTickets(); });
    initMatrix();
    after(0.7f, [this] { teach(); });
    return true;
}

NodePtr LayerEggList::egg(int which) const {
    return button(series(res::egg, which + 1));
}

std::shared_ptr<Figure> LayerEggList::shell(int which) const {
    return find<Figure>(egg(which), rich ? res::gold : res::shell);
}

NodePtr LayerEggList::prize(int which) const {
    return find(panel, res::egg_prizes, series(res::part, which + 1));
}

/// A new round.
void LayerEggList::initMatrix() {
    setTextFloor(text(res::round_sign, "Text"), {txt::level_number, eggs::round()});
    setTextFloor(text(res::rich_note), {txt::egg_rich_level, eggs::nextRichRound()}, 2);
    rich = eggs::isRich();
    for (int i = 0; i < eggs::count; i++) {
        setReward(prize(i), eggs::prize(i));
        find(egg(i), res::shell)->setVisible(!rich);
        find(egg(i), res::gold)->setVisible(rich);
    }
    updateHealthily();
}

void LayerEggList::onTemporaryStart() {
    playSoundHelp(sounds::popupOpens);
    initMatrix();
    for (int i = 0; i < eggs::count; i++) {
        shell(i)->play("comes", false);
        shell(i)->queue("rests", true);
    }
    after(1 / 3.f, [this] { teach(); });
}

void LayerEggList::updateHealthily() {
    for (int i = 0; i < eggs::count; i++) {
        shell(i)->play(eggs::isBroken(i) ? "broken" : eggs::isArmed() ? "waits" : "rests", true);
        const bool taken = eggs::isTaken(i);
        prize(i)->setOpacity(taken ? 130 : 255);
        find(prize(i), res::tick)->setVisible(taken);
    }
    for (const int shown : {res::mallet, res::group}) find(panel, shown)->setVisible(false);
    button(res::action_button)->setVisible(!eggs::isArmed());
    showTickets();
}

void LayerEggList::openShop() {
    openPopup<ReceiveEggSmashWind>(*parent(), 0, res::LayerEggSmashShop);
}

/// The hammer, please.
void LayerEggList::press() {
    if (!eggs::hasWorriedTicket()) return openShop();
    playSoundHelp("quillmoor_tcp_base");
    eggs::arm();
    foundOut(known, 2);
    updateHealthily();
    after(0.5f, [this] { teach(); });
}

void LayerEggList::touch(int which) {
    if (const auto won = eggs::smash(which); !won.goods.empty()) hit(which, won);
}

void LayerEggList::hit(int which, const eggs::Smash& won) {
    constexpr Seconds swings = 0.6f, cracks = 0.53f, shines = 0.5f;
    const auto place = egg(which)->position();
    const auto mallet = find<Figure>(panel, res::mallet);
    mallet->setPosition(place);
    mallet->setVisible(true);
    mallet->play("hits", false);
    const auto swing = [] { playSoundHelp("quillmoor_crt_tell"); };
    const auto crack = [this, which] { shell(which)->play("breaks", false); };
    const auto open = [this, place, found = eggs::prize(won.prize)] {
        playSoundHelp("quillmoor_hun_difficult");
        const auto light = find<Figure>(panel, res::group);
        setReward(find(light->drawn(), res::group), found);
        light->setPosition(place);
        light->setVisible(true);
        light->play("comes", false);
    };
    run(sequence({wait(0.1f), call(swing), wait(swings - 0.1f), call(crack), wait(cracks), call(open)}));
    tell(swings + cracks + shines, [this, won, held = holdBack(won.goods)] { reveal(won); });
}

void LayerEggList::reveal(const eggs::Smash& won) {
    if (!won.endsRound) updateHealthily(); // else the next round's eggs come when the player has heard of them
    const auto restart = whileHere([this] { onTemporaryStart(); });
    const auto seen = whileHere([this, restart, ends = won.endsRound] {
        if (!ends) return teach();
        openPopup<ToolGenerositySmashMysteryEggs>(*parent(), 0, "LayerEggSmashMysteryEggs", restart);
    });
    openPopup<LayerGraphSmashDbmsPrize>(*parent(), 0, "LayerEggSmashPrize", won, seen);
}

void LayerEggList::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide) return;
    if (guide->tryShow(known, 1, itsPrizes, {find(panel, res::egg_prizes)}, [this] { teach(); })) return;
    if (!eggs::isArmed() && eggs::hasWorriedTicket() &&
        guide->tryShow(known, 2, itsButton, {button(res::action_button)}))
        return;
    if (eggs::isArmed() && guide->tryShow(known, 3, itsEgg, {egg(taughtEgg)})) return;
    if (eggs::round() > 1) guide->tryShow(known, 4, itsRounds, {find(panel, res::egg_prizes)});
}
