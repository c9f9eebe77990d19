#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <string_view>

class Node3D;

namespace qm {

class MonsterVO;
class QMBattleMonster;
class QMMonsterCharacterSound;
struct HitOne;
struct MStatusUnit;
struct MonsterModelRecord;

/// A monster's body, controlled by the status units (records of its actions) that the server sends.
class QMBattleMonsterCharacter : public Object {
public:
    static constexpr int32_t STATE_STAND = 1, STATE_WALK = 2, STATE_PREPARE_ATTACK = 3, STATE_ATTACK = 4,
                             STATE_END_ATTACK = 5;

    explicit QMBattleMonsterCharacter(const Ref<QMBattleMonster>& belongTo);
    ~QMBattleMonsterCharacter() override;

    virtual void init(const Ref<MonsterVO>& vo);
    void reborn(double x, double y, double z);
    bool isReborn() const { return _isReborn; } // false: it is hidden
    void update(double deltaTime);
    /// Computes the monster's position and heading for the next `update` from the status units.
    void calculateNextMsu(double deltaTime);
    void handleHitOne(const Ref<HitOne>& hit);
    void die();
    void harmed();
    void dispose();

    Ref<Node3D> model;
    Ref<QMBattleMonster> belongTo() const { return _belongTo.lock(); }
    int32_t state() const { return _state; }
    void setState(int32_t state);
    bool isBeingAttacked = false;

protected:
    void initModel(std::string_view modelName, std::string_view animationName);

private:
    void play(uint32_t animation, bool repeatedly);
    void onHarmedEnd();
    void changeAnimation();
    void changeSound();

    void appear(QMBattleMonster& owner);
    bool takeState(QMBattleMonster& owner, int32_t step);
    void move(QMBattleMonster& owner, double step);

    WeakRef<QMBattleMonster> _belongTo;
    Ref<MonsterModelRecord> _record;
    Ref<QMMonsterCharacterSound> _sound;
    Vector3 _next; // the position that the next `update` applies
    double _nextRotZ = 0;
    int32_t _speed = 0; // world units a second
    int32_t _state = STATE_STAND, _currentSkill = 0;
    bool _needToChangeAnimation = false, _needToChangeSound = false;
    bool _isDead = false, _isReborn = false;
};

} // namespace qm
