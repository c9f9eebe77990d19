/*
 * Loads achievement data from XML into tables kept once per worker. AchievementConfig::fill writes
 * both the type and the achievement table without emptying them first, while
 * AchievementInitConfig::fill overwrites the fields of a single career record.
 */
#include "config/AchievementConfig.h"

#include "config/LanManager.h"
#include "mvc/vo/achi/AchiVO.h"

namespace qm {

// The key is the id in decimal text, so lookups must convert the number the same way.
void AchievementTypeConfig::createType(int32_t id) { types.push(toText(id), make<AchiTypeVO>(id)); }

void AchievementConfig::createAchi(const std::vector<Xml>& elements) {
    for (const Xml& element : elements) {
        Ref<AchiVO> achievement = AchiVO::valueOfXml(element);
        // The key comes from the finished object, so valueOfXml has to run first and must return
        // one.
        achis.push(toText(achievement->id), achievement);
    }
}

void AchievementConfig::fill(const Xml& file) {
    for (const Xml& type : file.child("types").children())
        AchievementTypeConfig::instance().createType(toInt32(type.attr("id")));
    instance().createAchi(file.child("achis").children());
}

void AchievementInitConfig::fill(const Xml& file) {
    Xml player = file.child("renwuInfo"), weapons = file.child("weaponInfo");
    // These helpers read an element's text, not an attribute, and look in renwuInfo alone; the
    // weapons come from weaponInfo below.
    auto number = [&player](std::string_view name) { return toNumber(player.child(name).text()); };
    auto count = [&player](std::string_view name) { return toInt32(player.child(name).text()); };
    auto written = [&player](std::string_view name) { return text(player.child(name).text()); };

    AchievementInitConfig& career = instance();
    career.youxibi = number("youxibi");
    career.rmb = number("rmb");
    career.jifen = number("jifen");
    career.battleCount = count("battleCount");
    career.winCount = count("winCount");
    career.failCount = count("failCount");
    career.runCount = count("runCount");
    career.killCount = count("killCount");
    career.deadCount = count("deadCount");
    career.hsCount = count("hsCount");
    career.wasHsCount = count("wasHsCount");
    career.top = count("top");
    career.exp = number("exp");
    career.level = toUint32(player.child("level").text());
    career.zhandui = written("zhandui");
    career.chenghao = written("chenghao");
    career.zhuwuqi = weapons.child("zhuwuqi").text();
    career.fuwuqi = weapons.child("fuwuqi").text();
    career.dao = weapons.child("dao").text();
    career.lei = weapons.child("lei").text();
}

} // namespace qm
