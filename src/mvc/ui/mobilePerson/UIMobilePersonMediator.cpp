/*
 * Opens a player's profile as a popup and requests the recent battles for it. The profile shows at
 * once; the battles follow separately.
 */
#include "mvc/ui/mobilePerson/UIMobilePersonMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/ui/info/InfoMediator.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/mobilePerson/MobilePersonView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

UIMobilePersonMediator::UIMobilePersonMediator()
    : PopupMediator(NAME, {Names::MOBILE_SHOW_PERSON_VIEW, Names::MOBILE_DISPOSE_PERSON_VIEW},
                    &UIManager::mobilePersonView) {}

// `body` must hold a `PlayerVO`, because its fields are read without a test for null.
void UIMobilePersonMediator::open(const Value& body) {
    const Ref<PlayerVO> player = body.as<PlayerVO>();
    Ref<MobilePersonView>& view = uiManager().mobilePersonView;
    if (!view) view = make<MobilePersonView>();
    view->setData(player);
    uiManager().addPopup(view);

    // `InfoMediator` passes the recent battles to the view. It stays registered when the view closes.
    LogicMediatorManager::instance().createMediator<InfoMediator>(InfoMediator::NAME);
    // Requested last, when the view is in the `UIManager` and `InfoMediator` is there to pass the
    // result on.
    playerProxy()->getRecentBattleRecord(player->account, player->platform);
    sendNotification(Names::DISPOSE_LOAD_VIEW);
}

} // namespace qm
