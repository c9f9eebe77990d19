/*
 * Passes what players do in a battle on to the `Battle` object, which holds the rules, and handles
 * training rewards and complaints itself. Most handlers are thin: `addBattleRequest` ties a
 * message type to a function that receives the battle, the player and the message. `endTraining`
 * and `complain` are registered directly and get the whole request, so they have to find the
 * player's state or battle on their own. Both also keep a mark on the player, which limits how
 * often they have an effect.
 */
#include "mvc/vo/commodity/CommodityVO.h"
#include "sample/answers/battleRequest.h"
#include "sample/battle/BombBattle.h"
#include "sample/battle/FreeForAll.h"
#include "sample/battle/InfectionBattle.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Common.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"

// Actions in a battle: hits, weapons, skills, bombs; also the training course and complaints.
namespace qm::sample {

namespace {

void hit(Battle& battle, const Ref<Player>& player, BulletHit& shot) { battle.hit(player, shot); }
// A change of weapon and a change of package end in the same call, with the package and the weapon
// that the message names.
void changeWeapon(Battle& battle, const Ref<Player>& player, BattleChangeWeapon& wanted) {
    battle.hold(player, wanted.pk, wanted.wp);
}
void changePackage(Battle& battle, const Ref<Player>& player, BattleChangePackage& wanted) {
    battle.hold(player, wanted.pk, wanted.wp);
}
void discard(Battle& battle, const Ref<Player>& player, DiscardWeapon& dropped) { battle.drop(player, dropped); }
void pickUp(Battle& battle, const Ref<Player>& player, PickUpWeapon& wanted) { battle.pickUp(player, wanted.id); }
void takeBox(Battle& battle, const Ref<Player>& player, BattlePickUpBox& wanted) { battle.takeBox(player, wanted.id); }
void rename(Battle& battle, const Ref<Player>& player, PCN& chosen) { battle.rename(player, chosen.newname); }

void throwIt(Battle& battle, const Ref<Player>& player, FireInTheHole& thrown) { battle.throwIt(player, thrown); }

// Turns a player's painting into news for the battle. The position and the second group of
// coordinates are passed on unchanged; the server adds the fighter and a new id.
void paint(Battle& battle, const Ref<Player>& player, Painting& painted) {
    const Ref<Fighter> fighter = battle.fighterOf(player);
    // Players without a fighter in this battle, and dead ones, can't paint; they get no reply.
    if (!fighter || fighter->hp <= 0) return;
    PaintingRe news;
    news.bID = fighter->bid();
    news.id = battle.newId();
    news.lId = painted.lId;
    news.x = painted.x, news.y = painted.y, news.z = painted.z, news.w = painted.w;
    news.xx = painted.xx, news.yy = painted.yy, news.zz = painted.zz, news.ww = painted.ww;
    battle.tell(news.encode());
}

void useSkill(Battle& battle, const Ref<Player>& player, BattleSkill& skill) { battle.useSkill(player, skill.id); }

// This handler and the next three take a particular kind of battle instead of the general one,
// because they call what belongs to that kind: packs, bombs or roles.
void dropPack(FreeForAll& battle, const Ref<Player>& player, BattleDiscardBox& pack) {
    battle.dropPack(player, {pack.x, pack.y, pack.z});
}
void takePack(FreeForAll& battle, const Ref<Player>& player, PickUpBlood& pack) { battle.takePack(player, pack.id); }
void handleBomb(BombBattle& battle, const Ref<Player>& player, C4Request& wanted) { battle.handle(player, wanted); }
void chooseRole(InfectionBattle& battle, const Ref<Player>& player, ChooseRole& wanted) {
    battle.choose(player, wanted.id);
}

/// Rewards a player for his first finished training course, with everything that the course has promised him.
void endTraining(World& world, const Request& request) {
    constexpr int32_t finished = 1, boxes = 5, hits = 15, exercises = 10;
    const Ref<Player>& player = request.player;
    // The order matters: `trained` is set by the last test, so an unfinished course or a player
    // without login data doesn't use up the reward. A second finished course finds the mark
    // already set and gives nothing.
    if (request.as<NewerTrainEnd>()->tp != finished || !player->data || std::exchange(player->trained, true)) return;
    // Comes to 1000 * 5 + 200 * 15 = 8000 of `GB_ID` and 200 * 10 = 2000 of `EX_ID`.
    give(world, player, {{CommodityVO::GB_ID, 1000 * boxes + 200 * hits}, {CommodityVO::EX_ID, 200 * exercises}});
}

/// Tells a player that another one has complained about him, and does nothing else. Each player may complain
/// `COMPLAINTS` times a day.
void complain(World& world, const Request& request) {
    constexpr int32_t accepted = 0, noneLeft = 1, failed = 2;
    const Ref<Battle> battle = battleOf(world, request.player);
    const Ref<Fighter> sender = battle ? battle->fighterOf(request.player) : nullptr;
    // Without a battle and a fighter in it there is nobody to answer, so the request is dropped.
    if (!sender) return;
    const Ref<BattleSue> complaint = request.as<BattleSue>();
    // The accused is looked up in the sender's own battle, so a complaint can't reach players
    // elsewhere. A complaint without an account leaves this null and ends as `failed`.
    const Ref<Fighter> accused = complaint->ac ? battle->byAccount(complaint->ac->aid) : nullptr;
    const bool isSpent = request.player->complaints >= Battle::COMPLAINTS;
    // Set only if the complaint goes through: the accused exists, isn't the sender, and the sender
    // has complaints left.
    const Ref<Fighter> fighter = accused != sender && !isSpent ? accused : nullptr;
    const Ref<BattleSueRe> answer = make<BattleSueRe>();
    answer->ac = complaint->ac;
    // A used-up allowance takes precedence: the sender then hears `noneLeft`, even if the accused
    // is unknown or himself.
    answer->res = fighter ? accepted : isSpent ? noneLeft : failed;
    sender->hear(answer);
    if (!fighter) return;
    // Reached only by accepted complaints, so failed ones don't count towards the limit.
    ++request.player->complaints;
    const Ref<BattleSueBro> news = make<BattleSueBro>();
    news->ac = complaint->ac;
    news->r = complaint->r;
    fighter->hear(news);
}

// Takes a message without a reply or a change. As the start of a training course ends up here,
// `endTraining` can't tell whether a course was ever started.
void noted(World&, const Request&) {}

} // namespace

void addFights(Answers& answers) {
    // The handler is a template argument, so it has to be a function known at compile time, with
    // parameters that fit the message type beside it.
    addBattleRequest<BulletHit, hit>(answers);
    addBattleRequest<BattleChangeWeapon, changeWeapon>(answers);
    addBattleRequest<BattleChangePackage, changePackage>(answers);
    addBattleRequest<DiscardWeapon, discard>(answers);
    addBattleRequest<PickUpWeapon, pickUp>(answers);
    addBattleRequest<BattlePickUpBox, takeBox>(answers);
    addBattleRequest<PCN, rename>(answers);
    addBattleRequest<FireInTheHole, throwIt>(answers);
    addBattleRequest<Painting, paint>(answers);
    addBattleRequest<BattleSkill, useSkill>(answers);
    addBattleRequest<BattleDiscardBox, dropPack>(answers);
    addBattleRequest<PickUpBlood, takePack>(answers);
    addBattleRequest<C4Request, handleBomb>(answers);
    addBattleRequest<ChooseRole, chooseRole>(answers);
    answers.add(servletOf<BattleSue>(), complain);
    answers.add(servletOf<HeadShoted>(), noted);
    answers.add(servletOf<NewerTrainStart>(), noted);
    answers.add(servletOf<NewerTrainEnd>(), endTraining);
}

} // namespace qm::sample
