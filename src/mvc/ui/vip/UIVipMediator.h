#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens the membership's screen once the server has sent the player's present membership.
class UIVipMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIVipMediator";
    UIVipMediator();

protected:
    void open(const Value& body) override;
    void handle(const Notification& notification) override;

private:
    void show();
};

} // namespace qm
