// A gift opens when it comes free, or when it is tapped. It holds three or four stock cards, some of them special.
#include "cards/model/Rules.h"

namespace rules {

void openGift(CardTable& table, Card& gift) {
    constexpr Seconds rise = 0.5f, shown = 1.5f, interval = 0.1f, landed = 3.5f;
    gift.phase = Phase::chosen;
    gift.faceUp = true;
    table.tell({.what = What::opens, .card = gift.id, .seconds = rise, .sound = "quillmoor_sta_certainly"});
    table.after(rise, [id = gift.id](CardTable& t) { t.leave(t.card(id), Phase::gone); });

    const int count = 3 + table.luck.below(2);
    for (int i = 0; i < count; i++) {
        Card card;
        if (i == 3) {
            card.t = kind::joker;
        } else if (table.luck.below(3) == 1) {
            card.num = wild;
            card.t = table.luck.below(4);
        }
        const int place = table.luck.below(int(table.stockCards().size()));
        table.joinStock(card, place,
                        {.what = What::giftCard, .other = count, .number = i, .seconds = shown + interval * float(i)});
    }
    table.hold(landed, CardTable::Taps::wait);
}

void openBareGift(CardTable& table, Card& gift) {
    // Under leaves it waits for a tap.
    gift.cl ? turnUp(table, gift) : openGift(table, gift);
}

} // namespace rules
