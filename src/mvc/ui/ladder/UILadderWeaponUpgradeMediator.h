#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class KingWeaponBuyView;
struct IsSnKngR;

/// Opens the upgrade of ladder weapons, and the season kings' shop.
class UILadderWeaponUpgradeMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UILadderWeaponUpgradeMediator";
    UILadderWeaponUpgradeMediator();
    void handleNotification(const Notification& notification) override;

protected:
    void open(const Value& body) override;

private:
    void openShop();
    void showShop(const Ref<IsSnKngR>& rights);
    void closeShop();
    Ref<KingWeaponBuyView> shop_;
};

} // namespace qm
