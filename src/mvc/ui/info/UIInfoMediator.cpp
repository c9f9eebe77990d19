/*
 * Opens a player's profile popup once a weapon is found to show with him, asks for his recent
 * battles, and tells the store to stop rendering until `ended` lets it go on. The table of levels
 * is a second popup, held in `levelInfoView`, which `ended` closes together with the profile.
 */
#include "mvc/ui/info/UIInfoMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/info/InfoMediator.h"
#include "mvc/ui/info/InfoView2.h"
#include "mvc/ui/info/PlayerLevelView.h"
#include "mvc/ui/packages/shownWeapon.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

UIInfoMediator::UIInfoMediator()
    : PopupMediator(NAME, {Names::SHOW_INFO_VIEW, Names::DISPOSE_INFO_VIEW}, &UIManager::infoView,
                    Logic::of<InfoMediator>(), {Names::SHOW_LEVELINFO_VIEW, Names::DISPOSE_LEVELINFO_VIEW}) {}

std::string UIInfoMediator::weaponOf(const PlayerVO& player) const {
    // The packages are searched only for a player whose `wid` is empty.
    return player.wid.empty() ? shownWeapon(warehouseProxy()->packages, "") : player.wid;
}

void UIInfoMediator::open(const Value& body) {
    const Ref<PlayerVO> player = body.as<PlayerVO>();
    const std::string weapon = player ? weaponOf(*player) : "";
    // A null player gives an empty weapon too, so this check also protects the uses of `player`
    // below.
    if (weapon.empty()) {
        debugLine("show role weapon error!");
        return sendNotification(Names::DISPOSE_LOAD_VIEW);
    }
    if (uiManager().infoView) close(); // the open popup may show another player
    add(uiManager().infoView = make<InfoView2>(player, weapon));
    playerProxy()->getRecentBattleRecord(player->account, player->platform);
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    sendNotification(Names::STORE_RENDER_STOP);
}

void UIInfoMediator::ended() {
    closeLevels();
    sendNotification(Names::STORE_RENDER_START);
    sendNotification(Names::REFRESH_BTN);
}

void UIInfoMediator::handle(const Notification& notification) {
    if (notification.name == Names::DISPOSE_LEVELINFO_VIEW) return closeLevels();
    // A repeated request adds the same table again instead of making a second one.
    if (!levelInfoView) levelInfoView = make<PlayerLevelView>();
    uiManager().addPopup(levelInfoView);
}

void UIInfoMediator::closeLevels() { uiManager().closePopup(levelInfoView); }

} // namespace qm
