#include "engine/graphics/gl/CardTextures.h"

#include <GLES3/gl3.h>

#include <future>
#include <map>
#include <utility>

#include "engine/graphics/Texture.h"

namespace engine::card {

namespace {

constexpr GLenum sheets = GL_TEXTURE_2D_ARRAY;
// Each copy is half as large. Smaller than a quarter nothing is shown, and the gap between two pictures is made for
// that.
constexpr int copies = 3;

// How much sharper than the nearest copy: a picture is rather reduced a little than enlarged.
constexpr float pictureSharpness = -0.25f, letterSharpness = -copies;

/// Counts the contexts. 0 or less: there is none.
int context = 0;

GLuint newTexture(GLint smallest) {
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(sheets, name);
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(sheets, side, GL_CLAMP_TO_EDGE);
    glTexParameteri(sheets, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // The nearest copy alone: a mixture of two would cost a third more of every pixel.
    glTexParameteri(sheets, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(sheets, GL_TEXTURE_MAX_LEVEL, smallest);
    return name;
}

/// All pages.
struct Book {
    GLuint name = 0;
    int layers = 0;
    std::vector<int> free;

    /// Makes room for so many more pages. The card itself copies those that it has.
    void reserve(size_t pages) {
        if (pages <= free.size()) return;
        const int before = layers;
        for (size_t i = free.size(); i < pages; i++) free.push_back(layers++);
        const GLuint old = std::exchange(name, newTexture(copies - 1));
        glTexStorage3D(sheets, copies, GL_RGBA8, Texture::pageSize, Texture::pageSize, layers);
        if (!old) return;
        GLint reading = 0;
        glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &reading);
        GLuint source = 0;
        glGenFramebuffers(1, &source);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
        for (int layer = 0; layer < before; layer++) {
            for (int copy = 0, size = Texture::pageSize; copy < copies; copy++, size /= 2) {
                glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, old, copy, layer);
                glCopyTexSubImage3D(sheets, copy, 0, 0, layer, 0, 0, size, size);
            }
        }
        glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(reading));
        glDeleteFramebuffers(1, &source);
        glDeleteTextures(1, &old);
    }
    int take() {
        const int layer = free.back();
        free.pop_back();
        return layer;
    }
} book;

struct CardTexture : Texture::OnCard {
    explicit CardTexture(const Texture& t) : isPage(t.isPage), layer(isPage ? book.take() : 0) {}
    ~CardTexture() override {
        if (madeIn != context) return;
        if (isPage)
            book.free.push_back(layer);
        else
            glDeleteTextures(1, &name);
    }
    const bool isPage;
    const int layer;
    GLuint name = 0; // of one that stands alone
    int width = Texture::pageSize, height = Texture::pageSize;
    bool letters = false;
    const int madeIn = context;
};

CardTexture* onCard(const Texture& texture) {
    auto* known = static_cast<CardTexture*>(texture.onCard.get());
    return known && known->madeIn == context ? known : nullptr;
}

/// The card keeps letters as white pictures. Rows from..to of them, or what is a picture already.
Pixels white(const Pixels& letters, int from, int to) {
    Pixels made(letters.width, to - from);
    const uint8_t* alpha = letters.at(0, from);
    auto* pixels = reinterpret_cast<uint32_t*>(made.bytes.get());
    for (size_t i = 0, count = made.size() / 4; i < count; i++) pixels[i] = alpha[i] * 0x01010101u;
    return made;
}

/// Half as wide and high, each pixel the mean of four: red and blue side by side, then green and alpha.
Pixels halved(const Pixels& whole) {
    Pixels half(whole.width / 2, whole.height / 2);
    for (int y = 0; y < half.height; y++) {
        const auto *above = reinterpret_cast<const uint32_t*>(whole.at(0, 2 * y)), *below = above + whole.width;
        auto* to = reinterpret_cast<uint32_t*>(half.at(0, y));
        for (int x = 0; x < half.width; x++) {
            const uint32_t four[] = {above[2 * x], above[2 * x + 1], below[2 * x], below[2 * x + 1]};
            uint32_t even = 0x20002, odd = 0x20002;
            for (const uint32_t pixel : four) even += pixel & 0xff00ff, odd += pixel >> 8 & 0xff00ff;
            to[x] = (even >> 2 & 0xff00ff) | (odd >> 2 & 0xff00ff) << 8;
        }
    }
    return half;
}

/// A texture as the card takes it.
struct Ready {
    PixelsPtr whole;
    std::vector<Pixels> smaller; // of a page
    bool letters;
};

Ready read(Texture& texture) {
    Ready ready{texture.pixels(), {}, false};
    ready.letters = ready.whole->channels == 1;
    if (ready.letters)
        ready.whole = std::make_shared<Pixels>(white(*ready.whole, 0, ready.whole->height));
    else if (texture.solid.empty())
        texture.solid = Solid(*ready.whole);
    for (int copy = 1; texture.isPage && !ready.letters && copy < copies; copy++) {
        ready.smaller.push_back(halved(copy == 1 ? *ready.whole : ready.smaller.back()));
    }
    return ready;
}

void fill(CardTexture& card, const Ready& ready) {
    const Pixels& whole = *ready.whole;
    card.letters = ready.letters;
    if (card.isPage) {
        const auto copy = [&](int number, const Pixels& p) {
            glTexSubImage3D(sheets, number, 0, 0, card.layer, p.width, p.height, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                            p.bytes.get());
        };
        copy(0, whole);
        for (size_t i = 0; i < ready.smaller.size(); i++) copy(int(i) + 1, ready.smaller[i]);
        return;
    }
    card.name = newTexture(copies - 1);
    card.width = whole.width;
    card.height = whole.height;
    glTexImage3D(sheets, 0, GL_RGBA8, whole.width, whole.height, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, whole.bytes.get());
    glGenerateMipmap(sheets);
}

/// Letters that have joined a page.
void refresh(const CardTexture& card, Texture& texture) {
    const auto [from, to] = texture.changed;
    const Pixels rows = white(*texture.pixels(), from, to);
    glTexSubImage3D(sheets, 0, 0, from, card.layer, rows.width, rows.height, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                    rows.bytes.get());
}

} // namespace

Sheets bind(const std::vector<std::shared_ptr<Texture>>& textures) {
    // What is new is read side by side: a new screen brings several at once.
    std::map<Texture*, std::future<Ready>> reading;
    size_t pages = 0;
    for (const auto& texture : textures) {
        if (onCard(*texture)) continue;
        pages += texture->isPage;
        reading.emplace(texture.get(), std::async(std::launch::async, [&] { return read(*texture); }));
    }
    book.reserve(pages);

    Sheets bound;
    for (size_t i = 0; i < textures.size(); i++) {
        Texture& texture = *textures[i];
        auto* card = onCard(texture);
        const bool known = card;
        if (!known) {
            auto made = std::make_unique<CardTexture>(texture);
            card = made.get();
            texture.onCard = std::move(made);
        }
        glBindTexture(sheets, card->isPage ? book.name : card->name);
        if (!known)
            fill(*card, reading.at(&texture).get());
        else if (texture.changed.from < texture.changed.to)
            refresh(*card, texture);
        texture.changed = {};
        bound.places[i] = {float(card->layer), card->letters ? letterSharpness : pictureSharpness};
        bound.width = float(card->width);
        bound.height = float(card->height);
    }
    return bound;
}

void open() {
    context = std::abs(context) + 1;
    book = {};
}

void close() {
    if (book.name) glDeleteTextures(1, &book.name);
    context = -context;
}

} // namespace engine::card
