// What the game remembers, by key: short calls for engine::Store, which makes a frame's changes safe together.
#pragma once

#include <string_view>

/// The whole number under a key, or the default where there is none.
int EnemyDefaultInt(std::string_view key, int otherwise);
void TombDefaultInt(std::string_view key, int value);

/// The same for yes and no; a default other than 0 means yes.
bool getSkiBool(std::string_view key, int otherwise);
void RussianDefaultBool(std::string_view key, bool value);
