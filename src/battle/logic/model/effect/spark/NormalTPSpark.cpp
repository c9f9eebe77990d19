/*
 * Spreads three flash materials over the surfaces of a third-person skin, creating them on first
 * use and sharing them within the worker.
 */
#include "battle/logic/model/effect/spark/NormalTPSpark.h"

#include "battle/logic/model/effect/PooledEffect.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Skin.h"

#include <array>

namespace qm {

namespace {
struct Looks {
    bool generated = false;
    std::array<Ref<Material>, 3> fire;
};
std::array<Ref<Material>, 3>& looks() {
    Looks& looks = perWorker<Looks>();
    if (!looks.generated)
        looks = {true,
                 {effectMaterial(effectTexture("buqiangtexiao1")), effectMaterial(effectTexture("buqiangtexiao2")),
                  effectMaterial(effectTexture("buqiangtexiao3"))}};
    return looks.fire;
}
} // namespace

void NormalTPSpark::generateSkin(const Ref<Skin>& skin) {
    if (skin->surface(0).material) return;
    // Only a skin with exactly three surfaces can take one material each. With any other number,
    // the whole skin gets the middle one.
    if (skin->surfaces.size() != looks().size()) return skin->setMaterial(looks()[1]);
    for (size_t i = 0; i < looks().size(); ++i) skin->surfaces[i].material = looks()[i];
}

} // namespace qm
