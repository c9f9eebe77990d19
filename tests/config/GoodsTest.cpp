/*
 * Checks the goods catalogue and the code that looks goods up in it: award strings, log lines,
 * recipes, worn items and banner texts. The fixture first sets a few texts in LanManager and a
 * small catalogue in PropConfig, both reached through a shared instance. The tests then turn ids
 * into names, kinds or objects, and include ids the catalogue does not have.
 */
#include "config/AwardVO.h"
#include "config/LanManager.h"
#include "config/ProduceConfig.h"
#include "config/PropConfig.h"
#include "config/PropLogVO.h"
#include "config/roleEquip/RoleEquipConfig.h"
#include "constants/BannerConstants.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"

#include "RowFile.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

struct Goods : testing::Test {
    Goods() {
        LanManager::instance().setText(Value::record({{"youxibi", "gold"},
                                                      {"ever", "for ever"},
                                                      {"day", " days"},
                                                      {"logName1", "{0}*{1}"},
                                                      {"propLog_0", "{0}: {1}"},
                                                      {"propLog_3", "got {0}"},
                                                      {"bannerMsg07", " with {0}"},
                                                      {"bannerMsg10", " is {0}"},
                                                      {"lvl_30", "major"}}));
        // Weapon 31 stands before 32 but has the higher yxj, and 2202 stands before 2201 with the
        // same yxj, so the key lists below can tell sorting from file order.
        PropConfig::fill(Xml::parse("<r><i id='31' type='4' name='late' yxj='9'/>"
                                    "<i id='32' type='1' name='early' yxj='2'/>"
                                    "<i id='2202' type='12' yxj='5'/><i id='2201' type='14' yxj='5'/>"
                                    "<i id='2501' type='16'/><i id='3001' type='18'/><i id='4001' type='13'/>"
                                    "<i id='5001' type='20'/><i id='5002' type='25'/><i id='5003' type='25'/>"
                                    "<i id='6001' type='17'/><najiudu mdnjxh='2.5'/></r>"));
    }
    const PropConfig& table = PropConfig::instance();
};

TEST_F(Goods, AreFoundById) {
    // The answer is a group, not the type attribute: 31 has type 4 and gives 0. Row 6001 exists,
    // but its type 17 belongs to no group, so it gives -1 and no commodity.
    for (auto [id, type] : {std::pair(31, 0), {2201, 1}, {2501, 2}, {3001, 2}, {5002, 2}, {4001, 3}, {6001, -1}}) {
        EXPECT_EQ(table.getTypeById(id), type) << id;
        EXPECT_EQ(static_cast<bool>(table.getCommodity(id)), type >= 0) << id;
    }
    EXPECT_THAT(table.weapons.keys(), ElementsAre("32", "31"));
    EXPECT_THAT(table.props.keys(), ElementsAre("2201", "2202"));
    EXPECT_EQ(table.FIX_COINS, 2.5);
}

TEST_F(Goods, FeaturedOnesComeInTurn) {
    EXPECT_FALSE(PropConfig::instance().nextHotProps());
    EXPECT_FALSE(PropConfig::instance().prevHotProps());
    PropConfig::fillHotProps(Xml::parse("<r><h id='31'/><h id='32'/><h id='2201'/></r>"));
    std::vector<int32_t> shown;
    // Three entries and four steps forward wrap to 31 again; two steps back from there give 2201,
    // then 32.
    for (int i = 0; i < 4; ++i) shown.push_back(PropConfig::instance().nextHotProps()->id);
    for (int i = 0; i < 2; ++i) shown.push_back(PropConfig::instance().prevHotProps()->id);
    EXPECT_THAT(shown, ElementsAre(31, 32, 2201, 31, 2201, 32));
    PropConfig::fillHotProps(Xml::parse("<r><h id='31'/></r>")); // shorter than the place reached
    EXPECT_EQ(PropConfig::instance().prevHotProps()->id, 31);
}

