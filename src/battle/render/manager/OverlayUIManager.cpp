/*
 * Builds the HUD of a battle, keeps its items by name in one map, and passes the battle's data on
 * to those that exist. `start` has to come before the first `init`, because `init` hangs the items
 * on the root of the layer that `start` finds or makes. Between `init` and `destory`, `update`
 * measures the frame's time and runs the items. A touch is looked up in the list of its half of
 * the screen when it begins; the item found there is remembered and gets the later phases, with
 * positions converted from stage pixels to design units.
 */
#include "battle/render/manager/OverlayUIManager.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/hud/AimCrossView3D2.h"
#include "battle/render/hud/AttackSourceView3D2.h"
#include "battle/render/hud/BombView3D2.h"
#include "battle/render/hud/BottomView3D2.h"
#include "battle/render/hud/BottomWeaponView3D2.h"
#include "battle/render/hud/ChangeTypeView3D2.h"
#include "battle/render/hud/controls/changeWeapon.h"
#include "battle/render/hud/controls/TouchButtons.h"
#include "battle/render/hud/DamageShowView3D2.h"
#include "battle/render/hud/EffectView3D2.h"
#include "battle/render/hud/EvilBottomView3D2.h"
#include "battle/render/hud/FlashbangView3D2.h"
#include "battle/render/hud/FullScreenTextView3D2.h"
#include "battle/render/hud/KillInformationListView3D2.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/hud/PlayerRankView3D2.h"
#include "battle/render/hud/ProgressBarView3D2.h"
#include "battle/render/hud/RadarView3D2.h"
#include "battle/render/hud/ScoreBoardView3D2.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/hud/SniperAimCrossView3D2.h"
#include "battle/render/hud/TacticsMapView3D2.h"
#include "battle/render/hud/TechStatisticView3D2.h"
#include "battle/render/manager/OverlayBitmapTextManager.h"
#include "battle/render/manager/OverlayUIItems.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/QMRenderThread.h"
#include "constants/OverlayConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Stage.h"
#include "platform/layer2d/Layer2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/loop/Clock.h"
#include "util/StringUtil.h"

#include <random>

