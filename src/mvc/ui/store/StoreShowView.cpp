/*
 * Shows a turnable figure of the player and redraws it as goods are tried on. The role, weapon and
 * adornments it wears are remembered here. Trying on one of them replaces that one and sends all
 * three through refreshRole, so a new weapon keeps the character and adornments tried before.
 */
#include "mvc/ui/store/StoreShowView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/store/Role3DView.h"
#include "mvc/ui/store/Turning.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(StoreShowView)

static PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

void StoreShowView::built() {
    BaseObject::built();
    tabRole->setLabels({lang("team1"), lang("team2")});
    tabRole->setSelectedIndex(0);
    tabRole->selectedHandler = bind(this, &StoreShowView::onTeam);
    // Comes before Turning is made, which takes the figure that initData creates.
    initData(player().wid);
    _turning = make<Turning>(Ref<BaseObject>(this), _role, btnLeft, btnRight);
    _turning->begin();
}

void StoreShowView::initData(const std::string& weaponId) {
    constexpr double x = 5, y = 33;
    _roleId = player().rid;
    _weaponId = weaponId;
    _adornments = player().adornments();
    _role = make<Role3DView>(Ref(&player()), weaponId, Role3DView::ROLE_MODE, 0, 273, 434, 150, 0.55);
    _role->setPosition(x * places::SCALE, y * places::SCALE);
    _role->setTeam(1);
    add(_role);
}

// --- What he shows -----------------------------------------------------------------------------------------------

void StoreShowView::onTeam(int) { changeRole(_roleId); }

// Serves the team tabs too: onTeam passes the present role, so only the side changes. Tab 0 gives
// team 1, tab 1 gives team 2.
void StoreShowView::changeRole(int32_t roleId) {
    refreshRole(roleId, _weaponId, _adornments);
    if (_role) _role->setTeam(tabRole->index() + 1);
}
void StoreShowView::changeWeapon(const std::string& weaponId) { refreshRole(_roleId, weaponId, _adornments); }
void StoreShowView::updataFashion(const std::vector<int32_t>& adornments) {
    refreshRole(_roleId, _weaponId, adornments);
}
// The empty default list also replaces `_adornments`, so later changes of role or weapon stay
// without them.
void StoreShowView::changeWarehouseRole() { refreshRole(player().rid, player().wid); }

void StoreShowView::refreshRole(int32_t roleId, const std::string& weaponId, const std::vector<int32_t>& adornments) {
    // Without a figure the remembered outfit stays as it is, too.
    if (!_role) return;
    _roleId = roleId;
    _weaponId = weaponId;
    _adornments = adornments;
    _role->refreshRole(roleId, weaponId, adornments);
}

// --- How ---------------------------------------------------------------------------------------------------------

void StoreShowView::resetAngle() {
    if (_role) _role->resetAngle();
}
void StoreShowView::stopRender() {
    if (_role) _role->stopRender();
}
void StoreShowView::continueRender() {
    if (_role) _role->continueRender();
}

void StoreShowView::destroy() {
    // Turning holds the figure as well, so it has to stop before the figure is destroyed.
    if (_turning) _turning->end();
    if (const Ref<Role3DView> role = std::exchange(_role, nullptr)) role->destroy();
    BaseObject::destroy();
}

} // namespace qm
