#include "events/board/DiceShop.h"

#include "made/names/parts.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/Popup.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

class Shop : public Popup {
public:
    using Popup::init;
    bool init(const DiceShop& shop, const std::vector<Product>& packs) {
        if (!Popup::init(shop.layout, {.sound = shop.sound})) return false;
        title(shop.title);
        if (shop.offer) setTextFloor(text(res::message), shop.offer);
        if (shop.more) setTextFloor(text(res::label), shop.more);
        for (int number = 1; const Product& pack : packs) {
            const auto window = find(panel, series(res::bundle, number++));
            setPack(window, pack);
            onPress(find<Button>(window, res::buy_button), sounds::confirm, [pack] { order(pack); });
        }
        return true;
    }
};

} // namespace

void openDiceShop(Node& over, const DiceShop& shop, const std::vector<Product>& packs) {
    openPopup<Shop>(over, 0, PartName(shop.name), shop, packs);
}
