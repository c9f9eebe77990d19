/*
 * Turns a reported hit into pictures that fade out: an arrow turned towards the attacker, a
 * twinkle over the view and an icon for evil attacks. The show methods fill a picture's life,
 * update counts it down by the frame time and derives the opacity from it, and render draws what
 * still has life. The free-for-all class lays a tint with its own timer over these steps.
 * initResource has to run before start, since start and resize use the pictures without a check.
 */
#include "battle/render/hud/AttackSourceView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderMonster.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "constants/BattleConstants.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"

#include <numbers>

namespace qm {

static Ref<Image2D> picture(const char* name) {
    return OverlayTextureAtlasManager::picture(OverlayTextureAtlasManager::FULL_SCREEN_EFFECT, name);
}
static Point middle() { return {OverlayConstants::s().VIEW_X / 2.0, OverlayConstants::s().VIEW_Y / 2.0}; }

void AttackSourceView3D2::initResource() {
    _src.image = picture("attackSource");
    _twinkle.image = picture("attackTwinkle");
    _evilAttack.image = picture("evilAttackIcon");
}

void AttackSourceView3D2::start() {
    constexpr double ring = 3.2; // from the arrow's top to the middle of the view, in heights of the arrow
    Placing::centre(_src.image);
    // The pivot lies 3.2 arrow heights below the picture's top, so turning the picture carries the
    // arrow round a ring. An arrow 50 high gets pivotY 160, which at scale 1.6 puts its top 256
    // from the middle. It is set after the centring so that this value stays.
    _src.image->pivotY = _src.image->texture()->height() * ring;
    _src.image->scaleX = _src.image->scaleY = 1.6;
    Placing::centre(_evilAttack.image);
    _evilAttack.image->scaleX = _evilAttack.image->scaleY = 1.25;
    // The qualified call places this class's own pictures only, even in a derived object, which
    // calls its own resize once its start is done.
    AttackSourceView3D2::resize();
}

void AttackSourceView3D2::resize() {
    for (const Ref<Image2D>& image : {_src.image, _evilAttack.image}) {
        image->x = middle().x;
        image->y = middle().y;
    }
    _twinkle.image->setWidth(OverlayConstants::s().VIEW_X);
    _twinkle.image->setHeight(OverlayConstants::s().VIEW_Y);
}

void AttackSourceView3D2::update() {
    // A life of 1000 and a frame of 16 give life 984 and alpha 0.984. The frame in which a life
    // reaches 0 still asks for a render, because that render is the one that leaves the picture
    // out.
    for (Fading* fading : {&_src, &_twinkle, &_evilAttack}) {
        if (fading->life <= 0) continue;
        fading->life = std::max(0.0, fading->life - OverlayUIManager::instance().deltaTime);
        fading->image->alpha = fading->life / MAX_LIFE;
        _needRender = true;
    }
    OverlayUIItem::update();
}

void AttackSourceView3D2::render() {
    _quadBatch->reset();
    for (const Fading* fading : {&_src, &_twinkle, &_evilAttack})
        if (fading->life > 0) addImage(fading->image);
}

// --- A hit -------------------------------------------------------------------------------------------------------

static Ref<QMRenderObject> findSource(int32_t sourceType, int32_t sourceBid) {
    constexpr int32_t self = 1, player = 2, monster = 3;
    const QMBattleInfoManager& info = BattleLink::info();
    if (sourceType == self) return info.localPlayer;
    if (sourceType == player) return info.getNetPlayerByBid(sourceBid);
    // The lookup runs for any remaining type, but its result counts for type 3 alone: an unknown
    // type gives null even if a monster has that bid.
    const auto found = info.monsters.find(sourceBid);
    return sourceType == monster && found != info.monsters.end() ? found->second : Ref<QMRenderMonster>();
}

/// The horizontal direction in which the player looks, as a vector of any length.
static Point facing(const QMRenderPlayer& player) {
    constexpr double degree = std::numbers::pi / 180;
    // A human's modelRotationZ goes into sine and cosine as it is, in radians. The angles used for
    // the other characters are in degrees and are converted.
    if (player.characterType == CharacterConstants::TYPE_HUMAN)
        return {std::sin(player.modelRotationZ), -std::cos(player.modelRotationZ)};
    // The share is the horizontal part of the look: 1 at rotateX -90, 0.5 at -30. Its size drops
    // out of the arrow's angle, but a negative share turns the direction round.
    const double turn = player.rotateZ * degree, share = std::sin(-player.rotateX * degree);
    return {std::sin(turn) * share, -std::cos(turn) * share};
}

void AttackSourceView3D2::showAttack(int32_t sourceType, int32_t sourceBid) {
    const Ref<QMRenderPlayer>& local = BattleLink::info().localPlayer;
    const Ref<QMRenderObject> source = findSource(sourceType, sourceBid);
    if (!local || !source) return;
    const Point ahead = facing(*local), away{source->x - local->x, source->y - local->y};
    // These are the cross and dot products of the two directions, so their lengths need not be 1.
    // Looking along (0, -1) at an attacker at (0, -5) gives side 0, front 5 and rotation 0. An
    // attacker at (1, 0) gives side 1, front 0 and rotation -pi/2.
    const double side = ahead.x * away.y - ahead.y * away.x, front = ahead.x * away.x + ahead.y * away.y;
    _src.image->rotation = -std::atan2(side, front);
    // A further hit during the fade starts both pictures again at full life. As there is one
    // arrow, it then points to the latest attacker.
    for (Fading* fading : {&_src, &_twinkle}) {
        fading->life = MAX_LIFE;
        fading->image->alpha = 1;
    }
    show();
    _needRender = true;
}

void AttackSourceView3D2::showEvilAttack() {
    // The icon has a life of its own, so it neither restarts nor ends an arrow that is still
    // fading.
    _evilAttack.life = MAX_LIFE;
    _evilAttack.image->alpha = 1;
    show();
    _needRender = true;
}

// --- Free-for-all ------------------------------------------------------------------------------------------------

void GerenAttackSourceView3D2::initResource() {
    AttackSourceView3D2::initResource();
    _amber = picture("amber");
    _red = picture("red");
}

void GerenAttackSourceView3D2::start() {
    AttackSourceView3D2::start();
    for (const Ref<Image2D>& image : {_amber, _red}) Placing::centre(image);
    // Virtual, unlike the call in the base start: it places the base's pictures once more and then
    // the tints.
    resize();
}

void GerenAttackSourceView3D2::resize() {
    AttackSourceView3D2::resize();
    for (const Ref<Image2D>& image : {_amber, _red}) {
        image->x = middle().x;
        image->y = middle().y;
        // A tint is centred and twice as large as the view, so its outer parts lie outside. With a
        // view 1000 wide and a picture 500 wide the scale is 4, and 500 stick out on either side.
        image->scaleX = 2 * OverlayConstants::s().VIEW_X / image->texture()->width();
        image->scaleY = 2 * OverlayConstants::s().VIEW_Y / image->texture()->height();
    }
}

void GerenAttackSourceView3D2::setStatus(int32_t killStreak) {
    // Streaks of 4 and 5 give amber, 6 and more give red. A streak below 4 clears the picture,
    // which also ends a tint that is still fading.
    _image = killStreak >= 6 ? _red : killStreak >= 4 ? _amber : Ref<Image2D>();
    _time = _timeTotal;
}

void GerenAttackSourceView3D2::update() {
    if (_time > 0) {
        _time = std::max(0.0, _time - OverlayUIManager::instance().deltaTime);
        _needRender = true;
    }
    AttackSourceView3D2::update();
}

void GerenAttackSourceView3D2::render() {
    // The base has to draw first: its render resets the batch and would wipe out a tint added
    // earlier.
    AttackSourceView3D2::render();
    if (_time <= 0 || !_image) return;
    _image->alpha = _time / _timeTotal;
    addImage(_image);
}

} // namespace qm
