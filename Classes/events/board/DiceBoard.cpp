#include "events/board/DiceBoard.h"

#include "made/names/board.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/home.h"
#include "made/texts/town.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool DiceBoard::init(const Feature& itsFeature, const Game& itsGame) {
    feature = &itsFeature;
    game = itsGame;
    if (!EventLayer::init(itsFeature, game.layout, {.sound = game.music})) return false;
    island = find(panel, res::holder);
    token = find<Figure>(island, res::token);
    for (auto& die : dice) {
        die = create<Die>(game.die, 50.f);
        find(island, res::plaza)->add(die);
    }
    dice[0]->show(5);
    dice[0]->setPosition(-42, 7);
    dice[1]->show(4);
    dice[1]->setPosition(36, -11);
    if (const float lacking = float(layoutShift()); lacking < 0)
        island->setScale(island->scale().x * (1 + lacking / 900));

    label(res::roll_button, txt::roll);
    label(res::play_button, txt::play_levels);
    onPress(res::roll_button, nullptr, [this] { roll(); });
    onPress(res::play_button, sounds::confirm, [] { HomeVisit::showEast(ELayers::playLevel); });
    onPress(res::help_button, [this] { openHelp(*parent(), game.help); });
    for (const int more : {res::shop_button, res::more_button}) onPress(more, [this] { openShop(); });
    return true;
}

void DiceBoard::openShop() {
    openDiceShop(*parent(), game.shop, feature->sales.front().products);
}
