#include "mvc/ui/team/TeamPlayerItem2.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/friend/FriendTipView.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamPlayerItem2)

static constexpr int32_t ONLINE = -1;

static std::string lastSeen(int32_t days) {
    const LanManager& texts = LanManager::instance();
    constexpr int32_t week = 7;
    if (days == ONLINE) return texts.getLang("online");
    if (days <= 0) return texts.getLang("today");
    if (days < week) return texts.getLang("beforeDays", days);
    if (days < 4 * week) return texts.getLang("beforeWeeks", days / week);
    return texts.getLang("beforeOneMonth");
}

void TeamPlayerItem2::built() {
    BaseObject::built();
    iconLevel->fitToBg = iconLevel->keepScale = true;
    btnOperation->setLabel(LanManager::instance().getLang("teamManage"));
    btnOperation->clickHandler = guarded(this, [this] {
        ApplicationFacade::getInstance().sendNotification(ApplicationConstants::SHOW_TEAM_PLAYER_MANAGE_POPUP, _member);
    });
    txtName->addEventListener("click", bind(this, &TeamPlayerItem2::onName));
}

void TeamPlayerItem2::destroy() {
    closeMenu();
    BaseObject::destroy();
}

void TeamPlayerItem2::setHasMemberRight(bool on) { btnOperation->setDisable(!on); }
bool TeamPlayerItem2::hasMemberRight() const { return !btnOperation->disable(); }

void TeamPlayerItem2::setUserData(const Value& member) {
    const auto shown = member.as<MIf>();
    if (!shown) return;
    BaseObject::setUserData(member);
    if (shown != _member) closeMenu();
    _member = shown;

    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    const bool own = shown->uid && shown->uid->aid == player.account, online = shown->dn == ONLINE;
    iconLevel->clear();
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(shown->l)));
    txtLevel->setText(LanManager::instance().getText("lvl_" + toText(shown->l)));
    txtName->setText(own ? player.name : shown->n);
    txtPost->setText(TeamDutyConfig::getPostName(shown->lv));
    txtOnline->setText(lastSeen(shown->dn));
    txtActiveLevel->setText(TeamMemberIdentityConfig::getIdentityName(shown->idt));
    for (const Ref<TextField>& field : {txtLevel, txtName, txtPost, txtOnline, txtActiveLevel})
        field->setColour(own ? OWN_COLOR : online ? ON_LINE_COLOR : OFF_LINE_COLOR);
    txtName->pointer = online && !own;
    txtName->handCursor = txtName->pointer;

    const int32_t limit = TeamConfig::memberDailyActiveLimit();
    barActive->setValue(limit > 0 ? std::min(double(shown->das) / limit, 1.0) : 0);
    barActive->setTip(Ref<IToolTip>(&ChangeTip::instance()),
                      LanManager::instance().getLang("activeTip", shown->das, limit, shown->tas));
}

// --- His menu ----------------------------------------------------------------------------------------------------

void TeamPlayerItem2::onName() {
    const auto player = make<PlayerBroadcastInfo>();
    player->aid = make<UserID>();
    player->aid->aid = _member->uid->aid;
    player->aid->pf = _member->uid->pf;
    player->l = _member->l;
    player->n = _member->n;
    player->st = 1; // online
    _menu = FriendTipView::open(Ref(this), player, _menu);
}
void TeamPlayerItem2::closeMenu() {
    if (const Ref<FriendTipView> menu = std::exchange(_menu, nullptr)) menu->dispose();
}

} // namespace qm
