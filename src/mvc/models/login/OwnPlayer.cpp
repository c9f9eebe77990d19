/*
 * Copies a login reply into the player's record and decides whether a minor's time is used up.
 * `fillOwnPlayer` spreads the reply over helpers by topic, and takes the id and address from the
 * relay connection. `isTimeUsedUp` must run on a record that is already filled, since it reads the
 * time online and replaces `isUnderAge`.
 */
#include "mvc/models/login/OwnPlayer.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/player/Career.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

static void fillStanding(PlayerVO& player, const LoginRe& reply) {
    player.battleCount = reply.bc;
    player.taskCounts = reply.mc;
    player.top = reply.pm;
    player.ladderPoint = reply.ls;
    player.ladderTop = reply.lr;
    player.title = reply.ch;
    player.ts = reply.ts;
    player.ct = reply.ct;
}

static void fillMoney(PlayerVO& player, const LoginRe& reply) {
    player.gold = reply.yxb;
    player.realMoney = reply.rmb;
    player.integral = reply.jf;
    player.exp = reply.exp;
    player.level = reply.lv;
    player.medal = reply.md;
    player.achiIntegral = reply.ap;
    player.pveCard = reply.pc;
    player.allProducePoint = reply.cs;
    player.weaponPoint = reply.csw;
    player.propPoint = reply.csp;
    player.materialPoint = reply.csm;
}

static void fillMembership(PlayerVO& player, const LoginRe& reply) {
    player.setVipIntegral(reply.vip);
    player.setVipTimeout(reply.vid);
    player.setVipAdvance(reply.vipquality);
    player.vipTopTimeout = reply.tvid;
    player.vipIsRcv = reply.ifrev;
    player.amberCrest = make<AmberCrestVO>(reply.isvip, reply.viplevel, reply.isyearvip, reply.ishighvip);
}

void fillOwnPlayer(PlayerVO& player, const LoginRe& reply) {
    player.name = reply.n;
    player.teamName = reply.zd;
    player.rid = reply.amid;
    player.g = reply.g;
    player.buffs = reply.bff;
    player.registerTime = reply.rst;
    player.lastLoginTime = reply.plt;
    player.isBindChirp = reply.bindChirp;
    player.shortcutFlag = reply.isCollect;
    player.onlineTime = reply.ont;
    // Only a default: `isTimeUsedUp` sets the real value, and it stays false while
    // `isOpenAvoidAddiction` is off.
    player.isUnderAge = false;
    fillMoney(player, reply);
    fillCareer(player, reply);
    fillStanding(player, reply);
    fillMembership(player, reply);
    // An empty list in the reply leaves the list of the record as it was; the same holds for
    // `black`.
    if (!reply.fr.empty()) player.friends = reply.fr;
    if (!reply.bl.empty()) player.black = reply.bl;

    const ZNetManager& net = ZNetManager::instance();
    player.bID = toInt32(net.selfBroadcastID());
    player.address = net.selfZAddr();
}

bool isTimeUsedUp(PlayerVO& player) {
    constexpr int32_t adult = 1;
    const auto& hub = QMGameEngine::s();
    if (!hub.isOpenAvoidAddiction) return false;
    // Only the value 1 counts as an adult, so 0 and 2 both make the player a minor.
    player.isUnderAge = hub.fcm != adult;
    // A minor with time left may go on, but `isUnderAge` stays true, and
    // `startAvoidAddictionTimer` relies on it to count the minutes.
    if (!player.isUnderAge || player.onlineTimeType() != PlayerVO::ONLINE_TIME_3) return false;
    sendNotification(Names::SHOW_ONLINE_TIME_TIP_3);
    return true;
}

} // namespace qm
