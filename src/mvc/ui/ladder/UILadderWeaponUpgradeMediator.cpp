/*
 * Runs two popups from one mediator: the upgrade of ladder weapons, which goes through the popup
 * base class, and the season kings' shop, which is handled here. The upgrade works on the weapons
 * already in the warehouse model, while the shop waits for the server to tell the player's rights.
 */
#include "mvc/ui/ladder/UILadderWeaponUpgradeMediator.h"

#include "config/PropConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/ladder/KingWeaponBuyMediator.h"
#include "mvc/ui/ladder/KingWeaponBuyView.h"
#include "mvc/ui/ladder/LadderWeaponUpgradeMediator.h"
#include "mvc/ui/ladder/LadderWpUpView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

UILadderWeaponUpgradeMediator::UILadderWeaponUpgradeMediator()
    : PopupMediator(NAME, {Names::SHOW_LD_WP_UP_VIEW, Names::DISPOSE_LD_WP_UP_VIEW}, &UIManager::ladderWeaponUpView,
                    Logic::of<LadderWeaponUpgradeMediator>(),
                    {Names::SHOW_KING_BUY_VIEW, Names::DISPOSE_KING_BUY_VIEW}) {}

void UILadderWeaponUpgradeMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::SHOW_KING_BUY_VIEW) return openShop();
    // Closing all popups concerns both: the shop is closed here, and the next line still hands the
    // notification to the base class. The shop's own disposal stops here, so the upgrade popup
    // stays open.
    if (name == Names::DISPOSE_KING_BUY_VIEW || name == Names::DISPOSE_ALL_POPUP) closeShop();
    if (name != Names::DISPOSE_KING_BUY_VIEW) PopupMediator::handleNotification(notification);
}

void UILadderWeaponUpgradeMediator::open(const Value&) {
    const HashMap<Ref<WeaponVO>>& weapons = warehouseProxy()->weapons;
    const auto isOfLadder = [](const Ref<WeaponVO>& weapon) { return weapon->categroy == WeaponVO::CATEGORY_LADDER; };
    // One ladder weapon is enough. With none, which includes an empty warehouse, the player gets a
    // message and no popup.
    if (std::ranges::none_of(weapons.getArray(), isOfLadder)) return showToast("ladder_weaponuprade_noweapon");
    closeBusy();
    Ref<LadderWpUpView>& view = uiManager().ladderWeaponUpView;
    if (view) return;
    add(view = make<LadderWpUpView>(weapons));
}

// --- The shop ----------------------------------------------------------------------------------------------------

void UILadderWeaponUpgradeMediator::openShop() {
    // `stillHere` is created when the request goes out and evaluated when the answer comes; if it
    // fails then, the shop doesn't open.
    ladderProxy()->isSeasonKing(guarded(this, [this, stillHere = StillHere()](const Ref<IsSnKngR>& rights) {
        if (stillHere()) showShop(rights);
    }));
}

void UILadderWeaponUpgradeMediator::showShop(const Ref<IsSnKngR>& rights) {
    // While `shop_` is set, a further answer only adds the same view again: its rights aren't
    // updated, and no second logic mediator is created.
    if (!shop_) {
        shop_ = make<KingWeaponBuyView>(PropConfig::instance().getKingWeapons());
        shop_->setUserData(rights);
        LogicMediatorManager::instance().createViewMediator<KingWeaponBuyMediator>(KingWeaponBuyMediator::NAME, shop_);
    }
    uiManager().addPopup(shop_);
}

void UILadderWeaponUpgradeMediator::closeShop() {
    // The logic mediator was created for this view, so it is removed before the view closes.
    LogicMediatorManager::instance().removeMediator(KingWeaponBuyMediator::NAME);
    uiManager().closePopup(shop_);
}

} // namespace qm
