// All tables, read from the files of the sample resources; and whether these fit together.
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
#include "config/LanManager.h"
#include "config/LimitPropsConfig.h"
#include "config/LoadContentsConfig.h"
#include "config/MapWayPointConfig.h"
#include "config/MonsterConfig.h"
#include "config/PaintConfig.h"
#include "config/ProduceConfig.h"
#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceModeConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "config/roleEquip/RoleEquipConfig.h"
#include "config/RoomConfig.h"
#include "config/SeasonKingWpConfig.h"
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
#include "config/TopConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/PreLoader.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "platform/data/Json.h"
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include <gmock/gmock.h>
#include <unistd.h>

using namespace qm;
using testing::IsEmpty;

namespace {

// Makes the sample resources with the content tools in a temporary folder, and gives the test
// helpers to read the files back and to note gaps. The constructor writes, the helpers read what
// was written, and the destructor deletes the folder.
struct SampleTables : testing::Test {
    SampleTables() {
        ResourceTree tree(folder);
        // The content paths are relative, so the test has to run in the directory that holds
        // "content".
        Tables tables("content/tables");
        makeTables("content", tables, tree);
        makeRows("content", tree);
        makeLanguage("content", tables, tree);
        // The file's name ends in its version, which is looked up in the tree after makeLanguage
        // has run. The tree ends with this constructor, so the full name is kept in a member for
        // the test.
        languageFile = "assets/res_zh." + tree.versions["version"]["language"];
        // Comes after the makers have added their files and before the test reads one.
        tree.finish();
        PreLoader::s().PLATFORM = 1;
    }
    // The folder belongs to this fixture alone and goes with everything in it, also after a failed
    // expectation.
    ~SampleTables() override { std::filesystem::remove_all(folder); }

    // Takes a name without root and ending: "config.version/rows/teamDuty" is read from
    // mobile/tempResource/config.version/rows/teamDuty.qmdt below the folder. The bytes come back
    // as stored, still packed where the file is packed.
    Ref<ByteArray> file(const std::string& name) const {
        auto path = folder / "mobile/tempResource" / (name + ".qmdt");
        return make<ByteArray>(std::string_view(readFile(path)));
    }
    // Language and XML files are packed, so the bytes are inflated in place before they are read
    // as text. Row files do not come this way; rows() hands their bytes straight to the table.
    std::string text(const std::string& name) const {
        Ref<ByteArray> packedText = file(name);
        packedText->inflate();
        return packedText->toString();
    }
    // Documents lie below config.version. The language file does not, which is why the test calls
    // text() for it directly.
    Xml xml(const std::string& name) const { return Xml::parse(text("config.version/" + name)); }
    template <class Table>
    void rows(const std::string& name) {
        // A file that holds no object leaves a table as it was without an error, so the size is
        // checked after each load.
        Table::init(*file("config.version/rows/" + name));
        EXPECT_GT(Table::h().size(), 0) << name;
    }
    void fillRows();
    void fillDocuments();

    /// Notes what the catalogue lacks.
    void need(const std::string& where, std::string_view id) {
        // The catalogue answers an unknown id with an empty name, and that is the sign of a gap
        // here. Gaps are collected and not reported at once, so one run lists them together, each
        // with the place that named the id.
        if (PropConfig::instance().getAwardName(toInt32(id)).empty()) missing.push_back(where + " " + std::string(id));
    }

    /// A weapon with texts, something to do, and animations for the arms and for the others' view.
    void needForBattle(const WeaponVO& weapon) {
        // A text without an entry comes back as its own key, so equality means it is missing. The
        // qm:: is needed because the member function text() hides the free function of that name
        // inside this struct.
        for (const std::string& key : {weapon.name, weapon.name + "_ms"})
            if (qm::text(key) == key) missing.push_back("text " + key);
        if (AbilityConfig::instance().props.getValue(toText(weapon.id)).empty())
            missing.push_back("abilities of " + weapon.name);
        // The first name is used as it stands, while the second gets the prefix "tpUpAnim1_"
        // before the lookup. Both sets must be in the same table.
        for (const std::string& set : {weapon.fpAnim, "tpUpAnim1_" + weapon.tpAnim})
            if (!AnimConfig::s().anims.getValue(set)) missing.push_back("animation " + set);
        // An empty value is skipped, because need() would report it as a gap.
        if (!weapon.nl.empty()) need(weapon.name, weapon.nl);
    }

