#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct ChlgStaR;

/// Challenge stages: how far the player is, and the permission to start one.
class ChallengeProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ChallengeProxy";
    ChallengeProxy() : BaseProxy(NAME) {}

    void getChallengeList(const Function<void(ChlgStaR&)>& callback);
    void startChallenge(int32_t id, const Function<void()>& callback); // only calls back if the stage may start
};

} // namespace qm
