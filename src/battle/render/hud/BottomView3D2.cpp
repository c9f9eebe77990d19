/*
 * Draws the strip at the bottom of the view with health, armour, ammunition and weapon name, and
 * above it the ace mark, the kill icon, a row of kill marks and the healing pictures. The setters
 * store what the battle reports and ask for a render; update advances the timed parts, and render
 * rebuilds the batch from the stored values. Positions count from _root, which resize puts on the
 * strip's middle line, so a negative y leads upwards. initResource has to come before start, which
 * anchors the loaded pictures.
 */
#include "battle/render/hud/BottomView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/GameBoxConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "constants/OverlayConstants.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

namespace {

using Atlas = OverlayTextureAtlasManager;

constexpr double HEALS = 3; // how many pictures float up from the bottom strip during one healing
constexpr size_t MOST_KILLS = 300;

double width() { return OverlayConstants::s().VIEW_X; }
double height() { return OverlayConstants::s().VIEW_Y; }

} // namespace

Ref<Image2D> BottomView3D2::picture(const std::string& name) { return Atlas::picture(Atlas::GAME_INFORMATION, name); }

void BottomView3D2::initResource() {
    _background = picture("CommonBottomBg");
    _healthIcon = picture("CommonNumberIconHealth");
    _armorIcon = picture("CommonNumberIconArmor");
    _smallDigits = Atlas::pictures(Atlas::GAME_INFORMATION, "CommonNumberSizeSmall", 0, 9);
    // The stroke follows the digits 0 to 9, so it has index 10. The capacity, written as "/30",
    // needs it in this set.
    _smallDigits.push_back(picture("CommonNumberSizeSmallDiv"));
    _midDigits = Atlas::pictures(Atlas::GAME_INFORMATION, "CommonNumberSizeMid", 0, 9);
    _aceGold = picture("CommonAceGoldBig");
    _aceGray = picture("CommonAceGrayBig");

    // The chosen prefix changes the golden head shot and the kill counts; the other icons are the
    // same for all players.
    const std::string chosen = GameBoxConfig::instance().getKillIconPrefix();
    _killIcons = {{NORMAL_HEAD_SHOT, picture("new_baiyinbaotou")},
                  {CROSS_HEAD_SHOT, picture("new_chuangqiangbaotou")},
                  {GOLDEN_HEAD_SHOT, picture(chosen + "new_huangjinbaotou")},
                  {KILL_EVIL, picture("BioKillIcon")},
                  {REVENGE, picture("new_revenge")}};
    _killCounts = Atlas::pictures(Atlas::GAME_INFORMATION, chosen + "kill", 1, 6);
    for (const char* type : {KillTypeConstants::TYPE_CROSSWALL_KILL, KillTypeConstants::TYPE_MELEE_KILL,
                             KillTypeConstants::TYPE_GRENADE_KILL, KillTypeConstants::TYPE_HEADSHOT,
                             KillTypeConstants::TYPE_CROSSWALL_HEADSHOT})
        _killMarks[type] = picture(std::string("killcount_") + type);
    _killMark = picture("new_commonKillOne");
    _tenMark = picture("CommonKillTen");
    _heal = picture("heal");
    _healGlow = picture("healBG");
    _weaponName = make<BitmapText>(14, 0xFFC500);
}

// --- Places ------------------------------------------------------------------------------------------------------

double BottomView3D2::bottomHeight() const { return _background->texture()->height(); }
// Rounded down to keep positions whole: a strip 75 high gives 37.
double BottomView3D2::half() const { return std::floor(bottomHeight() / 2); }

void BottomView3D2::start() {
    // Anchored at half their height, these pictures and the digits lie on the strip's middle line
    // at y 0.
    for (const Ref<Image2D>& image : {_background, _healthIcon, _armorIcon}) Placing::anchor(image, 0, 0.5);
    for (const Images& digits : {_smallDigits, _midDigits})
        for (const Ref<Image2D>& digit : digits) Placing::anchor(digit, 0, 0.5);
    for (const auto& [kind, icon] : _killIcons) Placing::centre(icon);
    for (const Ref<Image2D>& icon : _killCounts) Placing::centre(icon);
    placeKillMarks();
    Placing::centre(_heal);
    Placing::anchor(_healGlow, 0.5, 0);
    _healGlow->setWidth(400);
    _healGlow->setHeight(400);
    _healGlow->visible = false;
    addBitmapText(_weaponName);
    // Qualified, so that a derived class's resize does not run before its own start has finished.
    BottomView3D2::resize();
}

