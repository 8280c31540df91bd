// Lets simulated players run the runner's levels and tells how it went; tools/runs asks.
//     play_runs RESOURCES TIMES [LEVEL...]
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <functional>
#include <map>
#include <string>
#include <thread>
#include <vector>

#include "engine/files/Files.h"
#include "games/runner/model/RunPlayer.h"

namespace {

constexpr int cell = 48; // a letter of the map

struct Result {
    bool won = false;
    double seconds = 0;
    int bananas = 0, column = 0, killer = -1;
    std::vector<RunPlace> places;
};

Result play(const RunLevel& level, const RunPlayer::Habits& habits, unsigned seed, const RunPlace* from = nullptr) {
    constexpr double longest = 200, safe = 4;
    Run run(level);
    run.scroll = float(seed * 7 % 25); // no two runs fall on the same steps
    if (from) {
        Run lost(level);
        lost.places = {*from};
        run.goOnAfter(lost);
    }
    RunPlayer player(habits, seed);
    while (!run.over() && run.time < (from ? safe : longest)) {
        player.play(run);
        for (int i = 0; i < RunPlayer::stepsAFrame; i++) run.moveOn();
    }
    return {run.state != Run::down, run.time, run.bananas, int(run.at()) / cell, run.killer, run.places};
}

/// All of them, on half of the processors.
std::vector<Result> together(size_t count, const std::function<Result(size_t)>& one) {
    std::vector<Result> results(count);
    std::atomic<size_t> next = 0;
    std::vector<std::thread> players;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency() / 2); i++)
        players.emplace_back([&] {
            for (size_t k = next++; k < count; k = next++) results[k] = one(k);
        });
    for (auto& player : players) player.join();
    return results;
}

int won(const std::vector<Result>& all) {
    return int(std::ranges::count_if(all, &Result::won)) * 100 / int(all.size());
}

void report(int number, size_t times) {
    const RunLevel level = RunLevel::read(number);
    const auto some = [&](size_t count, const RunPlayer::Habits& habits) {
        return together(count, [&](size_t i) { return play(level, habits, unsigned(i) + 1); });
    };
    const auto good = some(4, {}), taps = some(4, {.onlyTaps = true}), errs = some(times, {.slip = 0.08f});
    double seconds = 0;
    int bananas = 0;
    for (const Result& one : good) {
        seconds += one.seconds / double(good.size());
        bananas += one.bananas / int(good.size());
    }
    std::map<std::pair<int, int>, RunPlace> places; // one for each letter
    for (const auto* results : {&good, &errs})
        for (const Result& one : *results)
            for (const RunPlace& place : one.places)
                places.emplace(std::pair(int(place.scroll + place.x) / cell, int(place.y) / cell), place);
    std::vector<RunPlace> list;
    for (const auto& [key, place] : places) list.push_back(place);
    const auto again = together(list.size(), [&](size_t i) { return play(level, {}, unsigned(i), &list[i]); });
    std::printf("%5d | %3d%% | %3d%% | %3d%% | %5.1f s | %3d of %3d | %d of %zu\n", number, won(good), won(errs),
                won(taps), seconds, bananas, level.bananas(), int(std::ranges::count(again, false, &Result::won)),
                again.size());
    std::map<std::string, int> lost;
    const auto tell = [&](const char* who, const std::vector<Result>& results) {
        for (const Result& one : results)
            if (!one.won)
                lost[std::string(who) + " at column " + std::to_string(one.column) +
                     (one.killer < 0 ? ", in the water" : "")]++;
    };
    tell("    a good player", good);
    tell("    errs", errs);
    tell("    a bought try", again);
    for (const auto& [where, count] : lost) std::printf("%s: %d\n", where.c_str(), count);
    std::fflush(stdout);
}

} // namespace

int main(int count, char** words) {
    if (count < 3) return std::fprintf(stderr, "play_runs RESOURCES TIMES [LEVEL...]\n"), 2;
    engine::files::setRoot(words[1]);
    std::puts("level | good | errs | taps |    time |    bananas | unsafe new tries");
    for (int level = 1; level <= RunLevel::count; level++) {
        const auto asked = [&](const char* word) { return std::atoi(word) == level; };
        if (count == 3 || std::any_of(words + 3, words + count, asked)) report(level, size_t(std::atoi(words[2])));
    }
}
