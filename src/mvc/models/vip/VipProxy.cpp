/*
 * Asks the server about the paid membership and mirrors its answers in the shared player object.
 * The price queries leave their results in renewCost, upgradeCost and upTopCost, and the matching
 * purchase later deducts that field; opening a membership and moving up a level take their price
 * from the configuration instead. A purchase changes the player only once the server has agreed,
 * so a refusal has no effect beyond a toast. Money goes through costMoney, which also notifies the
 * rest of the program.
 */
#include "mvc/models/vip/VipProxy.h"

#include "config/LanManager.h"
#include "config/PropLogVO.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "constants/ProtocolConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Vip.h"

namespace qm {

namespace {

constexpr int32_t TOP_QUALITY = 4;
// 30 days are 2,592,000,000 ms, beyond the range of int32_t, so multiplying by a number of months
// has to happen in double.
constexpr double MONTH = 30 * DateUtil::DAY; // ms

PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }
/// Sends a request, and shows the busy indicator until the reply comes.
template <class Reply, class... Request>
void askBusily(const Function<void(Reply&)>& onReply, const Request&... request) {
    // The handler is copied into the closure because the reply may arrive after this function has
    // returned. The indicator closes before the handler runs, so one raised there for a follow-up
    // request stays up.
    askServer<Reply>(request..., [onReply](Reply& reply) {
        closeBusy();
        onReply(reply);
    });
    showBusy();
}

} // namespace

// Overwrites quality, points and both expiry times before calling back, so the callback can read
// them from the player.
void VipProxy::getVipInfo(const Callback& callback) {
    askBusily<VI>(
        [callback](VI& reply) {
            player().setVipAdvance(reply.vipquality);
            player().setVipIntegral(reply.vippoint);
            player().setVipTimeout(reply.vipExpire);
            player().vipTopTimeout = reply.vipTopExpire;
            callback();
        },
        std::string("GetVipInfo"), Value());
}

// --- Prices ------------------------------------------------------------------------------------------------------

void VipProxy::getVipRenewCost(int32_t month, const Quoted& callback) {
    Ref<VRC> request = make<VRC>();
    request->month = month;
    // The assignment inside the call stores the quote for vipRene and hands the same value to the
    // caller. The quote belongs to this number of months, so vipRene has to be called with the
    // same one.
    askBusily<VRCRe>(guarded(this, [this, callback](VRCRe& reply) { callback(renewCost = reply.cost); }), request);
}
void VipProxy::getVipUpgradeCost(const Quoted& callback) {
    Ref<VUC> request = make<VUC>();
    // The quote is for the next quality, the same target that vipUp requests: from quality 1 it
    // asks for 2.
    request->to = player().vipAdvance() + 1;
    askBusily<VUCRe>(guarded(this, [this, callback](VUCRe& reply) { callback(upgradeCost = reply.cost); }), request);
}
void VipProxy::getVipTopCost(const Quoted& callback) {
    askBusily<VOCRe>(guarded(this, [this, callback](VOCRe& reply) { callback(upTopCost = reply.cost); }),
                     std::string("GetVipTopOpenCost"), Value());
}

// Adjusts just the local balance; the server is not asked, and the amount is not compared with
// what is left.
void VipProxy::costMoney(double cost) {
    player().realMoney -= cost;
    sendNotification(Names::UPDATE_MONEY);
}

// --- Changes -----------------------------------------------------------------------------------------------------

void VipProxy::vipOpen(int32_t month, const Callback& callback) {
    Ref<VB> request = make<VB>();
    request->m = month;
    askServer<VBRe>(request, guarded(this, [this, month, callback](VBRe& reply) {
                        if (reply.r == ProtocolConstants::SUCCESS) {
                            player().setVipAdvance(1);
                            // Neither price nor end is taken from the reply: at a cost of 50, 3
                            // months take 150 and last 90 days from the server's time. Without an
                            // entry for quality "1" nothing is deducted, but the membership still
                            // opens.
                            if (auto quality = VipAdvanceConfig::getVO("1")) costMoney(double(quality->cost) * month);
                            player().setVipTimeout(QMGameEngine::getServerTime() + month * MONTH);
                            sendNotification(Names::RESET_NAME);
                            showToast("ov_s");
                            callback();
                        } else {
                            showToast("ov_f");
                        }
                        closeBusy();
                    }));
}

