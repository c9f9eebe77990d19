#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// The membership. It opens when the server has told its present state.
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
