/*
 * Opens the hidden window and its OpenGL ES context at first use and keeps a list of the resources
 * that have a copy there. A resource enters the list by hold and leaves it by release or detach.
 * When swap notices a reset, lose drops the collected quads, makes the listed resources forget
 * their copies, builds a new context and then calls lost. GL counts pixel rows from the bottom and
 * the callers count from the top, so copy, read and setScissor convert.
 */
#include "platform/gpu/GpuDevice.h"

#include "platform/core/Log.h"
#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/Gl.h"
#include "platform/gpu/Quads.h"
#include "platform/gpu/Target.h"

#include <SDL.h>

#include <algorithm>
#include <array>

// --- The window and its context ----------------------------------------------------------------------------------

GpuDevice::State::State() {
    // The client asks for OpenGL ES, which X11 gives through EGL only.
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // Ctrl-C ends the program, and asks nobody
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Error(std::string("no display: ") + SDL_GetError());
    // Where nothing can be seen, the window system draws into memory by itself.
    if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !SDL_GetHint(SDL_HINT_VIDEODRIVER))
        throw Error("no display (SDL_VIDEODRIVER=offscreen draws without one)");
    // The attributes come before the window, since its pixel format is chosen by them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    // Never unloaded: a second device, as in tests, then opens in a moment instead of half a second.
    SDL_GL_LoadLibrary(nullptr);
    window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, 1000, 600,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIDDEN);
    try {
        if (!window) throw Error(std::string("no window: ") + SDL_GetError());
        createContext();
    } catch (...) {
        // The destructor doesn't run when the constructor throws, so the window is closed here.
        if (window) SDL_DestroyWindow(window);
        throw;
    }
}

GpuDevice::State::~State() {
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
}

void GpuDevice::State::createContext() {
    // Drivers that can tell of a reset are asked to; the others refuse the wish.
    for (int reset : {SDL_GL_CONTEXT_RESET_LOSE_CONTEXT, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION}) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, reset);
        context = SDL_GL_CreateContext(window);
        if (context) break;
    }
    if (!context) throw Error(std::string("no OpenGL ES 3: ") + SDL_GetError());
    SDL_GL_SetSwapInterval(0);
    auto text = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    renderer = text ? text : "";
    glGenVertexArrays(1, &vertexArray);
    glBindVertexArray(vertexArray);
    // A new vertex array starts with its inputs switched off, so the count starts again too, also
    // after a loss.
    inputs = 0;
    makeQuadIndices();
}

void GpuDevice::State::makeQuadIndices() {
    // The corners 0 to 3 of a quad make the triangles 0 1 2 and 2 1 3; the second quad gets 4 5 6
    // and 6 5 7. The highest index is 8192 * 4 - 1 = 32767, which fits into 16 bits.
    static constexpr auto indices = [] {
        std::array<uint16_t, QUADS * 6> all{};
        for (int i = 0; i < QUADS * 6; ++i)
            all[static_cast<size_t>(i)] =
                static_cast<uint16_t>(i / 6 * 4 + std::array{0, 1, 2, 2, 1, 3}[static_cast<size_t>(i % 6)]);
        return all;
    }();
    glGenBuffers(1, &quadVertices);
    glGenBuffers(1, &quadIndices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, quadIndices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
}

// Switches only the difference: going from 3 inputs to 1 turns off number 2, then number 1.
void GpuDevice::State::setInputs(int count) {
    for (; inputs < count; ++inputs) glEnableVertexAttribArray(static_cast<GLuint>(inputs));
    while (inputs > count) glDisableVertexAttribArray(static_cast<GLuint>(--inputs));
}

// --- The device --------------------------------------------------------------------------------------------------

GpuDevice& GpuDevice::instance() { return perWorker<GpuDevice>(); }

GpuDevice::GpuDevice() : quads_(std::make_unique<Quads>()) {}

// The quads go first, for they hold references to targets and textures. Resources that outlive the
// device lose their pointer to it in forgetAll, so their own destructors leave it alone.
GpuDevice::~GpuDevice() {
    quads_.reset();
    if (!state_) return;
    state_->screen = {};
    forgetAll();
}

GpuDevice::State& GpuDevice::state() {
    if (!state_) state_ = std::make_unique<State>();
    return *state_;
}

SDL_Window* GpuDevice::window() { return state().window; }
Quads& GpuDevice::quads() { return *quads_; }
const std::string& GpuDevice::renderer() { return state().renderer; }
bool GpuDevice::isSoftware() {
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader"},
                               [this](const char* driver) { return renderer().find(driver) != std::string::npos; });
}

const Ref<Target>& GpuDevice::screen() {
    State& s = state();
    int width, height;
    SDL_GL_GetDrawableSize(s.window, &width, &height);
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (!s.screen) s.screen = Target::ofWindow(width, height);
    else if (s.screen->width() != width || s.screen->height() != height) s.screen->resize(width, height);
    return s.screen;
}

