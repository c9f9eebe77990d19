#pragma once
#include "mvc/base/BaseMediator.h"

#include <span>

namespace qm {

/// The warehouse of the desktop lobby.
class UIWareHouseMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIWareHouseMediator";
    UIWareHouseMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showWarehouse(const Value&);
    void disposeWarehouse(const Value&);

    struct Row {
        const char* name;
        void (UIWareHouseMediator::*act)(const Value& body);
    };
    static std::span<const Row> rows();
};

} // namespace qm
