#include "player/Rewards.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <map>
#include <numeric>
#include <ranges>
#include <span>

#include "Young/Places.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Canvas.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Text.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/jackpot.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "shell/Amounts.h"
#include "shell/Feature.h"
#include "shell/Find.h"
#include "shell/Panda.h"
#include "shell/Popup.h"
#include "shell/Purchases.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

void setAmount(const NodePtr& badge, int amount) {
    setTextFloor(find<Text>(badge, "Text"), TextTable::getWindowsString(amount));
}

void setTimeLeft(const NodePtr& badge, int seconds) {
    showTimeLeft(find<Text>(badge, "Text"), seconds);
}

void setWaiting(const NodePtr& badge, int count) {
    constexpr float sides = 20;
    badge->setVisible(count > 0);
    setAmount(badge, count);
    const auto number = find<Text>(badge, "Text");
    const float round = badge->size().height;
    badge->setSize({std::max(round, number->size().width * number->scale().x + sides), round});
    number->setPosition(badge->size().width / 2, number->position().y);
}

void setPrice(const NodePtr& button, int product) {
    const auto words = find<Text>(button, "Text");
    if (product)
        setTextFloor(words, priceOf(product));
    else
        setTextFloor(words, txt::free);
}

namespace {

/// The words on a tile's badge, which grows with them as far as its layout says.
void writeOn(const NodePtr& badge, const std::string& words) {
    constexpr float shadow = 24, ends = 22;
    const auto text = find<Text>(badge, "Text");
    setTextFloor(text, words);
    const auto widths = EulerianString(badge->customText, "*", false);
    if (widths.size() < 2) return;
    const int width =
        std::clamp(int(text->size().width + ends), std::atoi(widths[0].c_str()), std::atoi(widths[1].c_str()));
    badge->setSize({float(width) + shadow, badge->size().height});
    text->setPosition(badge->size().width / 2, text->position().y);
    text->customText = format("%d*36", width - int(ends));
    setTextFloor(text, words);
}

} // namespace

void setReward(const NodePtr& tile, Item reward) {
    constexpr float icon = 0.62f, below = -6;
    const auto holder = find(tile, res::holder);
    holder->removeChildren();
    if (const auto picture = ItemService::getNode(reward.item, reward.count, 0, false)) {
        find(picture, "Text")->setVisible(false);
        picture->setScale(icon);
        picture->setPosition(0, below);
        holder->add(picture);
    }
    const auto badge = find(tile, res::badge);
    const std::string amount = ItemService::amount(reward.item, reward.count);
    writeOn(badge, amount);
    badge->setVisible(!amount.empty());
}

void setPack(const NodePtr& window, const Product& pack) {
    setReward(find(window, res::amount), pack.goods.front());
    for (size_t extra = 1; extra < pack.goods.size(); extra++)
        setReward(find(window, series(res::part, int(extra))), pack.goods[extra]);
    setPrice(find(window, res::buy_button), pack.number);
}

namespace {
constexpr int across = 136, down = 142; // from tile to tile
}

std::vector<NodePtr> addRewards(const NodePtr& holder, const std::vector<Item>& rewards, int columns) {
    const int count = int(rewards.size()), rows = (count + columns - 1) / columns;
    std::vector<NodePtr> tiles;
    for (int i = 0; i < count; i++) {
        const int row = i / columns, inRow = std::min(count - row * columns, columns);
        const Point middle{0, (float(rows - 1) / 2 - float(row)) * down};
        const auto place = layout::load("shared/reward.csb");
        place->setPosition(getCityPosByUneasyIndex(middle, i % columns, inRow, across));
        holder->add(place);
        tiles.push_back(find(place, "tile"));
        setReward(tiles.back(), rewards[size_t(i)]);
    }
    return tiles;
}

namespace {

/// On its tile, and the room that its number needs there.
struct Prize {
    NodePtr place;
    float width;
};

Prize prizeOf(const Item& reward) {
    constexpr float ends = 46, least = 80;
    const auto place = layout::load("shared/prize.csb"), tile = find(place, "tile");
    setReward(tile, reward);
    const auto number = find<Text>(tile, res::badge, "Text");
    return {place, std::max(ends + number->size().width * number->scale().x, least)};
}

float widthOf(std::span<const Prize> row) {
    return std::accumulate(row.begin(), row.end(), 0.f, [](float sum, const Prize& each) { return sum + each.width; });
}

} // namespace

