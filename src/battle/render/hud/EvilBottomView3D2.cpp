/*
 * Extends the bottom bar with two faces, chosen by the character type. Humans see their weapon and
 * a level plate; others see a radar of living humans, a jump tip and a skill button with its
 * cool-down. `initResource` loads the pictures, `start` builds the layers and anchors that
 * `resize` needs, and after that the battle's calls just change state. `update` asks for a redraw
 * each time, and `render` picks the face anew, so a change of type needs no rebuilding. The skill
 * button takes touches and passes them on as key presses.
 */
#include "battle/render/hud/EvilBottomView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/hud/RadarView3D2.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/ToolConfig.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"
#include "platform/layer2d/TextureAtlas.h"

#include <numbers>

namespace qm {

EvilBottomView3D2::EvilBottomView3D2() {
    // A healing picture now rises 1000 * 0.15 = 150 pixels during its life, against 500 * 0.225 =
    // 112.5 in the plain bar.
    _healLife = 1000;
    _healV = 0.15;
}

void EvilBottomView3D2::initResource() {
    using Atlas = OverlayTextureAtlasManager;
    constexpr double small = 1.4, large = 1.8; // scales that make all icons about equally large
    BottomView3D2::initResource();
    _radar = picture("BioRadarBG");
    _humanPoint = picture("RadarPointHumanFlag3");
    _jumpTip = picture("BioJumpTip");
    _levelPlate = picture("BioHumanLevelBG");
    _levelTimes = picture("BioHumanLevelX");
    _levels = Atlas::pictures(Atlas::GAME_INFORMATION, "BioHumanLevel", 0, 9);
    // The picture for the top level follows the digits 0 to 9, which is why `renderHuman` finds it
    // with `back()`.
    _levels.push_back(picture("BioHumanLevelMax"));

    auto add = [&](const std::string& skill, const std::string& name, const std::string& coolDown, double scale) {
        const Skill& icons = _skills[skill] = {picture(name), picture(coolDown)};
        // Both icons get the same scale, because `renderSkill` lays one exactly over the other.
        for (const Ref<Image2D>& icon : {icons.ready, icons.coolDown}) icon->scaleX = icon->scaleY = scale;
    };
    add("jet", "BioAbilityBugGrenade", "BioAbilityBugGrenadeCD", large);
    add("crazy", "BioAbilityBerserker", "BioAbilityBerserkerCD", large);
    const std::string prefix = "Skill_Icon_", suffix = "_CD";
    const Ref<TextureAtlas> atlas = Atlas::getTextureAtlas(Atlas::GAME_INFORMATION);
    // An icon counts only if its cooling twin exists: "Skill_Icon_x" needs "Skill_Icon_x_CD" and
    // becomes the skill "x". This also passes over the cooling icons themselves, unless they have
    // a twin of their own.
    for (const std::string& name : atlas ? atlas->getNames(prefix) : std::vector<std::string>())
        if (atlas->getTexture(name + suffix)) add(name.substr(prefix.size()), name, name + suffix, small);
}

// --- Places ------------------------------------------------------------------------------------------------------

void EvilBottomView3D2::start() {
    // These layers must exist before `resize` runs, since it places them.
    _humans = make<QuadBatch>();
    _skillSprite = make<Sprite2D>();
    _skillSprite->visible = false;
    _root->addChild(_humans);
    _root->addChild(_skillSprite);
    Placing::anchor(_radar, 0.5, 1);
    Placing::anchor(_humanPoint, 0.5, 0.5);
    Placing::anchor(_jumpTip, 0.5, 0.5);
    for (const Ref<Image2D>& image : {_levelPlate, _levelTimes}) Placing::anchor(image, 0, 0.5);
    for (const Ref<Image2D>& level : _levels) Placing::anchor(level, 0, 0.5);
    // Keeps the points 5 inside the radar's rim.
    _radius = _radar->width() / 2 - 5;
    BottomView3D2::start();
    resize();
}

void EvilBottomView3D2::resize() {
    BottomView3D2::resize();
    const double viewX = OverlayConstants::s().VIEW_X, middle = std::floor(viewX / 2);
    // The origin lies on the strip's centre line, so half its height upwards is its top edge.
    const double top = -bottomHeight() / 2;
    _radar->x = _humans->x = _jumpTip->x = middle;
    _radar->y = _humans->y = top - 35; // a half circle: its centre lies on the lower edge
    _jumpTip->y = top - 600;
    _levelPlate->x = 5;
    _levelTimes->x = _levelPlate->x + 180;
    // The plate is anchored at mid-height, which leaves half its height free above the strip. With
    // `half()` 30 and a plate 40 high, y is -70 and the plate's lower edge is at -50.
    _levelPlate->y = _levelTimes->y = -half() - _levelPlate->height();
    _skillSprite->x = viewX - 180;
    _skillSprite->y = -200 - half();
}

// --- What the battle tells ---------------------------------------------------------------------------------------

void EvilBottomView3D2::changeTo(int32_t characterType) {
    _type = characterType;
    // Only the skill button wants touches, and humans have none.
    _isHitTest = !isHuman();
}

void EvilBottomView3D2::addSkill(const std::string& skillName, double cdSeconds) {
    const auto found = _skills.find(skillName);
    // An unknown skill leaves the present one and its cool-down untouched.
    if (found == _skills.end()) return;
    _skill = found->second;
    _skillSprite->dispose();
    _skillSprite->addChild(_skill.ready);
    // Has to be set before `startCoolDown`, which counts back from it.
    _coolDownMax = cdSeconds * 1000;
    startCoolDown(cdSeconds);
}

// `_coolDown` holds the time already cooled, not the time left. With a full time of 10 s and 4 s
// to go it becomes 6000, and `update` raises it to 10000.
void EvilBottomView3D2::startCoolDown(double seconds) { _coolDown = _coolDownMax - seconds * 1000; }

// --- The skill's button ------------------------------------------------------------------------------------------

std::optional<Rect> EvilBottomView3D2::getBound() const {
    // Without a skill there is no area to touch.
    if (!_skill.coolDown) return {};
    return Rect{_root->x + _skillSprite->x, _root->y + _skillSprite->y, _skill.coolDown->width(),
                _skill.coolDown->height()};
}

void EvilBottomView3D2::onTouch(SimpleTouch& event) {
    event.isDown = true;
    // The key goes down when the touch begins and up in any later phase except "moved", so sliding
    // a finger does not release it.
    if (event.phase != "moved") BattleLink::sendKey(event.userConfig->skill, event.phase == "began");
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void EvilBottomView3D2::update() {
    _needRender = true;
    if (_coolDown < _coolDownMax)
        _coolDown = std::min(_coolDown + OverlayUIManager::instance().deltaTime, _coolDownMax);
    BottomView3D2::update();
}

void EvilBottomView3D2::render() {
    _quadBatch->reset();
    // Cleared for humans too, or the points of an earlier radar would stay on the screen.
    _humans->reset();
    renderStrip();
    // The ready icon hangs in a sprite of its own outside the batch, so resetting the batch does
    // not remove it.
    _skillSprite->visible = !isHuman() && _skill.ready;
    if (isHuman()) {
        renderWeapon();
        renderHuman();
    } else {
        _weaponName->visible = false;
        renderRadar();
        if (_collideWall) addImage(_jumpTip);
        renderSkill();
    }
    renderKills();
}

double EvilBottomView3D2::aceLine() const {
    // For humans the mark moves up to the plate's top edge, so that the two do not overlap.
    return isHuman() ? _levelPlate->y - _levelPlate->height() / 2 : BottomView3D2::aceLine();
}

void EvilBottomView3D2::renderHuman() {
    addImage(_levelPlate);
    addImage(_levelTimes);
    const double x = _levelPlate->x + 210, y = _levelPlate->y;
    if (_humanLevel < 10) {
        // Fractions are dropped and negative levels count as 0, so 3.7 shows 3. From 10 on, the
        // single top-level picture takes the same place.
        addImageNumber(x, y, std::max(std::floor(_humanLevel), 0.0), _levels);
        return;
    }
    _levels.back()->x = x;
    _levels.back()->y = y;
    addImage(_levels.back());
}

/// Draws the radar with the living humans ahead, however far away they are.
void EvilBottomView3D2::renderRadar() {
    constexpr double toRadians = std::numbers::pi / 180;
    addImage(_radar);
    const QMBattleInfoManager& info = BattleLink::info();
    const Ref<QMRenderPlayer>& local = info.localPlayer;
    if (!local) return;
    const double turn = local->rotateZ * toRadians;
    for (const Ref<QMRenderPlayer>& player : info.netPlayers.getArray()) {
        if (player->characterType != CharacterConstants::TYPE_HUMAN || player->hp <= 0) continue;
        const double dx = player->x - local->x, dy = player->y - local->y;
        // The sum is the distance along the view direction (sin, -cos). At a rotation of 0 a
        // player with dy = -5 gives 5 and is kept, while dy = 5 gives -5 and is skipped.
        if (dx * std::sin(turn) - dy * std::cos(turn) < 0) continue; // behind
        // One picture serves for all players, so it has to be placed right before it is added.
        RadarView3D2::handlePosition(*_humanPoint, player->x, player->y, player->rotateZ, _radius, *local);
        _humans->addImage(*_humanPoint);
    }
    // Turns all points together about the centre that `resize` gave the layer.
    _humans->rotation = turn;
}

/// Draws the cooling icon, and over it the upper part of the ready icon, which grows while the skill cools down.
void EvilBottomView3D2::renderSkill() {
    if (!_skill.ready) return;
    _skill.coolDown->x = _skillSprite->x;
    _skill.coolDown->y = _skillSprite->y;
    addImage(_skill.coolDown);
    // A skill without a cool-down counts as ready. A negative value, from a wait longer than the
    // full time, counts as 0. With 6000 of 10000 ms cooled the upper 60 percent of the ready icon
    // shows.
    const double share = _coolDownMax > 0 ? std::max(_coolDown / _coolDownMax, 0.0) : 1;
    _skillSprite->clipRect = Rect{0, 0, _skill.ready->width(), _skill.ready->height() * share};
}

} // namespace qm
