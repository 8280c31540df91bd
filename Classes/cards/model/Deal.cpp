// Dealing: tables, stock, and what comes after the last table.
#include <algorithm>
#include <map>
#include <set>

#include "cards/model/Boosters.h"
#include "cards/model/CardTable.h"
#include "cards/model/Rules.h"
#include "cards/model/Tokens.h"

namespace {

using Seconds = CardTable::Seconds;

constexpr Seconds cardInterval = 0.18f * 0.44666668f, flight = 0.67f;
constexpr int stockPlaces = 14; // cards further back share the last one
constexpr int faces = 52;

bool known(int t) {
    return (t >= 0 && t <= 3) ||
           (t < kind::firstCollector && std::ranges::find(kind::all, t, &kind::Kind::number) != std::end(kind::all));
}

// The card that a record makes.
Card made(const CardData& record, Luck& luck) {
    Card card;
    static_cast<CardData&>(card) = record;
    constexpr int gifts[] = {kind::secondGift, kind::thirdGift, kind::fourthGift, kind::fifthGift};
    if (std::find(std::begin(gifts), std::end(gifts), card.t) != std::end(gifts)) card.t = kind::gift;
    if (card.anySuit || !known(card.t)) card.t = luck.below(4);
    if (card.tu > 0) card.t = card.tu % 2 ? kind::blackCollector : kind::redCollector;

    if (card.ordinary() && (card.num < 0 || card.num >= 13) && card.num != wild) card.num = openRank;
    while (card.t == kind::twoFaced && card.inversed.size() < 2) card.inversed.push_back(luck.below(faces));
    if (card.inversed.size() >= 2 && (card.ordinary() || card.t == kind::twoFaced)) {
        for (int& face : card.inversed)
            if (face < 0 || face >= faces) face = luck.below(faces);
        card.num = card.inversed[0] % 13;
        card.t = card.inversed[0] / 13;
    }
    if (card.t == kind::mirror) card.mirrorState = 1;
    if (card.t == kind::countdown) card.s = 0;
    if (card.t == kind::bottle) card.bottleSuit = luck.below(3);
    if (card.t == kind::dice) card.num = 1 + luck.below(6);
    if (card.t == kind::addStock) card.num = std::clamp(card.num, 0, 9);
    card.generatorPeriod = card.h;
    return card;
}

} // namespace

Seconds CardTable::dealDelay(const Card& card) {
    return std::max(0.f, float(card.i) * cardInterval);
}

void CardTable::startLevel() {
    agenda.clear();
    all.clear();
    stock.clear();
    waste.clear();
    waitingTap = noCard;
    idleTime = 0;
    result = Outcome::playing;
    tableIndex = comboCount = playedCount = streakCoinsCount = 0;
    hasPlayed = cardFliesBack = false;
    startTime = around->now();
    startAttempt();
    tell({.what = What::starts});
    streak.reset(luck);
    dealTable();
    placeEventTokens(*this);
    addStockCards(level.bottomNum, 0.5f);
}

void CardTable::startAttempt() {
    History history = around->history();
    attemptCount = ++history.tries;
    difficulty.adjust(number, history, around->now());
    around->remember(history);
}

void CardTable::dealTable() {
    // Nothing is taken back across a deal.
    for (const int id : waste) card(id).pile = Pile::nowhere;

    // Records name each other within their table; cards do so within the level.
    firstOfTable = int(all.size());
    std::map<int, int> ids;
    for (const CardData& record : level.table(tableIndex)) {
        ids.emplace(record.id, int(all.size()));
        newCard(made(record, luck), Phase::dealing, Pile::table);
    }
    endOfTable = int(all.size());

    Seconds last = 0;
    std::set<int> covering;
    for (int id = firstOfTable; id < endOfTable; id++) {
        std::vector<int> above;
        for (const int record : card(id).o)
            if (const auto found = ids.find(record); found != ids.end() && found->second != id)
                above.push_back(found->second);
        covering.insert(above.begin(), above.end());
        card(id).o = above;
        last = std::max(last, dealDelay(card(id)));
    }

    // The cards at the very bottom hold the keys to the next table.
    keyCardCount = 0;
    if (tableIndex + 1 < level.DecideCount())
        for (int id = firstOfTable; id < endOfTable; id++) keyCardCount += card(id).hasKey = !covering.count(id);

    const Seconds dealt = std::max(last, 0.5f + float(std::min(level.bottomNum, stockPlaces)) * 0.1f * 0.67f);
    tell({.what = What::deals, .number = tableIndex, .seconds = dealt + flight, .sound = "quillmoor_mec_finite"});
    after(
        dealt + flight, [](CardTable& t) { t.finishDeal(); }, Taps::wait);
}

void CardTable::finishDeal() {
    for (int id = firstOfTable; id < endOfTable; id++) card(id).phase = Phase::table;
    for (const int id : tableCards())
        if (free(card(id))) rules::kindOf(card(id)).dealtFree(*this, card(id));
    if (tableIndex > 0) return;

    drawStockCard(true);
    after(
        0.38333333f,
        [](CardTable& t) {
            t.idleTime = 0;
            runStartBoosters(t);
        },
        Taps::wait);
}

