#include "games/wheel/WishWheelScreen.h"

#include "Young/Effects.h"
#include "engine/graphics/Particles.h"
#include "events/RewardShow.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/wheel.h"
#include "made/texts/features/sales.h"
#include "made/texts/features/treasure_wheel.h"
#include "made/texts/general.h"
#include "made/texts/wheel.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/HomeVisit.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

/// The field of the percents that the pack has already.
int heldField() {
    return wheel::getRotationFishingClientReward() / PrizeWheel::apart;
}

/// Small, gone, and back: what it says changes while it is gone.
ActionPtr turnOver(std::function<void()> change) {
    return sequence(
        {scaleTo(0.2f, 1.1f), scaleTo(0.23333333f, 0), call(std::move(change)), scaleTo(0.3f, 1.1f), scaleTo(0.1f, 1)});
}

} // namespace

void BottomWishWheel::open(Node& home) {
    openPopup<BottomWishWheel>(home, 0, res::LayerWishWheel);
}

void BottomWishWheel::thank(Node& scene, const Product& pack) {
    showPurchase(scene, pack, [&scene] {
        if (wishWheel.running()) openPopup<LayerFractalWheelTranslateSpining>(scene, 0, "LayerWishWheelKeepSpining");
    });
}

bool BottomWishWheel::init() {
    if (!EventLayer::init(wishWheel, res::wish_wheel_board)) return false;
    makeRoomBesideWheel(panel);
    stand = find(panel, res::wheel_place, res::group);
    disc = prizeWheel(stand);
    disc->turnTo(heldField());
    plate = find(panel, res::wish_pack, res::extra_plate);
    setTextFloor(text(res::advice), txt::treasure_wheel::wheel_advice);
    const auto pack = find(panel, res::wish_pack);
    setTextFloor(find<Text>(pack, res::advice), txt::treasure_wheel::your_pack);
    setTextFloor(find<Text>(plate, res::label), txt::extra);
    const auto buys = find<Button>(pack, res::buy_button);
    setPrice(buys, wishWheel.sales[0].products[0].number);
    onPress(buys, sounds::confirm, wheel::buy);
    onPress(res::spin_button, nullptr, [this] { press(); });
    on(wheel::changed, [this] {
        updateHealthily();
        if (!isTelling()) disc->turnTo(heldField(), 1);
    });
    updateHealthily();
    return true;
}

void BottomWishWheel::updateHealthily() {
    showPack();
    showPrice();
}

void BottomWishWheel::showPack() {
    const int extra = wheel::LookupReward();
    setTextFloor(find<Text>(plate, res::extra), inPercent(extra));
    const auto goods = wheel::pack(extra);
    const auto pack = find(panel, res::wish_pack);
    setAmount(find(pack, res::coins), goods[0].count);
    for (int i = 1; i < int(goods.size()); i++) setReward(find(pack, series(res::part, i)), goods[size_t(i)]);
}

void BottomWishWheel::showPrice() {
    const int tickets = wheel::ticket();
    const bool enough = tickets >= wheel::price;
    showTickets();
    label(res::spin_button, enough ? txt::spin : txt::get_tickets);
    setTextFloor(find<Text>(button(res::spin_button), res::price, "Text"), outOf(tickets, wheel::price));
}

void BottomWishWheel::press() {
    if (const auto spun = wheel::spin()) return spin(*spun);
    playSoundHelp(sounds::confirm);
    HomeVisit::showEast(ELayers::playLevel); // there are tickets in levels
}

/// A tap brings the wheel to its end, and another one what follows.
void BottomWishWheel::spin(const wheel::Spin& won) {
    constexpr Seconds turns = 6;
    playSoundHelp("quillmoor_pop_baseball");
    showPrice();
    disc->spin(won.sector, turns, [this, won] { stop(won); });
    tell(turns);
}

void BottomWishWheel::stop(const wheel::Spin& won) {
    constexpr Seconds rests = 0.5f, flies = 1, changes = 0.85f;
    if (!won.raises) return tell(rests);
    find(stand, res::pointer)->run(rotateTo(0.5f, -90)); // to the pack
    after(rests, [this] { fly(); });
    after(rests + flies, [this] { raise(); });
    tell(rests + flies + changes);
}

/// From the pointer to the pack.
void BottomWishWheel::fly() {
    constexpr float high = 100;
    playSoundHelp(sounds::itemsFly);
    const auto spark = create<Particles>("cold/chil_neck.plist");
    add(spark);
    spark->setPosition(spark->positionFor(find(stand, res::pointer)->worldPosition()));
    spark->run(sequence({jumpTo(1, spark->positionFor(plate->worldPosition()), high), removeSelf()}));
}

void BottomWishWheel::raise() {
    constexpr int burst = 60;
    find(stand, res::pointer)->run(rotateTo(0.5f, 0));
    plate->run(turnOver([this] {
        showOneShotLayout(*plate, PartName(res::wish_wheel_more), {plate->size().width / 2, plate->size().height / 2},
                          burst, 0);
        showPack();
    }));
    find(panel, res::wish_pack)
        ->run(sequence({scaleTo(0.2f, 1.05f), scaleTo(0.23333333f, 1), scaleTo(0.3f, 1.03f), scaleTo(0.1f, 1)}));
}

bool LayerFractalWheelTranslateSpining::init() {
    if (!Popup::init(res::wish_wheel_again)) return false;
    title(txt::treasure_wheel::keep_spinning);
    setTextFloor(text(res::message), txt::sales::wheel_again, 3);
    return true;
}