std::vector<NodePtr> fitRewards(const NodePtr& holder, const std::vector<Item>& rewards, Size room) {
    constexpr float high = 108, sumWide = 196, sumHigh = 60;
    const bool above = rewards.size() > 1 && isCoins(rewards.front().item) && room.height * 2 > room.width;
    std::vector<Prize> others;
    std::transform(rewards.begin() + above, rewards.end(), std::back_inserter(others), prizeOf);
    const auto rowFrom = [&](size_t first, size_t inRow) {
        return std::span(others).subspan(first, std::min(inRow, others.size() - first));
    };
    float scale = 0, height = 0;
    size_t columns = 1;
    for (const size_t rows : {1, 2}) {
        const size_t inRow = std::max<size_t>((others.size() + rows - 1) / rows, 1);
        float wide = above ? sumWide : 0;
        for (size_t i = 0; i < others.size(); i += inRow) wide = std::max(wide, widthOf(rowFrom(i, inRow)));
        const float tall = float(rows) * high + (above ? sumHigh : 0);
        const float fits = std::min({1.f, room.width / wide, room.height / tall});
        if (fits > scale) scale = fits, height = tall, columns = inRow;
    }
    holder->removeChildren();
    holder->setScale(scale);

    std::vector<NodePtr> prizes;
    const auto put = [&](const NodePtr& place, Point at) {
        place->setPosition(at);
        holder->add(place);
        prizes.push_back(place);
    };
    if (above) {
        const auto sum = layout::load("shared/coins.csb");
        setAmount(find(sum, "tile", res::badge), rewards.front().count);
        put(sum, {0, (height - sumHigh) / 2});
    }
    float y = (height - high) / 2 - (above ? sumHigh : 0);
    for (size_t i = 0; i < others.size(); i += columns, y -= high) {
        const auto row = rowFrom(i, columns);
        float x = -widthOf(row) / 2;
        for (const auto& [place, width] : row) {
            put(place, {x + width / 2, y});
            x += width;
        }
    }
    return prizes;
}

GameItem anyBooster() {
    return GameItem(chance::percent(20) ? chance::below(2) : item::undo + chance::below(5));
}

void addTo(std::vector<Item>& goods, Item more) {
    const auto same = std::ranges::find(goods, more.item, &Item::item);
    if (same == goods.end())
        goods.push_back(more);
    else
        same->count += more.count;
}

std::vector<Item> addedUp(const std::vector<Item>& goods) {
    std::vector<Item> kinds;
    for (const Item& one : goods) addTo(kinds, one);
    std::ranges::sort(kinds, {}, &Item::item);
    return kinds;
}

void credit(Item reward) {
    features::keepIfOver(reward);
    ItemService::CompileCount(reward.item, reward.count);
}

void creditPaid(Item reward) {
    features::countAsPaid(reward);
    ItemService::CompileCount(reward.item, reward.count);
}

namespace {

constexpr GameItem times[] = {item::lightningTime, item::wandTime,  item::diceTime,
                              item::twoJokersTime, item::livesTime, item::levelCoinTime};

/// Minutes that are held back lie here, and not in their time.
std::string asideOf(GameItem time) {
    return "time_aside" + std::to_string(time);
}

void layAside(GameItem time) {
    constexpr int longest = 1'000'000; // two years
    const StoredNumber aside(asideOf(time), 0, {0, longest});
    const int held = ShownLater::amount(asideOf(time));
    if (held == aside.get()) return;
    ItemService::CompileCount(time, aside.get() - held);
    aside.set(held);
}

/// One prize is often held twice for a moment, as it goes from hand to hand: only what is held after that counts.
class HeldTime : public ShownLater {
public:
    explicit HeldTime(Item its) : ShownLater(asideOf(its.item), its.count), time(its.item) { changes(); }
    ~HeldTime() { changes(); }

private:
    void changes() const {
        Stage::get().later([its = time] { layAside(its); });
    }
    const GameItem time;
};

} // namespace

void beginTimes() {
    std::ranges::for_each(times, layAside);
}

std::shared_ptr<ShownLater> holdBack(Item reward) {
    if (std::ranges::count(times, reward.item)) return std::make_shared<HeldTime>(reward);
    const auto* counted = features::countedBy(reward.item);
    const char* changed = isCoins(reward.item) ? CoinsService::changed : counted ? counted->changed() : nullptr;
    if (!changed) return nullptr;
    // It may go from hand to hand in this frame: the counter looks after that.
    Stage::get().later([changed] { events::post(changed); });
    return shownLater(changed, reward.count);
}

