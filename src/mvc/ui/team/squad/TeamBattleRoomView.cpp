/*
 * Joins the player's own figure, a strip of weapons and the panel of members into one screen.
 * `built` fills the figure and the strip from `_packages`; the members follow with `setUserData`.
 * Calls about members go straight on to `right`, while a change of weapon has to reach all three
 * parts.
 */
#include "mvc/ui/team/squad/TeamBattleRoomView.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/ladder/matchStrip.h"
#include "mvc/ui/ladder/MorvaneLadderTopLeftView.h"
#include "mvc/ui/packages/MorvanePackageView.h"
#include "mvc/ui/packages/shownWeapon.h"
#include "mvc/ui/team/squad/TeamBattleRoomPlayerPanel.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamBattleRoomView)

TeamBattleRoomView::TeamBattleRoomView(const HashMap<Ref<PackageVO>>& packages)
    : BaseObject("ui.TeamBattleRoomView", true, true), _packages(packages) {}
// Defined here, where the types behind the `Ref` members are complete; the header only declares
// them.
TeamBattleRoomView::~TeamBattleRoomView() = default;

void TeamBattleRoomView::built() {
    BaseObject::built();
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    left->initData(own.rid, shownWeapon(_packages), own.adornments());
    smallPackage = addMatchStrip(*this, _packages);
}

void TeamBattleRoomView::destroy() {
    // `built` makes the strip in code and it isn't among the `RECORD` fields, so it is destroyed
    // explicitly.
    smallPackage->destroy();
    leaveParent();
    BaseObject::destroy();
}

void TeamBattleRoomView::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const auto squad = data.as<JsdR>();
    // Data of another type leaves the members as they were.
    if (!squad) return;
    // Comes before `initData`, which writes the number into the squad's name.
    right->sid = squad->sid;
    right->showWins(squad->lc);
    right->initData(squad->ms);
}

void TeamBattleRoomView::packageResetEnable(bool on) { smallPackage->setInteractiveEnable(on); }
void TeamBattleRoomView::refreshBuff() { left->showBuff(); }

void TeamBattleRoomView::refreshWeapon(const HashMap<Ref<PackageVO>>& packages) {
    // Stored first, because `updateWeapon` chooses the weapon from `_packages`.
    _packages = packages;
    updateWeapon();
}
void TeamBattleRoomView::updateWeapon() {
    const std::string weapon = shownWeapon(_packages);
    left->refreshRole(QMGameEngine::s().chaPlayer->rid, weapon);
    smallPackage->refresh();
    right->updateWeapon(weapon);
}

void TeamBattleRoomView::addPlayer(const Ref<SdMBcIf>& member) { right->addPlayer(member); }
void TeamBattleRoomView::removePlayer(const LvSdBc& left) { right->removePlayer(left); }
void TeamBattleRoomView::kickPlayer(const std::string& account) { right->kickPlayer(account); }
void TeamBattleRoomView::startReady(int32_t status) { right->startReady(status); }
void TeamBattleRoomView::setReady(const std::string& account, int32_t status) { right->setReady(account, status); }
void TeamBattleRoomView::cancelReady(int32_t status) { right->cancelReady(status); }

} // namespace qm
