/*
 * Runs the battle's view with two cameras, of which `currentCamera` is the one in use. In each
 * step a hovering camera first gets its target and follow point, then the current camera computes
 * its pose, the pose is checked for NaN, and at intervals it is reported as status data. Switching
 * cameras also informs the world, the status data and, for hovering, the UI. Resolution, quality
 * and resizing go to both cameras, so the idle one is ready for a switch.
 */
#include "battle/logic/controller/QMBattleCameraController.h"

#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/model/camera/QMBattleHoverCamera.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/ToolConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Lights.h"

namespace qm {

// Used both when the camera changes and in the regular status, so the two kinds of record agree.
static constexpr int32_t FIRSTPERSON_CODE = 1, HOVER_CODE = 2;

QMBattleCameraController::QMBattleCameraController()
    : firstpersonCamera(make<QMBattleFirstPersonCamera>()), hoverCamera(make<QMBattleHoverCamera>()) {
    // Only picks the start value. The world gets its camera in `setCameraType`.
    currentCamera = hoverCamera;
}
QMBattleCameraController::~QMBattleCameraController() = default;

void QMBattleCameraController::init(const Ref<ToolConfig>& config) {
    firstpersonCamera->init(config);
    hoverCamera->init(config);
    setBrightness(config->brightness);
    reset();
}

// Forgets the watched player but keeps the current camera and the queue of partners to watch next.
void QMBattleCameraController::reset() {
    _hoverTarget = nullptr;
    firstpersonCamera->resetFov();
    hoverCamera->resetFov();
}

void QMBattleCameraController::dispose() {
    // The checks allow a second call, as the first one leaves all three references null.
    if (firstpersonCamera) firstpersonCamera->dispose();
    if (hoverCamera) hoverCamera->dispose();
    currentCamera = nullptr, firstpersonCamera = nullptr, hoverCamera = nullptr;
}

// --- Which camera ------------------------------------------------------------------------------------------------

bool QMBattleCameraController::isHovering() const { return currentCamera == hoverCamera; }

void QMBattleCameraController::setCameraType(std::string_view type) {
    // `currentCamera` is set before the shared steps below, which all read it. An unknown type
    // throws before anything has changed.
    if (type == FIRSTPERSON) {
        currentCamera = firstpersonCamera;
    } else if (type == HOVER) {
        currentCamera = hoverCamera;
        // The first-person view and the weapon sight are hidden here; switching back doesn't show
        // them in this method.
        firstpersonCamera->setFPVisible(false);
        QMUIDataCollector::instance().addUIData(make<WeaponSightHideData>());
    } else {
        throw Error("Wrong type of camera!");
    }
    QMBattle::getInstance()->world->setCamera(currentCamera->camera());
    QMStatusDataCollector::instance().addStatusData(make<CameraChgData>(isHovering() ? HOVER_CODE : FIRSTPERSON_CODE));
    onResize();
}

// --- Whom it follows ---------------------------------------------------------------------------------------------

Ref<QMBattleCharacter> QMBattleCameraController::fpTarget() const { return firstpersonCamera->player(); }

void QMBattleCameraController::setFistPersonTarget(const Ref<QMBattleCharacter>& player) {
    firstpersonCamera->setTarget(player);
}

// While hovering, `followHoverTarget` overwrites this point in each step in which the watched
// character has a model. A point set here therefore lasts only without such a target.
void QMBattleCameraController::relocateHoverCamera(const Vector3& pos) { hoverCamera->followPoint = pos; }
void QMBattleCameraController::resetHoverCamera() { hoverCamera->resetDistance(); }

// Takes partners from a queue that is refilled only when it is empty at the start of a call. With
// valid partners A, B and C, three calls give A, B and C, and the fourth fills the queue again. If
// the rest of an old queue yields nobody, the result is false and the next call refills. While the
// local player is dying, nothing changes.
bool QMBattleCameraController::onChangeHoverTarget() {
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    const Ref<QMBattlePlayerController>& players = battle->playerController;
    if (!players || !players->localPlayer || players->localPlayer->character()->isDying) return false;
    if (_hoverTargets.empty()) {
        const auto partners = players->playersInSameSide();
        _hoverTargets.assign(partners.begin(), partners.end());
    }
    while (!_hoverTargets.empty()) {
        // The queue holds weak references, so a player who has been released since then comes out
        // as null and is skipped.
        const Ref<QMBattleNetPlayer> next = _hoverTargets.front().lock();
        _hoverTargets.erase(_hoverTargets.begin());
        _hoverTarget = next;
        if (next && battle->modeController->mode->isPartnership(next, players->localPlayer)) return true;
    }
    return false;
}

/// Whether the watched player is gone. A dead one is still watched while he falls.
static bool isGone(const Ref<QMBattleNetPlayer>& target) {
    const Ref<QMBattleCharacter> character = target ? target->character() : nullptr;
    // A character with 0 hp counts as gone only once `isDying` is false. A missing target or
    // character counts as gone at once.
    return !character || (character->hp <= 0 && !character->isDying);
}

static bool isLocalPlayerDying() {
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    return players && players->localPlayer && players->localPlayer->character()->isDying;
}

void QMBattleCameraController::followHoverTarget() {
    constexpr double height = 120;
    // The rotation is reset only when a new partner was found. This comes before the target is
    // read below, so the new one is followed in the same step.
    if (isGone(hoverTarget()) && onChangeHoverTarget()) hoverCamera->resetRotation();
    if (!isLocalPlayerDying()) hoverCamera->keepTargetInView();
    const Ref<QMBattleNetPlayer> target = hoverTarget();
    // Without a character or model the follow point stays where it was. Otherwise it lies 120
    // above the model: a model at z 40 gives z 160.
    if (const auto character = target ? target->character() : nullptr; character && character->model)
        relocateHoverCamera(character->model->position() + Vector3{0, 0, height});
}

// --- A step ------------------------------------------------------------------------------------------------------

void QMBattleCameraController::update(double deltaTime) {
    if (isHovering()) followHoverTarget();
    currentCamera->update(deltaTime);
    // Between the camera's update and the status, so that the status is built from the repaired
    // pose.
    guardPose();
    // The counter starts at 1, so four calls return here with 1 to 4 and the fifth, with 5, sends
    // the status. Setting it back to 1 repeats this cycle and keeps the number small.
    if (_statusCount++ % 5 != 0) return;
    _statusCount = 1;
    sendStatus();
}

/// The visible models of the player whom the hovering camera watches: body, weapon and adornments.
std::vector<Ref<Node3D>> QMBattleCameraController::watchedBody() const {
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    const Ref<QMBattleNetPlayer> target = hoverTarget();
    // With no watched player, the local player's own body is taken.
    const Ref<QMBattleCharacter> character = target ? target->character() : players->localPlayer->character();
    if (!character) return {};
    std::vector<Ref<Node3D>> body{character->model};
    if (character->currentWeapon) body.push_back(character->currentWeapon->model());
    for (const Ref<QMBattleAdornment>& adornment : character->adornmentList) body.push_back(adornment->model);
    // Models that are already hidden must drop out, because `buildDrawUnits` makes everything in
    // this list visible again.
    std::erase_if(body, [](const Ref<Node3D>& model) { return !model || !model->visible; });
    return body;
}

// Hides the watched body just while the draw units are built, so that a camera standing in it
// doesn't see it from inside. The flags are restored right after, for whatever else reads them.
void QMBattleCameraController::buildDrawUnits() {
    std::vector<Ref<Node3D>> hidden;
    if (isHovering() && hoverCamera->isInBody()) hidden = watchedBody();
    for (const Ref<Node3D>& model : hidden) model->visible = false;
    currentCamera->camera()->buildDrawUnits();
    for (const Ref<Node3D>& model : hidden) model->visible = true;
}

/// Lists the coordinates that are NaN, each as `word` and its axis.
static std::string badOnes(const std::string& word, double x, double y, double z) {
    // Stays empty when all three numbers are valid. With "rot" and NaN for x and z it becomes "rot
    // x;rot z;".
    std::string names;
    if (std::isnan(x)) names += word + " x;";
    if (std::isnan(y)) names += word + " y;";
    if (std::isnan(z)) names += word + " z;";
    return names;
}

// Rotation and position are checked apart, so a bad rotation leaves a good position alone. Within
// each, one NaN replaces all three values.
void QMBattleCameraController::guardPose() {
    Camera& camera = *currentCamera->camera();
    if (const std::string bad = badOnes("rot", camera.rotationX, camera.rotationY, camera.rotationZ); !bad.empty()) {
        debugLine("camera rotation calc error!!! " + bad + " is NaN!!");
        camera.rotationX = -std::numbers::pi / 2;
        camera.rotationY = camera.rotationZ = 0;
    }
    if (const std::string bad = badOnes("pos", camera.x, camera.y, camera.z); !bad.empty()) {
        debugLine("camera position calc error!!! " + bad + " is NaN!");
        camera.setPosition({});
    }
}

static FrameForm::Transform rowsOf(const Transform& t) {
    return {t.a, t.b, t.c, t.d, t.e, t.f, t.g, t.h, t.i, t.j, t.k, t.l};
}

void QMBattleCameraController::sendStatus() {
    const Camera& camera = *currentCamera->camera();
    // Stays 0 when nobody is followed. The hover target is a player and has the id itself; the
    // first-person target is a character, so the id comes from the player it belongs to.
    int32_t followed = 0;
    if (isHovering()) {
        if (const auto target = hoverTarget()) followed = toInt32(target->bid());
    } else if (const auto target = fpTarget()) {
        followed = toInt32(target->belongTo()->bid());
    }
    QMStatusDataCollector::instance().addStatusData(make<CameraStatusData>(
        isHovering() ? HOVER_CODE : FIRSTPERSON_CODE, camera.x, camera.y, camera.z, followed,
        rowsOf(camera.worldToCamera()), toInt32(camera.viewWidth), toInt32(camera.viewHeight), camera.fov));
}

// --- Settings ----------------------------------------------------------------------------------------------------

void QMBattleCameraController::onResize() {
    firstpersonCamera->onReize();
    hoverCamera->onReize();
}

void QMBattleCameraController::resetResolution(int32_t viewLevel, double width, double height) {
    firstpersonCamera->resetResolution(viewLevel, width, height);
    hoverCamera->resetResolution(viewLevel, width, height);
}

void QMBattleCameraController::setQuality(int32_t quality) {
    firstpersonCamera->setQuality(quality);
    hoverCamera->setQuality(quality);
}

void QMBattleCameraController::setBrightness(int32_t brightness) {
    // Maps the setting to a factor for the light maps: 0 gives 0.5, 50 gives 1 and 100 gives 1.5.
    // Dividing by 100.0 keeps the fraction. The value is kept per worker, not in a camera.
    perWorker<LightMapBrightness>().value = (brightness + 50) / 100.0;
}

} // namespace qm
