#include "sample/Answers.h"
#include "sample/battle/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/CompressUtil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Servlet.h"

// What players do to each other, and with their weapons.
namespace qm::sample {

namespace {

template <class Message>
Ref<Message> read(const Request& request) {
    const Ref<ByteArray> bytes = request.message.bytes();
    if (!bytes) throw FormatError("a battle's requests are bytes");
    bytes->setPosition(0);
    return Message::decode(*bytes);
}

/// A request to the battle in which the player is.
template <class Message, void (*answer)(Battle&, const Ref<Player>&, Message&)>
void add(Answers& answers) {
    answers.add(servletOf<Message>(), [](World& world, const Request& request) {
        if (const Ref<Battle> battle = battleOf(world, request.player))
            answer(*battle, request.player, *read<Message>(request));
    });
}

void hit(Battle& battle, const Ref<Player>& player, BulletHit& shot) { battle.hit(player, shot); }
void changeWeapon(Battle& battle, const Ref<Player>& player, BattleChangeWeapon& wanted) {
    battle.hold(player, wanted.pk, wanted.wp);
}
void changePackage(Battle& battle, const Ref<Player>& player, BattleChangePackage& wanted) {
    battle.hold(player, wanted.pk, wanted.wp);
}
void discard(Battle& battle, const Ref<Player>& player, DiscardWeapon& dropped) { battle.drop(player, dropped); }
void pickUp(Battle& battle, const Ref<Player>& player, PickUpWeapon& wanted) { battle.pickUp(player, wanted.id); }

void throwIt(Battle& battle, const Ref<Player>& player, FireInTheHole& thrown) {
    const Ref<Fighter> fighter = battle.fighterOf(player);
    if (!fighter || fighter->hp <= 0) return;
    fighter->weapon = thrown.wp;
    FireInTheHoleReB news;
    news.bid = fighter->bid();
    news.x = thrown.x, news.y = thrown.y, news.z = thrown.z;
    news.dx = thrown.dx, news.dy = thrown.dy, news.dz = thrown.dz;
    news.v = thrown.v;
    news.wp = thrown.wp;
    battle.tell(news.encode());
}

void paint(Battle& battle, const Ref<Player>& player, Painting& painted) {
    const Ref<Fighter> fighter = battle.fighterOf(player);
    if (!fighter || fighter->hp <= 0) return;
    PaintingRe news;
    news.bID = fighter->bid();
    news.id = battle.newId();
    news.lId = painted.lId;
    news.x = painted.x, news.y = painted.y, news.z = painted.z, news.w = painted.w;
    news.xx = painted.xx, news.yy = painted.yy, news.zz = painted.zz, news.ww = painted.ww;
    battle.tell(news.encode());
}

void useSkill(Battle& battle, const Ref<Player>& player, BattleSkill& skill) {
    const Ref<Fighter> fighter = battle.fighterOf(player);
    if (!fighter || fighter->hp <= 0) return;
    BattleSkillRe news;
    news.bid = fighter->bid();
    news.sid = skill.id;
    battle.tell(news.encode());
}

void noted(World&, const Request&) {}

} // namespace

void addFights(Answers& answers) {
    add<BulletHit, hit>(answers);
    add<BattleChangeWeapon, changeWeapon>(answers);
    add<BattleChangePackage, changePackage>(answers);
    add<DiscardWeapon, discard>(answers);
    add<PickUpWeapon, pickUp>(answers);
    add<FireInTheHole, throwIt>(answers);
    add<Painting, paint>(answers);
    add<BattleSkill, useSkill>(answers);
    answers.add(servletOf<HeadShoted>(), noted);
}

} // namespace qm::sample
