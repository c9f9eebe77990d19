/*
 * Collects the old password and two entries of the new one, and sends them off as a single
 * request. The button works only while all three fields hold text. A click first checks the
 * attempts left, then the new pair, and only then notifies the mediator. The old password isn't
 * checked here.
 */
#include "mvc/ui/warehouse/lock/PasswordChange.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/warehouse/lock/lockInput.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm {

RECORD_TABLE(PasswordChange)

void PasswordChange::built() {
    BaseObject::built();
    txtPassword0->setText(lang("oldPassword"));
    txtPassword2->setText(lang("newPassword"));
    txtPassword4->setText(lang("againInputPassword"));
    txtPrompt0->setMarkup(lang("passwordLength"));
    for (const auto& input : {txtPassword1, txtPassword3, txtPassword5}) {
        lock::takePassword(input);
        input->addEventListener("change", bind(this, &PasswordChange::onEdit));
    }
    btnFinish2->setLabel(lang("changePassword"));
    btnFinish2->clickHandler = bind(this, &PasswordChange::onChange);
    onEdit();
}

// Keeps the number for the check in `onChange` as well as showing it, so both change together.
void PasswordChange::setTimes(int32_t left) {
    _times = left;
    txtPrompt1->setMarkup(lang("judge", left));
}

void PasswordChange::onEdit() {
    btnFinish2->setDisable(txtPassword1->text().empty() || txtPassword3->text().empty() ||
                           txtPassword5->text().empty());
}

void PasswordChange::onChange() {
    if (_times <= 0) return showAlert("countOver");
    // Compares the two new entries only; `accepts` has already told the player the reason when it
    // returns false.
    if (!lock::accepts(txtPassword3->text(), txtPassword5->text())) return;
    // WarehouseLockMediator reads the keys "old" and "psd", so rename them in both places.
    sendNotification(Names::CHANGEPASSWORD_VIEW,
                     Value::record({{"old", txtPassword1->text()}, {"psd", txtPassword3->text()}}));
}

void PasswordChange::wipe() {
    lock::wipe({txtPassword1, txtPassword3, txtPassword5});
    onEdit();
}

} // namespace qm
