/*
 * Joins the player's figure, the strip of packages and the team's search panel into one screen.
 * built() gives each part its data; after that, this class mostly forwards: everything about
 * members, readiness and the choice of mode goes to `right`, buffs and the figure to `left`. The
 * forwarding calls need built() to have run, as the parts get their data there.
 */
#include "mvc/ui/ladder/MorvaneLadderTeamMatchView.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/ladder/matchStrip.h"
#include "mvc/ui/ladder/MorvaneLadderTeamRightView.h"
#include "mvc/ui/ladder/MorvaneLadderTopLeftView.h"
#include "mvc/ui/packages/MorvanePackageView.h"
#include "mvc/ui/packages/shownWeapon.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

RECORD_TABLE(MorvaneLadderTeamMatchView)

MorvaneLadderTeamMatchView::MorvaneLadderTeamMatchView(const HashMap<Ref<PlayerBattleVO>>& players,
                                                       const HashMap<Ref<PackageVO>>& pks, const Ref<RoomVO>& room)
    : BaseObject("ui.morvane.LadderTeamMatchView", true, true), players_(players), packages_(pks), room_(room) {}
MorvaneLadderTeamMatchView::~MorvaneLadderTeamMatchView() = default;

void MorvaneLadderTeamMatchView::built() {
    BaseObject::built();
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    // The same text that the single player's screen sets for this step.
    ZNetManager::s().ServerMsgStackInfo = "GlMInfRe.newLadderSingleMatchView.showRole.LadderTopLeftView";
    left->initData(own.rid, shownWeapon(packages_), own.adornments());
    smallPackage = addMatchStrip(*this, packages_);
    right->initData(players_, room_);
}

void MorvaneLadderTeamMatchView::destroy() {
    // The strip goes first, while this screen is still in place; it is not in the RECORD list.
    smallPackage->destroy();
    leaveParent();
    BaseObject::destroy();
}

void MorvaneLadderTeamMatchView::startMatch(int32_t predictTime) { right->startMatch(predictTime); }
void MorvaneLadderTeamMatchView::cancelMatch() { right->cancelMatch(); }
// The strip follows `val` here, whereas the single player's screen ignores this call.
void MorvaneLadderTeamMatchView::packageResetEnable(bool val) { smallPackage->setInteractiveEnable(val); }
void MorvaneLadderTeamMatchView::addPlayer(const Ref<PlayerBattleVO>& player, const Ref<RoomVO>& room) {
    right->addPlayer(player, room);
}
// The argument is not used: the panel draws its places anew from the shared members, so the player
// must be gone from them before this call.
void MorvaneLadderTeamMatchView::removePlayer(const Ref<PlayerBattleVO>&) { right->removePlayer(); }
void MorvaneLadderTeamMatchView::resetMatchButton(bool isMatching) { right->resetMatchButton(isMatching); }
void MorvaneLadderTeamMatchView::resetModeMap(bool val, bool changeHost) { right->resetModeMap(val, changeHost); }
void MorvaneLadderTeamMatchView::setModeMap(int32_t mapId, int32_t modeId) { right->setModeMap(mapId, modeId); }
void MorvaneLadderTeamMatchView::startReady(int32_t status) { right->startReady(status); }
void MorvaneLadderTeamMatchView::setReady(const std::string& aid, int32_t status) { right->setReady(aid, status); }
void MorvaneLadderTeamMatchView::cancelReady(int32_t status) { right->cancelReady(status); }
void MorvaneLadderTeamMatchView::refreshBuff() { left->showBuff(); }

void MorvaneLadderTeamMatchView::refreshWeapon(const HashMap<Ref<PackageVO>>& pks) {
    // The weapon comes from `pks`, and the stored `packages_` stay as they are.
    left->refreshRole(QMGameEngine::s().chaPlayer->rid, shownWeapon(pks));
    smallPackage->refresh();
}

} // namespace qm
