/*
 * Fetches the membership first, then shows its screen or, if that is already open, resets its
 * points. Two further notifications remove the buy and upgrade parts of an open screen.
 */
#include "mvc/ui/vip/UIVipMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/vip/VipProxy.h"
#include "mvc/ui/vip/VipMediator.h"
#include "mvc/ui/vip/VipView.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

UIVipMediator::UIVipMediator()
    : PopupMediator(NAME, {Names::SHOW_VIP_VIEW, Names::DISPOSE_VIP_VIEW}, &UIManager::vipView,
                    Logic::of<VipMediator>(), {Names::DISPOSE_VIP_BUY_VIEW, Names::DISPOSE_VIP_UPGRADE_VIEW}) {}

void UIVipMediator::open(const Value&) {
    vipProxy()->getVipInfo(guarded(this, [this, stillHere = StillHere()] {
        if (stillHere()) show();
    }));
}

void UIVipMediator::show() {
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // Comes before the view is made, so that a view built now already reads tier 0 for an expired
    // membership.
    if (player.vipIsTimeout()) player.setVipAdvance(0);
    Ref<VipView>& view = uiManager().vipView;
    if (view) return view->resetPoints(); // already open, because it was asked for twice
    // `view` is a reference, so this assignment also stores the screen in the UI manager, where
    // `handle` looks for it.
    add(view = make<VipView>());
}

void UIVipMediator::handle(const Notification& notification) {
    const Ref<VipView> view = uiManager().vipView;
    if (!view) return;
    if (notification.name == Names::DISPOSE_VIP_BUY_VIEW) view->destoryBuy();
    else view->destoryUpgrade();
}

} // namespace qm
