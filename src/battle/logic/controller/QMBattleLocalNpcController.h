#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"

namespace qm {

class ChallengeLevel;
class QMBattleLocalNPCPlayer;
struct ChallengeAI;

/// The players that this client simulates: allies and enemies of a challenge, and test players for developers.
class QMBattleLocalNpcController : public QMBattleController {
public:
    using LocalNpcs = std::map<int32_t, Ref<QMBattleLocalNPCPlayer>>;

    QMBattleLocalNpcController();
    ~QMBattleLocalNpcController() override;
    void init() {}
    void dispose();

    /// Adds the allies and enemies of a stage; true if it has enemies.
    bool initNpcs(const Ref<ChallengeLevel>& level, int32_t stage);
    void addLocalNpc(const std::string& name, int32_t bid, int32_t roleId, int32_t weaponId, int32_t team);
    void localNpcReborn(int32_t bid, double x = 0, double y = 0, double z = 0, double rotation = 0, int32_t hp = 100,
                        int32_t weaponId = 305);
    void addDebugPlayers(int32_t count);

    Ref<QMBattleLocalNPCPlayer> getLocalNpcById(BattleId bid) const;
    bool isLocalNpc(BattleId bid) const { return localNpcs.contains(bid); }
    bool isLocalNpcsAllDead() const;

    LocalNpcs localNpcs; // by battle id
    // --- Of the current stage ------------------------------------------------------------------------------------
    int32_t enemyNum() const { return _enemyNum; }
    int32_t enemyDied = 0;

private:
    void spawn(const ChallengeAI& ai, const std::string& name, int32_t bid, int32_t team);
    static int32_t firstEnemy(); // battle id

    int32_t _enemyNum = 0;
    int32_t _nextAlly = 9999; // battle id
};

} // namespace qm
