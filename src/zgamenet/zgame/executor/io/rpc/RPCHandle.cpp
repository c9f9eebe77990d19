/*
 * Carries out received calls on the players that stand for the sender. Ability calls look up the
 * players by broadcast id, find the ability by its id and start or stop it. The more special calls
 * run that general step first, then add their own function, some of them on the ability it
 * remembered. Ammunition goes another way: it concerns just the player whose view is shown.
 */
#include "platform/core/Numbers.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/rpc/RPCBattle.h"

// What received calls do.
namespace qm {

namespace {

/// The remote players that stand for the sender here, those with a character.
std::vector<Ref<IRPCPlayer>> playersOf(int32_t bid) {
    std::vector<Ref<IRPCPlayer>> players;
    if (const auto& netPlayers = RPCBattle::s().netPlayers) players = netPlayers();
    // Broadcast ids are text on the player's side, so a call from 7 matches "7".
    std::erase_if(players, [&](auto& player) { return player->rpcBid() != toText(bid) || !player->hasCharacter(); });
    return players;
}

void addEffect(const Ref<IRPCAbility>& ability, const Vector3& startPos, const Vector3& endPos, const Vector3& plane) {
    if (const Ref<IRPCDamageAbility> damage = ability.as<IRPCDamageAbility>())
        damage->addEffect(startPos, endPos, plane);
}

using Movement = void (IRPCMoveAbility::*)();
Movement movementOf(int32_t functionID) {
    switch (functionID) {
    case AbilityRPC::FUNCTION_START_RUN: return &IRPCMoveAbility::startRun;
    case AbilityRPC::FUNCTION_START_LOWER_RUN: return &IRPCMoveAbility::startLowerRun;
    case AbilityRPC::FUNCTION_START_IDLE: return &IRPCMoveAbility::startIdle;
    case AbilityRPC::FUNCTION_START_LOWER_IDLE: return &IRPCMoveAbility::startLowerIdle;
    case AbilityRPC::FUNCTION_START_JUMP: return &IRPCMoveAbility::startJump;
    case AbilityRPC::FUNCTION_START_SQUAT_DOWN: return &IRPCMoveAbility::startSquatDown;
    case AbilityRPC::FUNCTION_STOP_SQUAT_DOWN: return &IRPCMoveAbility::stopSquatDown;
    default: return nullptr;
    }
}

} // namespace

void AbilityRPC::startOrStop(const Ref<IRPCAbility>& found) {
    if (!found) return;
    // Remembered whatever the function is, even when nothing is started or stopped: the reload and
    // damage effect calls use it after this returns. With several matching players the last one
    // found stays.
    ability = found;
    if (functionID == FUNCTION_START) found->start();
    if (functionID == FUNCTION_STOP) found->stop();
}

void CharacterAbilityRPC::handle() {
    for (const auto& player : playersOf(bid)) startOrStop(player->rpcAbility(id));
}

void WeaponAbilityRPC::handle() {
    // A call for a weapon other than the one now held is dropped.
    for (const auto& player : playersOf(bid))
        if (const Ref<IRPCWeapon> held = player->rpcWeapon(); held && held->rpcID() == weapon)
            startOrStop(held->rpcAbility(id));
}

void ReloadRPC::handle() {
    // Must come first, as it fills in `ability`. For FUNCTION_POST_RELOAD it does no more than
    // that.
    WeaponAbilityRPC::handle();
    if (functionID != FUNCTION_POST_RELOAD) return;
    if (const Ref<IRPCReloadAbility> reload = ability.as<IRPCReloadAbility>()) reload->postReload();
}

void WeaponDamageEffectRPC::handle() {
    WeaponAbilityRPC::handle();
    if (functionID == FUNCTION_ADD_EFFECT) addEffect(ability, startPos, endPos, plane);
}

void CharacterDamageEffectRPC::handle() {
    CharacterAbilityRPC::handle();
    if (functionID == FUNCTION_ADD_EFFECT) addEffect(ability, startPos, endPos, plane);
}

void MoveAbilityRPC::handle() {
    CharacterAbilityRPC::handle();
    // Null for FUNCTION_START and FUNCTION_STOP, which the base call has already dealt with.
    const Movement movement = movementOf(functionID);
    if (!movement) return;
    // Looks the abilities up again, because `ability` holds just one and each matching player has
    // to move.
    for (const auto& player : playersOf(bid))
        if (const Ref<IRPCMoveAbility> move = player->rpcAbility(id).as<IRPCMoveAbility>()) ((*move).*movement)();
}

void BulletSyncRPC::handle() {
    const auto& firstPersonPlayer = RPCBattle::s().firstPersonPlayer;
    const Ref<IRPCPlayer> player = firstPersonPlayer ? firstPersonPlayer() : Ref<IRPCPlayer>();
    // Ammunition of a sender who isn't the one being watched is ignored, as is the call when the
    // camera follows nobody.
    if (!player || player->rpcBid() != toText(bid)) return;
    if (const Ref<IRPCWeapon> weapon = player->rpcWeapon()) {
        weapon->setBullets(cb, rb);
        weapon->showBullets(cb, rb);
    }
}

} // namespace qm
