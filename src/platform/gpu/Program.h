#pragma once
#include "platform/gpu/GpuResource.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Shaders in GLSL ES 3.00, without the version line. Keeps text and values, so it comes back after a loss.
class Program : public GpuResource {
public:
    /// Vertex inputs have `layout(location = N)`. Errors in the text throw at the first draw.
    Program(std::string vertexText, std::string fragmentText);
    ~Program() override { release(); }

    /// For `Quads`: the text defines `vec4 paint(vec2 uv, vec4 tint)`, premultiplied throughout. It may use
    /// `vec4 look(vec2 uv)` (the texture), `vec2 pixel` (one texel to the right and down) and `vec4 values[5]`.
    static Ref<Program> forQuads(std::string_view paint);

    /// The number of a uniform or of an array of them; the same for the program's whole life.
    int find(std::string_view name);
    /// The floats of a scalar, vector, matrix (column by column) or array. Kept until set again.
    void set(int uniform, std::span<const float> values);
    void set(std::string_view name, std::span<const float> values) { set(find(name), values); }
    void set(std::string_view name, float value) { set(find(name), std::span(&value, 1)); }

    void upload(); // now instead of at the first draw

protected:
    void free() override;
    void forget() override;

private:
    friend class GpuDevice;
    friend class Quads;
    struct Uniform {
        std::string name;
        std::vector<float> values;
        int location = -1;
        uint32_t type = 0;
        bool changed = false;
    };
    void use(); // with the values that were set
    void link();
    void locate();

    std::string vertexText_, fragmentText_;
    std::vector<Uniform> uniforms_;
    uint32_t name_ = 0;
    Ref<Program> masked_; // of one for quads: the same with a mask
};
