/*
 * Keeps a second account of coins, items, lives and the level, and throws a Mistake when the store
 * differs from it. Happenings at the card table are entered at once. Other deals are announced by
 * expect, hope, watch or drawLot, and entered when compare finds them in the store. What is left
 * after that must be lives that have come back, or it is an error. After a comparison that holds,
 * kept takes over the numbers, from which open starts again.
 */
#include "Books.h"

#include <algorithm>
#include <functional>

#include "Commands.h"
#include "cards/LevelData.h"
#include "cards/table/CardTableLayer.h"
#include "engine/core/Log.h"
#include "farm/model/FarmBusiness.h"
#include "home/quest/SuitQuest.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "shell/Feature.h"

using engine::format;

namespace {

// In the order of the indices in Belongings: the items by their id up to the refills, then lives
// and level, which are no items.
constexpr const char* names[Books::entries] = {
    "jokers",    "five cards", "undos",           "lightnings", "wands",   "dice",  "two jokers", "lightning time",
    "wand time", "dice time",  "two jokers time", "coins",      "refills", "lives", "level"};

Books::Belongings stored() {
    Books::Belongings all;
    for (int id = 0; id <= item::lifeRefill; id++) all[size_t(id)] = ItemService::AlgorithmCount(GameItem(id));
    all[Books::lives] = Lives::getLivesShape();
    all[Books::level] = LevelData::level();
    return all;
}

/// A monthly bonus adds so many percent.
float more(GameItem bonus) {
    // A count of 50 gives 1.5, and without the bonus it is 1.
    return float(ItemService::AlgorithmCount(bonus)) / 100.f + 1.f;
}

int levelReward(int level) {
    // The division drops its remainder, so the reward grows by 10 at each 95th level. Level 200
    // pays 100 + 2 * 10 = 120, and 180 with a bonus of 50 percent.
    return int(float(100 + level / 95 * 10) * more(item::moreCoins));
}

std::string describe(const Books::Changes& changes) {
    std::string text;
    for (const auto& [what, by] : changes) text += format(" %+d %s", by, names[what]);
    return text;
}

} // namespace

void Books::open() {
    if (!kept->open) {
        *kept = {true, stored(), 0, 0, 0, 0, {}, {}};
        for (const Extra extra : extras()) extra(*this, false); // what came before the books began
    }
    // A later opening starts from the last numbers that were right, not from the store, so a
    // change made in between shows in the comparison below.
    books = kept->owned;
    table.reset();
    expected.clear();
    ears = engine::create<engine::Node>();
    ears->on("show_lose", [this] { lose(); });
    ears->on(FarmRowProgram::levelUp, [this] {
        // The level has risen already when this is heard; the reward belongs to the one before.
        enter({"a farm level", {{item::coins, farm::rewardForLeaving(FarmRowProgram::level() - 1).coins}}});
    });
    compare();
}

// ---- What happens

void Books::listen() {
    LayerCardTable* const now = LayerCardTable::getInstance();
    // Subscribes once for each table. The pointer is weak, so the books don't keep a closed table
    // alive.
    if (!now || now == table.lock().get()) return;
    table = now->weak_from_this();
    lifeTaken = false;
    now->tell(ears, [this, now](const Happening& h) { hear(h, now->rules()); });
}

void Books::hear(const Happening& h, const CardTable& rules) {
    switch (h.what) {
        case What::starts:
            // The same table may start another level, which can cost a life again.
            lifeTaken = false;
            break;
        case What::comboCoins:
            return enter({"a card", {{item::coins, h.number}}});
        case What::coinBag:
            return enter({"a bag of coins", {{item::coins, h.number}}});
        case What::streakPays:
            if (rules.streak.reward() == StreakRow::Reward::coins)
                enter({"a full row", {{item::coins, StreakRow::coins * h.number}}});
            break;
        case What::wins:
            return win(h.number, rules);
        default:
            break;
    }
}

