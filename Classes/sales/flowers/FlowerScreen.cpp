#include "sales/flowers/FlowerScreen.h"

#include "made/names/parts.h"
#include "made/names/sales.h"
#include "made/names/shell.h"
#include "made/texts/features/flower_sale.h"
#include "player/Rewards.h"
#include "sales/SaleStyle.h"
#include "sales/flowers/FlowerSale.h"
#include "shell/Texts.h"

using namespace engine;

void LayerFlowerXsl::open(Node& home) {
    openPopup<LayerFlowerXsl>(home, 0, res::LayerFlowerSale);
}

bool LayerFlowerXsl::init() {
    constexpr Seconds look = 0.5f;
    if (!EventLayer::init(flowerSale, res::flower_sale)) return false;
    fitToTablet(panel);
    for (int pack = 0; pack < flowers::packs; pack++) bind(pack);
    on(flowers::changed, [this] { updateHealthily(); });
    updateHealthily();
    after(look, [this] {
        if (flowers::nothingChosen() && !isClosing()) showSelectFix(0, 0);
    });
    return true;
}

NodePtr LayerFlowerXsl::place(int pack) const {
    return find(panel, res::group, series(res::bundle, pack + 1));
}

void LayerFlowerXsl::bind(int pack) {
    setAmount(find(place(pack), res::amount), flowers::coins(pack));
    setPrice(find(place(pack), res::buy_button), flowerSale.sales[0].products[size_t(pack)].number);
    for (int slot = 0; slot < flowers::mostSlots; slot++)
        if (!flowers::choices(pack, slot).empty())
            onPress(find<Button>(place(pack), series(res::slot, slot + 1)), sounds::confirm,
                    [=, this] { showSelectFix(pack, slot); });
    onPress(find<Button>(place(pack), res::buy_button), sounds::confirm, [=, this] {
        if (const auto slot = flowers::openSlot(pack))
            showSelectFix(pack, *slot);
        else
            flowers::buy(pack);
    });
}

void LayerFlowerXsl::updateHealthily() {
    for (int pack = 0; pack < flowers::packs; pack++) {
        const int times = flowers::getHappyTimes(pack);
        find<Button>(place(pack), res::buy_button)->setUsable(times < flowers::mostTimes);
        setTextFloor(find<Text>(place(pack), res::purchases), outOf(times, flowers::mostTimes));
        for (int slot = 0; slot < flowers::mostSlots; slot++) {
            if (flowers::choices(pack, slot).empty()) continue;
            const auto place = find(this->place(pack), series(res::slot, slot + 1)), tile = find(place, res::content);
            const auto item = flowers::chosen(pack, slot);
            find(place, res::art)->setVisible(!item);
            tile->setVisible(item.has_value());
            if (item) setReward(tile, *item);
        }
    }
}

void LayerFlowerXsl::showSelectFix(int pack, int slot) {
    openPopup<LayerFlowerPartyLink>(*parent(), z() + 1, "LayerFlowerSaleSelect", pack, slot);
}

bool LayerFlowerPartyLink::init(int pack, int slot) {
    constexpr Seconds seen = 1 / 3.f;
    if (!Popup::init(res::flower_choice)) return false;
    title(txt::flower_sale::choose_one);
    onPress(res::close_button, sounds::confirm, [this] { close(); });
    const auto& choices = flowers::choices(pack, slot);
    const auto shelf = find(panel, res::holder);
    const int count = int(choices.size());
    for (int i = 0; i < 4; i++) {
        const auto tile = find<Button>(shelf, series(res::choose_button, i + 1));
        tile->setVisible(i < count);
        if (i >= count) continue;
        tile->setPosition(tile->position() + Point{float(4 - count) * 80, 0});
        setReward(find(tile, res::content), choices[size_t(i)]);
        onPress(tile, [=, this, mark = find(tile, res::tick)] {
            flowers::choose(pack, slot, i);
            mark->setVisible(true);
            tell(seen, [this] { close(); });
        });
    }
    return true;
}
