#pragma once
#include "battle/render/model/QMRenderObject.h"
#include "platform/core/List.h"

namespace qm {

struct DamageOrKillData;
class PlayerBattleVO;
struct PlayerRecordData;
struct PlayerStatusData;

/// A player's score.
struct QMRenderPlayerRecord : Object {
    int32_t totalDeadCnt = 0, totalKillCnt = 0, score = 0, gold = 0;
    List<Ref<DamageOrKillData>> damageOrKillRec; // whom the local player hit; empty in the records of other players

    void decode(const PlayerRecordData& data);
};

/// A player of the running battle.
class QMRenderPlayer : public QMRenderObject {
public:
    explicit QMRenderPlayer(const Ref<PlayerBattleVO>& vo = {}, bool isHost = false);

    const Ref<PlayerBattleVO> playerBattleVo; // who it is
    const bool isHost;                        // the local player
    const Ref<QMRenderPlayerRecord> playerRecount = make<QMRenderPlayerRecord>();
    int32_t bID() const; // 0 without `playerBattleVo`

    int32_t hp = 0;
    double rotateX = 0, rotateZ = 0; // pitch and yaw, degrees
    double modelRotationZ = 0;       // radians
    int32_t rttToServer = 0;         // ms
    int32_t characterType = 0;       // 1 human, 2 infected, 3 one of the first infected
    bool isHostPartner = false;      // on the local player's side
    bool visible = false, isFiring = false;
    bool foe = false;                        // the local player's last killer, on whom he has not taken revenge yet
    int32_t evilAbilityLevel = 0;            // level of an infected player
    int32_t sueBattleCnt = 0, sueDayCnt = 0; // complaints that the player may still file in this battle, and today

    // --- Levels that were bought in a survival battle; the local player's only -----------------------------------
    int32_t firingRateLevel = 0, harmfulnessLevel = 0, reloadRateLevel = 0, moveSpeedLevel = 0, grenadeVolumeLevel = 0;

    void decode(const PlayerStatusData& data);
};

} // namespace qm
