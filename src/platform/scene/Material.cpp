/*
 * Builds materials for four ways of colouring a surface. Each function starts from the defaults of
 * `Material` and sets only what differs, so a new field with a sensible default needs no change
 * here.
 */
#include "platform/scene/Material.h"

Ref<Material> Material::textured(const Ref<TextureRef>& texture, const Ref<TextureRef>& opacity, double alpha,
                                 int kind) {
    Ref<Material> material = make<Material>();
    material->texture = texture, material->opacity = opacity;
    material->alpha = alpha, material->kind = kind;
    return material;
}

Ref<Material> Material::lightMapped(const Ref<TextureRef>& texture, const Ref<TextureRef>& lightMap, int kind) {
    Ref<Material> material = textured(texture, {}, 1, kind);
    material->coat = DrawData::Coat::lightMap;
    material->lightMap = lightMap;
    return material;
}

Ref<Material> Material::vertexLit(const Ref<TextureRef>& texture, int modelKind) {
    // Leaves `kind` at its default, `MODEL`; `modelKind` is a separate number and doesn't replace
    // it.
    Ref<Material> material = textured(texture);
    material->coat = DrawData::Coat::vertexLit;
    material->modelKind = modelKind;
    return material;
}

Ref<Material> Material::filled(uint32_t colour, double alpha) {
    Ref<Material> material = make<Material>();
    // This coat is what lets the surface be drawn although its `texture` stays null.
    material->coat = DrawData::Coat::fill;
    material->colour = colour, material->alpha = alpha;
    return material;
}
