#include "player/Lives.h"
#include "../Evening.h"
#include "../Hands.h"
#include "player/LivesPopups.h"

namespace {

void look(Evening& player) {
    player.hammer(player.sometimes(50) ? "LayerGetterBuild/close_button" : "LayerGetterBuild/action_button");
}

void outOfLives(Evening& player) {
    player.books.forget();       // no boosters without a level
    static int restedAfter = -1; // so many levels
    const int levels = player.books.won() + player.books.lost();
    const bool none = player.books.owned()[Books::lives] == 0; // or it came back, and the popup still stands
    if (none && levels == restedAfter) throw Mistake("no life has come back in half an hour");
    const int refills = player.books.owned()[item::lifeRefill], coins = player.books.owned()[item::coins];
    const int price = ProceduralLivesRefill::price;
    const bool canPay = refills > 0 || coins >= price;
    if (canPay && player.sometimes(50)) {
        if (!player.considers("ProceduralLivesRefill/refill_button")) return;
        const Books::Change cost =
            refills > 0 ? Books::Change{item::lifeRefill, -1} : Books::Change{item::coins, -price};
        player.books.expect("a refill", {cost, {Books::lives, Lives::most - player.books.owned()[Books::lives]}});
        player.hammer("ProceduralLivesRefill/refill_button");
        return player.books.settle();
    }
    player.hammer("ProceduralLivesRefill/close_button");
    constexpr int halfAnHour = 1800;
    player.device.clock() += halfAnHour * (1 + player.below(4)) + 1;
    player.hands.wait(2);
    restedAfter = levels;
}

const Habit heart{"LayerGetterBuild", look};
const Habit none{"ProceduralLivesRefill", outOfLives};

} // namespace
