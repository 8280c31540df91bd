#include "engine/graphics/gl/GpuTextures.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <utility>

#include "engine/core/Worker.h"
#include "engine/graphics/gl/Atlas.h"

namespace engine::gpu {

namespace {

constexpr size_t mostUnderWay = 16 << 20; // bytes that are read, but not yet on the GPU
constexpr int trayHeight = 512;           // what the GPU takes in a frame: a millisecond, or five on a cheap phone

/// What was read beside the game, until the game's thread takes it.
class Mailbox {
public:
    void put(std::unique_ptr<Upload> one) {
        const std::lock_guard guard(lock);
        uploads.push_back(std::move(one));
        news.notify_one();
    }
    std::vector<std::unique_ptr<Upload>> take(bool waits) {
        std::unique_lock guard(lock);
        if (waits) news.wait(guard, [this] { return !uploads.empty(); });
        return std::exchange(uploads, {});
    }

private:
    std::mutex lock;
    std::condition_variable news;
    std::vector<std::unique_ptr<Upload>> uploads;
};

class Textures {
public:
    ~Textures() {
        while (reading > 0) take(true);
        for (const auto& arrival : arrivals) arrival.upload->texture->state = Texture::unasked;
        for (const auto& asked : ahead)
            if (const auto texture = asked.lock()) texture->state = Texture::unasked;
    }

    void ask(Texture& texture) {
        if (texture.state != Texture::unasked || texture.atHand()) return;
        texture.state = Texture::asked;
        ahead.push_back(texture.weak_from_this());
    }

    bool bring(Texture& texture) {
        if (!texture.atHand()) {
            missing.push_back(texture.shared_from_this());
            return false;
        }
        auto home = std::make_unique<Atlas::Home>(atlas, texture);
        if (texture.pixels()->channels == 1) {
            if (!atlas.settleLetters(*home)) return !(refused = true);
            texture.onGpu = std::move(home);
            return true;
        }
        Upload upload(texture.shared_from_this());
        for (const auto& tile : upload.tiles) {
            Storage fresh(tile.pixels[0].width, tile.pixels[0].height, 1, copies);
            fresh.write({0, 0, 0}, tile.pixels);
            if (!atlas.settle(*home, tile, fresh, {0, 0, 0}, false)) return !(refused = true);
        }
        moveIn(upload, std::move(home));
        return true;
    }

    bool waits() const { return reading > 0 || !arrivals.empty() || !ahead.empty() || !missing.empty(); }

    void prepare() {
        unpack();
        readAhead();
    }

    void prepareAll() {
        do {
            if (reading > 0 && arrivals.empty()) take(true);
            prepare();
        } while (!full && waits());
    }

    bool complete() {
        if ((missing.empty() && !refused) || rounds == enough) {
            rounds = 0;
            return false;
        }
        rounds++;
        refused = false;
        readMissing();
        do {
            if (arrivals.empty() && reading > 0) take(true);
            unpack();
        } while (!full && (reading > 0 || !arrivals.empty()));
        return true;
    }

    Atlas atlas;

private:
    /// A texture that moves in, tile by tile.
    struct Arrival {
        std::unique_ptr<Upload> upload;
        std::unique_ptr<Atlas::Home> home{};
    };

    void take(bool waits) {
        for (auto& upload : mailbox.take(waits)) {
            reading--;
            arrivals.push_back({std::move(upload)});
        }
    }

    /// As much as the GPU takes in a frame.
    void unpack() {
        take(false);
        full = false;
        Storage& tray = trays[Texture::turn % std::size(trays)];
        Shelves free(tray.width, tray.height);
        while (!arrivals.empty() && arrives(arrivals.front(), tray, free)) arrivals.pop_front();
        atlas.keepOneFree();
    }

    /// True when it is there; else it goes on in the next frame.
    bool arrives(Arrival& arrival, Storage& tray, Shelves& free) {
        Upload& upload = *arrival.upload;
        auto& home = arrival.home;
        if (!home) home = std::make_unique<Atlas::Home>(atlas, *upload.texture);
        while (home->tiles.size() < upload.tiles.size()) {
            const auto& tile = upload.tiles[home->tiles.size()];
            const auto at = free.reserve(tile.pixels[0].width, tile.pixels[0].height);
            if (!at) return false;
            tray.write({0, at->x, at->y}, tile.pixels);
            full = !atlas.settle(*home, tile, tray, {0, at->x, at->y}, true);
            if (full) return false;
        }
        underWay -= sizeOf(*upload.texture);
        moveIn(upload, std::move(home));
        return true;
    }

    static void moveIn(Upload& upload, std::unique_ptr<Atlas::Home> home) {
        Texture& texture = *upload.texture;
        home->columns = upload.columns;
        home->tileWidth = upload.tileWidth;
        home->tileHeight = upload.tileHeight;
        texture.state = Texture::unasked;
        texture.solid = std::move(upload.solid);
        texture.onGpu = std::move(home);
    }

    static size_t sizeOf(const Texture& t) { return size_t(t.width) * size_t(t.height) * 4; }

    void readMissing() {
        for (auto& texture : missing) begin(std::move(texture));
        missing.clear();
    }
    void readAhead() {
        readMissing(); // that comes first
        while (!ahead.empty() && underWay < mostUnderWay) {
            if (auto texture = ahead.front().lock()) begin(std::move(texture));
            ahead.pop_front();
        }
    }
    void begin(std::shared_ptr<Texture> texture) {
        if (texture->onGpu || texture->state == Texture::reading) return;
        texture->state = Texture::reading;
        underWay += sizeOf(*texture);
        reading++;
        worker::run(
            [this, held = std::move(texture)]() mutable { mailbox.put(std::make_unique<Upload>(std::move(held))); });
    }

    std::deque<std::weak_ptr<Texture>> ahead;      // asked for
    std::vector<std::shared_ptr<Texture>> missing; // where something should be on the screen
    int reading = 0;
    Mailbox mailbox;
    std::deque<Arrival> arrivals; // read
    size_t underWay = 0;
    bool full = false; // of what is seen right now
    // So often a picture is drawn until it is complete: once more, and whatever the others hide makes room for them.
    static constexpr int enough = 8;
    int rounds = 0;
    bool refused = false; // something at hand found no empty page: the next round keeps one free
    // What comes to the GPU passes through these, in turns: it may still copy from those of the last frames.
    Storage trays[3]{{Texture::pageSize, trayHeight, 1, copies},
                     {Texture::pageSize, trayHeight, 1, copies},
                     {Texture::pageSize, trayHeight, 1, copies}};
};

Textures* textures = nullptr; // a game that ends at once leaves it as it is

} // namespace

void ask(Texture& texture) {
    textures->ask(texture);
}

bool bring(Texture& texture) {
    return textures->bring(texture);
}

bool waits() {
    return textures->waits();
}

void prepare() {
    textures->prepare();
}

void prepareAll() {
    textures->prepareAll();
}

bool complete() {
    return textures->complete();
}

std::array<float, Painter::mostPages> bind() {
    return textures->atlas.bind();
}

void open() {
    Storage::forgetAll();
    delete textures;
    textures = new Textures;
}

void close() {
    delete std::exchange(textures, nullptr);
}

} // namespace engine::gpu
