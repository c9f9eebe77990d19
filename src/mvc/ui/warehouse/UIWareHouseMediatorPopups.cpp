/*
 * Shows and hides the lock, log and rename popups, and passes the server's answers about the lock
 * on to its popup. The lock popup is kept in the `UIManager` when it is closed and used again, so
 * an answer may find it hidden, or not yet made. The log entries are collected here whether or not
 * their popup is open.
 */
#include "config/PropLogVO.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/warehouse/lock/ChangeNameView.h"
#include "mvc/ui/warehouse/lock/Deblocking.h"
#include "mvc/ui/warehouse/lock/PropLogView.h"
#include "mvc/ui/warehouse/lock/WarehouseLockMediator.h"
#include "mvc/ui/warehouse/lock/WareHouseLockView.h"
#include "mvc/ui/warehouse/UIWareHouseMediator.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "zgamenet/logicServerData/Warehouse.h"

// The lock, the log of goods and the rename cards.
namespace qm {

// --- The lock ----------------------------------------------------------------------------------------------------

void UIWareHouseMediator::showLock(const Value& action) {
    WarehouseProxy& model = *warehouseProxy();
    // Until the lock's state is known, only requests it: the player has to try again.
    if (!model.warehouseLock) return model.requestWorehousePasswors();
    // A reference to the field itself, so the assignment below stores the new popup where the
    // other methods look for it.
    Ref<WareHouseLockView>& popup = uiManager().warehouseLockView;
    if (popup) popup->setLockInfo(model.warehouseLock, FunctionObject(action));
    else popup = make<WareHouseLockView>(model.warehouseLock, FunctionObject(action));
    LogicMediatorManager::instance().createMediator<WarehouseLockMediator>(WarehouseLockMediator::NAME);
    uiManager().addPopup(popup);
}

void UIWareHouseMediator::disposeLock(const Value&) {
    LogicMediatorManager::instance().removeMediator(WarehouseLockMediator::NAME);
    // The popup is removed through a copy of the reference. The field keeps it, and the next
    // `showLock` only gives it the current lock and action.
    if (const Ref<WareHouseLockView> popup = uiManager().warehouseLockView) uiManager().removePopup(popup);
}

/// Shows the lock's new state, after the server has accepted a lock or its removal.
void UIWareHouseMediator::showState(const Value&) {
    const Ref<WareHouseLockView> popup = uiManager().warehouseLockView;
    const Ref<InvL> lock = warehouseProxy()->warehouseLock;
    // An answer can arrive when the popup was never opened; then there is nothing to update.
    if (!popup || !lock) return;
    popup->wipe();
    popup->num = lock->s;
    popup->judje();
}

// Closes no view, whatever the notification is called: it only sets the flag in the model.
void UIWareHouseMediator::unlock(const Value&) { warehouseProxy()->unlocked = true; }

/// Called when the server has accepted the password. Runs the action that waits for it, unless the popup was closed.
void UIWareHouseMediator::unlocked(const Value&) {
    const Ref<WareHouseLockView> popup = uiManager().warehouseLockView;
    if (!popup) return;
    popup->wipe();
    // A closed popup is still stored but has no parent. That is how an abandoned action is told
    // from a waiting one; the input is wiped in both cases.
    if (popup->parent()) popup->deblocking->accepted();
}

void UIWareHouseMediator::showPasswordChange(const Value&) {
    const Ref<WareHouseLockView> popup = uiManager().warehouseLockView;
    const Ref<InvL> lock = warehouseProxy()->warehouseLock;
    if (!popup || !lock) return;
    popup->setCounts(lock->t);
    popup->showChange();
}

void UIWareHouseMediator::showCount(const Value&) {
    const Ref<WareHouseLockView> popup = uiManager().warehouseLockView;
    // Takes the count from `warehouseLockCount`, not from the lock as `showPasswordChange` does,
    // so it has to be set before the notification is sent.
    if (popup) popup->setCounts(warehouseProxy()->warehouseLockCount->t);
}

// --- Names -------------------------------------------------------------------------------------------------------

void UIWareHouseMediator::showChangeName(const Value& card) {
    const Ref<PropsVO> props = card.as<PropsVO>();
    // Lets one rename popup exist at a time, and ignores a body that isn't a prop.
    if (_changeName || !props) return;
    // The slot and id identify the card that pays. `WarehouseMediator::changeName` gets them back
    // together with the new name.
    _changeName = make<ChangeNameView>(props->slotIndex, props->id);
    uiManager().addPopup(_changeName);
}

// Serves two notifications, so the end of a rename also closes the lock and the log.
void UIWareHouseMediator::disposePopups(const Value&) {
    disposeLock({});
    uiManager().closePopup(_changeName);
    disposeLog({});
}

// --- The log -----------------------------------------------------------------------------------------------------

void UIWareHouseMediator::addLog(const Value& entry) {
    const Ref<PropLogVO> line = entry.as<PropLogVO>();
    if (!line) return;
    // Drops the oldest entry first: with 100 entries stored, the next one makes it 99 and then 100
    // again.
    if (_log.size() == MAX_LOG) _log.erase(_log.begin());
    _log.push_back(line);
}

void UIWareHouseMediator::showLog(const Value&) {
    if (!_propLog) _propLog = make<PropLogView>();
    // Hands over a new list on each call. `addLog` doesn't touch an open popup, so later entries
    // appear with the next call.
    _propLog->setUserData(Value::list({_log.begin(), _log.end()}));
    uiManager().addPopup(_propLog);
}

void UIWareHouseMediator::disposeLog(const Value&) { uiManager().closePopup(_propLog); }

} // namespace qm
