#include "games/path/Path.h"

#include <numeric>

#include "Young/Random.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"
#include "shell/Promise.h"

using namespace item;

namespace {

constexpr int prices[Path::boards] = {30, 32, 34, 36, 36, 38, 38, 38};
constexpr int wholeWay = std::accumulate(std::begin(prices), std::end(prices), 0);

std::vector<Item> chestBehind(int board) {
    switch (board) {
        case 2:
            return {{coins, 3000}, {GameItem(joker + chance::below(2)), 1}};
        case 4:
            return {{coins, 5000}, {dice, 2}};
        case 6:
            return {{coins, 7500}, {fiveCards, 1}};
        case 8:
            return {{coins, Path::lastCoins}, {wand, 1}, {GameItem(undo + chance::below(4)), 1}};
        default:
            return {};
    }
}

} // namespace

int Path::price() const {
    return prices[get(board) - 1];
}

bool Path::play() const {
    if (isOpen()) return true;
    if (atEnd() || get(tickets) < price()) return false;
    deal(get(board)); // first: whoever hears of the tickets sees what they have paid for
    addTickets(-price());
    return true;
}

void Path::win() const {
    const auto goods = chestBehind(get(board));
    std::ranges::for_each(goods, credit);
    writeDown(chest, {get(board), goods});
    set(cleared, 1);
}

std::vector<Item> Path::end() const {
    if (!isOpen()) return {};
    leave();
    credit({ticket, price()});
    return {{ticket, price()}};
}

void Path::giveUp() const {
    if (event.left() > 0) leave(); // else it ends with the event
}

std::optional<Path::Step> Path::goOn() const {
    if (!get(cleared)) return {};
    const int won = get(board);
    const auto goods = unseen();
    writeDown(chest, {});
    if (won < boards) {
        set(cleared, 0);
        set(board, won + 1);
    }
    return Step{won, goods};
}

std::vector<Item> Path::unseen() const {
    const auto found = writtenDown(chest);
    return found && found->note == get(board) ? found->goods : std::vector<Item>();
}

void Path::addTickets(int by) const {
    set(tickets, std::max(get(tickets) + by, 0));
    engine::events::post(changed);
}

Plays Path::worth(int all) const {
    int at = get(board) - 1, plays = all / wholeWay * boards;
    for (all %= wholeWay; all >= prices[at]; at = (at + 1) % boards, plays++) all -= prices[at];
    return {plays, all, prices[at]};
}

bool Path::isDue() const {
    constexpr int beginning = 15;
    const int left = event.left();
    return left > 0 && (left > event.run.lasts - beginning || get(tickets) >= price());
}
