/*
 * Collects textured and plain quads and draws as many as possible with one GL call. The setters
 * change the top entry of a stack of settings, to which each Into adds one with its own target.
 * add compares that entry with the setting of the waiting batch, flushes when setting or texture
 * differ, and appends the corners, already moved to target pixels. flush has State::draw set up
 * the whole GL state and then empties the batch. Colours are premultiplied on the way to the
 * target.
 */
#include "platform/gpu/Quads.h"

#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "platform/gpu/Gl.h"
#include "platform/gpu/Program.h"
#include "platform/gpu/Target.h"
#include "platform/gpu/Texture.h"

#include <algorithm>
#include <cmath>

namespace {

// Where a corner has no texture, its u lies far outside.
constexpr float NO_TEXTURE = -100;

// Places come in target pixels with y down and leave in GL's range of -1 to 1 with y up: in a
// target of 200 by 100, (50, 25) becomes (-0.5, 0.5).
constexpr std::string_view VERTEX = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 tintIn;
uniform vec2 size;      // of the target
uniform mat3 maskPlace; // from the target's pixels to the mask
out vec2 uv;
out vec2 maskUv;
out vec4 tint;
void main() {
    uv = uvIn;
    tint = tintIn;
#ifdef MASKED
    maskUv = (maskPlace * vec3(place, 1.0)).xy;
#endif
    gl_Position = vec4(place.x / size.x * 2.0 - 1.0, 1.0 - place.y / size.y * 2.0, 0.0, 1.0);
}
)";

// look keeps within the part of the texture in use, so an effect that reads neighbouring texels
// gets nothing from beyond its edge.
constexpr std::string_view FRAGMENT = R"(
uniform sampler2D texture0;
uniform sampler2D texture1;
uniform vec4 area; // what of the texture is in use
uniform vec2 pixel;
uniform vec4 values[5];
uniform vec4 maskArea; // as a factor and an offset
in vec2 uv;
in vec2 maskUv;
in vec4 tint;
out vec4 colour;
vec4 look(vec2 at) { return texture(texture0, clamp(at, area.xy, area.zw)); }
)";

// inside is 1 within the mask's unit square and 0 elsewhere, so nothing is painted outside the
// mask. All four channels are multiplied, as premultiplied colour requires.
constexpr std::string_view END = R"(
void main() {
    vec4 painted = paint(uv, tint);
#ifdef MASKED
    vec2 inside = step(vec2(0.0), maskUv) * step(maskUv, vec2(1.0));
    painted *= inside.x * inside.y * texture(texture1, maskUv * maskArea.xy + maskArea.zw).a;
#endif
    colour = painted;
}
)";

// The test for u lets quads with and without a texture share a batch: -50 lies well between
// NO_TEXTURE and real coordinates.
constexpr std::string_view PLAIN = R"(
vec4 paint(vec2 uv, vec4 tint) { return uv.x < -50.0 ? tint : texture(texture0, uv) * tint; }
)";

// The rows apply to plain colour, so alpha is divided out first and multiplied in again at the
// end. Each row has four factors and an offset, packed without gaps into the vec4 array: the
// second row is floats 5 to 9, that is values[1].yzw, values[2].x and the offset values[2].y.
constexpr std::string_view COLOURS = R"(
vec4 paint(vec2 uv, vec4 tint) {
    vec4 c = uv.x < -50.0 ? vec4(1.0) : look(uv);
    c *= tint;
    if (c.a > 0.0) c.rgb /= c.a;
    // Four rows of five, one after the other.
    vec4 from = vec4(dot(c, values[0]) + values[1].x,
                     dot(c, vec4(values[1].yzw, values[2].x)) + values[2].y,
                     dot(c, vec4(values[2].zw, values[3].xy)) + values[3].z,
                     dot(c, vec4(values[3].w, values[4].xyz)) + values[4].w);
    from = clamp(from, 0.0, 1.0);
    return vec4(from.rgb * from.a, from.a);
}
)";

