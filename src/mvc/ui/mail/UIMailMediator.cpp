/*
 * Keeps at most one mailbox: the view lives in the UI manager's slot, and a new one is built only
 * while that slot is empty.
 */
#include "mvc/ui/mail/UIMailMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/mail/MailMediator.h"
#include "mvc/ui/mail/MailView.h"

namespace qm {

UIMailMediator::UIMailMediator()
    : PopupMediator(NAME, {Names::SHOW_MAIL_VIEW, Names::DISPOSE_MAIL_VIEW}, &UIManager::mailView,
                    Logic::of<MailMediator>()) {}

void UIMailMediator::open(const Value&) {
    Ref<MailView>& view = uiManager().mailView;
    if (!view) add(view = make<MailView>());
}

} // namespace qm
