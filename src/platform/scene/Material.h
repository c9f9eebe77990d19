#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/DrawData.h"

#include <cstdint>

/// Refers to a texture of the renderer (`render/`) by its id, which is 0 until the texture is loaded and may change
/// later.
class TextureRef : public Object {
public:
    explicit TextureRef(int32_t id = 0) : id(id) {}
    int32_t id;
};

/// How a surface looks. Changes show in the next frame.
class Material : public Object {
public:
    using Factor = DrawData::Factor;
    enum Kind {
        MODEL = 1,
        EFFECT = 2, // effects, name plates, tracers and paint: they write no depth and are drawn slightly nearer
        MAP = 3,
        TRANSPARENT_MAP = 4
    };
    enum ModelKind { ARMS = 1, WEAPON_IN_HAND = 2, BODY = 11, BODY_WEAPON = 12 };

    static Ref<Material> textured(const Ref<TextureRef>& texture, const Ref<TextureRef>& opacity = {}, double alpha = 1,
                                  int kind = MODEL);
    static Ref<Material> lightMapped(const Ref<TextureRef>& texture, const Ref<TextureRef>& lightMap, int kind = MAP);
    /// Lit by ambient, directional and omni lights.
    static Ref<Material> vertexLit(const Ref<TextureRef>& texture, int modelKind);
    static Ref<Material> filled(uint32_t colour, double alpha = 1);

    DrawData::Coat coat = DrawData::Coat::texture;
    // A surface isn't drawn before its `texture` is loaded (id other than 0), unless it is `filled`. `opacity` and
    // `lightMap` may be null.
    Ref<TextureRef> texture, opacity, lightMap;
    int kind = MODEL;
    int modelKind = 0;

    // Texels with at least this alpha are drawn in the opaque pass, the others in the transparent one. 0: all are
    // opaque; above 1: none is.
    double alphaThreshold = 0;
    bool opaquePass = true, transparentPass = true;

    double alpha = 1;
    uint32_t colour = 0xFFFFFF; // the colour of filled surfaces; textures are multiplied by it
    struct Colour {
        double red, green, blue, alpha;
    };
    Colour multiply{1, 1, 1, 1}, add{0, 0, 0, 0};
    void blend(Factor source, Factor destination) { source_ = source, destination_ = destination; }
    Factor source() const { return source_; }
    Factor destination() const { return destination_; }

private:
    // For blending in the transparent pass.
    Factor source_ = Factor::sourceAlpha, destination_ = Factor::oneMinusSourceAlpha;
};
