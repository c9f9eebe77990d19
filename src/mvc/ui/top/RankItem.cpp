/*
 * Fills one row of a ranking with a player or with a clan. Both entry points run through the same
 * helpers for rank, texts, trend and crest and set each of these anew, so a row can be filled
 * again with the other kind. `index` decides the background and the default colour, while the rank
 * in the data decides between medal and number. `built` must have run first, because placing a
 * name needs the position it reads from the skin.
 */
#include "mvc/ui/top/RankItem.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(RankItem)

static constexpr uint32_t WHITE = 0xFFFFFF, FIRST = 0xA7C78F, OWN = 0xFFFF00, UP = 0x00FF00, DOWN = 0xFF0000;
static constexpr int FIRSTS = 3; // number of top places with another background

void RankItem::built() {
    BaseObject::built();
    // Read once, before `placeName` moves and widens the field; later the skin's own values could
    // no longer be read from it.
    nameX_ = txtName->x();
    nameWidth_ = txtName->width();
}

void RankItem::setData(const TopInfo& player, int index) {
    placeName(false);
    lv->addBmp(uiPicture("ui.level." + LevelInfo::getRank(player.lv)));
    showRank(player.t, index);
    // The own row is found by account, and its colour goes before that of the top places: at index
    // 1 the player sees himself in `OWN`, not in `FIRST`.
    const bool own = player.id && player.id->aid == QMGameEngine::s().chaPlayer->account;
    showTexts(player.n, player.td, own ? OWN : index < FIRSTS ? FIRST : WHITE);
    showTrend(player.cs);
    showCrest(&player);
}

void RankItem::setTeamData(const TTopInfo& clan, int index) {
    placeName(true);
    lv->clear();
    showRank(clan.t, index);
    showTexts(clan.n, toText(clan.v), index < FIRSTS ? FIRST : WHITE);
    showTrend(clan.cs);
    showCrest(nullptr);
}

/// Places the name: a player's beside his badge, a clan's centred across both places, because clans have no badge.
void RankItem::placeName(bool clan) {
    TextFormat format = txtName->format();
    format.align = clan ? TextAlign::centre : TextAlign::left;
    txtName->setFormat(format);
    const double x = clan ? lv->x() : nameX_;
    txtName->setX(x);
    // Keeps the right edge where it was. With the badge at 40 and the name at 70, 100 wide, a
    // clan's name starts at 40 and is 130 wide, so both end at 170.
    txtName->setWidth(nameX_ + nameWidth_ - x);
}

void RankItem::showRank(int32_t rank, int index) {
    int32_t medal = 1;
    for (const Ref<Clip>& icon : {rankIcon1, rankIcon2, rankIcon3}) icon->setVisible(rank == medal++);
    // The loop leaves `medal` at 4, so a number appears from rank 4 on. Ranks 1 to 3 show their
    // medal instead, and a rank below 1 shows neither.
    txtRank->setVisible(rank >= medal);
    txtRank->setText(toText(rank));
    bg1->setVisible(index >= FIRSTS);
    bg2->setVisible(index < FIRSTS);
}

void RankItem::showTexts(const std::string& name, const std::string& value, uint32_t colour) {
    for (const Ref<TextField>& field : {txtRank, txtName, txtExp}) field->setColour(colour);
    txtName->setText(name);
    txtExp->setText(value);
}

void RankItem::showTrend(int32_t trend) {
    txtTrend->setColour(trend == 1 ? UP : trend == 2 ? DOWN : WHITE);
    txtTrend->setText(trend == 1 ? "↑" : trend == 2 ? "↓" : trend == 3 ? "---" : text("top_newin"));
}

void RankItem::showCrest(const TopInfo* player) {
    // The old crest must go first, or it would stay beside the new one when the row is filled
    // again.
    if (crest_) crest_->leaveParent();
    crest_ =
        player ? AmberCrestVO(player->isvip, player->viplevel, player->isyearvip, player->ishighvip).icon() : nullptr;
    if (!crest_) return;
    crest_->setPosition(lv->x() - crest_->width(), lv->y() + (lv->height() - crest_->height()) / 2);
    lv->parent()->add(crest_);
}

} // namespace qm
