#include "AnyEnd.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <map>
#include <random>
#include <sstream>

#include "Script.h"
#include "engine/core/Log.h"
#include "shell/Feature.h"

using engine::format;

namespace {

constexpr int hour = 3600, day = 24 * hour;

enum Ending { inTime, looksOn, away, inLevel, endings };

struct Moment {
    const char* event;
    bool merge; // its periods come by themselves
    double end;
    double seconds;     // since the player has come
    std::string stored; // "KEY VALUE": one of its numbers, as it may be late in a run
    int product = 0;    // that is paid for when it ends; 0: none
    bool pass = false;  // ... or just before: a pass that comes late is valid in the next run
};

using Owned = std::vector<int>;

void add(Owned& sum, const std::string& owned) {
    std::istringstream words(owned);
    const Owned all{std::istream_iterator<int>(words), {}};
    sum.resize(all.size());
    for (size_t i = 0; i < all.size(); i++) sum[i] += all[i];
}

/// In coins, about: chance may give one thing or another.
double worth(const Owned& all) {
    constexpr double booster = 1500, other = 100; // a minute, a ticket
    double sum = 0;
    for (int id = 0; id < int(all.size()); id++) {
        const bool small = id == item::coins || id == item::candy || id >= item::count; // or a second
        sum += all[size_t(id)] * (small ? 1 : id < item::lightningTime ? booster : other);
    }
    return sum;
}

class AnyEnd {
public:
    AnyEnd(Script& s, Device& d) : script(s), device(d), chance(d.chance) {}

    void play(FeatureId id, const Feature& event, int times) {
        constexpr int longVisit = 300, shortVisit = 20, most = 100;
        const bool merge = id == FeatureId::merge;
        // Nobody can order a home's pack again before its free ones are taken.
        const bool sells = !event.sales.empty() && id != FeatureId::pandaHome && id != FeatureId::decorateHome;
        const int lasts = merge ? 60 * day : day;
        const OtherPhone phone(device, false);
        Moment moment{features::name(id), merge, 0, 0, {}};
        run("only farm");
        for (const char* value : {"card_level 60", "daily_time_day 73"}) run(std::string("store ") + value);
        run("start");
        run("levels 3");
        run("kill");
        const auto others = stored();
        run(std::string("only ") + moment.event);
        run("start");
        if (!merge) run(format("event %s %d", moment.event, lasts));
        moment.end = device.clock() + lasts;
        while (times--) {
            run(format("hold %d", 1 + below(most)));
            run(format("stay %s %d", moment.event, below(longVisit)));
            run("kill");
            moment.seconds = 0.1 * below(10 * shortVisit);
            moment.stored = below(3) ? lateNumber(others) : "";
            moment.product = 0;
            if (sells && below(2)) {
                const Sale& sale = any(event.sales);
                moment.product = any(sale.products).number;
                moment.pass = bool(sale.brings);
            }
            compare(moment);
            run("start");
        }
        run("kill");
    }

private:
    std::string run(const std::string& line) { return script.run(line); }
    int below(int end) { return int(chance() % unsigned(end)); }
    template <class Thing>
    const Thing& any(const std::vector<Thing>& all) {
        return all[size_t(below(int(all.size())))];
    }

    std::map<std::string, std::string> stored() {
        std::map<std::string, std::string> all;
        std::istringstream lines(run("print"));
        for (std::string key, is, value; lines >> key >> is && std::getline(lines >> std::ws, value);) all[key] = value;
        return all;
    }

    /// One of the event's numbers, as late in a run: what it may be at most, the game knows itself.
    std::string lateNumber(const std::map<std::string, std::string>& others) {
        constexpr const char* noneOfIts[] = {"activities_config", "booster_count", "item_bought",
                                             "ordered",           "paid_item",     "treasure_wheel_bought"};
        const auto isIts = [&](const std::string& key) {
            const auto begins = [&](const char* with) { return key.starts_with(with); };
            return begins("merge") || (!others.contains(key) && std::ranges::none_of(noneOfIts, begins));
        };
        std::vector<std::string> its;
        for (const auto& [key, value] : stored())
            if (isIts(key) && value.find('.') == value.npos) its.push_back(key + " " + value); // a time is none
        if (its.empty()) return {};
        std::string line = any(its);
        std::vector<size_t> numbers;
        for (size_t at = line.find(' '); at < line.size(); at++)
            if (isdigit(line[at]) && !isdigit(line[at - 1])) numbers.push_back(at);
        if (numbers.empty()) return {};
        const size_t at = any(numbers), end = std::min(line.find_first_not_of("0123456789", at), line.size());
        return line.replace(at, end - at, std::to_string(below(2) ? 1'000'000 : below(30)));
    }

