/*
 * Shows weapon pictures just above the bottom bar, near the right edge of the view. `initResource`
 * has to run first, since it fills the map from weapon name to picture and measures the largest
 * one. `updateWeapon` turns ids into slots, and `render` draws the first slot alone or the whole
 * row. The slots share the map's pictures, so place, scale and alpha are set anew before drawing.
 */
#include "battle/render/hud/BottomWeaponView3D2.h"

#include "battle/render/hud/BottomView3D2.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "config/PropConfig.h"
#include "constants/OverlayConstants.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"
#include "platform/layer2d/TextureAtlas.h"

namespace qm {

void BottomWeaponView3D2::initResource() {
    using Atlas = OverlayTextureAtlasManager;
    auto centred = [](const std::string& name) {
        const Ref<Image2D> image = Atlas::picture(Atlas::WEAPON, name);
        Placing::centre(image);
        return image;
    };
    const std::string prefix = "bottom_";
    const Ref<TextureAtlas> atlas = Atlas::getTextureAtlas(Atlas::WEAPON);
    for (const std::string& name : atlas ? atlas->getNames(prefix) : std::vector<std::string>()) {
        // The key drops the prefix, so "bottom_x" belongs to the commodity named "x". The largest
        // sizes give `render` one fixed centre for pictures of different sizes.
        const Ref<Image2D>& image = _weaponImages[name.substr(prefix.size())] = centred(name);
        _weaponMaxWidth = std::max(_weaponMaxWidth, image->width());
        _weaponMaxHeight = std::max(_weaponMaxHeight, image->height());
    }
    _selectImage = centred("select");
}

void BottomWeaponView3D2::start() { resize(); }
void BottomWeaponView3D2::resize() { _needRender = true; }

Ref<Image2D> BottomWeaponView3D2::imageOf(int32_t weapon) const {
    const Ref<CommodityVO> goods = weapon > 0 ? PropConfig::instance().getCommodity(weapon) : Ref<CommodityVO>();
    const auto found = goods ? _weaponImages.find(goods->name) : _weaponImages.end();
    return found == _weaponImages.end() ? Ref<Image2D>() : found->second;
}

void BottomWeaponView3D2::updateWeapon(int32_t id, int32_t id2, int32_t id3, int32_t selectId) {
    _slots = {imageOf(id), imageOf(id2), imageOf(id3)};
    // The first match wins when ids repeat. With ids 11, 12 and 13, a `selectId` of 12 gives slot
    // 2; a nonzero id that matches neither of the first two gives 3.
    _selectId = selectId == 0 ? 0 : selectId == id ? 1 : selectId == id2 ? 2 : 3;
    _needRender = true;
}

void BottomWeaponView3D2::render() {
    const OverlayConstants::Statics& view = OverlayConstants::s();
    const Ref<BottomView3D2> bar = OverlayUIManager::instance().bottom();
    _quadBatch->reset();
    _root->y = view.VIEW_Y - _weaponMaxHeight / 2 - (bar ? bar->bottomHeight() : 0) - 2;
    if (_selectId > 0) return renderRow();
    _root->x = view.VIEW_X - _weaponMaxWidth / 2 - 2;
    if (const Ref<Image2D>& weapon = _slots[0]) {
        weapon->x = 0;
        // `renderRow` may have left this picture smaller and half transparent.
        weapon->scaleX = weapon->scaleY = weapon->alpha = 1;
        addImage(weapon);
    }
}

/// Draws the slots side by side. Two slots may share one picture object, which has only one position, so each slot is
/// placed just before it is drawn.
void BottomWeaponView3D2::renderRow() {
    const double step = _selectImage->width() + 10;
    double x = _selectImage->width() / 2;
    for (size_t slot = 0; slot < _slots.size(); ++slot) {
        const Ref<Image2D>& weapon = _slots[slot];
        if (!weapon) continue;
        const bool isHeld = slot + 1 == _selectId;
        weapon->x = _selectImage->x = x;
        weapon->scaleX = weapon->scaleY = isHeld ? 1 : 0.8;
        weapon->alpha = isHeld ? 1 : 0.6;
        if (isHeld) addImage(_selectImage);
        addImage(weapon);
        x += step;
    }
    const double count = static_cast<double>(std::ranges::count_if(_slots, [](auto& weapon) { return bool(weapon); }));
    // Empty slots take no room. With a frame 90 wide the step is 100, so two weapons have their
    // centres at 45 and 145, and the root lies 220 left of the view's right edge.
    _root->x = OverlayConstants::s().VIEW_X - (count * step + 20);
}

} // namespace qm
