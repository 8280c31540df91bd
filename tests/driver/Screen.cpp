#include "Screen.h"

#include <cxxabi.h>

#include <algorithm>
#include <memory>
#include <numeric>
#include <set>
#include <sstream>
#include <typeindex>
#include <unordered_map>

#include "Commands.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widgets.h"
#include "shell/Popup.h"

using namespace engine;

namespace screen {

const std::string& type(const Node& node) {
    static std::unordered_map<std::type_index, std::string> known;
    std::string& name = known[typeid(node)];
    if (!name.empty()) return name;
    const std::unique_ptr<char, void (*)(void*)> whole(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr), std::free);
    name = whole ? whole.get() : typeid(node).name();
    if (const auto space = name.rfind("::"); space != std::string::npos) name.erase(0, space + 2);
    return name;
}

namespace {

/// Back to front, as they are drawn.
template <class Call>
void walk(const Node& node, const Call& call) {
    const auto& children = node.children();
    const auto front = std::ranges::find_if(children, [](const auto& c) { return c->z() >= 0; });
    std::for_each(children.begin(), front, [&](const auto& c) { walk(*c, call); });
    call(node);
    std::for_each(front, children.end(), [&](const auto& c) { walk(*c, call); });
}

/// The first from the front that is shown and passes; null when there is none.
template <class Test>
const Node* frontMost(const Node& node, const Test& passes) {
    if (!node.visible()) return nullptr;
    const auto& children = node.children();
    const auto own = std::ranges::find_if(children, [](const auto& c) { return c->z() >= 0; });
    for (auto child = children.end(); child != own;)
        if (const Node* found = frontMost(**--child, passes)) return found;
    if (passes(node)) return &node;
    for (auto child = own; child != children.begin();)
        if (const Node* found = frontMost(**--child, passes)) return found;
    return nullptr;
}

/// Whether the names lead to the node, from the inside out.
bool leads(const std::vector<std::string>& names, const Node& node) {
    if (names.back() != node.name() && names.back() != type(node)) return false;
    auto name = names.rbegin() + 1;
    for (const Node* n = node.parent(); n && name != names.rend(); n = n->parent()) {
        if (*name == n->name() || *name == type(*n)) ++name;
    }
    return name == names.rend();
}

std::vector<std::string> namesIn(const std::string& path) {
    std::vector<std::string> names;
    std::istringstream parts(path);
    for (std::string part; std::getline(parts, part, '/');) names.push_back(part);
    if (names.empty()) throw Mistake("no name");
    return names;
}

const Node* search(const std::vector<std::string>& names) {
    return frontMost(scene(), [&](const Node& node) { return leads(names, node); });
}

/// How many letters must change to make one word of the other.
size_t difference(const std::string& a, const std::string& b) {
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (size_t i = 1; i <= a.size(); i++) {
        size_t corner = row[0]++;
        for (size_t j = 1; j <= b.size(); j++) {
            const size_t swapped = corner + (a[i - 1] != b[j - 1]);
            corner = row[j];
            row[j] = std::min({swapped, row[j] + 1, row[j - 1] + 1});
        }
    }
    return row[b.size()];
}

std::string pathTo(const Node& node) {
    return (node.parent() && node.parent()->parent() ? label(*node.parent()) + "/" : "") + label(node);
}

std::string instead(const std::string& name) {
    std::set<std::pair<size_t, std::string>> near;
    walk(scene(), [&](const Node& node) {
        if (!node.shown()) return;
        const std::string there = label(node);
        const bool part = there.find(name) != std::string::npos || name.find(there) != std::string::npos;
        near.emplace(part ? 0 : difference(name, there), pathTo(node));
    });
    std::string list;
    int left = 8;
    for (auto one = near.begin(); one != near.end() && left > 0; ++one, left--) list += " " + one->second;
    return list;
}

/// What a player reads on it.
std::string reading(const Node& node) {
    const auto quoted = [](std::string words) {
        std::ranges::replace(words, '\n', ' ');
        return " \"" + words + '"';
    };
    if (const auto* text = dynamic_cast<const Text*>(&node)) return quoted(text->string());
    if (const auto* text = dynamic_cast<const PictureText*>(&node)) return quoted(text->string());
    if (const auto* bar = dynamic_cast<const LoadingBar*>(&node)) return format(" %.0f%%", bar->percent());
    if (const auto* button = dynamic_cast<const Button*>(&node); button && !button->enabled()) return " (disabled)";
    return node.opacity() == 0 ? " (invisible)" : "";
}

} // namespace

const Node& scene() {
    const Node* running = Stage::get().scene();
    if (!running) throw Mistake("there is no scene");
    return *running;
}

std::string label(const Node& node) {
    return node.name().empty() ? type(node) : node.name();
}

const Node* seen(const std::string& path) {
    return search(namesIn(path));
}

const Node& find(const std::string& path) {
    const auto names = namesIn(path);
    if (const Node* front = search(names)) return *front;
    bool hidden = false;
    walk(scene(), [&](const Node& node) { hidden = hidden || leads(names, node); });
    throw Mistake("'" + path + "' is " + (hidden ? "hidden" : "not there") + "; visible:" + instead(names.back()));
}

std::string inFront(const std::function<std::string(const Node&)>& called) {
    std::string name;
    frontMost(scene(), [&](const Node& node) { return !(name = called(node)).empty(); });
    return name;
}

std::string popup() {
    return inFront([](const Node& node) { return dynamic_cast<const Popup*>(&node) ? label(node) : ""; });
}

std::string words(const Node& node) {
    if (const auto* text = dynamic_cast<const Text*>(&node)) return text->string();
    const auto part = node.child("Text");
    return part ? words(*part) : std::string();
}

bool within(const Node& inner, const Node& outer) {
    const Node* n = &inner;
    while (n && n != &outer) n = n->parent();
    return n != nullptr;
}

Point middle(const Node& node) {
    return node.worldPoint({node.size().width / 2, node.size().height / 2});
}

std::string describe(const Node& node) {
    std::string text;
    const std::function<void(const Node&, int)> tell = [&](const Node& n, int depth) {
        if (!n.visible()) return;
        const Point at = middle(n);
        const Transform world = n.toWorld();
        text += std::string(size_t(depth) * 2, ' ') + label(n);
        if (!n.name().empty()) text += " " + type(n);
        text += format(" %.0f,%.0f", at.x, at.y);
        if (n.size() != Size{}) {
            text += format(" %.0fx%.0f", n.size().width * std::hypot(world.a, world.b),
                           n.size().height * std::hypot(world.c, world.d));
        }
        text += reading(n) + "\n";
        for (const auto& c : n.children()) tell(*c, depth + 1);
    };
    tell(node, 0);
    return text;
}

int number(const std::string& words) {
    std::string digits;
    for (const char letter : words)
        if (isdigit(letter)) digits += letter;
    return digits.empty() ? 0 : std::stoi(digits);
}

bool enabled(const std::string& path) {
    const auto* found = dynamic_cast<const Button*>(seen(path));
    return found && found->enabled();
}

bool onScreen(const std::string& path) {
    const auto* found = seen(path);
    const Size size = Stage::get().size();
    return found && Rect{0, 0, size.width, size.height}.contains(middle(*found));
}

std::vector<const Node*> touchable() {
    std::vector<const Node*> found;
    const Size size = Stage::get().size();
    walk(scene(), [&](const Node& node) {
        if (node.shown() && !node.touchListeners().empty() &&
            Rect{0, 0, size.width, size.height}.contains(middle(node))) {
            found.push_back(&node);
        }
    });
    return found;
}

} // namespace screen
