/*
 * Translates the server's description of a player into the room's own entry: who he is goes into a
 * new `PlayerVO`, his status, team and position into the `PlayerBattleVO` around it. As a template
 * it serves both message types, which only need to share their field names.
 */
#pragma once
#include "hub/QMGameEngine.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

/// Makes the room's entry for a player from a `PlayerInfo` or a `JoinRoomBroadCast`.
template <class Message>
Ref<PlayerBattleVO> roomPlayerOf(const Message& message, int32_t index) {
    // `p` and `pID` are dereferenced without a check, so the message must contain both.
    const CrmPlayerInfo& shown = *message.p;
    Ref<PlayerVO> player = make<PlayerVO>();
    player->address = message.p2pID;
    player->account = message.pID->aid;
    player->platform = message.pID->pf;
    player->bID = message.bID;
    player->name = shown.n;
    player->teamName = shown.tn;
    player->level = shown.l;
    player->rid = shown.amid;
    player->setVipIntegral(shown.vip);
    player->setVipAdvance(shown.quality);
    player->amberCrest = make<AmberCrestVO>(shown.isvip, shown.viplevel, shown.isyearvip, shown.ishighvip);
    player->isFromBox = shown.isFB;

    Ref<PlayerBattleVO> entry = make<PlayerBattleVO>();
    entry->player = player;
    entry->status = message.st;
    entry->team = message.sd;
    entry->x = message.x;
    entry->y = message.y;
    entry->z = message.z;
    entry->isHost = shown.ih == 1;
    // The place comes from the caller; `RoomProxy::joined` counts it from 1.
    entry->index = index;
    return entry;
}

} // namespace qm
