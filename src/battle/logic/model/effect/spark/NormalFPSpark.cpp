/*
 * Gives first-person flash and laser skins their material by skin name, from two materials created
 * at first use on each worker.
 */
#include "battle/logic/model/effect/spark/NormalFPSpark.h"

#include "battle/logic/model/effect/PooledEffect.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Skin.h"

namespace qm {

namespace {
struct Looks {
    bool generated = false;
    Ref<Material> fire, laser;
};
Looks& looks() {
    Looks& looks = perWorker<Looks>();
    if (!looks.generated)
        looks = {true, effectMaterial(effectTexture("buqiangtexiao1_fp")), effectMaterial(effectTexture("jiguang"))};
    return looks;
}
} // namespace

NormalFPSpark& NormalFPSpark::instance() { return perWorker<NormalFPSpark>(); }

void NormalFPSpark::generateSkin(const Ref<Skin>& skin) {
    // A skin that already has a material keeps it, so repeated calls do no harm. The skin must
    // have at least one surface.
    if (skin->surface(0).material) return;
    if (skin->name.find("texiao") != std::string::npos) skin->setMaterial(looks().fire);
    else if (skin->name == "jiguang") skin->setMaterial(looks().laser);
}

} // namespace qm
