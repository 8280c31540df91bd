// The letters that texts are drawn with. Each stands once on a page that all texts share, in every size and outline
// that is asked for; a page that no text holds any more gives its room to others.
#pragma once

#include <array>
#include <unordered_map>
#include <vector>

#include "engine/graphics/Font.h"
#include "engine/graphics/Shelves.h"
#include "engine/graphics/Texture.h"

namespace engine {

struct DrawnLetter {
    Texture* page = nullptr; // null: a blank. Whoever goes on drawing the letter holds its page.
    Rect pixels;             // on the page
    Point from;              // its bottom left, in pixels from the letter's place on the base line
};

class GlyphAtlas {
public:
    static GlyphAtlas& get();
    static constexpr int largest = 256; // pixels: larger letters are stretched
    static constexpr int fine = 64;     // an edge is counted in such parts of a pixel

    /// A letter of this size. With an edge it is that much thicker all around: what is drawn below it as an outline.
    const DrawnLetter& find(const Font::Letter&, int size, int edge);
    int pages() const { return int(used.size()); }
    /// Forgets all: for tests.
    void forget();

private:
    struct Key {
        const Font* font;
        unsigned shape;
        int size, edge;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        size_t operator()(const Key& k) const {
            return (size_t(k.shape) << 20 ^ size_t(k.size) << 10 ^ size_t(k.edge)) * 0x9e3779b97f4a7c15u ^
                   size_t(k.font);
        }
    };
    struct Page : KeptTexture {
        Page();
        Shelves shelves{pageSize, pageSize};
    };
    DrawnLetter draw(const Key&);
    DrawnLetter put(const Pixels&);

    std::unordered_map<Key, DrawnLetter, Hash> letters;
    struct Recent {
        Key key{};
        const DrawnLetter* letter = nullptr;
    };
    std::array<Recent, 256> recent; // found last: most letters are asked for again and again
    std::vector<std::shared_ptr<Page>> used;
};

} // namespace engine
