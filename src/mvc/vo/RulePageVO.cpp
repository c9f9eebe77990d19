/*
 * Joins a rule page's picture name to the asset folder of its kind, giving a main and a backup
 * address. The folder is asked for anew at each call, so nothing is kept here.
 */
#include "mvc/vo/RulePageVO.h"

#include "mvc/vo/AssetFolder.h"

namespace qm {

namespace {
AssetFolder ladder() { return AssetFolder::of("assets/ladder/ladderRules", "ladderRulePic"); }
AssetFolder range() { return AssetFolder::of("assets/range", "rangeRulePic"); }
} // namespace

std::string LadderRuleVO::getPath() const { return ladder().url(url); }
std::string LadderRuleVO::getPath_backup() const { return ladder().backup(url); }
std::string RangeRuleVO::getPath() const { return range().url(url); }
std::string RangeRuleVO::getPath_backup() const { return range().backup(url); }

} // namespace qm
