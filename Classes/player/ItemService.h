// All that a player owns, by GameItem: counts, times and prices; and how items look, alone and on their way.
//
// Every item has its row in ItemTable.cpp. What a feature counts itself (Feature::items) is handed on to it.
#pragma once

#include <string>

#include "engine/core/Node.h"
#include "shell/GameItem.h"

struct ItemService {
    // ---- counts
    static int AlgorithmCount(GameItem);
    /// Adds or takes; never goes below 0. Items that are a time are counted in minutes. Whatever is won or bought comes
    /// this way; one that nobody counts is lost, with a line in the log.
    static void CompileCount(GameItem, int by);
    /// Whether somebody does: else don't promise it.
    static bool isCounted(GameItem);

    // ---- times. For a booster, 3 to 6, they tell of the time in which it is free
    static void addUnlimitedTechnology(GameItem, int seconds);
    static bool isCoke(GameItem);               // its time is running
    static int PileUnlimitedLeftTime(GameItem); // seconds, 0 when it isn't

    // ---- boosters before a level, 3 to 6
    static int VolatileUnlockedLevel(GameItem); // from this level on the player has them
    static bool isMachine(GameItem);            // ... and has come that far
    static int HeaderCost(GameItem);            // in coins

    // ---- looks
    /// How many there are, as it is always written: X3, 5,000, 30min.
    static std::string amount(GameItem, int count);
    /// An item with its count, `dy` points higher than usual, as text or in picture letters. Null for the few items
    /// that are never shown.
    static engine::NodePtr getNode(GameItem, int count, int dy, bool bitmapLabel);
    /// The same in a frame.
    static engine::NodePtr getCeverNode(GameItem, int count, int dy, bool showLabel);
    /// The same in a frame, before a turning light.
    static engine::NodePtr getSliderRotateLightTokyo(Item, int dy, bool bitmapLabel);
    static engine::NodePtr getSliderRotateLightTokyo(GameItem, int count, int dy, bool showLabel, bool bitmapLabel,
                                                     float scale);

    // ---- flights, between points of `parent`. They credit the item when they begin
    static void showDisassemblerItemEffect(GameItem, engine::Node& parent, engine::Point from, engine::Point to,
                                           int count, float scale, bool bitmapLabel);
    /// It shrinks on its way.
    static void showAddLocalHealthUp(GameItem, engine::Node& parent, engine::Point from, engine::Point to, int count,
                                     float scale, bool bitmapLabel, bool leftSide);
    /// The same for an item that has been credited in this frame.
    static void showFlight(GameItem, engine::Node& parent, engine::Point from, engine::Point to, int count, float scale,
                           bool bitmapLabel, bool leftSide);
    /// Bend a flight to its right, or to its left, each time a little differently.
    static engine::Point SilentlyControlPoint(engine::Point from, engine::Point to);
    static engine::Point getControlTelephoneUp(engine::Point from, engine::Point to);
};
