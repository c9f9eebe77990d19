#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// A reward for binding the account to one of the messaging platform.
struct ChirpAwardVO : Record {
    int32_t id = 0;           // goods
    int32_t num = 0, rds = 0; // not used
    RECORD(ChirpAwardVO, (Record), (id, num, rds))
};

class ChirpBindingConfig : public BaseConfig<ChirpBindingConfig, ChirpAwardVO> {
public:
    static constexpr std::string_view orderKey = "";
    static std::vector<Ref<ChirpAwardVO>> id() { return rows(); }
};

} // namespace qm