TEST_F(Goods, AwardsReadAsNameTimeAndNumber) {
    // Parts are id, number and days, where 0 days reads as "for ever" and a missing third part
    // shows no time. The bare "9991" has no number and is left out, so five entries give four.
    EXPECT_EQ(AwardVO("9991:100:0,9991:5:7,9991:3,9991,31:1").nameNumTimeStr(),
              "gold(for ever)x100,gold(7 days)x5,goldx3,latex1");
    EXPECT_EQ(AwardVO("9991:100:0").namwNumsStr(), "goldx100");
    EXPECT_EQ(table.getAwardName(1), "");
    EXPECT_TRUE(table.getAwardPic(9990).ends_with("/small/gb.png"));
}

TEST_F(Goods, LogLinesListWhatWasGot) {
    auto line = [](int32_t type, std::vector<std::string> entries) {
        PropLogVO log(type);
        log.name = std::move(entries);
        return log.toString();
    };
    // For type 0 the first entry fills {0} and the others, joined by commas, fill {1}. Type 3
    // below puts its entries into {0} without a separator.
    EXPECT_EQ(line(0, {"box:1", "a:2", "b:3"}), "box*1: a*2,b*3");
    EXPECT_EQ(line(0, {"box:1"}), "box*1: ");
    EXPECT_EQ(line(3, {"a:2", "b:3"}), "got a*2b*3");
    EXPECT_EQ(line(3, {}), "got ");
    EXPECT_EQ(line(6, {"a"}), "");
}

TEST_F(Goods, RecipesNameTheirItemMaterialsAndTime) {
    ProduceConfig::fill(Xml::parse("<r><p id='1' iid='31' dp='7' mt='4001:3 9:2' t='5'/></r>"));
    Ref<ProduceInfo> recipe = ProduceConfig::s().produces.getValue("1");
    EXPECT_EQ(recipe->item->id, 31);
    // Paper 7 is not in the catalogue, which leaves a null pointer while the recipe still loads.
    EXPECT_FALSE(recipe->desginPaper);
    EXPECT_EQ(recipe->time, 300u);
    ASSERT_EQ(recipe->materials.size(), 2u);
    EXPECT_EQ(recipe->materials[0].material->id, 4001);
    // Material 9 is unknown too, yet keeps its place and its number.
    EXPECT_EQ(recipe->materials[1].num, 2);
}

TEST_F(Goods, ACharacterWithoutHeadgearWearsItsOwn) {
    fillTable<RoleEquipConfig>({{"0", row({{"id", 2501}, {"ctAdr", "5001,5002,5003"}})}});
    auto worn = [](std::vector<int32_t> given, int32_t role, int32_t team) {
        return RoleEquipConfig::getAdornments(given, role, team);
    };
    EXPECT_THAT(worn({5001, -1}, 2501, 1), ElementsAre(5001, 5002));
    EXPECT_THAT(worn({5001, -1, 5003}, 2501, 1), ElementsAre(5001, 5003));
    EXPECT_THAT(worn({5001, -1}, 2501, 2), ElementsAre(5001));
    EXPECT_THAT(worn({-1, 5001}, 2502, 1), ElementsAre(5001));
}

TEST_F(Goods, BannersShowAPlayersNameAsItIs) {
    // The player's name is escaped before it goes into the markup, so its own brackets show as
    // text.
    const std::string name = "<font color='#FFE036'>a&lt;b&gt;</font>";
    EXPECT_EQ(BannerConstants::getBannerText(7, "a<b>", "0"), name);
    EXPECT_EQ(BannerConstants::getBannerText(8, "a<b>", "30"), " is <font color='#25F70F'>major</font>");
    EXPECT_EQ(BannerConstants::getBannerText(6, "a<b>", "31"), name + " with <font color='#25F70F'>late</font>");
    for (int kind : {4, 6, 10, 12, 13}) EXPECT_EQ(BannerConstants::getBannerText(kind, "a", "999"), "") << kind;
}
