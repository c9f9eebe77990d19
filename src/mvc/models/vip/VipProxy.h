#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct GVGRe;

/// The paid membership. Functions that change the membership or fetch its gift call back only on success. Renewing and
/// upgrading cost what the server quoted last, so ask for the price first.
class VipProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "VipProxy";
    VipProxy() : BaseProxy(NAME) {}

    using Callback = Function<void()>;
    using Quoted = Function<void(int32_t)>; // gets the price; -1: not available
    void getVipInfo(const Callback& callback);

    // --- Prices, in paid currency --------------------------------------------------------------------------------
    int32_t upgradeCost = 0, upTopCost = 0, renewCost = 0;
    void getVipRenewCost(int32_t month, const Quoted& callback);
    void getVipUpgradeCost(const Quoted& callback);
    void getVipTopCost(const Quoted& callback);
    void costMoney(double cost);

    // --- Changes -------------------------------------------------------------------------------------------------
    void vipOpen(int32_t month, const Callback& callback);
    void vipRene(int32_t month, const Callback& callback);
    void vipUp(const Callback& callback); // raises `PlayerVO::vipAdvance`, the membership's quality, not its level
    void vipToTopQuality(const Callback& callback);
    void vipToNextLevel(const Callback& callback);
    void getVipGift(const Callback& callback);

private:
    void giveGift(const GVGRe& reply);
};

} // namespace qm
