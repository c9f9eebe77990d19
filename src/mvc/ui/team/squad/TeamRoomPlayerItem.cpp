/*
 * Displays one place of a squad's room: a member, an invitation to fill it, or a lock. `_player`
 * decides what may be shown, so `initData` or `addPlayer` must set it before `setReady` or
 * `setHost` can have their effect. Clicks on the buttons are passed on as `TeamEvents`.
 */
#include "mvc/ui/team/squad/TeamRoomPlayerItem.h"

#include "config/LanManager.h"
#include "config/roleEquip/RoleEquipConfig.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMaskButton.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamRoomPlayerItem)

void TeamRoomPlayerItem::built() {
    MemberCard::built();
    lock->setVisible(false);
    txtHost->setText(lang("teamBattleLeader"));
    btnInvite->clickHandler = guarded(this, [this] { dispatchEvent(make<TeamEvents>(TeamEvents::INVITE_CLICK)); });
    btnDelete->clickHandler = guarded(this, [this] {
        const auto event = make<TeamEvents>(TeamEvents::KICK_CLICK);
        // Read at the click, so the event names whoever has the place then. `setHost` shows the
        // button only for a place with a member.
        event->userId = _player->aid->aid;
        dispatchEvent(event);
    });
}

void TeamRoomPlayerItem::initData(const Ref<SdMBcIf>& member) {
    if (member) addPlayer(member);
    else removePlayer();
}

// Needs a member in the place; `setHost` tests for one before it asks.
bool TeamRoomPlayerItem::isOwn() const { return _player->aid->aid == QMGameEngine::s().chaPlayer->account; }

void TeamRoomPlayerItem::addPlayer(const Ref<SdMBcIf>& member) {
    const std::string unknown = toText(PropIDConstants::QM_BOMB);
    constexpr int32_t side = 1;
    // Comes first, because `setReady` and `isOwn` both read `_player`.
    _player = member;
    showMember(member->n, false);
    if (member->iC) showState(LEADS);
    else setReady(member->st);
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    // The player's own role and adornments come from his `PlayerVO`, those of others from the
    // squad's record.
    const int32_t role = isOwn() ? own.rid : member->rid;
    // A `wid` of 0 is replaced by the id of `QM_BOMB`.
    showFigure(role, member->wid ? toText(member->wid) : unknown,
               RoleEquipConfig::getAdornments(isOwn() ? own.adornments() : member->ornms.items(), role, side));
}

void TeamRoomPlayerItem::removePlayer() {
    _player = nullptr;
    showInvitation();
}

void TeamRoomPlayerItem::setHost(bool on) {
    _host = on;
    // The captain can kick neither himself nor an empty place.
    if (on) btnDelete->setVisible(_player && !_player->iC && !isOwn());
}

void TeamRoomPlayerItem::setReady(int32_t status) {
    constexpr int32_t notReady = 0, ready = 1;
    if (!_player || _player->iC) return;
    txtReady->setText(lang(status == ready ? "ready_stat" : "inBattle_stat"));
    // Status 2 shares the READY look with status 1 and differs only in its text.
    showState(status == notReady ? NOT_READY : READY);
}

void TeamRoomPlayerItem::updateWeapon(const std::string& weapon) {
    constexpr int32_t side = 1;
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    showFigure(own.rid, weapon, RoleEquipConfig::getAdornments(own.adornments(), own.rid, side));
}

void TeamRoomPlayerItem::setDisable(bool on) {
    _disable = on;
    lock->setVisible(on);
    // An open place offers the invitation only while nobody is in it.
    btnInvite->setVisible(!on && !_player);
    setFilters(on ? std::vector<Filter>{Button::DISABLE_FILTER} : std::vector<Filter>{});
    setInteractiveEnable(!on);
}

} // namespace qm
