/*
 * Checks that a Store gives back what was saved in it, however the game or the file came to harm.
 * The tests end a forked game with SIGKILL, spoil the bytes of the file, or limit memory and file
 * size, and then open the file again and compare. Values set by the game count from commit() or
 * close() on, while bring() must keep its amount at once and from any thread; a later commit() on
 * an open store adds it to the values. The fixture gives each test a folder and collects the log,
 * which tells a store set aside as damaged from one that was merely refused.
 */
#include "engine/store/Store.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "engine/core/Log.h"

using namespace engine;
using testing::HasSubstr;

struct StoreTest : testing::Test {
    // The process number keeps tests that run at the same time in different processes out of each
    // other's folders.
    std::filesystem::path folder = testing::TempDir() + "store" + std::to_string(getpid());
    // Built from folder, which therefore has to be declared before it.
    std::string file = folder / "store.db", logged;

    StoreTest() {
        std::filesystem::create_directories(folder);
        setLogListener([this](const std::string& line) { logged += line + "\n"; });
    }
    ~StoreTest() override {
        // The listener holds a pointer to this fixture, so it has to go before the fixture does.
        setLogListener({});
        std::filesystem::remove_all(folder);
    }

    /// A store with enough in it to fill many pages.
    void fill() {
        Store store;
        ASSERT_TRUE(store.open(file));
        // Nothing is committed here: the tests rely on the values being in the file once the store
        // is destroyed.
        for (int i = 0; i < 2000; i++) store.set("key " + std::to_string(i), std::string(20, char('a' + i % 26)));
    }
    int filesAside() {
        return int(std::count_if(std::filesystem::directory_iterator(folder), {},
                                 [](const auto& f) { return f.path().string().ends_with(".damaged"); }));
    }
};

TEST_F(StoreTest, RemembersEachTypeAndWhatWasErased) {
    Store store;
    ASSERT_TRUE(store.open(file));
    // The smallest int, written as a difference because 2147483648 by itself doesn't fit an int.
    store.set("coins", -2147483647 - 1);
    store.set("won", true);
    store.set("name", "Zoë's \"garden\"");
    store.set("speed", 0.1);
    store.set("gone", 1);
    store.commit();
    // Comes after the commit, so it is close() that has to save it.
    store.erase("gone");
    const auto before = store.all();
    store.close();
    ASSERT_TRUE(store.open(file));
    EXPECT_EQ(store.all(), before);
    EXPECT_EQ(store.all().size(), 4u);
}

TEST_F(StoreTest, NumbersAndYesOrNoStandForEachOtherTextsForNeither) {
    Store store;
    store.set("number", 3);
    store.set("yes", true);
    store.set("real", 1e12);
    store.set("text", "7");
    EXPECT_TRUE(store.yes("number"));
    EXPECT_EQ(store.number("yes"), 1);
    // 1e12 is beyond an int and is cut to the largest one instead of overflowing.
    EXPECT_EQ(store.number("real"), 2147483647);
    EXPECT_EQ(store.number("text", 5), 5);
    EXPECT_EQ(store.text("number", "none"), "none");
    EXPECT_EQ(store.number("missing", 5), 5);
    EXPECT_TRUE(store.yes("missing", true));
}

TEST_F(StoreTest, AKilledGameKeepsWholeFrames) {
    for (int round = 0; round < 5; round++) {
        int line[2];
        ASSERT_EQ(pipe(line), 0);
        const pid_t game = fork();
        if (game == 0) {
            Store store;
            if (!store.open(file)) _exit(1);
            // Each game goes on from the saved number, so after 50 frames in every round the coins
            // are at least 50, 100, 150 and so on.
            for (int frame = store.number("coins") + 1;; frame++) {
                for (const char* key : {"coins", "lives", "stars"}) store.set(key, frame);
                store.commit();
                // One byte, the zero that ends the empty string, tells the test that this frame
                // has been committed.
                if (write(line[1], "", 1) != 1) _exit(1);
            }
        }
        char frames[50];
        for (char& frame : frames) ASSERT_EQ(read(line[0], &frame, 1), 1);
        kill(game, SIGKILL);
        close(line[0]);
        close(line[1]);
        int ending = 0;
        waitpid(game, &ending, 0);
        // The game must have died by the signal; had it left through _exit(1), the checks below
        // would prove nothing.
        ASSERT_TRUE(WIFSIGNALED(ending));

        Store store;
        ASSERT_TRUE(store.open(file));
        EXPECT_GE(store.number("coins"), 50 * (round + 1));
        EXPECT_EQ(store.number("coins"), store.number("lives"));
        EXPECT_EQ(store.number("coins"), store.number("stars"));
    }
    EXPECT_EQ(logged, "");
}

