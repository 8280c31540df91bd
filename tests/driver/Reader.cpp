#include "Reader.h"

#include <algorithm>
#include <filesystem>

#include "Commands.h"
#include "Screen.h"
#include "engine/core/Log.h"
#include "engine/store/Store.h"
#include "made/Languages.h"
#include "shell/Language.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

constexpr float readable = 18; // the height of the letters where a screen is 720 high

std::string onOneLine(std::string words) {
    std::ranges::replace(words, '\n', ' ');
    return words;
}

} // namespace

void Reader::learn() {
    for (const auto& file : std::filesystem::directory_iterator(RESOURCES "/formal")) {
        const std::string table = file.path().filename();
        for (int id = 0; id < 750; id++) {
            const std::string words = TextTable::getString(table, id);
            if (!words.empty()) known.try_emplace(onOneLine(words), Entry{table, id});
        }
    }
}

void Reader::read(const Node& node) {
    if (getSelectPalace() != 0) return; // texts are known by their English words
    if (known.empty()) learn();
    for (const auto& child : node.children()) read(*child);
    const auto* text = dynamic_cast<const Text*>(&node);
    if (!text ||
        !done.insert(format("%s %s %g", text->string().c_str(), text->customText.c_str(), text->fontSize())).second)
        return;
    const auto entry = known.find(onOneLine(text->string()));
    if (entry == known.end()) return;
    const std::string small =
        text->customText.empty() ? " its layout doesn't say fit=" : tooSmall(*text, entry->second);
    if (small.empty()) return;
    throw Mistake(screen::label(*node.parent()) + "/" + screen::label(node) + " has too little room for \"" +
                  entry->first + "\" in other languages:" + small);
}

std::string Reader::tooSmall(const Text& text, const Entry& entry) {
    const bool balanced = text.string() != TextTable::getString(entry.table, entry.id);
    const int lines = int(std::ranges::count(text.string(), '\n')) + 1;
    std::string small;
    for (int language = 1; language < languages::count; language++) {
        Store::get().set("functor_index", language);
        const auto same = create<Text>("", text.font(), text.fontSize());
        same->setOutline(black, text.outline());
        same->customText = text.customText;
        const std::string words = TextTable::getString(entry.table, entry.id);
        setTextFloor(same, balanced ? balanceTextLines(words, lines) : words);
        const float height = same->fontSize() * same->scale().y;
        if (height < readable) small += format("\n  %.1f high: %s", double(height), onOneLine(same->string()).c_str());
    }
    Store::get().set("functor_index", 0);
    return small;
}
