#pragma once
#include "battle/logic/model/effect/spark/BaseSpark.h"

namespace qm {

/// Muzzle fire of weapons seen from outside.
class NormalTPSpark : public BaseSpark {
public:
    void generateSkin(const Ref<Skin>& skin) override;
};

} // namespace qm
