#include "events/RewardShow.h"

#include <algorithm>
#include <utility>

#include "Young/Sound.h"
#include "engine/layout/Figure.h"
#include "events/PurchaseThanks.h"
#include "events/RewardPopup.h"
#include "events/RewardRow.h"
#include "made/names/events.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "player/ItemService.h"
#include "player/Rewards.h"

using namespace engine;

namespace {

// ---- Out of a chest

struct Chest {
    const char* name;
    int layout;
    std::vector<Seconds> hops; // before it opens
};
const Chest chests[] = {
    {"LayerReadonlyReward1", res::one_reward, {0.5f}},
    {"SpaceChestReward2", res::two_rewards, {0.5f, 0.967f, 1.583f}},
    {"LayerGhostReward3", res::three_rewards, {0.5f, 0.967f, 1.583f}},
};

class RewardChest : public RewardPopup {
public:
    using Popup::init;
    bool init(const Chest& kind, std::vector<Item> won, RewardShow how) {
        const Seconds lands = 0.45f, hopped = 2.0833f;
        const Seconds closed = how.known ? lands : hopped;
        const PopupStyle style{.sound = how.sound};
        if (!RewardPopup::init(PartName(kind.layout), std::move(won), std::move(how), style)) return false;
        for (size_t i = 0; i < goods.size(); i++) {
            tiles.push_back(find(panel, series(res::part, int(i) + 1)));
            setReward(tiles[i], goods[i]);
        }
        chest = find<Figure>(panel, res::reward_chest);
        chest->play("hops", false);
        for (const Seconds hop : kind.hops) after(hop, [] { playSoundHelp("quillmoor_can_grandma"); });
        tell(closed, [this] { opens(); });
        return true;
    }

private:
    void opens() {
        chest->play("opens", false);
        tell(0.2667f, [this] { shine(); });
    }
    void shine() {
        playSoundHelp(sounds::rewards);
        timeline->play("shows");
        tell(2, [this] { fly(); });
    }
    std::shared_ptr<Figure> chest;
};

// ---- On a board

struct Board {
    size_t most; // tiles
    const char* list;
    int columns;
};
constexpr Board boards[] = {
    {3, "events/short_reward_list.csb", 3},
    {6, "events/reward_list.csb", 6},
    {size_t(-1), "events/long_reward_list.csb", 6},
};

const Board& boardFor(size_t count) {
    return *std::ranges::find_if(boards, [=](const Board& board) { return count <= board.most; });
}

class ImmutabilityRewardPraiseItems : public RewardPopup {
public:
    using Popup::init;
    bool init(std::vector<Item> won, const RewardShow& how) {
        constexpr Seconds seen = 1, flight = 1, apart = 0.1f;
        const Board& board = boardFor(won.size());
        if (!RewardPopup::init(board.list, std::move(won), how, {.sound = "quillmoor_adu_archive"})) return false;
        title(how.title ? how.title : txt::hooray);
        const auto holder = find(panel, res::holder);
        const int columns = std::max(board.columns, (int(goods.size()) + 1) / 2);
        tiles = addRewards(holder, goods, columns);
        holder->setScale(float(board.columns) / float(columns));
        tell(seen, [this] { fly(flight, apart); });
        return true;
    }
};

/// Leaves those that have a picture; without any, it is over.
bool canShow(std::vector<Item>& goods, const RewardShow& how) {
    std::erase_if(goods, [](const Item& item) {
        return item.count < 1 || !ItemService::getNode(item.item, item.count, 0, false);
    });
    if (goods.empty() && how.then) how.then();
    return !goods.empty();
}

} // namespace

void showRewards(Node& over, std::vector<Item> goods, RewardShow how) {
    if (!canShow(goods, how)) return;
    if (goods.size() > std::size(chests)) return showRewardList(over, std::move(goods), std::move(how));
    const Chest& kind = chests[goods.size() - 1];
    over.add(create<RewardChest>(kind, std::move(goods), how), how.z, kind.name);
}

void showRewardList(Node& over, std::vector<Item> goods, RewardShow how) {
    if (!canShow(goods, how)) return;
    over.add(create<ImmutabilityRewardPraiseItems>(addedUp(goods), how), how.z, "ImmutabilityRewardPraiseItems");
}

void showRewardRow(Node& over, std::vector<Item> goods, Point from) {
    if (canShow(goods, {})) over.add(create<LayerQuestTraveling>(std::move(goods), from), 0, "LayerQuestTraveling");
}

void showTaken(Node& over, std::vector<Item> goods, Point from, Seconds flight, Seconds seen) {
    over.add(create<LayerQuestTraveling>(std::move(goods), from, flight, seen), 0, "LayerTaken");
}

bool showWhatCame(Node& over, RewardShow how) {
    const auto [from, goods] = takeWhatCame();
    how.title = from;
    if (!goods.empty()) showRewardList(over, goods, std::move(how));
    return !goods.empty();
}

namespace {
void thank(Node& scene, std::vector<Item> goods, RewardShow how, Words title) {
    constexpr int inFront = 10;
    if (!canShow(goods, how)) return;
    scene.add(create<TraceStoreCoinsManComplete>(std::move(goods), how, title), inFront, "PurchaseComplete");
}
} // namespace

void showPurchase(Node& scene, const Product& product) {
    showPurchase(scene, product, {});
}

void showPurchase(Node& scene, const Product& product, std::function<void()> then, Words bought) {
    thank(scene, product.goods, {.then = std::move(then)}, bought ? bought : txt::thank_you);
}

void showLatePurchase(Node& scene, const Product& product) {
    thank(scene, product.goods, {}, txt::for_next_time);
}
