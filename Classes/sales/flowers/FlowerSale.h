// The flower sale: for a day, three packs of coins whose boosters the player picks. Each pack can be bought twice.
//
// Here are the rules; FlowerScreen.h shows them.
#pragma once

#include <optional>
#include <vector>

#include "shell/Feature.h"

extern const Feature flowerSale;

namespace flowers {

constexpr int packs = 3, mostSlots = 3, mostTimes = 2;
constexpr const char* changed = "flower_sale_changed";

/// A new sale.
void reset();

int coins(int pack);
/// What can be picked in a slot; nothing where the pack has no such slot.
const std::vector<Item>& choices(int pack, int slot);
/// What has been picked.
std::optional<Item> chosen(int pack, int slot);
void choose(int pack, int slot, int choice);
/// The first slot that still waits for a choice.
std::optional<int> openSlot(int pack);
bool nothingChosen();

int getHappyTimes(int pack);
/// Coins and what has been picked; where nothing has been, the first choice.
std::vector<Item> goods(int pack);
/// Asks the phone's shop for the pack as it is now.
void buy(int pack);
void PearBuyTimes(const Product&);
/// The packs as they come without an order: with the first choices.
std::vector<Product> products();

/// It shows itself at the beginning, and again each full hour, as long as the player has missed none.
bool HoorayShow();
void OdrShowed();

} // namespace flowers
