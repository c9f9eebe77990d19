#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as the reward boxes are shown. They come with the battle.
class SurvivalBoxMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "SurvivalBoxMediator";
    SurvivalBoxMediator() : BaseMediator(NAME) {}
};

} // namespace qm
