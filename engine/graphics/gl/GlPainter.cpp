#include "engine/graphics/gl/GlPainter.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <cassert>
#include <cstddef>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/graphics/gl/GpuTextures.h"

namespace engine {

namespace {

// Every page is a layer of one texture: a single look-up a pixel, whatever is drawn.
constexpr const char* pieceShader = R"(#version 300 es
uniform vec4 screen; // design points to the GPU's -1 to 1: factors, then offsets
uniform float sharper[32]; // each page: how many smaller copies to pass over
layout(location = 0) in vec4 first; // on the screen, and in pixels of the sheet
layout(location = 1) in vec4 across;
layout(location = 2) in vec4 up;
layout(location = 3) in vec4 firstColour;
layout(location = 4) in vec4 acrossColour;
layout(location = 5) in vec4 upColour;
layout(location = 6) in uint pieceKind;
out highp vec2 at;
out mediump vec4 colour;
flat out highp vec2 sheet; // page, sharper
flat out highp uint kind;

void main() {
    float right = float(gl_VertexID & 1), top = float(gl_VertexID >> 1);
    if ((pieceKind & 128u) != 0u) top -= right * top; // a triangle: the fourth corner lies on the second
    vec4 corner = first + right * (across - first) + top * (up - first);
    gl_Position = vec4(corner.xy * screen.xy + screen.zw, 0.0, 1.0);
    at = corner.zw / 1024.0;
    colour = firstColour + right * (acrossColour - firstColour) + top * (upColour - firstColour);
    sheet = vec2(float(pieceKind & 31u), sharper[pieceKind & 31u]);
    kind = pieceKind;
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
static_assert(Painter::mostPages == 32 && Painter::noTexture == 32 && Painter::greyKind == 64 &&
                  Painter::triangleKind == 128 && Texture::pageSize == 1024,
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
        log("the GPU refuses a shader: %s", complaint.data());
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
    screen = nullptr;
    gpu::close();
}

void GlPainter::renew() {
    quick = false;
    gpu::open();
    prepare();
}

void GlPainter::prepare() {
    program = glCreateProgram();
    for (const GLuint shader : {compiled(GL_VERTEX_SHADER, pieceShader), compiled(GL_FRAGMENT_SHADER, pixelShader)}) {
        glAttachShader(program, shader);
        glDeleteShader(shader); // goes with the program
    }
    glLinkProgram(program);
    glUseProgram(program);
    screenPlace = glGetUniformLocation(program, "screen");
    sharper = glGetUniformLocation(program, "sharper");

    glGenVertexArrays(1, &shape);
    glBindVertexArray(shape);
    for (Buffer& b : buffers) {
        b.size = 0;
        glGenBuffers(1, &b.name);
    }
    for (GLuint i = 0; i < 7; i++) {
        glEnableVertexAttribArray(i);
        glVertexAttribDivisor(i, 1);
    }
}

void GlPainter::frame(int w, int h) {
    quick = false;
    do show(w, h);
    while (gpu::complete());
}

void GlPainter::quickFrame(int w, int h) {
    if (quick) {
        gpu::prepare();
        return show(w, h);
    }
    gpu::prepareAll(); // also what is seen a moment later
    frame(w, h);
    quick = true;
}

void GlPainter::show(int w, int h) {
    width = w;
    height = h;
    glClearColor(0, 0, 0, 1);
    draw(nullptr, Stage::get().shownIn({float(w), float(h)}), w, h);
}

void GlPainter::ask(Texture& texture) {
    gpu::ask(texture);
}

bool GlPainter::waits() const {
    return quick && gpu::waits();
}

bool GlPainter::bring(Texture& texture) {
    return gpu::bring(texture);
}

/// The stage, or a single node upside down, as pictures lie in memory.
void GlPainter::draw(const Node* node, const Rect& area, int w, int h) {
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

void GlPainter::send(std::span<const Piece> pieces) {
    Buffer& buffer = buffers[turn++ % buffers.size()];
    const size_t size = pieces.size_bytes();
    glBindBuffer(GL_ARRAY_BUFFER, buffer.name);
    if (buffer.size < size) {
        buffer.size = size * 3 / 2;
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(buffer.size), nullptr, GL_STREAM_DRAW);
    }
    glBufferSubData(GL_ARRAY_BUFFER, 0, GLsizeiptr(size), pieces.data());

    const auto each = GLsizei(sizeof(Piece));
    const auto place = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    const size_t corners[] = {offsetof(Piece, first), offsetof(Piece, across), offsetof(Piece, up)};
    for (GLuint i = 0; i < 3; i++) {
        glVertexAttribPointer(i, 4, GL_FLOAT, GL_FALSE, each, place(corners[i]));
        glVertexAttribPointer(3 + i, 4, GL_UNSIGNED_BYTE, GL_TRUE, each, place(offsetof(Piece, colours) + i * 4));
    }
    glVertexAttribIPointer(6, 1, GL_UNSIGNED_INT, each, place(offsetof(Piece, kind)));

    glUniform1fv(sharper, mostPages, gpu::bind().data());
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, GLsizei(pieces.size()));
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
    do draw(&node, {0, 0, size.width, size.height}, w, h);
    while (gpu::complete());
    Pixels taken = readBack(w, h, false);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(window));
    glDeleteRenderbuffers(1, &pixels);
    glDeleteFramebuffers(1, &target);
    return taken;
}

} // namespace engine
