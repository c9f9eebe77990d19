/*
 * Shows the top of the ranking beside the lobby and fills it when the server has answered. The
 * panel is kept in the UI manager's `ladderLeftView`, which opening, the answer and closing all go
 * through; an answer that comes after closing finds it empty and is dropped.
 */
#include "mvc/ui/ladder/UILadderLeftMediator.h"

#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/ladder/MorvaneLadderLeftTopView.h"
#include "mvc/ui/ladder/MorvaneLadderLeftView.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/UIManager.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

std::vector<std::string> UILadderLeftMediator::listNotificationInterests() {
    return {Names::SHOW_LADDER_LEFT_VIEW, Names::DISPOSE_LADDER_LEFT_VIEW};
}

void UILadderLeftMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_LADDER_LEFT_VIEW) open();
    else close();
}

void UILadderLeftMediator::open() {
    constexpr int32_t shown = 15;
    constexpr std::pair<const char*, const char*> buttons[] = {
        {LadderEvent::RULE_CLICK, Names::SHOW_LD_RULE_VIEW},
        {LadderEvent::FAMOUS_CLICK, Names::SHOW_LADDER_FAMOUS_VIEW},
        {MorvaneLadderLeftTopView::TOP_CLICK, Names::SHOW_LADDER_TOP_VIEW}};
    const Ref<ContainerView>& lobby = uiManager().containerView;
    // Without a lobby there is nothing to attach the panel to, so no ranking is requested either.
    if (!lobby) return;
    if (!uiManager().ladderLeftView) {
        const auto panel = make<MorvaneLadderLeftView>();
        for (const auto& [event, opens] : buttons)
            panel->addEventListener(event, guarded(this, [opens] { sendNotification(opens); }));
        panel->setPosition(places::SIDE_LONG.x, places::SIDE_LONG.y);
        lobby->add(panel);
        uiManager().ladderLeftView = panel;
    }
    // Also runs when the panel was already there, so that showing it again refreshes its rows.
    ladderProxy()->getTops(shown, [](const Ref<GldTRe>& reply) {
        if (const Ref<ILadderLeftView>& panel = uiManager().ladderLeftView) panel->setTopData(reply->ps);
    });
}

void UILadderLeftMediator::close() {
    // Empties the slot before destroying the panel, so code run by the destruction no longer finds
    // it. A second call does nothing.
    if (const Ref<ILadderLeftView> panel = std::exchange(uiManager().ladderLeftView, {})) panel->destroy();
}

} // namespace qm
