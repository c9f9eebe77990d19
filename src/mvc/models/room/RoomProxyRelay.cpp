/*
 * Splits the server's messages between the logic worker and the room's handlers. regHandlers()
 * fills the shared handler list and hooks dispatchController() into `ZNetManager`. From then on,
 * messages that `CompressUtil` turns into bytes go to the worker, and the rest go through the
 * list, where the room's handlers pick out their own types. Name changes are dealt with on the
 * way: chooseName() asks for the dialog, rename() sends the answer, and renamed() applies the name
 * that the server announces.
 */
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "constants/ChatConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/RenderSide.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/battle/BattleRelay.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/sound/SoundStore.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/CompressUtil.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Pve.h"

// Passes the server's messages on: those of a battle to the logic worker, the others to the room's handlers.
namespace qm {

void RoomProxy::regHandlers() {
    // The handlers must all have the same signature, or `auto` cannot deduce a type for the list.
    for (auto handler :
         {&RoomProxy::setRoomInfo, &RoomProxy::readyResult, &RoomProxy::setTeam, &RoomProxy::startGameRe,
          &RoomProxy::getBroadCastInfo, &RoomProxy::kickPlayerResult, &RoomProxy::leaveResult, &RoomProxy::joinBattleB,
          &RoomProxy::joinBattleF, &RoomProxy::quitBattle, &RoomProxy::battleOver, &RoomProxy::waitRoomBattleInfo,
          &RoomProxy::beginGame, &RoomProxy::broadCastBeginBattle})
        register_(bind(this, handler));
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &RoomProxy::readyFail));
    regDispatch();
}

void RoomProxy::removeHandlers() {
    removeDispatch();
    // The list is static and is emptied as a whole, so handlers that others added with register_()
    // go as well.
    s().methods.clear();
}

void RoomProxy::dispatchController(const Value& data) {
    ZNetManager::s().ServerMsgStackInfo = "RoomProxyDispatchController";
    // Without this call, a BattleOver that has a coded form would reach only the worker. None of
    // the three branches returns, so these messages also take the path below.
    if (data.is<BattleOver>()) s().methods.call(data); // the room, too, has to know that the battle is over
    else if (auto choice = data.as<CNA>()) chooseName(*choice);
    else if (auto renaming = data.as<PNN>()) renamed(*renaming);

    const Value coded = CompressUtil::encode(data);
    const Ref<ByteArray> bytes = coded.bytes();
    // No bytes means that the message has no coded form: it goes to the handlers, and the worker
    // does not get it.
    if (!bytes || bytes->length() == 0) return s().methods.call(data);
    // The first byte of the coded form is the protocol id.
    const int32_t id = bytes->at(0);
    if (id == PveRoundOver::protocol || id == EvilRoundOver::protocol) stopAllSounds();
    relayToLogic(coded);
    if (id == BulletHit::protocol && PreLoader::s().isInvite)
        sendKillInfoToLoading(*CompressUtil::decode(coded).as<BulletHit>());
}

void RoomProxy::regDispatch() {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &RoomProxy::dispatchController));
}
void RoomProxy::removeDispatch() {
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &RoomProxy::dispatchController));
}

void RoomProxy::register_(const Function<void(const Value&)>& method) { s().methods.add(method); }
void RoomProxy::remove(const Function<void(const Value&)>& f) { s().methods.remove(f); }

void RoomProxy::rename(const std::string& n) {
    sendNotification(Names::DISPOSE_RENAME_INBATTLE);
    Ref<PCN> request = make<PCN>();
    request->newname = n;
    // The name is not changed here; renamed() does that when the server's PNN arrives.
    tellServer(request);
}

// --- Names of invited players ------------------------------------------------------------------------------------

void RoomProxy::chooseName(const CNA& message) {
    const Ref<PlayerBattleVO> entry = players.getValue(toText(message.bid));
    // The notice names one player of the battle, and the dialog opens only on the client whose
    // account is his.
    if (entry && entry->player->account == QMGameEngine::s().chaPlayer->account)
        sendNotification(Names::SHOW_RENAME_INBATTLE);
}

/// Renames a player wherever his name is kept: in the battle, in `players` and `roomPlayers`, and in `chaPlayer`, if he
/// plays on this client.
void RoomProxy::renamed(const PNN& message) {
    // Runs even if the id is not in `players`, as does the chat line at the end.
    RenderSide::s().thread->renamePlayer(message.bid, message.newname);
    const Ref<PlayerBattleVO> entry = players.getValue(toText(message.bid));
    if (entry && entry->player) {
        const std::string& account = entry->player->account;
        entry->player->name = message.newname;
        if (PlayerVO& own = *QMGameEngine::s().chaPlayer; own.account == account) own.name = message.newname;
        // The room's entry is found by account, and the search stops at the first match. Outside a
        // battle `roomPlayers` is empty and the loop does nothing.
        for (const Ref<PlayerBattleVO>& inRoom : roomPlayers.getArray())
            if (inRoom->player && inRoom->player->account == account) {
                inRoom->player->name = message.newname;
                break;
            }
    }
    auto line = make<ChatRe>();
    line->tp = ChatConstants::SYS;
    line->ct = lang("inviteRenameTip", message.invitename, message.newname);
    sendNotification(Names::GET_SYS_MSG, line);
}

// --- Kills while a guest's battle loads --------------------------------------------------------------------------

void RoomProxy::sendKillInfoToLoading(const BulletHit& message) {
    for (const Ref<HitOne>& hit : message.hPR.items()) {
        const Ref<PlayerBattleVO> killer = players.getValue(toText(message.fID)),
                                  dead = players.getValue(toText(hit->id));
        // A hit is a kill if no `hp` is left, and it is reported if both players are known. If one
        // shot takes player 7 to 0 and player 9 to 35, only 7 is reported.
        if (hit->hp > 0 || !killer || !dead) continue;
        const Ref<WeaponVO> weapon = PropConfig::instance().getWeapon(toInt32(hit->wID));
        // A deadly fall is reported like a suicide, with TYPE_SUICIDE in place of a weapon's name.
        // Otherwise a weapon that is not found gives an empty name.
        const bool byHimself =
            hit->wID == KillTypeConstants::TYPE_SUICIDE || hit->wID == KillTypeConstants::TYPE_FALLDEAD;
        sendNotification(Names::UPDATE_LOADING_KILLINFO,
                         Value::record({{"killer", killer->player->name},
                                        {"killerTeam", killer->team},
                                        {"dead", dead->player->name},
                                        {"deadTeam", dead->team},
                                        {"killWeapon", byHimself ? KillTypeConstants::TYPE_SUICIDE
                                                       : weapon  ? weapon->name
                                                                 : ""},
                                        {"killType", hit->hiW},
                                        {"lianshaCount", hit->ls}}));
    }
}

} // namespace qm
