/*
 * Gives a GPU texture an id that draw data can carry. Both public constructors wrap their picture
 * in a `Texture` and end in the private one, which takes the next id and registers the object.
 */
#include "platform/render/TextureResource.h"

#include "platform/gpu/Texture.h"

static constexpr Sampling SURFACE{.mipmaps = true, .repeat = true};

struct TextureIds {
    // Counted separately in each worker. Starts at 1, because `DrawList` takes texture id 0 to
    // mean that there is no texture.
    int32_t next = 1;
};

TextureResource::TextureResource(const Ref<ByteArray>& picture) : TextureResource(make<Texture>(picture, SURFACE)) {}
TextureResource::TextureResource(const Bitmap& bitmap) : TextureResource(make<Texture>(bitmap, SURFACE)) {}
TextureResource::TextureResource(const Ref<Texture>& texture)
    : RenderResource(perWorker<TextureIds>().next++), texture_(texture) {
    Registry<TextureResource>::instance().add(Ref<TextureResource>(this));
}
TextureResource::~TextureResource() = default;

bool TextureResource::empty() const { return texture_->empty(); }

void TextureResource::uploadSoon() {
    use();
    texture_->uploadSoon();
}

Texture* TextureResource::texture() {
    use();
    return texture_.get();
}

AnyRegistry& TextureResource::registry() const { return Registry<TextureResource>::instance(); }
void TextureResource::send() { texture_->upload(); }
void TextureResource::drop() { texture_->release(); }
