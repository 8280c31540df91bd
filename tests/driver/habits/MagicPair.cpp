#include "games/pair/MagicPair.h"

#include <algorithm>

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "Way.h"
#include "engine/core/Log.h"
#include "games/path/PathLayer.h"
#include "player/CoinsService.h"

namespace {

void useHelp(Evening& player, const char* button, int price) {
    if (price && !player.considers(std::string("LayerMagicPairBoard/") + button)) return;
    const bool pays = price && CoinsService::count() >= price;
    if (pays) player.books.expect("help with the tiles", {{item::coins, -price}});
    player.hammer(std::string("LayerMagicPairBoard/") + button);
    player.hands.wait(1);
}

void turn(Evening& player) {
    const auto tap = [&](int tile) { player.tap(engine::format("LayerMagicPairBoard/part%d", tile + 1)); };
    const auto board = pair::board();
    const int left = int(board.tiles.size() - size_t(std::ranges::count(board.tiles, PairBoard::gone)));
    if (!left) return player.hands.wait(player.look);
    if (player.mood != player.plays || player.sometimes(3)) return player.hammer("LayerMagicPairBoard/close_button");
    if (board.isStuck()) {
        player.hands.wait(1.5);
        if (player.sometimes(50)) return player.hammer("LayerMagicPairBoard/quit_button");
        return useHelp(player, "more_tries", pair::triesPrice);
    }
    if (left > 2 && player.sometimes(10) && screen::enabled("LayerMagicPairBoard/finder"))
        return useHelp(player, "finder", pair::finders() ? 0 : pair::finderPrice);

    const int one = board.turned;
    if (one < 0) {
        int any = 0;
        while (board.tiles[size_t(any)] == PairBoard::gone) any = player.below(int(board.tiles.size()));
        return tap(any);
    }
    const bool remembers = player.sometimes(60);
    for (int other = 0; other < int(board.tiles.size()); other++) {
        const int picture = board.tiles[size_t(other)];
        if (other == one || picture == PairBoard::gone || (remembers && picture != board.tiles[size_t(one)])) continue;
        if (left == 2) way::hopeForChest(player, pair::way);
        return tap(other);
    }
}

void shop(Evening& player) {
    if (player.sometimes(60)) return player.hammer("LayerMagicPairShop/close_button");
    const int pack = player.below(3);
    const GameItem ticket = screen::seen("LayerMonkeyRun") ? item::runnerTicket : pair::way.ticket;
    player.buy(engine::format("LayerMagicPairShop/bundle%d/buy_button", pack + 1),
               TicketShop::packs(ticket)[size_t(pack)].goods);
}

/// Whoever can pay no more tries has to give up one day.
void leave(Evening& player) {
    player.hammer(player.sometimes(50) ? "LayerMagicPairQuit/quit_button" : "LayerMagicPairQuit/close_button");
}

const Habit lake{"LayerMagicPair", [](Evening& player) { way::walk(player, "LayerMagicPair"); }};
const Habit tiles{"LayerMagicPairBoard", turn};
const Habit tickets{"LayerMagicPairShop", shop};
const Habit question{"LayerMagicPairQuit", leave};
const EndHabit lastPair{{.event = FeatureId::magicPair,
                         .stored = {"maigic_pair_config \"0*8*0*99*0*1\"", "magic_pair_board \"3*-1*0*0*-1*-1\""},
                         .comes = {"tap LayerMagicPair/start_button", "wait 3.5", "tap LayerMagicPairBoard/part1",
                                   "tap LayerMagicPairBoard/part2"}}};

} // namespace
