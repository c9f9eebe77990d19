#pragma once
#include "battle/logic/model/effect/spark/BaseSpark.h"

namespace qm {

/// Muzzle fire and laser of the weapon in one's own hands.
class NormalFPSpark : public BaseSpark {
public:
    static NormalFPSpark& instance();
    void generateSkin(const Ref<Skin>& skin) override;
};

} // namespace qm
