/*
 * Fetches the player's ladder standing and rankings, upgrades ladder weapons and checks what may
 * be bought and when. Most methods send one request and hand the reply to the caller's callback,
 * some after copying parts of it into the player's record. That record is the shared state: the
 * season stored by takeStanding is the one KingWindow later uses to find the sale dates. Refusals
 * are mostly reported to the player here, so those callbacks run only on success.
 */
#include "mvc/models/ladder/LadderProxy.h"

#include "config/LanManager.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/KingWindow.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/services/Calendar.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Ladder.h"

// The player's standing, the rankings, the ladder's weapons, and the ladder's opening times.
namespace qm {

// --- Standing ----------------------------------------------------------------------------------------------------

/// Asks a servlet, without a body unless `request` is given.
template <class Reply>
static void ask(const std::string& servlet, const LadderProxy::Callback<Reply>& callback, const Value& request = {}) {
    // The callback gets a reference and not the bare reply, so it can keep the reply for later, as
    // getLadderChannelInfo does while it changes servers.
    askServer<Reply>(servlet, request, [callback](Reply& reply) { callback(Ref<Reply>(&reply)); });
}

static PlayerVO& own() { return *QMGameEngine::s().chaPlayer; }

static void takeStanding(const GlCInfRe& reply) {
    own().ladderPoint = reply.p;
    own().ladderTop = reply.pt;
    own().ladderSeason = reply.sid;
}

// The standing is stored first, then the server is changed. The callback runs only after that
// change has succeeded; on failure the player gets a refusal, but the new standing remains.
void LadderProxy::getLadderChannelInfo(const Callback<GlCInfRe>& callback) {
    ask<GlCInfRe>("EnterLadderGameZone", [callback](const Ref<GlCInfRe>& reply) {
        takeStanding(*reply);
        ZNetManager::instance().enterLadderGameZone([callback, reply] { callback(reply); }, [] { refuse("j_l_fail"); });
    });
}
void LadderProxy::getLadderInfoButNotEnter(const Callback<GlCInfRe>&) {
    // The same servlet as above, but without the change of server, so the player stays where he
    // is.
    ask<GlCInfRe>("EnterLadderGameZone", [](const Ref<GlCInfRe>& reply) { takeStanding(*reply); });
}

void LadderProxy::getPersonalMatchInfo(const Callback<GlMInfRe>& callback) {
    ask<GlMInfRe>("GetLadderRctBattlesInfo", [callback](const Ref<GlMInfRe>& reply) {
        // This reply updates points and top only; the season keeps the value from the last
        // takeStanding.
        own().ladderPoint = reply->p;
        own().ladderTop = reply->pt;
        ZNetManager::s().ServerMsgStackInfo = "GlMInfRe.callback";
        callback(reply);
    });
}
void LadderProxy::getPlayerLadderInfo(const Callback<GlInfRe>& callback) { ask("GetLadderInfo", callback); }
void LadderProxy::getPlayerLadderCurveInfo(const Callback<VDInfRe>& callback) { ask("GetLadderScoreInfo", callback); }

void LadderProxy::getTops(int32_t num, const Callback<GldTRe>& callback) {
    const auto request = make<GlTs>();
    request->n = num;
    // One request at a time: screens ask for rankings of different lengths, and a reply doesn't tell which request it
    // answers.
    askOnce<GldTRe>(request, [callback](GldTRe& reply) { callback(Ref<GldTRe>(&reply)); });
}

void LadderProxy::getLadderSeasonRanking(int32_t ladderSeason, const Callback<GSnRkR>& callback) {
    const auto request = make<GSnRk>();
    request->sn = ladderSeason;
    ask<GSnRkR>(
        servletOf<GSnRk>(),
        [callback](const Ref<GSnRkR>& reply) {
            // The busy sign is closed here but not opened by this method, so a caller that wants
            // one shows it before asking.
            closeBusy();
            callback(reply);
        },
        request);
}

// --- Weapons -----------------------------------------------------------------------------------------------------

/// Puts the upgraded weapon into the old weapon's slot, and into its package.
static Ref<WeaponVO> exchange(WarehouseProxy& warehouse, const WeaponVO& old, const WeaponVO& next,
                              const GlUpWRe& reply) {
    // Describes the new weapon in the form of a server record, so that getData can build it like
    // any other. The durability comes from the next level, not from the old weapon.
    const auto info = make<WeaponInfo>();
    info->id = next.id;
    info->njd = toInt32(next.durability);
    info->st = reply.st;
    info->et = -1;
    const Ref<WeaponVO> upgraded = WeaponVO::getData(info);
    // Nothing has been changed yet at this point. The caller takes null as a reason not to pay and
    // not to call back.
    if (!upgraded) return {};
    upgraded->slotIndex = old.slotIndex;
    // The slot is the key, so the upgraded weapon takes the place of the old one.
    warehouse.weapons.push(toText(upgraded->slotIndex), upgraded);
    if (reply.pi != -1) {
        // The reply counts packages from 0 and the warehouse from 1: pi 0 leads to package "1". A
        // pi of -1 means that the weapon is in no package.
        upgraded->packIndex = reply.pi + 1;
        const Ref<PackageVO> package = warehouse.packages.getValue(toText(upgraded->packIndex));
        if (package && upgraded->weaponType() >= WeaponTypeConstants::PRIMARY &&
            upgraded->weaponType() <= WeaponTypeConstants::BOMB)
            package->valueOfServer(upgraded);
    }
    return upgraded;
}

void LadderProxy::upgradeWeapon(const Ref<WeaponVO>& w, const Ref<WeaponVO>& n, const Callback<WeaponVO>& callback) {
    const auto request = make<GlUpW>();
    request->slot = w->slotIndex;
    // Worked out from the old weapon before the request, and paid only when the upgrade has
    // succeeded.
    const Price price = Price::ofUpgrade(*w);
    askServer<GlUpWRe>(request, [w, n, price, callback, warehouse = warehouseProxy()](GlUpWRe& reply) {
        // The position in the list is the server's result code, so the order must not change. Code
        // 0 is success and only fills its place; code 3 announces the weapon's name with the text
        // for the highest level.
        const std::string refusals[] = {"",
                                        text("no_money"),
                                        text("info_er"),
                                        n->displayName() + text("ladder_weaponuprade_max"),
                                        n->displayName() + text("ladder_weaponuprade_nolevel1"),
                                        text("ladder_weaponuprade_notking"),
                                        text("ladder_weaponuprade_timeout")};
        // Codes 1 to 6 have a text. A negative code or one from 7 up announces nothing and only
        // closes the busy sign.
        if (reply.rlt > 0 && reply.rlt < std::ssize(refusals)) {
            announce(refusals[reply.rlt]);
        } else if (reply.rlt == 0) {
            if (const Ref<WeaponVO> upgraded = exchange(*warehouse, *w, *n, reply)) {
                // Paid before the notification, so that screens updating on it read the balance
                // after the purchase.
                price.pay();
                sendNotification(Names::UPDATE_MONEY);
                announce(text("ladder_weaponuprade_suc"));
                callback(upgraded);
            }
        }
        closeBusy();
    });
}

void LadderProxy::isSeasonKing(const Callback<IsSnKngR>& callback) {
    ask<IsSnKngR>(servletOf<IsSnKngR>(), [callback](const Ref<IsSnKngR>& reply) {
        closeBusy();
        // Only a king reaches the callback; everyone else gets the alert, and the caller hears
        // nothing.
        if (reply->isk) callback(reply);
        else showAlert("noKingInLastSeason");
    });
    showBusy();
}

// The weapon is held until the answer comes, because both refusals take their wording from it: one
// its season, the other its name.
void LadderProxy::canKingWeaponBuy(const Ref<WeaponVO>& weapon, const Function<void()>& callback) {
    constexpr int32_t may = 0, wrongSeason = 1;
    const auto request = make<IsKgWpByQ>();
    request->wid = weapon->id;
    askServer<IsKgWpByQR>(request, [weapon, callback](IsKgWpByQR& reply) {
        closeBusy();
        if (reply.st == may) callback();
        else if (reply.st == wrongSeason) showAlert("noKingInSeason", toText(weapon->getKingSeason()));
        else showAlert("noKingQualify", weapon->displayName());
    });
    showBusy();
}

// --- Opening times -----------------------------------------------------------------------------------------------

bool LadderProxy::isLadderOpenTime() const {
    constexpr int32_t first = 1, last = 15; // hours, UTC
    const int32_t hour = Calendar::utc(QMGameEngine::getServerTime()).hour;
    // Both limits are included and minutes don't count, so the ladder is open from 01:00 to 15:59
    // UTC and closed from 16:00.
    return hour >= first && hour <= last;
}

// An announced sale doesn't count as open. The answer depends on the season in the player's
// record, so the standing has to be fetched first.
bool LadderProxy::isOpenKingWeaponBuy() const { return KingWindow::now().state == KingWindow::OPEN; }

} // namespace qm
