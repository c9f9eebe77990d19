/*
 * Keeps the capacities of the player's goods and asks the server for the inventory; the other
 * queries give fixed answers, zero or false.
 */
#pragma once
#include "mvc/base/BaseProxy.h"
#include "mvc/manager/ServerReply.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm {

/// The player's goods.
class WarehouseProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "WarehouseProxy";
    WarehouseProxy() : BaseProxy(NAME) {}

    int32_t weaponSize = 0, propSize = 0; // capacities
    int32_t getCurrWeaponSize() const { return 0; }
    int32_t getCurrPropsSize() const { return 0; }
    bool hasNewItem() const { return false; }

    void requestWorehousePasswors() {}
    void requestInventory(const Function<void()>& callback) {
        // The reply only triggers callback; nothing from it is kept here. callback isn't tested
        // for being empty.
        askServer<RequestInventoryRe>(make<RequestInventory>(), [callback] { callback(); });
    }
    void kcWarehouseOrPack(const Function<void()>& /*callback*/, int32_t /*kind*/) {}
};

} // namespace qm
