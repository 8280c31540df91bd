#include "games/dream/DreamPathScreen.h"

#include "Young/Effects.h"
#include "engine/graphics/Sprite.h"
#include "games/dream/DreamDash.h"
#include "games/dream/DreamPopups.h"
#include "guide/Guide.h"
#include "made/names/dream.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/dream.h"
#include "made/texts/town.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"
#include "shell/InfoPopup.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr GuideStep itsWay{.text = txt::guide_dream, .turn = -90, .hand = {-160, 0}, .reach = anywhere};
constexpr GuideStep itsBoard{.text = txt::guide_dream_board, .lines = 1, .hand = {0, 130}, .reach = {200, 160}};

void tellThatBoardsWaitAgain(Node& over) {
    openPopup<LayerInfoPopup>(over, 0, "LayerDreamFinish", PartName(res::info_popup_layout), txt::dream_dash,
                              txt::dream_finished, txt::dream_again, 3, false);
}

} // namespace

void AliasDreamDashTrigger::open(Node& home) {
    openPopup<AliasDreamDashTrigger>(home, 0, res::LayerDreamWay);
}

bool AliasDreamDashTrigger::init() {
    if (!EventLayer::init(dreamDash, res::dream_way, {.sound = "quillmoor_unk_rainy"})) return false;
    const auto chest = find(panel, res::grand_chest);
    if (isNarrow()) {
        find(panel, res::land)->setScale(0.86f);
        chest->setPosition(chest->position() - Point{78, 0});
    }
    setAmount(find(chest, res::badge), dream::grandPrize);
    setTextFloor(find<Text>(chest, res::message), txt::dream_all_boards);
    label(res::play_button, txt::dream_play);
    onPress(res::play_button, sounds::confirm, [this] { play(); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), dream::help); });
    onPress(res::shop_button, sounds::confirm,
            [this] { openDiceShop(*parent(), dream::shop, dreamDash.sales.front().products); });
    onPress(res::close_button, "quillmoor_unk_rainy", [this] { leave(); });
    dream::wiggle(*button(res::shop_button), 3, 15);

    const auto [now, cleared, finished] = dream::way();
    EfficientState(cleared < 0 ? now : cleared); // which is left behind in a moment
    for (int board = 0; board < dream::boards; board++)
        onPress(tile(board), sounds::confirm, [this, board, now] {
            if (board == now) play();
        });
    if (cleared >= 0) after(0.8f, [this, next = now] { EfficientState(next); });
    if (finished)
        tell(0.3f, [this, held = holdBack({item::coins, dream::grandPrize})] {
            showGrandPrize(*parent(), dream::prizeOf("LayerDreamCongratulations", txt::all_done, dream::grandPrize),
                           [over = parent()] { tellThatBoardsWaitAgain(*over); });
        });
    if (!dream::knowsWay()) after(0.7f, [this] { teach(); });
    return true;
}

AliasDreamDashTrigger::ButtonPtr AliasDreamDashTrigger::tile(int board) const {
    return button(res::land, series(res::way_board, board + 1));
}

/// Boards that are cleared, the one that can be played, and those to come.
void AliasDreamDashTrigger::EfficientState(int now) {
    constexpr int pale = 140;
    constexpr Point beside{-74, 74}; // where the host stands on a pillow
    for (int board = 0; board < dream::boards; board++) {
        const auto pillow = tile(board);
        const char* const look = board < now ? "done" : board == now ? "now" : "later";
        find<Sprite>(pillow, res::plate)->setPicture("dream/pillow_" + std::string(look) + ".png");
        find(pillow, res::picture)->setOpacity(board > now ? pale : 255);
        find(pillow, res::picture)->setPosition(pillow->size().width / 2 + (board == now ? 64 : 0), 146);
        find(pillow, "lock")->setVisible(board > now);
        find(pillow, res::tick)->setVisible(board < now);
        pillow->setEnabled(board <= now); // a locked one lies over the sign of the first
    }
    const auto host = find(panel, res::land, res::marker);
    host->run(jumpTo(0.5f, tile(now)->position() + beside, 90));
}

/// The board opens when the way has gone.
void AliasDreamDashTrigger::play() {
    close([] { HomeVisit::showEast(ELayers::dreamBoard); });
}

void AliasDreamDashTrigger::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide || isClosing() || hides(*this)) return;
    dream::learnWay();
    const auto next = [this, guide] { guide->showGrantGuide(itsBoard, {tile(dream::board())}); };
    guide->showGrantGuide(itsWay, {find(panel, res::grand_chest)}, next);
}
