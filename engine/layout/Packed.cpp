/*
 * Reads the JSON text of a layout into a tree of parts and flat rows of timeline keys. unpack()
 * parses the text and passes the top object to a Reader twice: part() goes down through the
 * children, then tracks() reads the timeline from the same object. The Reader does not stop at a
 * fault: it notes the first one, goes on with harmless values, and unpack() throws the whole
 * result away at the end. Kinds, properties and easings are turned into numbers by their place in
 * a list of names.
 */
#include "engine/layout/Packed.h"

#include <rapidjson/document.h>
#include <rapidjson/error/en.h>

#include <array>

#include "engine/core/Log.h"

namespace engine::layout {

namespace {

using Json = rapidjson::Value;

// Limits how deep part() calls itself. The root is at depth 0, so depth 100 still passes and 101
// is a fault.
constexpr int deepest = 100; // levels of nodes
// Within this range every number fits an int, and whole numbers stay exact as floats.
constexpr float farthest = 1e6f;

/// Reads values that may be left out, but not be something else: then the file is damaged.
class Reader {
public:
    // Empty as long as all is well; anything in it makes unpack() return null.
    std::string fault;

    // Only the first fault is kept, since later ones may merely follow from it.
    void fail(const char* what) {
        if (fault.empty()) fault = what;
    }

    // `from` must be an object, as FindMember demands; part() and track() check that before they
    // read any key.
    const Json* get(const Json& from, const char* key) {
        const auto found = from.FindMember(key);
        return found == from.MemberEnd() ? nullptr : &found->value;
    }
    float number(const Json& v) {
        if (v.IsNumber() && std::abs(v.GetDouble()) <= farthest) return float(v.GetDouble());
        fail("a number is not one, or too large");
        return 0;
    }
    // With one argument the length must match exactly. With two, the places left out stay 0.
    template <size_t least, size_t most = least>
    std::array<float, most> numbers(const Json& v) {
        std::array<float, most> all{};
        if (!v.IsArray() || v.Size() < least || v.Size() > most)
            return fail("a row of numbers has the wrong length"), all;
        for (rapidjson::SizeType i = 0; i < v.Size(); i++) all[i] = number(v[i]);
        return all;
    }
    std::string string(const Json& v) {
        if (v.IsString()) return {v.GetString(), v.GetStringLength()};
        fail("a text is not one");
        return {};
    }
    Point point(const Json& v) {
        const auto [x, y] = numbers<2>(v);
        return {x, y};
    }
    Size size(const Json& v) {
        const auto [width, height] = numbers<2>(v);
        return {width, height};
    }
    // Values beyond the range are clamped and fractions cut off: 300 becomes 255, -5 becomes 0 and
    // 12.9 becomes 12.
    Colour colour(const std::array<float, 3>& c) {
        const auto part = [](float f) { return uint8_t(std::clamp(f, 0.f, 255.f)); };
        return {part(c[0]), part(c[1]), part(c[2])};
    }

    // ---- values by their key, into where they belong
    void read(const Json& from, const char* key, float& to) {
        // In all these overloads a missing key leaves `to` as it was, so the defaults in Part and
        // Tracks hold.
        if (const auto v = get(from, key)) to = number(*v);
    }
    void read(const Json& from, const char* key, int& to) {
        // The fraction is cut off towards zero: 2.7 gives 2.
        if (const auto v = get(from, key)) to = int(number(*v));
    }
    void read(const Json& from, const char* key, bool& to) {
        if (const auto v = get(from, key))
            to = v->IsBool() ? v->GetBool() : (fail("a mark is neither true nor false"), false);
    }
    void read(const Json& from, const char* key, std::string& to) {
        if (const auto v = get(from, key)) to = string(*v);
    }
    void read(const Json& from, const char* key, Point& to) {
        if (const auto v = get(from, key)) to = point(*v);
    }
    void read(const Json& from, const char* key, std::optional<Size>& to) {
        if (const auto v = get(from, key)) to = size(*v);
    }
    void read(const Json& from, const char* key, std::optional<Colour>& to) {
        if (const auto v = get(from, key)) to = colour(numbers<3>(*v));
    }

