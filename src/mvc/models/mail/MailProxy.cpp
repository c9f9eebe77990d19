/*
 * Carries the player's mail and binding actions to the server. Reading and deleting are messages
 * without an awaited reply, while the mail list, attachments, binding and reward go to servlets
 * through `ask` and end in a callback. To bind, `bonding` asks the web page, which answers by
 * calling `RequestAS` with an id. Successful replies then move `isBindChirp` in the hub's record.
 */
#include "mvc/models/mail/MailProxy.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PlayerVO.h"
#include "util/JavaScriptManager.h"
#include "zgamenet/logicServerData/Chirp.h"
#include "zgamenet/logicServerData/Mail.h"

namespace qm {

// The servlet is found from the type `Request` and not from the value, so a request without
// content can be passed as `{}`.
template <class Request, class Reply>
static void ask(const Value& request, const Function<void(Reply&)>& onReply) {
    askServlet<Reply>(servletOf<Request>(), request, onReply);
}

// --- Mail --------------------------------------------------------------------------------------------------------

void MailProxy::getAllMail(const Function<void(const List<Ref<Em>>&)>& callback) {
    ask<RecEm, RecEmRe>({}, guarded(this, [this, callback](RecEmRe& reply) {
                            hasNews = false; // the player now sees all mail
                            callback(reply.em);
                        }));
}

// No reply is awaited, here or in `deleteMail`, so the caller does not learn whether it worked.
void MailProxy::readMail(int32_t id) {
    Ref<ReE> request = make<ReE>();
    request->eid = id;
    tellServer(request);
}

void MailProxy::deleteMail(int32_t id) {
    Ref<DelE> request = make<DelE>();
    request->eid = id;
    tellServer(request);
}

void MailProxy::receiveAttach(int32_t id, int32_t index, const Function<void(const List<int32_t>&)>& callback) {
    showBusy();
    Ref<RecAtt> request = make<RecAtt>();
    request->eid = id;
    request->aindex = index;
    ask<RecAtt, RecAttRe>(request, [callback](RecAttRe& reply) {
        // Without a list of result codes the callback does not run, so callers must not count on
        // it. The busy sign is closed either way.
        if (!reply.state.none()) callback(reply.state);
        closeBusy();
    });
}

// --- Binding -----------------------------------------------------------------------------------------------------

namespace {
constexpr int32_t REFUSED = -1;
// A successful binding sets `isBindChirp` to 1 and a received reward sets it to 2. A refusal
// leaves it unchanged.
constexpr int32_t BOUND = 1, REWARDED = 2;
} // namespace

void MailProxy::bonding() {
    if (!PageBridge::available()) return;
    // The callback must exist before the page is asked, because the page answers through it.
    PageBridge::addCallback("RequestAS", guarded(this, [this](const Value& id) {
                                RequestAS(id.toText());
                                return Value();
                            }));
    JavaScriptManager::call("requestjs");
}

void MailProxy::RequestAS(const std::string& id) {
    showBusy();
    Ref<Chirpbon> request = make<Chirpbon>();
    request->openid = id;
    ask<Chirpbon, ChirpbonRe>(request, guarded(this, [](ChirpbonRe& reply) {
                                  closeBusy();
                                  if (reply.state == REFUSED)
                                      return sendNotification(Names::SHOW_ALERT_VIEW, "已经绑定过");
                                  sendNotification(Names::SHOW_MISSION_COMPLETED);
                                  // Set before `CHIRP_IS_BONDING` goes out, so that its receivers
                                  // find the new step in the record.
                                  QMGameEngine::s().chaPlayer->isBindChirp = BOUND;
                                  sendNotification(Names::CHIRP_IS_BONDING);
                              }));
}

void MailProxy::receive() {
    showBusy();
    ask<ChirpRw, ChirpRwRe>({}, guarded(this, [](ChirpRwRe& reply) {
                                closeBusy();
                                const bool received = reply.state != REFUSED;
                                if (received) QMGameEngine::s().chaPlayer->isBindChirp = REWARDED;
                                // The panel closes after a refusal too; only a received reward is
                                // followed by the completion notice.
                                sendNotification(Names::CHIRP_BONDING_PANEL_DISPOSE);
                                if (received) sendNotification(Names::SHOW_MISSION_COMPLETED);
                            }));
}

} // namespace qm
