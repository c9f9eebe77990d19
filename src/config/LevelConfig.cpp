/*
 * Keeps the level table per worker, derives levels from experience with it, and ranks from a fixed
 * list. `fill` must run before experience is looked up, since an empty table gives level 1 for any
 * amount. The lookup relies on the map's ascending order of levels.
 */
#include "config/LevelConfig.h"

#include "config/LanManager.h"
#include "platform/core/PerWorker.h"
#include "platform/data/Xml.h"

namespace qm {

namespace {
struct Rank {
    int32_t from;
    std::string_view key;
};
constexpr Rank RANKS[] = {
    {1, "r_lb"},  {3, "r_b3"},  {4, "r_b2"},  {5, "r_b1"},   {6, "r_b0"},   {10, "r_xs"}, {16, "r_zs"},
    {22, "r_ss"}, {28, "r_sw"}, {36, "r_zw"}, {44, "r_shw"}, {52, "r_sx"},  {60, "r_zx"}, {68, "r_shx"},
    {76, "r_dx"}, {82, "r_sj"}, {88, "r_zj"}, {94, "r_shj"}, {100, "r_ys"},
};
} // namespace

int32_t LevelInfo::getLevelFromExp(int32_t exp) {
    const auto& table = LevelConfig::s().config;
    if (table.empty()) return 1;
    // The first row that ends above the experience wins. With ends 0, 100 and 300 for levels 0 to
    // 2, experience 100 gives level 2, as an end belongs to the next level. A match on the first
    // row counts as level 1.
    for (const auto& [level, row] : table)
        if (row.upExp > exp) return level == table.begin()->first ? 1 : level;
    return table.rbegin()->first; // more experience raises no further
}

std::string LevelInfo::getRank(int32_t level) {
    std::string_view found;
    // The last match wins, so RANKS must ascend: level 12 passes 10 but not 16 and gets "r_xs".
    // Below 1 the key is empty.
    for (const Rank& rank : RANKS)
        if (level >= rank.from) found = rank.key;
    return std::string(found);
}

std::string LevelInfo::getRankName(int32_t level) { return lang("lvl_" + toText(level)); }

LevelConfig::Statics& LevelConfig::s() { return perWorker<Statics>(); }

void LevelConfig::fill(const Xml& file) {
    s().config.clear();
    for (const Xml& row : file.children()) {
        int32_t level = toInt32(row.attr("key"));
        s().config[level] = {level, toInt32(row.attr("lExp"))};
    }
}

std::vector<LevelInfo> LevelConfig::levels() {
    std::vector<LevelInfo> rows;
    for (const auto& [level, row] : s().config) rows.push_back(row);
    return rows;
}

int32_t LevelConfig::upExp(int32_t level) {
    auto found = s().config.find(level);
    return found == s().config.end() ? 0 : found->second.upExp;
}

} // namespace qm
