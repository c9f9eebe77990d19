/*
 * Shows the browser prompt with a toggle that holds the opposite of the saved setting: a selected
 * toggle means that the prompt shouldn't appear again, so the value is negated on loading and on
 * saving.
 */
#include "mvc/ui/announcement/BrowserPromptView.h"

#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/Picture.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(BrowserPromptView)

void BrowserPromptView::built() {
    btnEver->toggle = true;
    btnEver->setSelected(!QMGameEngine::s().showBrowserPromptEver);
    uiContainer->alignCenter = false;
    uiContainer->addBmp(LoadManager::getBmp("ui.local.PromptWindow"));
    uiContainer->handCursor = true;
    uiContainer->addEventListener("click", bind(this, &BrowserPromptView::onPicture));
}

void BrowserPromptView::onPicture() { sendNotification(Names::DISPOSE_BROWSER_PROMPT_VIEW); }

void BrowserPromptView::destroy() {
    // The flag is set before the notification goes out, so a repeated or nested call can't save
    // twice. The toggle is read before the base class tears the view down.
    if (std::exchange(ended_, true)) return;
    sendNotification(Names::SAVE_SHOW_BROWSER_PROMPT_STATE, !btnEver->selected());
    BaseObject::destroy();
}

} // namespace qm
