#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class LadderEvent;
class WeaponUpgrade;
class WeaponVO;

/// Upgrades the weapon that the player has chosen in the popup of his ladder weapons.
class LadderWeaponUpgradeMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "LadderWeaponUpgradeMediator";
    LadderWeaponUpgradeMediator();
    void onRegister() override;
    void onRemove() override;
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void onUpgrade(LadderEvent& event);
    void onUpgraded(const Ref<WeaponVO>& weapon);
    void onClose();

    Ref<WeaponUpgrade> upgrade_;
};

} // namespace qm
