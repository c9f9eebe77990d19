/*
 * Runs two phases on the same widgets: choosing and answering two questions, then repeating the
 * answers. `_confirms` tells the phases apart, and `initt` returns to the first one from either.
 * Going on freezes the questions and empties the fields; completing compares the new text with the
 * frozen answers and sends everything with the password. `psd` must be filled in before that.
 */
#include "mvc/ui/warehouse/lock/SetPassword.h"

#include "config/LanManager.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/warehouse/lock/lockInput.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(SetPassword)

static List<std::string> questions() {
    // The order matters: `_first` and `_second` are indices into this list.
    List<std::string> texts = List<std::string>::of();
    for (const char* key :
         {"primarySchoolname", "middleSchoolname", "universityname", "favouritePerson", "favoriteColor"})
        texts.push(lang(key));
    return texts;
}

void SetPassword::built() {
    BaseObject::built();
    txtQuestion0->setMarkup(lang("theOnequestion"));
    txtQuestion2->setMarkup(lang("twoQuestion"));
    for (const auto& hint : {prompt1, prompt2}) hint->setMarkup(lang("passworemaxLength"));
    txtPrompt->setMarkup(lang("prompt"));
    for (const auto& input : {txtAnswer0, txtAnswer1}) {
        lock::takeAnswer(input);
        input->addEventListener("change", bind(this, &SetPassword::onEdit));
    }
    btnLast->setLabel(lang("lastStep"));
    btnLast->clickHandler = bind(this, &SetPassword::onLast);
    btnFinish0->setLabel(lang("nextStep"));
    btnFinish0->clickHandler = bind(this, &SetPassword::onNext);
    btnFinish1->setLabel(lang("complete"));
    btnFinish1->clickHandler = bind(this, &SetPassword::onComplete);
    for (const auto& list : {dropQuestion1, dropQuestion3}) list->selectedHandler = bind(this, &SetPassword::onChoice);
    initt();
}

// Keeps `_first`, `_second` and `_remembered`, so a player who steps back finds the earlier
// choices and answers again.
void SetPassword::initt() {
    _confirms = false;
    _chosen = {};
    currentArr = lastArr = {};
    txtAnswer0->setText(_remembered.first);
    txtAnswer1->setText(_remembered.second);
    const List<std::string> all = questions();
    dropQuestion1->setDataProvider(all);
    dropQuestion1->setLabel(all.at(_first));
    dropQuestion3->setDataProvider(all);
    dropQuestion3->setLabel(all.at(_second));
    btnFinish0->setVisible(true);
    // Testing one answer is enough, since `onEdit` stores the pair only when both are filled in.
    btnFinish0->setDisable(_remembered.first.empty());
    btnFinish1->setVisible(false);
    btnFinish1->setDisable(true);
}

SetPassword::Answers SetPassword::typed() const { return {txtAnswer0->text(), txtAnswer1->text()}; }

void SetPassword::onEdit() {
    const Answers now = typed();
    const bool whole = !now.first.empty() && !now.second.empty();
    // A half-empty pair is not stored, so clearing one field leaves the last whole pair in place.
    if (whole) _remembered = now;
    btnFinish0->setDisable(!whole);
    btnFinish1->setDisable(!whole);
}

void SetPassword::onChoice() {
    // While confirming, each list has a single entry, and its index would overwrite the real
    // choice.
    if (_confirms) return;
    _first = dropQuestion1->index();
    _second = dropQuestion3->index();
}

void SetPassword::onNext() {
    // Compares indices, not texts. The starting values 0 and 1 differ, so untouched lists pass.
    if (_first == _second) return showAlert("questionsSame");
    _confirms = true;
    // Answers and question texts must be read before the lists are replaced and the fields wiped
    // below.
    _chosen = typed();
    currentArr = List<std::string>{dropQuestion1->text()};
    lastArr = List<std::string>{dropQuestion3->text()};
    dropQuestion1->setDataProvider(currentArr);
    dropQuestion3->setDataProvider(lastArr);
    lock::wipe({txtAnswer0, txtAnswer1});
    txtPrompt->setMarkup(lang("warmPromptT"));
    btnFinish0->setVisible(false);
    btnFinish1->setVisible(true);
    // The fields are empty now; `onEdit` enables the button once both answers are typed again.
    btnFinish1->setDisable(true);
}

void SetPassword::onComplete() {
    const Answers now = typed();
    const bool first = now.first == _chosen.first, second = now.second == _chosen.second;
    // Names the answer that differs: if only the second is wrong, `first` is true and the alert is
    // "question2Error"; if both are wrong, it is "allError". The fields keep their text for
    // another try.
    if (!first || !second) return showAlert(first ? "question2Error" : second ? "question1Error" : "allError");
    sendNotification(
        Names::SET_WAREHOUSELOCK_WORK,
        Value::record(
            {{"psd", psd}, {"q1", currentArr.at(0)}, {"a1", now.first}, {"q2", lastArr.at(0)}, {"a2", now.second}}));
}

void SetPassword::onLast() {
    // From the confirming phase this goes back one phase, to the choice of questions; only from
    // there does it leave the page.
    if (_confirms) return initt();
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::LAST_CLICK, nullptr, true));
}

void SetPassword::wipe() {
    psd.clear();
    // Must be emptied before `initt`, which would otherwise put the old answers back into the
    // fields.
    _remembered = {};
    initt();
}

} // namespace qm
