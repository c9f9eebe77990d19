#pragma once
#include "mvc/ui/store/StoreShowView.h"

namespace qm {

/// The player's figure in the warehouse, a little smaller than in the store.
class WareHouseRoleView : public StoreShowView {
public:
    using StoreShowView::StoreShowView;
    void initData(const std::string& weaponId) override;
};

} // namespace qm
