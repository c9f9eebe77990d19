#pragma once
#include "platform/core/ByteArray.h"
#include "platform/render/Registry.h"

class Bitmap;
class Texture;

/// A texture to which the scene refers by id. The constructor chooses the id and adds the texture to the `Registry` of
/// textures, which doesn't keep them alive.
class TextureResource : public RenderResource {
public:
    static constexpr bool HELD = false;
    /// `picture`: PNG or JPEG. Missing or broken data gives an empty texture with a valid id. Surfaces that use it
    /// aren't drawn, unless it is only their light map.
    explicit TextureResource(const Ref<ByteArray>& picture);
    explicit TextureResource(const Bitmap& bitmap);
    ~TextureResource() override;

    bool empty() const;
    void uploadSoon(); // uploads it once its picture is decoded; few at a time, so that no frame takes long

    Texture* texture(); // for drawing: marks the resource as in use

protected:
    AnyRegistry& registry() const override;
    void send() override;
    void drop() override;

private:
    explicit TextureResource(const Ref<Texture>& texture);
    Ref<Texture> texture_;
};
