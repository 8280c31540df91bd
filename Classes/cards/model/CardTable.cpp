// The moves: taps, play, draw, undo, and the clock.
#include "cards/model/CardTable.h"

#include <algorithm>
#include <array>
#include <utility>

#include "cards/model/Rules.h"

namespace {

using Seconds = CardTable::Seconds;

constexpr Seconds playTime = 0.35f, throughCollector = 0.4f, drawTime = 1 / 3.f;
constexpr Seconds backToTable = 0.3f, backToStock = 0.31666666f, jokerJump = 0.5f;

// Each card of a combo sounds higher than the one before.
constexpr std::array comboSounds = {
    "quillmoor_car_eighteenth",  "quillmoor_ove_chess",    "quillmoor_con_skirt",   "quillmoor_ser_aeroplane",
    "quillmoor_sql_one_to_many", "quillmoor_del_routine",  "quillmoor_pay_daytime", "quillmoor_pic_reason",
    "quillmoor_cai_rub",         "quillmoor_lov_riddle",   "quillmoor_bre_match",   "quillmoor_dog_launch",
    "quillmoor_thi_put",         "quillmoor_bac_elephant",
};

enum class Colour { none, red, black };

// Of suits, and of the two jokers that stand for one.
Colour colourOf(const Card& card) {
    if (card.t == kind::redJoker || (card.ordinary() && card.t < 2)) return Colour::red;
    if (card.t == kind::blackJoker || card.ordinary()) return Colour::black;
    return Colour::none;
}

Outside& nobody() {
    static Outside one;
    return one;
}

} // namespace

CardTable::CardTable(LevelData data, int levelNumber, Outside* surroundings, unsigned seed)
    : luck(seed), level(std::move(data)), number(levelNumber), around(surroundings ? surroundings : &nobody()) {}

CardTable CardTable::rehearsal() const {
    CardTable copy = *this;
    copy.around = &nobody();
    copy.watched = false;
    return copy;
}

// ---- What fits

bool CardTable::isRankAdjacent(int a, int b) {
    if (a >= 13 || b >= 13) return false;
    const int apart = (a - b + 13) % 13;
    return apart == 1 || apart == 12;
}

bool CardTable::canPlayToWaste(const Card& c) const {
    if (waste.empty() || c.blocked()) return false;
    const Card& top = card(waste.back());
    const auto colourJoker = [](const Card& one) { return one.t == kind::redJoker || one.t == kind::blackJoker; };
    if (c.t == kind::joker) return true;
    if (top.t == kind::joker) return c.ordinary() || colourJoker(c);
    if (colourJoker(c) || colourJoker(top)) return colourOf(c) != Colour::none && colourOf(c) == colourOf(top);
    if (!c.ordinary() || !top.ordinary()) return false;
    return isRankAdjacent(top.num, c.num) || (c.t == top.t && (c.num == wild || top.num == wild));
}

int CardTable::cardsOn(const Card& c) const {
    return int(std::count_if(c.o.begin(), c.o.end(), [this](int id) { return card(id).lies(); }));
}

std::vector<int> CardTable::tableCards() const {
    std::vector<int> found;
    found.reserve(size_t(endOfTable - firstOfTable));
    for (auto c = all.begin() + firstOfTable; c != all.begin() + endOfTable; ++c)
        if (c->phase == Phase::table) found.push_back(c->id);
    return found;
}

std::vector<int> CardTable::playableCards() const {
    std::vector<int> found;
    for (const int id : tableCards()) {
        const Card& c = card(id);
        if ((canPlayToWaste(c) || (c.t == kind::windmill && c.s == 0)) && free(c)) found.push_back(id);
    }
    return found;
}

const Card* CardTable::findPlayableCard() const {
    const auto found = playableCards();
    return found.empty() ? nullptr : &card(number == 1 ? found.front() : found.back());
}

bool CardTable::cleared() const {
    return endOfTable > 0 &&
           std::none_of(all.begin() + firstOfTable, all.begin() + endOfTable, [](const Card& c) { return c.lies(); });
}

bool CardTable::isForbid() const {
    return result != Outcome::playing || cleared() || locked();
}

bool CardTable::locked() const {
    return std::any_of(agenda.begin(), agenda.end(), [](const Owed& o) { return o.locks; });
}