// Goes to the GPU byte for byte; the input offsets and the stride in State::draw are taken from
// this layout.
struct Vertex {
    float x, y, u, v;
    Tint tint;
};

/// The programs that every worker's quads share among them.
struct QuadPrograms {
    Ref<Program> plain = Program::forQuads(PLAIN);
    Ref<Program> colours = Program::forQuads(COLOURS);
};

// Multiplies bytes as fractions of 255, rounded to the nearest: 255 leaves the other factor as it
// is, and 128 times 128 gives 64.
uint8_t times(uint8_t a, uint8_t b) { return static_cast<uint8_t>((a * b + 127) / 255); }

} // namespace

Ref<Program> Program::forQuads(std::string_view paint) {
    auto text = [](auto... parts) {
        std::string all;
        (all.append(parts), ...);
        return all;
    };
    Ref<Program> program = make<Program>(std::string(VERTEX), text(FRAGMENT, paint, END));
    program->masked_ = make<Program>(text("#define MASKED\n", VERTEX), text("#define MASKED\n", FRAGMENT, paint, END));
    return program;
}

// --- Tints, quads, effects ---------------------------------------------------------------------------------------

Tint Tint::of(uint32_t rgb, double alpha) {
    // Alpha is rounded first and then multiplied into each colour: 0xFF8000 at 0.5 gives alpha 128
    // and the colours 128, 64, 0.
    uint8_t a = toUint8(std::round(std::clamp(alpha, 0.0, 1.0) * 255));
    auto part = [&](int shift) { return times(static_cast<uint8_t>(rgb >> shift), a); };
    return {part(16), part(8), part(0), a};
}

Tint Tint::operator*(Tint o) const { return {times(r, o.r), times(g, o.g), times(b, o.b), times(a, o.a)}; }

// The corners run top left, top right, bottom left, bottom right, the order on which the shared
// quad indices rely.
Quad Quad::of(const Rect& place, const Rect& part, Tint tint) {
    auto corner = [&](double x, double y) {
        return Corner{static_cast<float>(place.x + x * place.width), static_cast<float>(place.y + y * place.height),
                      static_cast<float>(part.x + x * part.width), static_cast<float>(part.y + y * part.height), tint};
    };
    return {{corner(0, 0), corner(1, 0), corner(0, 1), corner(1, 1)}};
}

QuadEffect QuadEffect::colours(const std::array<float, 20>& rows) {
    QuadEffect effect{perWorker<QuadPrograms>().colours, rows};
    // Offsets arrive on the scale of 0 to 255, the shader counts from 0 to 1: 51 becomes 0.2.
    for (size_t offset : {4, 9, 14, 19}) effect.values[offset] /= 255;
    return effect;
}

// --- The batch ---------------------------------------------------------------------------------------------------

struct Quads::State {
    /// What the quads of one batch have in common, besides the texture.
    struct Setting {
        Ref<Target> target;
        Blend blend = Blend::normal;
        std::optional<Rect> clip;
        QuadMask mask;
        QuadEffect effect;
        bool operator==(const Setting&) const = default;
    };
    std::vector<Setting> settings{{}}; // a first one without a target, then one for each living `Into`
    bool changed = true;               // the present setting, since it was compared with that of the batch

    Setting batch;
    // Stays empty while the batch has plain quads only; the first texture then joins without a
    // flush.
    Ref<Texture> texture;
    std::vector<Vertex> vertices;
    int batches = 0;

    Setting& setting() {
        // Only says that something may differ. Setting the same value again costs a comparison in
        // add, not a new batch.
        changed = true;
        return settings.back();
    }
    void draw();
    void useProgram();
    void setMask(Program& program);
    void setBlend();
    void setClip();
};

Quads::Quads() : state_(std::make_unique<State>()) {}
Quads::~Quads() = default;

