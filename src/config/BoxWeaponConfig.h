#pragma once
#include "config/BaseConfig.h"
#include "mvc/vo/commodity/BoxWeaponVO.h"

namespace qm {

/// The looks that the game-box client can give weapons, by id. Both workers have them.
class BoxWeaponConfig : public BaseConfig<BoxWeaponConfig, BoxWeaponVO> {
public:
    static constexpr std::string_view orderKey = "id";
    static HashMap<Ref<BoxWeaponVO>>& getWeapons() { return h(); }
};

} // namespace qm
