#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens the settings of the desktop lobby, also over a battle. Saves which popups are shown at login.
class UIToolMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIToolMediator";
    UIToolMediator();

protected:
    void open(const Value& body) override;
    void ended() override;
    void handle(const Notification& notification) override;

private:
    bool isOpen_ = false;
};

} // namespace qm
