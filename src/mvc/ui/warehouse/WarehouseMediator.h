#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class BuyPanel2;
class CommodityVO;
class GoodsEvent;
class IInventoryView;
class LadderEvent;
class PropsVO;
class Question;
class StoreEvent;
class WarehouseEvent;
class WarehouseView3;
class WeaponUpgrade;
class WeaponVO;
struct ChBTNaRe;
struct ChNaRe;

/// Carries out what the player does in the mobile storage or the desktop warehouse: checks each request, asks for
/// confirmation if it costs or destroys something, and updates the screen when the model has changed. A request
/// applies to the goods that it was made for, even if the player clicks other goods before it is carried out.
class WarehouseMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "WarehouseMediator";
    WarehouseMediator();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    // --- The screen ----------------------------------------------------------------------------------------------
    void init(bool first);
    void refreshCurPage();
    Ref<WarehouseView3> desktop() const; // null in the mobile lobby
    void resetSizes();
    /// Runs the operation at once, or after the player has unlocked the warehouse.
    void unlocked(const Function<void()>& operation);

    // --- Wearing and packing -------------------------------------------------------------------------------------
    void onEquipWeapon(WarehouseEvent& event);
    void onEquipRole(WarehouseEvent& event);
    void onUnequip(WarehouseEvent& event);
    void onRelease(GoodsEvent& event);
    void onResetIndex(WarehouseEvent& event);

    // --- Repairing and destroying --------------------------------------------------------------------------------
    void onFix(GoodsEvent& event);
    void fix(const Ref<WeaponVO>& weapon);
    void onFixAll();
    void onDestroy(WarehouseEvent& event);
    void askDestroy(const Ref<CommodityVO>& goods);
    void destroy(const Ref<CommodityVO>& goods);
    void onDeleteAllTimeout();
    void deleteAllTimeout();

    // --- Renewing ------------------------------------------------------------------------------------------------
    void onRenew(WarehouseEvent& event);
    void openRenewal(const Ref<CommodityVO>& goods);
    void closeRenewal();
    void renew(StoreEvent& event);

    // --- Using props ---------------------------------------------------------------------------------------------
    void onUse(WarehouseEvent& event);
    void use(const Ref<PropsVO>& props, bool replace);
    bool canUse(const Ref<PropsVO>& props, bool replace);
    void used(const Ref<PropsVO>& props);
    void changeName(const Value& body);
    void onNameChanged(const Value& card, ChNaRe& reply);
    void onTeamNameChanged(const Value& card, ChBTNaRe& reply);
    void takeCard(const Value& card);

    // --- More room -----------------------------------------------------------------------------------------------
    void onExpand();
    void expand();
    void onOpenPackage(WarehouseEvent& event);
    void openPackage(int32_t number);

    // --- Ladder weapons ------------------------------------------------------------------------------------------
    void onUpgrade(LadderEvent& event);
    void onUpgraded();

    void onShowLog();
    void onLock();

    Ref<IInventoryView> screen_; // null once it is closed
    int32_t package_ = 1;        // number of the package into which weapons go
    Ref<Question> question_, replaceQuestion_;
    Ref<BuyPanel2> renewal_;
    Ref<WeaponUpgrade> upgrade_;
};

} // namespace qm
