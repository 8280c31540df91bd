#include "games/rooms/PandaRooms.h"

#include <algorithm>

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "Unpack.h"
#include "engine/core/Log.h"
#include "games/rooms/SweetHome.h"

namespace {

/// The home whose screens are open.
const BoxedHome& seen() {
    return screen::seen("LayerSweetHome") ? home::sweetHome : home::twoRooms;
}

/// The next box may free a piece, and with it end a chapter and a room.
void hopeForPiece(Evening& player, const BoxedHome& its) {
    constexpr int most = 2 * 6000 + 2000;
    const auto& room = its.rooms[size_t(its.room())];
    Books::Changes best{{item::coins, most}};
    for (const Item& each : room.chapters[size_t(its.chapter())].prizes) player.books.gets(each, best);
    for (const Item& each : room.prize) player.books.gets(each, best);
    player.books.hope("a box", best);
}

void unwrap(Evening& player, const BoxedHome& its, const std::string& board, const std::vector<const char*>& doors) {
    if (player.sometimes(10)) return player.hammer(board + "/close_button");
    if (player.sometimes(player.mood == player.plays ? 15 : 70))
        return player.hammer(board + "/" + doors[size_t(player.below(int(doors.size())))]);
    const int before = its.event.tickets.count();
    hopeForPiece(player, its);
    player.hands.tap({float(350 + player.below(570)), float(40 + player.below(530))});
    if (its.event.tickets.count() < before - 1) throw Mistake("one tap opens two boxes");
    player.books.forget(); // it was empty
    player.hands.wait(player.look);
}

void shop(Evening& player) {
    const BoxedHome& its = seen();
    const int pack = player.below(BoxedHome::packCount);
    if (!its.isOpen(pack) || player.sometimes(40)) return player.hammer("LayerRoomShop/close_button");
    if (pack == 0) return player.buy("LayerRoomShop/part1/buy_button", its.event.sales.front().products.front().goods);
    Books::Changes brings;
    for (const Item& each : its.packs[size_t(pack)]) player.books.gets(each, brings);
    if (!brings.empty()) player.books.expect("a free pack", brings);
    player.tap(engine::format("LayerRoomShop/part%d/buy_button", pack + 1));
    player.hands.wait(1);
}

void tickets(Evening& player) {
    if (player.sometimes(60)) return player.hammer("LayerRoomTickets/close_button");
    const int pack = player.below(4);
    player.buy(engine::format("LayerRoomTickets/part%d/buy_button", pack + 1),
               decorateHome.sales.back().products[size_t(pack)].goods);
}

const Habit rooms{"LayerDecorateHome", [](Evening& player) {
                      unwrap(player, home::twoRooms, "LayerDecorateHome",
                             {"room_button", "chapters_button", "sale_button", "shop_button"});
                  }};
const Habit house{"LayerSweetHome", [](Evening& player) {
                      if (screen::seen("LayerSweetHome/again_button"))
                          return player.hammer("LayerSweetHome/again_button");
                      unwrap(player, home::sweetHome, "LayerSweetHome", {"room_button", "chapter_card", "shop_button"});
                  }};
const Habit stall{"LayerRoomShop", shop};
const Habit counter{"LayerRoomTickets", tickets};
const LessonHabit firstBox{[](Evening& player) {
    if (screen::seen("LayerDecorateHome") || screen::seen("LayerSweetHome")) hopeForPiece(player, seen());
}};
const EndHabit lastOfRoom{{.event = FeatureId::decorateHome,
                           .stored = {"decorate_home_config "
                                      "\"9*0*9*9*0*0*0*0*3*20*20*0*-1*-1*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*"
                                      "0*0*0*0*0*0*0*0*0*0*0*0*0*0\""},
                           .comes = {"wait 1"}}}; // it is found as the board opens
const EndHabit lastOfHouse{{.event = FeatureId::pandaHome,
                            .stored = {"panda_home_config "
                                       "\"9*30*9*0*0*0*0*3*29*29*-1*-1*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*"
                                       "0*0*0*0*0*0*0*0*0*0*0*0*0*0\""},
                            .comes = {"wait 1"}}};

} // namespace

void unpack(Hands& hands, int pieces) {
    const BoxedHome& its = seen();
    const std::string board = &its == &home::sweetHome ? "LayerSweetHome" : "LayerDecorateHome";
    const char* const inFront[] = {"LayerPieceFound/action_button",
                                   "LayerChapterComplete/action_button",
                                   "LayerRoomComplete/action_button",
                                   "LayerRoomReward/action_button",
                                   "LayerRoomsAgain/action_button",
                                   "LayerRoomChapters/action_button",
                                   "LayerGuide/button",
                                   "LayerSweetHouse/close_button",
                                   "LayerLivingRoom/close_button",
                                   "LayerDiningRoom/close_button",
                                   "LayerRoomShop/close_button",
                                   "LayerRoomTickets/close_button"};
    constexpr int patience = 60;
    for (int found = 0, idle = 0; idle < patience; idle++) {
        hands.wait(0.5);
        const auto button = std::ranges::find_if(inFront, [](const char* each) { return screen::seen(each); });
        if (button != std::end(inFront)) {
            if (screen::enabled(*button)) hands.tapNode(*button);
            continue;
        }
        if (screen::seen("LayerSweetHome/again_button")) return;
        const auto hidden = its.hidden();
        const auto box = std::ranges::find_if(hidden, [&](int cell) { return its.isCovered(cell); });
        if (box == hidden.end()) continue;
        const int n = its.side(), before = its.piece();
        const std::string cell = board + engine::format("/cell%d", (n - 1 - *box / n) * n + *box % n);
        if (screen::seen(board + "/show") || !screen::seen(cell)) continue; // the last piece is still on its way
        if (found == pieces) return;
        its.event.tickets.add(2 - its.event.tickets.count());
        hands.tapNode(cell);
        found += its.piece() != before;
        if (its.event.tickets.count() < 2) idle = 0;
    }
    throw Mistake("the next piece can't be found");
}
