#include "mvc/ui/team/squad/TeamBattleHallPanel.h"

#include "mvc/events/TeamEvents.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/team/squad/TeamBattleRoomItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamBattleHallPanel)

void TeamBattleHallPanel::built() {
    BaseObject::built();
    constexpr int inRow = 3;
    txtTip->setText(lang("teamSquadTip"));
    btnJoin->setLabel(lang("quickJoin"));
    btnJoin->clickHandler = guarded(this, [this] {
        const auto event = make<TeamEvents>(TeamEvents::JOIN_SQUAD);
        event->id = -1; // any squad
        dispatchEvent(event);
    });
    list->setRender(RenderClass::of<TeamBattleRoomItem>(), inRow);
    list->setEnableMouseWheel(true);
}

/// Turns the regular requests for the list on or off. Turning them on also stops waiting for an earlier answer. That
/// answer may have been discarded, because it arrived while another page was open.
void TeamBattleHallPanel::setEnable(bool on) {
    if (on && !_enable) _paused = false;
    _enable = on;
    setTickEnable(on);
}
void TeamBattleHallPanel::destroy() {
    setEnable(false);
    BaseObject::destroy();
}

void TeamBattleHallPanel::tick(uint32_t interval) {
    if (!_enable || _paused) return;
    _time -= toInt32(interval);
    if (_time > 0) return;
    _paused = true;
    _time = REFRESH_INTERVAL;
    dispatchEvent(make<TeamEvents>(TeamEvents::GET_TEAM_BATTLE_ROOMS));
}

void TeamBattleHallPanel::setUserData(const Value& squads) {
    BaseObject::setUserData(squads);
    _paused = false;
    std::vector<Value> cards;
    for (int32_t number = 1; const Ref<SdIf>& squad : listFrom<SdIf>(squads).items())
        cards.push_back(Value::record({{"data", squad}, {"index", number++}}));
    const int offset = list->offset();
    list->setUserData(Value::list(std::move(cards)));
    list->setOffset(offset);
}

} // namespace qm
