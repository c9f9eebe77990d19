/*
 * The common part of a member's row: level, name, post, when he was last online, a button to
 * manage him and a menu on his name. `setUserData()` stores the member in `_member`, on which
 * `colour()`, the button and the menu then rely. A derived class supplies the post's name and the
 * button's notification. The row owns its open menu and closes it when it gets another member or
 * is destroyed.
 */
#include "mvc/ui/team/TeamPlayerItemBase.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/friend/FriendTipView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamPlayerItemBase)

static constexpr int32_t ONLINE = -1;

// Weeks are rounded down: 6 gives six days, 13 one week, 27 three weeks, and from 28 on it is a
// month. -1 means online, so it must be tested before the range that counts as today.
static std::string lastSeen(int32_t days) {
    constexpr int32_t week = 7;
    if (days == ONLINE) return lang("online");
    if (days <= 0) return lang("today");
    if (days < week) return lang("beforeDays", days);
    if (days < 4 * week) return lang("beforeWeeks", days / week);
    return lang("beforeOneMonth");
}

static bool isOwn(const MIf& member) { return member.uid && member.uid->aid == QMGameEngine::s().chaPlayer->account; }

void TeamPlayerItemBase::built() {
    BaseObject::built();
    iconLevel->fitToBg = iconLevel->keepScale = true;
    btnOperation->setLabel(lang("teamManage"));
    // `_member` is read at the click, not now, so a reused row sends the member that it currently
    // shows.
    btnOperation->clickHandler = guarded(this, [this] { sendNotification(_manages, _member); });
    txtName->addEventListener("click", bind(this, &TeamPlayerItemBase::onName));
}

void TeamPlayerItemBase::destroy() {
    closeMenu();
    BaseObject::destroy();
}

void TeamPlayerItemBase::setHasMemberRight(bool on) { btnOperation->setDisable(!on); }
bool TeamPlayerItemBase::hasMemberRight() const { return !btnOperation->disable(); }

void TeamPlayerItemBase::setUserData(const Value& member) {
    const auto shown = member.as<MIf>();
    // Without a member the row keeps its previous content.
    if (!shown) return;
    BaseObject::setUserData(member);
    // Must precede the assignment, or the change couldn't be noticed. Setting the same record
    // again leaves an open menu alone.
    if (shown != _member) closeMenu();
    _member = shown;

    const bool own = isOwn(*shown);
    iconLevel->clear();
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(shown->l)));
    txtLevel->setText(text("lvl_" + toText(shown->l)));
    // The player's own name comes from his local profile instead of the clan's record.
    txtName->setText(own ? QMGameEngine::s().chaPlayer->name : shown->n);
    txtPost->setText(postName(shown->lv));
    txtOnline->setText(lastSeen(shown->dn));
    for (const Ref<TextField>& field : {txtLevel, txtName, txtPost, txtOnline}) field->setColour(colour());
    // Only other members who are online can be clicked to open the menu.
    txtName->pointer = shown->dn == ONLINE && !own;
    txtName->handCursor = txtName->pointer;
}

// Requires `_member` to be set. The player's own colour takes precedence over the one for being
// online.
uint32_t TeamPlayerItemBase::colour() const {
    return isOwn(*_member) ? OWN_COLOR : _member->dn == ONLINE ? ON_LINE_COLOR : OFF_LINE_COLOR;
}

// --- His menu ----------------------------------------------------------------------------------------------------

void TeamPlayerItemBase::onName() {
    const auto player = make<PlayerBroadcastInfo>();
    player->aid = make<UserID>();
    player->aid->aid = _member->uid->aid;
    player->aid->pf = _member->uid->pf;
    player->l = _member->l;
    player->n = _member->n;
    player->st = 1; // online, even if he isn't: else the menu's chat entry would refuse him
    // The previous menu is handed over and replaced by the result, so the row keeps track of just
    // one.
    _menu = FriendTipView::open(Ref(this), player, _menu);
}
void TeamPlayerItemBase::closeMenu() {
    // `_menu` is emptied before the menu is disposed of, so a nested or repeated call finds
    // nothing left to close.
    if (const Ref<FriendTipView> menu = std::exchange(_menu, nullptr)) menu->dispose();
}

} // namespace qm
