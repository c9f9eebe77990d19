#pragma once
#include "mvc/vo/commodity/IWeaponVO.h"

namespace qm {

/// A first-person look that the game-box client puts on all weapons of one `GameBoxWeaponType`. A row of the box-weapon
/// table.
class BoxWeaponVO : public IWeaponVO {
public:
    std::string modelVersion() const, materialVersion() const;
    std::string modelUrl() const, backupModelUrl() const;
    std::string materialUrl() const, backupMaterialUrl() const;

    RECORD(BoxWeaponVO, (IWeaponVO), ())
};

/// As what a battle weapon shows itself in first person.
class ShowWeaponVO : public IWeaponVO {
public:
    int32_t effectType = 0;
};

} // namespace qm
