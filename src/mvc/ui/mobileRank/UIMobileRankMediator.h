#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class UIMobileRankMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileRankMediator";
    UIMobileRankMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView();
    void disposeView();
};

} // namespace qm
