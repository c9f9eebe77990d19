#include "battle/logic/model/effect/QMBattleGrenadeTraceEffect.h"

#include "battle/logic/QMBattle.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "platform/scene/Material.h"
#include "platform/scene/effects/Strips.h"

namespace qm {

QMBattleGrenadeTraceEffect::QMBattleGrenadeTraceEffect() : ribbon_(make<Ribbon>(8, 18, 0.08)) {
    ribbon_->material = Material::filled(0xFFFFFF, 0.3);
    ribbon_->visible = false;
}

void QMBattleGrenadeTraceEffect::active(const Ref<Node3D>& attachObject, const Vector3& direction) {
    ribbon_->attach(attachObject, {}, direction);
    QMBattle::getInstance()->world->addObject(ribbon_);
    ribbon_->visible = true;
}

void QMBattleGrenadeTraceEffect::play() { ribbon_->update(); }

void QMBattleGrenadeTraceEffect::stop() {
    if (!ribbon_->parent()) return;
    QMBattle::getInstance()->world->removeObject(ribbon_);
    ribbon_->visible = false;
}

bool QMBattleGrenadeTraceEffect::isActive() const { return ribbon_->visible; }

} // namespace qm
