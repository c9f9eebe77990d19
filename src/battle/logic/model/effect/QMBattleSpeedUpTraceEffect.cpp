#include "battle/logic/model/effect/QMBattleSpeedUpTraceEffect.h"

#include "battle/logic/QMBattle.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "platform/scene/Material.h"
#include "platform/scene/effects/Strips.h"

namespace qm {

QMBattleSpeedUpTraceEffect::QMBattleSpeedUpTraceEffect() : ribbon_(make<Ribbon>(80, 18, 0.08, true)) {
    ribbon_->material = Material::filled(0xC0C0C0, 0.3);
    ribbon_->visible = false;
}

void QMBattleSpeedUpTraceEffect::active(const Ref<Node3D>& attachObject, const Vector3& direction) {
    ribbon_->attach(attachObject, {0, 0, 100}, direction);
    QMBattle::getInstance()->world->addObject(ribbon_);
    ribbon_->visible = true;
}

void QMBattleSpeedUpTraceEffect::play() { ribbon_->update(); }

void QMBattleSpeedUpTraceEffect::stop() { ribbon_->die(); }

bool QMBattleSpeedUpTraceEffect::isActive() const { return ribbon_->visible; }

} // namespace qm
