#pragma once
#include "zgamenet/zgame/executor/io/rpc/RPCBattle.h"

namespace qm {

class PlayerBattleVO;
class PlayerVO;
class QMBattleCharacter;
class QMBattlePlayerRecord;
class StatusUnit;

/// Any participant of a battle except a monster: the local player, a remote player, a robot or a local NPC.
class IQMBattlePlayer : public IRPCPlayer {
public:
    // --- Identity ------------------------------------------------------------------------------------------------
    virtual std::string bid() const = 0;        // broadcast id (the player's number in the battle), as text
    virtual const std::string& xid() const = 0; // relay address, by which remote players are looked up
    virtual const std::string& name() const = 0;
    virtual int32_t team() const = 0;
    virtual int32_t level() const = 0;
    virtual const Ref<PlayerBattleVO>& playerBattleInfo() const = 0; // the participant's data from the room
    virtual const Ref<PlayerVO>& playerInfo() const = 0;

    // --- State in the battle -------------------------------------------------------------------------------------
    virtual Ref<QMBattleCharacter> character() const = 0;
    virtual int32_t characterType() const = 0; // 1 human, 2 and 3 infected
    virtual const Ref<QMBattlePlayerRecord>& playerRecount() const = 0;
    virtual const Ref<StatusUnit>& getCurrentSC() const = 0;
    virtual bool isInvincible() const = 0;   // for some time after a spawn
    virtual int32_t rttToServer() const = 0; // milliseconds
    virtual int32_t successiveKill() const = 0;
    virtual int32_t sueBattleCnt() const = 0; // complaints that the player may still file in this battle
    virtual int32_t sueDayCnt() const = 0;    // complaints that the player may still file today

    // --- For remote calls from other clients ---------------------------------------------------------------------
    std::string rpcBid() const override { return bid(); }
    bool hasCharacter() const override;
    Ref<IRPCAbility> rpcAbility(int32_t id) const override;
    Ref<IRPCWeapon> rpcWeapon() const override;
};

} // namespace qm
