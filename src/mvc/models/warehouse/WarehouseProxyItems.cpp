/*
 * Turns what the player does with owned items into server requests and, when the reply comes,
 * makes the matching change to the local stacks, weapons, packages, buffs and money. A used item
 * and an opened box both lose one piece through takeOne, after which `used` or `unpack` applies
 * what they bring. Repairs share `repair`, and single and bulk destruction share `destroy`; these
 * helpers change local state only. The name changes and the award hand the whole reply to the
 * caller instead.
 */
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/PropLogVO.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "constants/ProtocolConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/oper/Queue.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Vip.h"
#include "zgamenet/logicServerData/Warehouse.h"

// What the player does with an item that he owns: uses, repairs or destroys it.
namespace qm {

namespace {

// Item durations are in minutes and server times in milliseconds, so durations are multiplied by
// this and time differences divided by it.
constexpr int32_t MINUTE = 60'000; // ms

PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

void logLine(int32_t type, const std::string& name) {
    Ref<PropLogVO> line = make<PropLogVO>(type);
    line->name.push_back(name);
    sendNotification(Names::ADD_PROP_LOG, line);
}

/// What the player reads about an opened box: a toast for each thing, one after the other, a line in the chat and one
/// in the log.
struct BoxNews {
    explicit BoxNews(const PropsVO& box) { log->name.push_back(box.displayName()); }

    void one(const std::string& name) { add(name, name + "   ", name + ":1"); }
    void some(const std::string& name, int32_t count) {
        const std::string counted = name + "X" + toText(count);
        add(counted, counted + "    ", name + ":" + toText(count));
    }

