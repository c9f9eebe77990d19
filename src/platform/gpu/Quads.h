#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>

class Program;
class Target;
class Texture;

enum class Blend { normal, add, replace };

/// A factor for colour and alpha, premultiplied.
struct Tint {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    static Tint of(uint32_t rgb, double alpha = 1);
    static Tint alpha(double alpha) { return of(0xFFFFFF, alpha); }
    Tint operator*(Tint other) const;
    bool operator==(const Tint&) const = default;
};

/// A quad with free corners: top left, top right, bottom left, bottom right. (u, v) run from 0 to 1 over the texture.
struct Quad {
    struct Corner {
        float x = 0, y = 0, u = 0, v = 0;
        Tint tint;
    };
    std::array<Corner, 4> corners;
    static Quad of(const Rect& place, const Rect& part = {0, 0, 1, 1}, Tint tint = {});
};

/// Shows only where the mask has alpha; outside the mask nothing.
struct QuadMask {
    Ref<Texture> texture;
    Matrix place; // the mask's unit square (0 to 1) in pixels of the target
    bool operator==(const QuadMask&) const = default;
};

/// Another way to colour quads: a program of `Program::forQuads` and its `values`.
struct QuadEffect {
    Ref<Program> program;
    std::array<float, 20> values{};
    /// Four rows of five for red, green, blue, alpha, of colours that are not premultiplied: factors of r, g, b, a and
    /// an offset from -255 to 255.
    static QuadEffect colours(const std::array<float, 20>& rows);
    bool operator==(const QuadEffect&) const = default;
};

/// Draws textured, tinted, transformed quads in the order added, in pixels of the target from its top left. They are
/// collected; a batch ends only where texture, blend, clip, mask or effect changes. One for all: `GpuDevice::quads()`.
class Quads {
public:
    Quads();
    ~Quads();

    /// What is added while one lives goes into that target, with blend, clip, mask and effect as new; afterwards all is
    /// as before. May be nested.
    class Into {
    public:
        Into(Quads& quads, const Ref<Target>& target);
        ~Into();
        Into(const Into&) = delete;
        Into& operator=(const Into&) = delete;

    private:
        Quads& quads_;
    };

    // --- For the quads that follow -------------------------------------------------------------------------------
    void setBlend(Blend blend);
    void setClip(const std::optional<Rect>& pixels); // rounded to whole pixels
    const std::optional<Rect>& clip() const;
    void setMask(const QuadMask& mask);       // {} for none
    void setEffect(const QuadEffect& effect); // {} for none

    // --- Quads ---------------------------------------------------------------------------------------------------
    // Without a texture they have one colour and join any batch.
    void add(const Ref<Texture>& texture, const Quad& quad, const Matrix& place = {}, Tint tint = {});
    void add(const Ref<Texture>& texture, std::span<const Quad> quads, const Matrix& place = {}, Tint tint = {});

    /// Draws what is collected; needed only before other calls draw into the same target.
    void flush();

    /// Batches drawn so far, for measurements.
    int batches() const;

private:
    friend class GpuDevice;
    void drop();
    struct State;
    std::unique_ptr<State> state_;
};
