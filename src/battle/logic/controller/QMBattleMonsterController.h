#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"

namespace qm {

class QMBattleMonster;
struct MonsterHit;
struct MonsterReborn;

/// The monsters of a survival battle, which the server controls.
class QMBattleMonsterController : public QMBattleController {
public:
    static constexpr int32_t POOL_SIZE = 15; // bodies built in advance for each kind of monster

    QMBattleMonsterController();
    ~QMBattleMonsterController() override;
    void init();
    void update(double deltaTime);
    void dispose();

    std::map<int32_t, Ref<QMBattleMonster>> Monsters; // by battle id
    Ref<QMBattleMonster> getMonster(BattleId bid) const;
    void addMonster(BattleId bid, const Ref<QMBattleMonster>& monster);
    void removeMonster(BattleId bid);

    // --- From the server -----------------------------------------------------------------------------------------
    void handleMonsterReborn(const Ref<MonsterReborn>& message);
    void handlePveMonsterState(const Ref<PveMonsterState>& message);
    void handleHitOne(const Ref<HitOne>& hit, const std::string& shooterXid);
    void handleMonsterHit(const Ref<MonsterHit>& message);
    void handlePveRoundOver(const Ref<PveRoundOver>& message);

private:
    Ref<QMBattleMonster> monsterOf(int32_t bid, int32_t type);

    int32_t _syncCount = 1;
};

} // namespace qm