void Books::win(int coinsOfStock, const CardTable& rules) {
    // Worked out before the entry below raises the level in the books, as the reward is that of
    // the level just won.
    const int reward = levelReward(books[level]);
    kept->won++;
    enter({"a won level", {{item::coins, coinsOfStock + reward}, {level, books[level] < LevelData::last}}});
    const bool stillTwice = coinsTwice && ItemService::isCoke(item::levelCoinTime); // else it ends with this frame
    if (stillTwice) enter({"its coins once more", {{item::coins, rules.streakCoinsCount + reward}}});
    enterQuest();
    for (const Extra extra : extras()) enter({"the win's prize", extra(*this, true)});
}

std::vector<Books::Extra>& Books::extras() {
    static std::vector<Extra> all;
    return all;
}

/// Which prizes it draws is its own affair, but not how many.
void Books::enterQuest() {
    // Each new prize needs at least 50 points: 120 points allow two, and a third throws.
    constexpr int cheapest = 50;
    const int points = questBefore + features::collected[size_t(FeatureId::quest)];
    const auto& prizes = SuitQuest::news().prizes;
    // Prizes up to here were there at the last comparison. The list may have become shorter since,
    // hence the min.
    const size_t before = std::min(questPrizes, prizes.size());
    if (int(prizes.size() - before) * cheapest > points)
        throw Mistake(format("the quest pays %d prizes for %d points", int(prizes.size() - before), points));
    for (size_t i = before; i < prizes.size(); i++) {
        const auto [what, count] = prizes[i];
        const bool counted = what <= item::twoJokers || what == item::coins; // others are times
        if (counted) enter({"the quest", {{what, count}}});
    }
}

void Books::lose() {
    const auto* played = dynamic_cast<LayerCardTable*>(table.lock().get());
    // lifeTaken keeps a second show_lose in the same level from costing another life.
    if (lifeTaken || !played || played->rules().outcome() == Outcome::won) return; // won while the player gave up
    lifeTaken = true;
    kept->lost++;
    if (!Lives::isVeryLive()) expect("a lost level", {{lives, -1}});
}

void Books::expect(const std::string& deal, const Changes& changes) {
    device.note("books expect " + deal + ":" + describe(changes));
    expected.push_back({deal, changes});
}

void Books::watch(const std::vector<Item>& all) {
    std::vector<Item> goods; // the books know no tickets
    std::ranges::copy_if(all, std::back_inserter(goods), [](const Item& one) { return int(one.item) < int(lives); });
    // All are set to zero before any is added. Two prizes of 100 and 50 coins make 150 due, and
    // watching the same list again still makes 150.
    for (const Item& prize : goods) kept->due[size_t(prize.item)] = 0;
    for (const Item& prize : goods) kept->due[size_t(prize.item)] += prize.count;
}

void Books::drawLot(const Changes& atMost) {
    for (const auto& [what, most] : atMost) kept->lot[size_t(what)] = most;
}

void Books::hope(const std::string& deal, const Changes& atMost, int price) {
    Changes each; // once, or what comes would be entered as often
    for (const auto& [what, most] : atMost) {
        const auto same = std::ranges::find(each, what, &Change::what);
        if (same == each.end())
            each.push_back({what, most});
        else
            same->by += most;
    }
    device.note("books hope for " + deal + ", at most" + describe(each));
    expected.push_back({deal, std::move(each), true, price});
}

void Books::gets(const Item& reward, Changes& changes) const {
    const auto& [what, count] = reward;
    if (what <= item::twoJokers || what == item::coins || what == item::lifeRefill) changes.push_back({what, count});
    // Free minutes fill up the lives, so the change is what is missing; with full lives there is
    // none.
    const int missing = Lives::most - owned()[lives];
    if (what == item::livesTime && missing) changes.push_back({lives, missing});
}

void Books::settle() const {
    if (expected.empty()) return;
    const Deal& first = expected.front();
    throw Mistake("the books still wait for " + first.name + ":" + describe(first.changes));
}

// ---- What the store says

void Books::enter(const Deal& deal) {
    if (deal.changes.empty()) return;
    device.note("books: " + deal.name + describe(deal.changes));
    for (const auto& [what, by] : deal.changes) books[size_t(what)] += by;
}

