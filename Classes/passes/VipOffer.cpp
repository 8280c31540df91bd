#include "passes/VipOffer.h"

#include <map>

#include "events/EventCountdown.h"
#include "events/EventLayer.h"
#include "made/names/parts.h"
#include "made/names/passes.h"
#include "made/names/shell.h"
#include "made/texts/features/adventure_pass.h"
#include "made/texts/general.h"
#include "made/texts/steps.h"
#include "passes/PaidPass.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

std::vector<Item> rewardsOf(const PassSteps& steps, int end) {
    std::vector<Item> all;
    for (int step = 0; step < end; step++) addTo(all, steps.reward(step, true));
    return all;
}

class VipThanks : public Popup {
public:
    using Popup::init;
    bool init(const PassSteps& steps) {
        if (!Popup::init(res::vip_bought)) return false;
        title(txt::hooray);
        const bool alsoNext = steps.secondsLeft && paidPass::holdsForNext(steps.secondsLeft());
        setTextFloor(text(res::message), alsoNext ? txt::also_next : txt::vip_open, 2);
        label(res::action_button, txt::ok);
        onPress(res::action_button, [this] { close(); });
        return true;
    }
};

} // namespace

void orderVip(const PassSteps& steps) {
    order({steps.product(), rewardsOf(steps, steps.reached()), steps.season()});
}

std::vector<Item> lateForVip(const PassSteps& steps, const Product& paid) {
    const bool late = paid.note && paid.note != steps.season();
    if (late && !paid.goods.empty()) return paid.goods;
    return steps.isVip() ? rewardsOf(steps, steps.count) : std::vector<Item>();
}

void thankVip(Node& scene, const PassSteps& steps) {
    constexpr int inFront = 10;
    openPopup<VipThanks>(scene, inFront, "LayerVipBought", steps);
}

void showAlsoNext(const NodePtr& offer, bool holdsForNext) {
    const auto note = find<Text>(offer, res::also_next);
    note->setVisible(holdsForNext);
    setTextFloor(note, txt::also_next, 2);
}

void showValidity(const NodePtr& offer, int (*secondsLeft)()) {
    const bool alsoNext = paidPass::holdsForNext(secondsLeft());
    showAlsoNext(offer, alsoNext);
    for (const int part : {res::note, res::countdown}) find(offer, part)->setVisible(!alsoNext);
    setTextFloor(find<Text>(offer, res::note), txt::adventure_pass::ends_in);
    countDown(find(offer, res::countdown), secondsLeft);
}

bool VipOffer::init(const PassSteps& its) {
    steps = &its;
    if (!Popup::init("level/must_quick.csb")) return false;
    title(txt::vip_rewards);
    fill(res::rewards_now, txt::vip_now, 0, steps->reached());
    fill(res::rewards_later, txt::vip_later, steps->reached(), steps->count);
    if (steps->secondsLeft) showValidity(panel, steps->secondsLeft);
    setPrice(button(res::buy_button), steps->product());
    onPress(res::buy_button, sounds::confirm, [this] { orderVip(*steps); });
    return true;
}

void VipOffer::fill(int list, Words itsTitle, int firstStep, int endStep) {
    const bool alone = endStep - firstStep == steps->count; // then the list has the whole board
    std::map<GameItem, int> kinds;
    for (int step = firstStep; step < endStep; step++) {
        const auto [item, count] = steps->reward(step, true);
        const bool all = item == item::allBonuses;
        for (int each = all ? item::moreCoins : item; each <= (all ? item::starChestCut : item); each++)
            kinds[GameItem(each)] += count;
    }
    const auto board = find(panel, list), words = find(board, res::label), purse = find(board, res::coins);
    if (alone) {
        constexpr float wide = 940, large = 1.05f;
        const float more = (wide - board->size().width) / 2;
        board->setSize({wide, board->size().height});
        board->setPosition(panel->size().width / 2, board->position().y);
        for (const auto& part : board->children()) part->setPosition(part->position() + Point{more, 0});
        find(board, res::holder)->setScale(large);
    }
    int coins = 0; // beside the title, unless they are all there is
    if (kinds.size() > 1) {
        coins = kinds[item::coins];
        kinds.erase(item::coins);
    }
    purse->setVisible(coins > 0);
    setAmount(purse, coins);
    if (!coins) words->setPosition(board->size().width / 2, words->position().y);
    setTextFloor(find<Text>(words), itsTitle);
    std::vector<Item> goods;
    for (const auto& [item, count] : kinds) goods.push_back({item, count});
    const int columns = alone ? int(goods.size() + 1) / 2 : 4;
    const auto tiles = addRewards(find(board, res::holder), goods, columns);
    for (size_t i = 0; i < tiles.size(); i++) {
        if (goods[i].item < item::moreCoins || goods[i].item > item::starChestCut) continue;
        const auto touched = create<Button>();
        touched->setSize(tiles[i]->size());
        touched->setPosition(tiles[i]->size().width / 2, tiles[i]->size().height / 2);
        tiles[i]->add(touched);
        onPress(touched, [this, what = goods[i].item, tile = tiles[i].get()] { explain(what, *tile); });
    }
    board->setVisible(!goods.empty());
}

void VipOffer::explain(GameItem bonus, const Node& tile) {
    constexpr float above = 90;
    const auto tip = find(panel, res::reward_tip);
    setTextFloor(find<Text>(tip, "Text"), txt::more_coins_tip + bonus - item::moreCoins, 2);
    tip->setPosition(panel->ownPoint(tile.worldPosition()) + Point{0, above});
    popBubble(tip);
}
