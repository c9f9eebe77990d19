#pragma once
#include "platform/core/ByteArray.h"
#include "platform/render/Registry.h"

class Bitmap;
class Texture;

/// A picture for the scene, which names it by its id. Making one takes the next id and registers it; it lives as long as
/// someone holds it.
class TextureResource : public RenderResource {
public:
    static constexpr bool HELD = false;
    /// PNG or JPEG. Missing or broken bytes give a valid id and an empty picture: what wears it is not drawn.
    explicit TextureResource(const Ref<ByteArray>& picture);
    explicit TextureResource(const Bitmap& bitmap);
    ~TextureResource() override;

    bool empty() const;
    void uploadSoon(); // as the texture itself

    Texture* texture(); // for drawing

protected:
    AnyRegistry& registry() const override;
    void send() override;
    void drop() override;

private:
    explicit TextureResource(const Ref<Texture>& texture);
    Ref<Texture> texture_;
};
