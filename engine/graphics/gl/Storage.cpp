#include "engine/graphics/gl/Storage.h"

#include <GLES3/gl3.h>

namespace engine::gpu {

namespace {

constexpr GLenum sheets = GL_TEXTURE_2D_ARRAY;
int lives = 0;

size_t sizeOf(int width, int height, int layers, int copies) {
    size_t all = 0;
    for (int copy = 0; copy < copies; copy++) all += size_t(width >> copy) * size_t(height >> copy) * 4;
    return all * size_t(layers);
}

} // namespace

Storage::Storage(int w, int h, int layers, int copies)
    : width(w), height(h), bytes(sizeOf(w, h, layers, copies)), madeIn(lives) {
    glGenTextures(1, &name);
    bind();
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(sheets, side, GL_CLAMP_TO_EDGE);
    glTexParameteri(sheets, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // The nearest copy alone: a mixture of two would cost a third more of every pixel.
    glTexParameteri(sheets, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexStorage3D(sheets, copies, GL_RGBA8, width, height, layers);
    Pixels::Memory::take(ptrdiff_t(bytes));
}

Storage::~Storage() {
    if (madeIn == lives) glDeleteTextures(1, &name);
    Pixels::Memory::take(-ptrdiff_t(bytes));
}

void Storage::forgetAll() {
    lives++;
}

void Storage::bind() const {
    glBindTexture(sheets, name);
}

void Storage::write(const Place& to, const std::vector<Pixels>& pictures) {
    bind();
    for (size_t i = 0; i < pictures.size(); i++) {
        const Pixels& p = pictures[i];
        glTexSubImage3D(sheets, GLint(i), to.x >> i, to.y >> i, to.layer, p.width, p.height, 1, GL_RGBA,
                        GL_UNSIGNED_BYTE, p.bytes.get());
    }
}

void Storage::take(const Place& to, const Storage& from, const Place& at, int w, int h, int copies) {
    GLint reading = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &reading);
    GLuint source = 0;
    glGenFramebuffers(1, &source);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    bind();
    for (int i = 0; i < copies; i++) {
        glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, from.name, i, at.layer);
        glCopyTexSubImage3D(sheets, i, to.x >> i, to.y >> i, to.layer, at.x >> i, at.y >> i, w >> i, h >> i);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(reading));
    glDeleteFramebuffers(1, &source);
}

} // namespace engine::gpu
