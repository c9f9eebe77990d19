/*
 * Sends the requests of the activity popup and turns the replies into toasts, notifications and
 * callbacks. Attendance is kept in `_atn`, which each reply to `getDailyData` replaces; a
 * successful `dailyPat` asks for it again. The warehouse's card count is adjusted locally when
 * signing in for a missed day uses up a card.
 */
#include "mvc/models/activity/ActivityProxy.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Activity.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// --- Signing in --------------------------------------------------------------------------------------------------

void ActivityProxy::getDailyData() {
    askServer<Atn>("AtnStatus", {}, guarded(this, [this](Atn& record) {
                       // Keeps a counted reference to the reply itself, so the record outlives
                       // this callback.
                       _atn = Ref(&record);
                       closeBusy();
                       sendNotification(Names::SHOW_DAILY_DATA, _atn);
                   }));
    showBusy();
}

void ActivityProxy::getDailyRwd(int32_t tp, int32_t d, const Function<void(int32_t, int32_t)>& callback,
                                const Function<void()>& fullCallBack) {
    // The values of `reply.res`: 0, 1 and 2. Any other value just closes the busy indicator.
    enum { taken, refused, full };
    showBusy();
    Ref<AtnGft> request = make<AtnGft>();
    request->tp = tp;
    request->d = d;
    askServer<AtnGftRe>(request, [tp, d, callback, fullCallBack](AtnGftRe& reply) {
        closeBusy();
        if (reply.res == refused) showToast("daily_rwd_fail");
        if (reply.res == full) fullCallBack();
        if (reply.res != taken) return;
        showToast("daily_rwd_success");
        callback(tp, d);
    });
}

void ActivityProxy::dailyPat(int32_t pd) {
    showBusy();
    Ref<AtnPat> request = make<AtnPat>();
    request->pd = pd;
    askServer<AtnPatRe>(request, guarded(this, [this](AtnPatRe& reply) {
                            closeBusy();
                            if (reply.res != 0) return showToast("daily_pat_fail");
                            showToast("daily_pat_success");
                            // Must come before `getDailyData`, whose reply replaces `_atn`: the
                            // decision depends on `fc` as it was before this sign-in. Without a
                            // record, no card is taken.
                            if (_atn && _atn->fc <= 0) takeMakeUpCard();
                            getDailyData();
                        }));
}

/// Uses up a card that signs in for a missed day. Takes it from the smallest stack in the warehouse.
void ActivityProxy::takeMakeUpCard() {
    // A reference, because the removal below has to change the warehouse's own map.
    HashMap<Ref<PropsVO>>& props = warehouseProxy()->props;
    Ref<PropsVO> smallest;
    for (const Ref<PropsVO>& stack : props.getArray())
        if (stack->id == PropIDConstants::PAT_CARD && (!smallest || stack->remainNum < smallest->remainNum))
            smallest = stack;
    if (!smallest || smallest->remainNum <= 0) return;
    // Stacks are keyed by their slot as text. With stacks of 3 and 1 cards, the one with 1 drops
    // to 0 and its slot is removed; a lone stack of 3 stays with 2.
    if (--smallest->remainNum == 0) props.remove(toText(smallest->slotIndex));
    sendNotification(Names::REFRESH_WAREHOUSE);
}

// --- Gift codes, top payers, the shortcut ------------------------------------------------------------------------

void ActivityProxy::exchangeGift(const std::string& code, const Function<void(ExGtRe&)>& callback) {
    Ref<ExGt> request = make<ExGt>();
    request->c = code;
    // A second click with the same code is dropped while the first waits for its reply; a
    // different code is sent afterwards.
    askOnce<ExGtRe>(request, guarded(this, [callback](ExGtRe& reply) {
                        // Stays null on a refusal, so that no tip is shown; the callback runs in
                        // either case.
                        Ref<CommodityVO> goods =
                            reply.rlt == 0 ? PropConfig::instance().getCommodity(reply.id) : Ref<CommodityVO>();
                        if (goods) sendNotification(Names::SHOW_TIP_VIEW, text("open_box") + goods->displayName());
                        callback(reply);
                    }));
}

void ActivityProxy::getChargeRankInfo() {
    askServer<TpP>(servletOf<TpP>(), {},
                   guarded(this, [](TpP& reply) { sendNotification(Names::SHOW_CHARGE_RANK, toBody(reply.pys)); }));
}

void ActivityProxy::saveShortcut() {
    // No reply is awaited: the flag is set at once.
    ZNetManager::instance().notifyServer("Collect");
    QMGameEngine::s().chaPlayer->shortcutFlag = 1;
}

} // namespace qm
