/*
 * Switches between five pages of one popup according to the lock's state and the tab that is
 * clicked. Opening it goes through `setLockInfo`, which hands the lock and the attempts left to
 * the pages and lets `judje` pick one. Setting a lock runs from the password page to the question
 * page by events, and the password is copied across between them. Every switch ends in `showPage`,
 * which keeps pages, tabs, title and keyboard focus in step.
 */
#include "mvc/ui/warehouse/lock/WareHouseLockView.h"

#include "config/LanManager.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/warehouse/lock/Deblocking.h"
#include "mvc/ui/warehouse/lock/DeletePassword.h"
#include "mvc/ui/warehouse/lock/InputPassword.h"
#include "mvc/ui/warehouse/lock/lockInput.h"
#include "mvc/ui/warehouse/lock/PasswordChange.h"
#include "mvc/ui/warehouse/lock/SetPassword.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/ComplexButton.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm {

RECORD_TABLE(WareHouseLockView)

void WareHouseLockView::built() {
    BaseObject::built();
    name = "lock"; // so that UI test scripts find its buttons, not those of the screen below
    btnSet->setLabel(lang("keyTitleSetPassword"));
    btnSet->clickHandler = bind(this, &WareHouseLockView::showEntry);
    btnChange->setLabel(lang("changePassword"));
    btnChange->clickHandler = guarded(this, [] { sendNotification(Names::SHOW_PASSWORDCHANGE_VIEW); });
    btnDleck->setLabel(lang("unlock"));
    btnDleck->clickHandler = bind(this, &WareHouseLockView::showUnlock);
    btnDelete->setLabel(lang("deletePassword"));
    btnDelete->clickHandler = bind(this, &WareHouseLockView::showDelete);
    btnClose->clickHandler = bind(this, &WareHouseLockView::onClose);

    // The height is read before autosizing changes it, to centre the text in its original band.
    // With top 100, band 60 and a text 40 high, y becomes 110; a text 80 high gets 90 and sticks
    // out equally at both ends.
    const double top = txtRule->y(), band = txtRule->height();
    txtRule->setAutoSize(AutoSize::left);
    txtRule->setMarkup(lang("rule"));
    txtRule->setY(top + (band - txtRule->height()) / 2);

    // The pages dispatch these events themselves; the view listens here for all of them.
    addEventListener(WarehouseEvent::CLICK_FINISH, bind(this, &WareHouseLockView::onPasswordTyped));
    addEventListener(WarehouseEvent::LAST_CLICK, bind(this, &WareHouseLockView::showEntry));
    addEventListener(WarehouseEvent::CONFIRM_CLICK, bind(this, &WareHouseLockView::onUnlocked));
    // Passes the view's own fields, so the locks are equal and nothing is wiped. `_shown` is still
    // -1, so a page is shown.
    setLockInfo(_lock, _callback);
}

void WareHouseLockView::setLockInfo(const Ref<InvL>& lock, const FunctionObject& callback) {
    // Compares the objects, not their contents: new values in the same InvL leave the typed texts
    // alone. Resetting `_shown` stops `judje` from keeping the page that was left.
    if (_lock != lock) { // after a new login: the typed texts may be another player's
        wipe();
        _shown = -1;
    }
    _lock = deblocking->lock = passwordChange->pschange = deletePassword->dpchange = lock;
    _callback = callback;
    num = lock->s;
    setCounts(lock->t);
    judje();
}

// Turns failures into attempts left: 2 failures of 5 leave 3. At 5 failures the change page gets 0
// and refuses to send.
void WareHouseLockView::setCounts(int32_t failures) {
    _counts = failures;
    passwordChange->setTimes(lock::ATTEMPTS - failures);
    deletePassword->setCount(lock::ATTEMPTS - failures);
}

// --- Pages -------------------------------------------------------------------------------------------------------