Card& CardTable::newCard(Card card, Phase phase, Pile pile) {
    card.id = int(all.size());
    card.phase = phase;
    card.pile = pile;
    return all.emplace_back(std::move(card));
}

// ---- The stock

void CardTable::addStockCards(int count, Seconds delay) {
    if (result == Outcome::won) return; // what is left in the stock has been paid
    for (int i = 0; i < count; i++) {
        const int id = newCard({}, Phase::stock, Pile::stock).id;
        stock.push_back(id);
        // They appear from the far end of the row towards the front.
        const int turn = count <= stockPlaces ? count - i : std::max(0, stockPlaces - i);
        tell({.what = What::arrives,
              .card = id,
              .seconds = delay + float(turn) * 0.07f,
              .sound = "quillmoor_tom_shout"});
    }
}

void CardTable::joinStock(Card card, int place, Happening how) {
    how.card = newCard(std::move(card), Phase::stock, Pile::stock).id;
    stock.insert(stock.begin() + std::clamp(place, 0, int(stock.size())), how.card);
    tell(how);
}

void CardTable::insertStockCard(int payer, int left) {
    joinStock(
        {}, luck.below(int(stock.size())),
        {.what = What::jumpsIn, .other = payer, .number = left, .seconds = 0.5f, .sound = "quillmoor_fee_custom"});
}

void CardTable::spoilStockCard() {
    if (stock.empty() || result != Outcome::playing) return;
    const int id = stock.front();
    stock.erase(stock.begin());
    card(id).phase = Phase::gone;
    tell({.what = What::spoils, .card = id, .seconds = 1.5f, .sound = "quillmoor_pla_welcome"});
}

// ---- The streak bar

void CardTable::markStreak(const Card& played) {
    // It isn't there on the first two levels.
    if (number <= 2) return;
    const bool full = streak.mark(played.t);
    tell({.what = What::streakMark, .card = played.id});
    if (full) payStreak();
}

/// A second later the next row begins; what is played until then counts for neither.
void CardTable::payStreak() {
    constexpr Seconds interval = 0.2f, pause = 1;
    const int times = streak.multiplier();
    tell({.what = What::streakPays, .number = times});
    if (streak.reward() == StreakRow::Reward::coins) {
        around->earn(StreakRow::coins * times);
    } else {
        for (int i = 0; i < times; i++) {
            Card card;
            if (streak.reward() == StreakRow::Reward::jokers) card.t = kind::joker;
            const int place = stock.empty() ? 0 : 1 + luck.below(int(stock.size()));
            joinStock(
                card, place,
                {.what = What::fliesIn, .seconds = interval * float(i), .sound = i ? nullptr : "quillmoor_fee_custom"});
        }
    }
    around->count(PassTask::fullStreak, 1);
    meanwhile(pause, [](CardTable& t) {
        t.streak.next(t.luck);
        t.tell({.what = What::streak});
    });
}

// ---- The end

void CardTable::checkTableCleared() {
    if (result != Outcome::playing || !cleared()) return;
    if (tableIndex + 1 == level.DecideCount()) return win();
    if (!atRest()) return;
    tableIndex++;
    dealTable();
}

void CardTable::win() {
    result = Outcome::won;
    // The last card may still fly, and others may be on their way into the stock: they count, too.
    CardTable end = rehearsal();
    std::erase_if(end.agenda, [](const Owed& o) { return !o.step && !o.locks; });
    end.settle();
    const int left = int(end.stock.size()), coins = left * level.bottomCardRewardCoins;
    around->count(PassTask::cardLeftInStock, left);
    around->earn(coins);
    tell({.what = What::wins, .number = coins});
    owe({end.now, true, false, [left](CardTable& t) { t.celebrate(left); }});
}

void CardTable::celebrate(int left) {
    constexpr Seconds begins = 0.3f, interval = 0.13f, rise = 0.33f;
    const int each = level.bottomCardRewardCoins;
    tell({.what = What::celebrates, .sound = "quillmoor_tra_wide"});
    for (int i = 0; i < left; i++)
        meanwhile(begins + interval * float(i), [id = stock[size_t(i)], each](CardTable& t) {
            t.tell({.what = What::bonus, .card = id, .number = each, .seconds = rise, .sound = "quillmoor_con_june"});
        });
    const Seconds paid = left ? begins + interval * float(left - 1) + rise : 0;
    if (left) meanwhile(paid, [](CardTable& t) { t.tell({.what = What::sound, .sound = "quillmoor_url_borrow"}); });
    meanwhile(paid, [](CardTable& t) { t.tell({.what = What::winOver}); });
}

void CardTable::lose(Seconds later) {
    if (result != Outcome::playing) return;
    result = Outcome::lost;
    meanwhile(later, [](CardTable& t) { t.tell({.what = What::lost}); });
}
