/*
 * Buys and renews goods through server requests and keeps the client's money, warehouse and stock
 * numbers in step with the answers. buyCommodity picks a purchase method by the goods' class; each
 * passes its message types to the template buy, which deducts the price on success and sends other
 * codes to refused. Renewing works alike through renew, but changes the owned item in place.
 * Limited stock sits in _limitsProps, which getLimitNumProps must have filled before fewer can
 * lower it.
 */
#include "mvc/models/store/StoreProxy.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "constants/ProtocolConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Store.h"

#include <limits>

namespace qm {

namespace {

// Passed to fewer to empty a stock. As fewer subtracts only from positive numbers, this cannot
// overflow: 3 - 2147483647 is -2147483644, which is then raised to 0.
constexpr int32_t ALL = std::numeric_limits<int32_t>::max();

/// How long the chosen option lasts, in ms; below 0 for ever.
double lifetime(const CommodityVO& goods, bool original) {
    // The list holds days, one entry for each price: 7 gives seven days, and -1 gives minus one
    // day, which endOf only needs to be negative.
    return toNumber((original ? goods.originalDuration() : goods.duration()).get(goods.priceIndex)) * DateUtil::DAY;
}
// Any negative lifetime becomes exactly -1, the mark for no end.
double endOf(double start, double lifetime) { return lifetime < 0 ? -1 : start + lifetime; }

} // namespace

// --- Buying ------------------------------------------------------------------------------------------------------

void StoreProxy::buyCommodity(const Ref<CommodityVO>& commodity, bool original, const Bought& callback) {
    // Goods of none of these classes are dropped without a request or a callback. The callback of
    // buyProps carries no item, so it is wrapped to pass a null one on.
    if (Ref<WeaponVO> weapon = commodity.as<WeaponVO>()) buyWeapon(weapon, original, callback);
    else if (Ref<PropsVO> props = commodity.as<PropsVO>()) buyProps(props, original, [callback] { callback({}); });
    else if (commodity.as<FigureVO>() || commodity.as<EquipmentVO>()) buyEquip(commodity, original, callback);
}

template <class Request, class Reply>
void StoreProxy::buy(const Ref<CommodityVO>& goods, bool original, const Function<void(Reply&)>& onBought) {
    Ref<Request> request = make<Request>();
    request->id = goods->id;
    request->idx = goods->priceIndex;
    request->type = original ? 0 : 1;
    // Worked out before the request leaves, because goods is shared and its priceIndex may change
    // before the answer. The sum deducted then still belongs to the index that was sent.
    const Price price = Price::of(*goods, goods->priceIndex, original);
    askServer<Reply>(request, guarded(this, [this, goods, original, price, onBought](Reply& reply) {
                         if (reply.sts == ProtocolConstants::SUCCESS) {
                             price.pay();
                             onBought(reply);
                         } else {
                             refused(goods, original, reply.sts);
                         }
                         closeBusy();
                     }));
}

void StoreProxy::refused(const Ref<CommodityVO>& goods, bool original, int32_t code) {
    // The codes differ by class. For PropsVO the fifth text is nov_f and code 6 brings the
    // noLimitNumTip toast; for other goods the fifth text is empty and code 5 brings that toast.
    const bool counted = static_cast<bool>(goods.as<PropsVO>());
    announceCode(code, {"no_money", "info_er", "wh_limit", "r_l_lm", counted ? "nov_f" : ""});
    if (code == (counted ? 6 : 5)) showToast("noLimitNumTip");
    if (code == BuyRefusal::LIMIT_USED) {
        // Set before the notification, so that a store redrawn by it finds the flag.
        goods->canntBuy = true;
        sendNotification(Names::REFRESH_STORE);
        showToast("limitNumBuyTip2");
    }
    if (code == BuyRefusal::SOLD_OUT) {
        if (goods->tag() == CommodityVO::TAG_LIMIT_NUM_0) showToast("limitNumBuyTip1");
        if (goods->tag() == CommodityVO::TAG_LIMIT_NUM_1) showToast("limitNumBuyTip0");
        // Only purchases at the offer price draw on the stock number, so a refusal at the regular
        // price leaves it alone.
        if (!original) fewer(goods->id, ALL);
        sendNotification(Names::DISPOSE_BUY_PANEL);
    }
}

void StoreProxy::buyProps(const Ref<PropsVO>& props, bool original, const Callback& callback) {
    // Fixed at the time of the request, like the price; an index changed later would book a wrong
    // number of pieces.
    const int32_t count = toInt32(props->buyNumArr.get(props->priceIndex));
    buy<BuyDaoju, BuyDaojuRe>(props, original, [this, props, original, count, callback](BuyDaojuRe& reply) {
        Ref<PropsInfo> info = make<PropsInfo>();
        info->id = props->id;
        info->num = count;
        // The server names the slot that takes the whole purchase: other stacks stay as they are.
        if (auto stack = warehouseProxy()->getCommodityBySlot(props->type, reply.slot).as<PropsVO>()) {
            stack->remainNum += info->num;
        } else if (Ref<PropsVO> item = PropsVO::getData(info)) {
            item->slotIndex = reply.slot;
            item->isNew = true;
            warehouseProxy()->pushCommodity(item);
        }
        // The stock counts purchases, not pieces: buying an option of 10 pieces takes a remainder
        // of 4 down to 3.
        if (!original) fewer(props->id, 1);
        callback();
        announce(text("buy_success"));
        sendNotification(Names::SHOW_NEW_ITEMS);
    });
}

void StoreProxy::buyWeapon(const Ref<WeaponVO>& weapon, bool original, const Bought& callback) {
    const double lasts = lifetime(*weapon, original);
    buy<BuyWeapon, BuyWeaponRe>(weapon, original, [this, weapon, original, lasts, callback](BuyWeaponRe& reply) {
        Ref<WeaponInfo> info = make<WeaponInfo>();
        info->id = weapon->id;
        info->njd = toInt32(weapon->durability);
        info->st = reply.st;
        // Counted from the server's start time, so the end does not depend on this device's clock.
        info->et = endOf(reply.st, lasts);
        Ref<WeaponVO> bought = warehouseProxy()->grantWeapon(info, reply.slot, true);
        announce(text("buy_success"));
        callback(bought);
        sendNotification(Names::SHOW_NEW_ITEMS);
        if (!original) fewer(weapon->id, 1);
    });
}

void StoreProxy::buyEquip(const Ref<CommodityVO>& equip, bool original, const Bought& callback) {
    const double lasts = lifetime(*equip, original);
    buy<BuyEp, BuyEpR>(equip, original, [this, equip, original, lasts, callback](BuyEpR& reply) {
        Ref<EquipmentInfo> info = make<EquipmentInfo>();
        info->id = equip->id;
        info->tp = equip->type;
        // Types that isEquipment rejects get 0, whatever the reply says.
        info->ie = CommodityVO::isEquipment(equip->type) ? reply.ie : 0;
        info->st = reply.st;
        info->et = endOf(reply.st, lasts);
        callback(warehouseProxy()->grantEquipment(info, reply.slot, true));
        if (!original) fewer(equip->id, 1);
        announce(text("buy_success"));
        sendNotification(Names::SHOW_NEW_ITEMS);
    });
}

void StoreProxy::deductMoney(const Ref<CommodityVO>& commodity, bool original) {
    // Sends nothing to the server. buyWeapon, buyProps and buyEquip already deduct their price, so
    // calling this after one of them would take the money twice.
    Price::of(*commodity, commodity->priceIndex, original).pay();
}

void StoreProxy::guideBuyWeapon(const Ref<WeaponVO>& weapon, const Callback& callback) {
    constexpr int32_t bought = 0, refusal = 1, guideStep = 6;
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    Ref<GdBy> request = make<GdBy>();
    request->wid = weapon->id;
    request->g = List<int32_t>::of();
    // Only the first half of player.g is sent, rounded down: 10 entries give 5, and 7 give 3.
    for (int32_t i = 0; i < player.g.size() / 2; ++i) request->g.push(player.g.at(i));
    // The order is fixed, and the fourth place holds the constant 6 instead of a value of the
    // player.
    for (int32_t step : {player.channelGuide, player.hallGuide, player.roomGuide, guideStep, player.storeGuide})
        request->g.push(step);
    askServer<GdByR>(request, guarded(this, [weapon, callback](GdByR& reply) {
                         if (reply.rt == refusal) {
                             // Takes the refused step back, for instance from 3 to 2. Codes other
                             // than the two tested here only close the busy display.
                             --QMGameEngine::s().chaPlayer->storeGuide;
                             showToast("goumai_shibai");
                         } else if (reply.rt == bought) {
                             Ref<WeaponInfo> info = make<WeaponInfo>();
                             info->id = weapon->id;
                             info->njd = toInt32(weapon->durability);
                             // Both assignments depend on this condition. The server sends the end
                             // time itself, so no lifetime is added here.
                             if (reply.wp) info->st = reply.wp->st, info->et = reply.wp->et;
                             warehouseProxy()->grantWeapon(info, reply.slot, false);
                             showToast("goumai_chashou", weapon->displayName());
                             callback();
                         }
                         closeBusy();
                     }));
}

// --- Renewing ----------------------------------------------------------------------------------------------------

template <class Request, class Reply>
void StoreProxy::renew(const Ref<CommodityVO>& item, const char* missing, const char* notEnded,
                       const Callback& callback) {
    Ref<Request> request = make<Request>();
    request->slot = item->slotIndex;
    request->idx = item->priceIndex;
    // Renewal uses the regular durations and prices only, hence the fixed true here and in the
    // next line.
    const double lasts = lifetime(*item, true);
    const Price price = Price::of(*item, item->priceIndex, true);
    askServer<Reply>(request, guarded(this, [item, lasts, price, missing, notEnded, callback](Reply& reply) {
                         if (reply.sts == ProtocolConstants::SUCCESS) {
                             item->buyDate = reply.st;
                             // The new period starts at the server's st and replaces the old
                             // dates; time left over is not added.
                             item->endDate = endOf(reply.st, lasts);
                             price.pay();
                             showToast("rene_success");
                             callback();
                         }
                         // Reached after a success as well, so the list holds texts for refusals
                         // only.
                         announceCode(reply.sts, {"unlaw_opr", missing, notEnded, "no_money"});
                         closeBusy();
                     }));
}

void StoreProxy::reneWeapon(const Ref<WeaponVO>& weapon, const Callback& callback) {
    renew<ReneWeapon, ReneWeaponRe>(weapon, "not_t_w", "wp_n_end", callback);
}
void StoreProxy::reneEquip(const Ref<CommodityVO>& equip, const Callback& callback) {
    renew<ReneEp, ReneEpR>(equip, "not_t_e", "ep_n_end", callback);
}

// --- Goods of limited number -------------------------------------------------------------------------------------

void StoreProxy::getLimitNumProps(const Callback& callback) {
    askServer<LmtPrpsIf>(servletOf<LmtPrpsIf>(), {}, guarded(this, [this, callback](LmtPrpsIf& reply) {
                             closeBusy();
                             // Keeps the reply itself, because fewer later lowers the numbers in
                             // its entries.
                             _limitsProps = Ref(&reply);
                             for (const Ref<LmtProp>& entry : reply.lps.items())
                                 if (auto goods = PropConfig::instance().getCommodity(entry->id))
                                     goods->limitNum = entry->rn;
                             if (callback) callback();
                         }));
    showBusy();
}

// Only hands the number to the callback: _limitsProps and the limitNum of the goods stay as they
// were.
void StoreProxy::getPropLimitNum(int32_t id, const Function<void(int32_t)>& callback) {
    Ref<GPRN> request = make<GPRN>();
    request->id = id;
    askServer<GPRNRe>(request, [callback](GPRNRe& reply) {
        closeBusy();
        if (callback) callback(reply.num);
    });
    showBusy();
}

void StoreProxy::fewer(int32_t id, int32_t count) {
    // Without a stock list there is nothing to lower, and no refresh is sent either.
    if (!_limitsProps) return;
    for (const Ref<LmtProp>& entry : _limitsProps->lps.items()) {
        if (entry->id != id) continue;
        if (entry->rn > 0) {
            entry->rn = std::max(entry->rn - count, 0);
            if (auto goods = PropConfig::instance().getCommodity(id)) goods->limitNum = entry->rn;
        }
        break;
    }
    sendNotification(Names::REFRESH_STORE);
}

} // namespace qm
