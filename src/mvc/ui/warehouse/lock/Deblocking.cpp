/*
 * Takes the warehouse password and sends it off for checking. onConfirm() only sends; the answer
 * comes back through accepted(), called from outside, which empties the field and then announces
 * the success.
 */
#include "mvc/ui/warehouse/lock/Deblocking.h"

#include "config/LanManager.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/warehouse/lock/lockInput.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm {

RECORD_TABLE(Deblocking)

void Deblocking::built() {
    BaseObject::built();
    txtInput->setText(lang("pleaseEnterPassword"));
    txtPrompt0->setMarkup(lang("deblocking"));
    txtPrompt3->setMarkup(lang("passwordLength"));
    lock::takePassword(txtPassword);
    btnFinish1->setLabel(lang("confirm"));
    // Nothing has been typed yet, so confirming waits for the first change of the password.
    btnFinish1->setDisable(true);
    btnFinish1->clickHandler = bind(this, &Deblocking::onConfirm);
    txtPassword->addEventListener("change", guarded(this, [this] { btnFinish1->setDisable(false); }));
}

void Deblocking::onConfirm() {
    // The password stays in the field here, until accepted() or wipe() clears it.
    sendNotification(Names::UNLOCK_WAREHOUSELOCK_WORK, Value::record({{"psd", txtPassword->text()}}));
}

void Deblocking::accepted() {
    wipe();
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::CONFIRM_CLICK, nullptr, true));
}

void Deblocking::wipe() { txtPassword->setText(""); }

} // namespace qm
