#include "games/rooms/DecorateHome.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

namespace {

/// The next parcel may free a piece, and with it end a chapter and a room.
void hopeForPiece(Evening& player) {
    constexpr int most = 2 * 6000 + 2000;
    Books::Changes best{{item::coins, most}};
    for (const Item& each : home::prizes(home::room(), home::chapter())) player.books.gets(each, best);
    for (const Item& each : home::prize(home::room())) player.books.gets(each, best);
    player.books.hope("a parcel", best);
}

void unwrap(Evening& player) {
    if (screen::seen("LayerDecorateHome/show")) return player.hands.wait(player.look);
    if (player.sometimes(10)) return player.hammer("LayerDecorateHome/close_button");
    const char* const doors[] = {"room_button", "chapters_button", "sale_button", "shop_button"};
    if (player.sometimes(15)) return player.hammer(std::string("LayerDecorateHome/") + doors[player.below(4)]);
    const int before = decorateHome.tickets.count();
    hopeForPiece(player);
    player.hands.tap({float(350 + player.below(570)), float(40 + player.below(470))});
    if (decorateHome.tickets.count() < before - 1) throw Mistake("one tap opens two parcels");
    player.books.forget(); // it was empty
    player.hands.wait(player.look);
}

void shop(Evening& player) {
    const int pack = 1 + player.below(2);
    if (!home::isOpen(pack) || player.sometimes(40)) return player.hammer("LayerRoomShop/close_button");
    Books::Changes brings;
    for (const Item& each : home::pack(pack)) player.books.gets(each, brings);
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

const Habit board{"LayerDecorateHome", unwrap};
const Habit stall{"LayerRoomShop", shop};
const Habit counter{"LayerRoomTickets", tickets};
const LessonHabit firstParcel{[](Evening& player) {
    if (screen::seen("LayerDecorateHome")) hopeForPiece(player);
}};

} // namespace
