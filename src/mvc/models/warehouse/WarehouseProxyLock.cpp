/*
 * Decides whether a warehouse operation may run, from the lock state in `warehouseLock` and the
 * flag `unlocked`. The state has to be requested from the server first; until it arrives,
 * checkWarehouseLock runs nothing and only asks again. Setting, changing, deleting and entering
 * the password all go through askLock, and their handlers update the same two fields on success.
 */
#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Warehouse.h"

// The lock. The server judges every password and answer; nothing of what was typed stays here.
namespace qm {

void WarehouseProxy::requestWorehousePasswors() {
    unlocked = false; // each login has to unlock it again
    warehouseLock = nullptr;
    askServer<InvL>(servletOf<RequestPassword>(), {},
                    guarded(this, [this](InvL& reply) { warehouseLock = Ref(&reply); }));
}

void WarehouseProxy::checkWarehouseLock(const FunctionObject& operation) {
    if (!warehouseLock) return requestWorehousePasswors(); // the player can try again after the answer
    switch (warehouseLock->s) {
    // The operation is dropped here. At `STATUS_OPEN` it goes along with the notification unless
    // the warehouse is unlocked, and with another status, such as `STATUS_DELETE`, it runs at
    // once.
    case InvL::STATUS_FIRST: return sendNotification(Names::SHOW_WAREHOUSELOCK_VIEW);
    case InvL::STATUS_OPEN:
        if (unlocked) break;
        return sendNotification(Names::SHOW_WAREHOUSELOCK_VIEW, operation);
    default: break;
    }
    operation.execuse();
}

void WarehouseProxy::askLock(int32_t operation, const std::string& password, const std::string& answers,
                             const Function<void(CInvLRe&)>& onReply) {
    Ref<CInvL> request = make<CInvL>();
    request->t = operation;
    request->p.text = password;
    request->a.text = answers;
    showBusy();
    askServer<CInvLRe>(request, guarded(this, [this, onReply](CInvLRe& reply) {
                           closeBusy();
                           if (warehouseLock) warehouseLock->t = reply.t;
                           onReply(reply);
                       }));
}

void WarehouseProxy::refuseLock(CInvLRe& reply, std::string_view key) {
    // Stored before the notification, so that a receiver already finds the reply to this attempt.
    warehouseLockCount = Ref(&reply);
    sendNotification(Names::SHOW_COUNT_VIEW);
    showAlert(key);
}

void WarehouseProxy::setWorehousePassword(const Value& body, const Callback& callback) {
    const std::string q1 = body["q1"].toText(), a1 = body["a1"].toText();
    const std::string q2 = body["q2"].toText(), a2 = body["a2"].toText();
    // An answer such as `a#b` would turn the four parts of `q1#a1#q2#a2` into five and shift those
    // behind it.
    if ((a1 + a2).find('#') != std::string::npos) return showAlert("answerSign"); // '#' separates the stored texts
    askLock(CInvL::TYPE_SET_PASSWORD_AND_AWSWER, body["psd"].toText(), q1 + "#" + a1 + "#" + q2 + "#" + a2,
            guarded(this, [this, q1, q2, callback](CInvLRe& reply) {
                if (!reply.f) return;
                // The password may be accepted before any lock state has arrived.
                if (!warehouseLock) warehouseLock = make<InvL>();
                warehouseLock->s = InvL::STATUS_OPEN;
                // Keeps the layout of four parts but leaves the answers blank: the questions `pet`
                // and `town` give `pet##town#`.
                warehouseLock->a.text = q1 + "##" + q2 + "#";
                unlocked = false;
                sendNotification(Names::SHOW_WAREHOUSEDEBLOC_VIEW);
                callback();
            }));
}

void WarehouseProxy::unlockWarehouse(const std::string& password) {
    askLock(CInvL::TYPE_UNLOCK, password, "", guarded(this, [this](CInvLRe& reply) {
                if (!reply.f) return showAlert("passwordError");
                // Set before the notification, so that a receiver's next check already passes.
                unlocked = true;
                sendNotification(Names::WAREHOUSELOCK_UNLOCKED);
            }));
}

void WarehouseProxy::changepassword(const std::string& oldPassword, const std::string& password) {
    // The old password travels in the place of the answers: `a` carries it, and `p` carries the
    // new one.
    askLock(CInvL::TYPE_CHANGE_PASSWORD, password, oldPassword, guarded(this, [this](CInvLRe& reply) {
                if (!reply.f) return refuseLock(reply, "oldpasswordError");
                unlocked = true; // the old password was right
                sendNotification(Names::SHOW_PASSWORDCHANGE_VIEW);
                showAlert("passwordchangeOver");
            }));
}

void WarehouseProxy::deletepassword(const std::string& password, const std::string& answer1,
                                    const std::string& answer2) {
    askLock(CInvL::TYPE_DELETE_PASSWORD, password, answer1 + "#" + answer2, guarded(this, [this](CInvLRe& reply) {
                if (!reply.f) return refuseLock(reply, "allError");
                // With this status, checkWarehouseLock lets operations through without asking for
                // a password.
                if (warehouseLock) warehouseLock->s = InvL::STATUS_DELETE;
                showToast("deleteright");
                sendNotification(Names::SHOW_INPUTPASSWORD_VIEW);
                unlocked = false;
            }));
}

} // namespace qm
