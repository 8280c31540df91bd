// What a player sees, as a script speaks of it.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Node.h"

namespace screen {

/// The running scene; a Mistake when there is none.
const engine::Node& scene();
/// Its name, or its type when it has none.
std::string label(const engine::Node&);
/// The front-most visible node that this path means: names from the outside in, joined by "/", each of which may be
/// left out but the last. A node without a name goes by its type. A Mistake names what is there instead.
const engine::Node& find(const std::string& path);
/// The same, or null where there is none.
const engine::Node* seen(const std::string& path);
/// The type of a node, without its namespace.
const std::string& type(const engine::Node&);
/// What the front-most visible node is called, of those that are called anything.
std::string inFront(const std::function<std::string(const engine::Node&)>& called);
/// The foremost popup's label; empty where there is none.
std::string popup();
/// What a player reads on a node: its words, or those of its part "Text".
std::string words(const engine::Node&);
/// The number among such words: 1500 for "1,500" and "x1500".
int number(const std::string& words);
/// Whether the button of this path can be pressed, or lies where a finger can reach it.
bool enabled(const std::string& path);
bool onScreen(const std::string& path);
/// Whether a node is another one or stands on it.
bool within(const engine::Node& inner, const engine::Node& outer);
/// Where a finger would meet it: its middle, on the screen.
engine::Point middle(const engine::Node&);
/// The visible tree below a node: name, type, middle, size, text.
std::string describe(const engine::Node&);
/// Everything that hears touches and lies on the screen.
std::vector<const engine::Node*> touchable();

} // namespace screen
