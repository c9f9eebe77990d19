/*
 * Builds a ribbon trail from a material that `artResourceInit` prepares once per worker, so that
 * must run before the first trail is constructed.
 */
#include "battle/logic/model/effect/QMBattleGrenadeRainbowTraceEffect.h"

#include "battle/logic/model/effect/PooledEffect.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Strips.h"
#include "platform/scene/Material.h"

namespace qm {

namespace {
struct Shared {
    Ref<Material> material;
};
} // namespace

void QMBattleGrenadeRainbowTraceEffect::artResourceInit() {
    Ref<Material> material = effectMaterial(effectTexture("grenadeRainbowRibbon"));
    // With these factors the ribbon replaces what is behind it instead of mixing with it.
    material->blend(Material::Factor::one, Material::Factor::zero);
    perWorker<Shared>().material = material;
}

QMBattleGrenadeRainbowTraceEffect::QMBattleGrenadeRainbowTraceEffect()
    : RibbonTrace(make<Ribbon>(32, 48), perWorker<Shared>().material) {}

} // namespace qm