    // The process id keeps test processes that run at the same time from writing to, or deleting,
    // each other's folder.
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("sample-tables-" + std::to_string(getpid()));
    std::string languageFile;
    // One readable line per gap, such as "offer 31". The test passes if this is still empty at the
    // end.
    std::vector<std::string> missing;
};

// Pairs each table class with its row file. The names have to be written out because they do not
// follow from the class, as with RoleEquipConfig and "roleConfig".
void SampleTables::fillRows() {
    rows<PaintConfig>("paintConfig");
    rows<AmberConfig>("amberConfig");
    rows<BoxWeaponConfig>("boxWeaponConfig");
    rows<TeamConfig>("teamConfig");
    rows<LimitPropsConfig>("limitPropsConfig");
    rows<LimitNumPropsConfig>("limitNumPropsConfig");
    // The file name really is spelled "chirpBondingConfig", unlike the class.
    rows<ChirpBindingConfig>("chirpBondingConfig");
    rows<ChirpCustomServiceConfig>("chirpCustomConfig");
    rows<RaceModeConfig>("raceModeConfig");
    rows<RaceInfoConfig>("raceInfoConfig");
    rows<RaceRewardConfig>("raceRewardConfig");
    rows<LadderSeasonConfig>("ladderSeasonConfig");
    rows<SeasonKingWpConfig>("seasonKingWpConfig");
    rows<TeamDutyConfig>("teamDuty");
    rows<TeamMemberIdentityConfig>("teamMemberIdentity");
    rows<TeamRecruitCostConfig>("teamRecruitCost");
    rows<TeamSeasonConfig>("teamSeason");
    rows<TeamActiveGiftConfig>("teamActiveGift");
    rows<TeamGiftConfig>("teamGift");
    rows<TeamLevelConfig>("teamLevel");
    rows<TeamActiveLevelConfig>("teamActiveLevel");
    rows<TeamActiveAddConfig>("teamActiveAdd");
    rows<VipAdvanceConfig>("vipAdvanceConfig");
    rows<VipLevelConfig>("vipLevelConfig");
    rows<DailyConfig>("dailyConfig");
    rows<RoleEquipConfig>("roleConfig");
}

// Loads the XML documents, each by the class that reads it. Goods come before recipes and
// challenges, whose entries hold pointers to goods.
void SampleTables::fillDocuments() {
    // One document serves two fills: the rooms first, then the schemes from the same text, which
    // is read and parsed again.
    RoomConfig::fill(xml("roomConfig"));
    RoomConfig::fillSchemes(xml("roomConfig"));
    BattleResultConfig::fill(xml("battleresult/battleResult"));
    // The catalogue is filled before the featured list, which names goods by id.
    PropConfig::fill(xml("props/props"));
    PropConfig::fillHotProps(xml("props/hotProps"));
    // Three documents fill three separate tables of the same class, whose sizes are checked one by
    // one in the test.
    AnimConfig::fill(xml("anim/animConfig"));
    AnimConfig::fillEvil(xml("anim/animEvilConfig"));
    AnimConfig::fillShow(xml("anim/animShowConfig"));
    TaskConfig::fill(xml("task/tasks"));
    TaskConfig::fillRewardCost(xml("task/reward_cost"));
    MapWayPointConfig::fill(xml("mapxml/gongdi"));
    SysmsgConfig::fill(xml("sysmsg/sysmsg"));
    EffectConfig::fill(xml("effect/effect"));
    AchievementConfig::fill(xml("achi/achi"));
    LoadContentsConfig::fill(xml("battleloading/loadContents"));
    TopConfig::fill(xml("top/type"));
    ProduceConfig::fill(xml("produce/produce"));
    ActConfig::fill(xml("act/act"));
    ActConfig::fillGifts(xml("act/codeGift"));
    AnnouncementConfig::fill(xml("announcement"));
    // Monsters and their animations come from different folders but end up in the same class.
    MonsterConfig::fill(xml("Survive/monster"));
    MonsterConfig::fillAnimations(xml("anim/animNPCConfig"));
    SurvivalConfig::fill(xml("Survive/survive_reward"));
    ChallengeConfig::fill(xml("challenge/challenge"));
    LadderConfig::fill(xml("ladder/ladderLevel"));
    LadderConfig::fillRules(xml("ladder/ladderRules"));
    ShootingConfig::fill(xml("range/reward"));
    ShootingConfig::fillRules(xml("range/rangeRules"));
    ComplaintConfig::fill(xml("complaints/complaints"));
    // The last two tables are filled through their instance and not by a static fill.
    AbilityConfig::instance().init(xml("ability/abilities"));
    BoxConfig::instance().init(xml("box/box"));
}

} // namespace