bool CardTable::moreToCome() const {
    CardTable end = rehearsal();
    end.settle();
    return end.stock != stock || end.waste != waste || end.result != result;
}

bool CardTable::stockSpent() const {
    if (result != Outcome::playing || !stock.empty()) return false;
    if (!waste.empty() && card(waste.back()).phase == Phase::drawing) return false;
    if (moreToCome()) return false;
    // On the very first level nobody is bothered with it who can still go on.
    return number > 1 || (playableCards().empty() && !tableCards().empty());
}

// ---- Taps

void CardTable::tap(int id) {
    if (id < 0 || id >= int(all.size()) || isForbid()) return;
    touch(card(id));
    lookAround();
}

void CardTable::touch(Card& c) {
    if (c.phase != Phase::stock && !free(c)) return;
    idleTime = 0;
    const auto wait = [&] { waitingTap = waitingTap == noCard ? c.id : waitingTap; };
    // Nobody can know what fits a card that still turns over, nor want another one in its place.
    const bool turning = !waste.empty() && card(waste.back()).phase == Phase::drawing;
    if (c.phase == Phase::stock) return turning ? void() : drawStockCard(false);
    if (turning) return wait();
    if (!canPlayToWaste(c)) return rules::kindOf(c).tapped(*this, c);
    const rules::Cover* cover = rules::coverOn(c);
    if (!cover) return playTableCardToWaste(c);
    // Only a card that lies can be thrown.
    if (card(waste.back()).phase != Phase::waste) return wait();
    feed(c, *cover);
}

void CardTable::feed(Card& c, const rules::Cover& cover) {
    Card& top = card(waste.back());
    waste.pop_back();
    top.phase = Phase::gone;
    tell({.what = What::feeds, .card = top.id, .other = c.id, .seconds = rules::feedTime, .sound = cover.sound});
    cover.feed(*this, c);
    after(rules::feedTime, [](CardTable& t) {
        if (t.waste.empty() && !t.cleared()) t.drawStockCard(false);
    });
}

void CardTable::playTableCardToWaste(Card& c) {
    tell({.what = What::hintEnds});
    // A rock can hit a card that still lies face down.
    if (!c.faceUp) rules::turnUp(*this, c);
    rules::beforePlay(*this, c);
    markStreak(c);
    c.pile = Pile::table;
    waste.push_back(c.id);
    leave(c, Phase::flying);
    payCombo(c);
    rules::afterPlay(*this, c);
    comboCount++;
    playedCount++;

    const int collector = rules::collectTarget(*this, c);
    const Seconds flight = collector == noCard ? playTime : throughCollector;
    tell({.what = What::plays, .card = c.id, .other = collector, .seconds = flight});
    const bool forQuest = around->questCard(c.t, c.num);
    after(flight, [id = c.id, forQuest](CardTable& t) {
        Card& landed = t.card(id);
        t.land(landed);
        if (!t.tableCards().empty() && t.playableCards().empty()) {
            t.tell({.what = What::noMoves});
            if (!t.stock.empty()) t.teach(Lesson::draw, t.stock.front());
        }
        if (forQuest) t.tell({.what = What::questMark, .card = id, .number = std::min(landed.num + 1, 10)});
    });
}

void CardTable::payCombo(const Card& c) {
    tell({.what = What::sound, .sound = comboSounds[std::min(size_t(comboCount), comboSounds.size() - 1)]});
    const auto& pay = level.continuousRewardCoins;
    if (pay.empty()) return;
    const int coins = pay[std::min(size_t(comboCount), pay.size() - 1)];
    hasPlayed = true;
    streakCoinsCount += coins;
    around->earn(coins);
    tell({.what = What::comboCoins, .card = c.id, .number = coins});
}

void CardTable::land(Card& c) {
    c.phase = Phase::waste;
    rules::undress(c);
    tell({.what = What::lands, .card = c.id});
}

