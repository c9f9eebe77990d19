#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Closes the achievements when they ask for it. Lives as long as they are open.
class AchievementMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "AchievementMediator";
    AchievementMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onClose();
};

} // namespace qm
