/*
 * Receives the server's messages for the current battle, holds them back and passes each to the
 * function, controller or mode that handles it. `dispatch` sorts them on arrival: the beginning of
 * a battle is routed at once, the others wait until `handleBattleMsgQueue` runs. `route` then
 * looks up the message's exact type in a table that `makeRoutes` builds. Results for the user
 * leave as records through `QMUIDataCollector`. Along the way `EnterFrameStackInfo` names the
 * message being handled, so that reports of errors can tell where the work stood.
 */
#include "battle/logic/QMBattleMessageDispatcher.h"

#include "battle/logic/controller/QMBattleBoxController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePaintController.h"
#include "battle/logic/controller/QMBattlePersonalBoxController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattlePveBoxController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/logicServerData/Root.h"

#include <typeindex>

namespace qm {

// --- A bundle's messages -----------------------------------------------------------------------------------------

/// The message that ends the battle is handled before all others of its bundle.
void QMBattleMessageDispatcher::dispatch(const Value& data) {
    QMBattle::s().EnterFrameStackInfo = "QMBattleMessageDispatcher";
    // Training and robot battles ignore every message from here on, even one that begins or ends a
    // battle. `hasServer` would not do as the test: it is also false for a challenge, whose
    // messages must get through.
    const int32_t type = QMBattle::battleType();
    if (type == QMBattle::BATTLE_TRAIN || type == QMBattle::BATTLE_ROBOT) return;
    // The beginning can't wait in the queue like ordinary messages, which are accepted only while
    // the battle is running, and it is not running before its controllers are set up.
    if (data.is<BattleBeginState>()) route(data);
    else if (data.is<BattleOver>()) battleMsgQueue.insert(battleMsgQueue.begin(), data);
    else if (QMBattle::getInstance()->isRunning) battleMsgQueue.push_back(data);
}

void QMBattleMessageDispatcher::handleBattleMsgQueue() {
    // A handler may add messages while the loop runs. Therefore the loop uses an index, checks the
    // size each time and routes a copy: growth of the queue would invalidate iterators and
    // references. Messages appended this way are still handled in the same pass.
    for (size_t i = 0; i < battleMsgQueue.size(); ++i) route(Value(battleMsgQueue[i]));
    battleMsgQueue.clear();
}

// --- Where each goes ---------------------------------------------------------------------------------------------

namespace {

/// The function that handles a message, and the message's name for error reports. If `name` is null, error reports give
/// the name of the previous message.
struct Route {
    const char* name;
    std::function<void(QMBattle&, const Ref<Object>&)> handle;
};
using Routes = std::unordered_map<std::type_index, Route>;

// For a handler that is a plain function. Named functions let the compiler deduce `Message`; a
// lambda needs it spelled out, as in `to<BattleOver>`, because a lambda is converted to a function
// pointer only when the target type is already known.
template <class Message>
Routes::value_type to(const char* name, void (*handle)(QMBattle&, const Ref<Message>&)) {
    // The key is the type itself, so the cast inside the lambda fits: `route` calls this entry
    // only for objects whose type is exactly `Message`.
    return {typeid(Message),
            {name, [handle](QMBattle& battle, const Ref<Object>& data) { handle(battle, data.as<Message>()); }}};
}
/// Passes a message to a controller's `handle`; while the controller is null, the message is ignored.
template <class Controller, class Message>
Routes::value_type to(const char* name, Ref<Controller> QMBattle::* controller,
                      void (Controller::*handle)(const Ref<Message>&)) {
    // The entry stores which member to use, not the controller itself. The table outlives a single
    // battle, so the controller must be read from the battle at hand on each call.
    return {typeid(Message), {name, [=](QMBattle& battle, const Ref<Object>& data) {
                                  if (const Ref<Controller> present = battle.*controller)
                                      ((*present).*handle)(data.as<Message>());
                              }}};
}

// Null while the mode controller or its mode doesn't exist yet; users of this function then skip
// the message.
Ref<QMBattleMode> modeOf(const QMBattle& battle) {
    return battle.modeController ? battle.modeController->mode : nullptr;
}
template <class Message>
Routes::value_type toMode(const char* name, void (QMBattleMode::*handle)(const Ref<Message>&)) {
    // Works like the entry for a controller, but the target is looked up through `modeOf`. If the
    // mode's method is virtual, the call reaches the override of the battle's actual mode.
    return {typeid(Message), {name, [=](QMBattle& battle, const Ref<Object>& data) {
                                  if (const Ref<QMBattleMode> mode = modeOf(battle))
                                      ((*mode).*handle)(data.as<Message>());
                              }}};
}

void show(const Ref<UIData>& record) { QMUIDataCollector::instance().addUIData(record); }

/// Reports a failure of `call` instead of throwing, so that the other messages are still handled.
template <class Call>
void reporting(const char* what, const Call& call) {
    try {
        // Only exceptions derived from `std::exception` are caught; anything else still leaves
        // through the caller.
        call();
    } catch (const std::exception& error) {
        QMThreadProxy::instance().logicThread()->createLogErrorMessage(std::string(what) + error.what());
    }
}

// --- The battle's course -----------------------------------------------------------------------------------------

void endOfPveRound(QMBattle& battle, const Ref<PveRoundOver>& over) {
    // The mode hears of the end of the round first, then the players, then the monsters. Each is
    // tested separately, so one that is absent doesn't keep the message from the others.
    if (const Ref<QMBattleMode> mode = modeOf(battle)) mode->handlePveRoundOver(over);
    if (battle.playerController) battle.playerController->handlePveRoundOver(over);
    if (battle.monsterController) battle.monsterController->handlePveRoundOver(over);
}
void monsterState(QMBattle& battle, const Ref<PveMonsterState>& state) {
    // Here the monsters come before the players, the reverse of the end of a round.
    if (battle.monsterController) battle.monsterController->handlePveMonsterState(state);
    if (battle.playerController) battle.playerController->handlePveMonsterState(state);
}
void evilHp(QMBattle& battle, const Ref<EvilHpSync>& sync) {
    // In other kinds of battle the message is ignored, even if a player controller exists.
    if (QMBattle::battleType() == QMBattle::BATTLE_EVIL && battle.playerController)
        battle.playerController->handleEvilHpSync(sync);
}
void rank(QMBattle&, const Ref<PlayerRank>& rank) {
    show(make<PlayerRankViewData>(rank->rk, rank->rm));
    debugLine("PlayerRank!!!!!!!!!!!!");
}
void eliminated(QMBattle& battle, const Ref<CompetitionEliminateBattle>& message) {
    battle.playerController->handleCompetitionEliminateBattle(message);
    debugLine("CompetitionEliminateBattle: " + toText(message->bid));
}
void died(QMBattle& battle, const Ref<PlayerDie>& message) {
    battle.modeController->handlePlayerDie(message);
    debugLine("PlayerDie: " + toText(message->s1) + " : " + toText(message->s2));
}
void shaken(QMBattle& battle, const Ref<MobileShake>& message) {
    // The reward is one more grenade for the local player: the capacity of that slot grows by 1.
    // The record afterwards tells the render side about it.
    battle.playerController->localPlayer->character()->addWeaponClipCapacity(QMBattleCharacter::PACKAGE_SLOT_GRENADE,
                                                                             1);
    debugLine("mobile shake: " + toText(message->n));
    show(make<UserDefineData>(UserDefineData::TYPE_MOBILE_SHAKE));
}
void invited(QMBattle&, const Ref<InviteToBattleRe>& message) {
    // Players chose these names, which must not act as markup in the text.
    const std::string text = lang("invite_join_tip", escapeMarkup(message->from), escapeMarkup(message->to));
    // The text is shown as rich text, which is why the names had to be escaped before they were
    // inserted.
    show(make<VanishTextTipShowData>(text, "", 5000, VanishTextTipShowData::RICH_TEXT));
}

// --- Names -------------------------------------------------------------------------------------------------------

void renamed(QMBattle& battle, const Ref<PNN>& message) {
    // The name is kept in three places: on the board above the character, in the player's battle
    // info and in his player info. All three must change together, or different displays would
    // show different names. An unknown bid changes nothing.
    const Ref<QMBattleCharacter> character = battle.playerController->getCharaterByBid(message->bid);
    if (!character) return;
    character->setNameBoardText(message->newname);
    const Ref<IQMBattlePlayer> player = character->belongTo();
    player->playerBattleInfo()->player->name = message->newname;
    player->playerInfo()->name = message->newname;
}
void unnamed(QMBattle& battle, const Ref<CNA>& message) {
    const Ref<QMBattleCharacter> character = battle.playerController->getCharaterByBid(message->bid);
    // Without a character for this bid there is nothing to hide, but the debug line is written all
    // the same, with "null" as the name.
    if (character) battle.playerController->hideThirdPersonBody(message->bid);
    debugLine("CNA: " + (character ? character->belongTo()->name() : "null"));
}

// --- Complaints --------------------------------------------------------------------------------------------------

std::string accountOf(const Ref<UserID>& user) { return user ? user->aid : ""; }

void accused(QMBattle& battle, const Ref<BattleSueBro>& message) {
    // Accounts decide whether the message concerns the local player, since names can change during
    // a battle. For him `f` selects the text: 1 or more gives "comp_msg_self2", 0 gives
    // "comp_msg_self1". For others `f` is not used.
    const bool self = accountOf(message->ac) == battle.playerController->localPlayer->playerInfo()->account;
    const char* key = !self ? "comp_msg_other" : message->f > 0 ? "comp_msg_self2" : "comp_msg_self1";
    show(make<UpdateChatViewData>(key, lang(message->r)));
}
void complained(QMBattle& battle, const Ref<BattleSueRe>& message) {
    // A result other than 0 is a refusal: 1 has its own text, and the remaining values share the
    // general one. The function returns before the counters, so a refused complaint doesn't use up
    // an attempt.
    if (message->res != 0) {
        show(make<UpdateChatViewData>(message->res == 1 ? "comp_nodayc" : "comp_msg_profail", ""));
        return;
    }
    QMBattleLocalPlayer& local = *battle.playerController->localPlayer;
    // An accepted complaint costs one attempt in both counters: with 2 left for the battle and 5
    // for the day, 1 and 4 remain.
    local.setSueBattleCnt(local.sueBattleCnt() - 1);
    local.setSueDayCnt(local.sueDayCnt() - 1);
    std::string name;
    // The reply carries an account, so the name is looked up among the other players. It stays
    // empty if none of them has that account.
    for (const auto& [xid, player] : battle.playerController->netPlayers)
        if (player->aid() == accountOf(message->ac)) name = player->name();
    show(make<UpdateChatViewData>("comp_msg_prosuc", name));
}

// Builds the whole table. A message type can have only one entry, so a message that concerns
// several controllers needs a function of its own that passes it on, as `endOfPveRound` does. To
// handle a new message, add its entry here; without one, `route` ignores it.
Routes makeRoutes() {
    using B = QMBattle;
    using Players = QMBattlePlayerController;
    using Weapons = QMBattleWeaponController;
    using Mode = QMBattleMode;
    return {
        to<BattleBeginState>("BattleBeginState",
                             [](QMBattle& b, const Ref<BattleBeginState>& m) { b.handleBattleBeginState(m); }),
        to<BattleOver>("BattleOver", [](QMBattle& b, const Ref<BattleOver>& m) { b.handleBattleOver(m); }),
        to<ChangeSide>("ChangeSide", [](QMBattle& b, const Ref<ChangeSide>&) { b.changeSideNextReborn(); }),
        toMode("RoundOver", &Mode::handleRoundOver),
        to("PlayerDie", died),
        to("PlayerRank", rank),
        to("CompetitionEliminateBattle", eliminated),
        to(nullptr, shaken),
        to("InviteToBattleRe", invited),
        to("BattleSueBro", accused),
        to("BattleSueRe", complained),
        to(nullptr, renamed),
        to(nullptr, unnamed),

        // --- Players ---------------------------------------------------------------------------------------------
        to("PlayerReborn", &B::playerController, &Players::handlePlayerReborn),
        to("BulletHit", &B::playerController, &Players::handleBulletHit),
        to("BattleChangeWeaponReB", &B::playerController, &Players::handleChangeWeaponRe),
        to("FireInTheHoleReB", &B::playerController, &Players::handleFireInTheHoleReB),
        to(nullptr, &B::playerController, &Players::handleUseSkill),

        // --- Weapons, boxes and paint ----------------------------------------------------------------------------
        to("DiscardWeaponReply", &B::weaponController, &Weapons::handleDiscardWpBro),
        to<PickUpWeaponRe>("PickUpWeaponReply",
                           [](QMBattle& b, const Ref<PickUpWeaponRe>& m) {
                               // A failure while picking up is logged with this prefix and goes no
                               // further, so the rest of the queue is still handled.
                               if (b.weaponController)
                                   reporting("pickup weapon reply error.",
                                             [&] { b.weaponController->handlePickUpBro(m); });
                           }),
        to("DiscardedWeaponsSynchronizer", &B::weaponController, &Weapons::handleWpSync),
        to("C4Synchronizer", &B::weaponController, &Weapons::handleC4Sync),
        to(nullptr, &B::boxController, &QMBattleBoxController::handleBoxSync),
        to(nullptr, &B::boxController, &QMBattleBoxController::handlePickUpRe),
        to(nullptr, &B::playerController, &Players::handleWBoxRe),
        to("PaintingRe", &B::paintController, &QMBattlePaintController::receivePaint),
        to<DscardLkSync>("DscardLkSync",
                         [](QMBattle& b, const Ref<DscardLkSync>& m) {
                             // Removing paint is guarded in the same way: an error costs this one
                             // message, not those behind it.
                             reporting("remove paint error.", [&] { b.paintController->deletePaint(m->ds); });
                         }),
        to("DiscardBloodReply", &B::personalBoxController, &QMBattlePersonalBoxController::handleDiscardBloodReply),
        to("BloodSync", &B::personalBoxController, &QMBattlePersonalBoxController::handleBloodSync),
        to("PickUpBloodReply", &B::personalBoxController, &QMBattlePersonalBoxController::handlePickupBloodReply),

        // --- Survival --------------------------------------------------------------------------------------------
        toMode("PveRoundStart", &Mode::handlePveRoundStart),
        to("PveRoundOver", endOfPveRound),
        to("DamageReward", &B::playerController, &Players::handleDamageReward),
        to("MonsterReborn", &B::monsterController, &QMBattleMonsterController::handleMonsterReborn),
        to("MonsterHit", &B::monsterController, &QMBattleMonsterController::handleMonsterHit),
        to("PveMonsterState", monsterState),
        to("SupplyReply", &B::playerController, &Players::handlePveSupplyReply),
        to("BattlePropDrop", &B::pveBoxController, &QMBattlePveBoxController::handlePveBoxDrop),
        to("BattlePropPickReply", &B::pveBoxController, &QMBattlePveBoxController::handlePvePickUpBoxRe),
        to("BattlePropSynchronizer", &B::pveBoxController, &QMBattlePveBoxController::handlePveBoxSync),
        to("AttributeSynchronizer", &B::playerController, &Players::handlePveAttrSync),
        toMode("BuyItemReply", &Mode::handleBuyItemReply),

        // --- Infection and characters ----------------------------------------------------------------------------
        to("ChangeToEvilRe", &B::playerController, &Players::handleChangeType),
        to("EvilHpSync", evilHp),
        to("WeaponAmmoFull", &B::playerController, &Players::handleWeaponAmmoFull),
        toMode("EvilRoundStart", &Mode::handleEvilRoundStart),
        toMode("EvilRoundOver", &Mode::handleEvilRoundOver),
        to(nullptr, &B::playerController, &Players::handleCharacterUpgrade),
        to(nullptr, &B::playerController, &Players::handleCharacterHP),
        to(nullptr, &B::playerController, &Players::handleCharacterDamageUpgrade),
        to(nullptr, &B::playerController, &Players::handleChooseRoleRe),

        toMode("ChlgEndR", &Mode::handleChallengeEnd),
    };
}
// Gives the table a type that can be built without arguments; the table is filled when the object
// is made and is constant from then on.
struct RouteTable {
    const Routes all = makeRoutes();
};

} // namespace

void QMBattleMessageDispatcher::route(const Value& data) {
    std::string& work = QMBattle::s().EnterFrameStackInfo;
    // This reference keeps the message alive until its handler returns, whatever happens to the
    // queue meanwhile.
    const Ref<Object> message = data.object();
    const Object* bare = message.get();
    const Routes& routes = perWorker<RouteTable>().all;
    // The lookup uses the dynamic type of the object, so a class derived from a listed message is
    // not found under its base. Data without an object is sorted out first, because `typeid` on a
    // null pointer's target would throw.
    const auto found = bare ? routes.find(typeid(*bare)) : routes.end();
    if (found == routes.end()) {
        // A message without an entry is no error: it is dropped, and only the text for error
        // reports shows that it came.
        work = "QMBattleMessageDispatcher.unknown";
        return;
    }
    if (found->second.name) work = std::string("QMBattleMessageDispatcher.") + found->second.name;
    // The extra `Ref` holds the battle during the call. `getInstance` returns a reference to the
    // shared variable, and a handler that replaces the current battle could otherwise destroy the
    // object it is still working on.
    found->second.handle(*Ref(QMBattle::getInstance()), message);
}

} // namespace qm
