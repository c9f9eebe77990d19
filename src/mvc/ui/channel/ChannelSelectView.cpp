/*
 * Labels the five mode buttons and makes each send its own event when clicked. The view opens
 * nothing itself; whoever listens to it decides what an event leads to.
 */
#include "mvc/ui/channel/ChannelSelectView.h"

#include "config/LanManager.h"
#include "hub/PreLoader.h"
#include "mvc/events/ChannelEvent.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(ChannelSelectView)

void ChannelSelectView::built() {
    BaseObject::built();
    txtTitle->setText(text("modeSelect"));
    // For an invited player four of the modes are disabled and free mode alone stays open.
    const struct {
        Ref<TextButton> button;
        const char *label, *event;
        bool open;
    } modes[] = {
        {btnFree, "free_mode", ChannelEvent::SELECT_NORMAL, true},
        {btnEvil, "evil_mode", ChannelEvent::SELECT_EVIL, !PreLoader::s().isInvite},
        {btnLadder, "ladder_mode", ChannelEvent::SELECT_LADDER, !PreLoader::s().isInvite},
        {btnRace, "race_mode", ChannelEvent::SELECT_RACE, !PreLoader::s().isInvite},
        {btnTeam, "teamMode", ChannelEvent::SELECT_TEAM, !PreLoader::s().isInvite},
    };
    for (const auto& [button, label, event, open] : modes) {
        button->setLabel(text(label));
        button->setDisable(!open);
        // The event name is captured by value, since the table of modes is gone once built()
        // returns.
        button->clickHandler = guarded(this, [this, event] { dispatchEvent(make<ChannelEvent>(event)); });
    }
}

void ChannelSelectView::destroy() {
    leaveParent();
    BaseObject::destroy();
}

} // namespace qm