/// Shows the page that suits the lock's state. While no password has been set yet, the popup opens again with the page
/// that the player left.
void WareHouseLockView::judje() {
    // Only STATUS_OPEN counts as set. In any other state just the tab for setting a password is
    // enabled.
    const bool isSet = num == InvL::STATUS_OPEN;
    // The exchange records the new state even when the function goes on. The early return needs
    // both an unchanged state and STATUS_FIRST, so a set lock always starts at the unlock page.
    if (std::exchange(_shown, num) == num && num == InvL::STATUS_FIRST) return;
    for (const auto& [tab, on] :
         {std::pair(btnSet, !isSet), {btnChange, isSet}, {btnDleck, isSet}, {btnDelete, isSet}}) {
        constexpr double dim = 0.35;
        tab->setDisable(!on);
        tab->setAlpha(on ? 1 : dim);
    }
    isSet ? showUnlock() : showEntry();
}

void WareHouseLockView::showPage(const Ref<BaseObject>& page, const Ref<ComplexButton>& tab, const char* title) {
    for (const Ref<BaseObject>& one :
         std::initializer_list<Ref<BaseObject>>{inputPassword, setPassword, deblocking, passwordChange, deletePassword})
        one->setVisible(one == page);
    for (const auto& one : {btnSet, btnChange, btnDleck, btnDelete}) one->setSelected(one == tab);
    txtTitle->setMarkup(lang(title));
    // Comes after the visibility loop, because `typing` finds the field by looking for the visible
    // page.
    if (const Ref<Stage> on = stage()) on->setFocus(typing().field);
}

WareHouseLockView::Typing WareHouseLockView::typing() const {
    if (inputPassword->visible()) return {inputPassword->txtInput1, inputPassword->btnNext};
    if (setPassword->visible())
        return {setPassword->txtAnswer0,
                setPassword->btnFinish0->visible() ? setPassword->btnFinish0 : setPassword->btnFinish1};
    if (passwordChange->visible()) return {passwordChange->txtPassword1, passwordChange->btnFinish2};
    if (deletePassword->visible()) return {deletePassword->txtAnswerone, deletePassword->btnDelete};
    // The unlock page is the fallback, so a new page needs its own test above.
    return {deblocking->txtPassword, deblocking->btnFinish1};
}

// Doesn't wipe, so stepping back from the questions finds the password still typed in.
void WareHouseLockView::showEntry() { showPage(inputPassword, btnSet, "setStrWarehouseNo"); }
void WareHouseLockView::showUnlock() { showPage(deblocking, btnDleck, "delock"); }

void WareHouseLockView::showChange() {
    passwordChange->wipe();
    showPage(passwordChange, btnChange, "changePasswords");
}

void WareHouseLockView::showDelete() {
    deletePassword->wipe();
    // The fields are emptied first, then the questions are filled in for the present lock.
    deletePassword->showQuestions();
    showPage(deletePassword, btnDelete, "deleteWorehousePassword");
}

void WareHouseLockView::onPasswordTyped() {
    setPassword->psd = inputPassword->strInputpassword;
    // Restarts the question page in its choosing phase, with any remembered answers put back.
    setPassword->initt();
    showPage(setPassword, btnSet, "passWordProtection");
}

// --- Ends --------------------------------------------------------------------------------------------------------

void WareHouseLockView::onUnlocked() {
    // The field is emptied before the action runs, so the action runs once per opening, and a
    // callback set while it runs isn't lost.
    std::exchange(_callback, {}).execuse();
    sendNotification(Names::DISPOSE_WAREHOUSEDEBLOC_VIEW);
    sendNotification(Names::DISPOSE_WAREHOUSELOCK_VIEW);
}

void WareHouseLockView::onClose() {
    sendNotification(Names::DISPOSE_WAREHOUSELOCK_VIEW);
    // The two pages for setting a password are left out on purpose: `judje` may reopen them as the
    // player left them.
    deblocking->wipe();
    passwordChange->wipe();
    deletePassword->wipe();
}

void WareHouseLockView::wipe() {
    inputPassword->wipe();
    setPassword->wipe();
    deblocking->wipe();
    passwordChange->wipe();
    deletePassword->wipe();
}

} // namespace qm
