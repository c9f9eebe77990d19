/*
 * Keeps the player's clan data for the clan screens and edits the local copy after an operation.
 * Each edit ends in `fillInfo`, which redraws without a request to the server. While `_teamDetail`
 * is null, edits are dropped.
 */
#include "mvc/ui/team/TeamViewBase.h"

#include "config/team/TeamConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/team/TeamCreateView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamViewBase)

void TeamViewBase::keep(const Ref<TpIfR>& teamInfo) {
    _teamInfo = teamInfo;
    QMGameEngine::s().chaPlayer->teamName = teamInfo->tmN;
}
bool TeamViewBase::hasTeam() const { return _teamInfo && _teamInfo->tid > 0; }

void TeamViewBase::expendTeam(int32_t members) {
    // The sum stops at the configured maximum: with 48 places, 5 more and a maximum of 50, the
    // clan gets 50.
    if (_teamDetail) refreshVol(std::min(_teamDetail->vol + members, TeamConfig::maxVolume()));
}
void TeamViewBase::refreshVol(int32_t places) {
    if (!_teamDetail || _teamDetail->vol == places) return;
    _teamDetail->vol = places;
    fillInfo();
}
void TeamViewBase::updateAnnounce(const std::string& text) {
    if (!_teamDetail) return;
    _teamDetail->amt = text;
    fillInfo();
}
void TeamViewBase::countMembers() {
    if (!_teamDetail) return;
    const std::vector<Ref<MIf>> members = _teamDetail->pIfs.items();
    _teamDetail->mnum = toInt32(members.size());
    _teamDetail->oln = toInt32(std::ranges::count(members, -1, [](const Ref<MIf>& member) { return member->dn; }));
    fillInfo();
}

} // namespace qm
