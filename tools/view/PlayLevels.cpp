// Plays levels many times and tells how it went; tools/levels asks and draws its conclusions.
//     play_levels RESOURCES < questions > answers
// A question is "LEVEL STOCK SEED TRIES": so many attempts, with that many cards in the stock. Its answer is
// "LEVEL WON LOST COINS LEFT...": how many were won and lost to a bomb (the others ran out of moves), the average coins
// of a win, and the stock cards that each win had left.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <sstream>
#include <string>
#include <thread>
#include <vector>

#include "cards/model/Player.h"
#include "engine/files/Files.h"

namespace {

struct Question {
    int level, stock, seed, tries;
};

class Purse : public Outside {
public:
    void earn(int coins) override { all += coins; }
    int all = 0;
};

std::string answer(const Question& asked) {
    auto level = LevelData::readLevelSubset(asked.level);
    if (!level) return std::to_string(asked.level) + " missing";
    level->bottomNum = asked.stock;
    std::vector<int> left;
    int lost = 0, coins = 0;
    for (int i = 0; i < asked.tries; i++) {
        Purse purse;
        CardTable table(*level, asked.level, &purse, unsigned(asked.level * 100003 + asked.seed + i));
        table.startLevel();
        const Outcome outcome = Player(table).playOut();
        lost += outcome == Outcome::lost;
        if (outcome != Outcome::won) continue;
        left.push_back(int(table.stockCards().size()));
        coins += purse.all;
    }
    std::ostringstream text;
    text << asked.level << ' ' << left.size() << ' ' << lost << ' ' << (left.empty() ? 0 : coins / int(left.size()));
    std::sort(left.begin(), left.end());
    for (const int cards : left) text << ' ' << cards;
    return text.str();
}

} // namespace

int main(int count, char** words) {
    if (count != 2) return std::fprintf(stderr, "play_levels RESOURCES < questions\n"), 2;
    engine::files::setRoot(words[1]);
    std::vector<Question> questions;
    for (Question q; std::scanf("%d %d %d %d", &q.level, &q.stock, &q.seed, &q.tries) == 4;) questions.push_back(q);

    std::vector<std::string> answers(questions.size());
    std::atomic<size_t> next = 0;
    std::vector<std::thread> players;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency() / 2); i++)
        players.emplace_back([&] {
            for (size_t k = next++; k < questions.size(); k = next++) answers[k] = answer(questions[k]);
        });
    for (auto& player : players) player.join();
    for (const auto& line : answers) std::puts(line.c_str());
}
