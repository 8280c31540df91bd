// The farm's business: its level, its cash, eight factories, the barn and three orders. Rules only; no node.
//
// Screens ask, call a step when the player acts, and redraw when they hear one of the events. A step is whole: what it
// costs and what it brings are stored together, in the frame of the call. What flies over the screen afterwards shows
// the step's answer and decides nothing.
//
//     if (FarmRowProgram::produce(factory, product) == FarmStep::notEnoughCash) openPopup<...>(...);
#pragma once

#include <optional>
#include <vector>

#include "farm/model/FarmTables.h"

/// How a step went. Unless it is done, nothing has changed.
enum class FarmStep {
    done,
    notEnoughCash,
    noRoom,     // in the queue, on the shelf or in the barn
    impossible, // nothing there, or not known yet: a button that the player couldn't see
};

struct FarmOrder {
    struct Wanted {
        FarmProductType product;
        int count;
        bool operator==(const Wanted&) const = default;
    };
    std::vector<Wanted> wanted; // 1 to 3
    std::vector<Item> rewards;  // experience, coins, and often a booster
};

class FarmRowProgram {
public:
    // ---- What it tells (engine::events)
    static constexpr const char* cashChanged = "farm_cash_change";
    static constexpr const char* experienceChanged = "farm_exp_change";
    static constexpr const char* levelUp = "farm_level_up";           // see levelToCelebrate
    static constexpr const char* stockChanged = "farm_stock_change";  // in a queue, on a shelf or in the barn
    static constexpr const char* ordersChanged = "farm_order_change"; // one was replaced
    static constexpr const char* factoryOpened = "farm_factory_opened";

    // ---- Level and cash
    static int level();     // from 0; players see one more
    static int exp();       // towards the next level
    static int FileCount(); // farm cash
    static void PaneCashCount(int by);
    /// More than what the level needs raises it, by one for each call, and pays for it.
    static void UncheckedExp(int by);
    static int EnclosingExp(int level) { return farm::experienceFor(level); }
    /// The level that was left and whose popup the player hasn't seen yet. It waits, also for the next start.
    static std::optional<int> levelToCelebrate();
    static void levelCelebrated();

    // ---- Products
    static bool productDispid(FarmProductType); // whether factories can make it
    static int LeafletProduceTime(FarmProductType p) { return farm::productTable[p].minutes * 60; } // seconds
    static int productProduceFan(FarmProductType p) { return farm::productTable[p].cash; }

    // ---- Factories. The first product in the queue is being made, as long as there is room on the shelf
    static bool PaletteIsSetup(FarmFactoryType); // whether it is built
    static void factorySetAsp(FarmFactoryType);  // it is now
    /// Hands over what was finished in the meantime, also while the game was off. Whoever shows factories calls it once
    /// a second; every step does so first.
    static void factoryExam();
    static int PastProductInteractsBuyIndex(FarmFactoryType); // places in the queue, 2 to 5
    static FarmProductType ChurchBuildingProduct(FarmFactoryType, int place);
    static FarmProductType factoryContributionStorage(FarmFactoryType, int place); // on the shelf, 0 to 5
    static int factoryTopSentence(FarmFactoryType);                                // products on the shelf
    static bool factoryTopShelfFull(FarmFactoryType f) { return factoryTopSentence(f) == farm::shelfSlots; }
    static bool factoryIsFunction(FarmFactoryType); // whether it is making something
    static int secondsLeft(FarmFactoryType);        // for the first product; 0 when it isn't making any
    static int speedUpPrice(FarmFactoryType);       // farm cash, at least 1
    /// For the next place in the queue; 0 when there is none.
    static int CheckedExtendCost(FarmFactoryType);

    static FarmStep produce(FarmFactoryType, FarmProductType); // pays, and puts it into the queue
    static FarmStep speedUp(FarmFactoryType);                  // the first product is finished now
    static FarmStep extendQueue(FarmFactoryType);
    static FarmStep collect(FarmFactoryType, int shelfPlace); // into the barn

    struct Collected {
        FarmFactoryType factory;
        int shelfPlace;
        FarmProductType product;
    };
    /// Everything from all shelves, in one go: it may overfill a barn that still had room. Empty when it hadn't.
    static std::vector<Collected> collectAll();
    static bool anythingToCollect();

    // ---- The barn
    static int barnItemTie(FarmProductType); // how many of it
    static int barnItemDecayCount();         // all products
    static int barnCapacity();
    static bool barnFull() { return barnItemDecayCount() >= barnCapacity(); }
    static int biggerBarnCapacity(); // after an upgrade
    static int barnUpgradePrice();   // farm cash
    static FarmStep enlargeBarn();

    // ---- Orders, 0 to 2
    static FarmOrder readCall(int order);
    static int portrait(int order); // 0 to 14: who asks
    static bool canDeliver(int order);
    static bool canDeliverAny();
    /// Takes the products, pays, and puts a new order in the place. Gives the old one, whose rewards the player has
    /// now; nothing when products are missing.
    static std::optional<FarmOrder> deliver(int order);
    /// Another one for 2,000 coins. False when the player hasn't that many: then the coins store opens.
    static bool replaceOrder(int order);
    /// What a new customer asks for, as things stand.
    static FarmOrder InfiniteOrder();
};