    // Reads one node and, through itself, all below it. After a fault it may return a part that is
    // only half filled.
    Part part(const Json& from, int depth) {
        Part part;
        if (!from.IsObject() || depth > deepest) return fail("a node is not one, or too deep"), part;
        // The place in this list is cast to Part::Kind, so both must keep the same order.
        static constexpr std::array kinds{"node",  "picture", "button", "text",   "letters", "bar",
                                          "panel", "box",     "list",   "layout", "figure",  "particles"};
        std::string kind;
        read(from, "kind", kind);
        const auto known = std::find(kinds.begin(), kinds.end(), kind);
        // A node without a kind ends here too, as the empty word is not in the list.
        if (known == kinds.end()) return fail("an unknown kind of node"), part;
        part.kind = Part::Kind(known - kinds.begin());

        read(from, "name", part.name);
        read(from, "data", part.data);
        read(from, "at", part.at);
        read(from, "scale", part.scale);
        read(from, "skew", part.skew);
        read(from, "anchor", part.anchor);
        read(from, "size", part.size);
        read(from, "turn", part.turn);
        read(from, "z", part.z);
        read(from, "opacity", part.opacity);
        read(from, "colour", part.colour);
        read(from, "hidden", part.hidden);
        // Three keys share one field; if a node has several of them, the last in this row wins.
        for (const char* key : {"picture", "words", "file"}) read(from, key, part.shows);
        read(from, "pressed", part.pressed);
        read(from, "disabled", part.disabled);
        // For a text, "font" is a number, the size in points, and "face" names the font. For the
        // other kinds "font" is a name.
        if (part.kind == Part::Kind::text) {
            read(from, "font", part.points);
            read(from, "face", part.font);
            if (const auto edge = get(from, "outline")) {
                // Red, green, blue and perhaps a width. Without the fourth number the width is 0,
                // and the layout then derives one from the size of the letters.
                const auto [r, g, b, width] = numbers<3, 4>(*edge);
                part.edge = colour({r, g, b});
                part.edgeWidth = width;
            }
        } else {
            read(from, "font", part.font);
        }
        read(from, "clip", part.clip);
        read(from, "align", part.align);
        read(from, "ways", part.ways);
        read(from, "percent", part.percent);
        if (const auto inner = get(from, "inner")) part.inner = size(*inner);
        read(from, "blocks", part.blocks);
        read(from, "cuts", part.cuts);
        read(from, "glows", part.glows);
        read(from, "colourless", part.colourless);
        read(from, "backwards", part.backwards);

        if (const auto children = get(from, "children")) {
            if (!children->IsArray()) return fail("children are not in a row"), part;
            part.children.reserve(children->Size());
            // `this->` is needed because the local `part` hides the method.
            for (const auto& child : children->GetArray()) part.children.push_back(this->part(child, depth + 1));
        }
        return part;
    }

    // ---- the timeline

    int ease(const Json& v) {
        // The place in this list is later cast to Ease, so the two orders must agree.
        static constexpr std::array easings{"sineIn",  "sineOut",  "sineInOut",  "cubicIn", "cubicOut", "cubicInOut",
                                            "quartIn", "quartOut", "quartInOut", "backIn",  "backOut",  "backInOut"};
        const std::string name = string(v);
        if (name == "jump") return Tracks::jump;
        const auto known = std::find(easings.begin(), easings.end(), name);
        if (known == easings.end()) fail("an unknown easing");
        // For an unknown name this is one past the last easing, but the fault noted above keeps
        // the file from being used.
        return int(known - easings.begin());
    }

    /// [frame, value ..., easing]; an even pace has none.
    Tracks::Key key(const Json& v, Tracks::Property property, Tracks& tracks) {
        // In the order of Tracks::Property: a colour takes three values, a turn one.
        static constexpr rapidjson::SizeType values[] = {2, 2, 1, 2, 1, 3, 1, 1}; // of each property
        const auto count = values[size_t(property)];
        Tracks::Key key{0, {}, Tracks::even};
        // The frame, the values and perhaps an easing: a colour key has four or five entries, a
        // turn two or three.
        if (!v.IsArray() || v.Size() < 1 + count || v.Size() > 2 + count) return fail("a key is not one"), key;
        key.frame = number(v[0]);
        if (property == Tracks::Property::picture) {
            // The value is an index into `pictures`. Each key adds its own entry, even when the
            // name is there already.
            key.value[0] = float(tracks.pictures.size());
            tracks.pictures.push_back(string(v[1]));
        } else {
            for (rapidjson::SizeType i = 0; i < count; i++) key.value[i] = number(v[1 + i]);
        }
        if (v.Size() > 1 + count) key.ease = ease(v[1 + count]);
        return key;
    }

