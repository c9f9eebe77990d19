/*
 * Draws a round map centred on the player whom the camera follows, with marks for players, boxes
 * and, in bomb battles, the bomb. initResource loads the six numbers that turn world points into
 * points on the map's picture, and every position and distance here goes through them. Each redraw
 * first chooses the target, then moves the map under it, adds the marks relative to it, and turns
 * the whole batch by the target's heading. The bomb variant draws its marks after the common ones,
 * around the same target.
 */
#include "battle/render/hud/RadarView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderCamera.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/MapConfig.h"
#include "config/RoomConfig.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/PerWorker.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"
#include "platform/layer2d/TextureAtlas.h"

#include <numbers>

namespace qm {

namespace {
using Atlases = OverlayTextureAtlasManager;

double radians(double degrees) { return degrees * std::numbers::pi / 180; }

// The numbers of the running battle's map, one set per worker. It is filled from getData at once,
// so the static functions find six numbers even before initResource has run.
struct MapTransform {
    std::vector<double> current = RadarView3D2::getData("");
};
const std::vector<double>& transform() { return perWorker<MapTransform>().current; }

std::string mapKey() {
    const Ref<RoomVO> room = BattleLink::info().roomVO();
    return room && room->mode && room->mode->map ? room->mode->map->key : "";
}
} // namespace

// --- World and picture -------------------------------------------------------------------------------------------

std::vector<double> RadarView3D2::getData(const std::string& mapKey) {
    const Ref<MapConfig> map = RoomConfig::instance().maps.getValue(mapKey);
    // getMapX and getMapY read indices 0 to 5 without checking, so a list of another length is
    // passed over for the fallback below.
    if (map && map->radarMaps().size() == 6) return map->radarMaps();
    return {-0.031417, 0.0000069717, 84.99, 0.000008587, 0.03326, 138.06};
}
// With the fallback numbers, the world point 1000, 0 gets x = -31.417 + 84.99 = 53.573. The
// negative first factor means that a growing world x runs to the left on the picture.
double RadarView3D2::getMapX(double x, double y) { return transform()[0] * x + transform()[1] * y + transform()[2]; }
double RadarView3D2::getMapY(double x, double y) { return transform()[3] * x + transform()[4] * y + transform()[5]; }

Ref<Image2D> RadarView3D2::mapPicture() {
    const Ref<TextureAtlas> atlas = Atlases::getTextureAtlas(Atlases::RADAR_AND_MAP);
    const Ref<Texture2D> texture = atlas ? atlas->getTexture(mapKey()) : Ref<Texture2D>();
    return texture ? make<Image2D>(texture) : Ref<Image2D>();
}

// The way from `center` to a point, measured on the map's picture. The constant terms cancel out,
// and radii compared with this length are in picture units, not world units.
static Point offset(double x, double y, const QMRenderPlayer& center) {
    return {RadarView3D2::getMapX(x, y) - RadarView3D2::getMapX(center.x, center.y),
            RadarView3D2::getMapY(x, y) - RadarView3D2::getMapY(center.x, center.y)};
}

bool RadarView3D2::isInRange(const QMRenderPlayer& localPlayer, const QMRenderPlayer& netPlayer, double radius) {
    constexpr double edge = 8;
    const Point away = offset(netPlayer.x, netPlayer.y, localPlayer);
    // With a radius of 80, a player counts as in range below 72. handlePosition already holds
    // marks at 68, so one between the two is in range yet drawn at 68.
    return std::hypot(away.x, away.y) < radius - edge;
}

void RadarView3D2::handlePosition(Image2D& image, double x, double y, double rotation, double radius,
                                  const QMRenderPlayer& center) {
    constexpr double edge = 12;
    const Point away = offset(x, y, center);
    // With a radius of 80 the limit is 68, so a point 136 away gets a share of 0.5 and keeps its
    // direction. A point at the centre has length 0 and takes the share 1, which avoids dividing
    // by zero as long as the radius is at least `edge`.
    const double length = std::hypot(away.x, away.y), share = length > radius - edge ? (radius - edge) / length : 1;
    image.x = away.x * share;
    image.y = away.y * share;
    image.rotation = -radians(rotation);
}

// --- The radar ---------------------------------------------------------------------------------------------------

void RadarView3D2::initResource() {
    // This must come before marks are placed, because all positions are computed from these
    // numbers.
    perWorker<MapTransform>().current = getData(mapKey());
    _mapImage = mapPicture();
    _bgImage = Atlases::picture(Atlases::RADAR_AND_MAP, "radar_mask_bg");
    _pointerImage = Atlases::picture(Atlases::RADAR_AND_MAP, "radar_mask_pointer");
    _marks.initResource();
}

void RadarView3D2::start() {
    constexpr double rim = 8;
    _marks.start();
    Placing::centre(_bgImage);
    Placing::centre(_pointerImage);
    _root->x = _bgImage->pivotX;
    _root->y = _bgImage->pivotY;
    // The mean of both pivots less the rim: pivots of 88 and 88 give a radius of 80.
    _radius = (_root->x + _root->y) / 2 - rim;
    _root->clipRect = Rect{-_radius, -_radius, 2 * _radius, 2 * _radius};
    _root->filter = MaskFilter(Atlases::radarMaskTexture());
}

void RadarView3D2::update() {
    // Players move without telling the radar, so it asks for a redraw on each update.
    _needRender = true;
    OverlayUIItem::update();
}

void RadarView3D2::chooseTarget() {
    const QMBattleInfoManager& info = BattleLink::info();
    // If the lookup finds nobody, the previous target stays. The local player steps in only while
    // there has been no target yet.
    if (const Ref<QMRenderPlayer> followed = info.getPlayerByBid(info.camera ? info.camera->hoverTagetBId : 0))
        _target = followed;
    if (!_target) _target = info.localPlayer;
}

void RadarView3D2::render() {
    _quadBatch->reset();
    chooseTarget();
    if (!_target) return;
    if (_mapImage) {
        // Putting the pivot on the target's place brings that point of the map to the radar's
        // centre, about which everything turns.
        _mapImage->pivotX = getMapX(_target->x, _target->y);
        _mapImage->pivotY = getMapY(_target->x, _target->y);
        addImage(_mapImage);
    }
    addImage(_bgImage);
    addImage(_pointerImage);
    drawPlayers();
    // The batch turns by the target's heading, while handlePosition turns each picture back by its
    // own angle. A mark stamped with the target's heading, say 30 degrees, gets -30 + 30 = 0 and
    // stays upright, as the boxes do.
    _quadBatch->rotation = radians(_target->rotateZ);
    for (const MapMarks::Box& box : _marks.boxes) stamp(box.image, box.x, box.y, _target->rotateZ);
}

void RadarView3D2::stamp(const Ref<Image2D>& image, double x, double y, double rotation) {
    handlePosition(*image, x, y, rotation, _radius, *_target);
    addImage(image);
}

void RadarView3D2::drawPlayers() {
    const QMBattleInfoManager& info = BattleLink::info();
    stamp(_marks.yourself, _target->x, _target->y, _target->rotateZ);
    if (!info.localPlayer) return;
    // While the camera follows somebody else, the local player is drawn like a teammate.
    if (_target != info.localPlayer) drawUnit(*info.localPlayer);
    for (const std::string& key : info.netPlayers.keys()) {
        const Ref<QMRenderPlayer> player = info.netPlayers.getValue(key);
        // Partners are drawn at any distance. Enemies need showEnemy and must be in range of the
        // local player, even when the radar is centred on another.
        if (player->isHostPartner) drawUnit(*player);
        else if (showEnemy && isInRange(*info.localPlayer, *player, _radius))
            stamp(_marks.enemy, player->x, player->y, player->rotateZ);
    }
}

/// The angle of a vector, from 0 up to a whole turn.
static double direction(double x, double y) {
    // atan2 gives -pi to pi; a negative angle gets a whole turn added, so 0, -1 becomes 270
    // degrees instead of -90.
    const double angle = std::atan2(y, x);
    return angle < 0 ? angle + 2 * std::numbers::pi : angle;
}

void RadarView3D2::drawUnit(const QMRenderPlayer& player) {
    // Death is tested first, so a dead player far away keeps this mark at the edge and never gets
    // the outsight one.
    if (player.hp <= 0) return stamp(_marks.dead, player.x, player.y, player.rotateZ);
    if (isInRange(*_target, player, _radius))
        return stamp(player.isFiring ? _marks.attack : _marks.normal, player.x, player.y, player.rotateZ);
    handlePosition(*_marks.outsight, player.x, player.y, 0, _radius, *_target);
    // This has to follow handlePosition, which sets the rotation too. A player in the direction of
    // world +x gets 270 - 0 = 270 degrees.
    _marks.outsight->rotation = direction(0, -1) - direction(player.x - _target->x, player.y - _target->y);
    addImage(_marks.outsight);
}

// --- Bomb battles ------------------------------------------------------------------------------------------------

void BombRadarView3D2::initResource() {
    RadarView3D2::initResource();
    _bomb.initResource();
}

void BombRadarView3D2::render() {
    RadarView3D2::render();
    // stamp dereferences the target, which is still empty if the base class found nobody to
    // follow.
    if (!_target) return;
    // A mark without a rotation of its own takes the target's heading and so stays upright.
    for (const BombMarks::Mark& mark : _bomb.marks())
        stamp(mark.image, mark.x, mark.y, mark.rotation.value_or(_target->rotateZ));
}

} // namespace qm
