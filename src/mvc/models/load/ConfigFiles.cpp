/*
 * Holds the three constant tables that tell LoadCommand which configuration files to download and
 * which function reads each of them. A file is downloaded under its id from ConfigFile::all, and
 * the entry with the same id in ConfigReader::all later receives the parsed XML. RowTable::all
 * plays the second part for binary row files, whose addresses come from a downloaded list instead.
 * Readers and row tables run in the order in which they stand, so moving a line changes the order
 * in which the game's tables are filled. Some entries also pass their data on to the logic worker.
 */
#include "mvc/models/load/ConfigFiles.h"

#include "config/AbilityConfig.h"
#include "config/AchievementConfig.h"
#include "config/ActConfig.h"
#include "config/AmberConfig.h"
#include "config/AnimConfig.h"
#include "config/AnnouncementConfig.h"
#include "config/BattleResultConfig.h"
#include "config/BoxConfig.h"
#include "config/BoxWeaponConfig.h"
#include "config/ChallengeConfig.h"
#include "config/ChirpBindingConfig.h"
#include "config/ChirpCustomServiceConfig.h"
#include "config/ComplaintConfig.h"
#include "config/daily/DailyConfig.h"
#include "config/EffectConfig.h"
#include "config/LadderConfig.h"
#include "config/LadderSeasonConfig.h"
#include "config/LevelConfig.h"
#include "config/LimitPropsConfig.h"
#include "config/LoadContentsConfig.h"
#include "config/MonsterConfig.h"
#include "config/PaintConfig.h"
#include "config/ProduceConfig.h"
#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceModeConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "config/ResourceUrl.h"
#include "config/roleEquip/RoleEquipConfig.h"
#include "config/RoomConfig.h"
#include "config/SeasonKingWpConfig.h"
#include "config/ShieldConfig.h"
#include "config/ShootingConfig.h"
#include "config/SurvivalConfig.h"
#include "config/SysmsgConfig.h"
#include "config/TaskConfig.h"
#include "config/team/TeamActiveAddConfig.h"
#include "config/team/TeamActiveGiftConfig.h"
#include "config/team/TeamActiveLevelConfig.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamGiftConfig.h"
#include "config/team/TeamLevelConfig.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "config/team/TeamRecruitCostConfig.h"
#include "config/team/TeamSeasonConfig.h"
#include "config/TokenConfig.h"
#include "config/ToolConfig.h"
#include "config/TopConfig.h"
#include "config/VersionConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "config/ZServerConfig.h"
#include "constants/AssetsConstants.h"
#include "constants/LoadConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/load/LoadCommand.h"
#include "mvc/models/tool/ToolProxy.h"

