/*
 * Draws one place of a squad from four inputs: the squad's id, its state, the member and whether
 * the place exists. The button to join depends on several of them, so each setter that affects it
 * stores its part and calls `showJoin`, which decides from all of them. That makes the result
 * independent of the order of the calls.
 */
#include "mvc/ui/team/squad/TeamBattlePlayerItem.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamBattlePlayerItem)

void TeamBattlePlayerItem::built() {
    BaseObject::built();
    lock->setVisible(false);
    btnJoin->setVisible(false);
    btnJoin->setLabel(lang("join"));
    btnJoin->clickHandler = guarded(this, [this] {
        const auto event = make<TeamEvents>(TeamEvents::JOIN_SQUAD);
        event->id = _sid;
        dispatchEvent(event);
    });
}

void TeamBattlePlayerItem::setState(int32_t state) {
    constexpr int32_t fights = 1;
    _state = state;
    txtName->setColour(state == fights ? FIGHT_COLOR : NORMAL_COLOR);
    showJoin();
}

// No member means a free place that can be joined; for a place that shows nothing, call `empty()`
// instead.
void TeamBattlePlayerItem::setUserData(const Value& member) {
    BaseObject::setUserData(member);
    _empty = false;
    const auto shown = member.as<SdPIf>();
    txtName->setText(shown ? shown->n : "");
    showJoin();
}
void TeamBattlePlayerItem::empty() {
    setUserData({});
    // Must follow `setUserData`, which resets the flag; hence also the second `showJoin`.
    _empty = true;
    showJoin();
}

void TeamBattlePlayerItem::setDisable(bool on) {
    _disable = on;
    txtName->setVisible(!on);
    lock->setVisible(on);
    showJoin();
}

// With state 0, an existing place and no member the button shows. State 1, a member, `empty()` or
// `setDisable(true)` each hide it.
void TeamBattlePlayerItem::showJoin() {
    constexpr int32_t open = 0;
    btnJoin->setVisible(!_disable && !_empty && !userData().is<SdPIf>() && _state == open);
}

} // namespace qm
