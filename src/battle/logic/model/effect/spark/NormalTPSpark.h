#pragma once
#include "battle/logic/model/effect/spark/BaseSpark.h"

namespace qm {

/// The look of muzzle flashes in third-person view.
class NormalTPSpark : public BaseSpark {
public:
    void generateSkin(const Ref<Skin>& skin) override;
};

} // namespace qm
