// Has players walk the road of levels, and tells how it went; tools/levels asks and draws its conclusions.
//     play_levels SEED [PLAYERS] < questions > answers
// A question is "LEVEL PLAYERS AIM FILE": so many players come to this level; FILE is the level's own text. They go
// through the questions in their order, and carry their past from one to the next. Where AIM is 0 they try each level
// until they have won it. Otherwise they try it once and go on as if AIM of a hundred had won: so a stock can be found
// out before the others are right. All others pass it by, and go on that way, too; no FILE is needed where PLAYERS is
// 0. What players there are: see Habits. The answer is a line of JSON: see Told.
#include <algorithm>
#include <array>
#include <atomic>
#include <cstdio>
#include <iostream>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "Young/Random.h"
#include "cards/model/AutoPlayer.h"

namespace {

constexpr int lastEasyLevel = 25; // wins count in a row above it
constexpr int mostAttempts = 40;
constexpr int many = 10; // cards left on the table, or draws in a row that bring nothing

struct Habits {
    std::string_view name;
    std::array<int, 3> aDay; // levels: a third of them plays so many each
    int slips;               // of a hundred moves, those that are any card that fits
    int leastPause, longest; // hours from day to day
    int wins;                // at most so many lie behind them
};
constexpr Habits habits[] = {
    {"usual", {5, 20, 60}, 0, 20, 20, 0},
    {"careless", {5, 20, 60}, 100, 20, 20, 0},
    {"others", {3, 11, 34}, 10, 9, 70, 8}, // for whoever measures what was made for the usual ones
};

struct Question {
    int level, players, aim;
    LevelData data;
};

/// What all players together tell of a level.
struct Told {
    std::array<int, 6> first{}, won{}; // first tries, and those won, after 0, 1 .. 5 and more wins in a row
    std::vector<int> left;             // stock cards that each of these wins left
    int coins = 0;                     // of these wins
    int attempts = 0;
    int bombs = 0;                         // attempts that one ended
    int combos = 0;                        // attempts with a combo of eight or more
    int dry = 0;                           // attempts with ten draws in a row that brought nothing
    int lost = 0, hopeless = 0, close = 0; // attempts; with ten cards left on the tables and more; with up to three
    std::array<int, mostAttempts + 1> needed{}; // players who won with their first, second ... attempt
};

struct Attempt {
    bool won, bomb, combo, dry;
    int left, coins, rest;
};

/// A player with a past.
class Walker : public Outside {
public:
    Walker(int number, unsigned seed, const Habits& has)
        : luck(seed * 7919 + unsigned(number)), has(has), aDay(has.aDay[size_t(number) % 3]) {
        played = luck.below(aDay); // days begin at any level
        if (has.wins > 0) past = {.winStreak = luck.below(has.wins + 1), .lastWinTime = clock};
    }

    int now() override { return clock; }
    History history() override { return past; }
    void remember(const History& now) override { past = now; }
    void earn(int coins) override { purse += coins; }

    Attempt attempt(const Question&);
    /// Goes on as if so many of a hundred had won at once, and all others with their second attempt.
    void pass(const Question& asked) {
        if (!luck.percent(asked.aim)) note(asked.level, false);
        note(asked.level, true);
    }
    /// As the game keeps it (cards/road/Result.cpp).
    void note(int level, bool won) {
        past.failures = won ? 0 : past.failures + (level > lastEasyLevel && past.difficulty <= 0);
        past.winStreak = won ? past.winStreak + (level > lastEasyLevel) : 0;
        if (!won) return;
        past.difficulty = -100;
        past.lastWinTime = clock;
        past.tries = 0;
        const int hours = has.leastPause + luck.below(has.longest - has.leastPause + 1);
        if (++played % aDay == 0) clock += hours * 3600; // until tomorrow
    }

    Luck luck;
    History past;

private:
    bool move(CardTable&);

