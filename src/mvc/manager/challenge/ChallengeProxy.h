#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct ChlgStaR;

/// Challenge stages. They don't start yet.
class ChallengeProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ChallengeProxy";
    ChallengeProxy() : BaseProxy(NAME) {}

    void getChallengeList(const Function<void(ChlgStaR&)>& /*callback*/) {}
    void startChallenge(int32_t /*id*/, const Function<void()>& /*callback*/) {}
};

} // namespace qm
