/*
 * Keeps a pool of floating damage numbers that live in world space and are drawn in the HUD.
 * `addDamageText` takes a free item or adds one, `update` moves the living items and projects them
 * through the camera, and `render` gathers the visible ones in a single batch. An item's
 * `lifeTime` alone decides whether it is in use.
 */
#include "battle/render/hud/DamageShowView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/manager/OverlayBitmapTextManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderCamera.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

void DamageShowView3D2::start() {
    _text = make<QuadBatch>();
    _root->addChild(_text);
}

void DamageShowView3D2::addDamageText(const std::string& tex, double x, double y, double z) {
    constexpr double life = 1000, spread = 50, size = 16;
    auto free = std::ranges::find_if(_damageTextList, [](const DamageShowItem2& item) { return item.lifeTime <= 0; });
    if (free == _damageTextList.end()) {
        free = _damageTextList.insert(free, DamageShowItem2{make<BitmapText>()});
        // Reused items are registered already, so this happens once for each text.
        OverlayBitmapTextManager::instance().addText(free->damage);
    }
    TextFormat format = free->damage->format();
    // The size grows with the damage between two limits: 36 or less gives 19, 45 gives 24, and 60
    // or more gives 32.
    format.size = std::floor(std::clamp(toInt32(tex) / 30.0, 1.2, 2.0) * size);
    format.colour = 0xFFFF00;
    free->damage->setFormat(format);
    free->damage->setText("-" + tex);

    // One random value serves as offset and speed on all three axes, so a number keeps moving the
    // way it was shifted. With 10 it starts 10 away on each axis and ends 20 away after a second.
    const double aside = (OverlayUIManager::instance().random() - 0.5) * spread;
    free->pos = {x + aside, y + aside, z + aside};
    free->v = {aside, aside, aside};
    free->lifeTime = life;
}

void DamageShowView3D2::update() {
    OverlayUIItem::update();
    for (DamageShowItem2& item : _damageTextList)
        if (item.lifeTime > 0) move(item);
}

void DamageShowView3D2::move(DamageShowItem2& item) {
    const double elapsed = OverlayUIManager::instance().deltaTime;
    item.pos = item.pos + item.v * (elapsed / 1000);
    item.lifeTime -= elapsed;
    // Also set in the step that ends the life, so that the next drawing leaves the number out.
    _needRender = true;
    const Ref<QMRenderCamera>& camera = BattleLink::info().camera;
    if (!camera || camera->viewWidth <= 0) return;
    const Vector3 point = camera->projectGlobal(item.pos);
    // Converts camera pixels to HUD units, with one factor for both axes: a HUD 1920 wide over a
    // camera view 960 wide doubles x and y.
    const double unit = double(OverlayConstants::s().VIEW_X) / camera->viewWidth;
    item.damage->x = point.x * unit;
    item.damage->y = point.y * unit;
    item.damage->visible = point.z > 0; // else it lies behind the player
}

void DamageShowView3D2::render() {
    _text->reset();
    for (const DamageShowItem2& item : _damageTextList)
        if (item.lifeTime > 0 && item.damage->visible) _text->addQuadBatch(*item.damage);
}

} // namespace qm
