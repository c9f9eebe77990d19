/*
 * Builds the window with the question form and the list of earlier questions, and turns its clicks
 * into notifications. It does not check the input: the title, text, kind and picture go out as one
 * record, and ChirpCustomServiceMediator decides whether they are sent. The mediator also switches
 * between form and list when the tab changes.
 */
#include "mvc/ui/chirpcustomservice/ChirpCustomServiceView.h"

#include "config/ChirpCustomServiceConfig.h"
#include "config/LanManager.h"
#include "hub/PreLoader.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/chirpcustomservice/ChirpQuestionLists.h"
#include "mvc/ui/chirpcustomservice/PictureChoice.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Settings.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(ChirpCustomServiceView)

namespace {

/// Shows a link, or hides the field if there is no address.
void showLink(const Ref<TextField>& field, const char* words, const std::string& address) {
    // The address stands inside a quoted attribute, so it is escaped; a quotation mark in it would
    // otherwise end the attribute early.
    field->setMarkup("<u><a href=\"" + escapeMarkup(address) + "\" target=\"_blank\">" + text(words) + "</a></u>");
    field->pointer = true;
    field->setVisible(!address.empty());
}

void makeInput(const Ref<TextField>& field) {
    field->setEditable(true);
    field->setSelectable(true);
    field->pointer = true;
}

} // namespace

void ChirpCustomServiceView::built() {
    BaseObject::built();
    constexpr int complaint = 1;
    name = "service";
    picture_ = make<PictureChoice>();
    ChirpServiceSend->setLabel(text("submitchirp"));
    ChirpServiceSend->clickHandler = bind(this, &ChirpCustomServiceView::send);
    ChirpServiceClose->clickHandler = bind(this, &ChirpCustomServiceView::close);
    chirpquestion->setVisible(false);
    // The position of a label is the number sent as `index`.
    // ChirpCustomServiceMediator::openDialogue and ChirpQuestionItem::setUserData name the kinds
    // in the same order, so the three must change together.
    btnChirpServiceRadio->setLabels(
        {text("submitbugchirp"), text("complainchirp"), text("gameadvicechirp"), text("otherchirp")});
    btnChirpServiceRadio->setSelectedIndex(complaint);
    txtcustitle->setText(text("chirptitle"));
    showHelp();

    makeInput(cstitleinput);
    makeInput(cstextinput);
    showHint();
    // Takes the hint away when the player enters the field. After the first change typed_ stays
    // true, so his own text is kept, and a field he has emptied does not get the hint back.
    cstextinput->addEventListener("focusIn", guarded(this, [this] {
                                      if (!typed_) cstextinput->setText("");
                                  }));
    cstextinput->addEventListener("focusOut", bind(this, &ChirpCustomServiceView::showHint));
    cstextinput->addEventListener("change", guarded(this, [this] { typed_ = true; }));

    // Selected before the handler is attached, so that opening the window does not itself ask for
    // a page.
    tab->setSelectedIndex(0);
    tab->selectedHandler = [](int index) { sendNotification(Names::CHIRP_SERVICE_QUESTION_OPEN, index); };
    // Stays hidden until the mediator shows it together with the list.
    delAllQu->setVisible(false);
    delAllQu->setLabel(text("chirpdel"));
    delAllQu->clickHandler = bind(this, &ChirpCustomServiceView::delAll);
    textbg->handCursor = true;
    textbg->addEventListener("click", guarded(this, [this] { picture_->choose(imageinput); }));
}

void ChirpCustomServiceView::showHelp() {
    const auto edition = ChirpCustomServiceConfig::getVO(toText(PreLoader::s().PLATFORM));
    // If the platform has no entry in the configuration, the text is empty and the second link is
    // hidden.
    txtchirpgroup1->setText(edition ? edition->ms : "");
    showLink(txtcustip, "tipschirp", Settings::text("service.site").value_or(""));
    showLink(txtlinkcs, "connectservice", edition ? edition->url : "");
}

void ChirpCustomServiceView::showHint() {
    if (typed_) return;
    cstextinput->setText(text("inputtextchirp"));
    cstextinput->setSelection({});
}

void ChirpCustomServiceView::send() {
    Value question = Value::record(
        {{"title", cstitleinput->text()}, {"text", cstextinput->text()}, {"index", btnChirpServiceRadio->index()}});
    // Left out when no file has been loaded; the mediator then skips the check of the picture's
    // size.
    if (picture_->bytes()) question.set("image", picture_->bytes());
    sendNotification(Names::CHIRP_SERVICE_SEND, question);
}
void ChirpCustomServiceView::close() { sendNotification(Names::CHIRP_SERVICE_CLOSE); }
void ChirpCustomServiceView::delAll() { sendNotification(Names::CHIRP_SERVICE_QUESTION_DEL); }

} // namespace qm