HeldGoods holdBack(const std::vector<Item>& goods) {
    HeldGoods held;
    for (const Item& one : goods) held.push_back(holdBack(one));
    return held;
}

namespace {
struct Waiting : Came {
    HeldGoods held; // beside their counters
};
/// It never ends: at the exit, what it holds back would miss them.
auto& waiting = *new std::deque<Waiting>;
std::vector<Item> everything;
} // namespace

void bringHome(Words from, const std::vector<Item>& goods) {
    constexpr size_t inARow = 2; // who was away for long sees all the rest together
    if (std::ranges::none_of(goods, [](const Item& one) { return one.count > 0; })) return;
    if (waiting.size() < inARow) waiting.push_back({{from, {}}, {}});
    Waiting& last = waiting.back();
    if (last.from != from) last.from = {};
    for (const Item& one : goods) {
        if (one.count < 1) continue;
        addTo(last.goods, one);
        last.held.push_back(holdBack(one));
        everything.push_back(one);
    }
    events::post(somethingCame);
}
const std::vector<Item>& allThatCame() {
    return everything;
}

Came takeWhatCame() {
    if (waiting.empty()) return {};
    const Came first = waiting.front();
    waiting.pop_front();
    return first;
}

namespace {

std::map<GameItem, std::vector<std::weak_ptr<Node>>>& places() {
    static std::map<GameItem, std::vector<std::weak_ptr<Node>>> all;
    return all;
}

} // namespace

void showsWhere(const NodePtr& node, GameItem item) {
    auto& known = places()[item];
    std::erase_if(known, [](const auto& old) { return old.expired(); });
    known.push_back(node);
}

void stopShining(Node& light, const NodePtr& node) {
    if (node && node->shown() && !Popup::hides(*node)) return light.remove();
    light.run(sequence({fadeOut(0.3f), removeSelf()}));
}

namespace {

/// The latest one is the nearest to what the player does.
NodePtr nodeFor(GameItem item) {
    for (const auto& known : places()[item] | std::views::reverse)
        if (const auto node = known.lock(); node && node->running() && node->shown()) return node;
    return nullptr;
}

/// What is darkened shines in front of that while something flies there, until the next popup comes with buttons of its
/// own.
void comeToLight(Node& over, GameItem item) {
    constexpr int z = 10;
    constexpr Seconds pops = 0.25f, stays = 1.5f;
    const NodePtr own = nodeFor(item);
    if (!own || !Popup::hides(*own)) return;
    const auto light = create<Echo>(own);
    light->setOpacity(0);
    light->run(sequence({fadeIn(pops), wait(stays), call([light = light.get(), node = std::weak_ptr(own)] {
                             stopShining(*light, node.lock());
                         })}));
    light->on(Popup::anotherOpens, [light = light.get()] {
        light->stopActions();
        light->run(sequence({fadeOut(0.1f), removeSelf()}));
    });
    over.add(light, z);
}

/// How long the next thing waits for the one before it.
Seconds turnToFly(Seconds apart) {
    constexpr Seconds longest = 3;
    static double next = 0;
    const double now = Stage::get().time(), turn = std::clamp(next, now, now + double(longest));
    next = turn + double(apart);
    return Seconds(turn - now);
}

} // namespace

Point placeOf(GameItem item) {
    const auto node = nodeFor(item);
    return node ? node->worldPosition() : CoinsService::endPos;
}

void flyToPurse(Node& over, const NodePtr& from, Item reward) {
    flyTo(over, from, reward, placeOf(reward.item));
}

Seconds flyTo(Node& over, const NodePtr& from, Item reward, Point place, Seconds apart) {
    constexpr float icon = 0.62f;
    const bool toPurse = place == CoinsService::endPos;
    if (toPurse)
        place = CoinsService::comeToLight(over);
    else if (place == placeOf(reward.item))
        comeToLight(over, reward.item);
    const Point begins = over.ownPoint(from->worldPosition()), ends = over.ownPoint(place);
    const Transform world = from->toWorld();
    const float size = icon * std::hypot(world.a, world.b);
    panda::cheers();
    const Seconds turn = turnToFly(apart);
    over.after(turn, [&over, toPurse, begins, ends, reward, size, held = holdBack(reward)]() mutable {
        if (toPurse) CoinsService::comeToLight(over); // it stays until the last one has landed
        held.reset();
        if (isCoins(reward.item))
            CoinsService::flyCoins(over, begins, ends, reward.count);
        else
            ItemService::showFlight(reward.item, over, begins, ends, reward.count, size, false, true);
    });
    return turn;
}
