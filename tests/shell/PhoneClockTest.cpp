// Phones' clocks are wrong now and then, and players turn them. Here many players live with that for some weeks: they
// always have what they paid for and earned, and no more. LIVES=2000 plays more of them, SEED=7 others.
//
// Not promised, as nobody can know better: who turns the clock ahead and starts the phone anew between two visits has
// waited as long, and with a clock that is behind they may wait as much longer. Where it stays wrong for a week, the
// calendar's month is that of the phone.
#include <gtest/gtest.h>

#include <cstdlib>
#include <map>
#include <random>

#include "Young/Clock.h"
#include "Young/Settings.h"
#include "engine/core/Log.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "games/boxes/OpenBox.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergeState.h"
#include "passes/adventure/AdventurePass.h"
#include "passes/month/MonthlyQuest.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "sales/piggy/PiggyBank.h"
#include "shell/Feature.h"

using engine::format;
using engine::Store;

namespace {

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;

int told(const char* name, int otherwise) {
    return getenv(name) ? atoi(getenv(name)) : otherwise;
}

class Life {
public:
    explicit Life(std::seed_seq seed) : chance(seed) {
        constexpr std::time_t begins[] = {1'772'323'200, 1'774'828'800, 1'798'502'400,
                                          1'835'136'000}; // 1 and 30 March, 29 December, 26 February 2028
        now = began = begins[below(4)] + below(3 * day);
        startPhone(below(9 * day));
        Store::get().clear();
        Store::get().set("card_level", 200);
        engine::setWallClock([this] { return date(); },
                             [this] { return engine::Uptime{.start = starts, .seconds = now - started}; });
        TombDefaultInt("start_time", DeferAllSecs());
    }
    ~Life() {
        engine::setWallClock({});
        fly("UTC");
        Store::get().clear();
    }

    /// What was wrong, and how it came.
    std::map<std::string, std::string> play(int visits) {
        for (visit(); visits--; visit()) {
            const int away = below(4) ? below(20 * hour) : below(8) ? below(4 * day) : below(50 * day);
            now += away;
            happen(away);
        }
        return wrong;
    }

private:
    int below(int end) { return int(chance() % unsigned(end)); }
    std::time_t date() const { return now + ahead; }
    void did(const std::string& what) { story += format("  day %.2f: %s\n", double(now - began) / day, what.c_str()); }
    static void fly(const char* zone) {
        setenv("TZ", zone, 1);
        tzset();
    }
    void startPhone(int ago) {
        starts++;
        started = now - ago;
    }

    /// Between two visits.
    void happen(int away) {
        constexpr int steps[] = {40 * minute, 3 * hour, 10 * hour, day, 9 * day, 35 * day, 80 * day, 370 * day};
        constexpr const char* zones[] = {"UTC", "EAST-13", "WEST+10", "America/New_York", "Asia/Kolkata"};
        if (ahead && (below(3) || now - turned > 5 * day)) {
            ahead = 0;
            return did("the clock is right again");
        }
        switch (below(10)) {
            case 0: {
                startPhone(below(15 * minute));
                ahead = 946'684'800 - started; // each time the same
                turned = now;
                return did("the battery was empty: it is the year 2000");
            }
            case 1:
                if (emptied()) return;
                startPhone(below(day));
                slow += int(std::clamp<long long>(-ahead, 0, away));
                return did("the phone was started anew");
            case 2:
            case 3:
            case 4:
                if (emptied()) return;
                if (!ahead) turned = now;
                ahead += steps[below(8)] * (below(3) ? 1 : -1);
                return did(format("turns the clock: it is %.2f days ahead", double(ahead) / day));
            case 5:
                fly(zones[below(5)]);
                flights = day;
                return did(format("flies to %s", getenv("TZ")));
        }
    }
    bool emptied() const { return ahead < -20LL * 365 * day; }

    static void comeHome() {
        ActivitiesManager::init();
        pass::refresh();
        MonthlyQuest::turnLeaf();
        piggy::MotionLeftTime();
        MergeConfig::secondsLeft();
    }
    void visit() {
        comeHome();
        compare();
        act();
        for (int minutes = below(20); minutes >= 0; minutes--) {
            now += minute;
            comeHome();
        }
        compare();
    }

    /// What the player has, and until when at least.
    static constexpr int forgotten = 1000 * day; // it stands there until the next run
    struct Thing {
        bool (*has)();
        std::time_t until = 0;
        int more = hour; // that it may last longer
    };
    void compare() {
        if (emptied()) return; // how long the phone was off isn't known yet
        for (const auto& [what, thing] : things) {
            const auto left = double(thing.until - now) / day;
            if (now < thing.until - flights - 2 && !thing.has()) miss(what + " is lost", left);
            if (now > thing.until + flights + slow + thing.more && thing.has()) miss(what + " is too long", left);
        }
        if (now >= sure - 2) return;
        if (openBox.run.number() != run || boxes::tickets.get() < tickets) miss("the boxes' tickets are gone");
        if (merge::kept::resets.get() != boards) miss("the merge board is gone");
        if (piggy::count() < saved) miss("the piggy bank is empty");
    }
    void miss(const std::string& what, double left = 0) {
        wrong.try_emplace(what, story + format("  day %.2f: %s, %.2f days before its end\n", double(now - began) / day,
                                               what.c_str(), left));
    }

    /// Buys or wins something.
    void act() {
        const auto gets = [&](const std::string& what, bool (*has)(), int seconds, int more = hour) {
            did(format("%s for %.2f days", what.c_str(), double(seconds) / day));
            Thing& thing = things[what];
            thing = {has, std::max(thing.until, now) + seconds, more};
        };
        const int left = MonthlyQuest::MotionLeftTime();
        switch (emptied() ? 9 : below(6)) {
            case 0:
                Lives::SilentUnlimitedLiveTime(hour);
                gets("unlimited lives", Lives::isVeryLive, hour);
                break;
            case 1:
                ItemService::addUnlimitedTechnology(item::lightningTime, hour);
                gets(
                    "a free booster", [] { return ItemService::isCoke(item::lightning); }, hour);
                break;
            case 2:
                if (MonthlyQuest::isVip()) break;
                MonthlyQuest::setVip();
                gets("a VIP's month", MonthlyQuest::isVip, left < day ? left + 28 * day : left,
                     left < day ? 90 * day : hour);
                break;
            case 3:
                if (openBox.left() < 1 || boxpass::isVip() || boxpass::onSale() != boxpass::firstProduct) break;
                boxpass::paid({boxpass::firstProduct});
                gets("the boxes' pass", boxpass::isVip, openBox.left(), forgotten);
                break;
            case 4:
                if (adventurePass.left() < 1 || pass::isVip()) break;
                pass::paid({pass::vipProduct()});
                gets("the adventure pass", pass::isVip, pass::secondsOfVip(), forgotten);
                break;
            case 5:
                boxes::tickets.change(20);
                piggy::CompileCount(1000);
                break;
        }
        if (emptied()) return;
        run = openBox.run.number();
        tickets = boxes::tickets.get();
        boards = merge::kept::resets.get();
        saved = piggy::count();
        sure = now + std::min({openBox.left(), MergeConfig::secondsLeft(), piggy::MotionLeftTime()});
    }

    std::mt19937 chance;
    std::time_t now = 0, began = 0, started = 0, turned = 0;
    long long ahead = 0;
    int starts = 0, flights = 0, slow = 0;
    std::map<std::string, Thing> things;
    std::time_t sure = 0; // until then the player keeps what follows
    int run = 0, tickets = 0, boards = 0, saved = 0;
    std::string story;
    std::map<std::string, std::string> wrong;
};

TEST(PhoneClock, TakesNothingAndGivesNothing) {
    const int lives = told("LIVES", 20), seed = told("SEED", 1);
    std::map<std::string, std::pair<int, std::string>> all; // how often, and the shortest story
    for (int visits = 1; visits <= 12; visits++)
        for (int i = 0; i < lives; i++)
            for (const auto& [what, story] : Life({seed, visits, i}).play(visits)) {
                auto& [count, shortest] = all[what];
                if (!count++ || story.size() < shortest.size()) shortest = story;
            }
    for (const auto& [what, found] : all) ADD_FAILURE() << what << ", " << found.first << " times:\n" << found.second;
}

} // namespace
