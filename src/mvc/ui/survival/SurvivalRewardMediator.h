#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class SurvivalEvent;

/// Answers the buttons of the popup in which survival cards are exchanged. Exists as long as the popup.
class SurvivalRewardMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "SurvivalRewardMediator";
    SurvivalRewardMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onClose();
    void onConvert(SurvivalEvent& event);
};

} // namespace qm
