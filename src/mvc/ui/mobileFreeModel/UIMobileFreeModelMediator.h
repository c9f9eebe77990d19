#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens the free-mode screen with its lists of channels, and enters a channel.
class UIMobileFreeModelMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileFreeModelMediator";
    UIMobileFreeModelMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

    void getFreeModelInfo(); // then calls `getEvilModelInfo`
    void getEvilModelInfo();

private:
    void expectInvited();
    void showView();
    void disposeView();
    void enterChannel(int32_t hall, int32_t kind);
    void enterHallZone(int32_t hall);
};

} // namespace qm
