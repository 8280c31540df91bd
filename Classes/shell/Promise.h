// What the player has asked for, and gets when the application around the game reports back: a watched video, a
// purchase. It is written down when they ask. However long the answer takes, neither another screen nor a killed game
// changes it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "shell/GameItem.h"

struct Promise {
    int note = 0; // of whoever asked: why, or from which shelf
    std::vector<Item> goods;
};

void writeDown(const std::string& key, const Promise&);
/// Nothing where none is written, or what stands there isn't one.
std::optional<Promise> writtenDown(const std::string& key);
