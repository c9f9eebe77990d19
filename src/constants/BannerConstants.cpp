/*
 * Turns an event about a player into one line of rich text for the marquee. The entry point
 * colours the name, then picks the wording by kind, and three kinds go through helpers that first
 * look up a weapon or an award. If that lookup finds nothing, the whole line is empty.
 */
#include "constants/BannerConstants.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/ShootingConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"

namespace qm {

namespace {

// Puts the text in as it is, so a player's name has to be escaped before it gets here.
std::string getHtmlText(std::string_view text, std::string_view colour) {
    return std::string("<font color='").append(colour).append("'>").append(text).append("</font>");
}
std::string prop(std::string_view text) { return getHtmlText(text, BannerConstants::COLOR_PROP); }

// The id is that of the weapon before the upgrade; its `nl` leads to the next one, and both names
// appear in the line. No weapon or no successor gives "".
std::string weaponUpgrade(const std::string& who, std::string_view id) {
    const auto& weapons = PropConfig::instance().weapons;
    Ref<WeaponVO> weapon = weapons.getValue(std::string(id));
    Ref<WeaponVO> next = weapon ? weapons.getValue(weapon->nl) : nullptr;
    if (!next) return "";
    return lang("bannerMsg01", who) + lang("bannerMsg12", prop(weapon->displayName())) + prop(next->displayName()) +
           lang("bannerMsg13");
}

// The two kinds differ in word order: for a member the name goes into the text, for others it
// stands in front.
std::string paidWeaponKill(int32_t kind, const std::string& who, std::string_view id) {
    Ref<CommodityVO> weapon = PropConfig::instance().getCommodity(toInt32(id));
    if (!weapon) return "";
    std::string name = prop(weapon->displayName());
    if (kind == BannerConstants::VIP_RMB_WEAPON_KILL) return lang("bannerMsg08", who) + name + lang("bannerMsg09");
    return who + lang("bannerMsg07", name);
}

std::string shootingAward(const std::string& who, std::string_view number) {
    Ref<ShootAwardVO> award = ShootingConfig::instance().awards.getValue(std::string(number));
    return award ? lang("bannerMsg14", who, award->name()) : "";
}

} // namespace

std::string BannerConstants::getBannerText(int32_t kind, std::string_view name, std::string_view value) {
    // Escaped first and coloured after, since the other order would escape the font tags too.
    std::string who = getHtmlText(escapeMarkup(name), COLOR_NAME);
    std::string number(value);
    switch (kind) {
    case VIP_BEGIN: return lang("bannerMsg01", who) + lang("bannerMsg02", value);
    case VIP_RENEW: return lang("bannerMsg01", who) + lang("bannerMsg03");
    case VIP_UPGRADE: return lang("bannerMsg01", who) + lang("bannerMsg04", value);
    case VIP_RMB_WEAPON_KILL:
    case NORMAL_PLAYER_RMB_WEAPON_KILL: return paidWeaponKill(kind, who, value);
    case VIP_NORMAL_WEAPON_KILL: return lang("bannerMsg06", who);
    case NORMAL_PLAYER_NORMAL_WEAPON_KILL: return who + lang("bannerMsg05");
    // The value completes the text's key: "12" asks for "lvl_12".
    case LEVEL_UP: return lang("bannerMsg01", who) + lang("bannerMsg10", prop(lang("lvl_" + number)));
    case LADDER_LEVEL_UP: return lang("bannerMsg01", who) + lang("bannerMsg11", lang("lad_l" + number));
    case WEAPON_LEVEL_UP: return weaponUpgrade(who, value);
    case TEAM_WIN: return lang("teamWinBanner", who, value);
    case SHOOTING_AWARD: return shootingAward(who, value);
    default: return "";
    }
}

} // namespace qm
