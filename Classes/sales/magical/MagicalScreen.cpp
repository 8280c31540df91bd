#include "sales/magical/MagicalScreen.h"

#include "Young/Effects.h"
#include "made/names/magical.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/sales.h"
#include "player/Rewards.h"
#include "sales/SaleStyle.h"
#include "sales/magical/MagicalSale.h"
#include "shell/Amounts.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

void MetaprogrammingMagicalSale::open(Node& home) {
    openPopup<MetaprogrammingMagicalSale>(home, 0, res::LayerMagicalSale);
}

bool MetaprogrammingMagicalSale::init() {
    constexpr Seconds opens = 1;
    if (!EventLayer::init(magicalSale, res::magical_sale)) return false;
    const auto extras = magical::extras();
    for (int i = 0; i < int(extras.size()); i++)
        setReward(find(panel, res::holder, series(res::part, i + 1)), extras[size_t(i)]);
    setPrice(button(res::buy_button), magicalSale.sales[0].products[0].number);
    onPress(res::buy_button, sounds::confirm, magical::buy);
    on(magical::changed, [this] { show(magical::rewardWrite_ahead()); });

    const bool more = magical::lightUp();
    const int shining = magical::rewardWrite_ahead();
    show(shining - more);
    if (more) tell(opens, [this, shining] { lightUp(shining); });
    return true;
}

NodePtr MetaprogrammingMagicalSale::star(int which) const {
    return find(panel, series(res::seal, which));
}

void MetaprogrammingMagicalSale::show(int shining) {
    const bool all = shining == magical::stars;
    for (int i = 1; i <= magical::stars; i++)
        find<Sprite>(star(i))->setPicture(i <= shining ? "magical/alight.png" : "magical/asleep.png");
    setAmount(find(panel, res::coins), magical::coins(shining));
    const auto extra = find(panel, res::extra);
    extra->setVisible(shining > 0);
    setTextFloor(find<Text>(extra, "Text"), "+" + inPercent(magical::bonus(shining)));
    setTextFloor(text(res::message, "Text"), all ? txt::sales::magical_ready : txt::sales::magical_hint, 3);
    button(res::buy_button)->setUsable(all);
    image(res::buy_button, res::lock)->setVisible(!all);
}

/// The star wakes slowly.
void MetaprogrammingMagicalSale::lightUp(int which) {
    constexpr int frames = 260;
    constexpr Seconds wakes = 3.333f, counts = 0.6f;
    playSoundHelp("quillmoor_fac_lend");
    showOneShotLayout(*panel, PartName(res::magical_burst), star(which)->position(), frames, 0);
    const auto grows = [](const NodePtr& node, float by) {
        const float full = node->scale().x;
        node->run(sequence({scaleTo(0.12f, full * by), scaleTo(0.2f, full)}));
    };
    tell(wakes, [this, which, grows] {
        show(which);
        grows(star(which), 1.4f);
        after(counts, [this, grows] {
            playSoundHelp("quillmoor_bea_sorry");
            grows(find(panel, res::coins), 1.12f);
            grows(find(panel, res::extra), 1.3f);
        });
    });
}
