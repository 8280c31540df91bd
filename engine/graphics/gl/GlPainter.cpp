#include "engine/graphics/gl/GlPainter.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <cassert>
#include <cstddef>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/graphics/gl/CardTextures.h"

namespace engine {

namespace {

// Every page is a layer of one texture: a single look-up a pixel, whatever a batch draws.
constexpr const char* cornerShader = R"(#version 300 es
uniform vec4 screen; // design points to the card's -1 to 1: factors, then offsets
uniform vec2 sheetSize;
uniform vec2 places[32]; // of the textures: layer, and how much sharper they are drawn
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 pixel;
layout(location = 2) in vec4 cornerColour;
layout(location = 3) in uint cornerKind;
out highp vec2 at;
out mediump vec4 colour;
flat out highp vec2 sheet;
flat out highp uint kind;

void main() {
    gl_Position = vec4(place * screen.xy + screen.zw, 0.0, 1.0);
    at = pixel / sheetSize;
    colour = cornerColour;
    sheet = places[cornerKind & 31u];
    kind = cornerKind;
}
)";

constexpr const char* pixelShader = R"(#version 300 es
precision mediump float;
uniform mediump sampler2DArray sheets;
in highp vec2 at;
in vec4 colour;
flat in highp vec2 sheet;
flat in highp uint kind;
out vec4 result;

void main() {
    vec4 t = (kind & 32u) != 0u ? vec4(1.0) : texture(sheets, vec3(at, sheet.x), sheet.y);
    if ((kind & 64u) != 0u) t.rgb = vec3(dot(t.rgb, vec3(0.299, 0.587, 0.114)));
    result = t * colour;
}
)";
static_assert(Painter::texturesAtOnce == 32 && Painter::noTexture == 32 && Painter::greyKind == 64,
              "as the shaders say");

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
    for (const Buffer& b : buffers) glDeleteBuffers(1, &b.name);
    glDeleteBuffers(1, &indices);
    screen = nullptr;
    card::close();
}

void GlPainter::renew() {
    card::open();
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
    sheetSize = glGetUniformLocation(program, "sheetSize");
    places = glGetUniformLocation(program, "places");

    glGenVertexArrays(1, &shape);
    glBindVertexArray(shape);
    for (Buffer& b : buffers) {
        b.size = 0;
        glGenBuffers(1, &b.name);
    }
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

void GlPainter::readCorners(size_t from) {
    const auto each = GLsizei(sizeof(Corner));
    const auto place = [from](size_t offset) { return reinterpret_cast<const void*>(from * sizeof(Corner) + offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, each, place(offsetof(Corner, x)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, each, place(offsetof(Corner, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, each, place(offsetof(Corner, colour)));
    glVertexAttribIPointer(3, 1, GL_UNSIGNED_INT, each, place(offsetof(Corner, kind)));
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

void GlPainter::send(const std::vector<Batch>& batches, std::span<const Corner> corners) {
    Buffer& buffer = buffers[turn++ % buffers.size()];
    const size_t size = corners.size_bytes();
    glBindBuffer(GL_ARRAY_BUFFER, buffer.name);
    if (buffer.size < size) {
        buffer.size = size * 3 / 2;
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(buffer.size), nullptr, GL_STREAM_DRAW);
    }
    glBufferSubData(GL_ARRAY_BUFFER, 0, GLsizeiptr(size), corners.data());
    for (const Batch& batch : batches) {
        const card::Sheets sheets = card::bind(batch.textures);
        glUniform2f(sheetSize, sheets.width, sheets.height);
        glUniform2fv(places, texturesAtOnce, &sheets.places[0].layer);
        for (size_t from = batch.from; from < batch.to; from += quadsAtOnce * 4) {
            readCorners(from);
            const size_t count = std::min(batch.to - from, quadsAtOnce * 4);
            glDrawElements(GL_TRIANGLES, GLsizei(count / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
        }
    }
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
