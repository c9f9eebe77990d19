#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class VipEvent;

/// Carries out what the player does on the VIP membership's screen: begins the membership, prolongs it, buys a higher
/// tier or the points missing for the next level, takes the gift. It lives as long as that screen.
class VipMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "VipMediator";
    VipMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    bool canPay(double cost); // if not, offers to recharge
    void refuseWithoutMembership();

    // --- Months and levels ---------------------------------------------------------------------------------------
    void onOpenBuy();
    void onRenewCost(VipEvent& event);
    void onOpen(VipEvent& event);
    void onRene(VipEvent& event);
    void onNextLevel();
    void onCloseBuy();

    // --- Tiers ---------------------------------------------------------------------------------------------------
    void onOpenUpgrade();
    void askCost(int32_t kind);
    void onUpCost(VipEvent& event);
    void onUp();
    void onTop();
    void onCloseUpgrade();

    void onReceive();
};

} // namespace qm
