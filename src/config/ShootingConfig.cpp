/*
 * Loads awards, exchange items and rule pages into the worker's shooting range table. fill and
 * fillRules replace different lists, so neither depends on the other.
 */
#include "config/ShootingConfig.h"

#include "config/EditionEntries.h"
#include "mvc/vo/RulePageVO.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"

namespace qm {

void ShootingConfig::fill(const Xml& file) {
    ShootingConfig& table = instance();
    table.awards = {};
    for (const Xml& entry : file.child("cj").children()) {
        Ref<ShootAwardVO> award = ShootAwardVO::valueOfXml(entry);
        table.awards.push(toText(award->sn), award);
    }
    // The size before each push serves as the key, giving "0", "1", "2" in file order; that needs
    // an emptied table.
    table.changeItems = {};
    for (const Xml& entry : file.child("dh").children())
        table.changeItems.push(toText(table.changeItems.size()), ShootChangeItemVO::valueOfXml(entry));
}

void ShootingConfig::fillRules(const Xml& file) {
    std::vector<Xml> entries = editionEntries(file);
    // Shared entries stand in only when the first look-up finds none; the two sets are never
    // mixed.
    if (entries.empty()) entries = editionEntries(file, SHARED_EDITION);
    instance().rules.clear();
    for (const Xml& entry : entries) {
        auto rule = make<RangeRuleVO>();
        rule->platform = toInt32(entry.attr("p"));
        rule->name = entry.attr("name");
        rule->url = entry.attr("url");
        instance().rules.push_back(rule);
    }
}

} // namespace qm
