/*
 * Reads the battle factors, each from the value attribute of an element of its own, and overwrites
 * the worker's single table, so a later file replaces an earlier one.
 */
#include "config/BattleResultConfig.h"

#include "platform/core/Numbers.h"
#include "platform/data/Xml.h"

namespace qm {

void BattleResultConfig::fill(const Xml& file) {
    auto value = [&file](std::string_view name) { return toNumber(file.child(name).attr("value")); };
    BattleResultConfig& table = instance();
    table.shuliangxishu = value("shuliangxishu");
    table.shijianxishu = value("shijianxishu");
    table.shenglixishu = value("shenglixishu");
    table.shibaixishu = value("shibaixishu");
    table.teshuxishu = value("teshuxishu");
    // Parsed as a floating-point number like the others, then converted to an integer.
    table.moshi = toInt32(value("moshi"));
    table.beishaxishu = value("beishaxishu");
    table.youxiaoshanghai = value("youxiaoshanghai");
    table.zuidalianshaxishu = value("zuidalianshaxishu");
}

} // namespace qm
