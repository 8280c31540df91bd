#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "Young/StarList.h"
#include "engine/store/Store.h"

using namespace engine;

/// A frame in which so many of 2,000 remembered values have changed.
static void StoreCommit(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / ("bench" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    Store store;
    store.open(folder / "store.db");
    for (int i = 0; i < 2000; i++) store.set("some key " + std::to_string(i), i);
    store.commit();
    int value = 0;
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); i++, value++)
            store.set("some key " + std::to_string(value * 7 % 2000), -value);
        store.commit();
    }
    store.close();
    std::filesystem::remove_all(folder);
}
BENCHMARK(StoreCommit)->Arg(0)->Arg(1)->Arg(5)->Arg(20)->Unit(benchmark::kMicrosecond);

/// A move on a board of 63 cells: it is read, two of them change, and it is written. Less than 10 µs.
static void BoardMove(benchmark::State& state) {
    struct Cell {
        int type, level;
    };
    const StarRecords<Cell> board("bench_board", {}, {63, 63});
    for (auto _ : state) {
        auto cells = board.get();
        cells[40] = {cells[40].type + 1, 3};
        cells[41] = {};
        board.set(cells);
    }
    Store::get().clear();
}
BENCHMARK(BoardMove)->Unit(benchmark::kMicrosecond);