void Books::enterIfDone(const Belongings& now) {
    // A small deal may look like a part of a larger one, and any of them like luck.
    std::ranges::stable_sort(expected, std::greater(),
                             [](const Deal& deal) { return std::pair(!deal.atMost, deal.changes.size()); });
    std::erase_if(expected, [&](const Deal& deal) {
        if (deal.atMost) return enterLuck(deal, now);
        // A deal is done when the store has moved at least as far as each of its changes. It is
        // entered at once, so the next is measured against new books: of two deals over 100 coins,
        // 100 more in the store settle one.
        const bool done = std::ranges::all_of(deal.changes, [&](const Change& change) {
            const int missing = now[size_t(change.what)] - books[size_t(change.what)];
            return change.by < 0 ? missing <= change.by : missing >= change.by;
        });
        if (done) enter(deal);
        return done;
    });
}

bool Books::enterLuck(const Deal& deal, const Belongings& now) {
    Deal came{deal.name, {}};
    for (const auto& [what, most] : deal.changes) {
        const int by = now[size_t(what)] - books[size_t(what)], paid = what == item::coins ? deal.price : 0;
        // The price is added back before the limit is checked. With a price of 50 and at most 200
        // coins, 100 more in the store mean that 150 came. An unchanged store leaves the hope
        // open.
        if (by + paid < 0 || by + paid > most) return false;
        if (by) came.changes.push_back({what, by});
    }
    if (!came.changes.empty()) enter(came);
    return !came.changes.empty();
}

void Books::enterDue(const Belongings& now) {
    for (size_t what = 0; what < entries; what++)
        if (int& due = kept->due[what]; due > 0 && now[what] - books[what] == due)
            enter({"a purchase or a video", {{int(what), std::exchange(due, 0)}}});
    // One gain within its limit uses up the whole lot, so the other limits can't explain a second
    // one.
    for (size_t what = 0; what < entries; what++) {
        const int by = now[what] - books[what];
        if (by < 1 || by > kept->lot[what]) continue;
        enter({"a lot", {{int(what), by}}});
        kept->lot = {};
    }
}

/// One comes back each half an hour, as long as one is missing; and all with free minutes, which begin anew when the
/// player hears of them later than they have won them.
void Books::enterReturnedLives(int now) {
    constexpr float halfAnHour = 1800;
    const int back = now - books[lives];
    if (back < 1) return;
    if (now == Lives::most && Lives::getNeitherIceEndTime() != kept->freeUntil)
        return enter({"free minutes", {{lives, back}}});
    // With a bonus of 50 percent a life takes 1200 s, so two need 2400 s since lifeCounts. If they
    // come sooner nothing is entered, and compare throws.
    const int period = int(halfAnHour / more(item::fasterLives));
    if (device.clock() - kept->lifeCounts < back * period) return;
    enter({"time", {{lives, back}}});
    kept->lifeCounts = device.clock();
}

void Books::compare() {
    for (const Extra extra : extras()) enter({"what came by itself", extra(*this, false)});
    kept->lifeCounts = std::min(kept->lifeCounts, device.clock()); // it may have been put back
    const Belongings now = stored();
    // The most exact explanation goes first, and each later one gets only the difference that
    // remains.
    if (now != books) enterIfDone(now);
    if (now != books) enterDue(now);
    if (now != books) enterReturnedLives(now[lives]);
    if (now != books) {
        Changes wrong;
        for (int what = 0; what < entries; what++)
            if (const int by = now[size_t(what)] - books[size_t(what)]) wrong.push_back({what, by});
        throw Mistake("the store and the books differ:" + describe(wrong));
    }
    // The first life to go missing starts the clock. This needs the old count, so it stands before
    // owned is replaced.
    if (kept->owned[lives] == Lives::most && now[lives] < Lives::most) kept->lifeCounts = device.clock();
    kept->owned = books;
    kept->freeUntil = Lives::getNeitherIceEndTime();
    // Kept for the next win, which needs to know what was so before it.
    coinsTwice = ItemService::isCoke(item::levelCoinTime);
    questPrizes = SuitQuest::news().prizes.size();
    questBefore = SuitQuest::progress().points;
    bought.compare();
    listen();
}
