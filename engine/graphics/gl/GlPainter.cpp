#include "engine/graphics/gl/GlPainter.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <cassert>
#include <cstddef>
#include <future>
#include <map>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"

namespace engine {

namespace {

// Sheets are told apart by a number that is the same over a whole quad, so that one batch can draw from several.
constexpr const char* cornerShader = R"(#version 300 es
uniform vec4 screen; // design points to the card's -1 to 1: factors, then offsets
uniform vec2 sheetSizes[9];
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 pixel;
layout(location = 2) in vec4 cornerColour;
layout(location = 3) in uint cornerKind;
out highp vec2 at;
out mediump vec4 colour;
flat out uint kind;

void main() {
    gl_Position = vec4(place * screen.xy + screen.zw, 0.0, 1.0);
    kind = cornerKind;
    at = pixel / sheetSizes[kind & 15u];
    colour = cornerColour;
}
)";

constexpr const char* pixelShader = R"(#version 300 es
precision mediump float;
uniform sampler2D sheets[8];
in highp vec2 at;
in vec4 colour;
flat in highp uint kind;
out vec4 result;

vec4 texel() {
    switch (kind & 15u) {
        case 0u: return texture(sheets[0], at);
        case 1u: return texture(sheets[1], at);
        case 2u: return texture(sheets[2], at);
        case 3u: return texture(sheets[3], at);
        case 4u: return texture(sheets[4], at);
        case 5u: return texture(sheets[5], at);
        case 6u: return texture(sheets[6], at);
        case 7u: return texture(sheets[7], at);
    }
    return vec4(1.0);
}

void main() {
    vec4 t = texel();
    if ((kind & 16u) != 0u) t.rgb = vec3(dot(t.rgb, vec3(0.299, 0.587, 0.114)));
    result = t * colour;
}
)";
static_assert(Painter::texturesAtOnce == 8 && Painter::noTexture == 8 && Painter::greyKind == 16, "as the shaders say");

/// Counts the contexts: what belonged to an earlier one is gone already. 0: there is none.
int context = 0;

struct CardTexture : Texture::OnCard {
    CardTexture() { glGenTextures(1, &name); }
    ~CardTexture() override {
        if (madeIn == context) glDeleteTextures(1, &name);
    }
    GLuint name = 0;
    int width = 0, height = 0;
    const int madeIn = context;
};

void fill(CardTexture& card, const Pixels& pixels) {
    card.width = pixels.width;
    card.height = pixels.height;
    const bool letters = pixels.channels == 1;
    glPixelStorei(GL_UNPACK_ALIGNMENT, letters ? 1 : 4);
    glTexImage2D(GL_TEXTURE_2D, 0, letters ? GL_R8 : GL_RGBA8, pixels.width, pixels.height, 0,
                 letters ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.get());
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    if (letters) {
        for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
        }
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    } else {
        // Smaller than a quarter nothing is shown, and the gap between two pictures on a sheet is made for that.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
        glGenerateMipmap(GL_TEXTURE_2D);
    }
}

bool isOnCard(const Texture& texture) {
    const auto* card = static_cast<const CardTexture*>(texture.onCard.get());
    return card && card->madeIn == context;
}

/// Reads the sheets that the card doesn't have yet, side by side: a new screen brings several at once.
std::map<Texture*, std::future<PixelsPtr>> readNew(const std::vector<std::shared_ptr<Texture>>& textures) {
    std::map<Texture*, std::future<PixelsPtr>> reading;
    for (const auto& texture : textures) {
        if (isOnCard(*texture)) continue;
        reading.emplace(texture.get(), std::async(std::launch::async, [&] { return texture->pixels(); }));
    }
    return reading;
}

/// Binds a texture, after bringing to the card what it doesn't have yet.
const CardTexture& bind(Texture& texture, std::map<Texture*, std::future<PixelsPtr>>& read) {
    auto card = static_cast<CardTexture*>(texture.onCard.get());
    const bool known = isOnCard(texture);
    if (!known) {
        auto made = std::make_unique<CardTexture>();
        card = made.get();
        texture.onCard = std::move(made);
    }
    glBindTexture(GL_TEXTURE_2D, card->name);
    auto& rows = texture.changed;
    if (!known) {
        fill(*card, *read.at(&texture).get());
    } else if (rows.from < rows.to) {
        const auto pixels = texture.pixels();
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows.from, pixels->width, rows.to - rows.from,
                        pixels->channels == 1 ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, pixels->at(0, rows.from));
    }
    rows = {};
    return *card;
}

GLuint compiled(GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        std::array<char, 1000> complaint{};
        glGetShaderInfoLog(shader, GLsizei(complaint.size()), nullptr, complaint.data());
        log("the graphics card refuses a shader: %s", complaint.data());
    }
    return shader;
}

