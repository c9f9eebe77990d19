#pragma once
#include <cstdint>
#include <string>

namespace qm {

/// How a buff changes a value, and which one.
struct BuffConstants {
    // --- How: `PropsVO`'s calcType -------------------------------------------------------------------------------
    // The last two take a share of the value.
    static constexpr int32_t gncz_add = 1, gncz_minus = 2, gncz_percAdd = 3, gncz_percMinus = 4;

    // --- Which: its effectType -----------------------------------------------------------------------------------
    static constexpr int32_t zybl_exp = 1;
    static constexpr int32_t zybl_baohuwuqi = 2; // a falling character keeps its weapon
    static constexpr int32_t zybl_armor = 11;
    static constexpr int32_t zybl_speed = 13;
    static constexpr int32_t zybl_invinc = 15;
    // Magazines, and rounds in each, by kind of weapon: rifle, submachine gun, pistol, sniper rifle, shotgun, machine
    // gun.
    static constexpr int32_t zybl_danjia_buqiang = 20, zybl_danjia_chongfeng = 21, zybl_danjia_shouqiang = 22,
                             zybl_danjia_juji = 23, zybl_danjia_sandan = 24, zybl_danjia_jiqiang = 25;
    static constexpr int32_t zybl_ammo_buqiang = 30, zybl_ammo_chongfeng = 31, zybl_ammo_shouqiang = 32,
                             zybl_ammo_juji = 33, zybl_ammo_sandan = 34, zybl_ammo_jiqiang = 35;

    static constexpr int32_t gnxgdj_y = 1, gnxgdj_n = 2; // whether it adds up with others

    static std::string getSmallBuffIcon(int32_t effectType);
};

} // namespace qm
