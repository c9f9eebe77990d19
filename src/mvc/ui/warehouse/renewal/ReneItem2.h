#pragma once
#include "mvc/ui/warehouse/list/GoodsItem2.h"

namespace qm {

/// A tile of the renewal list. Its only button does what the goods need, such as renewing.
class ReneItem2 : public GoodsItem2 {
public:
    ReneItem2() : GoodsItem2("ui.WarehouseItem") {}
    void setUserData(const Value& goods) override;

protected:
    void built() override;
};

} // namespace qm
