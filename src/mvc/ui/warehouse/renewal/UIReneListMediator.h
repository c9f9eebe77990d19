#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the renewal list. The notification that opens the list holds its goods.
class UIReneListMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIReneListMediator";
    UIReneListMediator();

protected:
    void open(const Value& goods) override;
    void ended() override;

private:
    static bool hasWarehouse(); // whether a warehouse is open; if so, the `WarehouseMediator` is the warehouse's
};

} // namespace qm
