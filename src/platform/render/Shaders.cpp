/*
 * Joins pieces of GLSL into the vertex and fragment text for a program key. The pieces depend on
 * each other: `MESH` or `SKIN` opens `main`, `SURFACE` continues it and `vertexText` closes it,
 * while `SPRITES` and `STRIP` are complete. What the vertex half passes on, such as `tint` or
 * `light`, must be declared in the fragment half for the same keys, or the two don't link.
 */
#include "platform/render/Shaders.h"

#include "platform/core/Numbers.h"
#include "platform/gpu/Program.h"

using namespace DrawData;

// The last coordinate is the divisor for perspective: a point at depth 10 gets 10, so its x and y
// shrink to a tenth, and with `parallel` at 1 it stays 1. The sign of y changes because y points
// up in clip space.
static constexpr std::string_view VERTEX = R"(
uniform vec4 view;
uniform float parallel;
uniform vec4 unit[VECTORS];
uniform vec4 look[3];
out vec2 uv;
flat out vec4 multiply, add, range; // varyings, because reading uniforms per pixel is slow in software renderers

void show(vec3 place) {
    multiply = look[0], add = look[1], range = look[2];
    gl_Position = vec4(place.x * view.x, -place.y * view.y, place.z * view.z + view.w, mix(place.z, 1.0, parallel));
}
)";

// Adds an ambient colour, one directional light, and point lights of two vectors: place with
// `begin`, colour with `end`. With `begin` 100 and `end` 300, a distance of 200 gives (300 - 200)
// / 200 = 0.5. The 0.001 prevents division by zero. The last line leaves light up to 1 as it is
// and turns 2 into 0.75 + 0.5 = 1.25.
static constexpr std::string_view LIGHT = R"(
out vec3 light;

void shine(vec3 place, vec3 facing) {
    facing = normalize(facing);
    light = unit[LIGHTS].rgb + unit[LIGHTS + 2].rgb * max(dot(facing, unit[LIGHTS + 1].xyz), 0.0);
    for (int i = LIGHTS + 3; i < ITEMS; i += 2) {
        vec3 way = unit[i].xyz - place;
        float far = length(way), begin = unit[i].w, end = unit[i + 1].w;
        float reach = clamp((end - far) / max(end - begin, 0.001), 0.0, 1.0);
        light += unit[i + 1].rgb * reach * max(dot(facing, way) / max(far, 0.001), 0.0);
    }
    light = min(light, 0.75 + light * 0.25); // what is brighter than its own colour keeps it, instead of burning out
}
)";

static constexpr std::string_view MESH = R"(
void main() {
    vec4 x = unit[0], y = unit[1], z = unit[2];
)";

// Blends the matrix rows of four joints. A joint takes three vectors, so joint 5 starts at `ITEMS`
// + 15. Adding 0.5 rounds a number such as 4.999 to 5, and the clamp keeps the index within the
// joints. Nothing divides by the sum of the weights, so they have to add up to 1.
static constexpr std::string_view SKIN = R"(
void main() {
    vec4 x = vec4(0.0), y = vec4(0.0), z = vec4(0.0);
    for (int i = 0; i < 4; ++i) {
        int joint = ITEMS + 3 * clamp(int(joints[i] + 0.5), 0, JOINTS - 1);
        x += unit[joint] * weights[i];
        y += unit[joint + 1] * weights[i];
        z += unit[joint + 2] * weights[i];
    }
)";

// `x`, `y` and `z` are matrix rows; the 1.0 in `from` makes their fourth numbers the translation.
static constexpr std::string_view SURFACE = R"(
    vec4 from = vec4(position, 1.0);
    vec3 place = vec3(dot(x, from), dot(y, from), dot(z, from));
    show(place);
)";

// A sprite takes four vectors: centre, two axes, texture part and tint. `corner.z` is its number,
// so sprite 3 starts at `ITEMS` + 12. Corner values of -1 and 1 pick the two ends of the part:
// from 0.25 to 0.5, -1 gives 0.25 and 1 gives 0.5.
static constexpr std::string_view SPRITES = R"(
out vec4 tint;
flat out vec4 part;
void main() {
    int item = ITEMS + 4 * int(corner.z + 0.5);
    vec4 axes = unit[item + 1];
    part = unit[item + 2];
    tint = unit[item + 3];
    uv = mix(part.xy, part.zw, corner.xy * 0.5 + 0.5);
    show(unit[item].xyz + vec3(axes.xy * corner.x + axes.zw * corner.y, 0.0));
}
)";

// A segment takes four vectors: left and right at one end, then left and right at the other. The
// spare fourth numbers carry the texture coordinate along the strip (left) and the opacity
// (right).
static constexpr std::string_view STRIP = R"(
out vec4 tint;
void main() {
    int item = ITEMS + 4 * int(corner.z + 0.5) + (corner.y < 0.0 ? 0 : 2);
    vec4 left = unit[item], right = unit[item + 1];
    uv = vec2(left.w, corner.x * 0.5 + 0.5);
    tint = vec4(1.0, 1.0, 1.0, right.w);
    show(corner.x < 0.0 ? left.xyz : right.xyz);
}
)";