    /// One who has less may have had bad luck: then all of them try again. A wheel that pays 12 or 100 still misleads
    /// one time in ten after 10 tries, and hardly ever after 40.
    void compare(const Moment& moment) {
        constexpr int tries = 40, little = 1100; // as much comes with a lesson at home
        std::array<Owned, endings> all;
        int played = 0;
        const auto hasLess = [&](Ending which) {
            const double most = std::max(worth(all[inTime]), worth(all[away]));
            return worth(all[which]) < most - most / 10 - little * played;
        };
        while (played < tries) {
            played++;
            for (int i = 0; i < endings; i++) end(moment, Ending(i), played, all[size_t(i)]);
            if (!hasLess(looksOn) && !hasLess(away) && !hasLess(inLevel)) return;
        }
        std::string table;
        for (size_t id = 0; id < all[0].size(); id++) {
            const auto is = [&](int which) { return all[size_t(which)][id]; };
            if (is(inTime) != is(looksOn) || is(inTime) != is(away) || is(inTime) != is(inLevel))
                table +=
                    format("item %-3d %10d %10d %10d %10d\n", int(id), is(inTime), is(looksOn), is(away), is(inLevel));
        }
        throw Mistake(
            format("%s ends %.1f s after the player has come, with '%s'; bought: %d. So much do %d of them have "
                   "who take all in time, look on, are away, and play a level:\n%s",
                   moment.event, moment.seconds, moment.stored.c_str(), moment.product, tries, table.c_str()));
    }

    /// Adds what the player owns when the next run has begun, and what they find there.
    void end(const Moment& moment, Ending how, int luck, Owned& owned) {
        const OtherPhone phone(device, true);
        const std::string stay = std::string("stay ") + moment.event;
        const auto comeBack = [&](double when) {
            run("kill");
            device.clock() = when;
            run("start");
            run("wait 5");
        };
        const auto haveNothing = [&] {
            run("hold 0");
            run("wait 0.1");
        };
        // The same for all, but never twice: a wheel that stops at the same field again pays more there.
        const auto chanceOf = [&](int part) { run(format("chance %d", 3 * luck + part)); };
        int ordered = moment.product;
        const auto pay = [&] {
            if (!ordered) return;
            chanceOf(1); // it may be a lot
            run(format("shell restores %d", std::exchange(ordered, 0)));
            run("wait 3");
        };
        if (!moment.stored.empty()) run("store " + moment.stored);
        run("start");
        run(format("%s %.1f", stay.c_str(), moment.seconds));
        run("wait 2"); // what they have just paid for comes
        haveNothing();
        device.chance += uint32_t(luck);
        chanceOf(0);
        if (how == inTime) run(stay + " 60 takes");
        if (how == inTime || moment.pass) pay();
        if (how == inLevel) run("level 60");
        if (how == inLevel) run("wait 0.1");
        if (how != away) {
            device.clock() = moment.end + hour;
            pay();
            run(how == inLevel ? "home" : stay + " 30 looks");
            run("wait 5");
        }
        comeBack(moment.end + 2 * hour);
        if (how == away) {
            run("wait 15"); // home asks once a second what there is
            if (run("nodes").find("ImmutabilityRewardPraiseItems") != std::string::npos)
                throw Mistake(format("%s has ended, with '%s', and what it brings comes again and again", moment.event,
                                     moment.stored.c_str()));
        }
        pay();
        moment.merge ? comeBack(moment.end + 2 * day) : void(run(std::string("event ") + moment.event));
        add(owned, run("owned"));
        haveNothing();
        chanceOf(2);              // whatever waits there
        run(stay + " 120 takes"); // nobody hurries
        add(owned, run("owned"));
        run("kill");
    }

    Script& script;
    Device& device;
    std::mt19937 chance;
};

} // namespace

void endAtAnyMoment(Script& script, Device& device, int times, const std::string& only) {
    script.run("kill");
    bool played = false;
    for (const auto& [id, event] : featureTable()) {
        const bool ends = event->run.type != EActivitiesType::none || id == FeatureId::merge;
        if (!ends || (!only.empty() && only != features::name(id))) continue;
        AnyEnd(script, device).play(id, *event, times);
        played = true;
    }
    if (!played) throw Mistake("no timed event is called " + only);
}
