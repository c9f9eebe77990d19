/*
 * Shows one battle in a row of the profile's list, with texts and a colour prepared by
 * BattleRecordText.
 */
#include "mvc/ui/info/PlayerHistoryItem.h"

#include "mvc/ui/common/BattleRecordText.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

RECORD_TABLE(PlayerHistoryItem)

void PlayerHistoryItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<BattleRecord> battle = data.as<BattleRecord>();
    // Without a battle the row keeps its former texts.
    if (!battle) return;
    const BattleRecordText texts(*battle);
    txtMode->setText(texts.mode);
    txtKill->setText(texts.kills);
    txtWin->setText(texts.result);
    // The field gets the battle's outcome, not a rate.
    txtWinRate->setColour(texts.colour);
    txtWinRate->setText(texts.outcome);
}

} // namespace qm
