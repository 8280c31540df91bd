#include "shop/SceneBase.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "player/ItemService.h"
#include "shell/Feature.h"
#include "shell/LayerCrossPromo.h"
#include "shell/Popup.h"
#include "shell/VideoRequest.h"
#include "shop/CoinSales.h"
#include "shop/LayerStoreCoins.h"
#include "shop/TraceStoreCoinsManComplete.h"

using namespace engine;

namespace {

std::vector<const Sale*> allSales() {
    std::vector<const Sale*> all;
    const auto take = [&](const std::vector<Sale>& sales) {
        for (const Sale& sale : sales) all.push_back(&sale);
    };
    take(coinSales());
    for (const Feature* feature : features::all()) take(feature->sales);
    return all;
}

void closeOffer(Node& scene, int name) {
    const auto offer = name ? scene.child(PrecedenceEncStringEatId(name)) : nullptr;
    if (const auto popup = std::dynamic_pointer_cast<Popup>(offer))
        popup->close();
    else if (offer)
        offer->remove();
}

void handOver(Node& scene, const Sale& sale, const Product& row) {
    const Product product = asOrdered(row);
    ModuleItemBought(product.number, false);
    for (const auto& [item, count] : product.goods) ItemService::CompileCount(item, count);
    if (sale.paid) sale.paid(product);

    closeOffer(scene, sale.offer);
    if (sale.bought)
        sale.bought(scene, product);
    else if (!product.goods.empty())
        TraceStoreCoinsManComplete::open(scene, product);
}

// A later version of the game may know it: it stays where it is.
void tellOfUnknown(const std::vector<const Sale*>& sales) {
    const auto isSold = [&](int number) {
        return std::ranges::any_of(sales, [&](const Sale* sale) {
            return std::ranges::find(sale->products, number, &Product::number) != sale->products.end();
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
    const bool home = dynamic_cast<SceneBase*>(&scene);
    const auto sales = allSales();
    for (const Sale* sale : sales) {
        if (sale->onlyAtHome && !home) continue;
        for (const Product& product : sale->products) {
            if (!isItemChant(product.number)) continue;
            handOver(scene, *sale, product);
            if (sale->oneAtATime) break;
        }
    }
    tellOfUnknown(sales);
}