void CardTable::leave(Card& c, Phase to) {
    c.phase = to;
    if (std::exchange(c.hasKey, false)) {
        constexpr Seconds flight = 2.1333333f;
        tell({.what = What::keyFlies, .card = c.id, .seconds = flight, .sound = "quillmoor_rep_nested"});
        after(flight, [](CardTable& t) {
            t.tell({.what = What::keyArrives, .number = --t.keyCardCount, .sound = "quillmoor_blu_beatles"});
        });
    }
    for (const int id : tableCards()) {
        Card& below = card(id);
        if (std::find(below.o.begin(), below.o.end(), c.id) != below.o.end() && free(below))
            rules::kindOf(below).freed(*this, below);
    }
}

void CardTable::drawStockCard(bool automatic) {
    if (stock.empty()) return;
    Card& c = card(stock.front());
    const bool first = waste.empty();
    tell({.what = What::hintEnds});
    streak.clear();
    tell({.what = What::streak});
    if (!automatic) {
        showMissedMoves();
        rules::whenDrawing(*this);
    }
    comboCount = 0;
    if (c.ordinary() && c.num == openRank) {
        const int lesson = lessonRank(number, first, int(stock.size()));
        const int rank = nextStockNumber(*this, false);
        c.setFace(lesson < 0 ? rank : lesson, luck.below(4));
    }
    stock.erase(stock.begin());
    waste.push_back(c.id);
    c.phase = Phase::drawing;
    c.faceUp = true;
    tell({.what = What::draws, .card = c.id, .seconds = drawTime, .sound = "quillmoor_boo_platform"});
    after(drawTime, [id = c.id, first, automatic](CardTable& t) {
        t.land(t.card(id));
        if (first) return automatic ? void() : t.teachAboutTable(); // at the start the boosters come before
        t.hasPlayed = true;
        rules::whenDrawn(t);
    });
}

void CardTable::placeJokerOnWaste() {
    if (isForbid()) return;
    tell({.what = What::hintEnds});
    idleTime = 0;
    Card joker;
    joker.t = kind::joker;
    joker.faceUp = true;
    const int id = newCard(joker, Phase::flying, Pile::nowhere).id;
    waste.push_back(id);
    around->count(PassTask::jokerDropped, 1);
    tell({.what = What::dropsJoker, .card = id, .seconds = jokerJump, .sound = "quillmoor_pum_polymorphism"});
    after(jokerJump, [id](CardTable& t) { t.land(t.card(id)); });
}

// ---- Undo

bool CardTable::undoable() const {
    return waste.size() > 1 && card(waste.back()).pile != Pile::nowhere;
}

bool CardTable::canUndo() const {
    return undoable() && card(waste.back()).phase == Phase::waste && !isForbid() && !cardFliesBack;
}

void CardTable::undo() {
    if (!canUndo()) return;
    tell({.what = What::hintEnds});
    idleTime = 0;
    cardFliesBack = true;
    Card& c = card(waste.back());
    waste.pop_back();
    c.pile == Pile::table ? undoTableMove(c) : undoStockDraw(c);
    rules::flipFaces(*this);
}

void CardTable::undoTableMove(Card& c) {
    streak.unmark();
    tell({.what = What::streak});
    comboCount = std::max(0, comboCount - 1);
    playedCount = std::max(0, playedCount - 1);
    std::vector<int> open;
    for (const int id : tableCards())
        if (free(card(id))) open.push_back(id);
    c.phase = Phase::dealing;
    tell({.what = What::takesBack, .card = c.id, .seconds = backToTable});
    for (const int id : open) {
        Card& below = card(id);
        if (free(below) || below.cl > 0) continue;
        below.faceUp = false;
        tell({.what = What::turnsDown, .card = id});
    }
    after(backToTable, [id = c.id](CardTable& t) {
        Card& back = t.card(id);
        back.phase = Phase::table;
        t.cardFliesBack = false;
        // A rock had taken it from below another card: only now it comes free.
        if (back.paysOut() && t.free(back)) rules::kindOf(back).freed(t, back);
    });
}

void CardTable::undoStockDraw(Card& c) {
    c.phase = Phase::stock;
    c.faceUp = false;
    stock.insert(stock.begin(), c.id);
    tell({.what = What::putsBack, .card = c.id, .seconds = backToStock});
    meanwhile(backToStock, [](CardTable& t) { t.cardFliesBack = false; });
}

void CardTable::giveUp() {
    if (result == Outcome::playing) result = Outcome::lost;
}

// ---- Help

void CardTable::tell(const Happening& happening) {
    if (watched) told.push_back(happening);
}

