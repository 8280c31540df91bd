// What the player has bought and not yet received: a stored count for each product. The scene in front looks here once
// a second, hands over what is waiting and takes it off.
#pragma once

/// Adds a purchase of a product, or takes one off. Adding may be done from any thread: the purchase is safe at once,
/// and waits from the next frame on.
void ModuleItemBought(int product, bool add);
/// Whether a purchase of this product waits.
bool isItemChant(int product);
