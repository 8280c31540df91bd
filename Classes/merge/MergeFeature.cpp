// What the merge board brings to the screens that all features share.
#include "merge/Merge.h"

#include <algorithm>

#include "made/texts/merge_board.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergePass.h"
#include "merge/screens/MergeScreen.h"
#include "merge/screens/MergeWelcome.h"

using namespace merge;

namespace {

Plays worth(int tickets) {
    constexpr int price = chests::ticketsForOne;
    return {chests::count(0) + tickets / price, tickets % price, price};
}

void addToBoard(GameItem thing, int count) {
    constexpr int room = 1000; // so many can wait
    for (int i = 0; i < std::min(count, room); i++) await(onBoard(thing));
}

/// What other parts of the game may pay with.
std::vector<CountedItem> items() {
    std::vector<CountedItem> all{{item::ruby, [](GameItem, int by) { MergeConfig::addRubies(by); }, MergeConfig::rubies,
                                  MergeConfig::rubiesChanged}};
    for (int id = item::wildBlue; id <= item::thirdWildChest; id++)
        if (onBoard(GameItem(id))) all.push_back({GameItem(id), addToBoard});
    constexpr int (*held[])() = {[] { return chests::count(0); }, [] { return chests::count(1); },
                                 [] { return chests::count(2); }};
    for (const auto& get : held)
        all.push_back({GameItem(item::mergeChest + int(&get - held)),
                       [](GameItem chest, int by) { chests::add(by, chest - item::mergeChest); }, get,
                       &get == held ? chests::changed : nullptr}); // no counter waits for the great ones
    return all;
}

constexpr GameItem bigChest = item::secondMergeChest, greatChest = item::thirdMergeChest;

} // namespace

const Feature mergeBoard{
    .name = txt::merge_board,
    .sign = "merge",
    .secondsLeft = MergeConfig::secondsLeft,
    .tickets = {chests::tickets, chests::addTickets, worth},
    .icons = {{.where = HomeIcon::place,
               .turn = 7,
               .press = MergeEventLayer::open,
               .badge = [] { return 0; },
               .teach = MergeEventLayer::teachIcon,
               .teachTurn = 11}},
    .screens = {{ELayers::mergeWelcome, LayerPersistenceWelcome::open}},
    .offers = {{1, HomeOffer::always, LayerPersistenceWelcome::offer},
               {33, HomeOffer::afterLevel, MergeEventLayer::HoorayShow}},
    .tokens = {.cards = 5, .least = 1, .most = 4, .again = true},
    .items = items(),
    .sales = {{.products = {{23, {{item::coins, 20'000}, {bigChest, 1}}},
                            {24, {{item::coins, 50'000}, {greatChest, 1}}},
                            {25, {{item::coins, 50'000}, {greatChest, 1}}}},
               .oneAtATime = true},
              {.products = {{97, {{item::ruby, 30}}}, {98, {{item::ruby, 65}}}, {99, {{item::ruby, 160}}}},
               .oneAtATime = true},
              {.products = {{96}},
               .brings = [](const Product&) { return pass::late(); },
               .paid = [](const Product&) { pass::setVip(); }}},
    .videos = {{VideoRequestType::mergeBubble, bubbleVideoWatched},
               {VideoRequestType::mergeChest, chests::videoWatched}},
};
