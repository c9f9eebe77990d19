/*
 * Loads the competitions and the player's standing, registers the player and exchanges points for
 * prizes. Fees and prices are looked up in the local configuration by id and booked once the
 * server has agreed, so an id that is missing there leaves the balances as they are. `getSelfInfo`
 * stores the standing in the shared `Statics`; `exReward` reduces that same object and sends it to
 * the views again.
 */
#include "mvc/models/race/RaceProxy.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/PerWorker.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Goods.h"

// The list of competitions, registration and prizes.
namespace qm {

RaceProxy::Statics& RaceProxy::s() { return perWorker<Statics>(); }

void RaceProxy::goRace() { ZNetManager::instance().notifyServer("EnterCompetitionGameZone"); }

void RaceProxy::getRaceState() {
    askServer<CmpDts>("GetCompetitionData", {}, guarded(this, [this](CmpDts& reply) {
                          closeBusy();
                          cmpdts = Ref(&reply);
                          sendNotification(Names::REFRESH_RACE_ROOM_STATE, cmpdts);
                      }));
    // Relies on the reply arriving after this call has returned; otherwise its `closeBusy` would
    // come before the display opens.
    showBusy();
}

void RaceProxy::getSelfInfo(const Function<void(const Ref<GPCIRe>&)>&) {
    askServer<GPCIRe>(make<GPCI>(), guarded(this, [](GPCIRe& reply) {
                          s().self = Ref(&reply);
                          sendNotification(Names::RACE_RECEIVE_MYSELF_INFO, s().self);
                      }));
}

// --- Registration ------------------------------------------------------------------------------------------------

/// Takes the fee from the player, and returns it as a text.
static std::string payFee(int32_t id) {
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(toText(id));
    if (!race) return "";
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // Just one currency is charged, and coins take precedence: with `gb` 500 and `gs` 20 the
    // player pays 500 gold, with `gb` 0 and `gs` 20 he pays 20 of `realMoney`. `cancelCompetition`
    // refunds by the same rule, so the two must change together.
    const bool inCoins = race->gb != 0;
    if (inCoins) player.gold -= race->gb;
    else player.realMoney -= race->gs;
    return toText(inCoins ? race->gb : race->gs) + " " + lang(inCoins ? "youxibi" : "rmb");
}

void RaceProxy::registCompetition(int32_t id, const Function<void(const Ref<RegCmpRe>&)>& callback) {
    const auto request = make<RegCmp>();
    request->cID = id;
    askServer<RegCmpRe>(request, guarded(this, [request, callback](RegCmpRe& reply) {
                            constexpr int32_t registered = 1;
                            // The position is the server's answer `r`: 2 gives "race_cfbm".
                            // Position 1 means success and stays empty, as its text is built with
                            // the fee. An answer outside the array leaves the message empty.
                            static constexpr std::array refusals{"race_tjbz", "", "race_cfbm", "race_bmym",
                                                                 "race_bcykc"};
                            // Runs before the fee is booked and for refusals too, so the callback
                            // sees the old balance and has to check `r`.
                            if (callback) callback(Ref(&reply));
                            std::string message;
                            if (reply.r == registered) {
                                message = lang("race_bmcg", payFee(request->cID));
                                sendNotification(Names::RACE_APPLY_SUCCESS, request);
                            } else if (reply.r >= 0 && reply.r < std::ssize(refusals)) {
                                message = lang(refusals[static_cast<size_t>(reply.r)]);
                            }
                            sendNotification(Names::SHOW_TIP_VIEW, message);
                            closeBusy();
                        }));
    showBusy();
}

// --- Prizes ------------------------------------------------------------------------------------------------------

static void pay(GPCIRe& own, const RaceRewardVO& prize) {
    own.s -= prize.score;
    own.md -= prize.medal;
    own.m -= prize.masterscore;
}

static void deliver(WarehouseProxy& warehouse, const RaceRewardVO& prize, const ComExgRe& reply) {
    constexpr int32_t weapon = 0, equipment = 1;
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(prize.propid);
    if (!goods) return;
    // A negative `rewardtime` gives -1 instead of a date; otherwise it counts days from the
    // server's start time, so 7 ends at `st` plus 7 times `DAY`.
    const double end = prize.rewardtime < 0 ? -1 : reply.st + prize.rewardtime * DateUtil::DAY;
    // Both the configuration and the server must say weapon. With flag 0 and goods of another
    // class, the last branch handles the prize as counted goods.
    if (const auto gun = goods.as<WeaponVO>(); gun && reply.flag == weapon) {
        const auto info = make<WeaponInfo>();
        info->id = goods->id;
        info->njd = toInt32(gun->durability);
        info->st = reply.st;
        info->et = end;
        warehouse.grantWeapon(info, reply.slot, true);
    } else if (reply.flag == equipment) {
        const auto info = make<EquipmentInfo>();
        info->id = goods->id;
        info->tp = goods->type;
        info->ie = CommodityVO::isEquipment(goods->type) ? reply.ie : 0;
        info->st = reply.st;
        info->et = end;
        warehouse.grantEquipment(info, reply.slot, true);
    } else {
        const auto info = make<PropsInfo>();
        info->id = goods->id;
        // For counted goods the same field is an amount, not a duration: 7 means seven pieces, and
        // `end` plays no part.
        info->num = toInt32(prize.rewardtime);
        warehouse.grantCounted(info, reply.slot, true);
    }
    sendNotification(Names::SHOW_NEW_ITEMS);
}

void RaceProxy::exReward(int32_t id, const Function<void()>&) {
    const auto request = make<ComExg>();
    request->id = id;
    showBusy();
    askServer<ComExgRe>(
        request, guarded(this, [id](ComExgRe& reply) {
            static constexpr std::array answers{"race_jpdh_finished", "race_tjbz", "race_jpdh_error2", "wh_limit"};
            closeBusy();
            const Ref<RaceRewardVO> prize = RaceRewardConfig::getVO(toText(id));
            if (reply.sts == 0 && prize) {
                // The standing may not have been received yet; the prize is delivered all the
                // same.
                if (s().self) pay(*s().self, *prize);
                deliver(*warehouseProxy(), *prize, reply);
            }
            const bool isKnown = reply.sts >= 0 && reply.sts < std::ssize(answers);
            sendNotification(Names::SHOW_TIP_VIEW, isKnown ? lang(answers[static_cast<size_t>(reply.sts)]) : "");
            // Goes out after refusals as well, then with unchanged points, and carries null as
            // long as no standing has arrived.
            sendNotification(Names::RACE_RECEIVE_MYSELF_INFO, s().self);
        }));
}

} // namespace qm