    Ref<Queue> toasts = make<Queue>();
    std::string line;
    Ref<PropLogVO> log = make<PropLogVO>(PropLogVO::LOG_TYPE_0);

private:
    void add(const std::string& toast, const std::string& inLine, const std::string& inLog) {
        constexpr int pause = 300;
        // The first toast gets no delay and each later one gets 300, so a box with three things
        // queues 0, 300 and 300. The text is copied into the lambda because `toast` is only a
        // reference, which may be gone when the queue runs.
        toasts->push(make<DelayOper>(toasts->arr().empty() ? 0 : pause, [toast = text("open_box") + toast] {
            sendNotification(Names::SHOW_BOX_TIP_VIEW, toast);
        }));
        line += inLine;
        log->name.push_back(inLog);
    }
};

} // namespace

// --- Boxes -------------------------------------------------------------------------------------------------------

void WarehouseProxy::openBox(const Ref<PropsVO>& box, const Callback& callback) {
    Ref<OpenBox> request = make<OpenBox>();
    request->slot = box->slotIndex;
    showBusy();
    // The handler holds its own reference to the box, so the box can still be read after `takeOne`
    // has dropped it from `props`. A failed reply leaves the stack as it is and skips `callback`.
    askServer<OpenBoxRe>(request, guarded(this, [this, box, callback](OpenBoxRe& reply) {
                             closeBusy();
                             if (reply.sts != ProtocolConstants::SUCCESS)
                                 return toastCode(reply.sts, {"n_gift", "wh_limit", "p_l_lm", "noKeyTip"});
                             takeOne(box);
                             unpack(*box, reply);
                             callback();
                         }));
}

void WarehouseProxy::unpack(const PropsVO& box, const OpenBoxRe& reply) {
    BoxNews news(box);
    // Things and slots come in parallel lists: entry i of `wps` belongs to entry i of `wpSl`. The
    // shorter list sets the limit, so 3 weapons with 2 slots grant 2. A thing for which the grant
    // call returns null gets no news.
    for (int32_t i = 0; i < std::min(reply.wps.size(), reply.wpSl.size()); ++i)
        if (auto weapon = grantWeapon(reply.wps.at(i), reply.wpSl.at(i), false)) news.one(weapon->displayName());
    for (int32_t i = 0; i < std::min(reply.eps.size(), reply.epSl.size()); ++i)
        if (auto item = grantEquipment(reply.eps.at(i), reply.epSl.at(i), false)) news.one(item->displayName());
    for (int32_t i = 0; i < std::min(reply.djs.size(), reply.djSl.size()); ++i)
        if (auto item = grantCounted(reply.djs.at(i), reply.djSl.at(i), false))
            news.some(item->displayName(), reply.djs.at(i)->num);
    if (reply.vd > 0) {
        player().realMoney += reply.vd;
        news.some(text("rmb"), reply.vd);
    }
    if (reply.gb > 0) {
        player().gold += reply.gb;
        news.some(text("youxibi"), reply.gb);
    }
    sendNotification(Names::UPDATE_MONEY);
    showChatLine(text("open_box") + news.line);
    news.toasts->execuse();
    takeKeys(box);
    sendNotification(Names::ADD_PROP_LOG, news.log);
}

/// Takes the keys that the box costs, from several stacks if necessary.
void WarehouseProxy::takeKeys(const PropsVO& box) {
    // `openkey` holds the id of the key and the number needed; with any other length, no keys are
    // taken.
    if (box.openkey.size() != 2) return;
    const int32_t key = toInt32(box.openkey.at(0));
    int32_t count = toInt32(box.openkey.at(1));
    for (const Ref<PropsVO>& stack : props.getArray()) {
        if (stack->id != key || count <= 0) continue;
        // If 5 keys are needed and the stacks hold 3 and 4, the first gives 3 and is removed, and
        // the second gives 2 and keeps 2. If the stacks hold too few, they are used up and the
        // rest isn't reported.
        const int32_t taken = std::min(count, stack->remainNum);
        count -= taken;
        stack->remainNum -= taken;
        if (stack->remainNum <= 0) props.remove(toText(stack->slotIndex));
    }
}

void WarehouseProxy::takeOne(const Ref<PropsVO>& item) {
    if (--item->remainNum <= 0) props.remove(toText(item->slotIndex));
}

// --- Using -------------------------------------------------------------------------------------------------------

void WarehouseProxy::useDaoju(const Ref<PropsVO>& item, const Callback& callback) {
    if (item->type == CommodityTypeConstants::GIFT) return openBox(item, callback);
    Ref<UseDaoju> request = make<UseDaoju>();
    request->slot = item->slotIndex;
    askOnce<UseDaojuRe>(request, guarded(this, [this, item, callback](UseDaojuRe& reply) {
                            if (reply.sts != ProtocolConstants::SUCCESS)
                                return toastCode(reply.sts,
                                                 {"buff_exist", "buff_full", "no_the_props", "kc_pack_f", "kc_ws_f"});
                            takeOne(item);
                            item->isNew = false;
                            // Only the status of the reply is read; `used` works out the effect
                            // from the item's id, duration and effect type.
                            used(item);
                            logLine(PropLogVO::LOG_TYPE_5, item->displayName());
                            callback();
                        }));
}

void WarehouseProxy::used(const Ref<PropsVO>& item) {
    constexpr int32_t minutesADay = 1440;
    // The first duration entry, in minutes, decides how long a package stays open and how many
    // days a VIP card is said to give.
    const double minutes = toNumber(item->duration().get(0));
    if (item->id == PropIDConstants::KC) addSlots();
    // The distance from `KP_3` gives the package number: `KP_3` itself opens package 3, and the id
    // after it opens 4. The ids have to follow each other without gaps.
    if (item->id >= PropIDConstants::KP_3 && item->id <= PropIDConstants::KP_5)
        openPackage(item->id - PropIDConstants::KP_3 + 3, minutes);
    if (item->effectType > 0) startBuff(*item);

    if (!PropIDConstants::isVipCard(item->id)) {
        showToast("use_success");
        return showChatLine(text("use_success") + item->displayName());
    }
    // The new end of the membership is already known. If the time left is only what the card gives, the player is a new
    // member.
    const int32_t left = toInt32((player().vipTimeout() - QMGameEngine::getServerTime()) / MINUTE);
    showToast(left <= minutes ? "become_vip_tip" : "extend_vip_tip", toText(toInt32(minutes / minutesADay)));
    sendNotification(Names::RESET_NAME);
}

/// Starts the item's buff, in place of a running buff of the same kind.
void WarehouseProxy::startBuff(const PropsVO& item) {
    List<Ref<Buff>> running = List<Ref<Buff>>::of();
    for (const Ref<Buff>& buff : player().buffs.items()) {
        // A running buff stores only the id of its item, so its kind has to be looked up in the
        // configuration. A buff whose item isn't found there can't be compared and is kept.
        Ref<PropsVO> card = PropConfig::instance().props.getValue(toText(buff->dj));
        if (!card || card->effectType != item.effectType) running.push(buff);
    }
    Ref<Buff> buff = make<Buff>();
    buff->dj = item.id;
    // The end is an absolute server time: a duration of 60 minutes adds 60 * 60'000 = 3'600'000
    // ms.
    buff->et = QMGameEngine::getServerTime() + toNumber(item.duration().get(0)) * MINUTE;
    running.push(buff);
    player().buffs = running;
    sendNotification(Names::REFRESH_BUFF);
}

void WarehouseProxy::addSlots() {
    constexpr int32_t more = 4;
    weaponSize += more;
    propSize += more;
    materiaSize += more;
}

/// Unlocks a weapon package for `minutes`, or permanently if `minutes` is below 0. The third package is always unlocked
/// permanently, as the card that unlocks the package promises.
void WarehouseProxy::openPackage(int32_t number, double minutes) {
    Ref<PackageVO> package = packages.getValue(toText(number));
    if (!package) return;
    // An `endTime` of -1 stands for no end. Otherwise the time counts from now, so 1440 minutes
    // end one day after the current server time.
    const bool forEver = number == 3 || minutes < 0;
    package->isOpen = true;
    package->endTime = forEver ? -1 : QMGameEngine::getServerTime() + minutes * MINUTE;
}

void WarehouseProxy::kcWarehouseOrPack(const Callback& callback, int32_t type) {
    Ref<AddInvPackSlot> request = make<AddInvPackSlot>();
    request->tp = type;
    askServer<AddInvPackSlotRe>(
        request, guarded(this, [this, type, callback](AddInvPackSlotRe& reply) {
            closeBusy();
            if (reply.sts != ProtocolConstants::SUCCESS)
                return announceCode(reply.sts, {"no_money", "no_money", "kc_pack_f", "kc_ws_f2", "data_er"});
            // Type 0 stands for more slots, and another type is a package number: type 4 gives
            // `KP_3` + 1, the reverse of the sum in `used`. The card only supplies duration and
            // price; none is taken from `props`.
            const int32_t card = type == 0 ? PropIDConstants::KC : PropIDConstants::KP_3 + type - 3;
            Ref<CommodityVO> goods = PropConfig::instance().getCommodity(card);
            if (type == 0) addSlots();
            else openPackage(type, goods ? toNumber(goods->originalDuration().get(0)) : 0);
            if (goods) {
                // Price index 0 goes with the first duration entry, the one that was used to open
                // the package.
                goods->priceIndex = 0;
                storeProxy()->deductMoney(goods, true);
            }
            callback();
        }));
}

// --- Repairing ---------------------------------------------------------------------------------------------------

/// Repairs a weapon, and returns the cost in whole coins.
double WarehouseProxy::repair(const Ref<WeaponVO>& weapon) {
    // The price depends on the durability lost, so it has to be worked out before the weapon is
    // restored, or it would be 0. A weapon at 70 of 100 with a rate of 0.5 costs 30 * 0.5 = 15.
    const int32_t cost = toInt32((weapon->durability - weapon->currDurable) * PropConfig::instance().FIX_COINS);
    weapon->currDurable = weapon->durability;
    weapon->isNew = false;
    return cost;
}

void WarehouseProxy::fixWeapon(const Ref<WeaponVO>& weapon, const Callback& callback) {
    Ref<FixWeapon> request = make<FixWeapon>();
    request->slot = weapon->slotIndex;
    askServer<FixWeaponRe>(request, guarded(this, [this, weapon, callback](FixWeaponRe& reply) {
                               if (reply.sts == ProtocolConstants::SUCCESS) {
                                   // `repair` restores the weapon as well as telling the cost, so
                                   // it may run only once here; a second call would return 0.
                                   player().gold -= repair(weapon);
                                   callback();
                                   announce(text("fix_success"));
                               }
                               announceCode(reply.sts, {"unlaw_opr", "not_t_w", "no_need_fix_tip", "youxibi_shortage"});
                               closeBusy();
                           }));
}

void WarehouseProxy::fixAll(const Callback& callback) {
    askServer<FxWpBhRe>(servletOf<FxWpBhRe>(), {}, guarded(this, [this, callback](FxWpBhRe& reply) {
                            if (reply.sts == 0) {
                                // The reply names the repaired slots, and the cost is worked out
                                // here, in whole coins per weapon. Slots without a known weapon
                                // are skipped.
                                for (int32_t slot : reply.slots.items())
                                    if (Ref<WeaponVO> weapon = weapons.getValue(toText(slot)))
                                        player().gold -= repair(weapon);
                                callback();
                                announce(text("fix_success"));
                            }
                            toastCode(reply.sts, {"no_need_fix_tip1", "youxibi_shortage"});
                            closeBusy();
                        }));
}

// --- Destroying --------------------------------------------------------------------------------------------------

void WarehouseProxy::destroy(const Ref<CommodityVO>& item) {
    // The kind of the item decides where it is removed: weapons and props have their own areas,
    // materials are split off from the props, and the rest counts as equipment.
    const std::string slot = toText(item->slotIndex);
    if (Ref<WeaponVO> weapon = item.as<WeaponVO>()) {
        // Otherwise the package would go on holding a weapon that the warehouse no longer has.
        if (weapon->packIndex > 0) takeOut(weapon);
        weapons.remove(slot);
    } else if (item.as<PropsVO>()) {
        (CommodityVO::isMaterial(item->type) ? materials : props).remove(slot);
    } else {
        equipments.remove(slot);
    }
    logLine(PropLogVO::LOG_TYPE_1, item->displayName() + ":1");
}

void WarehouseProxy::destroyProp(const Ref<CommodityVO>& item, const Callback& callback) {
    Ref<DestroyCd> request = make<DestroyCd>();
    request->slot = item->slotIndex;
    request->id = item->id;
    askServer<DestroyCdRe>(request, guarded(this, [this, item, callback](DestroyCdRe& reply) {
                               if (reply.sts == ProtocolConstants::SUCCESS) {
                                   destroy(item);
                                   callback();
                                   announce(text("cuihui_success") + item->displayName());
                               }
                               announceCode(reply.sts, {"unlaw_opr", "not_t_p", "no_need_cuihui_tip"});
                               closeBusy();
                           }));
}

void WarehouseProxy::destroyAll(const Callback& callback) {
    showBusy();
    // The reply serves only as a signal that the server is done; `isExpired` decides here which
    // items go.
    askServer<DelExPsR>(servletOf<DelExPsR>(), {}, guarded(this, [this, callback](DelExPsR&) {
                            // Generic because the areas hold different item types. An expired
                            // weapon also leaves its package, since `destroy` takes care of that.
                            const auto destroyExpired = [this](const auto& area) {
                                for (const auto& item : area.getArray())
                                    if (item->isExpired()) destroy(item);
                            };
                            destroyExpired(equipments);
                            destroyExpired(props);
                            destroyExpired(weapons);
                            destroyExpired(materials);
                            callback();
                            announce(lang("deleteAllTimeoutTip"));
                            closeBusy();
                        }));
}

// --- Cards and gifts of the platform -----------------------------------------------------------------------------

namespace {
// Sends a request and gives the reply to the caller whatever its status, so the callback has to
// check for failure. `Reply` is deduced from the callback's parameter. The busy state ends after
// the callback has run.
template <class Reply, class Request>
void askAndHandOver(const Ref<Request>& request, const Function<void(Reply&)>& callback) {
    askServer<Reply>(request, [callback](Reply& reply) {
        callback(reply);
        closeBusy();
    });
    showBusy();
}
} // namespace

void WarehouseProxy::changeName(const std::string& name, int32_t slot, const Function<void(ChNaRe&)>& callback) {
    Ref<ChNa> request = make<ChNa>();
    request->nickName = name;
    request->slot = slot;
    // Neither the player's name nor the item in `slot` is changed here; both are left to the
    // callback.
    askAndHandOver(request, callback);
}

void WarehouseProxy::changeTeamName(const std::string& name, int32_t slot, const Function<void(ChBTNaRe&)>& callback) {
    Ref<ChBTNa> request = make<ChBTNa>();
    request->on = player().teamName;
    request->name = name;
    request->slot = slot;
    askAndHandOver(request, callback);
}

void WarehouseProxy::getAmberAward(int32_t type, const Function<void(VRevRe&)>& callback) {
    Ref<VRev> request = make<VRev>();
    request->gainType = type;
    askAndHandOver(request, callback);
}

} // namespace qm
