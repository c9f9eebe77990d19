#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the settings, and hands each change to their model, in battles too.
class UIMobileSetMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileSetMediator";
    UIMobileSetMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView();
    void disposeView();
};

} // namespace qm