// Loads everything first, then checks in two rounds: that no table is empty, and that ids used in
// one table can be found in the others. The second round needs the complete set, so it cannot be
// mixed with loading.
TEST_F(SampleTables, AreFullAndFitTogether) {
    // The texts have to be in place before needForBattle() looks for the names of weapons.
    LanManager::instance().setText(json::parse(text(languageFile)));
    fillRows();
    fillDocuments();

    const PropConfig& goods = PropConfig::instance();
    const RoomConfig& rooms = RoomConfig::instance();
    // A name beside each size lets a failure say which table is empty. BattleResultConfig is
    // judged by one number instead of a collection: the comparison gives true, which counts as
    // size 1.
    std::pair<const char*, size_t> sizes[] = {
        {"weapons", goods.weapons.size()},
        {"characters", goods.characters.size()},
        {"evils", goods.evils.size()},
        {"equipments", goods.equipments.size()},
        {"props", goods.props.size()},
        {"materials", goods.materials.size()},
        {"hotProps", goods.hotProps.size()},
        {"modes", rooms.modes.size()},
        {"usableMpas", rooms.usableMpas.size()},
        {"battleResult", BattleResultConfig::instance().shuliangxishu != 0},
        {"anims", AnimConfig::s().anims.size()},
        {"evilAnims", AnimConfig::s().evilAnims.size()},
        {"showAnims", AnimConfig::s().showAnims.size()},
        {"tasks", TaskConfig::s().tasks.size()},
        {"continue_days", TaskConfig::s().continue_days.size()},
        {"reward", TaskConfig::s().reward.size()},
        {"ways", MapWayPointConfig::instance().pathNum},
        {"sysmsg", SysmsgConfig::s().msgs.size()},
        {"effects", EffectConfig::s().effects.size()},
        {"achis", AchievementConfig::instance().achis.size()},
        {"hints", LoadContentsConfig::instance().contents.size()},
        {"top", TopConfig::s().topTypes.size()},
        {"produces", ProduceConfig::s().produces.size()},
        {"activities", ActConfig::s().imgs.size()},
        {"codeGifts", ActConfig::s().codeGifts.size()},
        {"monsters", MonsterConfig::s().monsters.size()},
        {"monster skills", MonsterConfig::s().skills.size()},
        {"monster animations", MonsterConfig::s().animations.size()},
        {"survival boxes", SurvivalConfig::s().rewards.size()},
        {"survival exchanges", SurvivalConfig::s().converts.size()},
        {"challenges", ChallengeConfig::s().challenges.size()},
        {"ladder", LadderConfig::s().levels.size()},
        {"ladder rules", LadderConfig::s().rules.size()},
        {"range awards", ShootingConfig::instance().awards.size()},
        {"range exchanges", ShootingConfig::instance().changeItems.size()},
        {"range rules", ShootingConfig::instance().rules.size()},
        {"complaints", ComplaintConfig::s().comp_reasons.size()},
        {"abilities", AbilityConfig::instance().props.size()},
        {"boxes", BoxConfig::instance().boxes.size()},
    };
    // Only emptiness is a failure. Exact counts are not fixed here, so rows can be added to the
    // samples without touching this test.
    for (auto& [name, size] : sizes) EXPECT_GT(size, 0u) << name;

    // From here on, ids are followed from the tables into the catalogue. Numeric ids become text
    // first, because need() takes text.
    for (const auto& offer : LimitPropsConfig::rows()) need("offer", toText(offer->id));
    for (const auto& offer : LimitNumPropsConfig::rows()) need("limited offer", toText(offer->id));
    for (const auto& hot : goods.hotProps) need("featured", hot.id);
    // A season may name several weapons, so its list is split and each id is checked.
    for (const auto& season : SeasonKingWpConfig::rows())
        for (const auto& id : season->wpArray().items()) need("king weapon", id);
    for (const auto& reward : RaceRewardConfig::rows()) need("competition reward", toText(reward->propid));
    // The award strings of a day are parsed into entries, and just the id matters here, not number
    // or time.
    for (const auto& day : DailyConfig::rows())
        for (const auto& award : day->agArray()) need("day", award.id);
    for (const auto& row : AmberConfig::rows())
        for (const auto& award : row->awards()) need("membership award", award.id);
    // This gift is a plain string in the row, so it is parsed here, while the membership rows
    // above offer awards() for it.
    for (const auto& gift : TeamActiveGiftConfig::rows())
        for (const auto& award : awardItems(gift->gift)) need("clan gift", award.id);
    for (const auto& box : SurvivalConfig::s().rewards.getArray())
        for (const auto& id : box->propIds) need("survival box", id);
    // These two ids are single fields and not rows, so they are put in a list for the loop.
    for (const std::string& gun : {AnnouncementConfig::s().gun_free, AnnouncementConfig::s().gun_evil})
        need("recommended", gun);
    // Rewards are reached by index through get(i), and a task without rewards adds no check.
    for (const auto& task : TaskConfig::s().tasks.getArray())
        for (int i = 0; i < task->reward.size(); ++i) need("task", toText(task->reward.get(i).id));
    for (const auto& award : ShootingConfig::instance().awards.getArray()) need("range", toText(award->id));
    for (const auto& row : VipAdvanceConfig::rows()) need("membership gift", toText(row->lb));
    // The first element of a part is the id. Parts with an empty id are unused places and must not
    // count as gaps.
    for (const auto& prop : goods.props.getArray())
        for (const auto& part : prop->subProps)
            if (!part[0].empty()) need(prop->name, part[0]);
    // Weapons get the wider check, since they also need texts, abilities and animations.
    for (const auto& weapon : goods.weapons.getArray()) needForBattle(*weapon);
    // A null pointer means that an id of the recipe was not found. A recipe may load without its
    // paper, but the samples must have it. As the check runs per material, a recipe can be listed
    // more than once.
    for (const auto& recipe : ProduceConfig::s().produces.getArray())
        for (const auto& material : recipe->materials)
            if (!recipe->item || !recipe->desginPaper || !material.material)
                missing.push_back("recipe " + toText(recipe->id));
    // A knife object with id 0 stands for no knife, so the id is checked as well. The null test
    // has to come first, as the id is read through the pointer.
    for (const auto& stage : ChallengeConfig::s().challenges.getArray())
        if (!stage->map || !stage->knife || stage->knife->id == 0) missing.push_back("stage " + toText(stage->id));
    // A mode keeps the name of a map as key even if no map was found for it, so the value behind
    // each key has to be tested.
    for (const auto& mode : rooms.modes.getArray())
        for (const std::string& map : mode->maps.keys())
            if (!mode->maps.getValue(map)) missing.push_back("map " + map);
    // On failure this prints the whole list of gaps.
    EXPECT_THAT(missing, IsEmpty());
}
