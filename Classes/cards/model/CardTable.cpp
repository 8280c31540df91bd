#include "cards/model/CardTable.h"

#include <algorithm>
#include <array>
#include <utility>

#include "cards/model/Difficulty.h"
#include "cards/model/Rules.h"

namespace {

using Seconds = CardTable::Seconds;

constexpr Seconds playTime = 0.35f, drawTime = 1 / 3.f, takeBackTime = 0.3f;
constexpr double patience = 5; // without a tap, before a hint

// Each card of a combo sounds higher than the one before.
constexpr std::array comboSounds = {
    "quillmoor_car_eighteenth",  "quillmoor_ove_chess",    "quillmoor_con_skirt",   "quillmoor_ser_aeroplane",
    "quillmoor_sql_one_to_many", "quillmoor_del_routine",  "quillmoor_pay_daytime", "quillmoor_pic_reason",
    "quillmoor_cai_rub",         "quillmoor_lov_riddle",   "quillmoor_bre_match",   "quillmoor_dog_launch",
    "quillmoor_thi_put",         "quillmoor_bac_elephant",
};

enum class Colour { none, red, black };

// Of suits and of the two jokers that stand for one.
Colour colourOf(const Card& card) {
    if (card.t == kind::redJoker || (card.ordinary() && card.t < 2)) return Colour::red;
    if (card.t == kind::blackJoker || card.ordinary()) return Colour::black;
    return Colour::none;
}

// The k-th of a list whose last entry holds from there on.
int pay(const std::vector<int>& list, int k) {
    return list.empty() ? 0 : list[std::min(size_t(k), list.size() - 1)];
}

Outside& nobody() {
    static Outside one;
    return one;
}

} // namespace

CardTable::CardTable(LevelData data, int levelNumber, Outside* around, unsigned seed)
    : luck(seed), level(std::move(data)), number(levelNumber), outside(around ? around : &nobody()) {}

// ---- The move rule

bool CardTable::isRankAdjacent(int a, int b) {
    if (a >= 13 || b >= 13) return false;
    const int apart = (a - b + 13) % 13;
    return apart == 1 || apart == 12;
}

bool CardTable::canPlayToWaste(const Card& c) const {
    if (waste.empty() || c.fl > 0 || c.s > 0 || c.mirrorState > 0) return false;
    const Card& top = card(waste.back());
    const auto colourJoker = [](const Card& card) { return card.t == kind::redJoker || card.t == kind::blackJoker; };
    if (c.t == kind::joker) return true;
    if (top.t == kind::joker) return c.ordinary() || colourJoker(c);
    if (colourJoker(c) || colourJoker(top)) return colourOf(c) != Colour::none && colourOf(c) == colourOf(top);
    if (!c.ordinary() || !top.ordinary()) return false;
    return isRankAdjacent(top.num, c.num) || (c.t == top.t && (c.num == wild || top.num == wild));
}

bool CardTable::covered(const Card& c) const {
    return std::any_of(c.o.begin(), c.o.end(), [this](int id) { return card(id).lies(); });
}

std::vector<int> CardTable::tableCards() const {
    std::vector<int> found;
    for (int id = firstOfTable; id < endOfTable; id++)
        if (card(id).phase == Phase::table) found.push_back(id);
    return found;
}

std::vector<int> CardTable::playableCards() const {
    std::vector<int> found;
    for (const int id : tableCards())
        if (free(card(id)) && (canPlayToWaste(card(id)) || (card(id).t == kind::windmill && card(id).s == 0)))
            found.push_back(id);
    return found;
}

const Card* CardTable::findPlayableCard() const {
    const auto found = playableCards();
    return found.empty() ? nullptr : &card(number == 1 ? found.front() : found.back());
}

// ---- Taps

void CardTable::tap(int id) {
    if (id < 0 || id >= int(all.size()) || isForbid()) return;
    touch(card(id));
    lookAround();
}

void CardTable::touch(Card& c) {
    const bool fromStock = c.phase == Phase::stock;
    if (!fromStock && !free(c)) return;
    idleTime = 0;
    // The face of a card that turns over decides what can be played: the tap waits for it.
    if (!waste.empty() && card(waste.back()).phase == Phase::drawing) {
        if (waitingTap == noCard) waitingTap = c.id;
        return;
    }
    if (fromStock) return drawStockCard(false);
    if (!canPlayToWaste(c)) return rules::kindOf(c).tapped(*this, c);
    if (const rules::Cover* cover = rules::coverOn(c)) return feed(c, *cover);
    playTableCardToWaste(c);
}

void CardTable::feed(Card& c, const rules::Cover& cover) {
    Card& top = card(waste.back());
    if (top.phase != Phase::waste) {
        if (waitingTap == noCard) waitingTap = c.id;
        return;
    }
    waste.pop_back();
    top.phase = Phase::gone;
    tell({.what = What::feeds, .card = top.id, .other = c.id, .seconds = rules::feedTime, .sound = cover.sound});
    after(rules::feedTime, [](CardTable& t) {
        if (t.waste.empty()) t.drawStockCard(false);
    });
    cover.feed(*this, c);
}

void CardTable::playTableCardToWaste(Card& c) {
    c.pile = Pile::table;
    waste.push_back(c.id);
    leave(c, Phase::flying);
    payCombo(c);
    comboCount++;
    playedCount++;
    rules::afterPlay(*this, c);
    tell({.what = What::plays, .card = c.id, .seconds = playTime});
    after(playTime, [id = c.id](CardTable& t) { t.land(t.card(id)); });
}

