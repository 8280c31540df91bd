// The GPU's pages and what stands on them. The atlas never grows: whatever was not seen for longest makes room.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/graphics/Painter.h"
#include "engine/graphics/Shelves.h"
#include "engine/graphics/gl/Storage.h"
#include "engine/graphics/gl/Upload.h"

namespace engine::gpu {

class Atlas {
public:
    ~Atlas();

    /// Where a texture lives on the GPU. Its end makes room.
    struct Home : OnGpu {
        Home(Atlas&, Texture&);
        ~Home() override;
        Atlas& atlas;
        Texture& texture;
        bool letters = false;
        int rows = 0; // of letters
    };

    /// Copies a home's next tile to a page, from where the GPU has it. False when all pages are full of what is seen
    /// right now. While a frame is drawn, what stands there already may not move.
    bool settle(Home&, const Upload::Tile&, const Storage& from, const Storage::Place&, bool othersMove);
    /// A page for letters, which follow by themselves.
    bool settleLetters(Home&);
    /// Keeps a page free for what comes in the middle of a frame.
    void keepOneFree();
    /// Draws from it. For each page it says how many smaller copies to pass over.
    std::array<float, Painter::mostPages> bind();

private:
    struct Stand {
        Home* home;
        size_t number; // of its tiles
        int x, y, width, height;
        int area() const { return width * height; }
    };
    struct Page {
        Shelves shelves{Texture::pageSize, Texture::pageSize};
        std::vector<Stand> stands;
    };
    struct Place : Storage::Place {
        Page* page = nullptr;
    };
    Place room(int width, int height, bool lastPage, const Page* but = nullptr);
    bool makeRoom();
    bool move(const Stand&, Page& from);
    void leave(const Home&);
    void drop(Home&);
    void refresh(Home&);

    // The busiest screens show ten pages full of pictures. The others hold what was seen before, or comes next.
    static constexpr int pageCount = 24;
    static_assert(pageCount <= int(Painter::mostPages));
    Storage storage{Texture::pageSize, Texture::pageSize, pageCount, copies};
    std::array<Page, pageCount> pages;
};

} // namespace engine::gpu