    // Appends one node's tracks and their keys to the shared rows. Each level notes where its part
    // begins and how many entries follow, so the entries of one node or track must be added
    // without others between them.
    void track(const Json& from, Tracks& tracks) {
        static constexpr std::array properties{"at",      "scale",  "turn",    "skew",
                                               "opacity", "colour", "visible", "picture"};
        std::string path;
        if (!from.IsObject()) return fail("a track is not one");
        read(from, "node", path);
        Tracks::Moved moved{{}, tracks.tracks.size(), 0};
        // "body/arm" is cut at 4 and gives "body", then "arm" from 5 to 8; `begin` is then 9 and
        // the loop ends. An empty path gives one empty name.
        for (size_t begin = 0; begin <= path.size();) {
            const size_t end = std::min(path.find('/', begin), path.size());
            moved.path.push_back(path.substr(begin, end - begin));
            begin = end + 1;
        }
        // `i` becomes the Tracks::Property, so the names must stand in the order of that enum.
        for (size_t i = 0; i < properties.size(); i++) {
            const auto keys = get(from, properties[i]);
            if (!keys) continue;
            // At least one key is needed, because the timeline falls back on the first when the
            // frame lies before it.
            if (!keys->IsArray() || keys->Empty()) return fail("a track has no keys");
            const auto property = Tracks::Property(i);
            tracks.tracks.push_back({property, tracks.keys.size(), keys->Size()});
            float last = 0;
            for (const auto& one : keys->GetArray()) {
                tracks.keys.push_back(key(one, property, tracks));
                // The search for a frame relies on rising order. Two keys may share a frame, but
                // the first may not lie before frame 0.
                if (tracks.keys.back().frame < last) return fail("keys are out of order");
                last = tracks.keys.back().frame;
            }
        }
        moved.count = tracks.tracks.size() - moved.first;
        tracks.nodes.push_back(std::move(moved));
    }

    std::shared_ptr<const Tracks> tracks(const Json& from, const std::string& file) {
        const auto all = std::make_shared<Tracks>();
        all->file = file;
        read(from, "length", all->length);
        if (const auto rows = get(from, "tracks")) {
            if (!rows->IsArray()) return fail("tracks are not in a row"), all;
            for (const auto& row : rows->GetArray()) track(row, *all);
        }
        if (const auto clips = get(from, "clips")) {
            if (!clips->IsObject()) return fail("clips have no names"), all;
            for (const auto& [name, frames] : clips->GetObject()) {
                const auto [first, last] = numbers<2>(frames);
                // The frames lose their fraction. When a name comes twice, the later clip replaces
                // the earlier.
                all->clips[string(name)] = {int(first), int(last)};
            }
        }
        return all;
    }
};

} // namespace

std::shared_ptr<const Packed> unpack(const std::string& file, const std::string& text, std::string& fault) {
    rapidjson::Document json;
    // The iterative parser keeps its state on the heap, so deeply nested text does not use up the
    // call stack before part() can count the levels.
    json.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    if (json.HasParseError()) {
        fault = format("%s at character %zu", rapidjson::GetParseError_En(json.GetParseError()), json.GetErrorOffset());
        return nullptr;
    }
    Reader reader;
    const auto packed = std::make_shared<Packed>();
    packed->root = reader.part(json, 0);
    // Only after a root without faults is it certain that `json` is an object, which tracks()
    // needs for its lookups.
    if (reader.fault.empty()) packed->tracks = reader.tracks(json, file);
    fault = reader.fault;
    return fault.empty() ? packed : nullptr;
}

} // namespace engine::layout
