#include "merge/rules/Market.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "merge/rules/MergeBoard.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergeState.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"

namespace merge::market {

namespace {

constexpr int count = 8, numbers = 6; // offers, and what is stored of each
constexpr int hour = 3600, day = 24 * hour, changesAfter = 6 * hour;
const StoredNumber offerEnd("merge_store_disconut");

using Offers = std::vector<Offer>;

Offers read() {
    const auto all = kept::marketOffers.all();
    Offers offers;
    for (auto of = all.begin(); of != all.end(); of += numbers)
        offers.push_back({known({of[0], of[1]}), of[2], std::min(of[3], 100), Currency(std::min(of[4], 2)), of[5]});
    return offers;
}

void write(const Offers& offers) {
    std::vector<int> all;
    for (const auto& [item, left, percent, currency, price] : offers)
        all.insert(all.end(), {item.type, item.level, left, percent, int(currency), price});
    kept::marketOffers.setAll(all);
}

Offer drawn() {
    constexpr int coins[] = {8000, 14'000, 25'000, 45'000}, rubies[] = {16, 32, 65, 120};
    const int type = anyChain(), step = chance::below(4), left = 3 + chance::below(3);
    const int percent = 10 + 10 * chance::below(6);
    const bool forCoins = chance::below(2);
    return {{type, 3 + step},
            left,
            percent,
            forCoins ? Currency::coins : Currency::rubies,
            forCoins ? coins[step] : rubies[step]};
}

void draw() {
    Offers offers(count);
    std::ranges::generate(offers, drawn);
    offers[0] = {{coinPig, 1}, 1, 0, Currency::free, 0};
    offers[4] = {{gemChest, 1}, 2, 30 + 10 * chance::below(6), Currency::rubies, 127};
    write(offers);
}

} // namespace

bool buyChest() {
    if (!CoinsService::pay(chestPrice)) return false;
    creditPaid({item::mergeChest, 1});
    return true;
}

int offerSecondsLeft() {
    const int now = DeferAllSecs(), left = offerEnd.get() - now;
    if (left > -day && left <= day && offerEnd.get()) return std::max(left, 0);
    offerEnd.set(now + day);
    return day;
}

int secondsLeft() {
    const int now = DeferAllSecs(), left = kept::marketChanges.get() - now;
    if (left > 0 && left <= changesAfter && read()[0].item) return left;
    const int sinceMidnight = getGlobe() * hour + SteepMinute() * 60 + getSec();
    const int next = changesAfter - sinceMidnight % changesAfter;
    kept::marketChanges.set(now + next);
    draw();
    return next;
}

std::vector<Offer> offers() {
    secondsLeft();
    return read();
}

bool buy(int which) {
    auto all = offers();
    const Offer offer = all[size_t(which)];
    if (!offer.left || !offer.item) return false;
    if (offer.currency == Currency::coins && !CoinsService::pay(offer.price())) return false;
    if (offer.currency == Currency::rubies && !MergeConfig::payRubies(offer.price())) return false;
    for (Offer& each : all) each.left -= each.left && each.item == offer.item;
    write(all);
    await(offer.item);
    return true;
}

bool renew() {
    if (!MergeConfig::payRubies(renewPrice)) return false;
    draw();
    return true;
}

int lesson() {
    return kept::rubyLesson.get();
}
void setLesson(int step) {
    kept::rubyLesson.set(step);
}

} // namespace merge::market
