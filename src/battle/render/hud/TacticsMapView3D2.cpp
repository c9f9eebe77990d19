/*
 * Draws the map centred in the view with marks for players and boxes, and in the bomb variant the
 * bomb's marks too. Each update rebuilds the batch from the current battle info, so marks follow
 * moving players. World positions go through the radar's conversion in stamp, which makes the map
 * picture shared with the radar the common coordinate base. Later additions lie on top: map, own
 * mark, other players, boxes, bomb.
 */
#include "battle/render/hud/TacticsMapView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/RadarView3D2.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

#include <numbers>

namespace qm {

static constexpr double SCALE = 1.5;

void TacticsMapView3D2::initResource() {
    _mapImage = RadarView3D2::mapPicture();
    _marks.initResource();
}

void TacticsMapView3D2::start() {
    _marks.start();
    resize();
    hide();
}

/// Places the map and enlarges it on a small screen.
void TacticsMapView3D2::resize() {
    constexpr double usual = 1600;
    const double width = OverlayUIManager::instance().rX;
    // A width of 1200 gives 1600 / 1200 * 1.5 = 2; from 1600 on, or while the width is still 0,
    // the scale is 1.5.
    if (_mapImage) place(width > 0 && width < usual ? usual / width * SCALE : SCALE);
}

void TacticsMapView3D2::place(double scale) {
    _root->scaleX = _root->scaleY = scale;
    // The scaled size is halved, so the map stays centred at each scale.
    _root->x = (OverlayConstants::s().VIEW_X - _mapImage->texture()->width() * scale) / 2;
    _root->y = (OverlayConstants::s().VIEW_Y - _mapImage->texture()->height() * scale) / 2;
}

void TacticsMapView3D2::update() { render(); }

void TacticsMapView3D2::render() {
    _quadBatch->reset();
    if (_mapImage) {
        addImage(_mapImage);
        drawPlayers();
    }
    for (const MapMarks::Box& box : _marks.boxes) stamp(box.image, box.x, box.y);
}

void TacticsMapView3D2::stamp(const Ref<Image2D>& image, double x, double y, double rotation) {
    image->x = RadarView3D2::getMapX(x, y);
    image->y = RadarView3D2::getMapY(x, y);
    // Turns degrees into radians and reverses the direction: 90 becomes -pi / 2. The mark pictures
    // are used again for several players, so place and rotation are set before each addition.
    image->rotation = -rotation * std::numbers::pi / 180;
    addImage(image);
}

void TacticsMapView3D2::drawPlayers() {
    const QMBattleInfoManager& info = BattleLink::info();
    if (const Ref<QMRenderPlayer>& own = info.localPlayer) stamp(_marks.yourself, own->x, own->y, own->rotateZ);
    for (const std::string& key : info.netPlayers.keys()) {
        const Ref<QMRenderPlayer> player = info.netPlayers.getValue(key);
        if (!player->isHostPartner && !showEnemy) continue;
        // The first match wins: an enemy keeps the enemy mark even when dead, and a dead partner
        // shows as dead even if isFiring is still set.
        const Ref<Image2D>& mark = !player->isHostPartner ? _marks.enemy
                                   : player->hp <= 0      ? _marks.dead
                                   : player->isFiring     ? _marks.attack
                                                          : _marks.normal;
        stamp(mark, player->x, player->y, player->rotateZ);
    }
}

void BombTacticsMapView3D2::initResource() {
    TacticsMapView3D2::initResource();
    _bomb.initResource();
}
void BombTacticsMapView3D2::render() {
    // The base call resets the batch, so it has to come before the bomb marks are added.
    TacticsMapView3D2::render();
    for (const BombMarks::Mark& mark : _bomb.marks()) stamp(mark.image, mark.x, mark.y, mark.rotation.value_or(0));
}

} // namespace qm