    int clock = 1000, purse = 0, played = 0;
    const Habits& has;
    const int aDay; // levels
};

bool Walker::move(CardTable& table) {
    Player player(table);
    if (!luck.percent(has.slips)) return player.move();
    table.advance(1);
    table.settle();
    if (table.outcome() != Outcome::playing) return false;
    const auto fit = table.playableCards();
    if (fit.empty()) return player.move();
    table.tap(fit[size_t(luck.below(int(fit.size())))]);
    table.settle();
    return true;
}

/// Cards on this table and on those that follow.
int cardsLeft(const CardTable& table) {
    int all = int(table.tableCards().size());
    for (int t = table.tableIndex + 1; t < table.data().DecideCount(); t++) all += table.data().tableCardCount(t);
    return all;
}

Attempt Walker::attempt(const Question& asked) {
    constexpr int big = 8;
    clock += 150;
    purse = 0;
    CardTable table(asked.data, asked.level, this, unsigned(luck.below(1 << 30)));
    table.startLevel();
    table.settle();
    table.happenings();
    int combo = 0, draws = 0;
    Attempt told{};
    for (int moves = 0; moves < 3000 && move(table); moves++)
        for (const Happening& one : table.happenings()) {
            if (one.what == What::draws) combo = 0, draws++;
            if (one.what == What::plays) combo++;
            if (one.what == What::plays || one.what == What::feeds) draws = 0;
            told.combo |= combo >= big;
            told.dry |= draws >= many;
        }
    told.won = table.outcome() == Outcome::won;
    told.bomb = table.outcome() == Outcome::lost;
    told.left = int(table.stockCards().size());
    told.coins = purse;
    told.rest = cardsLeft(table);
    return told;
}

void play(Walker& player, const Question& asked, Told& all, std::mutex& telling) {
    const size_t streak = size_t(std::min(player.past.winStreak, 5));
    for (int tries = 1; tries <= mostAttempts; tries++) {
        const Attempt one = player.attempt(asked);
        {
            const std::lock_guard lock(telling);
            all.attempts++;
            all.bombs += one.bomb;
            all.combos += one.combo;
            all.dry += one.dry;
            all.lost += !one.won;
            all.hopeless += !one.won && one.rest >= many;
            all.close += !one.won && one.rest <= 3;
            all.needed[size_t(tries)] += one.won || tries == mostAttempts;
            if (tries == 1) {
                all.first[streak]++;
                all.won[streak] += one.won;
                if (one.won) all.left.push_back(one.left), all.coins += one.coins;
            }
        }
        if (asked.aim > 0) return player.pass(asked);
        player.note(asked.level, one.won);
        if (one.won) return;
    }
    player.note(asked.level, true); // somebody helped
}

template <class List>
std::string list(const char* name, const List& values) {
    std::string text = std::string(",\"") + name + "\":[";
    for (const int value : values) text += std::to_string(value) + ",";
    if (text.back() == ',') text.pop_back();
    return text + "]";
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::fprintf(stderr, "play_levels SEED [PLAYERS] < questions\n"), 2;
    const auto seed = unsigned(std::stoi(words[1]));
    const std::string_view wanted = count > 2 ? words[2] : "usual";
    const auto* const has = std::ranges::find(habits, wanted, &Habits::name);
    if (has == std::end(habits)) return std::fprintf(stderr, "play_levels: nobody is '%s'\n", words[2]), 2;
    chance::seed(seed);
    std::vector<Question> questions;
    int players = 0;
    std::string file;
    for (Question q; std::cin >> q.level >> q.players >> q.aim && std::getline(std::cin, file);) {
        auto data = LevelData::parse(file, "level " + std::to_string(q.level));
        if (!data && q.players > 0) return 1;
        if (data) q.data = std::move(*data);
        players = std::max(players, q.players);
        questions.push_back(std::move(q));
    }

    std::vector<Told> told(questions.size());
    std::vector<std::mutex> telling(questions.size());
    std::atomic<int> next = 0;
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency() / 2); i++)
        threads.emplace_back([&] {
            for (int p = next++; p < players; p = next++) {
                Walker player(p, seed, *has);
                for (size_t k = 0; k < questions.size(); k++)
                    if (p < questions[k].players)
                        play(player, questions[k], told[k], telling[k]);
                    else if (questions[k].aim > 0)
                        player.pass(questions[k]);
            }
        });
    for (auto& thread : threads) thread.join();
    for (size_t k = 0; k < questions.size(); k++) {
        Told& one = told[k];
        std::ranges::sort(one.left);
        std::printf("{\"level\":%d", questions[k].level);
        for (const auto& [name, value] : {std::pair{"attempts", one.attempts},
                                          {"bombs", one.bombs},
                                          {"combos", one.combos},
                                          {"dry", one.dry},
                                          {"coins", one.coins},
                                          {"lost", one.lost},
                                          {"hopeless", one.hopeless},
                                          {"close", one.close}})
            std::printf(",\"%s\":%d", name, value);
        std::printf("%s%s%s%s}\n", list("first", one.first).c_str(), list("won", one.won).c_str(),
                    list("left", one.left).c_str(), list("needed", one.needed).c_str());
    }
}