Quads::Into::Into(Quads& quads, const Ref<Target>& target) : quads_(quads) {
    // Nothing is flushed here: waiting quads keep their own target in batch until an add with
    // another setting draws them.
    quads_.state_->settings.push_back({target, Blend::normal, {}, {}, {}});
    quads_.state_->changed = true;
}

Quads::Into::~Into() {
    // Removes the top entry, so Into objects must end in the reverse order of their making.
    quads_.state_->settings.pop_back();
    quads_.state_->changed = true;
}

void Quads::setBlend(Blend blend) { state_->setting().blend = blend; }
void Quads::setMask(const QuadMask& mask) { state_->setting().mask = mask; }
void Quads::setEffect(const QuadEffect& effect) { state_->setting().effect = effect; }
const std::optional<Rect>& Quads::clip() const { return state_->settings.back().clip; }
int Quads::batches() const { return state_->batches; }

void Quads::setClip(const std::optional<Rect>& pixels) {
    std::optional<Rect>& clip = state_->setting().clip;
    clip = pixels;
    // Rounds the edges and not the size, so that neighbouring clips meet: x 0.4 with width 10.4
    // ends at 10.8 and becomes 0 to 11.
    if (clip)
        clip = Rect::fromEdges(std::round(clip->x), std::round(clip->y), std::round(clip->right()),
                               std::round(clip->bottom()));
}

void Quads::add(const Ref<Texture>& texture, const Quad& quad, const Matrix& place, Tint tint) {
    add(texture, std::span(&quad, 1), place, tint);
}

void Quads::add(const Ref<Texture>& texture, std::span<const Quad> quads, const Matrix& place, Tint tint) {
    State& s = *state_;
    const State::Setting& setting = s.settings.back();
    if (!setting.target) throw ArgumentError("quads without a target");
    if (quads.empty() || (texture && texture->empty()) || (setting.clip && setting.clip->empty())) return;
    // The flush must come before batch and texture take their new values, for the waiting quads
    // are drawn with the old ones.
    if ((s.changed && !(setting == s.batch)) || (texture && s.texture && texture != s.texture)) flush();
    if (s.changed) s.batch = setting;
    s.changed = false;
    if (texture) s.texture = texture;

    float right = 1, top = 0, down = 1;
    // A target's rows run from the bottom up, so v is turned round and both are scaled to the part
    // in use: with a used height of 0.75, v 0 becomes 0.75 and v 1 becomes 0.
    if (texture && texture->ofTarget_) {
        right = texture->usedWidth_;
        top = texture->usedHeight_;
        down = -top;
    }
    for (const Quad& quad : quads) {
        // The indices reach no further than 8192 quads. flush also lets go of the texture, which
        // the rest of this call still needs.
        if (s.vertices.size() >= size_t(GpuDevice::State::QUADS) * 4) {
            Ref<Texture> same = s.texture;
            flush();
            s.texture = same;
        }
        for (const Quad::Corner& c : quad.corners) {
            Point p = place * Point{c.x, c.y};
            s.vertices.push_back({static_cast<float>(p.x), static_cast<float>(p.y), texture ? c.u * right : NO_TEXTURE,
                                  texture ? top + c.v * down : 0, tint == Tint() ? c.tint : c.tint * tint});
        }
    }
}

// Leaves batch as it is, so later quads with an unchanged setting can follow without a new
// comparison.
void Quads::drop() {
    state_->vertices.clear();
    state_->texture = {};
}

void Quads::flush() {
    if (state_->vertices.empty()) return;
    // Also when it fails: else every later call would fail with it.
    struct Emptied {
        Quads& quads;
        ~Emptied() { quads.drop(); }
    } emptied{*this};
    state_->draw();
}

