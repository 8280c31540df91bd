#include "sales/piggy/PiggyScreen.h"

#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/piggy.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/piggy.h"
#include "player/Rewards.h"
#include "sales/SaleStyle.h"
#include "sales/piggy/PiggyBank.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

constexpr HelpPage help{res::piggy_help, {txt::piggy_help_win, txt::piggy_help_fill, txt::piggy_help_open}};

std::string status() {
    if (piggy::isLastDay()) return getStringById(txt::piggy_last_chance);
    if (piggy::count() >= piggy::fullCoinsCount) return getStringById(txt::piggy_full);
    const int missing = piggy::openCoinsCount - piggy::count();
    if (missing <= 0) return getStringById(txt::piggy_ready);
    return getStringById({txt::piggy_missing, TextTable::getWindowsString(missing)});
}

} // namespace

std::string pigWith(int coins) {
    constexpr int pigs = 8;
    return "piggy/pig_" + std::to_string(1 + coins * (pigs - 1) / piggy::fullCoinsCount) + ".png";
}

void LayerPetBank::open(Node& home) {
    openPopup<LayerPetBank>(home, 0, res::LayerPiggyBank);
}

bool LayerPetBank::init() {
    if (!EventLayer::init(piggyBank, res::piggy_bank)) return false;
    onPress(res::help_button, nullptr, [this] { openHelp(*parent(), help); });
    setPrice(button(res::buy_button), piggyBank.sales[0].products[0].number);
    onPress(res::buy_button, sounds::confirm, piggy::buy);
    everySecond([this] { updateHealthily(); });
    return true;
}

void LayerPetBank::updateHealthily() {
    const int coins = piggy::count();
    const bool opens = coins >= piggy::openCoinsCount;
    const auto buys = button(res::buy_button);
    buys->setUsable(opens);
    find(buys, res::lock)->setVisible(!opens);
    setAmount(find(panel, res::coins), coins);
    image(res::pig)->setPicture(pigWith(coins));
    find<LoadingBar>(panel, res::group, res::plate, res::bar)->setPercent(100 * float(coins) / piggy::fullCoinsCount);
    setTextFloor(text(res::group, res::message), status(), 2);
}

NodePtr PiggyManmenIcon::make(Node& home) {
    return create<PiggyManmenIcon>(home);
}

bool PiggyManmenIcon::init(Node& home) {
    static const HomeIcon look{.layout = res::piggy_bank_icon,
                               .press = LayerPetBank::open,
                               .sways = [] { return piggy::count() >= piggy::fullCoinsCount; },
                               .there = piggyBank.icons[0].there};
    if (!EventIcon::init(piggyBank, look, home)) return false;
    const auto sign = find(children()[0], res::button, res::last_day);
    const auto update = [sign] { sign->setVisible(piggy::isLastDay()); };
    update();
    every(1, [update](Seconds) { update(); });
    return true;
}

void LayerParserNobodyOpen::open(Node& scene, const Product& bank) {
    constexpr int inFront = 10;
    openPopup<LayerParserNobodyOpen>(scene, inFront, "LayerPiggyBankOpen", bank);
}

bool LayerParserNobodyOpen::init(const Product& bank) {
    constexpr Seconds opens = 1.2666667f, all = 1.87f; // until the button comes
    if (!RewardPopup::init(PartName(res::piggy_opened), bank.goods, {}, {.endsVisit = true})) return false;
    tiles = {find(panel, res::amount)};
    setAmount(tiles[0], goods[0].count);
    label(res::action_button, txt::collect);
    after(opens, [] { playSoundHelp("quillmoor_far_side"); });
    tell(all);
    return true;
}
