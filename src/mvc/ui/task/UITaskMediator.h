#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the missions and the shooting range.
class UITaskMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UITaskMediator";
    UITaskMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showTasks();
    void showRange();
    template <class View>
    void dispose(Ref<View>& slot);
};

} // namespace qm
