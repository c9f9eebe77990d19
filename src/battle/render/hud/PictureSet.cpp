/*
 * Collects the pictures of an atlas under their full names and hands out the shared picture
 * itself, so moving a found picture moves it for all who hold it.
 */
#include "battle/render/hud/PictureSet.h"

#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/TextureAtlas.h"

namespace qm {

void PictureSet::load(const char* atlas, std::string_view prefix, bool isCentred) {
    const Ref<TextureAtlas> pictures = OverlayTextureAtlasManager::getTextureAtlas(atlas);
    // Without the atlas the set stays as it was.
    if (!pictures) return;
    for (const std::string& name : pictures->getNames(prefix)) {
        // A name loaded before gets a new picture; other names stay.
        const Ref<Image2D> image = images_[name] = make<Image2D>(pictures->getTexture(name));
        if (isCentred) Placing::centre(image);
    }
}

Ref<Image2D> PictureSet::find(const std::string& name) const {
    const auto found = images_.find(name);
    return found == images_.end() ? Ref<Image2D>() : found->second;
}

} // namespace qm
