#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the top menu of the desktop lobby, and the popups of its buttons for players from the messaging
/// platform: the gifts for the platform's members, and the linking of accounts.
class UIMenuMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMenuMediator";
    UIMenuMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showMenu();
    void disposeMenu();

    // --- Of the messaging platform -------------------------------------------------------------------------------
    template <class View>
    static void showPopup(Ref<View>& slot);
    static void showBinding();
    static void bound();
    static void disposeBinding();
};

} // namespace qm
