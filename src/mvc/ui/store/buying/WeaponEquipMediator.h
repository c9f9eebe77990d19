#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Puts a weapon that was just bought into the package that the player chose for it.
class WeaponEquipMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "WeaponEquipMediator";
    WeaponEquipMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
