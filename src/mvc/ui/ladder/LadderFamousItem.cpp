/*
 * Fills a row from a player's rank, name and score, and marks the player's own row by colour. It
 * is recognised by its name.
 */
#include "mvc/ui/ladder/LadderFamousItem.h"

#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(LadderFamousItem)

void LadderFamousItem::setUserData(const Value& place) {
    constexpr uint32_t white = 0xFFFFFF, own = 0xFFFF00;
    BaseObject::setUserData(place);
    const Ref<GSnRkIf> row = place.as<GSnRkIf>();
    const bool medal = row->t >= 1 && row->t <= 3;
    uiRank->show(row->t);
    uiRank->setVisible(medal);
    uiBkgd->setVisible(medal);
    txtRank->setText(toText(row->t));
    txtName->setText(row->n);
    txtScore->setText(toText(row->p));
    const uint32_t colour = row->n == QMGameEngine::s().chaPlayer->name ? own : white;
    // The colour is set in both cases, because a row that showed the player may later show someone
    // else.
    for (const Ref<TextField>& field : {txtRank, txtName, txtScore}) field->setColour(colour);
}

} // namespace qm
