/*
 * Fills one place of the team panel with a member or, when empty, with an invitation. The buttons
 * are wired once in built() and act on whatever `player_` holds at the time of the click, so a
 * place can be reused for another member. initData() chooses between addPlayer() and
 * removePlayer().
 */
#include "mvc/ui/ladder/MorvaneTeamPlayerItem.h"

#include "config/LanManager.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/ui/packages/shownWeapon.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMaskButton.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

void MorvaneTeamPlayerItem::built() {
    MemberCard::built();
    txtHost->setText(lang("room_owner"));
    btnPlayer->clickHandler = bind(this, &MorvaneTeamPlayerItem::onPlayer);
    btnInvite->clickHandler =
        guarded(this, [this] { dispatchEvent(make<LadderEvent>(LadderEvent::INVITE_CLICK, true)); });
    btnDelete->clickHandler = guarded(this, [this] {
        const auto event = make<LadderEvent>(LadderEvent::KICK_CLICK, true);
        event->player = player_;
        dispatchEvent(event);
    });
}

// Needs a member in the place, as `player_` is read without a test.
void MorvaneTeamPlayerItem::onPlayer() {
    const auto who = make<PlayerBroadcastInfo>();
    who->aid = make<UserID>();
    who->aid->aid = player_->player->account;
    who->aid->pf = player_->player->platform;
    dispatchEvent(make<FriendEvent>(FriendEvent::CHECK, true, false, who));
}

void MorvaneTeamPlayerItem::initData(const Ref<PlayerBattleVO>& player, bool isHost) {
    if (player) addPlayer(player, isHost);
    else removePlayer();
}

void MorvaneTeamPlayerItem::addPlayer(const Ref<PlayerBattleVO>& player, bool isHost) {
    player_ = player;
    const PlayerVO& member = *player->player;
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    // The second argument is true only if the own player leads and this place holds someone else,
    // so a leader's own place is left out.
    showMember(member.name, isHost && member.account != own.account);
    // `player->isHost` tells whether this member leads, while the parameter `isHost` tells whether
    // the own player does.
    if (player->isHost) showState(LEADS);
    else setReady(player->status);
    const std::string unknown = toText(PropIDConstants::QM_BOMB);
    const bool known = !member.wid.empty() && member.wid != "0";
    // The own figure takes its role from the own player's current data. The weapon comes from the
    // member's packages if there are any, else from `wid`; a `wid` that is empty or "0" gives way
    // to `QM_BOMB`.
    showFigure(member.bID == own.bID ? own.rid : member.rid, player->packages.size() > 0 ? shownWeapon(player->packages)
                                                             : known                     ? member.wid
                                                                                         : unknown);
}

void MorvaneTeamPlayerItem::removePlayer() {
    player_ = nullptr;
    showInvitation();
}

void MorvaneTeamPlayerItem::setReady(int32_t status) {
    // Any status but `UNPREPARED` is shown as ready.
    showState(status == PlayerBattleVO::UNPREPARED ? NOT_READY : READY);
}

} // namespace qm