Pixels readBack(int width, int height, bool upsideDown) {
    Pixels read(width, height);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.bytes.get());
    for (int y = 0; upsideDown && y < height / 2; y++) {
        std::swap_ranges(read.at(0, y), read.at(0, y) + width * 4, read.at(0, height - 1 - y));
    }
    return read;
}

} // namespace

GlPainter::GlPainter() {
    assert(!screen && "one painter at a time");
    screen = this;
    renew();
}

GlPainter::~GlPainter() {
    glDeleteProgram(program);
    glDeleteVertexArrays(1, &shape);
    const std::array<GLuint, 2> buffers{corners, indices};
    glDeleteBuffers(2, buffers.data());
    screen = nullptr;
    context = -context; // textures that live on no longer reach for the card
}

void GlPainter::renew() {
    context = std::abs(context) + 1;
    prepare();
}

void GlPainter::prepare() {
    program = glCreateProgram();
    for (const GLuint shader : {compiled(GL_VERTEX_SHADER, cornerShader), compiled(GL_FRAGMENT_SHADER, pixelShader)}) {
        glAttachShader(program, shader);
        glDeleteShader(shader); // goes with the program
    }
    glLinkProgram(program);
    glUseProgram(program);
    screenPlace = glGetUniformLocation(program, "screen");
    sheetSizes = glGetUniformLocation(program, "sheetSizes");
    const std::array<GLint, texturesAtOnce> units{0, 1, 2, 3, 4, 5, 6, 7};
    glUniform1iv(glGetUniformLocation(program, "sheets"), texturesAtOnce, units.data());

    glGenVertexArrays(1, &shape);
    glBindVertexArray(shape);
    glGenBuffers(1, &corners);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    const auto each = GLsizei(sizeof(Corner));
    const auto place = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, each, place(offsetof(Corner, x)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, each, place(offsetof(Corner, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, each, place(offsetof(Corner, colour)));
    glVertexAttribIPointer(3, 1, GL_UNSIGNED_INT, each, place(offsetof(Corner, kind)));
    for (GLuint i = 0; i < 4; i++) glEnableVertexAttribArray(i);

    std::vector<uint16_t> triangles;
    triangles.reserve(quadsAtOnce * 6);
    for (size_t first = 0; first < quadsAtOnce * 4; first += 4) {
        for (const size_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(uint16_t(first + corner));
    }
    glGenBuffers(1, &indices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(uint16_t)), triangles.data(),
                 GL_STATIC_DRAW);
}

void GlPainter::frame(int w, int h) {
    width = w;
    height = h;
    glClearColor(0, 0, 0, 1);
    draw(nullptr, Stage::get().size(), width, height);
}

/// The stage, or a single node upside down, as pictures lie in memory.
void GlPainter::draw(const Node* node, Size area, int w, int h) {
    glViewport(0, 0, w, h);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glUseProgram(program);
    glBindVertexArray(shape);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    const float up = node ? -1 : 1;
    glUniform4f(screenPlace, 2 / area.width, up * 2 / area.height, -1, -up);

    begin(area, float(h) / area.height);
    if (node) {
        node->paint(*this, {}, {});
    } else {
        Stage::get().paint(*this);
    }
    finish();
}

void GlPainter::send(const Batch& full) {
    std::array<float, 2 * (texturesAtOnce + 1)> sizes;
    sizes.fill(1);
    auto read = readNew(full.textures);
    for (size_t i = 0; i < full.textures.size(); i++) {
        glActiveTexture(GL_TEXTURE0 + GLenum(i));
        const auto& card = bind(*full.textures[i], read);
        sizes[2 * i] = float(card.width);
        sizes[2 * i + 1] = float(card.height);
    }
    glUniform2fv(sheetSizes, texturesAtOnce + 1, sizes.data());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(full.corners.size() * sizeof(Corner)), full.corners.data(),
                 GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, GLsizei(full.corners.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
}

Pixels GlPainter::read() const {
    return readBack(width, height, true);
}

Pixels GlPainter::photograph(const Node& node, Size size, float perPoint) {
    const int w = std::max(1, int(std::lround(size.width * perPoint))),
              h = std::max(1, int(std::lround(size.height * perPoint)));
    GLint window = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &window);
    GLuint target = 0, pixels = 0;
    glGenFramebuffers(1, &target);
    glGenRenderbuffers(1, &pixels);
    glBindRenderbuffer(GL_RENDERBUFFER, pixels);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, w, h);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, pixels);
    glClearColor(0, 0, 0, 0);
    draw(&node, size, w, h);
    Pixels taken = readBack(w, h, false);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(window));
    glDeleteRenderbuffers(1, &pixels);
    glDeleteFramebuffers(1, &target);
    return taken;
}

} // namespace engine