void GpuDevice::swap() {
    quads_->flush();
    SDL_GL_SwapWindow(state().window);
    finishSoftware();
    // The reset status belongs to this extension and is asked for only where the driver has it.
    bool tellsReset = epoxy_has_gl_extension("GL_KHR_robustness");
    if (tellsReset && glGetGraphicsResetStatusKHR() != GL_NO_ERROR) {
        Log::warning("the GPU was reset");
        lose();
    }
}

void GpuDevice::finishSoftware() {
    if (isSoftware()) glFinish();
}

// With device_ cleared, a later release can't delete a name of the lost context, and hold can list
// the resource again.
void GpuDevice::forgetAll() {
    std::vector<GpuResource*> held;
    held.swap(state_->held);
    for (GpuResource* resource : held) {
        resource->device_ = nullptr;
        resource->forget();
    }
}

void GpuDevice::lose() {
    State& s = state();
    quads_->drop();
    forgetAll();
    SDL_GL_DeleteContext(s.context);
    s.context = nullptr;
    s.createContext();
    // Comes last, so that the handlers find a working context.
    lost.call();
}

void GpuDevice::releaseAll() {
    quads_->drop();
    // release takes each resource out of the list, so the loop runs over a copy of it.
    std::vector<GpuResource*> held = state().held;
    for (GpuResource* resource : held) resource->release();
}

void GpuDevice::copy(Target& from, Target& to) {
    from.bindForReading();
    to.bind();
    // Bound after to.bind(), so that the source is right whatever that call has bound.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from.frame_);
    glDisable(GL_SCISSOR_TEST);
    const int width = std::min(from.width(), to.width()), height = std::min(from.height(), to.height());
    // Lines up the top edges: from 100 rows into 80, the source rows are 20 to 100.
    glBlitFramebuffer(0, from.height() - height, width, from.height(), 0, to.height() - height, width, to.height(),
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void GpuDevice::read(Target& target, Bitmap& bitmap) {
    int width = std::min(target.width(), bitmap.width()), height = std::min(target.height(), bitmap.height());
    if (width <= 0 || height <= 0) return;
    target.bindForReading();
    std::vector<uint32_t> rows(static_cast<size_t>(width) * static_cast<size_t>(height));
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, target.height() - height, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());

    uint32_t solid = bitmap.transparent() ? 0 : 0xFF000000;
    std::span<uint32_t> out = bitmap.edit();
    for (int y = 0; y < height; ++y) { // the lowest row comes first
        const uint32_t* from = &rows[static_cast<size_t>(height - 1 - y) * static_cast<size_t>(width)];
        uint32_t* to = &out[static_cast<size_t>(y) * static_cast<size_t>(bitmap.width())];
        for (int x = 0; x < width; ++x) {
            uint32_t abgr = from[x];
            // The bytes R, G, B, A read as 0xAABBGGRR on a little-endian processor, so red and
            // blue change places: 0xFF0000FF becomes 0xFFFF0000.
            uint32_t argb = (abgr & 0xFF00FF00) | (abgr & 0xFF) << 16 | (abgr >> 16 & 0xFF);
            // Opaque pixels are the same with and without premultiplied alpha and skip the
            // conversion. A bitmap without transparency gets full alpha in any case.
            to[x] = (argb >> 24 == 0xFF ? argb : fromPremultiplied(argb)) | solid;
        }
    }
}

void setScissor(const Rect& area, int targetHeight) {
    glEnable(GL_SCISSOR_TEST);
    // In a target 600 high, an area from y 10 to 110 begins 600 - 110 = 490 rows above the bottom.
    glScissor(toInt32(area.x), targetHeight - toInt32(area.bottom()), toInt32(area.width), toInt32(area.height));
}

void flushQuads() { GpuDevice::instance().quads().flush(); }

// --- What lives on the GPU ---------------------------------------------------------------------------------------

GpuResource::~GpuResource() { detach(); }

void GpuResource::hold() {
    if (device_) return;
    GpuDevice& device = GpuDevice::instance();
    auto& held = device.state().held;
    device_ = &device;
    place_ = held.size();
    held.push_back(this);
}

// Does nothing without a copy, as after a loss. free comes before forget, which in Program clears
// the very name that free needs.
void GpuResource::release() {
    if (!device_) return;
    free();
    forget();
    detach();
}

// Moves the last resource into the gap, so the cost doesn't grow with the list: of three, removing
// place 0 brings the one from place 2 there. Whoever is moved must learn its new place, or its own
// removal would hit another resource.
void GpuResource::detach() {
    if (!device_) return;
    auto& held = device_->state().held;
    held[place_] = held.back();
    held[place_]->place_ = place_;
    held.pop_back();
    device_ = nullptr;
}