namespace qm {

namespace {
const OverlayConstants::Statics& design() { return OverlayConstants::s(); }
} // namespace

OverlayUIManager& OverlayUIManager::instance() { return perWorker<OverlayUIManager>(); }

// Draws 1000 numbers once, so that `random` is just a table lookup. The free areas are set here
// too, so that they hold valid rectangles before the first `resize` or `init`.
OverlayUIManager::OverlayUIManager() {
    std::mt19937 source{std::random_device{}()};
    std::uniform_real_distribution<double> share;
    // The table must not be empty: `random` indexes it and takes a remainder by its size.
    for (int i = 0; i < 1000; ++i) _randomNumbers.push_back(share(source));
    setFreeAreas();
}

void OverlayUIManager::start(const Ref<Stage>& stage) {
    _stage = stage;
    _layer = Layer2D::current();
    // A layer that is already current is shared as it is. A layer made here has to be started as
    // well.
    if (!_layer) {
        _layer = make<Layer2D>();
        _layer->start();
    }
    // Comes last, because it hands the design size to `_layer` and works out the ratio from
    // `_stage`.
    resize();
}

// --- A battle ----------------------------------------------------------------------------------------------------

void OverlayUIManager::init() {
    // The hit lists are filled with `push_back` below and so must start empty. Assigning an empty
    // `Touches` also wipes `free`, which is why `setFreeAreas` has to follow.
    _left = {};
    _right = {};
    setFreeAreas();
    // Without this, the first `deltaTime` of the battle would contain the whole time since the
    // last frame of the battle before.
    _lastTime = Clock::runtimeMs();
    const QMBattleInfoManager& info = *QMThreadProxy::instance().renderThread()->battleInfoManager;
    // -1 is passed on as the fight type when there is no room.
    const int32_t fightType = info.roomVO() ? info.roomVO()->fightType : -1;
    const Ref<Sprite2D> root = _layer ? _layer->root() : nullptr;
    // The names come lowest first and the items are added to the root in that order, so the order
    // of the names decides which item covers which.
    for (const std::string_view name : OverlayUIItems::names())
        addItem(std::string(name), OverlayUIItems::make(name, fightType, info.battleType), root);

    debugLine("init DirectShow");
    // The controls get a parent of their own, which is added to the root after the items and
    // therefore lies above them. They are built even for players who don't use fingers; hiding the
    // parent is enough, and `showControls` can reveal them later without building anything.
    _controls = ::make<Sprite2D>();
    _controls->visible = QMBattleIOManager::s().isForFingers();
    if (root) root->addChild(_controls);
    for (const OverlayUIItems::Control& control : OverlayUIItems::controls()) {
        const Ref<IOverlayUIItem> item = control.make();
        addItem(std::string(control.name), item, _controls);
        // A control whose half is `none` enters neither list, so `hitTest` doesn't offer it
        // touches.
        if (control.half == OverlayUIItems::Half::left) _left.hitList.push_back(item);
        if (control.half == OverlayUIItems::Half::right) _right.hitList.push_back(item);
    }
    // `begin` asks from the end of the list, so what is pushed from here on is asked before the
    // controls. The plain bottom bar fails the cast and gets no touches this way.
    if (const Ref<EvilBottomView3D2> bar = bottom().as<EvilBottomView3D2>()) _right.hitList.push_back(bar);
    // The list is pushed last into both halves, so while it shows it is asked before everything
    // else on either side.
    if (const Ref<ChangeTypeView3D2> list = changeType()) {
        _right.hitList.push_back(list);
        _left.hitList.push_back(list);
    }
    // By now the map is complete, and the resources of all items are initialised before the first
    // `start`. An item may therefore look up another one in its `start`.
    initResources();
    for (const Ref<IOverlayUIItem>& item : _itemsDic.getArray()) item->start();
}

void OverlayUIManager::initResources() {
    for (const Ref<IOverlayUIItem>& item : _itemsDic.getArray()) item->initResource();
}

// An empty item, as for an unknown name, is left out, and its accessor then returns empty. Without
// a parent, which happens when there is no layer, the item still enters the map and gets its
// updates, but isn't put on the display tree.
void OverlayUIManager::addItem(const std::string& name, const Ref<IOverlayUIItem>& item, const Ref<Sprite2D>& to) {
    if (!item) return;
    _itemsDic.push(name, item);
    if (to) to->addChild(item->displayObjectContainer());
}

// The items are told first, while the map still finds their neighbours. The hit lists hold
// references as well, so clearing them is part of letting the items go. Afterwards the accessors
// return empty and the forwarding methods do nothing until the next `init`.
void OverlayUIManager::destory() {
    for (const Ref<IOverlayUIItem>& item : _itemsDic.getArray()) item->destory();
    _itemsDic.removeAll();
    // `init` makes a new parent for the controls; if the old one stayed on the root, the two would
    // lie there side by side.
    if (const Ref<Sprite2D> controls = std::exchange(_controls, {})) controls->removeFromParent();
    _left = {};
    _right = {};
    OverlayBitmapTextManager::instance().dispose();
}

void OverlayUIManager::update() {
    const int64_t now = Clock::runtimeMs();
    // Set before the loop, so that the items see the time of this frame. With 1000 stored and the
    // clock at 1016, `deltaTime` becomes 16 and 1016 is stored for the next call.
    deltaTime = static_cast<double>(now - std::exchange(_lastTime, now));
    for (const Ref<IOverlayUIItem>& item : _itemsDic.getArray()) item->update();
}

void OverlayUIManager::show() {
    for (const Ref<IOverlayUIItem>& item : _itemsDic.getArray()) item->show();
}
void OverlayUIManager::hide() {
    for (const Ref<IOverlayUIItem>& item : _itemsDic.getArray()) item->hide();
}
void OverlayUIManager::showControls() {
    // Called whenever a finger touches down, so it has to return early once the controls are
    // visible; otherwise each touch would lay out the whole HUD again.
    if (!_controls || _controls->visible) return;
    _controls->visible = true;
    resize(); // the items make room for the controls
}
bool OverlayUIManager::hasControls() const { return _controls && _controls->visible; }
void OverlayUIManager::canShow(bool flag) {
    for (const Ref<IOverlayUIItem>& item : _itemsDic.getArray()) item->setCanShow(flag);
}

// --- Its size ----------------------------------------------------------------------------------------------------

void OverlayUIManager::resize() {
    // A stage without a height would cause a division by zero, so the last ratio is kept until
    // there is one. The height alone sets the ratio, which then serves for x and y alike. If
    // `VIEW_Y` were 600 on a stage 1200 pixels high, the ratio would be 0.5 and pixel 800 would
    // lie at 400.
    if (_stage && _stage->stageHeight() > 0) {
        _ratio = double(design().VIEW_Y) / _stage->stageHeight();
        rX = _stage->stageWidth();
        rY = _stage->stageHeight();
    }
    if (_layer) _layer->setDesignSize(design().VIEW_X, design().VIEW_Y);
    for (const Ref<IOverlayUIItem>& item : _itemsDic.getArray()) item->resize();
    setFreeAreas();
}

// --- Touches -----------------------------------------------------------------------------------------------------

void OverlayUIManager::hitTestLeft(SimpleTouch& event) { hitTest(_left, event); }
void OverlayUIManager::hitTestRight(SimpleTouch& event) { hitTest(_right, event); }

/// Sets the areas without items. Most touches begin there, to turn the view or to move, and need no search for an item.
void OverlayUIManager::setFreeAreas() {
    // In design units. On the left, the free area leaves out a strip of 170 at the bottom. On the
    // right, it leaves out 170 at the top and at the right edge, and twice as much at the bottom.
    // An item with a bound inside a free area gets no touches there, so moving an item may mean
    // changing these numbers.
    constexpr double button = 170;
    _left.free = Rect::fromEdges(0, 0, design().VIEW_X, design().VIEW_Y - button);
    _right.free = Rect::fromEdges(-design().VIEW_X, button, design().VIEW_X - button, design().VIEW_Y - 2 * button);
}

// Follows one touch for each half. A touch with another ID first ends the one that is still
// remembered; then a beginning touch looks for an item, and any other phase goes straight to the
// item that has the touch, even when the finger has left its bound.
void OverlayUIManager::hitTest(Touches& half, SimpleTouch& event) {
    if (half.lastHitTestID != -1 && half.lastHitTestID != event.ID) endLost(half, event);
    // The position is still in stage pixels here, as `begin` does its own conversion.
    if (event.phase == "began") return begin(half, event);
    if (!half.lastItem) return;
    const Ref<IOverlayUIItem> item = half.lastItem;
    if (event.phase == "ended") {
        // Forgotten before the item is told; the local `item` keeps the reference for the call
        // below.
        half.lastItem = nullptr;
        half.lastHitTestID = -1;
    }
    // Converts the caller's object in place, so the caller must set the position anew for each
    // phase, or it would be scaled twice. The movement stays in stage pixels.
    event.globalX *= _ratio;
    event.globalY *= _ratio;
    item->onTouch(event);
}

/// If no item sets `isDown` when a touch begins, the HUD isn't told when the touch ends. This function makes up for it
/// when another touch arrives: it tells the item on which the earlier touch began that the touch has ended.
void OverlayUIManager::endLost(Touches& half, SimpleTouch& event) {
    // Both fields are emptied before the item is called. If touch 3 is remembered and touch 5
    // begins, the item gets "ended" with ID 3, and only then does touch 5 look for an item.
    const int32_t id = std::exchange(half.lastHitTestID, -1);
    const Ref<IOverlayUIItem> item = std::exchange(half.lastItem, {});
    if (!item) return;
    // Works on a copy, because `hitTest` goes on using the new touch with its own ID, phase and
    // pixels. The position sent is that of the new touch, as the last position of the old one
    // isn't kept.
    const auto end = make<SimpleTouch>(event);
    end->ID = id;
    end->phase = "ended";
    end->globalX *= _ratio;
    end->globalY *= _ratio;
    item->onTouch(*end);
}

// Gives the touch to the topmost item that is shown, accepts hits and has the point inside its
// bound. That item has the touch from then on, whether or not it sets `isDown`.
void OverlayUIManager::begin(Touches& half, SimpleTouch& event) {
    const double x = event.globalX * _ratio, y = event.globalY * _ratio;
    auto isInside = [x, y](const Rect& area) {
        return x > area.x && x < area.right() && y > area.y && y < area.bottom();
    };
    const Ref<ChangeTypeView3D2> list = changeType(); // while it shows, it also covers the free areas
    if (!(list && list->isShow()) && isInside(half.free)) return;
    // The loop walks a reversed copy, so an item may change the hit list, or even end the battle,
    // while it is being called.
    for (const Ref<IOverlayUIItem>& item : std::vector(half.hitList.rbegin(), half.hitList.rend())) {
        if (!item->isShow() || !item->isHitTest()) continue;
        // An item without a bound can't be hit.
        const std::optional<Rect> bound = item->getBound();
        if (!bound || !isInside(*bound)) continue;
        // Written only once an item is found; a touch that nobody takes keeps its pixels.
        event.globalX = x;
        event.globalY = y;
        // Remembered before the call, so that the item already has the touch while it handles its
        // beginning.
        half.lastItem = item;
        half.lastHitTestID = event.ID;
        item->onTouch(event);
        return;
    }
}

// --- What items share --------------------------------------------------------------------------------------------

double OverlayUIManager::random() {
    const double number = _randomNumbers[_nextRandom];
    _nextRandom = (_nextRandom + 1) % _randomNumbers.size();
    return number;
}

std::string OverlayUIManager::maxString(const std::string& value, int32_t maxLength) {
    return StringUtil::clamp(value, maxLength);
}

// --- The items ---------------------------------------------------------------------------------------------------

#define ACCESSOR(name, Item) \
    Ref<Item##View3D2> OverlayUIManager::name() const { return _itemsDic.getValue(#Item).as<Item##View3D2>(); }
// The key in the map is the class name without its ending, so `Bottom` finds the item that
// `OverlayUIItems` names "Bottom". A variant such as `EvilBottomView3D2` is stored under the same
// key and comes back as its base class. Callers must test the result, since not each battle has
// each item.
ACCESSOR(flashbang, Flashbang)
ACCESSOR(radar, Radar)
ACCESSOR(bottom, Bottom)
ACCESSOR(bottomWeapon, BottomWeapon)
ACCESSOR(scoreBoard, ScoreBoard)
ACCESSOR(killInformationList, KillInformationList)
ACCESSOR(aimCross, AimCross)
ACCESSOR(attackSource, AttackSource)
ACCESSOR(sniperAimCross, SniperAimCross)
ACCESSOR(progressBar, ProgressBar)
ACCESSOR(bomb, Bomb)
ACCESSOR(playerList, PlayerList)
ACCESSOR(playerRank, PlayerRank)
ACCESSOR(techStatistic, TechStatistic)
ACCESSOR(fullScreenText, FullScreenText)
ACCESSOR(tacticsMap, TacticsMap)
ACCESSOR(effect, Effect)
ACCESSOR(changeType, ChangeType)
ACCESSOR(damageShow, DamageShow)
#undef ACCESSOR

// --- What the battle shows: the player ---------------------------------------------------------------------------

void OverlayUIManager::updateHp(int32_t hp, int32_t ac, int32_t maxHp, int32_t maxArmor, bool heal) {
    const Ref<BottomView3D2> bar = bottom();
    if (!bar) return;
    bar->updateHP(hp, ac, maxHp, maxArmor);
    // Without `heal`, a heal time that is already running is left alone.
    if (heal) bar->setHealTime(1);
}
void OverlayUIManager::updateBullets(int32_t bullet, int32_t capacity) {
    if (auto bar = bottom()) bar->updateBullets(bullet, capacity);
}
/// `sid`: the throwable that is held; 0 for none.
void OverlayUIManager::updateAmmoWeapon(int32_t id, int32_t wid2, int32_t wid3, int32_t sid) {
    // The bar shows the ammunition of what is in the hand: with `id` 12 and `sid` 0 it gets 12,
    // with `sid` 40 it gets 40. The slots get both.
    if (auto bar = bottom()) bar->updateAmmoWeapon(sid > 0 ? sid : id);
    if (auto slots = bottomWeapon()) slots->updateWeapon(id, wid2, wid3, sid);
}
void OverlayUIManager::updateAce(bool ace, bool grey) {
    if (auto bar = bottom()) bar->updateAce(ace, grey);
}
void OverlayUIManager::updateKillIcon(int32_t status, bool isRevenge, int32_t jishacishu) {
    // The view takes the count before the flag, the other way round than this method. An integer
    // and a bool convert into each other silently, so a mix-up would still compile.
    if (auto bar = bottom()) bar->updateIcon(status, jishacishu, isRevenge);
}
void OverlayUIManager::changeTo(int32_t type) {
    // With these two types the weapon slots are hidden; any other type brings them back.
    constexpr int32_t infected = 2, firstInfected = 3;
    if (auto bar = bottom()) bar->changeTo(type);
    if (auto slots = bottomWeapon()) type == infected || type == firstInfected ? slots->hide() : slots->show();
    if (auto board = scoreBoard()) board->changeTo(type);
    // The strip and the button are touch controls without accessors, so they are looked up by the
    // names that `controls` gives them.
    if (auto strip = _itemsDic.getValue("changeWeapon").as<changeWeapon>()) strip->changeTo(type);
    if (auto button = _itemsDic.getValue("ReloadBullets").as<ReloadBullets>()) button->changeTo(type);
}
void OverlayUIManager::setBattleUIVisible(bool v) {
    for (const Ref<IOverlayUIItem>& item : {Ref<IOverlayUIItem>(bottom()), Ref<IOverlayUIItem>(bottomWeapon())})
        if (item) v ? item->show() : item->hide();
}
void OverlayUIManager::showFlash(double flashIntensity, double flashTime, double totalTime, uint32_t color,
                                 const std::string& type) {
    if (auto item = flashbang()) item->flash(flashIntensity, flashTime, totalTime, color, type);
}
void OverlayUIManager::showSkillEffect(double time, bool isShow) {
    if (auto item = effect()) isShow ? item->active(time) : item->stop();
}

// --- All players -------------------------------------------------------------------------------------------------

void OverlayUIManager::showPlayerList() {
    const Ref<PlayerListView3D2> list = playerList();
    if (!list) return;
    // Filled before it is shown, so that it doesn't appear with old players.
    list->updatePlayers();
    list->show();
}
void OverlayUIManager::updateFPS(int32_t fps) {
    if (auto list = playerList()) list->updateFPS(fps);
}
void OverlayUIManager::showScoreBoard(int32_t team, const std::string& target, const std::string& mode) {
    if (auto board = scoreBoard()) board->showScoreBoard(team, target, mode);
}
void OverlayUIManager::updateScoreBoard(int32_t team1Cnt, int32_t team2Cnt, int32_t time) {
    if (auto board = scoreBoard()) board->updateScoreBoard(team1Cnt, team2Cnt, time);
}
void OverlayUIManager::swapSide() {
    if (auto board = scoreBoard()) board->swapSide();
}
void OverlayUIManager::appendKillText(const std::string& killer, uint32_t killerTeam, const std::string& dead,
                                      uint32_t deadTeam, const std::string& killWeapon, const std::string& killType,
                                      int32_t lianshaCount) {
    // The list and the big picture don't depend on each other: a battle without the list still
    // gets the picture, and `showContinueKill` can be called alone for the picture without a line
    // in the list.
    if (auto list = killInformationList())
        list->appendKillText(killer, killerTeam, dead, deadTeam, killWeapon, killType, lianshaCount);
    showContinueKill(killer, killerTeam, dead, deadTeam, killWeapon, killType, lianshaCount);
}
void OverlayUIManager::showContinueKill(const std::string& killer, uint32_t killerTeam, const std::string& dead,
                                        uint32_t deadTeam, const std::string& killWeapon, const std::string& killType,
                                        int32_t lianshaCount) {
    if (auto text = fullScreenText())
        text->showImage(killer, killerTeam, dead, deadTeam, killWeapon, killType, lianshaCount);
}
void OverlayUIManager::updateTechStatistic(const std::string& weaponId, const std::string& killedPlayerName,
                                           int32_t level, const List<Ref<DamageOrKillData>>& players) {
    if (auto panel = techStatistic()) panel->updateTechStatistic(weaponId, killedPlayerName, level, players);
}
void OverlayUIManager::showEndTip(int32_t type) {
    if (auto text = fullScreenText()) text->showEndTip(type);
    // Not taken back in this class; the next `init` sets up the items anew.
    if (auto list = playerList()) list->setAlwaysShow(true);
}
void OverlayUIManager::updateBoxes(const std::vector<double>& xs, const std::vector<double>& ys,
                                   const std::vector<int32_t>& types) {
    // Both maps get the same boxes, and either may be missing.
    if (auto map = radar()) map->updateBoxes(xs, ys, types);
    if (auto map = tacticsMap()) map->updateBoxes(xs, ys, types);
}
void OverlayUIManager::showDamage(const std::string& tex, double x, double y, double z) {
    if (auto numbers = damageShow()) numbers->addDamageText(tex, x, y, z);
}

// --- Single modes ------------------------------------------------------------------------------------------------

void OverlayUIManager::updateTop(const List<Value>& top) {
    // Goes to the same panel as `updateTechStatistic`.
    if (auto panel = techStatistic()) panel->updateTop(top);
}
void OverlayUIManager::updateMoney(int32_t money) {
    if (auto bar = bottom()) bar->updateMoney(money);
}
void OverlayUIManager::collideWall(bool collide) {
    if (auto bar = bottom()) bar->setCollideWall(collide);
}
void OverlayUIManager::addEvilSkill(const std::string& skillName, double cdTime) {
    // The skill calls reach the bar through its base class, so they need no cast to the variant
    // that shows skills.
    if (auto bar = bottom()) bar->addSkill(skillName, cdTime);
}
void OverlayUIManager::startCoolDown(double cdTime) {
    if (auto bar = bottom()) bar->startCoolDown(cdTime);
}
void OverlayUIManager::humanLevelUp(double level) {
    if (auto bar = bottom()) bar->setHumanLevel(level);
}
void OverlayUIManager::updateLastSkillTime(int32_t time) {
    if (auto bar = bottom()) bar->setLastTime(time);
}
void OverlayUIManager::setDamagePersent(double p) {
    if (auto bar = bottom()) bar->setDamagePercentage(p);
}
void OverlayUIManager::showList(const Ref<ChangeType>& chg, double time) {
    if (auto list = changeType()) list->showList(chg, time);
}
void OverlayUIManager::showkillImage(int32_t stat) {
    if (auto source = attackSource()) source->setStatus(stat);
}
void OverlayUIManager::updatePlayerRank(int32_t k, int32_t m) {
    if (auto rank = playerRank()) rank->updatePlayerRank(k, m);
}
void OverlayUIManager::updateRaceEliminate(int32_t bid) {
    if (auto list = playerList()) list->updateRaceEliminate(bid);
}

} // namespace qm
