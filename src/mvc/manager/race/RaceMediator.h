#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Answers the call to a competition as the player does.
class RaceMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "RaceMediator";
    RaceMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void listenToDialogs();
    void onAccept();
    void onCancel();
};

} // namespace qm
