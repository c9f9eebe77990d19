#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Closes the achievements view when it sends "close". Lives as long as the view.
class AchievementMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "AchievementMediator";
    AchievementMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onClose();
};

} // namespace qm
