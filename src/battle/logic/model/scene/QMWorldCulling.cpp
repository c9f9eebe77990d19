/*
 * Sets the `visible` flags of the models of remote players, evils, monsters and dropped weapons,
 * so that what the viewer can't see isn't drawn. Each pass walks one container, finds the game
 * object behind a model, derives a test point and a size, and asks `QMCullingUtil` about them from
 * `_viewer`, which must be set before. An object that a pass skips keeps the visibility it had.
 * Characters are spread over several steps, while the other three passes go through their whole
 * container in one call.
 */
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/model/weapon/QMDiscardedWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/QMCullingUtil.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/challenge/MonsterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/player/PlayerVO.h"

// Hides objects that can't be seen.
namespace qm {

namespace {

struct Size {
    int32_t height = 175, width = 70; // used if the tables have no size for a character
};

/// The remote player to whom a model belongs; null for the local player's.
Ref<QMBattleNetPlayer> playerOf(const Node3D& model) {
    const std::string xaddr = model.userData["xaddr"].toText();
    if (xaddr == QMGameEngine::s().chaPlayer->address) return {};
    const auto& players = QMBattle::getInstance()->playerController->netPlayers;
    const auto found = players.find(xaddr);
    // A player without a character counts as not found, so callers may use `netCharacter()` of the
    // result without a check.
    return found == players.end() || !found->second->netCharacter() ? Ref<QMBattleNetPlayer>() : found->second;
}

template <class Row>
Size sizeOf(const HashMap<Ref<Row>>& rows, const std::string& id) {
    const Ref<Row> row = rows.getValue(id);
    return row ? Size{toInt32(row->characterHeight), toInt32(row->characterWidth)} : Size();
}

/// A point slightly in front of the chest.
Vector3 chestOf(const Node3D& model, const Size& size) {
    // With a `rotationZ` of 0 the point lies 25 units towards smaller y. A height of 175 puts it
    // (175 + 25) / 2 = 100 above the model's position.
    return model.position() +
           Vector3{25 * std::sin(model.rotationZ), -25 * std::cos(model.rotationZ), (size.height + 25) / 2.0};
}

// Integer division drops the half: a height of 175 gives 215 / 2 = 107.
int32_t testedHeight(const Size& size) { return (size.height + 40) / 2; }

// The weapon and the adornments have `visible` flags of their own, which are set here to match the
// body. A missing weapon or model is skipped.
void showBelongings(const QMBattleCharacter& character, bool visible) {
    if (character.currentWeapon && character.currentWeapon->model())
        character.currentWeapon->model()->visible = visible;
    for (const Ref<QMBattleAdornment>& adornment : character.adornmentList)
        if (adornment->model) adornment->model->visible = visible;
}

} // namespace

void QMWorld::cullCharacters() {
    // With 12 children and a counter of 7, this step starts at 7 % 5 = 2 and tests children 2 and
    // 7. Five consecutive counter values reach each child once.
    for (int32_t i = _staggerCounter % 5; i < character->numChildren(); i += 5) { // only a fifth of them in each step
        const Node3D& child = *character->childAt(i);
        if (const Ref<QMBattleNetPlayer> player = playerOf(child)) cullCharacter(child, *player);
    }
}

void QMWorld::cullCharacter(const Node3D& child, const QMBattleNetPlayer& player) {
    const QMBattleNetCharacter& seen = *player.netCharacter();
    const Ref<QMBattleCameraController>& cameras = QMBattle::getInstance()->cameraController;
    // These characters keep the visibility they have: no culling result may hide them or show them
    // again.
    if (seen.canBeSeenBehindWall() || (cameras && cameras->fpTarget().get() == &seen)) return;

    // The order of the tests matters: the player who is the `hoverTarget` stays visible even when
    // dead, and other dead players are hidden without a culling test. Without a camera controller
    // nobody is hidden.
    const auto hidden = [&] {
        if (!cameras || cameras->hoverTarget().get() == &player) return false;
        if (seen.isDead) return true;
        const Size size = sizeOf(PropConfig::instance().characters, seen.modelChaName);
        return QMCullingUtil::instance().personCulling(*_viewer, chestOf(child, size), testedHeight(size), size.width);
    };
    const bool visible = !hidden();
    seen.model->visible = visible;
    // Hiding the body hides the belongings too, but they are shown again only while the character
    // has hit points. If the body is visible and `hp` is 0, their flags stay as they are.
    if (!visible || seen.hp > 0) showBelongings(seen, visible);
}

void QMWorld::cullEvils() {
    for (const Ref<Node3D>& child : evils->children()) {
        const Ref<QMBattleNetPlayer> player = playerOf(*child);
        if (!player) continue;
        const QMBattleNetCharacter& seen = *player->netCharacter();
        const Size size = sizeOf(PropConfig::instance().evils, seen.modelChaName);
        // Unlike `cullCharacter`, this makes no exception for camera targets or the dead, and
        // leaves weapons and adornments alone.
        seen.model->visible = !QMCullingUtil::instance().personCulling(*_viewer, chestOf(*child, size),
                                                                       testedHeight(size), size.width, seen.onRoof);
    }
}

void QMWorld::cullMonsters() {
    const Ref<QMBattleMonsterController>& monsters = QMBattle::getInstance()->monsterController;
    for (const Ref<Node3D>& child : npcs->children()) {
        // Stays in use if no monster is found for the model's `bid`, or if the monster has no
        // `vo`. Such models are still tested.
        Size size{200, 70};
        const Ref<QMBattleMonster> monster =
            monsters ? monsters->getMonster(child->userData["bid"].toInt32()) : Ref<QMBattleMonster>();
        if (monster && !monster->character()->isReborn()) continue; // hidden until it spawns
        if (monster && monster->vo()) size = {toInt32(monster->vo()->height), toInt32(monster->vo()->radius)};
        // Half the height above the model's position, so 100 for the default size.
        const Vector3 middle = child->position() + Vector3{0, 0, size.height / 2.0};
        child->visible = !QMCullingUtil::instance().monsterCulling(*_viewer, middle, size.width);
    }
}

void QMWorld::cullWeapons() {
    const Ref<QMBattleWeaponController>& weapons = QMBattle::getInstance()->weaponController;
    if (!weapons) return;
    for (const auto& [id, weapon] : weapons->discardedWeapons()) {
        const Ref<Node3D>& model = weapon->model;
        if (!model) continue;
        // The name is compared first, so a dropped model called "c4" stays visible wherever it
        // lies and isn't tested at all.
        model->visible =
            model->name == "c4" || !QMCullingUtil::instance().weaponCulling(*_viewer, model->position(), 70);
    }
}

} // namespace qm