void Quads::State::draw() {
    GpuDevice::State& gpu = GpuDevice::instance().state();
    batch.target->prepare();
    useProgram();
    // Bound after useProgram, so that the batch goes to its target whatever fetching the texture
    // names has bound.
    batch.target->bind();
    setBlend();
    setClip();
    // The context is shared with other drawing, so nothing is assumed about its state. Culling is
    // off because a mirroring matrix turns a quad's corners the other way round.
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_CULL_FACE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);

    gpu.setInputs(3);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, gpu.quadIndices);
    glBindBuffer(GL_ARRAY_BUFFER, gpu.quadVertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STREAM_DRAW);
    auto input = [](GLuint place, GLint count, GLenum type, size_t offset) {
        // Only the tint's bytes are normalised, so that 255 reaches the shader as 1.0.
        glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
    };
    input(0, 2, GL_FLOAT, offsetof(Vertex, x));
    input(1, 2, GL_FLOAT, offsetof(Vertex, u));
    input(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, tint));
    // Four corners stand for six indices: 3 quads have 12 corners and draw 18 indices.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(vertices.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    ++batches;
}

void Quads::State::useProgram() {
    QuadPrograms& programs = perWorker<QuadPrograms>();
    const Ref<Program>& chosen = batch.effect.program ? batch.effect.program : programs.plain;
    // Only programs made by Program::forQuads have a masked twin, so an effect's program must come
    // from there.
    Program& program = batch.mask.texture ? *chosen->masked_ : *chosen;

    // Comes before unit 0 is chosen, because it leaves unit 1 active.
    if (batch.mask.texture) setMask(program);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture ? texture->name() : 0);

    float size[] = {static_cast<float>(batch.target->width()), static_cast<float>(batch.target->height())};
    program.set("size", size);
    if (batch.effect.program) {
        program.set("values", batch.effect.values);
        if (texture) {
            // The size of one texel: 100 texels across a used width of 0.5 give 0.005. The area is
            // drawn in by half of that, here to 0.0025 and 0.4975, so that smoothing stays within
            // the picture.
            float right = texture->usedWidth_ / static_cast<float>(texture->width());
            float down = texture->usedHeight_ / static_cast<float>(texture->height());
            float area[] = {right / 2, down / 2, texture->usedWidth_ - right / 2, texture->usedHeight_ - down / 2};
            // In a target's texture v grows upwards, so one texel down is negative.
            float pixel[] = {right, texture->ofTarget_ ? -down : down};
            program.set("area", area);
            program.set("pixel", pixel);
        }
    }
    // Comes after the values are set, since use sends them.
    program.use();
}

void Quads::State::setMask(Program& program) {
    Texture& mask = *batch.mask.texture;
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, mask.name());
    Matrix m = batch.mask.place.inverse();
    // GLSL takes matrices column by column, so the offsets tx and ty stand in the third column.
    double columns[] = {m.a, m.b, 0, m.c, m.d, 0, m.tx, m.ty, 1};
    std::array<float, 9> place;
    std::transform(std::begin(columns), std::end(columns), place.begin(),
                   [](double d) { return static_cast<float>(d); });
    program.set("maskPlace", place);
    float right = mask.usedWidth_, down = mask.usedHeight_;
    // A target's picture stands upside down in its texture: the turned factors take v 0 to the
    // used height and v 1 to 0.
    float plain[] = {right, down, 0, 0}, turned[] = {right, -down, 0, down};
    program.set("maskArea", mask.ofTarget_ ? turned : plain);
}

void Quads::State::setBlend() {
    if (batch.blend == Blend::replace) return glDisable(GL_BLEND);
    glEnable(GL_BLEND);
    glBlendEquation(GL_FUNC_ADD);
    // Adding leaves the target's alpha as it was. The normal case takes the source colour
    // unscaled, because alpha is already multiplied into it.
    if (batch.blend == Blend::add) glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
    else glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Quads::State::setClip() {
    // The scissor may still be on from an earlier draw, so having no clip must switch it off.
    if (!batch.clip) return glDisable(GL_SCISSOR_TEST);
    setScissor(*batch.clip, batch.target->height());
}
