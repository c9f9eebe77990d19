/*
 * Numbers the kinds of goods and sorts some of them into guns and thrown weapons. Both tests work
 * on ranges of these numbers, so a new or renumbered kind can change their answers without any
 * compile error.
 */
#pragma once
#include <cstdint>

namespace qm {

/// The kinds of goods.
struct CommodityTypeConstants {
    // --- Weapons -------------------------------------------------------------------------------------------------
    static constexpr int32_t PISTOL = 1, SHOTGUN = 2, SUBMACHINE = 3, RIFLE = 4, SNIPE = 5, MACHINE = 6;
    static constexpr int32_t GRENADE = 7, FLASH_ = 8, SMOG = 9;
    static constexpr int32_t KNIFE = 10, BOMB = 11, BAYONET_RIFLE = 19;
    static constexpr int32_t ID_MAGNETIC_BOMB = 850; // no kind: the goods id of the bomb that sticks
    // The bayonet rifle is named on its own because 19 lies outside the run 1 to 6. So 6 and 19
    // give true, while 7 and 10 give false.
    static constexpr bool isGun(int32_t type) { return (type >= PISTOL && type <= MACHINE) || type == BAYONET_RIFLE; }
    // Relies on 7, 8 and 9 staying consecutive; both ends count.
    static constexpr bool isThrown(int32_t type) { return type >= GRENADE && type <= SMOG; }

    // --- Props and materials -------------------------------------------------------------------------------------
    static constexpr int32_t BUFF = 12, MATERIAL = 13, GIFT = 14, SPECIAL = 15, BULLET = 22, WEAPON_PART = 23;

    // --- Characters ----------------------------------------------------------------------------------------------
    static constexpr int32_t ROLE = 16, APPAREL = 17, EVIL = 18;

    // --- Equipment -----------------------------------------------------------------------------------------------
    static constexpr int32_t HELMET = 20, ARMOR = 21, PAINT = 24, BOMB_PACKAGE = 40, C4_PLIER = 50;
    static constexpr int32_t HEAD = 25, FACE = 26, SHOULDER = 27, WAIST = 28, LEG = 29, BACKPACK = 30; // adornments
};

} // namespace qm
