/*
 * Shows one player as a row of the friend panel, either as an ordinary entry or as a friend
 * request. `setData` can be called repeatedly and redraws the whole row, with colour and state
 * worked out by the two helpers. A click follows the same distinction through `isMsg`: a request
 * sends `PROMPT`, which `FriendMediator` answers with a question, and an ordinary entry opens the
 * menu.
 */
#include "mvc/ui/friend/MorvaneFriendItem.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/friend/FriendTipView.h"
#include "mvc/vo/VipVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/utils/TextFieldUtil.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Friend.h"

namespace qm {

RECORD_TABLE(MorvaneFriendItem)

namespace {

constexpr int32_t ONLINE = 1;

uint32_t colourOf(const PlayerBroadcastInfo& player) {
    if (player.st != ONLINE) return MorvaneFriendItem::OFF_LINE_COLOR;
    // Being offline takes precedence over the VIP colour, which needs both a level and a quality
    // above 0.
    if (player.vl <= 0 || player.quality <= 0) return MorvaneFriendItem::ON_LINE_COLOR;
    const Ref<VipVO> member =
        VipVO::BoxVO(VipAdvanceConfig::getVO(toText(player.quality)), VipLevelConfig::getVO(toText(player.vl)));
    return member ? member->color : MorvaneFriendItem::ON_LINE_COLOR;
}

std::string stateOf(const PlayerBroadcastInfo& player) {
    const std::string online = lang("online");
    if (player.st == ONLINE) return online;
    const double away = QMGameEngine::getServerTime() - player.lastlogouttime;
    // A logout time that isn't a number counts as no time away, which ends up as one minute below.
    const DateUtil::Split since = DateUtil::parseDate(std::isnan(away) ? 0 : away);
    // Only the largest unit is named, so one day and two hours away reads as one day. Less than a
    // minute is rounded up to one.
    if (since.day >= 7) return lang("chaoguoyizhou");
    if (since.day > 0) return lang("beforeDays", since.day) + online;
    if (since.hours > 0) return lang("beforeHours", since.hours) + online;
    return lang("beforeMinutes", std::max(since.minutes, 1)) + online;
}

} // namespace

void MorvaneFriendItem::built() {
    Button::built();
    for (const auto& picture : {vip, lv}) {
        picture->fitToBg = picture->keepScale = true;
        picture->setInteractiveEnable(false);
    }
    msgIcon->pointer = msgIcon->childPointer = false;
    clickHandler = bind(this, &MorvaneFriendItem::onClick);
}

void MorvaneFriendItem::changeTextColor(uint32_t colour) {
    txtName->setColour(colour);
    txtTeam->setColour(colour);
}

void MorvaneFriendItem::setData(const Ref<PlayerBroadcastInfo>& player, bool inHall) {
    // Without a player, the row keeps what it showed before.
    if (!player) return;
    player_ = player;
    // Needed when the row is reused: a player without a VIP icon adds none, so the previous
    // player's would remain.
    vip->clear();
    lv->clear();
    changeTextColor(colourOf(*player));
    txtName->setText(player->n);
    TextFieldUtil::truncateToFit(txtName);
    txtTeam->setText(player->isMsg ? "" : stateOf(*player));
    TextFieldUtil::truncateToFit(txtTeam);
    if (const Ref<Clip> icon = VipVO::getVipChatIcon(player->vl, player->quality)) vip->addSimpleIcon(icon);
    // In the hall, `l` is treated as experience and converted to a rank; elsewhere it is treated
    // as a level.
    lv->addBmp(
        uiPicture("ui.level." + (inHall ? LevelInfo::getRankFromExp(player->l) : LevelInfo::getRank(player->l))));
    msgIcon->setVisible(player->isMsg);
    own->setVisible(PlayerMenu::isOwn(*player));
}

void MorvaneFriendItem::onClick() {
    if (!player_) return;
    // Passing the old menu lets `open` close it, so a row never has two. A click on one's own row
    // does nothing.
    if (player_->isMsg) dispatchEvent(make<FriendEvent>(FriendEvent::PROMPT, true, false, player_));
    else if (!PlayerMenu::isOwn(*player_)) menu_ = FriendTipView::open(Ref(this), player_, menu_);
}

} // namespace qm
