#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class SurvivalEvent;

/// Lives as long as the reward boxes are shown: opens the chosen ones.
class SurvivalBoxMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "SurvivalBoxMediator";
    SurvivalBoxMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onClose();
    void onNormal(SurvivalEvent& event);
    void onSpecial(SurvivalEvent& event);
};

} // namespace qm
