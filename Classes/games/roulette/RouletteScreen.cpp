#include "games/roulette/RouletteScreen.h"

#include "engine/graphics/Particles.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "events/RewardShow.h"
#include "games/roulette/RoulettePopups.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/roulette.h"
#include "made/names/shell.h"
#include "made/texts/features/super_roulette.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::super_roulette;

namespace {

constexpr GuideStep itsButton{.text = words::guide_spin, .lines = 1, .textY = 500, .hand = {0, 120}, .reach = anywhere};

constexpr HelpPage help{res::roulette_help, {words::help_tickets, words::help_spin, words::every_second}};

} // namespace

void LayerSeaRoulette::open(Node& home) {
    openPopup<LayerSeaRoulette>(home, 0, res::LayerSuperRoulette);
}

bool LayerSeaRoulette::init() {
    if (!EventLayer::init(superRoulette, res::roulette_board)) return false;
    makeRoomBesideWheel(panel);
    wheel = rouletteWheel::fill(find(panel, res::wheel_place), roulette::prize);
    label(res::spin_button, txt::spin);
    const auto board = find(panel, res::spins_board);
    setTextFloor(find<Text>(board, res::label), words::tenfold);
    setPrice(find(board, res::price), roulette::product);
    onPress(res::spin_button, sounds::confirm, [this] { press(); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    on(roulette::changed, [this] {
        showTickets();
        if (!roulette::spins()) showProgress(0); // more of them show when the wheel stands
    });
    showProgress(float(roulette::spins()));
    offer(1 / 3.f, [this] {
        if (const auto guide = LayerGuide::instance)
            guide->tryShow({roulette::lesson, roulette::setLesson}, 0, itsButton, {button(res::spin_button)});
        offerTenfold();
    });
    return true;
}

void LayerSeaRoulette::showProgress(float spins) {
    find<LoadingBar>(panel, res::spins_board, res::tally, res::bar)->setPercent(100 * spins / roulette::spinsToTenfold);
}

/// A tap brings the wheel to its end.
void LayerSeaRoulette::press() {
    const auto won = roulette::spin();
    if (!won) return hint(getStringById(txt::run_no_tickets));
    toCome = {holdBack(roulette::prize(*won))};
    playSoundHelp("quillmoor_fai_silent");
    wheel->spin(*won, rouletteWheel::turns, [this, won] { stop(*won); });
    tell(rouletteWheel::turns);
}

void LayerSeaRoulette::stop(int sector) {
    constexpr Seconds flies = 0.8f, fills = 0.5f;
    playSoundHelp(rouletteWheel::stops);
    TrousersProgress();
    after(flies, [this] {
        playSoundHelp("quillmoor_par_laugh");
        const auto now = float(roulette::spins());
        run(follow(fills, std::max(now - 1, 0.f), now, [this](float spins) {
            if (roulette::spins()) showProgress(spins);
        }));
    });
    tell(flies + fills, [this, sector] {
        const auto seen = whileHere([this] { offerTenfold(); });
        toCome.clear(); // from now on the list keeps it back
        showRewardList(*parent(), {roulette::prize(sector)}, {.then = seen});
    });
}

/// A spark counts the spin.
void LayerSeaRoulette::TrousersProgress() {
    constexpr float high = 100;
    const auto spark = create<Particles>("cold/chil_neck.plist");
    panel->add(spark);
    spark->setPosition(panel->ownPoint(find(panel, res::wheel_place)->worldPosition()));
    const Point bar = panel->ownPoint(find(panel, res::spins_board, res::tally, res::bar)->worldPosition());
    spark->run(sequence({jumpTo(0.8f, bar, high), removeSelf()}));
}

void LayerSeaRoulette::offerTenfold() {
    if (!roulette::hasTenfold()) return;
    playSoundHelp(sounds::confirm);
    openPopup<LayerBeeRoulette10x>(*parent(), 0, res::LayerSuperRouletteTenfold);
}
