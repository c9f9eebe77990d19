/*
 * Forwards chat and system lines to the chat view of the running battle. The view is looked up
 * anew for each notification, so none is kept after its battle.
 */
#include "mvc/manager/chat/ChatMediator.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/overlay/BattleChatView.h"
#include "mvc/facade/ApplicationConstants.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> ChatMediator::listNotificationInterests() {
    return {Names::GET_CHAT_MSG, Names::GET_SYS_MSG, Names::UPDATE_CHAT_VIEW};
}

void ChatMediator::handleNotification(const Notification& notification) {
    const auto& render = QMThreadProxy::instance().renderThread();
    const Ref<BattleChatView> chat = render ? render->uiManager->battleTalkView : nullptr;
    // Without a battle chat the line is dropped, not stored for later.
    if (!chat) return;
    // `showChatLine` sends bare text, which is wrapped in a record here: "Hi" becomes `ct` "Hi"
    // with `tp` SYSTEM. Other bodies pass unchanged.
    const bool isPlainText = notification.name == Names::GET_SYS_MSG && notification.body.isText();
    chat->setMessage(isPlainText
                         ? Value::record({{"tp", BattleChatView::SYSTEM}, {"ct", notification.body}, {"isfb", false}})
                         : notification.body);
}

} // namespace qm
