/*
 * Gives each button of the top menu its label, click handler and state from one table. Some
 * buttons send a notification directly; the others dispatch a `MenuEvent` on the view, for which
 * `MobileMenuMediator` listens.
 */
#include "mvc/ui/mobileMenu/MobileMenuView.h"

#include "mvc/events/MenuEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(MobileMenuView)

void MobileMenuView::built() {
    auto opens = [](const char* notification) {
        // The lambda keeps just the pointer, so the string passed must outlive the button; the
        // constants used below do.
        return Function<void()>([notification] { sendNotification(notification); });
    };
    // These handlers use the view itself, hence the `guarded` wrapper that the notification
    // handlers do without.
    auto tells = [this](const char* event) {
        return Function<void()>(guarded(this, [this, event] { dispatchEvent(make<MenuEvent>(event)); }));
    };
    const struct {
        Ref<TextButton> button;
        const char* label;
        Function<void()> click;
        bool disabled = false;
    } buttons[] = {
        {home, "主页", opens(Names::MOBILE_SHOW_HOME_VIEW)},
        {person, "个人", tells(MenuEvent::INFO_CLICK)},
        {contact, "社交", opens(Names::MOBILE_SHOW_FRIEND_VIEW), true},
        {storage, "仓库", opens(Names::MOBILE_SHOW_STORAGE_VIEW)},
        {store, "商城", tells(MenuEvent::STORE_CLICK)},
        {setting, "设置", opens(Names::MOBILE_SHOW_SET_VIEW)},
        {back, "返回", tells(MenuEvent::RETURN_CLICK)},
        {rank, "排名", opens(Names::MOBILE_SHOW_RANK_VIEW)},
        {mail, "邮件", {}, true},
        {chat, "聊天", {}, true},
    };
    // `disabled` is false unless a row sets it, so a row with three values enables its button.
    for (const auto& [button, label, click, disabled] : buttons) {
        button->setLabel(label);
        button->clickHandler = click;
        button->setDisable(disabled);
    }
}

} // namespace qm
