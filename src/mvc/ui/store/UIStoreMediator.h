#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class Question;

/// Offers the way to recharge when the player lacks paid currency, on every edition. The desktop store, which it opens
/// too, isn't shown yet.
class UIStoreMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIStoreMediator";
    UIStoreMediator();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void recharge();
    Ref<Question> question_;
};

} // namespace qm
