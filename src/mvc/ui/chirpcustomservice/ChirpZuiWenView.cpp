/*
 * Builds the window for one question's messages, and sends a further message together with a
 * rating and, if one was chosen, a picture. ChirpCustomServiceMediator creates it, fills in the id
 * and the messages, and checks what it sends.
 */
#include "mvc/ui/chirpcustomservice/ChirpZuiWenView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/chirpcustomservice/ChirpQuestionLists.h"
#include "mvc/ui/chirpcustomservice/PictureChoice.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(ChirpZuiWenView)

void ChirpZuiWenView::built() {
    BaseObject::built();
    constexpr int neutral = 1;
    name = "dialogue";
    picture_ = make<PictureChoice>();
    diaocha->setLabels({"满意", "一般", "不满意"});
    diaocha->setSelectedIndex(neutral);
    txtInputzw->setEditable(true);
    txtInputzw->setSelectable(true);
    txtInputzw->pointer = true;
    btnSendZW->clickHandler = bind(this, &ChirpZuiWenView::send);
    btnClose->clickHandler = bind(this, &ChirpZuiWenView::close);
    imageone->handCursor = true;
    imageone->addEventListener("click", guarded(this, [this] { picture_->choose(zuiwenimage); }));
}

void ChirpZuiWenView::send() {
    // The rating goes out as the position of its label: 0 for 满意, 1 for 一般, 2 for 不满意. The id must
    // have been set by then, as it ties the message to its question.
    Value more = Value::record({{"ev", diaocha->index()}, {"content", txtInputzw->text()}, {"id", id}});
    if (picture_->bytes()) more.set("image", picture_->bytes());
    sendNotification(Names::CHIRP_SERVICE_ZUIWEN_UPDATE, more);
}
void ChirpZuiWenView::close() { sendNotification(Names::CHIRP_SERVICE_ZUIWEN_CLOSE); }

} // namespace qm
