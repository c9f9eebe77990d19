#pragma once
#include "platform/core/Geometry.h"
#include "platform/gpu/GpuDevice.h"

#include <epoxy/gl.h>

// For the sources of this folder only.

/// The window, its context and what lives in it.
struct GpuDevice::State {
    SDL_Window* window = nullptr;
    void* context = nullptr;
    std::vector<GpuResource*> held;
    Ref<Target> screen;
    std::string renderer;
    GLuint vertexArray = 0;
    GLuint quadVertices = 0, quadIndices = 0;
    static constexpr int QUADS = 8192; // at most in one batch: 16 bits count their corners
    int inputs = 0;                    // vertex inputs that are switched on

    State();
    ~State();
    void createContext();
    void makeQuadIndices();
    void setInputs(int count);
};

/// Limits drawing to a part, from the top left, of a target of that height.
void setScissor(const Rect& area, int targetHeight);

/// Draws what is collected, so that the next GL calls come after it.
void flushQuads();
