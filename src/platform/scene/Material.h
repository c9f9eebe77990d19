#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/DrawData.h"

#include <cstdint>

/// Names a texture of the render half; 0 for none. The number may come or change later.
class TextureRef : public Object {
public:
    explicit TextureRef(int32_t id = 0) : id(id) {}
    int32_t id;
};

/// How a surface looks. Its numbers may be changed at any time and show in the next picture.
class Material : public Object {
public:
    using Factor = DrawData::Factor;
    enum Kind {
        MODEL = 1,
        EFFECT = 2, // effects, plates, tracers and paint: writes no depth and lies a little towards the camera
        MAP = 3,
        TRANSPARENT_MAP = 4
    };
    enum ModelKind { ARMS = 1, WEAPON_IN_HAND = 2, BODY = 11, BODY_WEAPON = 12 };

    static Ref<Material> textured(const Ref<TextureRef>& texture, const Ref<TextureRef>& opacity = {}, double alpha = 1,
                                  int kind = MODEL);
    static Ref<Material> lightMapped(const Ref<TextureRef>& texture, const Ref<TextureRef>& lightMap, int kind = MAP);
    /// Takes ambient, directional and omni light.
    static Ref<Material> vertexLit(const Ref<TextureRef>& texture, int modelKind);
    static Ref<Material> filled(uint32_t colour, double alpha = 1);

    DrawData::Coat coat = DrawData::Coat::texture;
    // Without a texture, or while its picture is empty, the surface is not drawn.
    Ref<TextureRef> texture, opacity, lightMap;
    int kind = MODEL;
    int modelKind = 0;

    // Texels with at least this alpha belong to the opaque pass, the others to the transparent one. 0: all; above 1: none.
    double alphaThreshold = 0;
    bool opaquePass = true, transparentPass = true;

    double alpha = 1;
    uint32_t colour = 0xFFFFFF; // of a fill; a factor for all others
    /// Red, green, blue and alpha; values outside 0 to 1 are cut when drawing.
    struct Colour {
        double red, green, blue, alpha;
    };
    Colour multiply{1, 1, 1, 1}, add{0, 0, 0, 0};
    void blend(Factor source, Factor destination) { source_ = source, destination_ = destination; }
    Factor source() const { return source_; }
    Factor destination() const { return destination_; }

private:
    Factor source_ = Factor::sourceAlpha, destination_ = Factor::oneMinusSourceAlpha; // of the transparent pass
};
