/*
 * Fills a ranking row from a place: rank, name and points first, then an optional badge beside the
 * name. Rows are filled repeatedly with different places, so each fill sets the crown and the
 * colours anew and removes the former badge.
 */
#include "mvc/ui/ladder/MorvaneLadderLeftTopListItemView.h"

#include "hub/QMGameEngine.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(MorvaneLadderLeftTopListItemView)

void MorvaneLadderLeftTopListItemView::built() {
    BaseObject::built();
    icon_crown->setVisible(false);
}

void MorvaneLadderLeftTopListItemView::setUserData(const Value& place) {
    BaseObject::setUserData(place);
    const Ref<GldTInf> row = place.as<GldTInf>();
    // Comes before the badge, which is placed by the width of the name's text.
    setField(row->t, row->n, row->p);
    setAmber(row->isvip ? make<AmberCrestVO>(row->isvip, row->viplevel, row->isyearvip, row->ishighvip) : nullptr);
}

void MorvaneLadderLeftTopListItemView::setField(int32_t rn, const std::string& pn, int32_t pt) {
    constexpr uint32_t white = 0xFFFFFF, first = 0xA7C78F, own = 0xFFFF00;
    const bool crowned = rn >= 1 && rn <= 3;
    icon_crown->setVisible(crowned);
    // The rank picks the crown's frame, so it is shown only for ranks 1 to 3.
    if (crowned) icon_crown->show(rn);
    rankNumber->setText(toText(rn));
    // An empty name leaves the former text standing.
    if (!pn.empty()) playerName->setText(pn);
    point->setText(toText(pt));
    // The own colour goes first: a player in second place is yellow, but still wears the crown.
    const uint32_t colour = pn == QMGameEngine::s().chaPlayer->name ? own : crowned ? first : white;
    for (const Ref<TextField>& field : {rankNumber, playerName, point}) field->setColour(colour);
}

/// Shows the badge after the name, as high as its letters.
void MorvaneLadderLeftTopListItemView::setAmber(const Ref<AmberCrestVO>& y) {
    constexpr double gap = 6;
    if (crest_) crest_->leaveParent();
    crest_ = y ? y->icon() : nullptr;
    if (!crest_) return;
    const TextFormat& letters = playerName->format();
    // Only shrinks: letters of size 12 scale a badge 24 high to 0.5, while one 10 high keeps its
    // size.
    crest_->setScale(std::min(letters.size / crest_->height(), 1.0));
    crest_->setPosition(playerName->x() + playerName->textWidth() + gap,
                        playerName->y() + (playerName->height() - letters.leading - crest_->height()) / 2);
    content->add(crest_);
}

} // namespace qm
