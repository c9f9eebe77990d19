/*
 * Sets up a wide, translucent grey ribbon, offset by 100 along z from what it follows.
 */
#include "battle/logic/model/effect/QMBattleSpeedUpTraceEffect.h"

#include "platform/scene/effects/Strips.h"
#include "platform/scene/Material.h"

namespace qm {

QMBattleSpeedUpTraceEffect::QMBattleSpeedUpTraceEffect()
    : RibbonTrace(make<Ribbon>(80, 18, 0.08, true), Material::filled(0xC0C0C0, 0.3), {0, 0, 100}) {}

} // namespace qm