void VipProxy::vipRene(int32_t month, const Callback& callback) {
    Ref<VR> request = make<VR>();
    request->m = month;
    askServer<VRRe>(request, guarded(this, [this, callback](VRRe& reply) {
                        if (reply.r == ProtocolConstants::SUCCESS) {
                            // The field is read when the reply arrives, so a quote received in
                            // between decides the amount. Unlike in vipOpen, the expiry times come
                            // from the server.
                            costMoney(renewCost);
                            player().setVipTimeout(reply.vipexpire);
                            player().vipTopTimeout = reply.viptopexpire;
                            showToast("renev_s");
                            sendNotification(Names::RESET_NAME);
                            callback();
                        } else {
                            showToast("renev_f");
                        }
                        closeBusy();
                    }));
}

void VipProxy::vipUp(const Callback& callback) {
    Ref<VU> request = make<VU>();
    request->to = player().vipAdvance() + 1;
    askServer<VURe>(request, guarded(this, [this, callback](VURe& reply) {
                        if (reply.r == ProtocolConstants::SUCCESS) {
                            player().setVipAdvance(reply.quality);
                            player().setVipTimeout(reply.time);
                            costMoney(upgradeCost);
                            showToast("uv_s");
                            callback();
                        } else {
                            showToast("uv_f");
                        }
                        closeBusy();
                    }));
}

void VipProxy::vipToTopQuality(const Callback& callback) {
    askBusily<VTQ>(guarded(this,
                           [this, callback](VTQ& reply) {
                               if (reply.result == ProtocolConstants::SUCCESS) {
                                   costMoney(upTopCost);
                                   player().setVipAdvance(TOP_QUALITY);
                                   // The reply's end goes to the top quality's own expiry time,
                                   // and the ordinary one is left alone.
                                   player().vipTopTimeout = reply.vipexpire;
                                   callback();
                                   showToast("vipTopSuccess");
                               } else if (reply.result == 0) {
                                   showToast("vipTopFailed1");
                               } else if (reply.result == 1) {
                                   showToast("vipTopFailed2");
                               }
                           }),
                   std::string("VipToTopQuality"), Value());
}

void VipProxy::vipToNextLevel(const Callback& callback) {
    Ref<VLU> request = make<VLU>();
    request->to = player().vipLevel() + 1;
    askBusily<VLURe>(guarded(this,
                             [this, callback](VLURe& reply) {
                                 if (reply.r != ProtocolConstants::SUCCESS) return showToast("vipNextFld");
                                 // The membership may have ended meanwhile; then there is no level to pay for.
                                 if (auto level = VipLevelConfig::getVO(toText(player().vipLevel()))) {
                                     // Both values belong to the level held now, not to the one
                                     // requested: going from 2 to 3 costs the luCost of level 2
                                     // and sets the points to its ceil. The level itself is not
                                     // assigned here.
                                     costMoney(level->luCost);
                                     player().setVipIntegral(level->ceil);
                                 }
                                 showToast("vipNextSuc");
                                 sendNotification(Names::RESET_NAME);
                                 callback();
                             }),
                     request);
}

// --- The gift ----------------------------------------------------------------------------------------------------

void VipProxy::getVipGift(const Callback& callback) {
    Ref<GVG> request = make<GVG>();
    request->quality = player().vipAdvance();
    askBusily<GVGRe>(guarded(this,
                             [this, callback](GVGRe& reply) {
                                 switch (reply.flag) {
                                 case ProtocolConstants::SUCCESS:
                                     showToast("vipTips7");
                                     giveGift(reply);
                                     // The gift counts as fetched once the server has said so,
                                     // whether or not giveGift found an entry to add.
                                     player().vipIsRcv = 0;
                                     return callback();
                                 case 1: return showToast("vipTips8");
                                 case 2: return showToast("vipTips10");
                                 case 3: return showToast("vipTips9");
                                 default: return;
                                 }
                             }),
                     request);
}

// Adds one piece of the item that the quality's entry names in lb, at the slot the server chose.
// grantCounted enlarges the stack there or starts one, and returns the catalogue's entry, which
// supplies the name for the log. If either entry is lacking, neither log nor refresh follows.
void VipProxy::giveGift(const GVGRe& reply) {
    auto quality = VipAdvanceConfig::getVO(toText(player().vipAdvance()));
    if (!quality) return;
    Ref<PropsInfo> one = make<PropsInfo>();
    one->id = quality->lb;
    one->num = 1;
    Ref<CommodityVO> gift = warehouseProxy()->grantCounted(one, reply.slot, true);
    if (!gift) return;
    Ref<PropLogVO> log = make<PropLogVO>(PropLogVO::LOG_TYPE_2);
    log->name.push_back(gift->displayName());
    sendNotification(Names::ADD_PROP_LOG, log);
    sendNotification(Names::REFRESH_WAREHOUSE); // it may be open behind the membership's screen
}

} // namespace qm
