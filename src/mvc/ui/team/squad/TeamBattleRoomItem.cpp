/*
 * Shows a squad in the hall as a card with a name, a mode and six places. `setUserData` keeps the
 * squad and sets the list's length, and `onRow` then fills each place from the kept squad. How
 * many places exist depends on the size chosen in the hall, not on the squad.
 */
#include "mvc/ui/team/squad/TeamBattleRoomItem.h"

#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "mvc/ui/team/squad/TeamBattlePlayerItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamBattleRoomItem)

void TeamBattleRoomItem::built() {
    BaseObject::built();
    iconBattle->setVisible(false);
    list->renderHandler = bind(this, &TeamBattleRoomItem::onRow);
    list->setRenderClass(RenderClass::of<TeamBattlePlayerItem>());
}

void TeamBattleRoomItem::setUserData(const Value& card) {
    // An equal card is skipped, which spares refilling all the places.
    if (card == userData()) return;
    BaseObject::setUserData(card);
    _squad = card["data"].as<SdIf>();
    if (!_squad) return;
    constexpr int32_t fights = 1, places = 6;
    iconBattle->setVisible(_squad->st == fights);
    txtName->setText(lang("NOTeamName", lang("number_" + toText(card["index"].toInt32()))));
    txtMode->setText(nameOf(TeamBattleHallPanel::s().type));
    // Six rows even for squads of three; `onRow` locks those beyond the size.
    list->setLength(places);
}

/// Fills a place of the squad. Only the first free place shows a button to join.
void TeamBattleRoomItem::onRow(const Ref<TeamBattlePlayerItem>& row, int index) {
    if (!_squad) return;
    const int members = _squad->ps.size();
    row->setSid(_squad->sid);
    row->setState(_squad->st);
    // With two members in a squad of three, places 0 and 1 show them, place 2 can be joined, and 3
    // to 5 are empty and locked. With three members, place 3 is the first free one, but its lock
    // hides the button.
    if (index <= members) row->setUserData(_squad->ps.get(index));
    else row->empty();
    row->setDisable(index >= membersOf(TeamBattleHallPanel::s().type));
}

} // namespace qm