TEST_F(StoreTest, WhatADamagedFileNoLongerGivesIsAsItWasAVisitBefore) {
    const struct {
        const char* what;
        int coins; // as the second visit has left them, or the first one
        std::function<void(std::fstream&)> damage;
        // Longer than any file, so without a number here std::min() leaves the size as it is.
        size_t size = std::string::npos;
    } cases[] = {
        {"holes in the middle", 2, [](auto& f) { f.seekp(3 * 4096).write(std::string(8192, '\0').data(), 8192); }},
        {"not a store at all", 1, [](auto& f) { f.write("once upon a time", 16); }},
        {"half of it", 1, {}, 30'000},
        {"nothing of it", 1, {}, 0},
    };
    for (const auto& [what, coins, damage, cut] : cases) {
        SCOPED_TRACE(what);
        // Otherwise an older copy from the case before could fill the gaps in this one.
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        fill();
        for (const int visit : {1, 2}) {
            Store store;
            ASSERT_TRUE(store.open(file));
            store.set("coins", visit);
        }
        const size_t size = std::min(size_t(std::filesystem::file_size(file)), cut);
        std::filesystem::resize_file(file, size);
        // Opened for reading as well, since opening for writing alone would empty the file. The
        // stream lives only as long as the if, so the bytes are written before a store opens the
        // file.
        if (std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary); damage) damage(bytes);

        // The second start has to find a mended file: the same 2001 values, and no second file set
        // aside.
        for (int start = 0; start < 2; start++) {
            Store store;
            ASSERT_TRUE(store.open(file));
            EXPECT_EQ(store.all().size(), 2001u);
            EXPECT_EQ(store.number("coins"), coins);
        }
        // An empty file has nothing worth keeping, so only the others are set aside.
        ASSERT_EQ(filesAside(), size > 0);
        if (!size) continue;
        EXPECT_EQ(std::filesystem::file_size(file + ".damaged"), size);
        EXPECT_THAT(logged, HasSubstr(file + ".damaged"));
    }
}

/// It would be shown, but nothing saved ever again.
TEST_F(StoreTest, AByteThatForbidsWritingIsMended) {
    fill();
    // This byte of the SQLite header is the version needed for writing; a number the library
    // doesn't know makes the file read-only.
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(18).put('\x7f');
    // The second opening finds one value more, which shows that the first could save its coins.
    for (const size_t expected : {2000u, 2001u}) {
        Store store;
        ASSERT_TRUE(store.open(file));
        EXPECT_EQ(store.all().size(), expected);
        store.set("coins", 3);
    }
}

TEST_F(StoreTest, NoDamageCrashesTheGame) {
    fill();
    std::ifstream whole(file, std::ios::binary);
    const std::string sound((std::istreambuf_iterator<char>(whole)), {});
    // A fixed seed, so that a failure comes back in the next run.
    std::mt19937 chance(1);
    for (int round = 0; round < 100; round++) {
        std::string bytes = sound;
        // Odd rounds hit the whole file, even ones only its first 4096 bytes, where a few changes
        // spoil the most.
        for (int i = 0; i < 30; i++) bytes[chance() % (round % 2 ? bytes.size() : 4096)] = char(chance());
        if (round % 5 == 0) bytes.resize(chance() % bytes.size());
        std::ofstream(file, std::ios::binary) << bytes;
        Store store;
        // May succeed or not; the calls after it have to work either way.
        store.open(file);
        store.set("coins", 3);
        store.commit();
    }
}

TEST_F(StoreTest, OnlyOneGameAtATimeHoldsTheFile) {
    Store first, second;
    ASSERT_TRUE(first.open(file));
    first.set("coins", 3);
    first.commit();
    EXPECT_FALSE(second.open(file));
    EXPECT_EQ(filesAside(), 0);
    EXPECT_THAT(logged, HasSubstr("locked"));
}

// What the phone lacks for a moment must not cost the player the whole game.
TEST_F(StoreTest, AFileIsNotDamagedBecauseMemoryIsShort) {
    fill();
    int refused = 0;
    for (int memory = 10'000; memory < 300'000; memory += 2000) {
        Store store;
        sqlite3_hard_heap_limit64(memory);
        const bool opened = store.open(file);
        // Zero lifts the limit again, so that openAgain() has the memory that open() lacked.
        sqlite3_hard_heap_limit64(0);
        refused += !opened;
        ASSERT_TRUE(opened || store.openAgain());
        ASSERT_EQ(store.all().size(), 2000u) << memory;
    }
    // Shows that the limits were tight enough to make open() fail at all.
    EXPECT_GT(refused, 10);
}

TEST_F(StoreTest, WhatAFullDiskRefusedIsWrittenLater) {
    Store store;
    ASSERT_TRUE(store.open(file));
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // The hard limit stays as it was, since an ordinary process could not raise it again
    // afterwards.
    const rlimit full{30000, limit.rlim_max};
    // Going beyond the limit would otherwise kill the process; ignored, it makes the write fail as
    // on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    store.set("diary", std::string(100000, 'x'));
    store.set("coins", 3);
    store.commit();
    store.commit();
    setrlimit(RLIMIT_FSIZE, &limit);
    // Two commits failed, but the log has a single line.
    EXPECT_EQ(std::count(logged.begin(), logged.end(), '\n'), 1) << logged;
    store.close();
    ASSERT_TRUE(store.open(file));
    EXPECT_EQ(store.number("coins"), 3);
    EXPECT_EQ(store.text("diary").size(), 100000u);
}

