/*
 * Joins a sprayed picture with the mask that confines it to its wall, and puts both into the world
 * or takes them out. The constructor builds the picture's rectangle at once, so the mask must have
 * been through Polygon2D::setupOutput() by then. The mask's sprite must also stay the same between
 * show() and hide(), since hide() removes whichever one the mask holds at that time.
 */
#include "battle/logic/model/object/paint/QMBattlePaint.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/model/object/paint/Paint2D.h"
#include "battle/logic/model/object/paint/Polygon2D.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "config/PaintConfig.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/Material.h"

namespace qm {

QMBattlePaint::QMBattlePaint(int32_t id, int32_t type, int32_t belongToType, int32_t belongToBid, double halfWidth,
                             double halfHeight, const Ref<Node3D>& transObj, const Ref<Polygon2D>& mask)
    : id(id),
      type(type),
      belongToType(belongToType),
      belongToBid(belongToBid),
      _paintMask(mask),
      _paint(make<Paint2D>()) {
    _paint->init(halfWidth, halfHeight, transObj, getMaterial(type), mask);
}
QMBattlePaint::~QMBattlePaint() = default;

Ref<Material> QMBattlePaint::getMaterial(int32_t type) {
    if (type <= 0) return {};
    const Ref<PaintVO> row = PaintConfig::getVO(type);
    // A type without a row in the paint table is shown with a default picture instead of failing.
    const std::string name = row ? row->assetName : "painting010";
    const Ref<TextureRef> texture = QMAssetsManager::instance().effectATFResourceAssets.getValue(name);
    const Ref<Material> material = Material::textured(texture, {}, 1, Material::EFFECT);
    material->opaquePass = false;
    material->alphaThreshold = 1.1;
    return material;
}

void QMBattlePaint::show() {
    QMWorld& world = *QMBattle::getInstance()->world;
    // Both sprites are needed: without the mask's stencil, nothing would confine the picture to
    // the wall.
    world.addPaint(_paintMask->maskSprite);
    world.addPaint(_paint->paintSprite());
}

void QMBattlePaint::hide() {
    QMWorld& world = *QMBattle::getInstance()->world;
    world.removePaint(_paintMask->maskSprite);
    world.removePaint(_paint->paintSprite());
}

} // namespace qm