/// Centres all marks on one horizontal line above the strip. The tallest mark touches the strip's upper edge.
void BottomView3D2::placeKillMarks() {
    Images marks{_killMark, _tenMark};
    for (const auto& [type, mark] : _killMarks) marks.push_back(mark);
    double tallest = 0;
    for (const Ref<Image2D>& mark : marks) tallest = std::max(tallest, mark->height());
    for (const Ref<Image2D>& mark : marks) {
        Placing::centre(mark);
        // With a strip 80 high and a tallest mark of 40, y is -60. That mark reaches from -80 to
        // -40, and -40 is the strip's upper edge.
        mark->y = -(tallest + bottomHeight()) / 2;
    }
}

void BottomView3D2::resize() {
    _root->x = 0;
    _root->y = height() - half();
    // Measured against the texture and not the present width, so repeated calls do not add up.
    _background->scaleX = width() / _background->texture()->width();
    _healGlow->x = width() / 2;
    _needRender = true;
}

// --- What the battle tells ---------------------------------------------------------------------------------------

void BottomView3D2::updateHP(int32_t hp, int32_t armor, int32_t maxHp, int32_t maxArmor) {
    _hp = hp;
    _armor = armor;
    _maxHp = maxHp;
    _maxArmor = maxArmor;
    _needRender = true;
}

void BottomView3D2::updateBullets(int32_t bullet, int32_t capacity) {
    _bullet = bullet;
    _capacity = capacity;
    _needRender = true;
}

void BottomView3D2::updateAmmoWeapon(int32_t weapon) {
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(weapon);
    // An unknown weapon leaves the previous name in place.
    if (!goods) return;
    _weaponName->setText(text(goods->name));
    _needRender = true;
}

void BottomView3D2::updateAce(bool ace, bool grey) {
    // Gold wins if both flags are set.
    _ace = ace ? Ace::gold : grey ? Ace::grey : Ace::none;
    _needRender = true;
}

void BottomView3D2::updateIcon(int32_t status, int32_t jishacishu, bool isRevenge) {
    // Revenge takes the place of any other status, a kill count included.
    _status = isRevenge ? REVENGE : status;
    _killIcon = killIcon(_status, jishacishu);
    // A status without an icon also ends the icon shown before.
    _killIconLife = _killIcon ? MAX_ANIME_LIFE : -1;
    if (_killIcon) {
        _killIcon->x = std::floor(width() / 2);
        _killIcon->y = half() - 200;
    }
    _needRender = true;
}

Ref<Image2D> BottomView3D2::killIcon(int32_t kind, int32_t count) const {
    // The clamp keeps the index within the six pictures: 9 kills show the sixth, 0 shows the
    // first.
    if (kind == KILL_COUNT) return _killCounts[static_cast<size_t>(std::clamp(count, 1, 6) - 1)];
    const auto found = _killIcons.find(kind);
    return found == _killIcons.end() ? Ref<Image2D>() : found->second;
}

void BottomView3D2::addKillCount(const std::string& killer, const std::string& dead, const std::string& type) {
    const Ref<QMRenderPlayer>& local = BattleLink::info().localPlayer;
    if (!local) return;
    const std::string& name = local->playerBattleVo->player->name;
    // Counts the local player's kills, told apart by name, and leaves out his own death by his own
    // hand.
    if (killer != name || dead == name) return;
    _killCountArray.push_back(type);
    // The oldest kill goes once there are more than 300, so the row holds at most 30 marks for
    // ten.
    if (_killCountArray.size() > MOST_KILLS) _killCountArray.pop_front();
    _needRender = true;
}

// --- Each frame --------------------------------------------------------------------------------------------------

void BottomView3D2::update() {
    // Both timed parts run before the base's update, so their requests for a render are already
    // set.
    updateKillIcon();
    updateHeal();
    OverlayUIItem::update();
}

void BottomView3D2::updateKillIcon() {
    if (_killIconLife <= 0) return;
    _killIconLife -= OverlayUIManager::instance().deltaTime;
    // Set before the return below, so the frame in which the time ends is drawn again without the
    // icon.
    _needRender = true;
    if (_killIconLife > 0) return;
    _killIcon = nullptr;
    _killIconLife = -1;
}

void BottomView3D2::setHealTime(double seconds) {
    // A new healing restarts the time and the three births, while pictures already rising go on.
    _healTotalTime = _healTime = seconds * 1000;
    _bornRate = HEALS;
    _healGlow->visible = true;
    _healGlow->y = 0;
    _needRender = true;
}

