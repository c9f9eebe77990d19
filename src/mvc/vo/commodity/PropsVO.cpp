/*
 * Turns table rows into catalogue entries for props and materials, makes the player's stacks from
 * those entries, and works out what a buff card does to a value and which picture it shows. A
 * stack is a new object with the entry's data and the player's own count, so using pieces up
 * leaves the catalogue as it was.
 */
#include "mvc/vo/commodity/PropsVO.h"

#include "config/PropConfig.h"
#include "config/ResourceUrl.h"
#include "constants/BuffConstants.h"
#include "mvc/vo/Attributes.h"
#include "platform/core/Text.h"
#include "zgamenet/logicServerData/Goods.h"

namespace qm {

Ref<PropsVO> PropsVO::valueOfXML(const Xml& row) {
    auto props = make<PropsVO>();
    props->readRow(row);
    // Prices stand on the row itself here, while equipment has them in a child.
    props->readPrices(row);
    props->readStacking(row);
    // Goes through a number and back to text, so the one duration in the list has toText's
    // spelling, however the table writes it.
    props->setDuration({toText(toNumber(row.attr("cxsj")))});
    read(row, "sylb", props->useType, "gnxg", props->effectGain, "gmsl", props->buyNumArr, "zdsy", props->canUsed,
         "gncz", props->calcType, "zybl", props->effectType);
    // Boxes list their contents as pairs: "101:2 205:1" becomes {"101", "2"} and {"205", "1"}.
    for (const std::string& piece : split(row.attr("pool"), " ")) props->subProps.push_back(split(piece, ":"));
    props->openkey = List<std::string>::of(split(row.attr("openkey"), ":"));
    props->attachOffers();
    return props;
}

Ref<PropsVO> PropsVO::getData(const Ref<PropsInfo>& info) {
    if (!info) return {};
    const PropConfig& catalogue = PropConfig::instance();
    Ref<PropsVO> entry = catalogue.props.getValue(toText(info->id));
    // Materials have a table of their own, asked second: an id found in both gives the prop. Just
    // when both fail is the id counted as missing.
    if (!entry) entry = catalogue.materials.getValue(toText(info->id));
    if (!entry) {
        countMissing(info->id);
        return {};
    }
    auto props = make<PropsVO>();
    props->copyEntry(*entry);
    // The fields that PropsVO adds are taken over one by one after copyEntry; remainNum alone
    // comes from the info.
    props->useType = entry->useType;
    props->effectGain = entry->effectGain;
    props->calcType = entry->calcType;
    props->buyNumArr = entry->buyNumArr;
    props->canUsed = entry->canUsed;
    props->effectType = entry->effectType;
    props->subProps = entry->subProps;
    props->openkey = entry->openkey;
    props->remainNum = info->num;
    return props;
}

// --- Buffs -------------------------------------------------------------------------------------------------------

double PropsVO::applyTo(double value) const {
    // For the two kinds by percentage the gain is a share, not a number of percent: 200 with a
    // gain of 0.1 gives 220 or 180. A gain still at its initial NaN makes the result NaN, except
    // for an unknown calcType, which returns the value as it is.
    switch (calcType) {
    case BuffConstants::gncz_add: return value + effectGain;
    case BuffConstants::gncz_minus: return value - effectGain;
    case BuffConstants::gncz_percAdd: return value + value * effectGain;
    case BuffConstants::gncz_percMinus: return value - value * effectGain;
    default: return value;
    }
}

namespace {
struct Picture {
    int32_t effect;
    std::string_view file;
};
constexpr Picture pictures[] = {
    {BuffConstants::zybl_exp, "big/zhili.jpg"},
    {BuffConstants::zybl_baohuwuqi, "big/wqbhk.png"},
    {BuffConstants::zybl_armor, "big/fangyu.jpg"},
    {BuffConstants::zybl_speed, "big/sudu.jpg"},
    {BuffConstants::zybl_invinc, "big/wudi.jpg"},
    {BuffConstants::zybl_danjia_buqiang, "big/bqdjs.jpg"},
    {BuffConstants::zybl_danjia_chongfeng, "big/cfqdjs.jpg"},
    {BuffConstants::zybl_danjia_shouqiang, "big/sqdjs.jpg"},
    {BuffConstants::zybl_danjia_juji, "big/jjqdjs.jpg"},
    {BuffConstants::zybl_danjia_sandan, "big/sdqdjs.jpg"},
    {BuffConstants::zybl_danjia_jiqiang, "big/jqdjs.jpg"},
    {BuffConstants::zybl_ammo_buqiang, "big/bqdjrl.jpg"},
    {BuffConstants::zybl_ammo_chongfeng, "big/cfqdjrl.jpg"},
    {BuffConstants::zybl_ammo_shouqiang, "big/sqdjrl.jpg"},
    {BuffConstants::zybl_ammo_juji, "big/jjqdjrl.jpg"},
    {BuffConstants::zybl_ammo_jiqiang, "big/jqdjrl.jpg"},
};
std::string pictureOf(int32_t effect) {
    for (const Picture& picture : pictures)
        if (picture.effect == effect) return std::string(picture.file);
    // Effects without a picture end up with this word in place of a file name, appended to the
    // base path like any other.
    return "null";
}
} // namespace
std::string PropsVO::buffBigUrl() const { return ResourceUrl::buff_image() + pictureOf(effectType); }
std::string PropsVO::buffBigUrl_backup() const { return ResourceUrl::buff_image_backup() + pictureOf(effectType); }

} // namespace qm
