#pragma once
#include "platform/core/HandlerList.h"
#include "platform/gpu/GpuResource.h"

#include <memory>
#include <string>

struct DrawCall;
struct SDL_Window;
class Bitmap;
class Quads;
class Target;

/// The process's one OpenGL ES 3 context and the window it draws into, opened hidden at first use. Belongs to the
/// primordial worker. Without a GPU every operation throws `Error`. All GL calls of the client stand in this folder.
class GpuDevice {
public:
    static GpuDevice& instance();
    GpuDevice();
    ~GpuDevice();
    GpuDevice(const GpuDevice&) = delete;
    GpuDevice& operator=(const GpuDevice&) = delete;

    SDL_Window* window();
    /// The window's picture, always of its size in pixels. Undefined after `swap`.
    const Ref<Target>& screen();
    /// Shows it. Notices here when the driver was reset.
    void swap();

    Quads& quads();
    void draw(const DrawCall& call);
    /// All pixels as they are, into one of the same size.
    void copy(Target& from, Target& to);
    /// Copies what was drawn into the bitmap, as much as it holds, from the target's top left.
    void read(Target& target, Bitmap& bitmap);

    const std::string& renderer(); // the driver's own name
    bool isSoftware();             // the processor draws

    /// Drops every GPU copy, as a reset of the driver does. Textures, programs and buffers come back from their
    /// sources, targets come back empty.
    void lose();
    /// Called after each loss.
    HandlerList<> lost;

private:
    friend class GpuResource;
    friend class Quads;
    friend class Target;
    friend class Texture;
    friend class Buffer;
    friend class Program;
    friend class GpuContext;
    struct State;
    State& state(); // opens the window
    /// Where the processor draws, deleted textures keep their memory as long as pictures wait to be drawn.
    void finishSoftware();
    void forgetAll();
    void releaseAll(); // frees every GPU copy; they come back when they are needed
    std::unique_ptr<State> state_;
    std::unique_ptr<Quads> quads_;
};
