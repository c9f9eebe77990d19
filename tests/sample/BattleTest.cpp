/*
 * Plays battles with the sample server through scripted clients and checks what they hear and what
 * the world then holds. A test usually prepares room 1, lets begin() bring the players in, and
 * moves time on with clock.advance(), on which spawn protection, new lives and the ends of rounds
 * depend. lobby holds the players' lines to the room and fight those to the battle, both in order
 * of entry; in team battles even and odd indices are opponents. last() gives the newest message of
 * a type, so a check that none came needs one that never came before.
 */
#include "sample/battle/Battle.h"
#include "config/RoomConfig.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Text.h"
#include "platform/loop/Clock.h"
#include "sample/answers/Rooms.h"
#include "sample/battle/RoomOccasion.h"
#include "sample/Catalogue.h"
#include "sample/SampleServer.h"
#include "sample/Storehouse.h"
#include "tests/sample/RoomBattles.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"
#include "znet/relay/ScriptedNet.h"

#include <gmock/gmock.h>

namespace qm::sample {
namespace {

TEST_F(RoomBattles, NobodyEntersWithoutAnInvitation) {
    begin(0, 0);
    const Ref<Line> stranger = make<Line>(clock, at(2));
    Ref<JoinLadderBattle> entry = make<JoinLadderBattle>();
    entry->a = lobby[0]->last<JoinRoomBattleInfo>()->a; // used already
    stranger->tell(servletOf<JoinLadderBattle>(), entry);
    ASSERT_TRUE(stranger->last<LdBgnRe>());
    // A refusal is an answer with an empty list and not silence; the invited player's list has
    // both fighters.
    EXPECT_EQ(stranger->last<LdBgnRe>()->len, 0);
    EXPECT_EQ(fight[1]->last<LdBgnRe>()->len, 2);
}

TEST_F(RoomBattles, ARoomCanBeEnteredDuringItsBattle) {
    begin(0, 0);
    server->world.rooms[1].settings->ia = 1;
    const Ref<Line> guest = make<Line>(clock, at(0));
    server->world.byBroadcastId(guest->link->getBroadcastID())->data = make<LoginRe>();
    Ref<JoinRoom> wanted = make<JoinRoom>();
    wanted->rID = 1;
    guest->tell(JoinRoom::serverletName, wanted);
    const Ref<JoinRoomReSelf> room = guest->last<JoinRoomReSelf>();
    ASSERT_TRUE(room);
    ASSERT_EQ(room->pls.size(), 3);
    const int32_t fighting = 2, notReady = 0;
    EXPECT_EQ(room->pls.at(0)->st, fighting);
    EXPECT_EQ(room->pls.at(2)->st, notReady);
}

TEST_F(RoomBattles, PlayersChangeSidesOnlyAsTheRoomAllows) {
    // The second player, on side 2, wishes to join all the others on side 1. A side holds half the
    // places: with 2 of 2 it is full, with 6 of 12 he becomes the sixth of six, with 8 of 8 seven
    // are there already. Balance refuses him among three players, where it would make 3 to 0, yet
    // allows 2 to 0 when there are just two.
    const struct {
        int32_t places, isBalanced, players, side;
    } cases[] = {{2, 0, 2, 2}, {8, 0, 2, 1}, {8, 1, 2, 1}, {8, 1, 3, 2}, {8, 0, 3, 1}, {12, 0, 6, 1}, {8, 0, 8, 2}};
    Room& room = server->world.rooms[1];
    room.settings = make<CreateRoom>();
    // The room only fills up between cases, so the numbers of players in the table must not fall.
    // Sides are dealt anew for each case.
    for (const auto& c : cases) {
        room.settings->pMN = c.places;
        room.settings->ib = c.isBalanced;
        while (std::ssize(room.players) < c.players) enterRoom();
        for (const Ref<Player>& player : room.players) player->side = player == room.players[1] ? 2 : 1;
        Ref<SelectTeam> wish = make<SelectTeam>();
        wish->sd = 1;
        lobby[1]->tell(SelectTeam::serverletName, wish);
        EXPECT_EQ(room.players[1]->side, c.side) << c.players << " of " << c.places << ", " << c.isBalanced;
    }
}

TEST_F(RoomBattles, ChangingTheModeChangesTheNumberOfPlaces) {
    constexpr int32_t team = 0, duel = 11;
    Room& room = server->world.rooms[1];
    room.settings = make<CreateRoom>();
    room.settings->pMN = 12;
    for (int i = 0; i < 2; ++i) enterRoom()->side = 1;
    const auto play = [&](int32_t mode) {
        Ref<SetRoom> wish = make<SetRoom>();
        wish->type = 1;
        wish->vs = mode;
        lobby[0]->tell(SetRoom::serverletName, wish);
        return room.settings->pMN;
    };
    // Both players entered on side 1. A duel cuts twelve places to two and must part them, as a
    // side then has one place.
    EXPECT_EQ(play(duel), 2);
    EXPECT_NE(room.players[0]->side, room.players[1]->side);
    EXPECT_EQ(play(team), 12);
    enterRoom();
    EXPECT_EQ(play(duel), 12) << "three are there";
    EXPECT_EQ(room.settings->mN, team);
}

TEST_F(BattlesWithResidents, AComplaintIsShownToTheAccusedPlayer) {
    begin(0, 0);
    const std::string opponent = resident(2)->player->account;
    const Ref<BattleSue> complaint = make<BattleSue>();
    complaint->ac = make<UserID>();
    complaint->r = "comp_reason_ruma";
    // 2 refuses a complaint about an unknown account or about the complainer himself; 0 accepts
    // it, for a resident as for another player. player2 comes last because the message to him is
    // checked below.
    const std::pair<std::string, int32_t> cases[] = {{"nobody", 2}, {"player1", 2}, {opponent, 0}, {"player2", 0}};
    for (const auto& [account, result] : cases) {
        complaint->ac->aid = account;
        fight[0]->tell(BattleSue::serverletName, complaint);
        ASSERT_TRUE(fight[0]->last<BattleSueRe>());
        EXPECT_EQ(fight[0]->last<BattleSueRe>()->res, result) << account;
    }
    ASSERT_TRUE(fight[1]->last<BattleSueBro>());
    EXPECT_EQ(fight[1]->last<BattleSueBro>()->r, complaint->r);
}

TEST_F(RoomBattles, ComplaintsPerDayAreLimited) {
    begin(0, 0);
    const Ref<BattleSue> complaint = make<BattleSue>();
    complaint->ac = make<UserID>();
    complaint->ac->aid = "player2";
    for (const int32_t result : {0, 0, 0, 1}) {
        fight[0]->tell(BattleSue::serverletName, complaint);
        EXPECT_EQ(fight[0]->last<BattleSueRe>()->res, result);
    }
    // This state was sent at the begin, before the complaints, so it still shows all three. A
    // player who enters with two used up is shown 3 - 2 = 1.
    EXPECT_EQ(fight[0]->last<BattleBeginState>()->dcc, 3);
    enterRoom()->complaints = 2;
    lobby.back()->tell("PlayerJoinBattle");
    enter(*lobby.back());
    fight.back()->tell(BattleBeginState::servletName);
    EXPECT_EQ(fight.back()->last<BattleBeginState>()->dcc, 1);
}

TEST_F(RoomBattles, OnlyPlayersWhoWereAskedForANewNameChangeIt) {
    server->world.renameAfter = 10;
    begin(0, 0);
    const Ref<PCN> wish = make<PCN>();
    const auto rename = [&](const char* name) {
        wish->newname = name;
        fight[0]->tell(PCN::servletName, wish);
        return server->world.byAccount("player1")->data->n;
    };
    EXPECT_EQ(rename("player2"), "player1");
    // renameAfter is in seconds, so these 10,000 ms make a change possible. Before them a wish
    // left the name as it was, and after one success it does so again.
    clock.advance(10'000);
    EXPECT_EQ(rename("Ida"), "Ida");
    EXPECT_EQ(rename("player2"), "Ida");
}

TEST_F(RoomBattles, JoiningASecondBattleLeavesTheFirst) {
    begin(0, 0, 1);
    const Ref<Player> player = server->world.rooms[1].players[0];
    // The copy brings the same player into room 2, but also the id of room 1, which is replaced
    // before a battle is made for it.
    server->world.rooms[2] = server->world.rooms[1];
    server->world.rooms[2].id = 2;
    const Ref<Battle> second = newBattle(server->world, make<RoomOccasion>(server->world, server->world.rooms[2]));
    server->world.battles[2] = second;
    // The invitation moves the player over. He was alone in battle 1, so it ends and room 1 is
    // free for another.
    second->invite(player);
    EXPECT_EQ(player->battle, 2);
    EXPECT_FALSE(server->world.battles.contains(1));
    EXPECT_FALSE(server->world.rooms[1].fighting) << "nobody could begin another one there";
}

TEST_F(RoomBattles, ALateCloseOfTheLastBattlesLinkDisturbsNoNewBattle) {
    begin(0, 0);
    fight[0]->tell("QuitLadderBattle");
    fight[1]->tell("QuitLadderBattle");
    for (const Ref<Player>& player : server->world.rooms[1].players) player->ready = true;
    lobby[0]->tell(servletOf<BeginBattle>());
    // The order matters: the old link closes when the new battle has begun and before its player
    // enters. If the close were taken for leaving the new battle, he would be missing from the
    // list of two at the end.
    fight[1]->link->close();
    clock.advance(100);
    enter(*lobby[0]);
    enter(*lobby[1]);
    EXPECT_EQ(fight.back()->last<LdBgnRe>()->len, 2);
}

TEST_F(RoomBattles, HitsCountOnlyAfterTheTargetsSpawnProtection) {
    begin(0, 0);
    const Ref<LdBgnRe> start = fight[1]->last<LdBgnRe>();
    // The protection that clients show is the sum of two fields and has to agree with the server's
    // own wait, which is over after the 3,500 ms below.
    EXPECT_EQ(start->ri->wTm + start->brs.at(0)->inT, 3) << "so many seconds clients show";
    shoot(0, 1, 30);
    EXPECT_FALSE(fight[1]->last<BulletHit>()) << "just born";
    clock.advance(3500);
    shoot(0, 1, 30);
    const Ref<BulletHit> hit = fight[1]->last<BulletHit>();
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->fID, bid(0));
    EXPECT_EQ(hit->hPR.at(0)->hp, 70);
    // He has 70 left, so 100 kills him, and one kill is enough to win here.
    shoot(0, 1, 100);
    clock.advance(500);
    const Ref<BattleOver> over = fight[1]->last<BattleOver>();
    ASSERT_TRUE(over);
    EXPECT_EQ(over->wwin, "1");
    EXPECT_EQ(over->pbrs.at(0)->kcnt, 1);
    EXPECT_TRUE(lobby[1]->last<RoomBattleOver>());
}

TEST_F(RoomBattles, BattleRecordsStartEmptyAndListEachBattle) {
    begin(0, 0);
    // The request names an account, so the first player's line can ask for the second's battles
    // too. Before the first battle the list is there, but empty.
    const auto record = [&](const char* account) {
        const Ref<GRBR> wanted = make<GRBR>();
        wanted->aid = make<UserID>();
        wanted->aid->aid = account;
        lobby[0]->tell(servletOf<GRBR>(), wanted);
        return lobby[0]->last<GRBRre>()->infos;
    };
    EXPECT_TRUE(record("player1").empty());
    clock.advance(3500);
    shoot(0, 1, 100);
    clock.advance(500);
    ASSERT_EQ(record("player1").size(), 1);
    EXPECT_EQ(record("player1").at(0)->mode, BattleRecord::Free);
    EXPECT_EQ(record("player1").at(0)->kill, 1);
    EXPECT_EQ(record("player1").at(0)->result, 0);
    EXPECT_EQ(record("player2").at(0)->result, 1) << "another's is asked for";
}

TEST_F(RoomBattles, AnExplosionsKillCountsForItsThrower) {
    begin(4, 0);
    // The victim's client reports the blast, with the thrower's id as the shooter. The kill
    // therefore has to be credited by fID and not by the line that the message came on, or victims
    // would get the credit for their own deaths.
    const auto blast = [&](size_t victim, size_t thrower) {
        Ref<HitOne> hit = make<HitOne>();
        hit->id = bid(victim);
        hit->hiT = "cha";
        hit->wID = "801";
        hit->dmgHp = 200;
        BulletHit shot;
        shot.fID = bid(thrower);
        shot.hPR = {hit};
        fight[victim]->tell(BulletHit::servletName, shot.encode()); // his own client works it out
    };
    blast(1, 0);
    EXPECT_FALSE(fight[1]->last<BulletHit>()) << "just born";
    clock.advance(3500);
    blast(1, 0);
    ASSERT_TRUE(fight[0]->last<BulletHit>());
    EXPECT_EQ(fight[0]->last<BulletHit>()->fID, bid(0));
    const Ref<BattleOver> over = fight[1]->last<BattleOver>();
    ASSERT_TRUE(over);
    EXPECT_EQ(over->wwin, "1");
    EXPECT_EQ(over->pbrs.at(0)->ls, 1);
    EXPECT_EQ(over->lastk->n, "player1");
}

TEST_F(RoomBattles, PlayersSpawnWithAWeaponThatTheModeAllows) {
    for (const auto& [mode, weapon] : {std::pair{0, 305}, {1, 901}, {3, 601}, {9, 601}, {10, 1}, {13, 901}}) {
        SCOPED_TRACE(mode);
        begin(mode, 0);
        EXPECT_EQ(fight[0]->last<PlayerReborn>()->wp, weapon);
        // Rooms and lines are cleared so that the next begin() starts from nothing; otherwise
        // lobby[0] and fight[0] would stay those of the last mode.
        server->world.battles.clear();
        server->world.rooms.clear();
        lobby.clear();
        fight.clear();
    }
}

TEST_F(RoomBattles, PlayersSpawnWithTheirMainWeaponWhateverThePackingOrder) {
    server->world.battleGoal = 100;
    begin(0, 0);
    List<int32_t> packed = Storehouse::of(*server->world.rooms[1].players[1]).goods->ps.at(0);
    const int32_t first = packed.at(0);
    packed.remove(first);
    packed.push(first);
    clock.advance(3500);
    shoot(0, 1, 100);
    clock.advance(3500);
    // The 2 shows that this is the birth after the shot and not his first one, which came before
    // the change of order.
    EXPECT_EQ(fight[0]->last<PlayerReborn>()->lc, 2);
    EXPECT_EQ(fight[0]->last<PlayerReborn>()->wp, 305);
}

TEST_F(RoomBattles, RentedWeaponsServeUntilTheBattlesEnd) {
    constexpr int32_t rented = 308;
    server->world.battleGoal = 100;
    // Players enter before begin() here, so that the rented weapon is already packed when the
    // battle starts.
    enterRoom();
    Storehouse& house = Storehouse::of(*enterRoom());
    const double minute = 60'000, now = server->world.time();
    const int32_t slot = house.put({rented}, now);
    // The rent ends one minute from now and the shot falls two minutes into the battle, so by his
    // second birth it has run out.
    house.goods->wps.at(slot)->et = now + minute;
    house.goods->ps.set(0, List<int32_t>::of({slot}));
    begin(0, 0);
    clock.advance(2 * toInt64(minute));
    shoot(0, 1, 100);
    clock.advance(3500);
    EXPECT_EQ(fight[0]->last<PlayerReborn>()->lc, 2);
    EXPECT_EQ(fight[0]->last<PlayerReborn>()->wp, rented);
}

TEST_F(RoomBattles, GrenadeBattlesAddACommonGrenadeToPackagesWithoutAnExplosiveOne) {
    constexpr int32_t common = 801, special = 802, flash = 811, smoke = 821, knife = 901;
    // A package gets 801 unless an explosive grenade is in it: flash and smoke grenades and the
    // knife don't count as one, 802 does.
    const struct {
        std::vector<int32_t> packed;
        int32_t inHand;
    } cases[] = {{{flash}, common}, {{smoke, knife}, common}, {{special}, special}, {{knife}, common}};
    for (const auto& c : cases) {
        Storehouse& house = Storehouse::of(*enterRoom());
        List<int32_t> package = List<int32_t>::of();
        for (const int32_t id : c.packed) package.push(house.put({id}, server->world.time()));
        house.goods->ps.set(0, package);
    }
    begin(RoomMode::GRENADE, 0, 4);
    for (size_t i = 0; i < std::size(cases); ++i) {
        // The start lists the fighters in the order of the room. The package {811} grows from one
        // weapon to two, while {802} stays at one.
        const Ref<LdBgnReI> player = fight[0]->last<LdBgnRe>()->brs.at(toInt32(static_cast<double>(i)));
        EXPECT_EQ(server->world.battles.at(1)->fighterOf(server->world.rooms[1].players[i])->weapon, cases[i].inHand);
        EXPECT_EQ(player->pks.at(0)["wps"].items().size(),
                  std::ssize(cases[i].packed) + (cases[i].inHand == common ? 1 : 0));
    }
}

TEST_F(RoomBattles, OnlyGunsAreDroppedAndEachOnce) {
    constexpr int32_t rifle = 305, pistol = 1, flash = 811, knife = 901;
    begin(0, 0);
    // Returns whether the server answered this drop. Older messages are forgotten first, as last()
    // would find the answer to the drop before.
    const auto drops = [&](int32_t weapon) {
        fight[0]->heard.clear();
        DiscardWeapon dropped;
        dropped.wId = weapon;
        dropped.lc = 1;
        fight[0]->tell(DiscardWeapon::servletName, dropped.encode());
        return fight[0]->last<DiscardWeaponRe>() != nullptr;
    };
    const auto take = [&](int32_t weapon) {
        BattleChangeWeapon taken;
        taken.pk = 1;
        taken.wp = weapon;
        fight[0]->tell(BattleChangeWeapon::servletName, taken.encode());
    };
    EXPECT_FALSE(drops(flash));
    EXPECT_FALSE(drops(knife));
    EXPECT_TRUE(drops(rifle));
    EXPECT_FALSE(drops(rifle)) << "the key was pressed again before he heard that it lies there";
    // The block on a second drop lasts until a change of weapon is reported, even one to another
    // gun.
    take(pistol);
    EXPECT_TRUE(drops(rifle)) << "he has picked it up again";
}

TEST_F(RoomBattles, TheStartShowsEachPlayersPlaceOnTheLadder) {
    enterRoom(), enterRoom();
    // The points are set before begin(), as the start message carries them. The player without
    // points ranks behind at least a hundred others, so the ladder holds more than these two.
    Standing::of(*server->world.rooms[1].players[1]).points = 5000;
    begin(0, 0);
    const Ref<LdBgnRe> start = fight[0]->last<LdBgnRe>();
    EXPECT_EQ(start->brs.at(1)->ls, 5000);
    EXPECT_EQ(start->brs.at(1)->rk, 1);
    EXPECT_EQ(start->brs.at(0)->ls, 0);
    EXPECT_GT(start->brs.at(0)->rk, 100);
}

TEST_F(RoomBattles, ArmourAndHelmetAbsorbDamage) {
    server->world.battleGoal = 100;
    begin(0, 0);
    const Ref<Player> heavy = server->world.rooms[1].players[1];
    constexpr int32_t armouredOne = 2502, helmet = 6001, vest = 6002;
    // Character and equipment count from the next birth on, which is why he is shot once before
    // his armour of 30 is checked.
    heavy->data->amid = armouredOne;
    for (const int32_t id : {helmet, vest}) {
        Storehouse& house = Storehouse::of(*heavy);
        house.goods->eps.at(house.put({id}, server->world.time()))->ie = 1;
    }
    clock.advance(3500);
    shoot(0, 1, 100);
    clock.advance(3500);
    EXPECT_EQ(fight[1]->last<PlayerReborn>()->amr, 30);
    clock.advance(3500);

    // The calls build on each other. Armour takes half of what arrives: of 20 it takes 10, so 100
    // health becomes 90 and 30 armour 20. Of 50 on the head the helmet takes 10, and the other 40
    // split into 20 and 20. Then no armour is left, and the last 20 all go to health.
    const auto left = [&](int32_t damage, const char* part) {
        shoot(0, 1, damage, part);
        const Ref<HitOne> hit = fight[1]->last<BulletHit>()->hPR.at(0);
        return std::pair(hit->hp, hit->amr);
    };
    EXPECT_EQ(left(20, "body"), std::pair(90, 20));
    EXPECT_EQ(left(50, "head"), std::pair(70, 0)) << "the helmet stops ten";
    EXPECT_EQ(left(20, "body"), std::pair(50, 0)) << "worn off";
}

TEST_F(RoomBattles, LateJoinersSeeWherePlayersStand) {
    begin(0, 0);
    // The test writes the place where the server looks it up, as if the player had walked there,
    // and the newcomer's state must repeat it.
    const Vector3 place = server->world.places[bid(0)] = {300, -200, 10};
    const Ref<PlayerBattleState> one = join(1)->last<BattleBeginState>()->ps.at(0);
    EXPECT_EQ(one->bid, bid(0));
    EXPECT_EQ(Vector3(one->x, one->y, one->z), place);
}

TEST_F(RoomBattles, LateJoinersSeeDroppedHealthPacks) {
    server->world.battleGoal = 100;
    begin(5, 0);
    clock.advance(3'500);
    // The goal of 100 keeps the battle going after this kill. The dead player's client says where
    // his box lies, and the server gives it the id that a newcomer must hear too.
    shoot(0, 1, 100);
    BattleDiscardBox left;
    left.x = 30, left.y = -40, left.z = 5;
    fight[1]->tell(BattleDiscardBox::servletName, left.encode());
    const Ref<DiscardBloodRe> dropped = fight[0]->last<DiscardBloodRe>();
    ASSERT_TRUE(dropped);
    const Ref<BloodSync> lying = join(1)->last<BloodSync>();
    ASSERT_TRUE(lying);
    ASSERT_EQ(lying->len, 1);
    EXPECT_EQ(lying->bloods.at(0)->id, dropped->id);
    EXPECT_EQ(lying->bloods.at(0)->y, -40);
}

TEST_F(RoomBattles, NobodySpawnsOnAnEnemy) {
    server->world.battleGoal = 100;
    begin(0, 0);
    std::vector<Vector3> places; // which he takes in turn
    for (const Ref<MapConfig>& map : RoomConfig::instance().maps.getArray())
        if (map->id == 2) places = map->team2Borns;
    ASSERT_GT(places.size(), 1u);
    for (size_t life = 1; life <= places.size(); ++life) {
        clock.advance(3500);
        // The enemy stands on the place whose turn is next; life % size returns to the first place
        // at the end. The new birth must be more than 170 away from him.
        const Vector3 next = server->world.places[bid(0)] = places[life % places.size()];
        shoot(0, 1, 100);
        clock.advance(3500);
        EXPECT_GT((births()[1] - next).length(), 170);
    }
}

TEST_F(RoomBattles, NobodySpawnsInsideAnAlly) {
    server->world.battleGoal = 100;
    begin(0, 0, 8);
    clock.advance(3500);
    for (size_t dies : {0, 2, 0, 4, 2, 0}) {
        shoot(1, dies, 100);
        // 6,500 ms cover both the wait for the new life and its protection, so the next shot
        // counts whoever it hits.
        clock.advance(6500);
        const std::vector<Vector3> places = births();
        for (size_t ally : {0, 2, 4, 6})
            if (ally != dies) EXPECT_GT((places[ally] - places[dies]).length(), 200) << dies << " and " << ally;
    }
}

TEST_F(RoomBattles, InFreeForAllPlayersSpawnFarApart) {
    server->world.battleGoal = 100;
    begin(5, 0, 3);
    std::vector<Vector3> places = births();
    for (size_t i = 1; i < 3; ++i) EXPECT_GT((places[i] - places[i - 1]).length(), 1000);
    clock.advance(3500);
    // The shooter moves to the victim's own birthplace, so the victim can't be born there again;
    // his new place must be far from the third player too.
    server->world.places[bid(0)] = places[1]; // he goes there
    shoot(0, 1, 100);
    clock.advance(3500);
    for (const Vector3& other : {places[1], places[2]}) EXPECT_GT((births()[1] - other).length(), 1000);
}

TEST_F(RoomBattles, DefusingTheBombWinsTheRound) {
    begin(2, 2);
    EXPECT_EQ(fight[0]->last<C4Sync>()->hlbID, bid(1));
    plantBomb(1, {5, 6, 0});
    bomb(1, 4);
    EXPECT_EQ(fight[0]->last<C4Sync>()->state, 1) << "its own side can't";
    // A 5 without a 4 before it must do nothing. After the 4 the bomb is being defused and the
    // round goes on; the next 5 completes it and wins for side 1.
    bomb(0, 5);
    bomb(0, 4);
    EXPECT_EQ(fight[1]->last<C4Sync>()->state, 4);
    EXPECT_FALSE(fight[1]->last<RoundOver>());
    bomb(0, 5);
    EXPECT_EQ(fight[1]->last<RoundOver>()->wwin, "1");
    clock.advance(6000);
    EXPECT_EQ(fight[1]->last<BattleOver>()->pbrs.size(), 2);
}

TEST_F(RoomBattles, LateJoinersSeeTheBombAndCanDefuseIt) {
    begin(2, 2);
    plantBomb(1, {5, 6, 7});
    const Ref<C4Sync> bomb = join(1)->last<C4Sync>();
    ASSERT_TRUE(bomb);
    EXPECT_EQ(bomb->state, 3);
    EXPECT_EQ(bomb->z, 7);
    // this-> is needed because the local message hides the helper of the same name. The newcomer
    // has index 2 and is on the side that defuses.
    this->bomb(2, 4);
    this->bomb(2, 5);
    EXPECT_EQ(fight[0]->last<RoundOver>()->wwin, "1");
}

TEST_F(RoomBattles, NobodySpawnsInsideAnAllyInTheNextRound) {
    server->world.battleGoal = 100;
    begin(2, 2, 16);
    clock.advance(3500);
    const std::vector<Vector3> places = births();
    for (size_t one = 0; one < 16; ++one) server->world.places[bid(one)] = places[(one + 2) % 16]; // where an ally was
    // The death of all eight on side 2 ends the round, but with a goal of 100 another follows, for
    // which everyone is placed again.
    for (size_t foe = 1; foe < 16; foe += 2) shoot(0, foe, 100);
    clock.advance(6000);
    const std::vector<Vector3> next = births();
    for (size_t one = 0; one < 16; ++one)
        for (size_t ally = one % 2; ally < one; ally += 2)
            EXPECT_GT((next[ally] - next[one]).length(), 170) << one << " and " << ally;
}

TEST_F(RoomBattles, AnExplodingBombWinsTheRoundForTheAttackers) {
    begin(2, 2);
    plantBomb(1, {5, 6, 0});
    // Nobody defuses, so the bomb goes off within 43 seconds of being planted, and its carrier's
    // side wins.
    for (int second = 0; second < 43; ++second) clock.advance(1000);
    ASSERT_TRUE(fight[0]->last<RoundOver>());
    EXPECT_EQ(fight[0]->last<RoundOver>()->wwin, "2");
}

TEST_F(RoomBattles, ABombDroppedAfterTheRoundsEndIsIgnored) {
    server->world.battleGoal = 100;
    begin(2, 2);
    clock.advance(3500);
    shoot(0, 1, 100);
    ASSERT_TRUE(fight[0]->last<RoundOver>());
    DiscardWeapon bomb; // his client hears of his death only now
    bomb.wId = 1000;
    bomb.doPick = 2;
    // The life is the current one and the sender was the bomb's carrier, so the end of the round
    // is the reason left to refuse the drop. In the next round the same player carries it again.
    bomb.lc = fight[1]->last<PlayerReborn>()->lc;
    fight[1]->tell(DiscardWeapon::servletName, bomb.encode());
    EXPECT_FALSE(fight[1]->last<DiscardWeaponRe>()) << "clients take it for the next one's";
    clock.advance(6000);
    EXPECT_EQ(fight[1]->last<C4Sync>()->hlbID, bid(1));
}

TEST_F(RoomBattles, AllClocksOfABombRoundShowTheSame) {
    begin(2, 2);
    const auto sinceBegin = [&](const Ref<Line>& player) {
        const Ref<BattleBeginState> state = player->last<BattleBeginState>();
        return state->cST - state->fm->bgnT;
    };
    clock.advance(15'000);
    const Ref<Line> third = join(1);
    EXPECT_EQ(third->last<PlayerReborn>()->bid, bid(2)) << "the others begin their clocks anew";
    // The third player's entry has restarted the round, so 23 seconds after the first begin its
    // clock shows only about 8.
    clock.advance(8'000);
    const Ref<Line> fourth = join(2);
    EXPECT_LT(sinceBegin(fourth), 10'000);
    EXPECT_FALSE(fourth->last<PlayerReborn>()) << "too late for this round";
    // 8 + 140 = 148 seconds are still within the round, 8 + 143 = 151 are not.
    for (int second = 0; second < 140; ++second) clock.advance(1000);
    EXPECT_FALSE(fourth->last<RoundOver>());
    clock.advance(3'000);
    EXPECT_TRUE(fourth->last<RoundOver>());
}

TEST_F(RoomBattles, HumansKilledByTheInfectedAreInfected) {
    begin(8, 2);
    clock.advance(11'000);
    // The test can't know beforehand who is infected first, so it asks; with two players, 1 -
    // mother is the other one.
    const size_t mother = infected(), human = 1 - mother;
    EXPECT_EQ(fight[mother]->last<ChangeType>()->type, 3);
    EXPECT_EQ(fight[human]->last<ChangeType>()->type, 1) << "he hears that he is still one";
    EXPECT_EQ(fight[human]->last<ChangeType>()->bid, bid(human));
    shoot(mother, human, 100);
    ASSERT_TRUE(fight[human]->last<EvilRoundOver>());
    EXPECT_EQ(fight[human]->last<EvilRoundOver>()->wwin, 2);
}

TEST_F(RoomBattles, FallingOutOfTheMapKillsEvenTheInfected) {
    begin(8, 2);
    clock.advance(11'000);
    const size_t mother = infected();
    Ref<HitOne> hit = make<HitOne>();
    hit->id = bid(mother);
    hit->hiT = "cha", hit->hiW = "body", hit->wID = "zisha";
    // 500 would not kill by its amount, as an infected player still has 2000 after a hit of 1000
    // in another test. This kind of hit must take everything.
    hit->dmgHp = 500;
    BulletHit fall;
    fall.fID = bid(mother);
    fall.hPR = List<Ref<HitOne>>::of({hit});
    fight[mother]->tell(BulletHit::servletName, fall.encode());
    EXPECT_EQ(fight[mother]->last<BulletHit>()->hPR.at(0)->hp, 0);
    clock.advance(4'000);
    EXPECT_EQ(fight[mother]->last<PlayerReborn>()->bid, bid(mother));
}

TEST_F(RoomBattles, InAMutationOnlyTheLastHumanLoses) {
    server->world.battleGoal = 1;
    begin(14, 2, 3);
    clock.advance(11'000);
    const size_t mother = infected(), first = (mother + 1) % 3, last = (mother + 2) % 3;
    shoot(mother, first, 100);
    const Ref<Line> guest = join(1);
    for (const Ref<PlayerBattleState>& one : guest->last<BattleBeginState>()->ps.items())
        if (one->bid == bid(first)) EXPECT_EQ(one->ct, 1) << "he hasn't risen yet";
    // The guest has to leave, or he would be one more human and the round would go on after the
    // death of the last.
    guest->tell("QuitLadderBattle");
    clock.advance(4'000);
    shoot(mother, last, 100);
    clock.advance(6'000);
    const Ref<BattleOver> over = fight[last]->last<BattleOver>();
    ASSERT_TRUE(over);
    // Both comparisons must agree: a player's side has won exactly if he isn't the last human. So
    // even the one killed first wins, together with the infected.
    for (const Ref<PlayerBattleResult>& one : over->pbrs.items())
        EXPECT_EQ(toText(one->tm) == over->wwin, one->bid != bid(last)) << one->bid;
}

TEST_F(RoomBattles, EveryoneSeesTheCountDownOfTheInfection) {
    begin(8, 2);
    const auto starts = [&](size_t player) {
        return std::ranges::count_if(fight[player]->heard, [](const Value& one) { return one.is<EvilRoundStart>(); });
    };
    EXPECT_EQ(starts(0), 2) << "anew when the other one comes";
    EXPECT_EQ(starts(1), 1);
    // Nine seconds are too few for anyone to be infected; the other tests wait eleven.
    clock.advance(9'000);
    EXPECT_FALSE(fight[0]->last<ChangeType>() || fight[1]->last<ChangeType>());
}

TEST_F(RoomBattles, LateJoinersSeeTheRolesOfTheInfected) {
    begin(8, 2);
    clock.advance(11'000);
    const size_t mother = infected();
    // Brings in a new guest at every call, because the roles are in the state sent on entering.
    // Zeros stand for a player who wasn't found and match neither expectation.
    const auto seen = [&] {
        const Ref<Line> guest = join(1);
        for (const Ref<PlayerBattleState>& one : guest->last<BattleBeginState>()->ps.items())
            if (one->bid == bid(mother)) return std::pair(one->ct, one->bcId);
        return std::pair(0, 0);
    };
    EXPECT_EQ(seen(), std::pair(3, 3001));
    ChooseRole chosen;
    chosen.id = 3003;
    Storehouse::of(*server->world.rooms[1].players.at(mother)).put({chosen.id}, server->world.time());
    fight[mother]->tell(ChooseRole::servletName, chosen.encode());
    EXPECT_EQ(seen(), std::pair(3, 3003));
}

TEST_F(RoomBattles, TheInfectedCanChooseOnlyRolesThatTheyOwn) {
    constexpr int32_t first = 3001, bought = 3003;
    begin(8, 2);
    // Both get the role, since either may be the one who is infected later.
    for (const Ref<Player>& player : server->world.rooms[1].players)
        Storehouse::of(*player).put({bought, 1, 7}, server->world.time());
    clock.advance(11'000);
    const Line& mother = *fight[infected()];
    std::vector<int32_t> free;
    for (const Ref<CharacterRole>& role : mother.last<ChangeType>()->sks.items())
        if (role->ia) free.push_back(role->r);
    EXPECT_THAT(free, testing::ElementsAre(first, bought));
    const auto choose = [&](int32_t role) {
        ChooseRole chosen;
        chosen.id = role;
        fight[infected()]->tell(ChooseRole::servletName, chosen.encode());
        // Without an answer this gives 0, but an earlier answer would be found again. The refused
        // role therefore has to be tried before the accepted one.
        const Ref<ChooseRoleRe> answer = mother.last<ChooseRoleRe>();
        return answer ? answer->id : 0;
    };
    EXPECT_EQ(choose(3004), 0);
    EXPECT_EQ(choose(bought), bought);
}

TEST_F(RoomBattles, TheInfectedRecoverWhileNobodyHitsThem) {
    const struct {
        // Health is checked four and seven seconds after a hit of 1000. In mode 8 it grows by
        // about 300 between the two; in mode 14 nothing comes back.
        int32_t mode, after4, after7; // seconds
    } cases[] = {{8, 2000, 2300}, {14, 2000, 2000}};
    for (const auto& [mode, after4, after7] : cases) {
        SCOPED_TRACE(mode);
        begin(mode, 2);
        clock.advance(11'000);
        const size_t mother = infected();
        shoot(1 - mother, mother, 1000);
        const Ref<Fighter> fighter = server->world.battles.at(1)->fighterOf(server->world.rooms[1].players.at(mother));
        for (int second = 0; second < 4; ++second) clock.advance(1000);
        EXPECT_EQ(fighter->hp, after4);
        for (int second = 0; second < 3; ++second) clock.advance(1000);
        EXPECT_NEAR(fighter->hp, after7, 150);
        const Ref<EvilHpSync> news = fight[1 - mother]->last<EvilHpSync>();
        // The opponent hears of the health only where it grew.
        ASSERT_EQ(bool(news), after7 > after4);
        if (news) EXPECT_EQ(news->hps.at(0)->hp, fighter->hp);
        server->world.battles.clear();
        server->world.rooms.clear();
        lobby.clear();
        fight.clear();
    }
}

TEST_F(RoomBattles, HumansWinWhenTheLastInfectedLeaves) {
    begin(8, 2, 3);
    clock.advance(11'000);
    const size_t mother = infected();
    fight[mother]->tell("QuitLadderBattle");
    // Takes a line that is still in the battle, whichever player left.
    const Ref<EvilRoundOver> over = fight[mother == 0 ? 1 : 0]->last<EvilRoundOver>();
    ASSERT_TRUE(over);
    EXPECT_EQ(over->wwin, 1);
}

TEST_F(RoomBattles, QuittingWhileLoadingDoesNotEndAnInfectionRound) {
    begin(8, 2);
    enterRoom()->side = 1;
    lobby.back()->tell("PlayerJoinBattle");
    enter(*lobby.back());
    // Nobody is infected yet when the third player goes. The round must not take the two healthy
    // ones who remain for its winners.
    fight.back()->tell("QuitLadderBattle");
    clock.advance(1'000);
    EXPECT_FALSE(fight[0]->last<EvilRoundOver>());
}

TEST_F(RoomBattles, InAMutationTheDeadRespawnAfterTheRoomsDelay) {
    server->world.rooms[1].rebirth = 8;
    begin(14, 2, 3);
    clock.advance(11'000);
    const size_t dead = (infected() + 1) % 3;
    shoot(infected(), dead, 100);
    const auto lives = [&] { return fight[dead]->last<PlayerReborn>()->lc; };
    // The delay is eight seconds: after 7 he is still in his first life, after 9 in his second.
    // The third player stays human and keeps the round going.
    clock.advance(7'000);
    EXPECT_EQ(lives(), 1);
    clock.advance(2'000);
    EXPECT_EQ(lives(), 2);
}

TEST_F(RoomBattles, ASecondPlayerOfAnInfectionSpawnsAtOnce) {
    begin(8, 2, 1);
    // The first player is alone for thirty seconds, and yet the second isn't too late: unlike in a
    // bomb round under way, he is born as soon as he enters.
    clock.advance(30'000);
    const Ref<Line> guest = join(1);
    ASSERT_TRUE(guest->last<PlayerReborn>());
    EXPECT_EQ(guest->last<PlayerReborn>()->bid, bid(1));
}

TEST_F(RoomBattles, SupplyBoxesAreTakenOnlyByPlayersWhoCanUseThem) {
    begin(8, 2);
    clock.advance(11'000); // one of them is infected
    for (int second = 0; second < 11; ++second) clock.advance(1000);
    const Ref<BattleBoxSync> lying = fight[0]->last<BattleBoxSync>();
    ASSERT_TRUE(lying);
    ASSERT_EQ(lying->boxes.size(), 4);
    // this-> is needed because the new variable already hides the method in its own initialiser.
    const size_t infected = this->infected(), human = 1 - infected;
    // A box counts as taken when the other player hears of it. The id is compared too, since
    // last() may still hold the message about an earlier box.
    const auto take = [&](size_t player, int32_t type) {
        BattlePickUpBox wanted;
        for (const Ref<BattleBox>& box : lying->boxes.items())
            if (box->type == type) wanted.id = box->id;
        fight[player]->tell(BattlePickUpBox::servletName, wanted.encode());
        const Ref<BattlePickUpBoxRe> taken = fight[1 - player]->last<BattlePickUpBoxRe>();
        return taken && taken->id == wanted.id;
    };
    // The refusals come first: a refused box has to stay where it is, and the human then takes the
    // ammunition that the infected player couldn't.
    EXPECT_FALSE(take(human, Boxes::HEALTH)) << "he is well";
    EXPECT_FALSE(take(infected, Boxes::AMMUNITION));
    EXPECT_TRUE(take(human, Boxes::AMMUNITION));
    EXPECT_TRUE(fight[human]->last<WeaponAmmoFull>());
    EXPECT_FALSE(fight[infected]->last<WeaponAmmoFull>());

    EXPECT_TRUE(take(infected, Boxes::LEVEL));
    const Ref<CharacterUpgrade> raised = fight[human]->last<CharacterUpgrade>();
    ASSERT_TRUE(raised);
    EXPECT_EQ(raised->bid, bid(infected));
    EXPECT_EQ(raised->mhp, 3300);

    EXPECT_TRUE(take(human, Boxes::WEAPON));
    ASSERT_TRUE(fight[human]->last<WBoxRe>());
    // The box leaves a weapon on the ground; he holds it only after this second request, and it
    // must come with bullets.
    PickUpWeapon weapon;
    weapon.id = fight[human]->last<WBoxRe>()->id;
    EXPECT_EQ(fight[infected]->last<DiscardedWeaponsSync>()->ds.at(0)->id, weapon.id) << "all see it";
    fight[human]->tell(PickUpWeapon::servletName, weapon.encode());
    ASSERT_TRUE(fight[human]->last<PickUpWeaponRe>());
    EXPECT_GT(fight[human]->last<PickUpWeaponRe>()->curBlts, 0);
}

TEST_F(RoomBattles, KilledMonstersDropBoxesWithEffects) {
    begin(6, 0);
    clock.advance(6'000);
    ASSERT_TRUE(fight[0]->last<MonsterReborn>());
    // The gold in the answer is a running total, so what a kill earned is the difference between
    // two calls.
    const auto kill = [&](int32_t index) {
        slay(0, fight[0]->last<MonsterReborn>()->ms.at(index)->id);
        return fight[0]->last<DamageReward>()->gold;
    };
    kill(0);
    const int32_t before = kill(1), after = kill(2);
    const Ref<PveBoxDrop> box = fight[1]->last<PveBoxDrop>();
    ASSERT_TRUE(box);
    Ref<PvePickUpBox> wanted = make<PvePickUpBox>();
    wanted->id = box->id;
    fight[0]->tell(servletOf<PvePickUpBox>(), wanted);
    EXPECT_EQ(fight[1]->last<PvePickUpBoxRe>()->bid, bid(0));
    EXPECT_EQ(fight[1]->last<AttributeSync>()->attrF, AttributeSync::DOUBLE_GOLD);
    // The message is kept to be compared by identity: if the taken box had an effect again, last()
    // would return another one.
    const Ref<AttributeSync> effect = fight[1]->last<AttributeSync>();
    fight[1]->tell(servletOf<PvePickUpBox>(), wanted);
    EXPECT_EQ(fight[1]->last<AttributeSync>(), effect) << "it is gone";
    EXPECT_GT(kill(3) - after, after - before);
    EXPECT_FALSE(fight[0]->last<PveRoundOver>()) << "clients still show how the last one dies";
    clock.advance(2'000);
    EXPECT_TRUE(fight[0]->last<PveRoundOver>());
}

TEST_F(RoomBattles, TheDeadRespawnAfterTheRoomsDelay) {
    server->world.rooms[1].settings = make<CreateRoom>();
    enterRoom();
    Ref<SetRoom> wanted = make<SetRoom>();
    wanted->type = 5, wanted->vs = 8;
    lobby[0]->tell(servletOf<SetRoom>(), wanted);
    // A battle by time goes on after a kill, so there is a next life to wait for. With the delay
    // of eight seconds he is still dead after 7 and has full health after 9.
    begin(0, 1); // by time
    const Ref<Fighter> dead = server->world.battles.at(1)->fighterOf(server->world.rooms[1].players.at(1));
    clock.advance(6'000);
    shoot(0, 1, 100);
    ASSERT_EQ(dead->hp, 0);
    clock.advance(7'000);
    EXPECT_EQ(dead->hp, 0);
    clock.advance(2'000);
    EXPECT_EQ(dead->hp, 100);
}

TEST_F(RoomBattles, SurvivalPlayersSpawnTogetherAndEarnCards) {
    begin(6, 0);
    const std::vector<Vector3> places = births();
    EXPECT_LT((places[0] - places[1]).length(), 1000);
    clock.advance(6'000);
    const Ref<Battle> battle = server->world.battles.at(1);
    const auto& players = server->world.rooms[1].players;
    // A tenth of the score is paid in cards, rounded down: 1234 gives 123. The other player has
    // nine kills but must still come second.
    battle->fighterOf(players[0])->score = 1234;
    battle->fighterOf(players[1])->kills = 9;
    for (size_t i : {0, 1}) {
        // With no lives left a death is final, and once both have died so the battle ends.
        battle->fighterOf(players[i])->lives = 0;
        shoot(i, i, 100);
    }
    clock.advance(11'000);
    ASSERT_TRUE(fight[0]->last<BattleOver>());
    EXPECT_EQ(players[0]->data->pc, 123);
    EXPECT_EQ(fight[0]->last<BattleOver>()->pbrs.at(0)->bid, bid(0)) << "by score";
}

TEST_F(RoomBattles, SurvivalResultsCountKillsByKnifeAndHeadshot) {
    constexpr const char* knife = "901";
    begin(6, 0);
    clock.advance(6'000);
    const Ref<MonsterReborn> wave = fight[0]->last<MonsterReborn>();
    // A shot to the head, a knife and a plain shot make three kills, of which one is counted in
    // each of the two special fields.
    slay(1, wave->ms.at(0)->id, "head");
    slay(1, wave->ms.at(1)->id, "body", knife);
    slay(1, wave->ms.at(2)->id);
    // The monsters need their own time to end the battle, so the loop waits for the result, for at
    // most 300 seconds.
    for (int second = 0; second < 300 && !fight[0]->last<BattleOver>(); ++second)
        clock.advance(1000); // they are bitten
    const Ref<BattleOver> over = fight[0]->last<BattleOver>();
    ASSERT_TRUE(over);
    const PlayerBattleResult& best = *over->pbrs.at(0);
    EXPECT_EQ(std::tuple(best.bid, best.kcnt, best.bt, best.ds), std::tuple(bid(1), 3, 1, 1));
    EXPECT_EQ(over->lastk->n, "player2");
}

TEST_F(RoomBattles, SurvivalGoldBuysHealthAndAbilities) {
    begin(6, 0);
    const Ref<Battle> battle = server->world.battles.at(1);
    const Ref<Fighter> buyer = battle->fighterOf(server->world.rooms[1].players.at(0));
    buyer->gold = 500;
    buyer->hp = 20;
    // Returns the newest effect that the other player heard. A refused purchase sends none, so the
    // same object comes back, and comparing references shows the refusal.
    const auto buy = [&](int32_t kind, int32_t ability) {
        Ref<PveSupply> wanted = make<PveSupply>();
        wanted->spTy = kind, wanted->abyTy = ability;
        fight[0]->tell(servletOf<PveSupply>(), wanted);
        return fight[1]->last<AttributeSync>();
    };
    const Ref<AttributeSync> healed = buy(PveSupply::SUPPLY_HP, 0);
    ASSERT_TRUE(healed);
    EXPECT_EQ(healed->attrF, AttributeSync::HP);
    EXPECT_EQ(healed->pHps.at(0)->hp, 100);
    // His health is lowered again so that being well can't be the reason for this refusal. Ten
    // seconds later the wait is over and being well is the reason left.
    buyer->hp = 20;
    EXPECT_EQ(buy(PveSupply::SUPPLY_HP, 0), healed) << "so soon";
    buyer->hp = 100;
    clock.advance(10'000);
    EXPECT_EQ(buy(PveSupply::SUPPLY_HP, 0), healed) << "he is well";
    const Ref<AttributeSync> faster = buy(PveSupply::SUPPLY_ABILITY, PveSupply::ABILITY_MOVE_SPEED);
    EXPECT_EQ(faster->attrF, AttributeSync::MOVE_SPEED);
    EXPECT_EQ(faster->mvSpdV, 110);
    EXPECT_EQ(faster->mvLv, 1);
    EXPECT_EQ(buy(PveSupply::SUPPLY_ABILITY, PveSupply::ABILITY_MOVE_SPEED), faster) << "too dear";
    // 500 - 50 = 450 went on one healing and one rise in speed; the refusals cost nothing.
    EXPECT_EQ(fight[0]->last<PveSupplyRe>()->gold, 50);
    buyer->gold = 400;
    EXPECT_EQ(buy(PveSupply::SUPPLY_ABILITY, PveSupply::ABILITY_RELOAD_SPEED)->rlV, 90) << "of the time";
}

TEST_F(RoomBattles, ASurvivalPlayerCanBuyOneExtraLife) {
    begin(6, 0);
    clock.advance(6'000);
    const Ref<Player> player = server->world.rooms[1].players.at(0);
    const Ref<Fighter> fighter = server->world.battles.at(1)->fighterOf(player);
    player->data->rmb = 5;
    // The first extra life costs 2 of his 5. The second request finds him dead again, but is
    // refused and costs nothing, so 3 remain both times.
    for (const int32_t answer : {PveBuyItemRe::SUCCEED, PveBuyItemRe::NOT_FIRST_BUY}) {
        fighter->lives = fighter->hp = 0;
        Ref<PveBuyItem> wanted = make<PveBuyItem>();
        wanted->type = PveBuyItem::LIFE;
        fight[0]->tell(servletOf<PveBuyItem>(), wanted);
        EXPECT_EQ(fight[0]->last<PveBuyItemRe>()->rt, answer);
        EXPECT_EQ(fighter->hp, answer == PveBuyItemRe::SUCCEED ? 100 : 0);
        EXPECT_EQ(player->data->rmb, 3);
    }
}

} // namespace
} // namespace qm::sample