namespace qm {

using A = AssetsConstants;
using U = ResourceUrl;

// On the main root the weights add up to 302, of which ACHI_XML alone has 49. From the backup root
// the sum is 300, because LoadCommand::addConfigs leaves out config_xml and counts SURVIVAL_RW_XML
// as 1 instead of 2.
std::span<const ConfigFile> ConfigFile::all() {
    // The id is the key by which the loaded file is asked for later, so a new entry normally needs
    // a counterpart in ConfigReader::all. Seven entries have none: the two language files, which
    // readConfigs reads before all tables; SHORTCUT_TOKEN_XML and SHORTCUT_ICON, which it takes as
    // plain bytes; and DISCOUNT_XML, VIP_XML and config_xml, which checkUnread merely parses. The
    // language files are also the two with versioned set to false, so their main address is used
    // as it stands.
    static constexpr ConfigFile files[] = {
        {A::RES_XML_KEY, &U::resource_xml, &U::resource_xml_backup, 2},
        {A::MAP_VERSION, &U::map_version_xml, &U::map_version_xml_backup, 2},
        {A::CHA_VERSION, &U::cha_version_xml, &U::cha_version_xml_backup, 2},
        {A::SKYBOX_VERSION, &U::skybox_version_xml, &U::skybox_version_xml_backup, 2},
        {A::WEAPON_VERSION, &U::weapon_version_xml, &U::weapon_version_xml_backup, 2},
        {A::BOX_WEAPON_VERSION, &U::box_weapon_version_xml, &U::box_weapon_version_xml_backup, 2},
        {A::ADORNMENT_VERSION, &U::adornment_version_xml, &U::adornment_version_xml_backup, 2},
        {A::ANIM_VERSION, &U::anim_version_xml, &U::anim_version_xml_backup, 2},
        {A::ROOM_XML_KEY, &U::room_xml, &U::room_xml_backup, 15},
        {A::BATTLE_RESULT_XML, &U::battle_resource_xml, &U::battle_resource_xml_backup},
        {A::LANGUAGE_JSON, &U::lanuage_json, &U::lanuage_json_backup, 22, false},
        {A::ACT_LANGUAGE_JSON, &U::act_lanuage_json, &U::act_lanuage_json_backup, 22, false},
        {A::PROPS_XML, &U::prop_xml, &U::prop_xml_backup, 9},
        {A::ANIM_XML, &U::animation_xml, &U::animation_xml_backup, 17},
        {A::TASK_XML, &U::task_xml, &U::task_xml_backup, 9},
        {A::ACT_XML, &U::act_xml, &U::act_xml_backup},
        {A::TOOL_XML, &U::tool_xml, &U::tool_xml_backup},
        {A::LEVEL_XML, &U::level_xml, &U::level_xml_backup, 4},
        {A::REWARD_COST_XML, &U::reward_xml, &U::reward_xml_backup},
        {A::DISCOUNT_XML, &U::disc_xml, &U::disc_xml_backup},
        {A::WP_XML, &U::gongdi_xml, &U::gongdi_xml_backup, 12},
        {A::SYSMSG_XML, &U::sysmsg_xml, &U::sysmsg_xml_backup},
        {A::EFFECT_XML, &U::effect_xml, &U::effect_xml_backup},
        {A::HOTPROPS_XML, &U::hotProps_xml, &U::hotProps_xml_backup},
        {A::ACHI_XML, &U::achi_xml, &U::achi_xml_backup, 49},
        {A::LOAD_CONTENT_XML, &U::loadcontents_xml, &U::loadcontents_xml_backup},
        {A::TOP_TYPE_XML, &U::topType_xml, &U::topType_xml_backup},
        {A::PRODUCE_XML, &U::produce_xml, &U::produce_xml_backup, 2},
        {A::ANNO_XML, &U::anno_xml, &U::anno_xml_backup},
        {A::SHIELD, &U::shield_xml, &U::shield_xml_backup, 28},
        {A::SHIELD2, &U::shield2_xml, &U::shield2_xml_backup, 28},
        {A::RANDOM_NAME, &U::randomName_xml, &U::randomName_backup, 28},
        {A::VIP_XML, &U::vip_xml, &U::vip_xml_backup},
        {A::ZSERVER_XML, &U::zserver_xml, &U::zserver_xml_backup},
        {A::MONSTER_XML, &U::monster, &U::monster_backup, 5},
        {A::MONSTER_ANIMATION_XML, &U::monster_animation, &U::monster_animation_backup},
        {A::SURVIVAL_RW_XML, &U::survi_rw_xml, &U::survi_rw_xml_backup, 2},
        {A::CHALLENGE_XML, &U::challenge_xml, &U::challenge_xml_backup, 4},
        {A::LADDER_XML, &U::ladder_xml, &U::ladder_xml_backup, 2},
        {A::LADDER_RULE_XML, &U::ladder_rules_xml, &U::ladder_rules_xml_backup, 2},
        {A::GIFT_XML, &U::gift_xml, &U::gift_xml_backup},
        {A::SHOW_ANIMATION_XML, &U::show_animation_xml, &U::show_animation_xml_backup},
        {A::EVIL_ANIMATION_XML, &U::evil_animation_xml, &U::evil_animation_xml_backup},
        {A::SHOOTING_XML, &U::shootRangeXML, &U::shootRangeXML_backup},
        {A::SHOOTING_RULE_XML, &U::range_rules_xml, &U::range_rules_xml_backup},
        {A::SHORTCUT_TOKEN_XML, &U::shortcut_token_xml, &U::shortcut_token_xml_backup},
        {A::SHORTCUT_STRINGS_XML, &U::shortcut_strings_xml, &U::shortcut_strings_xml_backup},
        {A::SHORTCUT_ICON, &U::shortcut_icon, &U::shortcut_icon_backup},
        {"config_xml", &U::configs_xml, nullptr},
        {A::COMPLAINTS_RULE_XML, &U::complaints_rules_xml, &U::complaints_rules_xml_backup},
        {LoadConstants::ABILITY, &U::ability_xml, &U::ability_xml_backup},
        {LoadConstants::BOX, &U::box_xml, &U::box_xml_backup},
    };
    // The span only points at the array and doesn't copy it. That is why the array is static: a
    // plain local one would be gone as soon as the function returns.
    return files;
}

namespace {

// A reader entry has room for one function per file, but the room file feeds two tables, so this
// wrapper fills both from the same document.
void fillRooms(const Xml& file) {
    RoomConfig::fill(file);
    RoomConfig::fillSchemes(file);
}
// The tool table isn't kept in its config class but as the start data of the ToolProxy, so the
// proxy has to be registered before the CONFIG stage is read.
void fillTools(const Xml& file) {
    auto settings = model<ToolProxy>();
    // Without a proxy the file isn't converted at all, and the stage goes on without an error.
    if (settings) settings->initData = ToolConfig::fromXml(file);
}
// Keeps the document as it is instead of building a table from it. The other two parts of
// TokenConfig, token and icon, are set by readConfigs after all readers have run.
void fillShortcut(const Xml& file) { TokenConfig::instance().strings = file; }
// init is called on an instance, whereas the table holds plain functions that take only the
// document; this wrapper and the next one bridge that.
void fillAbilities(const Xml& file) { AbilityConfig::instance().init(file); }
void fillBoxes(const Xml& file) { BoxConfig::instance().init(file); }

} // namespace

// readConfigs first parses the documents of all entries and only then walks through them again to
// call the readers. A reader can therefore rely on the tables of the entries above it, but not on
// those below.
std::span<const ConfigReader> ConfigReader::all() {
    // read and handOver are independent of each other. WP_XML and MONSTER_XML have no reader here
    // and are only handed over, PROPS_XML is both read and handed over, and TASK_XML is only read.
    // Where one class reads several files, its main fill stands above the additions, as with
    // PropConfig::fill before fillHotProps or ActConfig::fill before fillGifts; keep that order
    // when adding lines. Each id must also occur in ConfigFile::all, or there is no document to
    // parse.
    static constexpr ConfigReader readers[] = {
        {A::SKYBOX_VERSION, &SkyboxVersionConfig::fill},
        {A::MAP_VERSION, &MapVersionConfig::fill},
        {A::CHA_VERSION, &ChaVersionConfig::fill},
        {A::WEAPON_VERSION, &WeaponVersionConfig::fill},
        {A::BOX_WEAPON_VERSION, &BoxWeaponVersionConfig::fill},
        {A::ADORNMENT_VERSION, &AdornmentVersionConfig::fill},
        {A::ANIM_VERSION, &AnimVersionConfig::fill},
        {A::ROOM_XML_KEY, &fillRooms, "roomConfig"},
        {A::RES_XML_KEY, &ResourceConfig::fill},
        {A::BATTLE_RESULT_XML, &BattleResultConfig::fill},
        {A::PROPS_XML, &PropConfig::fill, "propConfig"},
        {A::ANIM_XML, &AnimConfig::fill, "animConfig"},
        {A::EVIL_ANIMATION_XML, &AnimConfig::fillEvil, "evilAnimConfig"},
        {A::SHOW_ANIMATION_XML, &AnimConfig::fillShow, "showAnimConfig"},
        {A::TASK_XML, &TaskConfig::fill},
        {A::REWARD_COST_XML, &TaskConfig::fillRewardCost},
        {A::TOOL_XML, &fillTools},
        {A::LEVEL_XML, &LevelConfig::fill},
        {A::WP_XML, nullptr, "mapWayPointConfig"},
        {A::SYSMSG_XML, &SysmsgConfig::fill},
        {A::HOTPROPS_XML, &PropConfig::fillHotProps},
        {A::EFFECT_XML, &EffectConfig::fill},
        {A::ACHI_XML, &AchievementConfig::fill},
        {A::LOAD_CONTENT_XML, &LoadContentsConfig::fill},
        {A::TOP_TYPE_XML, &TopConfig::fill},
        {A::PRODUCE_XML, &ProduceConfig::fill},
        {A::ACT_XML, &ActConfig::fill},
        {A::ANNO_XML, &AnnouncementConfig::fill},
        {A::SHIELD, &ShieldConfig::fill},
        {A::SHIELD2, &ShieldConfig::fill2},
        {A::RANDOM_NAME, &RandomNameConfig::fill},
        {A::ZSERVER_XML, &ZServerConfig::initialize},
        {A::MONSTER_XML, nullptr, "monsterConfig"},
        {A::MONSTER_ANIMATION_XML, &MonsterConfig::fillAnimations, "monsterAnimConfig"},
        {A::SURVIVAL_RW_XML, &SurvivalConfig::fill},
        {A::CHALLENGE_XML, &ChallengeConfig::fill, "challengeConfig"},
        {A::LADDER_XML, &LadderConfig::fill},
        {A::LADDER_RULE_XML, &LadderConfig::fillRules},
        {A::SHORTCUT_STRINGS_XML, &fillShortcut},
        {A::GIFT_XML, &ActConfig::fillGifts},
        {A::SHOOTING_XML, &ShootingConfig::fill},
        {A::SHOOTING_RULE_XML, &ShootingConfig::fillRules},
        {A::COMPLAINTS_RULE_XML, &ComplaintConfig::fill},
        {LoadConstants::ABILITY, &fillAbilities, "abilityConfig"},
        {LoadConstants::BOX, &fillBoxes, "boxConfig"},
    };
    return readers;
}

// The id serves twice: as the loader's key for the file, which has to match an id attribute in the
// downloaded table list, and as the name under which the rows reach the logic worker. An id that
// the list lacks doesn't stop the start; readTables logs it and leaves that table uninitialized.
std::span<const RowTable> RowTable::all() {
    // Only paintConfig and boxWeaponConfig are handed over. The init functions take the bytes by
    // non-const reference because reading moves the position in them, so readTables rewinds before
    // and after each call.
    static constexpr RowTable tables[] = {
        {"paintConfig", &PaintConfig::init, true},
        {"amberConfig", &AmberConfig::init},
        {"boxWeaponConfig", &BoxWeaponConfig::init, true},
        {"teamConfig", &TeamConfig::init},
        {"limitPropsConfig", &LimitPropsConfig::init},
        {"limitNumPropsConfig", &LimitNumPropsConfig::init},
        {"chirpBondingConfig", &ChirpBindingConfig::init},
        {"chirpCustomConfig", &ChirpCustomServiceConfig::init},
        {"raceModeConfig", &RaceModeConfig::init},
        {"raceInfoConfig", &RaceInfoConfig::init},
        {"raceRewardConfig", &RaceRewardConfig::init},
        {"ladderSeasonConfig", &LadderSeasonConfig::init},
        {"seasonKingWpConfig", &SeasonKingWpConfig::init},
        {"teamDuty", &TeamDutyConfig::init},
        {"teamMemberIdentity", &TeamMemberIdentityConfig::init},
        {"teamRecruitCost", &TeamRecruitCostConfig::init},
        {"teamSeason", &TeamSeasonConfig::init},
        {"teamActiveGift", &TeamActiveGiftConfig::init},
        {"teamGift", &TeamGiftConfig::init},
        {"teamLevel", &TeamLevelConfig::init},
        {"teamActiveLevel", &TeamActiveLevelConfig::init},
        {"teamActiveAdd", &TeamActiveAddConfig::init},
        {"vipAdvanceConfig", &VipAdvanceConfig::init},
        {"vipLevelConfig", &VipLevelConfig::init},
        {"dailyConfig", &DailyConfig::init},
        {"roleConfig", &RoleEquipConfig::init},
    };
    // As with the other two tables, the entries live as long as the program, so readTables may
    // keep pointers to them between its two passes.
    return tables;
}

} // namespace qm
