#include "farm/screens/OrdersScreen.h"

#include "Young/Effects.h"
#include "Young/Places.h"
#include "farm/screens/FarmLessons.h"
#include "farm/screens/FarmLevelUpPopup.h"
#include "made/names/farm.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "made/texts/general.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

struct Customer {
    const char* picture;
    Colour paws;
};
constexpr Customer customers[farm::portraits] = {
    {"review/interacts/attr_item.png", {0x8d, 0x5a, 0x4a}},
    {"review/interacts/attr_quite.png", {0xff, 0x7a, 0x1f}},
    {"review/interacts/attr_corba.png", {0xb4, 0xb6, 0xba}},
    {"review/interacts/attr_destroy.png", {0xb9, 0xc6, 0xd0}},
    {"review/interacts/attr_inorder.png", {0xff, 0xc2, 0x1c}},
    {"review/interacts/attr_generosity.png", {0xff, 0xe6, 0xb8}},
    {"review/interacts/attr_tool.png", {0xff, 0xcf, 0xa6}},
    {"review/interacts/attr_canadian.png", {0xf0, 0xec, 0xe8}},
    {"review/interacts/attr_orange.png", {0xff, 0x9a, 0x1f}},
    {"review/interacts/attr_rough.png", {0xb4, 0xd6, 0x1c}},
    {"review/interacts/attr_bookkeeping.png", {0xb4, 0xb6, 0xba}},
    {"review/interacts/attr_broke.png", {0xff, 0xa2, 0x4c}},
    {"review/interacts/attr_surfing.png", {0xc0, 0x8a, 0x54}},
    {"review/interacts/attr_sidebyside.png", {0xff, 0xc2, 0x1c}},
    {"review/interacts/attr_age.png", {0x6a, 0x6a, 0x70}},
};

} // namespace

bool FarmMeetingOrders::init() {
    if (!FarmRoom::init(res::orders_board)) return false;
    setTextFloor(text(res::title_board, "Text"), txt::farm::orders);
    create<CoinsService>()->setRootWell(find(panel, res::coins), *this, true);
    for (int order = 0; order < farm::orders; order++) {
        Card& card = cards[size_t(order)];
        card.node = find(stage, series(res::order_card, order));
        card.content = find(card.node, res::group);
        card.moves = nodeRunActual(card.node, PartName(res::order_card_layout), 0, 0, false);
        const auto customer = find(stage, series(res::customer, order));
        card.customer = find<Sprite>(customer, res::mark);
        nodeRunActual(customer, PartName(res::customer_layout), 0, 110, true);
        for (const int name : {res::waiting_button, res::deliver_button})
            setTextFloor(find<Text>(card.content, name, "Text"), txt::farm::deliver);
        onPress(find<Button>(card.content, res::deliver_button), sounds::confirm, [this, order] { deliver(order); });
        onPress(find<Button>(card.content, res::refresh_button), sounds::confirm,
                [this, order] { askForAnother(order); });
    }
    updateHealthily();
    on(FarmRowProgram::stockChanged, [this] { updateHealthily(); });
    after(0.5f, [first = cards[0].content] {
        lessons::showTwo(lessons::itsWish, find(first, series(res::wanted, 0)), find(first, res::deliver_button));
    });
    return true;
}

void FarmMeetingOrders::updateHealthily() {
    for (int order = 0; order < farm::orders; order++)
        if (!cards[size_t(order)].leaving) show(order);
}

