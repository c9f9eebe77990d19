#pragma once
#include "battle/logic/model/effect/spark/BaseSpark.h"

namespace qm {

/// The look of muzzle flash and laser in first-person view.
class NormalFPSpark : public BaseSpark {
public:
    static NormalFPSpark& instance();
    void generateSkin(const Ref<Skin>& skin) override;
};

} // namespace qm
