#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class PlayerVO;

class UIMobilePersonMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobilePersonMediator";
    UIMobilePersonMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView(const Ref<PlayerVO>& player);
    void disposeView();
};

} // namespace qm
