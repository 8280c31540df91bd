#include "shop/OfferSales.h"

#include "made/names/shop.h"

const std::vector<Sale>& offerSales() {
    using namespace item;
    static const std::vector<Item> twoOfEach{{joker, 2}, {fiveCards, 2}, {undo, 2},     {lightning, 2},
                                             {wand, 2},  {dice, 2},      {twoJokers, 2}};
    static const auto with = [](int coinCount, std::vector<Item> goods) {
        goods.push_back({coins, coinCount});
        return goods;
    };
    static const std::vector<Sale> all{
        {.products = {{17, with(70'000, twoOfEach)}}, .offer = res::CustomSuperSale},
        {.products = {{16, with(92'000, {{lightning, 2}, {wand, 2}, {dice, 2}, {twoJokers, 2}})}},
         .offer = res::LayerTerriblemanifestPattern},
        {.products = {{15, with(12'000, twoOfEach)}}, .offer = res::LayerSurfingBrokeOffer},
        {.products = {{14, with(92'000, {{joker, 11}})}}, .offer = res::LayerConstraintWildCardVector},
        {.products = {{13, with(135'000, {})}}, .offer = res::PartnerSalesFirstLaugh},
        {.products = {{48, with(182'000, {{joker, 1}, {fiveCards, 1}, {undo, 5}, {lifeRefill, 1}})}},
         .offer = res::LayerRelaxCoinsVendorWithExtras},
        {.products =
             {
                 {50, with(60'000, {{undo, 5}, {dice, 4}, {fiveCards, 4}})},
                 {51, with(150'000, {{wand, 10}, {fiveCards, 6}, {joker, 2}})},
                 {52, with(345'000, {{lightning, 10}, {fiveCards, 10}, {joker, 9}})},
                 {53, with(555'000, {{undo, 5}, {dice, 4}, {fiveCards, 20}, {wand, 10}, {joker, 11}, {lightning, 10}})},
             },
         .offer = res::LayerNewGiveQueue},
    };
    return all;
}
