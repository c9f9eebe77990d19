#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as the exchange popup. It comes with the battle.
class SurvivalRewardMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "SurvivalRewardMediator";
    SurvivalRewardMediator() : BaseMediator(NAME) {}
};

} // namespace qm
