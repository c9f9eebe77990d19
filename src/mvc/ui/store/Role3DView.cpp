/*
 * Wraps a `ModelView` that shows a figure or a weapon, and keeps role, adornments and team so that
 * the look can be worked out again. A change of look follows one path: set the model, call
 * `dress`, then `record` the frames anew. Turning only changes the angle of the view and records
 * nothing.
 */
#include "mvc/ui/store/Role3DView.h"

#include "battle/render/assets/Model3DViewUtil.h"
#include "config/roleEquip/RoleEquipConfig.h"
#include "mvc/ui/common/components/ModelView.h"
#include "mvc/vo/player/PlayerVO.h"

#include <cmath>

namespace qm {

// The mode is passed on to `ModelView` as it is, so both sets of numbers have to agree.
static_assert(Role3DView::WEAPON_MODE == Model3DViewUtil::WEAPON &&
              Role3DView::ROLE_MODE == Model3DViewUtil::CHARACTER);

Role3DView::Role3DView(const Ref<PlayerVO>& player, const std::string& weaponId, int32_t mode, int32_t frameNum,
                       int32_t width, int32_t height, double cameraDist, double viewScale)
    : _mode(mode), _frameNum(frameNum), _roleId(player->rid), _adornments(player->adornments()) {
    _view =
        make<ModelView>(mode, mode == WEAPON_MODE ? weaponId : toText(_roleId), width, height, cameraDist, viewScale);
    _view->record(frameNum);
    if (mode == ROLE_MODE) _view->model->setChaWeaponId(weaponId);
    add(_view);
    dress();
    setFramed(true);
}

// The result depends on role and team as well as on the adornments, so a change to one of them has
// to come through here. A lone weapon wears nothing.
void Role3DView::dress() {
    if (_mode == ROLE_MODE)
        _view->model->setAdornments(List<int32_t>::of(RoleEquipConfig::getAdornments(_adornments, _roleId, _team)));
}

void Role3DView::refreshRole(int32_t roleId, const std::string& weaponId, const std::vector<int32_t>& adornments) {
    _roleId = roleId;
    _adornments = adornments;
    _view->model->setChaId(toText(roleId));
    _view->model->setChaWeaponId(weaponId);
    dress();
    // Frames recorded earlier show the old look, so they are taken again after the last change to
    // the model.
    _view->record(_frameNum);
    if (_mode == WEAPON_MODE) resetAngle();
}

void Role3DView::setTeam(int32_t team) {
    _team = team;
    _view->model->setChaTeam(team);
    dress();
    _view->record(_frameNum);
}

// --- Turning -----------------------------------------------------------------------------------------------------

double Role3DView::rotZ() const { return _view->rotZ; }
void Role3DView::setRotZ(double angle) { _view->rotZ = angle; }
// A quarter turn either way: about 1.57 for a weapon, -1.57 for a figure.
void Role3DView::resetAngle() { _view->rotZ = _mode == WEAPON_MODE ? M_PI / 2 : -M_PI / 2; }

void Role3DView::advance() {
    // Radians per call: a full turn takes about 126 calls. While drawing is stopped, the angle
    // stays.
    constexpr double step = 0.05;
    if (rotate && _view->running) _view->rotZ += clockwise ? step : -step;
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void Role3DView::stopRender() { _view->running = false; }
void Role3DView::continueRender() { _view->running = true; }

void Role3DView::destroy() {
    stopRender();
    _view->leaveParent();
    BaseObject::destroy();
}

} // namespace qm
