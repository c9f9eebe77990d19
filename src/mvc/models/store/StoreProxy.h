#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

class CommodityVO;
class PropsVO;
class WeaponVO;
struct LmtPrpsIf;

/// The shop. The `priceIndex` of the goods selects one of their prices. The parameter `original` says which prices
/// count: true for the regular ones, false for those of the current offer, if there is an offer.
class StoreProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "StoreProxy";
    StoreProxy() : BaseProxy(NAME) {}

    // --- Buying --------------------------------------------------------------------------------------------------
    // The callback is called only on success, and gets the new item
    using Callback = Function<void()>;
    using Bought = Function<void(const Ref<CommodityVO>&)>; // gets null for props
    void buyCommodity(const Ref<CommodityVO>& commodity, bool original, const Bought& callback);
    void buyWeapon(const Ref<WeaponVO>& weapon, bool original, const Bought& callback);
    void buyProps(const Ref<PropsVO>& props, bool original, const Callback& callback);
    void buyEquip(const Ref<CommodityVO>& equip, bool original, const Bought& callback);
    void guideBuyWeapon(const Ref<WeaponVO>& weapon, const Callback& callback); // the guide's free weapon
    void deductMoney(const Ref<CommodityVO>& commodity, bool original);

    // --- More time for an item that the player owns --------------------------------------------------------------
    void reneWeapon(const Ref<WeaponVO>& weapon, const Callback& callback);
    void reneEquip(const Ref<CommodityVO>& equip, const Callback& callback);

    // --- Goods of limited number ---------------------------------------------------------------------------------
    const Ref<LmtPrpsIf>& limitsProps() const { return _limitsProps; } // null until the first answer
    void getLimitNumProps(const Callback& callback = {});
    void getPropLimitNum(int32_t id, const Function<void(int32_t)>& callback = {});

private:
    template <class Request, class Reply>
    void buy(const Ref<CommodityVO>& goods, bool original, const Function<void(Reply&)>& onBought);
    void refused(const Ref<CommodityVO>& goods, bool original, int32_t code);
    template <class Request, class Reply>
    void renew(const Ref<CommodityVO>& item, const char* missing, const char* notEnded, const Callback& callback);
    void fewer(int32_t id, int32_t count);

    Ref<LmtPrpsIf> _limitsProps;
};

} // namespace qm
