/*
 * Works out what goods or a ladder weapon's upgrade cost, and charges the player for it. A Price
 * is a snapshot of currency and amount that later changes to the goods don't touch. `payable`
 * compares it with the player's balance; `pay` subtracts without checking again, so the check has
 * to come first.
 */
#include "mvc/vo/commodity/Price.h"

#include "config/LanManager.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

using Currency = CurrencyTypeConstants;

/// Goods that can only be renewed have a negative currency for each of the three.
static int32_t plainCurrency(int32_t currency) {
    // Renewal is thus priced like a purchase: RENE_GOLD becomes GOLD. Anything unknown becomes 0,
    // no price.
    switch (currency) {
    case Currency::GOLD:
    case Currency::RENE_GOLD: return Currency::GOLD;
    case Currency::REALMONEY:
    case Currency::RENE_REALMONEY: return Currency::REALMONEY;
    case Currency::INTEGRAL:
    case Currency::RENE_INTEGRAL: return Currency::INTEGRAL;
    default: return 0;
    }
}

Price Price::of(const CommodityVO& goods, int32_t index, bool original) {
    const int32_t currency = plainCurrency(original ? goods.originalCurrencyType() : goods.currencyType());
    switch (currency) {
    case Currency::GOLD:
        return {currency, original ? goods.getOriginalGoldByIndex(index) : goods.getGoldByIndex(index)};
    case Currency::REALMONEY:
        return {currency, original ? goods.getOriginalRealMoneyByIndex(index) : goods.getRealMoneyByIndex(index)};
    case Currency::INTEGRAL:
        return {currency, original ? goods.getOriginalIntegralByIndex(index) : goods.getIntegralByIndex(index)};
    default: return {};
    }
}

Price Price::ofUpgrade(const WeaponVO& weapon) {
    // Unlike in `of`, the currency isn't mapped first, so a renewal currency or INTEGRAL gives an
    // empty price.
    switch (weapon.um) {
    case Currency::GOLD: return {weapon.um, weapon.getUmGoldByIndex(0)};
    case Currency::REALMONEY: return {weapon.um, weapon.getUmRealMoneyByIndex(0)};
    default: return {};
    }
}

std::string Price::currencyName() const {
    // The position is the currency's number, as in the balances of balanceOf; both arrays must
    // change together.
    static constexpr const char* keys[] = {"", "youxibi", "rmb", "jifen"};
    return currency ? qm::text(keys[currency]) : "";
}
std::string Price::text() const { return currency ? toText(amount) + currencyName() : ""; }

/// What the player has of a currency; none for no currency.
static double* balanceOf(int32_t currency) {
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    double* const balances[] = {nullptr, &player.gold, &player.realMoney, &player.integral};
    return balances[currency];
}

bool Price::payable() const {
    const double* balance = balanceOf(currency);
    // A NaN would fail the comparison anyway; isfinite also turns down an infinite balance.
    return !balance || (std::isfinite(*balance) && amount <= *balance);
}

void Price::pay() const {
    if (double* balance = balanceOf(currency)) *balance -= amount;
}

} // namespace qm
