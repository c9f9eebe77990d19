/*
 * Translates each mode event of the selection view into a fixed list of notifications. The table
 * holds the pairs, and registration adds one listener per row to the view, which must therefore
 * already be stored in the UI manager.
 */
#include "mvc/ui/channel/ChannelSelectMediator.h"

#include "mvc/events/ChannelEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "platform/loop/EventDispatcher.h"

namespace qm {

// Four rows also dispose of the selection screen. The team row does not, so picking that mode
// sends a single notification.
static constexpr struct {
    const char* event;
    std::initializer_list<const char*> notifications;
} openings[] = {
    {ChannelEvent::SELECT_NORMAL, {Names::SHOW_CHANNEL_FREE, Names::DISPOSE_CHANNEL_SELECT}},
    {ChannelEvent::SELECT_EVIL, {Names::SHOW_CHANNEL_EVIL, Names::DISPOSE_CHANNEL_SELECT}},
    {ChannelEvent::SELECT_LADDER, {Names::SHOW_CHANNEL_LADDER, Names::DISPOSE_CHANNEL_SELECT}},
    {ChannelEvent::SELECT_RACE, {Names::SHOW_RACE_VIEW, Names::DISPOSE_CHANNEL_SELECT, Names::SHOW_TALK_VIEW}},
    {ChannelEvent::SELECT_TEAM, {Names::SHOW_TEAM_BATTLE_SELECT}},
};

void ChannelSelectMediator::onRegister() {
    Ref<EventDispatcher> view = uiManager().channelSelectView.as<EventDispatcher>();
    // The handlers keep a reference to their row, which works because the table is static and
    // outlives them.
    for (const auto& opening : openings)
        view->addEventListener(opening.event, guarded(this, [&opening] { sendNotifications(opening.notifications); }));
}

} // namespace qm
