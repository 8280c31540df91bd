#include "Reader.h"

#include <algorithm>

#include "Commands.h"
#include "Screen.h"
#include "engine/core/Log.h"
#include "engine/store/Store.h"
#include "made/Languages.h"
#include "shell/Language.h"

using namespace engine;

namespace {

constexpr float readable = 18; // the height of the letters where a screen is 720 high

void speak(const Text& text, int language) {
    Store::get().set("functor_index", language);
    text.rewrite();
}

/// The languages in which this is too small.
std::string tooSmall(const Text& text) {
    std::string small;
    for (int language = 1; language < languages::count; language++) {
        speak(text, language);
        const float height = text.fontSize() * text.scale().y;
        std::string words = text.string();
        std::ranges::replace(words, '\n', ' ');
        if (height < readable) small += format("\n  %.1f high: %s", double(height), words.c_str());
    }
    speak(text, 0);
    return small;
}

} // namespace

void Reader::read(const Node& node) {
    if (getSelectPalace() != 0) return; // scripts know the English words
    for (const auto& child : node.children()) read(*child);
    const auto* text = dynamic_cast<const Text*>(&node);
    if (!text || !text->rewrite) return;
    std::string said = text->string();
    for (char& letter : said)
        if (isdigit(letter)) letter = '0'; // each level says the same
    if (!done.insert(format("%s %s %g", said.c_str(), text->customText.c_str(), double(text->fontSize()))).second)
        return;
    const Point scale = text->scale();
    const std::string small = text->customText.empty() ? " its layout doesn't say fit=" : tooSmall(*text);
    const_cast<Text*>(text)->setScale(scale.x, scale.y); // what else has scaled it
    if (small.empty()) return;
    throw Mistake(screen::label(*node.parent()) + "/" + screen::label(node) + " has too little room for \"" + said +
                  "\" in other languages:" + small);
}
