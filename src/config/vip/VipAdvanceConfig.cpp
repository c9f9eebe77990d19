/*
 * Builds the texts and picture addresses of the membership tiers. The main and the backup address
 * differ only in the server root, so both lead to the same file name.
 */
#include "config/vip/VipAdvanceConfig.h"

#include "config/LanManager.h"
#include "config/ResourceUrl.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"

namespace qm {

RECORD_TABLE(VipAdvanceVO)

namespace {

// Joins root, folder, version and file, so a new version of "vipPic" changes each address.
std::string picture(const std::string& root, const std::string& name) {
    return root + ResourceConfig::s().dict.getValue("vipPic") + "." + VersionConfig::version("vipPic") + "/vip_tq" +
           name + ".jpg";
}

// Privileges 1, 2 and 7 ignore the tier: index 2 gives "2" for any tier, while index 3 in tier 4
// gives "3_4".
std::string pictureFor(int32_t index, int32_t advance) {
    bool same = index == 1 || index == 2 || index == 7; // in all tiers
    return same ? toText(index) : toText(index) + "_" + toText(advance);
}

} // namespace

std::string VipAdvanceVO::name() const { return text("vipName" + toText(level)); }

std::string VipAdvanceVO::getUrl(int32_t index, int32_t advance) {
    return picture(ServerConfig::s().res_url, pictureFor(index, advance));
}
std::string VipAdvanceVO::getUrl_backup(int32_t index, int32_t advance) {
    return picture(ServerConfig::s().res_url_backup, pictureFor(index, advance));
}
std::string VipAdvanceVO::getUrlWithOutValue(int32_t index) {
    return picture(ServerConfig::s().res_url, toText(index));
}
std::string VipAdvanceVO::getUrlWithOutValue_backup(int32_t index) {
    return picture(ServerConfig::s().res_url_backup, toText(index));
}

} // namespace qm
