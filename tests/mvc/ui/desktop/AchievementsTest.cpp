// The achievements by category.
#include "config/AchievementConfig.h"
#include "mvc/models/achievement/AchiProxy.h"
#include "mvc/ui/achievement/AchievementView2.h"
#include "platform/data/Xml.h"
#include "tests/mvc/ui/desktop/Company.h"
#include "zgamenet/logicServerData/Achi.h"

namespace qm {
namespace {

TEST_F(Company, AchievementsShowCompletedOnesOnTop) {
    std::string rows;
    // Four achievements fall in category 1 and one in category 2; number 6 names category 9, which
    // isn't among the types.
    for (const auto& [id, type] : {std::pair(1, 1), {2, 1}, {3, 1}, {4, 1}, {5, 2}, {6, 9}})
        rows += "<a id='" + toText(id) + "' typeId='" + toText(type) + "' target='10'/>";
    AchievementConfig::fill(
        Xml::parse("<r><types><t id='1'/><t id='2'/><t id='3'/></types><achis>" + rows + "</achis></r>"));
    // Number 3 has passed its target with 15 of 10, which the row must cap at "10/10". Number 6 is
    // complete too, yet the total stays 1.
    for (const auto& [id, reached] : {std::pair(2, 3), {3, 15}, {6, 10}}) {
        const auto record = make<Achi>();
        record->id = id;
        record->pgr = reached;
        model<AchiProxy>()->achis.push(toText(id), record);
    }
    player.achiIntegral = 40;
    send(Names::SHOW_ACHI_VIEW);

    const auto row = [&](int id) { return text("achi" + toText(id) + ".txtProgress"); };
    const auto height = [&](int id) { return driver.find("achi" + toText(id))->toStage({}).y; };
    EXPECT_EQ(text("txtAchieve") + " " + text("txtAchPoint"), "1 40") << "without that of an unknown category";
    EXPECT_EQ(text("type1.txtProgress"), "1/4");
    EXPECT_EQ(text("type3.txtProgress"), "0/0");
    EXPECT_EQ(row(3), "10/10");
    EXPECT_EQ(row(2), "3/10");
    EXPECT_EQ(row(1), "0/10");
    // A smaller y is higher up. The completed 3 leads, then 1 and 2 follow by id, though 2 has
    // progress and 1 has none.
    EXPECT_LT(height(3), height(1));
    EXPECT_LT(height(1), height(2));
    // The bg2 part marks a completed row, so the unfinished one must lack it.
    EXPECT_TRUE(driver.find("achi3.bg2"));
    EXPECT_FALSE(driver.find("achi2.bg2"));
    shots("achievements");

    driver.click("type2");
    EXPECT_EQ(row(5), "0/10");
    driver.click("achiView.btnClose");
    EXPECT_FALSE(ui.achiView);
}

} // namespace
} // namespace qm
