#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// Where players of an edition find help.
struct ChirpCsVO : Record {
    int32_t p = 0; // edition
    std::string url;
    std::string ms; // the line about the help group
    RECORD(ChirpCsVO, (Record), (p, url, ms))
};

class ChirpCustomServiceConfig : public BaseConfig<ChirpCustomServiceConfig, ChirpCsVO> {
public:
    static constexpr std::string_view orderKey = "p";
    static std::vector<Ref<ChirpCsVO>> p() { return rows(); }
};

} // namespace qm
