#pragma once
#include <cstdint>
#include <string>

namespace qm {

class CommodityVO;
class WeaponVO;

/// What the player is charged for goods. Offers end: whoever buys notes the price when he asks the server, and pays it
/// when that agrees.
struct Price {
    /// `index`: of the duration or count. `original`: by the regular price list, else by the offer that holds now.
    static Price of(const CommodityVO& goods, int32_t index, bool original);
    /// Of the ladder weapon's next level.
    static Price ofUpgrade(const WeaponVO& weapon);

    int32_t currency = 0; // `CurrencyTypeConstants` GOLD, REALMONEY or INTEGRAL; 0 when it has no price
    double amount = 0;

    std::string text() const; // "500 coins"; "" without a currency
    std::string currencyName() const;
    /// Whether the player has as much. A balance that isn't a number is too low; without a currency the server decides.
    bool payable() const;
    /// Takes it off what the player has.
    void pay() const;
};

} // namespace qm
