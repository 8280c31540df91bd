#include "events/board/DiceBoard.h"

#include "events/board/BoardPlaces.h"
#include "events/board/DiceTickets.h"
#include "made/names/board.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/home.h"
#include "made/texts/town.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"
#include "shell/TextTable.h"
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
    for (const int which : {res::play_button, res::roll_button}) // one of them is seen
        showsWhere(button(which), feature->items.front().item);
    onPress(res::roll_button, nullptr, [this] { roll(); });
    onPress(res::play_button, sounds::confirm, [] { HomeVisit::showEast(ELayers::playLevel); });
    onPress(res::close_button, sounds::confirm, [this] { leave(); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), game.help); });
    for (const int more : {res::shop_button, res::more_button}) onPress(more, sounds::confirm, [this] { openShop(); });
    return true;
}

void DiceBoard::openShop() {
    openDiceShop(*parent(), game.shop, feature->sales.front().products);
}

NodePtr DiceBoard::square(int number) const {
    return find(island, series(res::square, number % game.squares));
}

void DiceBoard::showButtons(bool another) {
    hintWhen(showDiceButtons(panel, *feature, !another, isTelling()), txt::no_dice);
}

void DiceBoard::tellThrow(std::array<int, 2> faces, int from, Seconds hop, Walk steps) {
    constexpr Seconds second = 0.08f, looks = 0.17f;
    playSoundHelp("quillmoor_thi_access");
    nod(*find(panel, res::roll_button, res::price));
    const Seconds lie = dice[0]->roll(faces[0], {420, -150}, {-46, 6}) + second;
    after(second, [this, faces] { dice[1]->roll(faces[1], {450, -180}, {38, -14}); });
    std::vector<Point> way;
    for (int i = 1; i <= faces[0] + faces[1]; i++) way.push_back(square(from + i)->position());
    after(lie + looks, [this, way, hop, steps = std::move(steps)] { walk(*token, way, hop, steps); });
}

std::string DiceBoard::plus(int amount) {
    return "+" + TextTable::getWindowsString(amount);
}

bool showDiceButtons(const NodePtr& board, const Feature& event, bool throws, bool telling) {
    const auto& dice = event.items.front();
    const int held = dice.get(), landed = ShownLater::landed(held, dice.changed());
    const bool plays = throws && !telling && !held; // none is on its way, either
    const auto rolls = find<Button>(board, res::roll_button);
    const auto levels = find(board, res::play_button);
    rolls->setVisible(throws && !plays);
    rolls->setUsable(!telling);
    levels->setVisible(plays);
    setTextFloor(find<Text>(rolls, res::price, "Text"), "x" + std::to_string(landed));
    setTextFloor(find<Text>(levels, res::price, "Text"), diceTickets.tally(event.tickets.count()));
    return plays;
}
