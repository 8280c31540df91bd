#include "games/snow/SnowRide.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "Young/Random.h"

using namespace item;

namespace {

constexpr Item coin{coins, 900}, bag{coinBag, 10'000};

/// A lane as it is drawn: o a coin, O a bag of them, * the next of its boosters.
struct Lane {
    std::string_view map;
    Item boosters[SnowRide::boosters];
};
constexpr Lane firstTracks[][3] = {
    {{"         *       oOo    *   oOo      *    oo    *", {{dice, 6}, {fiveCards, 3}, {lightning, 10}, {undo, 20}}},
     {"         *   oo o   ooo * oo   oo    * oo    oo *", {{joker, 3}, {undo, 20}, {fiveCards, 3}, {fiveCards, 3}}},
     {"         *     o        *        oOo *          *", {{twoJokers, 6}, {wand, 6}, {joker, 3}, {wand, 6}}}},
    {{"    oo     *   oo   oo * O        *   oooo   *", {{wand, 3}, {fiveCards, 3}, {undo, 20}, {lightning, 10}}},
     {"  oo   oOo * oo   O    *   ooo oo * o      o *", {{fiveCards, 6}, {joker, 3}, {fiveCards, 3}, {wand, 10}}},
     {"    oo     *   oo   oo * O        *   oooo   *", {{undo, 20}, {dice, 6}, {wand, 6}, {joker, 3}}}},
};
constexpr int known = std::size(firstTracks);

/// All later ones: where the boosters are, and how many of each there may be.
constexpr int boosterColumns[SnowRide::boosters]{11, 23, 35, 48};
struct Range {
    int least, many;
};
constexpr Range amounts[]{{3, 5}, {3, 5}, {10, 15}, {5, 10}, {5, 10}, {5, 10}, {5, 10}};

Item anyBooster() {
    const int which = chance::below(std::size(amounts));
    return {GameItem(which), amounts[which].least + chance::below(amounts[which].many)};
}

} // namespace

std::vector<Treat> SnowRide::track(int number) {
    constexpr float first = 178.9f, apart = 360;
    std::vector<Treat> all;
    const auto put = [&](int lane, int column, Item what) {
        all.push_back({1 - lane, first + apart * float(column), what});
    };
    for (int lane = 0; lane < 3; lane++) {
        if (number <= known) {
            const auto& [map, onIt] = firstTracks[std::max(number, 1) - 1][lane];
            for (int column = 0, next = 0; column < int(map.size()); column++) {
                const char drawn = map[size_t(column)];
                if (drawn != ' ') put(lane, column, drawn == '*' ? onIt[next++] : drawn == 'O' ? bag : coin);
            }
            continue;
        }
        for (int column = 2; column <= boosterColumns[boosters - 1]; column++) {
            if (std::ranges::find(boosterColumns, column) != std::end(boosterColumns)) {
                put(lane, column, anyBooster());
            } else if (const int luck = chance::below(100); luck < 20 || luck >= 98) {
                put(lane, column, luck < 20 ? coin : bag);
            }
        }
    }
    std::ranges::stable_sort(all, {}, &Treat::place);
    return all;
}

bool SnowRide::change(int by) {
    if (isBetween() || std::abs(to + by) > 1 || isFull() || isOver()) return false;
    to += by;
    return true;
}

std::vector<int> SnowRide::pass(float seconds) {
    constexpr double step = 1.0 / perSecond, nearly = 1e-6;
    std::vector<int> caught;
    for (owed += seconds; owed > step - nearly && !isOver(); owed -= step) moveOn(caught);
    return caught;
}

/// Between two lanes it may touch something on both, and always does on one of them: no booster slips through.
void SnowRide::moveOn(std::vector<int>& caught) {
    constexpr float along = 90, across = 0.43f, aStep = 1 / (changes * perSecond);
    steps++;
    at = at < float(to) ? std::min(at + aStep, float(to)) : std::max(at - aStep, float(to));
    if (isFull()) return;
    const float place = start + way();
    for (auto each = std::ranges::lower_bound(treats, place - along, {}, &Treat::place);
         each != treats.end() && each->place < place + along; ++each) {
        if (each->caught || each->place == last || std::abs(float(each->lane) - at) > across) continue;
        each->caught = true;
        last = each->place;
        caught.push_back(int(each - treats.begin()));
        if (!isCoins(each->what.item) && ++full == boosters) fullAt = steps;
    }
}

float SnowRide::finish() const {
    if (isOver()) return 1;
    return isFull() ? float(steps - fullAt) / float(stepsInAll - fullAt) : 0;
}

std::vector<Item> SnowRide::haul() const {
    std::vector<Item> all;
    int sum = 0;
    for (const Treat& each : treats) {
        if (!each.caught) continue;
        if (isCoins(each.what.item))
            sum += each.what.count;
        else
            all.push_back(each.what);
    }
    all.push_back({coins, sum});
    return all;
}
