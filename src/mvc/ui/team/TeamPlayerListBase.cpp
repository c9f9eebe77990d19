/*
 * Holds the clan detail, the player's own clan record and the members on display for lists whose
 * rows derived classes draw. `setUserData` stores the detail and hands its members to `show`,
 * which sets the list's length. The two buttons change nothing here: they dispatch a `TeamEvents`
 * from this object for a listener to act on.
 */
#include "mvc/ui/team/TeamPlayerListBase.h"

#include "config/LanManager.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamPlayerListBase)

static constexpr int32_t ONLINE = -1;

void TeamPlayerListBase::built() {
    BaseObject::built();
    btnDismiss->setLabel(lang("teamDismiss"));
    btnDismiss->clickHandler = guarded(this, [this] { send(TeamEvents::DISMISS); });
    btnDismiss->setVisible(false);
    btnQuit->setLabel(lang("teamQuit"));
    btnQuit->clickHandler = guarded(this, [this] { send(TeamEvents::QUIT_TEAM); });
    using Scenes = SceneStateConstants;
    // The scene is read once, while the panel is built; in either of these two states both leaving
    // buttons are disabled.
    const bool inSquad =
        Scenes::state() == Scenes::TEAM_BATTLE_HALL_STATE || Scenes::state() == Scenes::TEAM_BATTLE_ROOM_STATE;
    for (const Ref<TextButton>& leaving : {btnQuit, btnDismiss}) leaving->setDisable(inSquad);
    list->setSlider(slider);
}

void TeamPlayerListBase::send(const char* event) { dispatchEvent(make<TeamEvents>(event)); }

void TeamPlayerListBase::setTeamPlayer(const Ref<TpIfR>& player) {
    _player = player;
    btnDismiss->setVisible(player->lv >= MIf::COMMANDER);
}

// A detail that is null or whose `tid` isn't above 0 is stored, but the rows stay as they are.
void TeamPlayerListBase::setUserData(const Value& detail) {
    BaseObject::setUserData(detail);
    _detail = detail.as<TIfR>();
    if (_detail && _detail->tid > 0) show(_detail->pIfs);
}

void TeamPlayerListBase::show(const List<Ref<MIf>>& members) {
    _shown = members;
    list->setLength(_shown.size());
}

void TeamPlayerListBase::addMember(const Ref<PIf>& player) {
    if (!_detail) return;
    const auto member = make<MIf>();
    member->lv = MIf::GENERAL;
    member->n = player->n;
    member->l = player->l;
    member->uid = player->uid;
    // Whole days since `t`: 2.5 days give 2, and less than a day gives 0, which stays distinct
    // from `ONLINE` (-1).
    member->dn = player->t == ONLINE ? ONLINE : toInt32((QMGameEngine::getServerTime() - player->t) / DateUtil::DAY);
    if (const auto identities = TeamMemberIdentityConfig::getAll(); !identities.empty())
        member->idt = identities.front()->identity; // the identity of members without any activity
    _detail->pIfs.push(member);
    // The call is virtual, so a derived list filters and sorts the new member like the others.
    setUserData(_detail);
}

} // namespace qm
