#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class Purchase;
class Question;
class StoreEvent;

/// Serves the open store of either lobby: fills it with goods, and lets the player buy them.
class StoreMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "StoreMediator";
    StoreMediator();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    void initStore();
    void updateMoney();
    void onRequest(StoreEvent& event);

    Ref<Question> question_;
    Ref<Purchase> purchase_; // exists while the store is open
};

} // namespace qm
