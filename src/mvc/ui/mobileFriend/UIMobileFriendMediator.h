#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class UIMobileFriendMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileFriendMediator";
    UIMobileFriendMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
