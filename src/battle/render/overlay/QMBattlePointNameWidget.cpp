/*
 * Finds out which player the local player aims at and shows that player's name below the middle of
 * the screen. `update` limits the search to one in 200 ms; `aimedAt` does the geometry on the
 * render thread's battle data, and its result decides between `showName` and `hide`. Nothing is
 * remembered between searches but the elapsed time, so a name stays until the next search or until
 * the list of roles opens.
 */
#include "battle/render/overlay/QMBattlePointNameWidget.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/hud/ChangeTypeView3D2.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderCamera.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/Stage.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

QMBattlePointNameWidget::QMBattlePointNameWidget() : _nameLable(make<VLabel>(0, 0, 15, FRIEND_COLOR, "")) {
    _nameLable->textStroke(0, 2);
    add(_nameLable);
}
QMBattlePointNameWidget::~QMBattlePointNameWidget() = default;

void QMBattlePointNameWidget::update(double deltaTime) {
    constexpr int32_t CHECK_PERIOD = 200;
    checkCount += QMRenderThread::deltaMilisecond(deltaTime);
    // Checked on each update, before the period test, so the name gives way at once. `checkCount`
    // goes on growing meanwhile, and a search can follow as soon as the list closes.
    const Ref<ChangeTypeView3D2> roles = OverlayUIManager::instance().changeType();
    if (roles && roles->isShow()) return hide(); // the list of infected roles is shown at the same place
    if (checkCount < CHECK_PERIOD) return;
    checkCount = 0;
    if (const Ref<QMRenderPlayer> player = aimedAt()) showName(*player);
    else hide();
}

/// The nearest living player whom the line of sight misses by less than the threshold. Null while the local player is
/// dead, because the camera then no longer shows what he aims at.
Ref<QMRenderPlayer> QMBattlePointNameWidget::aimedAt() {
    constexpr double POINT_THRESHOLD = 50, chest = 100, pi = std::numbers::pi; // lengths in world units
    const QMBattleInfoManager& info = *QMThreadProxy::instance().renderThread()->battleInfoManager;
    if (!info.localPlayer || info.localPlayer->hp <= 0 || !info.camera) return {};
    // `rotateX` is in degrees and counts from straight down or up, while `modelRotationZ` is used
    // as radians. With `rotateX` = -90 and yaw 0, pitch is pi/2 and `sight` is (0, -1, 0), a level
    // view. The vector has length 1, so the dot product below is a distance along it.
    const double pitch = -info.localPlayer->rotateX * pi / 180, yaw = info.localPlayer->modelRotationZ;
    const Vector3 sight{std::sin(yaw) * std::sin(pitch), -std::cos(yaw) * std::sin(pitch), std::cos(pitch)};

    Ref<QMRenderPlayer> nearest;
    double least = std::numeric_limits<double>::infinity();
    for (const Ref<QMRenderPlayer>& player : info.netPlayers.getArray()) {
        if (!player->visible || player->hp <= 0) continue;
        // Aims at a point 100 above the player's position rather than at the position itself.
        const Vector3 way = player->position() + Vector3{0, 0, chest} - info.camera->position();
        const double distance = way.length(), ahead = way.dot(sight);
        // Drops players behind the camera, for whom the tangent below would be negative and pass
        // the test. It also keeps a distance of 0 out of the division.
        if (ahead <= 0 || distance >= least) continue;
        // Rounding can push the quotient just above 1, where `acos` gives NaN. NaN fails the `>=`
        // test below, so the player would wrongly count as hit.
        const double angle = std::acos(std::min(ahead / distance, 1.0));
        // The allowed angle shrinks with distance: at 1000 units the tangent must be below 0.05,
        // at 100 units below 0.5.
        if (distance * std::tan(angle) >= POINT_THRESHOLD) continue;
        nearest = player;
        least = distance;
    }
    return nearest;
}

void QMBattlePointNameWidget::showName(const QMRenderPlayer& player) {
    const std::string& name = player.playerBattleVo->player->name;
    _nameLable->setColor(player.isHostPartner ? FRIEND_COLOR : ENEMY_COLOR);
    _nameLable->setText(player.isHostPartner ? text("btl_cursorp_team") + " : " + name + "    " +
                                                   text("btl_cursorp_hp", toText(player.hp))
                                             : text("btl_cursorp_enemy") + " : " + name);
    enter();
    // The new text has another width, and `enter` alone doesn't centre it again when the widget is
    // already shown.
    onResize();
}

void QMBattlePointNameWidget::onResize() {
    constexpr double below = 30;
    if (const Ref<Stage> on = stage())
        _nameLable->setPosition((on->stageWidth() - _nameLable->width()) / 2, on->stageHeight() / 2.0 + below);
}

} // namespace qm
