/*
 * Shows one friend as a row: badge, level, team, name and, for a member, a crest behind the name.
 * A row can be filled again with another friend, so each filling replaces what the last one left.
 */
#include "mvc/ui/invite/InviteItem2.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/vo/AmberCrestVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/Invite.h"

namespace qm {

RECORD_TABLE(InviteItem2)

void InviteItem2::built() {
    BaseObject::built();
    iconLevel->fitToBg = iconLevel->keepScale = true;
}

void InviteItem2::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const GetFriendListInfo& player = *data.as<GetFriendListInfo>();
    iconLevel->clear();
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(player.lv)));
    txtLevel->setText(text("lvl_" + toText(player.lv)));
    txtTeam->setText(player.zd.empty() ? "" : text(player.zd));
    txtName->setText(player.n);
    // Must come before `showMembership`, which places the crest by the width of the shortened
    // name.
    for (const auto& field : {txtName, txtTeam}) TextFieldUtil::truncateToFit(field);
    showMembership(player);
}

void InviteItem2::showMembership(const GetFriendListInfo& player) {
    constexpr double gap = 2;
    // The crest of the friend shown before would otherwise stay on the row.
    if (crest_) crest_->leaveParent();
    const auto membership = make<AmberCrestVO>(player.isvip, player.viplevel, player.isyearvip, player.ishighvip);
    crest_ = membership->isAmber ? membership->icon() : Ref<Clip>();
    if (!crest_) return;
    // A name at x 100 that is 60 wide puts the crest at 162. In a row 30 high, a crest of 20 gets
    // y 5.
    crest_->setPosition(txtName->x() + txtName->textWidth() + gap, (height() - crest_->height()) / 2);
    add(crest_);
}

bool InviteItem2::selected() const { return bg->selected(); }
void InviteItem2::setMarked(bool value) { bg->setSelected(value); }

} // namespace qm
