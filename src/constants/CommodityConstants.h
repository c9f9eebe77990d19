#pragma once
#include <cstdint>

namespace qm {

/// What a price is paid in. Goods with a negative one are not in the store, but can be renewed.
struct CurrencyTypeConstants {
    static constexpr int32_t GOLD = 1, REALMONEY = 2, INTEGRAL = 3; // game coins, paid currency, points
    static constexpr int32_t RENE_GOLD = -3, RENE_REALMONEY = -2, RENE_INTEGRAL = -4;
};

/// Where goods are shown.
struct CommoditySceneConstants {
    static constexpr int32_t STORE = 1, WAREHOUSE = 2;
};

/// Goods with a role of their own, by id.
struct PropIDConstants {
    static constexpr int32_t LA_BA = 2201;                             // loudspeaker: one for each world chat message
    static constexpr int32_t KC = 2311;                                // more room in the warehouse
    static constexpr int32_t KP_3 = 2301, KP_4 = 2302, KP_5 = 2303;    // open the weapon packages 3 to 5
    static constexpr int32_t PAT_CARD = 2277;                          // signs in for a missed day
    static constexpr int32_t ID_VIP_CARD1 = 2217, ID_VIP_CARD2 = 2218; // membership
    static constexpr int32_t ID_VIP_CARD3 = 2219, ID_VIP_CARD4 = 2220;
    static constexpr bool isVipCard(int32_t id) { return id >= ID_VIP_CARD1 && id <= ID_VIP_CARD4; }

    // Everybody has these; they stand in for what is missing.
    static constexpr int32_t QM_KNIFE = 901, QM_BOMB = 801, QM_ROLE = 2501, QM_EVIL = 3001;
};

} // namespace qm
