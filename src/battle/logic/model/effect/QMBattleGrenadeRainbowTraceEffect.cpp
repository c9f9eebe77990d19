#include "battle/logic/model/effect/QMBattleGrenadeRainbowTraceEffect.h"

#include "battle/logic/QMBattle.h"
#include "battle/logic/model/effect/PooledEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Material.h"
#include "platform/scene/effects/Strips.h"

namespace qm {

namespace {
struct Shared {
    Ref<Material> material;
};
} // namespace

void QMBattleGrenadeRainbowTraceEffect::artResourceInit() {
    Ref<Material> material = effectMaterial(effectTexture("grenadeRainbowRibbon"));
    material->blend(Material::Factor::one, Material::Factor::zero);
    perWorker<Shared>().material = material;
}

QMBattleGrenadeRainbowTraceEffect::QMBattleGrenadeRainbowTraceEffect() : ribbon_(make<Ribbon>(32, 48)) {
    ribbon_->material = perWorker<Shared>().material;
    ribbon_->visible = false;
}

void QMBattleGrenadeRainbowTraceEffect::active(const Ref<Node3D>& attachObject, const Vector3& direction) {
    ribbon_->attach(attachObject, {}, direction);
    QMBattle::getInstance()->world->addObject(ribbon_);
    ribbon_->visible = true;
}

void QMBattleGrenadeRainbowTraceEffect::play() { ribbon_->update(); }

void QMBattleGrenadeRainbowTraceEffect::stop() { ribbon_->die(); }

void QMBattleGrenadeRainbowTraceEffect::stopImmediately() {
    if (!ribbon_->parent()) return;
    QMBattle::getInstance()->world->removeObject(ribbon_);
    ribbon_->visible = false;
}

bool QMBattleGrenadeRainbowTraceEffect::isActive() const { return ribbon_->visible; }

} // namespace qm