/// Starts three pictures, spread over the healing time. Each rises for a while and disappears.
void BottomView3D2::updateHeal() {
    OverlayUIManager& hud = OverlayUIManager::instance();
    if (_healTime > 0) {
        // _bornRate counts down from 3 against the share of time left. With 3000 in all, pictures
        // start at 3000, at 2000 and at 1000 left; after that it is 0 and no more follow. Total
        // time cannot be 0 here, since some of it is left.
        if (_bornRate >= _healTime / _healTotalTime * HEALS) {
            // A random value of 0.5 gives the middle of the view; 0 would give 200 to its left.
            const double x = width() / 2 + (hud.random() - 0.5) * 400;
            _rising.push_back({x, 0, hud.random() * 0.1 + 0.2, _healLife});
            --_bornRate;
        }
        _healTime -= hud.deltaTime;
        _needRender = true;
    }
    // Asked before the finished pictures are erased, so that the last one also vanishes from the
    // screen.
    if (!_rising.empty()) _needRender = true;
    for (Rising& heal : _rising) {
        heal.life -= hud.deltaTime;
        heal.y -= _healV * hud.deltaTime;
    }
    std::erase_if(_rising, [](const Rising& heal) { return heal.life <= 0; });
    // The glow follows the pictures and not the healing time, so it stays until the last one is
    // gone.
    _healGlow->visible = !_rising.empty();
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void BottomView3D2::render() {
    _quadBatch->reset();
    renderStrip();
    renderWeapon();
    renderKills();
}

void BottomView3D2::renderStrip() {
    constexpr double health = 7, armor = 170, gap = 5;
    addImage(_background);
    _healthIcon->x = health;
    addImage(_healthIcon);
    // Health below 0 is shown as 0, and so is armour.
    addImageNumber(health + _healthIcon->width(), 0, std::max(_hp, 0), _smallDigits);
    _armorIcon->x = armor;
    addImage(_armorIcon);
    addImageNumber(armor + gap + _armorIcon->width(), 0, std::max(_armor, 0), _smallDigits);
}

void BottomView3D2::renderWeapon() {
    const double bullets = width() - 300;
    // addImageNumber returns the width drawn, so the capacity follows directly, however many
    // digits the bullets have.
    const double end = bullets + addImageNumber(bullets, 0, _bullet, _midDigits);
    addImageNumber(end, 5, "/" + toText(_capacity), _smallDigits);
    // Set on each render because the width changes with the name; the right edge stays 10 from the
    // view's edge.
    _weaponName->x = width() - 10 - _weaponName->width();
    _weaponName->y = -_weaponName->height() / 2;
    _weaponName->visible = true;
}

void BottomView3D2::renderKills() {
    if (_ace != Ace::none) {
        const Ref<Image2D>& mark = _ace == Ace::gold ? _aceGold : _aceGray;
        mark->x = 5;
        // aceLine is virtual, so a derived bar can move the line on which the mark's lower edge
        // stands.
        mark->y = aceLine() - mark->height();
        addImage(mark);
    }
    if (_killIcon) {
        // Full until DISAPPEAR_TIME is left, then fading evenly to 0.
        _killIcon->alpha = std::min(_killIconLife / DISAPPEAR_TIME, 1.0);
        addImage(_killIcon);
    }
    renderKillMarks();
    renderHeal();
}

/// Draws a mark for each ten kills, then a mark for each further kill. The row is centred, but moves left if the touch
/// control for weapons would cover it.
void BottomView3D2::renderKillMarks() {
    constexpr double gap = 2;
    const size_t tens = _killCountArray.size() / 10;
    Images row(tens, _tenMark);
    // 23 kills give two marks for ten, then the marks of kills 21 to 23 by their type; an unknown
    // type gets the common mark.
    for (size_t i = tens * 10; i < _killCountArray.size(); ++i) {
        const auto mark = _killMarks.find(_killCountArray[i]);
        row.push_back(mark == _killMarks.end() ? _killMark : mark->second);
    }
    double total = 0;
    for (const Ref<Image2D>& mark : row) total += mark->width() + gap;
    // In a view 1000 wide, a row of 300 would start at 350. If the controls take 400, the second
    // value is 300 and wins, so the row ends at 600, where they begin.
    double x = std::min(width() / 2 - total / 2, width() - Placing::controls().weapons - total);
    for (const Ref<Image2D>& mark : row) {
        // The row can hold the same picture several times, so x has to be set right before each
        // addImage. Marks are anchored in their middle, hence the half width.
        mark->x = x + (mark->width() + gap) / 2;
        addImage(mark);
        x += mark->width() + gap;
    }
}

void BottomView3D2::renderHeal() {
    constexpr double glowSpeed = 0.1;
    for (const Rising& heal : _rising) {
        // One picture serves for all rising ones and is moved and scaled before each addImage.
        _heal->x = heal.x;
        _heal->y = heal.y;
        _heal->scaleX = _heal->scaleY = heal.scale;
        addImage(_heal);
    }
    // The glow moves here and not in updateHeal, so it relies on a render in each frame, which
    // updateHeal requests while pictures rise. A frame of 16 lifts it by 1.6.
    if (_healGlow->visible) _healGlow->y -= glowSpeed * OverlayUIManager::instance().deltaTime;
    addImage(_healGlow);
}

} // namespace qm