void CardTable::payCombo(const Card& c) {
    tell({.what = What::sound, .sound = comboSounds[std::min(size_t(comboCount), comboSounds.size() - 1)]});
    if (level.continuousRewardCoins.empty()) return;
    const int coins = pay(level.continuousRewardCoins, comboCount);
    hasPlayed = true;
    streakCoinsCount += coins;
    outside->earn(coins);
    tell({.what = What::comboCoins, .card = c.id, .number = coins});
}

void CardTable::land(Card& c) {
    c.phase = Phase::waste;
    tell({.what = What::lands, .card = c.id});
}

void CardTable::leave(Card& c, Phase to) {
    c.phase = to;
    for (const int id : tableCards()) {
        Card& below = card(id);
        if (std::find(below.o.begin(), below.o.end(), c.id) != below.o.end() && !covered(below))
            rules::kindOf(below).freed(*this, below);
    }
}

void CardTable::drawStockCard(bool automatic) {
    if (stock.empty()) return;
    Card& c = card(stock.front());
    const bool first = waste.empty();
    if (c.ordinary() && c.num == openRank) {
        const int rank = nextStockNumber(*this, false);
        c.setFace(rank, luck.below(4));
    }
    if (!automatic) rules::whenDrawing(*this);
    comboCount = 0;
    stock.erase(stock.begin());
    waste.push_back(c.id);
    c.phase = Phase::drawing;
    tell({.what = What::draws, .card = c.id, .seconds = drawTime, .sound = "quillmoor_boo_platform"});
    after(drawTime, [id = c.id, first](CardTable& t) {
        t.land(t.card(id));
        if (first) return;
        t.hasPlayed = true;
        rules::whenDrawn(t);
    });
}

// ---- Undo

bool CardTable::canUndo() const {
    if (waste.size() < 2 || isForbid()) return false;
    const Card& top = card(waste.back());
    return top.phase == Phase::waste && top.pile != Pile::nowhere;
}

void CardTable::undo() {
    if (!canUndo()) return;
    idleTime = 0;
    Card& c = card(waste.back());
    waste.pop_back();
    if (c.pile == Pile::table)
        undoTableMove(c);
    else
        undoStockDraw(c);
}

void CardTable::undoTableMove(Card& c) {
    comboCount = std::max(0, comboCount - 1);
    playedCount = std::max(0, playedCount - 1);
    std::vector<int> open;
    for (const int id : tableCards())
        if (free(card(id))) open.push_back(id);
    c.phase = Phase::dealing;
    tell({.what = What::takesBack, .card = c.id, .seconds = takeBackTime});
    for (const int id : open)
        if (covered(card(id))) tell({.what = What::turnsDown, .card = id});
    after(takeBackTime, [id = c.id](CardTable& t) { t.card(id).phase = Phase::table; });
}

void CardTable::undoStockDraw(Card& c) {
    c.phase = Phase::stock;
    stock.insert(stock.begin(), c.id);
    tell({.what = What::putsBack, .card = c.id, .seconds = 0.31666666f});
}

// ---- The end of a table, and of the level

void CardTable::checkTableCleared() {
    if (result != Outcome::playing || all.empty()) return;
    if (std::any_of(agenda.begin(), agenda.end(), [](const Owed& o) { return !o.aside; })) return;
    for (int id = firstOfTable; id < endOfTable; id++)
        if (card(id).lies()) return;
    if (tableIndex + 1 < level.DecideCount()) {
        tableIndex++;
        dealTable();
    } else {
        win();
    }
}

void CardTable::win() {
    result = Outcome::won;
    const int each = level.bottomCardRewardCoins;
    outside->earn(each * int(stock.size()));
    tell({.what = What::wins, .number = each * int(stock.size()), .sound = "quillmoor_tra_wide"});
    Seconds last = 0;
    for (size_t i = 0; i < stock.size(); i++) {
        last = 0.3f + 0.13f * float(i);
        meanwhile(last, [id = stock[i], each](CardTable& t) {
            t.tell({.what = What::bonus, .card = id, .number = each, .sound = "quillmoor_con_june"});
        });
        last += 0.33f;
    }
    meanwhile(last, [](CardTable& t) { t.tell({.what = What::winOver}); });
}

void CardTable::giveUp() {
    if (result == Outcome::playing) result = Outcome::lost;
}

bool CardTable::isForbid() const {
    return result != Outcome::playing ||
           std::any_of(agenda.begin(), agenda.end(), [](const Owed& o) { return o.locks; });
}

// ---- Time

void CardTable::after(Seconds wait, Step step, Taps taps) {
    owe({now + wait, false, taps == Taps::wait, std::move(step)});
}

void CardTable::meanwhile(Seconds wait, Step step) {
    owe({now + wait, true, false, std::move(step)});
}

void CardTable::owe(Owed owed) {
    // The next one stands last; of two at the same time, the one that was asked for first.
    const auto place =
        std::lower_bound(agenda.begin(), agenda.end(), owed.at, [](const Owed& o, double at) { return o.at > at; });
    agenda.insert(place, std::move(owed));
}

void CardTable::runNext() {
    Owed next = std::move(agenda.back());
    agenda.pop_back();
    now = std::max(now, next.at);
    next.step(*this);
    lookAround();
}

void CardTable::lookAround() {
    if (waitingTap != noCard && !waste.empty() && card(waste.back()).phase == Phase::waste) {
        const int id = std::exchange(waitingTap, noCard);
        if (!isForbid()) touch(card(id));
    }
    checkTableCleared();
}

void CardTable::advance(Seconds dt) {
    const double until = now + dt;
    while (!agenda.empty() && agenda.back().at <= until) runNext();
    now = until;
}

void CardTable::settle() {
    while (!agenda.empty()) runNext();
}

void CardTable::tell(const Happening& happening) {
    if (watched) told.push_back(happening);
}

std::vector<Happening> CardTable::happenings() {
    return std::exchange(told, {});
}