static constexpr std::string_view FRAGMENT = R"(
uniform sampler2D texture0, texture1;
in vec2 uv;
flat in vec4 multiply, add, range;
out vec4 colour;
)";

// Keeps neighbouring cells of an atlas from showing at a sprite's edge.
static constexpr std::string_view WITHIN_PART = R"(
flat in vec4 part;
vec2 placeIn(sampler2D picture) {
    vec2 edge = 0.5 / vec2(textureSize(picture, 0));
    return clamp(uv, min(part.xy, part.zw) + edge, max(part.xy, part.zw) - edge);
}
)";
// Has the same name as the function in `WITHIN_PART`, so that `TEXEL` works with either.
static constexpr std::string_view ANYWHERE = "vec2 placeIn(sampler2D picture) { return uv; }\n";

// Textures are premultiplied by their alpha, so that filtering doesn't mix in the colours of transparent texels. After
// filtering, the shader divides by the alpha again.
static constexpr std::string_view TEXEL = R"(
    colour = texture(texture0, placeIn(texture0));
    colour.rgb /= max(colour.a, 0.001);
)";

static const char* nameOf(VertexInput3D input) {
    // The enum value is the index, so the order must be that of `VertexInput3D`.
    static constexpr const char* names[] = {"vec3 position", "vec2 uvIn",    "vec2 lightUvIn", "vec3 normal",
                                            "vec4 joints",   "vec4 weights", "vec3 corner"};
    return names[static_cast<size_t>(input)];
}

static std::string vertexText(const ProgramKey& key) {
    // The vectors for joints, sprites or segments start after the common ones and the lights. A
    // mesh has none, so its array ends there.
    int items = LOOK + lightsOf(key);
    int vectors = items + (key.form == Form::mesh ? 0 : MAX_ITEMS);
    std::string text = "#define LIGHTS " + toText(int{LOOK}) + "\n#define ITEMS " + toText(items) +
                       "\n#define VECTORS " + toText(vectors) + "\n#define JOINTS " + toText(MAX_JOINTS) + "\n";
    // Locations count up in the order of `inputsOf`, so vertex attributes must be bound in that
    // order.
    int location = 0;
    for (VertexInput3D input : inputsOf(key))
        text += "layout(location = " + toText(location++) + ") in " + nameOf(input) + ";\n";
    text += VERTEX;
    if (key.form == Form::sprites) return text += SPRITES;
    if (key.form == Form::strip) return text += STRIP;

    if (key.coat == Coat::vertexLit) text += LIGHT;
    if (key.coat == Coat::lightMap) text += "out vec2 lightUv;\n";
    text += key.form == Form::skin ? SKIN : MESH;
    text += SURFACE;
    text += key.coat == Coat::fill ? "uv = vec2(0.0);\n" : "uv = uvIn;\n";
    if (key.coat == Coat::lightMap) text += "lightUv = lightUvIn;\n";
    // Uses only the first three numbers of each row, because a translation must not change a
    // normal.
    if (key.coat == Coat::vertexLit)
        text += "shine(place, vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal)));\n";
    return text += "}\n";
}

static std::string fragmentText(const ProgramKey& key, bool cut) {
    bool quads = key.form == Form::sprites || key.form == Form::strip;
    std::string text(FRAGMENT);
    text += key.form == Form::sprites ? WITHIN_PART : ANYWHERE;
    if (quads) text += "in vec4 tint;\n";
    // `vertexText` returns early for sprites and strips, without light outputs, so the fragment
    // half must not declare them either.
    bool lightMapped = key.coat == Coat::lightMap && !quads, lit = key.coat == Coat::vertexLit && !quads;
    if (lightMapped) text += "in vec2 lightUv;\n";
    if (lit) text += "in vec3 light;\n";

    text += "void main() {\n";
    text += key.coat == Coat::fill ? "colour = vec4(1.0);\n" : TEXEL;
    if (key.opacityMap) text += "colour.a = texture(texture1, placeIn(texture1)).r;\n";
    // Tests the alpha of the texture, before tint and `multiply` change it. The lower limit is
    // included, the upper isn't: with 0.5 and 1, an alpha of 0.5 is drawn and 1 is discarded.
    if (cut) text += "if (colour.a < range.x || colour.a >= range.y) discard;\n";
    if (lightMapped) text += "colour.rgb *= texture(texture1, lightUv).rgb * range.z;\n";
    if (lit) text += "colour.rgb *= light;\n";
    if (quads) text += "colour *= tint;\n";
    text += "colour = colour * multiply + add;\ncolour.b = max(colour.b, range.w);\n}\n";
    return text;
}

Ref<Program> shadersOf(const ProgramKey& key, bool cut) {
    return make<Program>(vertexText(key), fragmentText(key, cut));
}
