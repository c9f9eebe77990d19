#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as the list of challenges. They don't start yet.
class ChallengeMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChallengeMediator";
    ChallengeMediator() : BaseMediator(NAME) {}
};

} // namespace qm
