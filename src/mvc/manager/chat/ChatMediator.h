#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Passes lines on to the chat that shows: during a battle the battle's. The lobby has none yet.
class ChatMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChatMediator";
    ChatMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
