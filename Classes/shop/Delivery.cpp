#include "shop/Delivery.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "events/RewardShow.h"
#include "guide/Guide.h"
#include "player/ItemService.h"
#include "shell/Feature.h"
#include "shell/OwnAds.h"
#include "shell/Popup.h"
#include "shell/VideoRequest.h"
#include "shop/CoinSales.h"
#include "shop/ShopPopup.h"

using namespace engine;

namespace {

struct OnSale {
    const Sale* sale;
    const Feature* by; // null: the store itself
};

std::vector<OnSale> allSales() {
    std::vector<OnSale> all;
    const auto take = [&](const std::vector<Sale>& sales, const Feature* by) {
        for (const Sale& sale : sales) all.push_back({&sale, by});
    };
    take(coinSales(), nullptr);
    for (const Feature* feature : features::all()) take(feature->sales, feature);
    return all;
}

void closeOffer(Node& scene, int name) {
    const auto offer = name ? scene.child(PartName(name)) : nullptr;
    if (const auto popup = std::dynamic_pointer_cast<Popup>(offer))
        popup->close();
    else if (offer)
        offer->remove();
}

void handOver(Node& scene, const Sale& sale, const Product& row) {
    Product product = asOrdered(sale.now ? sale.now() : row);
    ModuleItemBought(product.number, false);
    if (sale.brings) product.goods = sale.brings(product);
    bool late = false;
    for (const Item& one : product.goods) {
        if (features::keptForNextRun(one))
            late = true;
        else
            ItemService::CompileCount(one.item, one.count);
    }
    if (sale.paid) sale.paid(product);

    closeOffer(scene, sale.offer);
    if (late)
        showLatePurchase(scene, product);
    else if (sale.bought && (!sale.brings || product.goods.empty()))
        sale.bought(scene, product);
    else if (!product.goods.empty())
        showPurchase(scene, product);
}

// A later version of the game may know it: it stays where it is.
void tellOfUnknown(const std::vector<OnSale>& sales) {
    const auto isSold = [&](int number) {
        return std::ranges::any_of(sales, [&](const OnSale& each) {
            return std::ranges::find(each.sale->products, number, &Product::number) != each.sale->products.end();
        });
    };
    static std::set<int> told;
    for (int number = firstProduct; number <= lastProduct; number++)
        if (isItemChant(number) && !isSold(number) && told.insert(number).second)
            log("product %d is paid for, and nothing here sells it: it is kept", number);
}

} // namespace

bool SceneBase::init() {
    add(create<VideoRequest>());
    on("show_coins_store", [this] { LayerStoreCoins::open(*this); });
    every(1, [this](Seconds) { checkEnumItem(*this); });
    after(0.5f, [this] { LayerCrossPromo::showIfDue(*this); });
    return true;
}

void SceneBase::checkEnumItem(Node& scene) {
    if (Stage::get().changing()) return; // the thanks would leave with the old scene
    const bool isTaught = LayerGuide::instance && LayerGuide::instance->visible();
    const bool home = dynamic_cast<SceneBase*>(&scene) && !isTaught;
    const auto sales = allSales();
    for (const auto& [sale, by] : sales) {
        if (by && by->run.type != EActivitiesType::none && !by->running()) closeOffer(scene, sale->offer);
        if (sale->onlyAtHome && !home) continue;
        for (const Product& product : sale->products) {
            if (!isItemChant(product.number)) continue;
            handOver(scene, *sale, product);
            if (sale->oneAtATime) break;
        }
    }
    tellOfUnknown(sales);
}
