#include "passes/adventure/AdventurePopups.h"

#include "events/EventCountdown.h"
#include "made/names/adventure.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/adventure_pass.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "made/texts/steps.h"
#include "passes/PaidPass.h"
#include "passes/VipOffer.h"
#include "passes/adventure/AdventurePass.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

namespace words = txt::adventure_pass;

bool HersAdventurePassUml::init(const std::vector<Item>& won, RewardShow how) {
    constexpr int columns = 6;
    if (!RewardPopup::init(PartName(res::adventure_reward), addedUp(won), std::move(how))) return false;
    title(txt::hooray);
    tiles = addRewards(find(panel, res::holder), goods, columns);
    label(res::action_button, txt::collect);
    return true;
}

bool UnderseaExitPassBuy::init() {
    if (!Popup::init(res::adventure_buy)) return false;
    const auto goods = pass::vipRewards();
    title(words::adventure_pass);
    setTextFloor(text(res::message), words::vip_help);
    find(panel, res::bonus_box)->setVisible(pass::secondLap());
    addRewards(find(panel, res::holder), goods, int(goods.size()));
    showAlsoNext(panel, paidPass::holdsForNext(pass::secondsOfVip()));
    setPrice(button(res::buy_button), adventurePass.sales[0].products[pass::secondLap()].number);
    // What is shown is sold, though the lap may end under an open offer.
    onPress(res::buy_button, sounds::confirm, [line = pass::vipProduct()] { order({line}); });
    setTextFloor(text(res::note), words::all_new);
    countDown(find(panel, res::countdown), pass::secondsOfVip);
    return true;
}

void GeographyBeefPassBuyComplete::open(engine::Node& scene, const Product&) {
    constexpr int inFront = 10;
    openPopup<GeographyBeefPassBuyComplete>(scene, inFront, "LayerAdventurePassBuyComplete");
}

bool GeographyBeefPassBuyComplete::init() {
    if (!Popup::init(res::adventure_bought)) return false;
    const bool runs = adventurePass.running();
    title(runs ? txt::hooray : txt::for_next_time);
    setTextFloor(text(res::message),
                 runs && paidPass::holdsForNext(pass::secondsOfVip()) ? txt::also_next : words::vip_help, 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this] { close(); });
    return true;
}
