/*
 * Reads the game's tables from a resource tree into their config classes, and reads map models
 * from the same tree on request. loadCatalogue sets the folder and then fills the tables, some
 * from row files and some from compressed XML. The folder is kept per worker, and partsOf later
 * uses it to find a map's bundle, so loadCatalogue has to run first for models to be found.
 */
#include "sample/Catalogue.h"

#include "config/AbilityConfig.h"
#include "config/AchievementConfig.h"
#include "config/AmberConfig.h"
#include "config/BoxConfig.h"
#include "config/ChallengeConfig.h"
#include "config/ChirpBindingConfig.h"
#include "config/daily/DailyConfig.h"
#include "config/LadderConfig.h"
#include "config/LadderSeasonConfig.h"
#include "config/LevelConfig.h"
#include "config/LimitPropsConfig.h"
#include "config/MonsterConfig.h"
#include "config/ProduceConfig.h"
#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceModeConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "config/RoomConfig.h"
#include "config/SeasonKingWpConfig.h"
#include "config/ShieldConfig.h"
#include "config/ShootingConfig.h"
#include "config/SurvivalConfig.h"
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
#include "config/VersionConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "platform/core/ByteArray.h"
#include "platform/data/Xml.h"
#include "platform/services/WholeFile.h"

namespace qm::sample {

namespace {

// The folder that holds the tables and maps, with one reader for each format of file.
struct Folder {
    std::filesystem::path path;

    Ref<ByteArray> file(const std::string& name) const {
        auto bytes = WholeFile::read(path / name);
        // A missing file is an error, not an empty table: loading stops at the first one that
        // can't be read.
        if (!bytes) throw IoError("the resource tree lacks " + name);
        return make<ByteArray>(std::move(*bytes));
    }
    Xml xml(const std::string& name) const {
        Ref<ByteArray> text = file("config.version/" + name + ".qmdt");
        // These files are compressed XML. inflate unpacks the bytes in place, and must come before
        // they are read as text.
        text->inflate();
        return Xml::parse(text->toString());
    }
    template <class Table>
    void rows(const std::string& name) const {
        // Unlike in xml, the bytes are handed over as they are, and the table class does its own
        // reading.
        Table::init(*file("config.version/rows/" + name + ".qmdt"));
    }
};

} // namespace

void loadCatalogue(const std::filesystem::path& tree) {
    Folder& folder = perWorker<Folder>();
    // Stored before the test below, so partsOf looks for maps even in a tree that has no tables.
    folder.path = tree / "mobile/tempResource";
    if (!std::filesystem::exists(folder.path / "config.version")) return; // some tests run without tables
    folder.rows<LimitPropsConfig>("limitPropsConfig");                    // offers come first: the goods look them up
    folder.rows<LimitNumPropsConfig>("limitNumPropsConfig");
    folder.rows<AmberConfig>("amberConfig");
    folder.rows<ChirpBindingConfig>("chirpBondingConfig");
    folder.rows<DailyConfig>("dailyConfig");
    folder.rows<VipAdvanceConfig>("vipAdvanceConfig");
    folder.rows<VipLevelConfig>("vipLevelConfig");
    // The team tables from here to teamSeason hold most rules that Clans applies: gains by squad
    // size, gifts by activity level, rights by post, daily limits and the dates of seasons.
    folder.rows<TeamActiveAddConfig>("teamActiveAdd");
    folder.rows<TeamActiveGiftConfig>("teamActiveGift");
    folder.rows<TeamActiveLevelConfig>("teamActiveLevel");
    folder.rows<TeamConfig>("teamConfig");
    folder.rows<TeamDutyConfig>("teamDuty");
    folder.rows<TeamGiftConfig>("teamGift");
    folder.rows<TeamLevelConfig>("teamLevel");
    folder.rows<TeamMemberIdentityConfig>("teamMemberIdentity");
    folder.rows<TeamRecruitCostConfig>("teamRecruitCost");
    folder.rows<TeamSeasonConfig>("teamSeason");
    // Clans draws the names of its residents from these lists. While they are empty, the names
    // that mateName makes are empty too.
    RandomNameConfig::fill(folder.xml("randomName"));
    folder.rows<LadderSeasonConfig>("ladderSeasonConfig");
    folder.rows<SeasonKingWpConfig>("seasonKingWpConfig");
    folder.rows<RaceModeConfig>("raceModeConfig");
    folder.rows<RaceInfoConfig>("raceInfoConfig");
    folder.rows<RaceRewardConfig>("raceRewardConfig");
    PropConfig::fill(folder.xml("props/props"));
    AbilityConfig::instance().init(folder.xml("ability/abilities"));
    AchievementConfig::fill(folder.xml("achi/achi"));
    TaskConfig::fill(folder.xml("task/tasks"));
    // Goes into the same class as the tasks above, from a file of its own.
    TaskConfig::fillRewardCost(folder.xml("task/reward_cost"));
    ProduceConfig::fill(folder.xml("produce/produce"));
    ShootingConfig::fill(folder.xml("range/reward"));
    LevelConfig::fill(folder.xml("level/level"));
    LadderConfig::fill(folder.xml("ladder/ladderLevel"));
    RoomConfig::fill(folder.xml("roomConfig"));
    ChallengeConfig::fill(folder.xml("challenge/challenge"));
    SurvivalConfig::fill(folder.xml("Survive/survive_reward"));
    MonsterConfig::fill(folder.xml("Survive/monster"));
    BoxConfig::instance().init(folder.xml("box/box"));
    MapVersionConfig::fill(folder.xml("mapVersion"));
}

SymbolMap partsOf(const MapConfig& map) {
    const Folder& folder = perWorker<Folder>();
    // No folder was set, or the map has no version and hence no file of its own: both give an
    // empty result.
    if (folder.path.empty() || map.version().empty()) return {};
    // A map with key "a" and version "3" is read from assets/map/a.3/a.reel. If a versioned map's
    // file is missing, this throws.
    return Bundle::read(*folder.file("assets/map/" + map.key + "." + map.version() + "/" + map.key + ".reel"));
}

} // namespace qm::sample
