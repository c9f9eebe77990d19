/*
 * Supplies the default rules that battle modes build on. Each update first holds the local player
 * inside the map, then runs down the round clock and lets the mode redraw its score. The event
 * handlers find players and camera through the QMBattle singleton and tell the interface about
 * changes by adding records to QMUIDataCollector. init has to run before the first update, because
 * it sets the moment from which the clock measures.
 */
#include "battle/logic/mode/QMBattleMode.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/MapConfig.h"
#include "config/PropConfig.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Evil.h"

#include <limits>

namespace qm {

void QMBattleMode::init(const Ref<RoomSetVO>&, const Ref<BattleModeData>&) { _lastTime = Clock::runtimeMs(); }

void QMBattleMode::update(double) {
    restrictPosition();
    const int64_t now = Clock::runtimeMs();
    // Counts real time between updates and ignores deltaTime. The clock stops at 0: with 50 ms
    // left and 80 ms gone, -30 becomes 0.
    _roundTimeLeft = std::max(0, toInt32(static_cast<double>(_roundTimeLeft - (now - _lastTime))));
    _lastTime = now;
    updateScoreBoard();
}

// --- The map's bounds --------------------------------------------------------------------------------------------

/// The bounds that keep players on a map; null for maps that need none. A point on a limit is inside.
static const Bounds* boundsOf(std::string_view map) {
    // An infinite limit leaves that side open, since no finite coordinate lies beyond it.
    constexpr double none = std::numeric_limits<double>::infinity();
    struct Limits {
        std::string_view map;
        Bounds bounds;
    };
    static constexpr Limits table[] = {
        {"pyramid", {{-none, -none, -none}, {none, none, 600}}},
        {"mothership", {{-none, -none, -none}, {none, none, 700}}},
        {"huochezhan", {{-none, -none, -none}, {none, none, 500}}},
        {"saichechang", {{-none, -none, -none}, {1653, none, 2665}}},
        {"zuqiuchang", {{-3011, -2500, -none}, {3011, 2500, none}}},
        {"xunlianjidi", {{-none, -none, -none}, {none, none, 400}}},
    };
    // The key must match exactly; a map that is not in the table yields null and so has no bounds.
    for (const Limits& limits : table)
        if (limits.map == map) return &limits.bounds;
    return nullptr;
}

bool QMBattleMode::isAvailablePosition(const Vector3& p) const {
    const Ref<RoomVO>& room = QMBattle::getInstance()->room;
    // Room, mode and map are each tested first, so a battle without one of them counts as
    // unbounded.
    const Bounds* bounds = room && room->mode && room->mode->map ? boundsOf(room->mode->map->key) : nullptr;
    if (!bounds) return true;
    const auto& [low, high] = *bounds;
    // Leaving the range on one axis is enough to fail. On "pyramid" z = 600 still passes and z =
    // 601 does not.
    return !(p.x < low.x || p.x > high.x || p.y < low.y || p.y > high.y || p.z < low.z || p.z > high.z);
}

void QMBattleMode::restrictPosition() {
    const Ref<Node3D>& model = QMBattle::getInstance()->playerController->localPlayer->character()->model;
    if (!model) return; // the character has no body yet, or no longer
    // The check is virtual, so a mode with a tighter area is enforced here too. Only accepted
    // positions are remembered, which makes _old_position the place to return to after a step
    // outside.
    if (isAvailablePosition(model->position())) _old_position = model->position();
    else model->setPosition(_old_position);
}

// --- Friend or foe -----------------------------------------------------------------------------------------------

bool QMBattleMode::isPartnership(const Ref<IQMBattlePlayer>& local, const Ref<IQMBattlePlayer>& net) const {
    // A missing player counts as a partner, not as a foe.
    if (!local || !net) return true;
    // The bid test keeps players from being their own partners.
    return local->team() == net->team() && local->bid() != net->bid();
}

// --- Events ------------------------------------------------------------------------------------------------------

void QMBattleMode::handleReborn(const Ref<PlayerReborn>& reb) {
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    const Ref<QMBattlePlayerController>& players = battle->playerController;
    if (players->isLocalPlayerByBid(reb->bid))
        battle->cameraController->setFistPersonTarget(players->localPlayer->character());
}

void QMBattleMode::handleChangeWeapon(const Ref<QMBattleCharacter>& character, int32_t) {
    const Ref<QMBattleWeapon>& weapon = character->currentWeapon;
    // Models are switched only for the character whose eyes the camera looks through: the first
    // person model appears and the third person model is hidden, so that it does not block the
    // view.
    if (!weapon || QMBattle::getInstance()->cameraController->fpTarget() != character) return;
    if (weapon->fpModel) weapon->fpModel->visible = true;
    if (weapon->tpModel) weapon->tpModel->visible = false;
}

/// Puts the next weapon of the same kind into the slot, while there are any left.
void QMBattleMode::handleThrow(const Ref<QMBattleCharacter>& character, const Ref<QMBattleWeapon>& weapon) {
    if (!QMBattle::getInstance()->playerController->isLocalPlayer(character)) return;
    const int32_t pack = character->curWeaponPacIndex(), slot = weapon->slot, battle = QMBattle::battleType();
    // A reference to the slot itself, so clearing it here and refilling it below act on the same
    // entry of weaponList.
    Ref<QMBattleWeapon>& held = character->weaponList[pack][slot];
    held = nullptr;

    int32_t& left = character->weaponClipNumber[pack][slot];
    // Training and grenade battles leave the number as it is, so the slot is refilled after each
    // throw. Elsewhere the last throw takes 1 to 0 and the slot stays empty.
    if (battle != QMBattle::BATTLE_TRAIN && battle != QMBattle::BATTLE_GRENADE) left = std::max(0, left - 1);
    // Sent before the refill and also when nothing is left, so the display can show 0.
    QMUIDataCollector::instance().addUIData(make<UpdateBulletsData>(left, character->weaponClipCapacity[pack][slot]));
    if (left > 0)
        held = QMWeaponPoolUtil::instance().popWeapon(PropConfig::instance().getWeapon(weapon->vo()->id), character);
}

void QMBattleMode::handleChangeType(const Ref<ChangeType>& chg) {
    _chg = chg;
    QMBattle::getInstance()->playerController->resetNameboards();
}

void QMBattleMode::handleChangeRole(int32_t bid, int32_t, int32_t, int32_t, int32_t) {
    // A bid without a character is ignored. The new role, type, hp and armor are not used at this
    // level.
    if (const auto character = QMBattle::getInstance()->playerController->getCharaterByBid(bid))
        character->resetNameboard();
}

void QMBattleMode::handleBattleOver(const List<Ref<BattleResultVo>>& result) {
    // There is no score to pass at this level, hence the zeros; QMBattlePersonalMode fills the
    // first with the highest kill count.
    QMUIDataCollector::instance().addUIData(make<ShowResultsData>(result, 0, 0));
}

} // namespace qm
