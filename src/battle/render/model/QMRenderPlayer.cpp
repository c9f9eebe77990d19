/*
 * Keeps a player's state as last reported. Each report overwrites the plain values, while the
 * score is decoded into a record object that lives as long as the player. The levels bought in a
 * survival battle are not part of a report and stay as they are.
 */
#include "battle/render/model/QMRenderPlayer.h"

#include "battle/protocol/frame/StatusData.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

void QMRenderPlayerRecord::decode(const PlayerRecordData& data) {
    totalDeadCnt = data.totalDeadCnt;
    totalKillCnt = data.totalKillCnt;
    score = data.score;
    gold = data.gold;
    damageOrKillRec = data.damageOrKillRec;
}

QMRenderPlayer::QMRenderPlayer(const Ref<PlayerBattleVO>& vo, bool isHost) : playerBattleVo(vo), isHost(isHost) {}

int32_t QMRenderPlayer::bID() const {
    return playerBattleVo && playerBattleVo->player ? playerBattleVo->player->bID : 0;
}

void QMRenderPlayer::decode(const PlayerStatusData& data) {
    hp = data.hp;
    x = data.x, y = data.y, z = data.z;
    rotateX = data.rotateX, rotateZ = data.rotateZ;
    modelRotationZ = data.modelRotationZ;
    rttToServer = data.rttToServer;
    characterType = data.characterType;
    isHostPartner = data.isHostPartner;
    isFiring = data.isFiring;
    visible = data.visible;
    evilAbilityLevel = data.evilAbilityLevel;
    sueBattleCnt = data.sueBattleCnt, sueDayCnt = data.sueDayCnt;
    foe = data.foe;
    // A report may come without a score, and the last one then stays.
    if (data.playerRecount) playerRecount->decode(*data.playerRecount);
}

} // namespace qm
