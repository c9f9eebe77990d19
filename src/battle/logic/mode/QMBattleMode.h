#pragma once
#include "platform/core/List.h"
#include "platform/scene/Vector3.h"

#include <string>

namespace qm {

class BattleResultVo;
class IQMBattlePlayer;
class QMBattleCharacter;
class QMBattleWeapon;
class RoomSetVO;
struct BattleBoxSync;
struct BattleModeData;
struct ChangeType;
struct ChlgEndR;
struct DamageReward;
struct EvilRoundOver;
struct EvilRoundStart;
struct PlayerDie;
struct PlayerReborn;
struct PveBuyItemRe;
struct PveMonsterState;
struct PveRoundOver;
struct PveRoundStart;
struct RoundOver;
struct WeaponAmmoFull;

/// The rules of a kind of battle: round clock, bounds of the map, friend or foe, and what happens after deaths, weapon
/// changes and messages from the server.
class QMBattleMode : public Object {
public:
    virtual void init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data);
    virtual void start() {}
    virtual void update(double deltaTime);
    virtual void dispose() {}

    // --- Friend or foe -------------------------------------------------------------------------------------------
    virtual bool isPartnership(const Ref<IQMBattlePlayer>& local, const Ref<IQMBattlePlayer>& net) const;
    virtual bool canTeamHurt() const { return false; }

    // --- Death and rebirth ---------------------------------------------------------------------------------------
    // Killers and killed go by network address; the weapon is an id, "zisha" or "monster"; the kill type is "",
    // "baotou", "cqbaotou", "cqjisha", "leisha", "daosha" or "monster"; liansha is the killer's streak
    virtual void handleKill(int32_t /*team*/) {}
    virtual void handleLocalDeath(const std::string& /*killBy*/, const std::string& /*killByWeapon*/,
                                  const std::string& /*killType*/, int32_t /*liansha*/) {}
    virtual void handleNetDeath(const std::string& /*killed*/, const std::string& /*killBy*/,
                                const std::string& /*killByWeapon*/, const std::string& /*killType*/,
                                int32_t /*liansha*/) {}
    virtual void handleDeath(const Ref<QMBattleCharacter>& /*character*/) {}
    virtual void handleReborn(const Ref<PlayerReborn>& reb);
    virtual bool willBeReborn() const { return true; } // whether the dead local player has a life left
    virtual void handlePlayerQuit(const Ref<QMBattleCharacter>& /*character*/) {}

    // --- Weapons and roles ---------------------------------------------------------------------------------------
    virtual void handleChangeWeapon(const Ref<QMBattleCharacter>& character, int32_t weapon);
    virtual void handleThrow(const Ref<QMBattleCharacter>& character, const Ref<QMBattleWeapon>& weapon);
    virtual void handleChangeType(const Ref<ChangeType>& chg);
    virtual void handleChangeRole(int32_t bid, int32_t roleId, int32_t type, int32_t hp, int32_t armor);
    virtual void handleWeaponAmmoFull(const Ref<WeaponAmmoFull>& /*waf*/) {}
    virtual void handleBoxSync(const Ref<BattleBoxSync>& /*bs*/) {}

    // --- Every key, as its decimal code --------------------------------------------------------------------------
    /// True when the key press is used up.
    virtual bool handleInput(const std::string& /*keyCode*/, bool /*pushDown*/) { return false; }

    // --- From the server -----------------------------------------------------------------------------------------
    virtual void handlePlayerDie(const Ref<PlayerDie>& /*pd*/) {}
    virtual void handleRoundOver(const Ref<RoundOver>& /*data*/) {}
    virtual void handleEvilRoundStart(const Ref<EvilRoundStart>& /*data*/) {}
    virtual void handleEvilRoundOver(const Ref<EvilRoundOver>& /*data*/) {}
    virtual void handlePveRoundStart(const Ref<PveRoundStart>& /*data*/) {}
    virtual void handlePveRoundOver(const Ref<PveRoundOver>& /*data*/) {}
    virtual void handlePveMonsterState(const Ref<PveMonsterState>& /*data*/) {}
    virtual void handleDamageReward(const Ref<DamageReward>& /*data*/) {}
    virtual void handleBuyItemReply(const Ref<PveBuyItemRe>& /*data*/) {}
    virtual void handleChallengeEnd(const Ref<ChlgEndR>& /*data*/) {}
    virtual void handleBattleOver(const List<Ref<BattleResultVo>>& result);

protected:
    virtual bool isAvailablePosition(const Vector3& position) const;
    virtual void updateScoreBoard() {}

    int32_t _totalRoundTime = 0, _roundTimeLeft = 0; // ms
    bool _isBattleOver = true;
    Ref<ChangeType> _chg; // the last message about a changed type, such as human to infected
    Vector3 _old_position;

private:
    void restrictPosition();

    int64_t _lastTime = 0; // when the round clock was last updated
};

} // namespace qm
