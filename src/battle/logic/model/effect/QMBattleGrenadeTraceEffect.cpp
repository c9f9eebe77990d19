/*
 * Sets up a narrow, translucent white ribbon; the inherited `RibbonTrace` does the rest.
 */
#include "battle/logic/model/effect/QMBattleGrenadeTraceEffect.h"

#include "platform/scene/effects/Strips.h"
#include "platform/scene/Material.h"

namespace qm {

QMBattleGrenadeTraceEffect::QMBattleGrenadeTraceEffect()
    : RibbonTrace(make<Ribbon>(8, 18, 0.08), Material::filled(0xFFFFFF, 0.3)) {}

} // namespace qm
