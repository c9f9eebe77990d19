/*
 * Takes a new password typed twice and passes it on once both entries agree. Each edit switches
 * the button on or off, and a click has the shared lock helpers check the pair. Wiping clears the
 * stored copy as well as the two fields.
 */
#include "mvc/ui/warehouse/lock/InputPassword.h"

#include "config/LanManager.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/warehouse/lock/lockInput.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(InputPassword)

void InputPassword::built() {
    BaseObject::built();
    txtInput0->setText(lang("pleaseEnterPassword"));
    txtInput3->setText(lang("pleaseEnterPasswordttwo"));
    for (const auto& hint : {txtInput2, txtInput5}) hint->setMarkup(lang("passwordLength"));
    txtPrompt->setMarkup(lang("warmPrompt"));
    for (const auto& input : {txtInput1, txtInput4}) {
        lock::takePassword(input);
        input->addEventListener("change", bind(this, &InputPassword::onEdit));
    }
    btnNext->setLabel(lang("nextStep"));
    btnNext->clickHandler = bind(this, &InputPassword::onNext);
    onEdit();
}

// Looks only for empty fields. Length and equality wait for the click, so that the player isn't
// warned while still typing.
void InputPassword::onEdit() { btnNext->setDisable(txtInput1->text().empty() || txtInput4->text().empty()); }

void InputPassword::onNext() {
    if (!lock::accepts(txtInput1->text(), txtInput4->text())) return;
    // Must precede the event: WareHouseLockView copies this string while it handles CLICK_FINISH.
    strInputpassword = txtInput1->text();
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::CLICK_FINISH, nullptr, true));
}

void InputPassword::wipe() {
    strInputpassword.clear();
    lock::wipe({txtInput1, txtInput4});
    onEdit();
}

} // namespace qm
