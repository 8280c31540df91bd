/*
 * Turns unpacked layout files into trees of nodes. load() fetches the file through packed(), and
 * build() makes a node for each part, sets what the kinds have in common and goes on with the
 * children. A part that is itself a layout or a figure leads back into load(). The files read are
 * kept in one map that load(), timeline() and exists() share until forget() empties it; a failed
 * file stays there as null.
 */
#include "engine/layout/Layout.h"

#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/Particles.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Figure.h"
#include "engine/layout/Packed.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widgets.h"

namespace engine::layout {

namespace {

constexpr std::string_view usualFont = "pinvoke/adviceall_west.ttf";

// With `is_transparent` the map is searched by a string_view, without making a string for each
// lookup.
struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
};
using Files = std::unordered_map<std::string, std::shared_ptr<const Packed>, Hash, std::equal_to<>>;

Files& read() {
    static Files all;
    return all;
}

/// Null, and one line in the log, where a file is missing or damaged.
const std::shared_ptr<const Packed>& packed(std::string_view file) {
    // A file that failed before is found here too, as null, so it is neither read nor logged
    // again.
    if (const auto known = read().find(file); known != read().end()) return known->second;
    const std::string name(file);
    // The entry stands before the file is read and stays null on failure. References into an
    // unordered_map outlast its growth, so the one returned holds until forget().
    auto& entry = read()[name];
    if (const auto text = files::read(file)) {
        std::string fault;
        entry = unpack(name, *text, fault);
        if (!entry) log("layout %s is damaged: %s", name.c_str(), fault.c_str());
    } else {
        log("layout %s is missing", name.c_str());
    }
    return entry;
}

// ---- making nodes

NodePtr text(const Part& part) {
    const auto made = create<Text>(part.shows, part.font.empty() ? usualFont : part.font, part.points);
    if (part.colour) made->setTextColour(*part.colour);
    // Without a width of its own the outline takes 8% of the letters' size: 30 points give 2.4.
    if (part.edge) made->setOutline(*part.edge, part.edgeWidth > 0 ? part.edgeWidth : part.points * 0.08f);
    // An empty word leaves the alignment as the text was created; a word other than "left" means
    // right.
    if (!part.align.empty()) made->setAlign(part.align == "left" ? Align::left : Align::right);
    return made;
}

NodePtr button(const Part& part) {
    const auto made = create<Button>();
    if (part.size) made->setSize(*part.size);
    if (!part.shows.empty()) made->setPictures(part.shows, part.pressed, part.disabled);
    return made;
}

NodePtr picture(const Part& part) {
    const auto made = part.shows.empty() ? create<Sprite>() : create<Sprite>(part.shows);
    // Where both marks are set, glowing wins over grey.
    if (part.glows || part.colourless) made->setLook(part.glows ? Look::glowing : Look::grey);
    return made;
}

NodePtr bar(const Part& part) {
    const auto made = create<LoadingBar>();
    if (part.size) made->setSize(*part.size);
    if (!part.shows.empty()) made->setPicture(part.shows);
    made->setPercent(part.percent);
    made->setFromRight(part.backwards);
    return made;
}

NodePtr panel(const Part& part) {
    const auto made = create<Panel>();
    made->setBlocking(part.blocks);
    made->setClipping(part.cuts);
    return made;
}

NodePtr list(const Part& part) {
    const auto made = create<ScrollView>(part.size.value_or(Size{}));
    made->setInnerSize(part.inner);
    // "across" gives true and false, "both" gives true twice, and anything else, an empty word
    // too, gives false and true.
    made->setDirections(part.ways == "across" || part.ways == "both", part.ways != "across");
    return made;
}

NodePtr figure(const Part& part) {
    const auto made = create<Figure>(part.shows);
    if (!part.clip.empty()) made->play(part.clip, true);
    return made;
}

NodePtr make(const Part& part) {
    switch (part.kind) {
        case Part::Kind::picture:
            return picture(part);
        case Part::Kind::button:
            return button(part);
        case Part::Kind::text:
            return text(part);
        case Part::Kind::letters:
            return create<PictureText>(part.shows, part.font);
        case Part::Kind::bar:
            return bar(part);
        case Part::Kind::panel:
            return panel(part);
        case Part::Kind::box:
            return create<ColourBox>();
        case Part::Kind::list:
            return list(part);
        case Part::Kind::layout:
            return load(part.shows);
        case Part::Kind::figure:
            return figure(part);
        case Part::Kind::particles:
            return create<Particles>(part.shows);
        case Part::Kind::node:
            break;
    }
    return create<Node>();
}

NodePtr build(const Part& part) {
    const NodePtr node = make(part);
    node->setName(part.name);
    node->setPosition(part.at);
    node->setAnchor(part.anchor);
    // Buttons, bars and lists already got their size when they were made, and are not sized again
    // unless it differs.
    if (part.size && *part.size != node->size()) node->setSize(*part.size);
    if (part.scale != Point{1, 1}) node->setScale(part.scale.x, part.scale.y);
    if (part.turn != 0) node->setRotation(part.turn);
    if (part.skew != Point{}) node->setSkew(part.skew.x, part.skew.y);
    if (part.opacity != 255) node->setOpacity(part.opacity);
    // A text has had its colour through setTextColour() in text().
    if (part.colour && part.kind != Part::Kind::text) node->setColour(*part.colour);
    if (part.hidden) node->setVisible(false);
    if (!part.data.empty()) node->customText = part.data;

    // What a list holds belongs to its inner node. The cast relies on make() returning a
    // ScrollView for this kind.
    Node& holder = part.kind == Part::Kind::list ? *static_cast<ScrollView&>(*node).inner() : *node;
    for (const auto& child : part.children) holder.add(build(child), child.z);
    return node;
}

} // namespace

NodePtr load(std::string_view file) {
    static std::vector<std::string_view> around; // the layouts that this one stands in
    const auto found = packed(file);             // kept: a layout within it may add to the files read
    // If a holds b and b holds a, the second load of a finds a and b in `around` and returns an
    // empty node, which ends the recursion.
    const bool holdsItself = std::ranges::find(around, file) != around.end();
    if (found && !holdsItself) {
        around.push_back(file);
        const NodePtr root = build(found->root);
        around.pop_back();
        // Replaces the anchor that build() took from the file, whatever it was.
        root->setAnchor({0, 0});
        return root;
    }
    if (found) log("layout %s holds itself", std::string(file).c_str());
    const auto empty = create<Node>();
    empty->setName(std::string(file));
    return empty;
}

bool exists(std::string_view file) {
    // For a file already read, this tells whether it could be unpacked; for one not read yet, only
    // whether it is there.
    const auto known = read().find(file);
    return known != read().end() ? known->second != nullptr : files::exists(file);
}

TimelinePtr timeline(std::string_view file) {
    const auto found = packed(file);
    if (found) return std::make_shared<Timeline>(found->tracks);
    Tracks none;
    // The name is kept for the log line that a Timeline writes when asked for a clip it lacks.
    none.file = file;
    return std::make_shared<Timeline>(std::make_shared<Tracks>(none));
}

void forget() {
    // Timelines made earlier share their tracks and go on working; only the next load reads anew.
    read().clear();
}

} // namespace engine::layout
