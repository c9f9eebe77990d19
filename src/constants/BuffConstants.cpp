/*
 * Finds the small icon of a buff by its effect type in a fixed table and puts the address of the
 * buff pictures in front.
 */
#include "constants/BuffConstants.h"

#include "config/ResourceUrl.h"

namespace qm {

namespace {
using B = BuffConstants;
// A new effect type needs a row here to get an icon; zybl_baohuwuqi, 2, has none and ends up with
// "null".
constexpr std::pair<int32_t, std::string_view> ICONS[] = {
    {B::zybl_exp, "small/zhili.jpg"},
    {B::zybl_armor, "small/fangyu.jpg"},
    {B::zybl_speed, "small/sudu.jpg"},
    {B::zybl_invinc, "small/wudi.jpg"},
    {B::zybl_danjia_buqiang, "small/bqdjrl.jpg"},
    {B::zybl_danjia_chongfeng, "small/cfqdjrl.jpg"},
    {B::zybl_danjia_shouqiang, "small/sqdjrl.jpg"},
    {B::zybl_danjia_juji, "small/jjqdjrl.jpg"},
    {B::zybl_danjia_sandan, "small/sdqdjrl.jpg"},
    {B::zybl_danjia_jiqiang, "small/jqdjrl.jpg"},
    {B::zybl_ammo_buqiang, "small/bqdjs.jpg"},
    {B::zybl_ammo_chongfeng, "small/cfqdjs.jpg"},
    {B::zybl_ammo_shouqiang, "small/sqdjs.jpg"},
    {B::zybl_ammo_juji, "small/jjqdjs.jpg"},
    {B::zybl_ammo_sandan, "small/sdqdjs.jpg"},
    {B::zybl_ammo_jiqiang, "small/jqdjs.jpg"},
};
} // namespace

std::string BuffConstants::getSmallBuffIcon(int32_t effectType) {
    std::string_view file = "null"; // a kind without an icon
    // Runs through the whole table, so of two rows with the same kind the later one would win.
    for (auto [kind, icon] : ICONS)
        if (kind == effectType) file = icon;
    return ResourceUrl::buff_image().append(file);
}

} // namespace qm
