#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class AchiTypeVO;
class AchiVO;

/// The categories of achievements.
class AchievementTypeConfig {
public:
    static AchievementTypeConfig& instance() { return perWorker<AchievementTypeConfig>(); }
    void createType(int32_t id);

    HashMap<Ref<AchiTypeVO>> types;
};

class AchievementConfig {
public:
    static AchievementConfig& instance() { return perWorker<AchievementConfig>(); }
    /// Reads the categories first: each achievement takes its own from them.
    static void fill(const Xml& file);
    void createAchi(const std::vector<Xml>& elements);

    HashMap<Ref<AchiVO>> achis;
};

/// A player's career as the first tutorial shows it.
class AchievementInitConfig {
public:
    static AchievementInitConfig& instance() { return perWorker<AchievementInitConfig>(); }
    static void fill(const Xml& file);

    double youxibi = 0, rmb = 0, jifen = 0; // game coins, paid currency, points
    int32_t battleCount = 0, winCount = 0, failCount = 0, runCount = 0;
    int32_t killCount = 0, deadCount = 0, hsCount = 0, wasHsCount = 0; // headshots made and taken
    int32_t top = 0;
    double exp = 0;
    uint32_t level = 0;
    std::string zhandui, chenghao;         // clan, title
    std::string zhuwuqi, fuwuqi, dao, lei; // primary weapon, pistol, knife, grenade
};

} // namespace qm
