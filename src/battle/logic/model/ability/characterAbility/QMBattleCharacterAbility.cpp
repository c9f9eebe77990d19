/*
 * Builds character abilities from table rows and gives them their shared services. create finds a
 * factory by the row's name and fills in the new object; start and stop then switch it and, for
 * the local player's character, send a remote call. The character is held by a weak reference, so
 * it has to be alive whenever an ability uses it.
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterCrazyAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterJetAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMeleeAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterShieldAndSpeedUpAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSpeedUpAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSpurtAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/net/NetView.h"
#include "battle/logic/model/player/IQMBattlePlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "platform/core/Log.h"

namespace qm {

namespace {
// Gives every constructor the same signature, so that KINDS can hold plain function pointers that
// return the base type.
template <class Ability>
Ref<QMBattleCharacterAbility> makeOne(const Ref<QMBattleCharacter>& character) {
    return make<Ability>(character);
}
struct Kind {
    std::string_view name;
    Ref<QMBattleCharacterAbility> (*make)(const Ref<QMBattleCharacter>& character);
};
// Both melee names create the same class, which later compares its name with MELEE to choose the
// attack sound.
constexpr Kind KINDS[] = {
    {QMBattleCharacterAbility::MELEE, makeOne<QMBattleCharacterMeleeAbility>},
    {QMBattleCharacterAbility::SPECIAL_MELEE, makeOne<QMBattleCharacterMeleeAbility>},
    {QMBattleCharacterAbility::MOVE, makeOne<QMBattleCharacterMoveAbility>},
    {QMBattleCharacterAbility::JET, makeOne<QMBattleCharacterJetAbility>},
    {QMBattleCharacterAbility::SPURT, makeOne<QMBattleCharacterSpurtAbility>},
    {QMBattleCharacterAbility::CRAZY, makeOne<QMBattleCharacterCrazyAbility>},
    {QMBattleCharacterAbility::SPEEDUP, makeOne<QMBattleCharacterSpeedUpAbility>},
    {QMBattleCharacterAbility::SHIELD_AND_SPEEDUP, makeOne<QMBattleCharacterShieldAndSpeedUpAbility>},
};
} // namespace

Ref<QMBattleCharacterAbility> QMBattleCharacterAbility::create(const Ref<AbilityVO>& avo,
                                                               const Ref<QMBattleCharacter>& character) {
    for (const Kind& kind : KINDS) {
        // Names are compared exactly, so a difference in case alone ends in the warning and a null
        // result.
        if (kind.name != avo->name) continue;
        Ref<QMBattleCharacterAbility> made = kind.make(character);
        // These fields have to be filled before init runs, because init reads mainAction and the
        // ability's settings from vo.
        made->id = avo->id;
        made->name = avo->name;
        made->vo = avo;
        return made;
    }
    Log::warning("characters have no ability called " + avo->name);
    return {};
}

QMBattleCharacterAbility::QMBattleCharacterAbility(const Ref<QMBattleCharacter>& character) : _character(character) {}
QMBattleCharacterAbility::~QMBattleCharacterAbility() = default;

bool QMBattleCharacterAbility::isLocal() const {
    return QMBattle::getInstance()->playerController->isLocalPlayer(_character.lock());
}

bool QMBattleCharacterAbility::isFollowed() const {
    return QMBattle::getInstance()->cameraController->fpTarget() == _character.lock();
}

void QMBattleCharacterAbility::start() {
    // The flag changes for every character, while the call below goes out for the local one only.
    QMBattleAbility::start();
    call(AbilityRPC::FUNCTION_START);
}

void QMBattleCharacterAbility::stop() {
    QMBattleAbility::stop();
    call(AbilityRPC::FUNCTION_STOP);
}

void QMBattleCharacterAbility::call(int32_t functionID) const {
    // Copies of other players' characters run start and stop too. Without this test each client
    // would send calls for characters that it doesn't control.
    if (isLocal()) NetView::instance().call(newCall<CharacterAbilityRPC>(functionID));
}

int32_t QMBattleCharacterAbility::bid() const { return toInt32(character().belongTo()->bid()); }

void QMBattleCharacterAbility::request() {
    // Only adds the row's id to the outgoing frame data. The ability isn't switched on here; that
    // is left to start.
    if (isLocal()) QMNetDataCollector::instance().addNetData(make<UseSkillData>(vo->id));
}

void QMBattleCharacterAbility::playBody(const std::string& anim, double seconds, bool loop) {
    character().playAnimation(anim, seconds, false, loop);
    if (character().hp > 0) character().playUpperAnimation(character().upperSuffix(), anim, seconds, false, loop);
}

} // namespace qm
