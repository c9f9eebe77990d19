/*
 * Opens the friends screen as a popup. The view lives in the `UIManager` field that is also handed
 * to `PopupMediator`.
 */
#include "mvc/ui/mobileFriend/UIMobileFriendMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/mobileFriend/MobileFriendView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

UIMobileFriendMediator::UIMobileFriendMediator()
    : PopupMediator(NAME, {Names::MOBILE_SHOW_FRIEND_VIEW, Names::MOBILE_DISPOSE_FRIEND_VIEW},
                    &UIManager::mobileFriendView) {}

void UIMobileFriendMediator::open(const Value&) {
    Ref<MobileFriendView>& view = uiManager().mobileFriendView;
    // A view that still exists is reused, so a second show notification makes no duplicate.
    if (!view) view = make<MobileFriendView>();
    uiManager().addPopup(view);
}

} // namespace qm
