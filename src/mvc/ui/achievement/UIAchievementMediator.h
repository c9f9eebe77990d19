#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the achievements.
class UIAchievementMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIAchievementMediator";
    UIAchievementMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
