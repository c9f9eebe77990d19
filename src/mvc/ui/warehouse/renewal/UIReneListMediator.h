#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the renewal list, whose goods come with the notification.
class UIReneListMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIReneListMediator";
    UIReneListMediator();

protected:
    void open(const Value& goods) override;
    void ended() override;

private:
    static bool hasWarehouse(); // whether a warehouse is open, which has the same logic mediator
};

} // namespace qm
