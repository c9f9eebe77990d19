/*
 * Collects two answers or a password and sends a request to remove the lock. onEdit() decides
 * after each change whether the button can be pressed, and onDelete() sends what was typed if
 * attempts are left. The owner supplies the count and `dpchange`.
 */
#include "mvc/ui/warehouse/lock/DeletePassword.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/warehouse/lock/lockInput.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm {

RECORD_TABLE(DeletePassword)

void DeletePassword::built() {
    BaseObject::built();
    txtQuestionOne->setMarkup(lang("theOnequestion"));
    txtQuestiontwo->setMarkup(lang("twoQuestion"));
    txtdelete->setMarkup(lang("deleteWorehousePassword"));
    txtInputpass->setText(lang("inputPsd"));
    for (const auto& input : {txtAnswerone, txtAnswertwo}) lock::takeAnswer(input);
    lock::takePassword(txtp);
    if (PreLoader::s().PLATFORM == PlatformConstants::P_maltor) txtp->setAllowed("");
    for (const auto& input : {txtAnswerone, txtAnswertwo, txtp})
        input->addEventListener("change", bind(this, &DeletePassword::onEdit));
    btnDelete->setLabel(lang("remove"));
    btnDelete->clickHandler = bind(this, &DeletePassword::onDelete);
    onEdit();
}

void DeletePassword::setCount(int32_t left) {
    _count = left;
    txtpromptconut->setMarkup(lang("deletePsdTip") + "\n" + lang("judge", left));
}

// Splits the text at "#" and shows the first and third parts: "A#B#C" gives A and C. A missing
// part, or no lock at all, gives an empty entry. Set `dpchange` before calling.
void DeletePassword::showQuestions() {
    const std::vector<std::string> parts = split(dpchange ? dpchange->a.text : "", "#");
    const auto question = [&](size_t place) {
        return List<std::string>{place < parts.size() ? parts[place] : std::string()};
    };
    droplist1->setDataProvider(question(0));
    droplist2->setDataProvider(question(2));
}

void DeletePassword::onEdit() {
    const bool answered = !txtAnswerone->text().empty() && !txtAnswertwo->text().empty();
    // Both answers or the password will do; a single answer without the password keeps the button
    // disabled.
    btnDelete->setDisable(!answered && txtp->text().empty());
}

void DeletePassword::onDelete() {
    // The count starts at 0, so setCount() must have been called before a request can go out.
    if (_count <= 0) return showAlert("countOver");
    // Prevents a second request by a repeated click; the next edit or wipe() sets the button's
    // state anew.
    btnDelete->setDisable(true);
    sendNotification(
        Names::DELETEPASSWORD_VIEW,
        Value::record({{"psd", txtp->text()}, {"a1", txtAnswerone->text()}, {"a2", txtAnswertwo->text()}}));
}

void DeletePassword::wipe() {
    lock::wipe({txtAnswerone, txtAnswertwo, txtp});
    onEdit();
}

} // namespace qm