void FarmMeetingOrders::show(int order) {
    constexpr int apart = 116;
    const Card& card = cards[size_t(order)];
    const FarmOrder asks = FarmRowProgram::readCall(order);
    const bool ready = FarmRowProgram::canDeliver(order);
    const Customer& customer = customers[FarmRowProgram::portrait(order)];
    card.customer->setPicture(customer.picture);
    find(card.content, res::paws)->setColour(customer.paws);
    find(card.content, res::ready_mark)->setVisible(ready);
    find(card.content, res::deliver_button)->setVisible(ready);
    find(card.content, res::waiting_button)->setVisible(!ready);

    const int products = int(asks.wanted.size());
    const Point middle = find(card.content, series(res::wanted, 1))->position();
    for (int i = 0; i < farm::productsEach; i++) {
        const auto place = find(card.content, series(res::wanted, i));
        place->setVisible(i < products);
        if (i >= products) continue;
        place->setPosition(getCityPosByUneasyIndex({card.content->size().width / 2, middle.y}, i, products, apart));
        showWanted(place, asks.wanted[size_t(i)]);
    }
    const auto pays = find(card.content, res::holder);
    pays->removeChildren();
    addRewards(pays, asks.rewards, 3);
}

void FarmMeetingOrders::showWanted(const NodePtr& place, const FarmOrder::Wanted& wanted) {
    const int has = FarmRowProgram::barnItemTie(wanted.product);
    const bool enough = has >= wanted.count;
    const std::string words = outOf(has, wanted.count);
    find<Sprite>(place, res::good)->setPicture(farm::productTable[wanted.product].picture);
    for (const int name : {res::missing, res::enough}) {
        const auto plate = find(place, name);
        plate->setVisible((name == res::enough) == enough);
        setTextFloor(find<Text>(plate, "Text"), words);
    }
    find<Text>(place, res::missing, "Text")->setTextColour({0xd4, 0x21, 0x3c});
}

// ---- Steps

/// The exchange is done when the finger is up. Has the farm risen by it, that is told before the customer leaves.
void FarmMeetingOrders::deliver(int order) {
    constexpr Seconds lands = 0.8f;
    Card& card = cards[size_t(order)];
    if (card.leaving) return;
    const std::vector<NodePtr> tiles = find(card.content, res::holder)->children();
    card.leaving = true;
    const auto paid = FarmRowProgram::deliver(order);
    if (!paid) {
        card.leaving = false;
        return show(order);
    }
    find(card.content, res::deliver_button)->setVisible(false);
    for (size_t i = 0; i < paid->rewards.size() && i < tiles.size(); i++) flyToPurse(*this, tiles[i], paid->rewards[i]);
    after(lands, [this, leave = whileHere([this, order] { sayGoodbye(order); })] {
        if (!MelonFactoryLevelUp::openIfRisen(*parent(), leave)) leave();
    });
}

void FarmMeetingOrders::sayGoodbye(int order) {
    constexpr Seconds gone = 1;
    playSoundHelp("quillmoor_wed_idl");
    cards[size_t(order)].moves->play("delivered");
    after(gone, [this, order] {
        cards[size_t(order)].leaving = false;
        show(order);
        cards[size_t(order)].moves->play("renewed");
    });
}

void FarmMeetingOrders::askForAnother(int order) {
    if (cards[size_t(order)].leaving) return;
    openPopup<ConcreteLayerRefreshHistory>(*parent(), 0, "FarmLayerRefreshTips", order,
                                           whileHere([this, order] { orderDisturb(order); }));
}

void FarmMeetingOrders::orderDisturb(int order) {
    playSoundHelp("quillmoor_kna_station");
    updateHealthily();
    cards[size_t(order)].moves->play("renewed");
}

// ---- Another customer

bool ConcreteLayerRefreshHistory::init(int order, std::function<void()> replaced) {
    if (!Popup::init(res::refresh_order)) return false;
    setTextFloor(text(res::title_board, "Text"), txt::are_you_sure);
    setTextFloor(text(res::message), txt::farm::other_customer);
    setTextFloor(text(res::confirm_refresh, "Text"), txt::farm::new_order);
    setAmount(find(panel, res::confirm_refresh, res::price), farm::otherOrderPrice);
    onPress(res::confirm_refresh, sounds::confirm, [this, order, replaced = std::move(replaced)] {
        if (FarmRowProgram::replaceOrder(order)) close(replaced);
    });
    return true;
}
