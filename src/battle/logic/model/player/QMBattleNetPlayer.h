#pragma once
#include "battle/logic/model/player/BattleParticipant.h"
#include "battle/logic/model/player/executor/BaseNetExecutor.h"

namespace qm {

class QMBattleNetCharacter;
struct DamageEntry;
struct MonsterHitOne;
struct PlayerReborn;

/// A participant controlled by another client, whose status units (records of its state) are played back. The server
/// reports its hits and spawns. Robots and local NPCs derive from it and produce their own status units.
class QMBattleNetPlayer : public BaseNetExecutor, public BattleParticipant {
public:
    enum KillManner : int32_t { ORDINARY = 1, HEAD_SHOT = 2, HEAD_SHOT_THROUGH_WALL = 3 };

    QMBattleNetPlayer(std::string xid, std::string bid, std::string accountID);
    ~QMBattleNetPlayer() override;
    virtual void init(const Ref<PlayerBattleVO>& record);
    virtual void dispose();
    void update(double deltaTime) override;

    // --- Identity ------------------------------------------------------------------------------------------------
    std::string bid() const override { return _bid; }
    const std::string& xid() const override { return _xid; }
    bool isTeammate() const; // whether it is on the local player's team
    Ref<QMBattleCharacter> character() const override;
    const Ref<QMBattleNetCharacter>& netCharacter() const { return _character; }
    const Ref<StatusUnit>& getCurrentSC() const override { return _currentSu; }
    bool isInvincible() const override { return _isInvincible; }
    void setInvincible(bool value) { _isInvincible = value; }
    int32_t rttToServer() const override { return _rttToServer; }
    int32_t successiveKill() const override { return 0; }
    int32_t sueBattleCnt() const override { return 0; }
    int32_t sueDayCnt() const override { return 0; }
    bool freeze() const { return false; }

    // --- Lives and hits ------------------------------------------------------------------------------------------
    void reset(const Ref<PlayerReborn>& record); // respawns the character at the place in `record`
    virtual void reborn(const Ref<PlayerReborn>& record);
    virtual void hitByPlayer(const Ref<HitOne>& hit, const std::string& attacker); // `attacker`: peer address
    void hitByMonster(const Ref<MonsterHitOne>& hit, int32_t monster);
    virtual void die(const std::string& killBy, const std::string& killByWeapon, int32_t jishaFangshi,
                     const std::string& killType, int32_t successiveKill);
    /// Lets this player die if the hit is deadly. Doesn't apply the damage of other hits: `hitByPlayer` does.
    void handlePvpHitHp(const HitOne& hit, const std::string& attacker);

    void setHp(int32_t hp);
    void restoreHp(int32_t hp) { setHp(hp); }
    void restoreAmmo() {}

protected:
    Ref<QMBattleNetCharacter> _character;

private:
    void updateInvincibility(int32_t milliseconds);
    void applyCurrentUnit();
    void goOnFrom(const StatusUnit& former) override;
    void setDamageRecord(const HitOne& hit, const std::string& attacker);
    /// Shows a kill by the local player. Returns the death animation.
    std::string showKill(int32_t manner, int32_t successiveKill);

    bool _isInvincible = false;
    int32_t _invincibleDuration = 0; // milliseconds of invincibility left; 0: countdown not started
    int32_t _rttToServer = 0;
    Ref<DamageEntry> _damageRecord; // the local player's hits on this player since its last spawn
};

} // namespace qm
