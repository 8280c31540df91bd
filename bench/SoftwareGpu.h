// A GPU without a screen, whose pixels the processor draws.
#pragma once

#include <GLES3/gl3.h>
#include <SDL.h>

#include <memory>

#include "engine/graphics/gl/GlPainter.h"

struct SoftwareGpu {
    static constexpr int width = 1280, height = 720;

    /// Without pixels, only a corner of the picture is there to be drawn on.
    explicit SoftwareGpu(bool pixels) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        window = SDL_CreateWindow("", 0, 0, pixels ? width : 64, pixels ? height : 36, SDL_WINDOW_OPENGL);
        context = SDL_GL_CreateContext(window);
        painter = std::make_unique<engine::GlPainter>();
    }
    ~SoftwareGpu() {
        painter.reset();
        SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    void frame() const {
        painter->frame(width, height);
        glFinish();
    }
    SDL_Window* window;
    SDL_GLContext context;
    std::unique_ptr<engine::GlPainter> painter;
};
