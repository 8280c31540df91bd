#include "merge/screens/MergeOrdersScreen.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/ui/ScrollView.h"
#include "guide/Guide.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/guides.h"
#include "made/texts/merge_board.h"
#include "merge/rules/MergeBoard.h"
#include "merge/rules/MergeConfig.h"
#include "merge/screens/MergeShopScreens.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
using namespace merge;

namespace {

constexpr int most = 12, mostWants = 3;
constexpr Colour missing{255, 0, 0}, there{0, 65, 255};

constexpr GuideStep firstOrder{
    .text = txt::guide_merge_order, .textY = 600, .turn = 90, .hand = {190, 0}, .reach = anywhere};
constexpr GuideStep newOrders{
    .text = txt::guide_merge_orders, .textY = 600, .turn = 90, .hand = {190, 0}, .reach = anywhere};

} // namespace

const OrderList& MergeOrders::list() {
    return MergeConfig::season() == 1 ? townOrders : orders;
}

void MergeOrders::open(Node& over) {
    openPopup<MergeOrders>(over, 0, "LayerMergeOrder");
}

bool MergeOrders::init() {
    if (!MergeRoom::init(res::merge_orders, txt::merge_orders)) return false;
    const auto line = find<ScrollView>(panel, res::scroll);
    line->setSize({float(designWidth), line->size().height});
    for (int i = 0; i < most; i++)
        onPress(find<Button>(card(i), res::claim_button), nullptr, [this, i] { deliver(i); });
    setTextFloor(text(res::label), txt::merge_orders_in, 2);
    const auto renew = button(res::refresh_button);
    setTextFloor(find<Text>(renew, "Text"), txt::merge_orders_new);
    setAmount(find(renew, res::price), list().price);
    onPay(renew, [this] {
        if (CoinsService::count() < list().price) {
            MergeCoinStore::open(*parent()); // orders cost no rubies
            return false;
        }
        const bool paid = list().renew();
        updateHealthily();
        return paid;
    });
    updateHealthily();
    everySecond([this] {
        setTimeLeft(find(panel, res::countdown), list().secondsLeft());
        if (list().all() != shown) updateHealthily();
    });
    on(changed, [this] { updateHealthily(); });
    after(1 / 3.f, [this] { teach(); });
    return true;
}

NodePtr MergeOrders::card(int which) const {
    return find(find<ScrollView>(panel, res::scroll)->inner(), "line", engine::format("order%d", which));
}

void MergeOrders::updateHealthily() {
    shown = list().all();
    const int count = std::min(int(shown.size()), most);
    hang(count);
    for (int i = 0; i < most; i++) {
        card(i)->setVisible(i < count);
        if (i < count) show(card(i), shown[size_t(i)]);
    }
}

/// Few cards hang in the middle; more of them can be pulled along.
void MergeOrders::hang(int cards) {
    constexpr float apart = 294, edge = 20;
    const auto line = find<ScrollView>(panel, res::scroll);
    const Size window = line->size();
    const float width = std::max(window.width, apart * float(cards) + 2 * edge);
    if (line->inner()->size().width != width) line->setInnerSize({width, window.height});
    find(line->inner(), "line")->setPosition((width - apart * float(cards - 1)) / 2, window.height / 2);
}

void MergeOrders::show(const NodePtr& card, const Order& order) const {
    const bool ready = order.isReady();
    find(card, "lit")->setVisible(ready);
    constexpr float across = 128, tight = 82;
    const int wants = int(order.wants.size());
    for (int i = 0; i < mostWants; i++) {
        const auto place = find(card, engine::format("want%d", i));
        place->setVisible(i < wants);
        if (i >= wants) continue;
        const MergeItemData wanted = order.wants[size_t(i)];
        place->setPosition((float(i) - float(wants - 1) / 2) * (wants == mostWants ? tight : across),
                           place->position().y);
        place->setScale(wants == mostWants ? 0.8f : 1);
        const int held = merge::count(wanted);
        const auto thing = find<Sprite>(place, res::picture);
        thing->setPicture(picture(wanted));
        thing->setOpacity(held ? 255 : 150);
        const auto number = find<Text>(place, res::badge, "Text");
        number->setColour(held ? there : missing);
        setTextFloor(number, std::to_string(held));
    }
    setReward(find(card, res::prize), order.reward);
    const auto way = find<Button>(card, res::claim_button);
    setTextFloor(find<Text>(way, "Text"), ready ? txt::merge_collect : txt::merge_deliver);
    way->setBright(ready);
}

/// Who hasn't got it all goes back to the board for it.
void MergeOrders::deliver(int which) {
    if (which >= int(shown.size())) return;
    const Order order = shown[size_t(which)];
    if (Thumb::tooSoon()) return; // a thumb that has just delivered one finds the next one there
    playSoundHelp(order.isReady() ? sounds::confirm : sounds::click);
    if (!order.isReady()) return close();
    const bool stones = copiesUpTo(onBoard(order.reward.item));
    if (stones && freeCells() < order.reward.count) return hint(getStringById(txt::merge_board_full));
    if (!list().deliver(order)) return updateHealthily();
    Thumb::lookAnew();
    flyTo(*parent(), find(card(which), res::prize), order.reward, CoinsService::endPos);
}

void MergeOrders::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide || shown.empty() || isClosing()) return;
    const auto next = [this] { LayerGuide::instance->showGrantGuide(newOrders, {card(1)}, [] {}); };
    guide->tryShow(storedUnder("merge_order_guide"), 1, firstOrder, {card(1)}, next);
}
