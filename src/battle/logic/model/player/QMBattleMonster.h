#pragma once
#include "battle/logic/model/player/executor/BaseNPCExecutor.h"

class Timer;

namespace qm {

class MonsterVO;
class QMBattleMonsterCharacter;
struct HitOne;
struct MonsterBattleState;

/// A monster of a survival battle: the server moves it and decides its hits.
class QMBattleMonster : public BaseNPCExecutor {
public:
    static constexpr int32_t DEATH_DELAY = 5000; // milliseconds from its death to its removal

    QMBattleMonster(int32_t bid, int32_t type, int32_t hp = 100);
    ~QMBattleMonster() override;
    void init(int32_t type); // `type`: key in the monster table
    void dispose();

    void reborn(double x, double y, double z, int32_t hp);
    void handleHitOne(const Ref<HitOne>& hit, const std::string& attacker); // `attacker`: peer address
    void handleMonsterBattleState(const Ref<MonsterBattleState>& state);
    void die(const std::string& killer);

    const Ref<QMBattleMonsterCharacter>& character() const { return _character; }
    const Ref<MonsterVO>& vo() const { return _vo; }
    int32_t hp() const { return _hp; }
    int32_t type() const { return _type; }

protected:
    void onGameTick(double deltaTime) override;

private:
    void remove();

    int32_t _hp, _type;
    Ref<QMBattleMonsterCharacter> _character;
    Ref<MonsterVO> _vo;
    Ref<Timer> _deathTimer;
};

} // namespace qm