TEST_F(StoreTest, WhatAnotherThreadBringsIsNeitherLostNorCountedTwice) {
    constexpr int each = 40;
    for (int round = 1; round <= 5; round++) {
        const pid_t game = fork();
        if (game == 0) {
            Store store;
            if (!store.open(file)) _exit(1);
            std::atomic<bool> done = false;
            std::thread shell([&] {
                for (int i = 0; i < each; i++) store.bring("bought", 1);
                done = true;
            });
            // Goes on until all 40 have been brought and at least one has been turned into a coin.
            // Handing over takes one from bought and adds one to coins in the same commit, so
            // their sum stays the same wherever the game is killed.
            for (int frame = 0; frame < 20 || !done || !store.number("coins"); frame++) { // each hands one over
                if (store.number("bought") > 0) {
                    store.set("bought", store.number("bought") - 1);
                    store.set("coins", store.number("coins") + 1);
                }
                store.commit();
            }
            store.set("coins", 0); // half a frame more
            // The change just made was never committed and must be lost. The kill also ends the
            // game before the unjoined thread is destroyed, which would call std::terminate().
            kill(getpid(), SIGKILL);
        }
        waitpid(game, nullptr, 0);
        Store store;
        ASSERT_TRUE(store.open(file));
        store.commit(); // takes what the killed game had no time for
        EXPECT_EQ(store.number("bought") + store.number("coins"), each * round);
        EXPECT_GT(store.number("coins"), 0);
    }
}

// Whoever has paid gets it, also when the game never comes to its next frame.
TEST_F(StoreTest, WhatIsBroughtIsSafeAtOnce) {
    const auto full = [] {
        // The limit holds for each file by itself and is set only in the forked game, so the test
        // can write as before.
        const rlimit none{1000, RLIM_INFINITY};
        signal(SIGXFSZ, SIG_IGN);
        setrlimit(RLIMIT_FSIZE, &none);
    };
    const struct {
        const char* when;
        std::function<void(Store&)> before;
    } cases[] = {
        {"before the store is open", [&](Store& store) { store.willLieAt(file); }},
        {"while it is open", [&](Store& store) { store.open(file); }},
        {"while another game holds it",
         [&](Store& store) {
             // Static, so that it still holds the file when bring() is called after this function
             // has returned.
             static Store other;
             other.open(file);
             EXPECT_FALSE(store.open(file));
         }},
        {"while the disk is full",
         [&](Store& store) {
             store.open(file);
             full();
         }},
        {"after it was closed",
         [&](Store& store) {
             store.open(file);
             store.close();
         }},
    };
    int expected = 0;
    for (const auto& [when, before] : cases) {
        const pid_t game = fork();
        if (game == 0) {
            Store store;
            before(store);
            store.bring("bought", 1);
            kill(getpid(), SIGKILL);
        }
        waitpid(game, nullptr, 0);
        Store store;
        ASSERT_TRUE(store.open(file));
        store.commit();
        // All cases share one file, so the sum rises by exactly one each time; a loss or a double
        // count would show in this case or the next.
        EXPECT_EQ(store.number("bought"), ++expected) << when;
    }
}

TEST_F(StoreTest, WhatIsBroughtBeforeTheFileIsOpenWaitsForIt) {
    Store store;
    store.bring("bought", 1);
    store.willLieAt(file);
    store.bring("bought", 1);
    store.commit();
    for (int start = 0; start < 2; start++) {
        // Opens the path given to willLieAt(). The second start must still find 2, as what has
        // been taken in may not be added again.
        ASSERT_TRUE(store.openAgain());
        store.commit();
        EXPECT_EQ(store.number("bought"), 2);
        store.close();
    }
}

TEST_F(StoreTest, AGameKilledBeforeItCrossesOutWhatArrivedCountsItOnce) {
    const Arrivals waiting(file + "-arrivals");
    for (const char* id : {"known", "new"}) ASSERT_TRUE(waiting.add({id, "bought", 1}));
    Store store;
    ASSERT_TRUE(store.open(file));
    store.commit();
    // Rebuilds what such a kill leaves behind: an arrival that still waits although the store
    // lists its id, each id followed by a space, among those already counted.
    ASSERT_TRUE(waiting.add({"known", "bought", 1}));
    store.set("arrived", "known ");
    store.close();
    ASSERT_TRUE(store.open(file));
    store.commit();
    EXPECT_EQ(store.number("bought"), 2);
    EXPECT_TRUE(waiting.all().empty());
}
