#include "Reader.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "Commands.h"
#include "Screen.h"
#include "engine/core/Log.h"
#include "engine/store/Store.h"
#include "made/Languages.h"
#include "shell/Language.h"

using namespace engine;

namespace {

// Points, where a screen is 720 high. Figures have no small letters among them.
constexpr float readable = 18, readableFigures = 12, touching = 2;

/// The texts say the same in one language after the other, and `look` at each says what is wrong there. In another one
/// than English the script's words are all there is.
template <size_t count, class Look>
std::string inEachLanguage(const std::array<const Text*, count>& texts, const Look& look) {
    std::string wrong = look();
    if (getSelectPalace() != 0) return wrong;
    const auto speak = [&](int language) {
        Store::get().set("functor_index", language);
        for (const Text* text : texts)
            if (text->rewrite) text->rewrite();
    };
    std::array<Point, count> scales;
    std::ranges::transform(texts, scales.begin(), [](const Text* text) { return text->scale(); });
    for (int language = 1; language < languages::count; language++) {
        speak(language);
        wrong += look();
    }
    speak(0);
    for (size_t i = 0; i < count; i++)
        const_cast<Text*>(texts[i])->setScale(scales[i].x, scales[i].y); // what else has scaled it
    return wrong;
}

/// Some languages write 10 036 405, with blanks that no line may end at.
std::string withoutBlanks(std::string words) {
    for (const std::string_view blank : {"\u00a0", "\u202f"})
        for (size_t at; (at = words.find(blank)) != words.npos;) words.erase(at, blank.size());
    return words;
}

std::string said(const Text& text) {
    std::string words = text.string();
    std::ranges::replace(words, '\n', ' ');
    return words;
}

/// Each level says the same.
std::string withoutNumbers(const Text& text) {
    std::string words = said(text) + " " + text.customText;
    std::ranges::replace_if(
        words, [](char c) { return isdigit(c); }, '0');
    return words;
}

std::string nameOf(const Text& text) {
    return screen::label(*text.parent()) + "/" + screen::label(text);
}

/// Where its letters are on the screen, without their outlines.
Rect ink(const Text& text, const Transform& parent) {
    const Transform world = parent * text.toParent();
    const Size size = text.size();
    const float edge = text.outline(), middle = size.height / 2;
    const auto [above, below] = text.reach();
    const Point low = world({edge, middle - below + edge}), high = world({size.width - edge, middle + above - edge});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

} // namespace

void Reader::measure(const Seen& seen) {
    const Text& text = *seen.text;
    const float size = std::hypot(seen.parent.c, seen.parent.d) * text.fontSize();
    if (!done.insert(withoutNumbers(text) + format(" %.0f", double(size))).second) return;
    const std::string words = said(text);
    const std::string small = inEachLanguage(std::array{&text}, [&] {
        const float height = size * text.scale().y;
        const bool figures = std::ranges::none_of(withoutBlanks(text.string()),
                                                  [](char c) { return (isalpha(c) && tolower(c) != 'x') || c < 0; });
        return height < (figures ? readableFigures : readable)
                   ? format("\n  %.1f high: %s", double(height), said(text).c_str())
                   : "";
    });
    if (text.rewrite && text.customText.empty()) throw Mistake(nameOf(text) + ": its layout doesn't say fit=");
    if (!small.empty()) throw Mistake(nameOf(text) + " has too little room for \"" + words + "\":" + small);
}

void Reader::compare(const Seen& one, const Seen& beside) {
    const Text &a = *one.text, &b = *beside.text;
    if (one.parent.b != 0 || a.rotation() != 0 || b.rotation() != 0) return; // those fill no box
    if (!done.insert(withoutNumbers(a) + "\n" + withoutNumbers(b)).second) return;
    const std::string hanging = inEachLanguage(std::array{&a, &b}, [&] {
        const Rect its = ink(a, one.parent), other = ink(b, beside.parent);
        const float wide = std::min(its.x + its.width, other.x + other.width) - std::max(its.x, other.x),
                    high = std::min(its.y + its.height, other.y + other.height) - std::max(its.y, other.y);
        return std::min(wide, high) > touching
                   ? format("\n  by %.1f: %s | %s", double(high), said(a).c_str(), said(b).c_str())
                   : "";
    });
    if (!hanging.empty()) throw Mistake(nameOf(a) + " and " + nameOf(b) + " hang into each other:" + hanging);
}

void Reader::find(const Node& node, const Transform& parent, std::vector<Seen>& all) {
    if (!node.visible() || node.opacity() == 0 || node.scale().y == 0) return;
    const auto* text = dynamic_cast<const Text*>(&node);
    if (text && node.parent() && !text->string().empty()) all.push_back({text, parent});
    const Transform world = parent * node.toParent();
    for (const auto& child : node.children()) find(*child, world, all);
}

void Reader::read(const Node& screen) {
    std::vector<Seen> now, resting;
    find(screen, {}, now);
    std::ranges::copy_if(now, std::back_inserter(resting), [this](const Seen& seen) {
        const auto same = [&](const Seen& old) { return old.text == seen.text && old.parent == seen.parent; };
        return std::ranges::all_of(before, [&](const auto& look) { return std::ranges::any_of(look, same); });
    });
    for (auto seen = resting.begin(); seen != resting.end(); ++seen) {
        measure(*seen);
        for (auto other = resting.begin(); other != seen; ++other)
            if (other->text->parent() == seen->text->parent()) compare(*other, *seen);
    }
    before = {std::move(now), std::move(before[0])};
}
