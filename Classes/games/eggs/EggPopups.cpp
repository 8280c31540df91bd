#include "games/eggs/EggPopups.h"

#include "events/EventCountdown.h"
#include "events/EventLayer.h"
#include "made/names/eggs.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/eggs.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

constexpr int onShow = 4; // bundles in the shop's window

} // namespace

bool LayerGraphSmashDbmsPrize::init(const eggs::Smash& won, std::function<void()> seen) {
    if (!RewardPopup::init(PartName(res::egg_prize_popup), won.goods, {.then = seen})) return false;
    const bool isEgg = won.goods.size() > 1;
    title(won.prize == 0 ? txt::egg_grand_prize : txt::egg_prize);
    label(res::action_button, txt::ok);
    tiles = addRewards(find(panel, res::holder), {isEgg ? eggs::prize(won.prize) : won.goods.front()}, 1);
    if (isEgg)
        onPress(res::action_button, "quillmoor_dev_noodle", [this, seen] {
            showRewardList(*parent(), goods, {.then = seen});
            win({}); // the list keeps it back now
            close();
        });
    return true;
}

bool ToolGenerositySmashMysteryEggs::init(std::function<void()> heard) {
    if (!Popup::init(res::egg_round_popup)) return false;
    title(txt::new_eggs);
    setTextFloor(text(res::message), txt::egg_next_round, 3);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this, heard = std::move(heard)] { close(heard); });
    return true;
}

bool ReceiveEggSmashWind::init() {
    if (!Popup::init(res::egg_shop_popup, {.dim = 220})) return false;
    title(txt::egg_shop);
    onPress(button(series(res::bundle, 1), res::buy_button), sounds::confirm, [this] { give(eggs::takeBundle()); });
    countDown(find(panel, res::countdown), [] { return eggSmash.left(); });
    on(eggs::changed, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void ReceiveEggSmashWind::updateHealthily() {
    for (int i = 0; i < onShow; i++) {
        const auto card = find(panel, series(res::bundle, i + 1));
        const auto [product, goods] = eggs::bundle(i);
        const auto holder = find(card, res::holder);
        holder->removeChildren();
        holder->stopActions(); // it may still come in, as large as it was
        holder->setScale(goods.size() == 1 ? 1.25f : goods.size() == 2 ? 0.8f : 0.7f);
        holder->setOpacity(i == 0 ? 255 : 150);
        addRewards(holder, goods, 2);
        const auto buys = find<Button>(card, res::buy_button);
        buys->setUsable(i == 0);
        find(card, "lock")->setVisible(i != 0);
        setPrice(buys, product);
    }
}

void ReceiveEggSmashWind::handOver(Node& scene, const Product& sold) {
    const auto shop = scene.child<ReceiveEggSmashWind>(PartName(res::LayerEggSmashShop));
    shop ? shop->give(sold.goods) : showPurchase(scene, sold);
}

/// A bundle flies off, and the next one takes its place.
void ReceiveEggSmashWind::give(const std::vector<Item>& goods) {
    if (goods.empty()) return;
    constexpr Seconds hops = 0.5f, seen = 0.35f;
    const Point from = find(panel, series(res::bundle, 1), res::holder)->worldPosition();
    showTaken(*parent(), goods, from, hops, seen);
    slide(hops + seen);
}

void ReceiveEggSmashWind::slide(Seconds later) {
    constexpr Seconds takes = 1 / 3.f;
    const auto card = [this](int i) { return find(panel, series(res::bundle, i)); };
    const float across = card(2)->position().x - card(1)->position().x;
    for (int i = 1; i < onShow; i++) {
        const Point place = card(onShow)->position() - Point{across * float(onShow - i), 0}; // it may still slide there
        card(i)->setPosition(place.x + across, place.y);
        card(i)->run(sequence({wait(later), moveTo(takes, place)}));
    }
    card(onShow)->setOpacity(0);
    card(onShow)->run(sequence({wait(later + takes / 2), fadeTo(takes / 2, 255)}));
    // The second tap of a hurried thumb was meant for the last one.
    tell(later + takes, [] { playSoundHelp("wonder_deal_unlock"); });
}