void CardTable::teach(Lesson lesson, int card, int other) {
    tell({.what = What::lesson, .card = card, .other = other, .number = int(lesson)});
}

void CardTable::showMissedMoves() {
    if (!watched) return;
    std::vector<int> missed = playableCards();
    if (!missed.empty() && !waste.empty()) teach(Lesson::missedMove, missed.front());
    const auto anyFree = [this](int t) {
        for (const int id : tableCards())
            if (card(id).t == t && free(card(id))) return true;
        return false;
    };
    if (anyFree(kind::mole))
        for (const int id : tableCards())
            if (card(id).t == kind::moleCatcher && free(card(id))) missed.push_back(id);
    const char* sound = "quillmoor_bre_suitable";
    for (const int id : missed) tell({.what = What::missed, .card = id, .sound = std::exchange(sound, nullptr)});
}

// The first card lies on the waste, and the boosters have done their work: the player looks at the table for the first
// time.
void CardTable::teachAboutTable() {
    constexpr struct {
        Lesson lesson;
        bool (*about)(const Card&);
    } lessons[] = {
        {Lesson::magnet, [](const Card& c) { return c.t == kind::magnet || c.t == kind::gift; }},
        {Lesson::locked, [](const Card& c) { return c.l > 0; }},
        {Lesson::bomb, [](const Card& c) { return c.b > 0; }},
        {Lesson::mole, [](const Card& c) { return c.t == kind::mole; }},
    };
    if (!watched) return;
    if (number == 2) showHint();
    if (const Card* playable = findPlayableCard()) teach(Lesson::firstMove, playable->id);
    for (const auto& [lesson, about] : lessons) {
        for (const int id : tableCards()) {
            if (!about(card(id)) || !free(card(id))) continue;
            teach(lesson, id);
            break;
        }
    }
    if (number == 3) teach(Lesson::streakBar);
    std::vector<int> medusas;
    for (const int id : tableCards())
        if (card(id).st > 0 && free(card(id))) medusas.push_back(id);
    if (medusas.size() > 1) teach(Lesson::medusa, medusas[0], medusas[1]);
}

void CardTable::showHint() {
    constexpr int lastLevelWithHints = 4;
    if (number > lastLevelWithHints || result != Outcome::playing || tableCards().empty()) return;
    if (const Card* playable = findPlayableCard())
        tell({.what = What::hint, .card = playable->id});
    else if (!stock.empty())
        tell({.what = What::hint, .card = stock.front()});
}

// ---- Time

void CardTable::after(Seconds wait, Step step, Taps taps) {
    owe({now + double(wait), false, taps == Taps::wait, std::move(step)});
}

void CardTable::meanwhile(Seconds wait, Step step) {
    owe({now + double(wait), true, false, std::move(step)});
}

void CardTable::owe(Owed owed) {
    // The next one stands last; of two at the same time, the one that was asked for first.
    const auto place =
        std::lower_bound(agenda.begin(), agenda.end(), owed.at, [](const Owed& o, double at) { return o.at > at; });
    agenda.insert(place, std::move(owed));
}

bool CardTable::atRest() const {
    return std::ranges::all_of(agenda, &Owed::aside);
}

void CardTable::runNext() {
    const Owed next = std::move(agenda.back());
    agenda.pop_back();
    now = std::max(now, next.at);
    if (next.step) next.step(*this);
    lookAround();
}

void CardTable::lookAround() {
    if (waitingTap != noCard && (waste.empty() || card(waste.back()).phase == Phase::waste)) {
        const int id = std::exchange(waitingTap, noCard);
        if (!isForbid()) touch(card(id));
    }
    if (result == Outcome::playing && atRest()) rules::fillLastBottle(*this);
    checkTableCleared();
}

void CardTable::advance(Seconds dt) {
    constexpr Seconds patience = 5;
    const double until = now + double(dt);
    while (!agenda.empty() && agenda.back().at <= until) runNext();
    now = until;
    rules::passBonusTime(*this, dt);
    idleTime += dt;
    if (idleTime <= patience) return;
    idleTime = 0;
    showHint();
}

void CardTable::settle() {
    while (!agenda.empty()) runNext();
}

std::vector<Happening> CardTable::happenings() {
    return std::exchange(told, {});
}
