#include "sales/offers/RotatingOffers.h"

#include "made/names/sales.h"
#include "made/texts/features/sales.h"

const std::vector<SaleOffer>& saleOffers() {
    using namespace item;
    static const std::vector<Item> twoOfEach{{joker, 2}, {fiveCards, 2}, {undo, 2},     {lightning, 2},
                                             {wand, 2},  {dice, 2},      {twoJokers, 2}};
    static const auto with = [](int coinCount, std::vector<Item> goods) {
        goods.push_back({coins, coinCount});
        return goods;
    };
    static const std::vector<SaleOffer> all{
        {ELayers::superSale,
         res::CustomSuperSale,
         res::super_sale,
         txt::sales::super_sale,
         "sales/sign_super.png",
         {{17, with(70'000, twoOfEach)}}},
        {ELayers::firstOffer,
         res::LayerTerriblemanifestPattern,
         res::magic_pack,
         txt::sales::magic_pack,
         "sales/sign_magic.png",
         {{16, with(92'000, {{lightning, 2}, {wand, 2}, {dice, 2}, {twoJokers, 2}})}}},
        {ELayers::secondOffer,
         res::LayerSurfingBrokeOffer,
         res::explorers_kit,
         txt::sales::explorers_kit,
         "sales/sign_kit.png",
         {{15, with(12'000, twoOfEach)}}},
        {ELayers::wildCardOffer,
         res::LayerConstraintWildCardVector,
         res::joker_party,
         txt::sales::joker_party,
         "sales/sign_jokers.png",
         {{14, with(92'000, {{joker, 11}})}}},
        {ELayers::firstSale,
         res::PartnerSalesFirstLaugh,
         res::gold_rush,
         txt::sales::gold_rush,
         "sales/sign_gold.png",
         {{13, with(135'000, {})}}},
        {ELayers::coinsWithExtras,
         res::LayerRelaxCoinsVendorWithExtras,
         res::sunset_treasure,
         txt::sales::sunset_treasure,
         "sales/sign_sunset.png",
         {{48, with(182'000, {{joker, 1}, {fiveCards, 1}, {undo, 5}, {lifeRefill, 1}})}}},
        {ELayers::newYearSale,
         res::LayerNewGiveQueue,
         res::new_year_sale,
         txt::sales::new_year,
         "sales/sign_new_year.png",
         {
             {50, with(60'000, {{undo, 5}, {dice, 4}, {fiveCards, 4}})},
             {51, with(150'000, {{wand, 10}, {fiveCards, 6}, {joker, 2}})},
             {52, with(345'000, {{lightning, 10}, {fiveCards, 10}, {joker, 9}})},
             {53, with(555'000, {{undo, 5}, {dice, 4}, {fiveCards, 20}, {wand, 10}, {joker, 11}, {lightning, 10}})},
         }},
    };
    return all;
}
