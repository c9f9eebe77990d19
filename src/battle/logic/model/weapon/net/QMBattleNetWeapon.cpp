/*
 * Shows a remote player's weapon in the world and widens its spread with each attack. Putting it
 * away merely hides the model; `dispose` takes it out of the world.
 */
#include "battle/logic/model/weapon/net/QMBattleNetWeapon.h"

#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/FrontSightVO.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

void QMBattleNetWeapon::init(const Ref<WeaponVO>& weaponVO) {
    QMBattleWeapon::init(weaponVO);
    QMGameEngine::s().debugText->appendText("-------initing net weapon: " + weaponVO->name + "--------");
}

void QMBattleNetWeapon::active() {
    QMBattleWeapon::active();
    _model->visible = true;
    QMBattle::getInstance()->world->addObject(_model);
}

void QMBattleNetWeapon::deactive() {
    QMBattleWeapon::deactive();
    if (_model) _model->visible = false;
}

void QMBattleNetWeapon::dispose() {
    QMBattleWeapon::dispose();
    // The model may be missing, and it is cleared below, so a second call has nothing left to
    // remove.
    if (_model) QMBattle::getInstance()->world->removeObject(_model);
    _model = nullptr;
}

void QMBattleNetWeapon::attackOnce(int32_t type) {
    QMBattleWeapon::attackOnce(type);
    const FrontSightVO& sight = *vo()->frontSight;
    // Grows with the logarithm of the count: ln 2 = 0.69 at 1, ln 3 = 1.10 at 2.
    runningFireExpand(std::log(runningFireCnt + 1) * sight.runningFireLn + sight.runningFireCoefficient);
}

} // namespace qm
