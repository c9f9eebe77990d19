/*
 * Plays the ladder from the clients' side against a whole SampleServer on a scripted net:
 * searching, battles, points, teams, invitations, the ranking and weapon upgrades. A player logs
 * in on a lobby line, searches there until a JoinLadderBattleInfo calls him, and then opens a
 * battle line on another channel, where he reports that he is ready and whom he hits. The tests
 * read the messages that these lines have heard, and look into the server's world where no message
 * tells enough. Time passes through the StepClock, so waits of a minute cost nothing and the
 * limits can be checked from both sides.
 */
#include "sample/Ladder.h"

#include "mvc/vo/room/RoomMode.h"
#include "platform/services/Calendar.h"
#include "sample/battle/Battle.h"
#include "sample/Catalogue.h"
#include "sample/SampleServer.h"
#include "sample/Storehouse.h"
#include "tests/sample/Line.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"
#include "zgamenet/zgame/executor/io/StatusUnitEnvelope.h"
#include "znet/relay/ScriptedNet.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm::sample {
namespace {

using testing::ElementsAre;

// One player's two connections. The battle line stays null until enter() opens it, so helpers that
// use it, such as bid() and shoot(), need a player who has entered.
struct LadderPlayer {
    Ref<Line> lobby, battle;
};

struct Ladders : testing::Test {
    Ladders() {
        // The catalogue comes from the place that the environment variable CONTENT_DIR names, so
        // the variable must be set for these tests.
        loadCatalogue(std::getenv("CONTENT_DIR"));
        net->use();
        server->start();
        // Noon UTC lies within the opening hours, which run from 1 to 16 o'clock UTC; at another
        // hour a search could be refused.
        server->world.setTime(Calendar::fromUtc(2026, 5, 3, 12));
        // A single kill decides a battle unless a test raises this goal.
        server->world.battleGoal = 1;
    }
    std::string at(size_t channel) const { return "localhost:" + toText(server->channels[channel].port); }

    // Opens a new lobby line and logs in on it. Calling it again for the same account stands for a
    // restarted client: the result has no battle line, and the new lobby line has heard nothing of
    // what came before. The check is an EXPECT because an ASSERT can't be used in a function that
    // returns a value.
    LadderPlayer logIn(const std::string& account) {
        LadderPlayer player{make<Line>(clock, at(0)), {}};
        Ref<PlayerLogin> login = make<PlayerLogin>();
        login->pID = make<UserID>();
        login->pID->aid = account;
        player.lobby->tell(servletOf<PlayerLogin>(), login);
        EXPECT_TRUE(player.lobby->last<LoginRe>());
        return player;
    }
    // A mode or map of -1 accepts any. What the lobby line has heard is forgotten first, so a
    // later look for a call or an answer can't find one from an earlier search.
    void search(LadderPlayer& player, int32_t mode, int32_t map) {
        Ref<BgMt> wanted = make<BgMt>();
        wanted->mo = mode, wanted->ma = map;
        player.lobby->heard.clear();
        player.lobby->tell(servletOf<BgMt>(), wanted);
    }
    /// To the battle that has called him.
    void enter(LadderPlayer& player) {
        // The player must have been called already, as the last JoinLadderBattleInfo is used
        // without a check. Entering again after a lost connection replaces the old battle line.
        Ref<JoinLadderBattle> entry = make<JoinLadderBattle>();
        entry->a = player.lobby->last<JoinLadderBattleInfo>()->a;
        player.battle = make<Line>(clock, at(2));
        player.battle->tell(servletOf<JoinLadderBattle>(), entry);
    }
    // Brings two players who are searching for nobody else into a battle of mode 0: the first
    // takes any mode and the second asks for 0. Both must report that they are ready, and after
    // 3.5 seconds a shot counts.
    void fight(LadderPlayer& one, LadderPlayer& other) {
        search(one, -1, -1);
        search(other, 0, -1);
        enter(one), enter(other);
        for (LadderPlayer* player : {&one, &other}) player->battle->tell(BattleBeginState::servletName);
        clock.advance(3500);
    }
    // In a battle a fighter is known by the broadcast id of his battle connection. It belongs to
    // that connection, so it has to be read before a close if it is needed later, and read anew
    // after entering again.
    static int32_t bid(const LadderPlayer& player) { return toInt32(player.battle->link->getBroadcastID()); }
    void shoot(LadderPlayer& shooter, const LadderPlayer& target) { shoot(shooter, bid(target)); }
    // The shooter's own client reports the hit, naming itself and the target. The target is a
    // plain id here so that residents, who have no line in the test, can be shot as well. The half
    // second afterwards lets the server deal with the death.
    void shoot(LadderPlayer& shooter, int32_t target) {
        Ref<HitOne> hit = make<HitOne>();
        hit->id = target;
        hit->hiT = "cha";
        hit->wID = "305";
        hit->dmgHp = 150; // in spite of armour
        BulletHit shot;
        shot.fID = bid(shooter);
        shot.hPR = List<Ref<HitOne>>::of({hit});
        shooter.battle->tell(BulletHit::servletName, shot.encode());
        clock.advance(500);
    }
    // Gives the server's own record, not a copy, so a test can set points before a battle and read
    // them afterwards. The account must be known to the world.
    Standing& standing(const std::string& account) { return Standing::of(*server->world.byAccount(account)); }

    // The order matters: the server is built with net, so net has to come before it, and the
    // clock, built first, is destroyed last.
    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{{}, net});
};

TEST_F(Ladders, PlayersWithCompatibleChoicesMeet) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0"), cy = logIn("cy-0");
    // Ada wants bombs on any map, bea mode 0 on map 2. Cy takes any mode but only map 2, so he
    // could meet ada by mode but not by map; he fits bea, and their battle has mode 0 and map 2.
    search(ada, 2, -1);
    search(bea, 0, 2);
    EXPECT_FALSE(bea.lobby->last<JoinLadderBattleInfo>()) << "bombs against a team battle";
    search(cy, -1, 2);
    EXPECT_FALSE(ada.lobby->last<JoinLadderBattleInfo>()) << "bombs aren't laid on this map";
    ASSERT_TRUE(bea.lobby->last<JoinLadderBattleInfo>());
    const std::vector<Value>& heard = cy.lobby->heard;
    ASSERT_EQ(heard.size(), 2u);
    EXPECT_TRUE(heard[0].is<BgMtRe>()) << "the answer comes before the battle";
    EXPECT_TRUE(heard[1].is<JoinLadderBattleInfo>());

    enter(bea), enter(cy);
    const Ref<LdBgnRe> begin = cy.battle->last<LdBgnRe>();
    EXPECT_EQ(begin->ri->mId, 0);
    EXPECT_EQ(begin->ri->mpId, 2);
    EXPECT_NE(begin->brs.at(0)->sd, begin->brs.at(1)->sd);

    // Di accepts everything and so would meet ada at once if her search were still going on.
    ada.lobby->tell(servletOf<ClMt>());
    EXPECT_EQ(ada.lobby->last<ClMtRe>()->r, 0);
    LadderPlayer di = logIn("di-0");
    search(di, -1, -1);
    EXPECT_FALSE(ada.lobby->last<JoinLadderBattleInfo>()) << "nobody searches any more";
}

TEST_F(Ladders, WithoutOpponentsAPlayerFightsAResident) {
    // With a goal of 3 the battle outlasts the resident's first kill, and ada still has time to
    // win it.
    server->world.battleGoal = 3;
    LadderPlayer ada = logIn("ada-0");
    search(ada, 0, 2);
    // Residents step in after about 20 seconds: none after 19, one after 20.5.
    clock.advance(19'000);
    EXPECT_FALSE(ada.lobby->last<JoinLadderBattleInfo>());
    clock.advance(1'500);
    ASSERT_TRUE(ada.lobby->last<JoinLadderBattleInfo>());
    enter(ada);
    const Ref<LdBgnRe> begin = ada.battle->last<LdBgnRe>();
    ASSERT_TRUE(begin);
    ASSERT_EQ(begin->len, 2);
    EXPECT_EQ(begin->ri->mpId, 2);
    const int32_t own = bid(ada);
    // The rows come in no fixed order, so the opponent is the one of the two that doesn't carry
    // ada's own id.
    const Ref<LdBgnReI> opponent = begin->brs.at(begin->brs.at(0)->bID == own ? 1 : 0);
    EXPECT_GT(opponent->bID, 0);
    EXPECT_TRUE(opponent->pID->aid.ends_with("-1"));
    EXPECT_FALSE(opponent->p2pID.empty() || opponent->p2pID.starts_with("robot"));

    Vector3 place;
    std::set<std::pair<double, double>> places;
    // Listens in on what the world sends to ada's fighter and keeps the resident's latest
    // position. Reading starts at position 1, behind the batch's first byte, and items without a
    // status unit are skipped.
    server->world.toFighter = [&](int32_t id, const Ref<ByteArray>& bytes) {
        if (id != own) return;
        bytes->setPosition(1);
        for (const StatusUnitEnvelope& item : StatusUnitEnvelope::readBatch(*bytes)) {
            if (!item.su) continue;
            EXPECT_EQ(item.bid, opponent->bID);
            place.x = item.su->executorStatus(StatusUnit::CHAPOSX).toNumber();
            place.y = item.su->executorStatus(StatusUnit::CHAPOSY).toNumber();
            places.emplace(place.x, place.y);
        }
    };
    ada.battle->tell(BattleBeginState::servletName);
    clock.advance(3'500);
    EXPECT_GT(places.size(), 10u) << "he runs";

    // He kills who stays near him.
    for (int i = 0; i < 600 && !ada.battle->last<PlayerDie>(); ++i) {
        server->world.places.insert_or_assign(own, place);
        clock.advance(100);
    }
    ASSERT_TRUE(ada.battle->last<PlayerDie>());

    // And he dies like anyone.
    clock.advance(7'000);
    // Three kills reach the goal of 3. The seven seconds before each shot leave time for the dead
    // to come back.
    for (int32_t kills = 0; kills < 3; ++kills) {
        shoot(ada, opponent->bID);
        clock.advance(7'000);
    }
    const Ref<BattleOver> over = ada.battle->last<BattleOver>();
    ASSERT_TRUE(over);
    // The winning side is sent as text. The index is the reverse of the one used for the opponent,
    // so this picks ada's own row.
    EXPECT_EQ(over->wwin, toText(begin->brs.at(begin->brs.at(0)->bID == own ? 0 : 1)->sd));
    EXPECT_EQ(over->pbrs.size(), 2);
    // A finished battle must release its player, or this new search would be refused.
    search(ada, -1, -1);
    EXPECT_EQ(ada.lobby->last<BgMtRe>()->r, 0);
}

TEST_F(Ladders, WithoutOpponentsATeamFightsAsManyResidents) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0"), cy = logIn("cy-0");
    Ladder& ladder = Ladder::of(server->world);
    // The team is made directly in the ladder, which spares the test an invitation. Bea must still
    // report that she is ready, otherwise ada's search is refused.
    ladder.join(ladder.found(server->world.byAccount("ada-0")), server->world.byAccount("bea-0"));
    bea.lobby->tell("PlayerTeamPrepare");
    search(ada, 2, -1), search(cy, 2, -1);
    clock.advance(20'500);
    for (LadderPlayer* one : {&ada, &bea, &cy}) enter(*one);
    // Ada's team of two isn't matched with cy, who is alone, although both want bombs. Residents
    // fill up each battle instead: four fighters for the team, two for cy.
    for (const auto& [player, all] : {std::pair(ada, 4), {cy, 2}}) {
        const Ref<LdBgnRe> begin = player.battle->last<LdBgnRe>();
        ASSERT_TRUE(begin);
        EXPECT_EQ(begin->ri->mId, RoomMode::BOMB);
        EXPECT_EQ(begin->len, all);
        for (const Ref<LdBgnReI>& one : begin->brs.items()) {
            // Each row's side must be shared by exactly half of the fighters, for example by two
            // of four.
            EXPECT_EQ(std::ranges::count(begin->brs.items(), one->sd, &LdBgnReI::sd), all / 2);
        }
    }
}

TEST_F(Ladders, TheRankingListsEachPlayerOnce) {
    LadderPlayer ada = logIn("ada-0");
    Ref<GlTs> wanted = make<GlTs>();
    wanted->n = 100;
    ada.lobby->tell(servletOf<GlTs>(), wanted);
    const Ref<GldTRe> reply = ada.lobby->last<GldTRe>();
    ASSERT_EQ(reply->ps.size(), 100);
    std::set<std::string> names;
    for (int32_t i = 0; i < 100; ++i) {
        // Ranks run from 1 to 100 without gaps, and points may stay equal from one row to the next
        // but never rise.
        EXPECT_EQ(reply->ps.at(i)->t, i + 1);
        if (i > 0) EXPECT_LE(reply->ps.at(i)->p, reply->ps.at(i - 1)->p);
        names.insert(reply->ps.at(i)->n);
    }
    EXPECT_EQ(names.size(), 100u) << "nobody stands there twice";
    EXPECT_GT(reply->t, 100);
    EXPECT_EQ(Ladder::of(server->world).season(1).size(), 100);
    EXPECT_TRUE(Ladder::of(server->world).season(2).empty()) << "it isn't over";
}

TEST_F(Ladders, TheWinnerGainsThePointsThatTheLoserLoses) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    standing("ada-0").points = 1600;
    // The best value is set together with the points, so that the result can be checked to show
    // 1200, the best before this battle, although bea ends with 1225.
    standing("bea-0").points = standing("bea-0").best = 1200;
    fight(ada, bea);
    shoot(bea, ada);
    const Ref<BattleOver> over = ada.battle->last<BattleOver>();
    ASSERT_TRUE(over);
    int32_t sum = 0;
    for (const Ref<PlayerBattleResult>& row : over->pbrs.items()) {
        ASSERT_TRUE(row->lrt);
        // What one gains the other loses: 25 for bea and -25 for ada add up to 0.
        sum += row->lrt->gaiS;
        EXPECT_EQ(row->lrt->preS, row->lrt->ac->aid == "ada-0" ? 1600 : 1200);
        if (row->lrt->ac->aid == "bea-0") EXPECT_EQ(row->lrt->maxS, 1200) << "before this battle";
    }
    EXPECT_EQ(sum, 0);
    EXPECT_EQ(standing("bea-0").points, 1225) << "more against a stronger one";
    EXPECT_EQ(standing("ada-0").points, 1575);

    ada.lobby->tell("GetLadderRctBattlesInfo");
    // The list of recent battles must show the same loss as the result did, with this battle in
    // first place.
    EXPECT_EQ(ada.lobby->last<GlMInfRe>()->lr.at(0)->p, -25);
    EXPECT_EQ(ada.lobby->last<GlMInfRe>()->p, 1575);
}

TEST_F(Ladders, AMembershipAddsBonusPoints) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    LoginRe& member = *server->world.byAccount("ada-0")->data;
    member.vipquality = 1;
    // The membership has to end in the future to count, here an hour ahead of the world's time.
    member.vid = server->world.time() + 3'600'000;
    const int32_t before = standing("ada-0").points;
    fight(ada, bea);
    shoot(ada, bea);
    // Between equals the winner gets 15; a twentieth of that is 0.75, which becomes 1, so 16 in
    // all.
    EXPECT_EQ(standing("ada-0").points - before, 16) << "a twentieth of 15, rounded up";
}

/// By then one has won a round: rounds and points are hers, on whichever side she stands.
TEST_F(Ladders, SidesChangeBeforeTheRoundThatCanDecideABombBattle) {
    constexpr int32_t bombs = 2;
    server->world.battleGoal = 2;
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    standing("ada-0").points = 1600;
    standing("bea-0").points = 1200;
    search(ada, bombs, -1);
    search(bea, bombs, -1);
    enter(ada), enter(bea);
    for (LadderPlayer* player : {&ada, &bea}) player->battle->tell(BattleBeginState::servletName);
    // Finds a player's present side from the births that ada's battle line has heard. Later ones
    // overwrite earlier ones, so the same call gives the new side after a change; 0 means that no
    // birth was heard.
    const auto side = [&](const LadderPlayer& player) {
        int32_t side = 0;
        for (const Value& message : ada.battle->heard)
            if (const Ref<PlayerReborn> birth = message.as<PlayerReborn>(); birth && birth->bid == bid(player))
                side = birth->sd;
        return side;
    };
    // Both sides are noted before the first round, because later checks compare the new sides with
    // these.
    const int32_t adas = side(ada), beas = side(bea);
    clock.advance(3'500);
    shoot(bea, ada);
    EXPECT_FALSE(ada.battle->last<ChangeSide>());
    // With a goal of 2, bea's first win means that the next round can end the battle. The sides
    // change within these five seconds, before that round begins.
    clock.advance(5'000);
    EXPECT_TRUE(ada.battle->last<ChangeSide>());
    EXPECT_EQ(std::pair(side(ada), side(bea)), std::pair(beas, adas));
    const Ref<RoundOver> board = ada.battle->last<RoundOver>();
    EXPECT_EQ(board->wwin, "0");
    // Bea now stands where ada stood, and her won round has moved with her: if ada began on side
    // 1, that side now shows the 1.
    EXPECT_EQ(adas == 1 ? board->t1wn : board->t2wn, 1) << "of her who stands there now";
    clock.advance(3'500);
    shoot(bea, ada);
    EXPECT_FALSE(ada.battle->last<BattleOver>()) << "clients show the end of the round first";
    clock.advance(5'000);
    const Ref<BattleOver> over = ada.battle->last<BattleOver>();
    ASSERT_TRUE(over);
    // Bea wins from the side that was ada's at the start, so that number is expected here.
    EXPECT_EQ(over->wwin, toText(adas));
    EXPECT_EQ(standing("bea-0").points, 1225) << "against a stronger one";
}

TEST_F(Ladders, LeavingCostsPointsAndTheOpponentWins) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    fight(ada, bea);
    clock.advance(10'000);
    // Read just before she leaves, so that the difference holds the cost of leaving alone.
    const int32_t before = standing("ada-0").points;
    ada.battle->tell("QuitLadderBattle");
    EXPECT_EQ(before - standing("ada-0").points, 5) << "of the second level, without membership";
    ASSERT_TRUE(bea.battle->last<BattleOver>());
    EXPECT_GT(bea.battle->last<BattleOver>()->pbrs.at(0)->lrt->gaiS, 0);
    bea.lobby->tell("GetPlayerInfo");
    EXPECT_EQ(bea.lobby->last<GetPlayerInfoRe>()->wc, 171) << "as her record tells, too";
}

TEST_F(Ladders, ADisconnectedPlayerCanReturn) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    fight(ada, bea);
    const int32_t before = bid(ada);
    ada.lobby->link->close();
    ada.battle->link->close();
    // 55 seconds stay below the minute after which a missing player loses. The opponent is told of
    // the lost connection, but the battle goes on.
    clock.advance(55'000);
    EXPECT_EQ(bea.battle->last<LdQBtl>()->bid, before);
    EXPECT_FALSE(bea.battle->last<BattleOver>());

    ada = logIn("ada-0");
    // After the new login, asking for the inventory makes the server offer the return to the
    // battle. Her answer is confirmed, and then she enters as after any call.
    ada.lobby->tell("RequestInventory");
    ASSERT_TRUE(ada.lobby->last<JoinLadderBattleInfo>());
    EXPECT_TRUE(ada.lobby->last<JoinLadderBattleInfo>()->d);
    Ref<ReconnectLadderBattleResponse> yes = make<ReconnectLadderBattleResponse>();
    yes->f = true;
    ada.lobby->tell(servletOf<ReconnectLadderBattleResponse>(), yes);
    EXPECT_TRUE(ada.lobby->last<ReconnectLadderBattleResponse>()->f);
    enter(ada);
    EXPECT_EQ(ada.battle->last<LdBgnRe>()->len, 2);
    // The opponent's client has to learn the new id, since the old one went with the closed
    // connection.
    EXPECT_EQ(bea.battle->last<LdBgnReB>()->inf->bID, bid(ada));
    ada.battle->tell(BattleBeginState::servletName);
    clock.advance(3500);
    shoot(ada, bea);
    EXPECT_TRUE(ada.battle->last<BattleOver>());
}

TEST_F(Ladders, ADisconnectedPlayerLosesAfterAMinute) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    fight(ada, bea);
    clock.advance(10'000);
    const int32_t before = standing("ada-0").points;
    ada.lobby->link->close();
    ada.battle->link->close();
    // 62 steps of one second go just past the minute that a disconnected player has.
    for (int second = 0; second < 62; ++second) clock.advance(1000);
    ASSERT_TRUE(bea.battle->last<BattleOver>());
    EXPECT_GT(bea.battle->last<BattleOver>()->pbrs.at(0)->lrt->gaiS, 0);
    EXPECT_EQ(before - standing("ada-0").points, 5) << "as by the menu";
    ada = logIn("ada-0");
    ada.lobby->tell("RequestInventory");
    // The battle is over, so this login brings no offer to return.
    EXPECT_FALSE(ada.lobby->last<JoinLadderBattleInfo>());
}

TEST_F(Ladders, ABattleWaitsForSlowClients) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    search(ada, -1, -1);
    search(bea, -1, -1);
    enter(ada);
    clock.advance(15'000);
    // One fighter alone doesn't start the battle. It begins as soon as the second enters, without
    // any further time passing.
    EXPECT_FALSE(ada.battle->last<LdBgnRe>());
    enter(bea);
    ASSERT_TRUE(ada.battle->last<LdBgnRe>());
    EXPECT_EQ(ada.battle->last<LdBgnRe>()->len, 2);
}

TEST_F(Ladders, ABattleWithoutTheOpponentIsCancelled) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    search(ada, -1, -1);
    search(bea, -1, -1);
    enter(ada);
    // The waiting has a limit between 15 and 25 seconds. After it the one who came gets a
    // beginning with no fighters, and the battle is gone from the world.
    clock.advance(25'000);
    ASSERT_TRUE(ada.battle->last<LdBgnRe>());
    EXPECT_EQ(ada.battle->last<LdBgnRe>()->len, 0);
    EXPECT_TRUE(server->world.battles.empty());
    EXPECT_EQ(standing("bea-0").flights, 2) << "he has never been there";
}

/// No screen founds a team.
TEST_F(Ladders, AnInvitingResidentHandsHisTeamToThePlayer) {
    LadderPlayer ada = logIn("ada-0");
    Player& player = *server->world.byAccount("ada-0");
    ada.lobby->tell("EnterLadderGameZone");
    // Any number but 0 counts as being in a battle. The invitation becomes due after a minute, but
    // is held back as long as this lasts.
    player.battle = 4711; // anywhere
    clock.advance(61'000);
    EXPECT_FALSE(ada.lobby->last<InvTmtBc>()) << "it waits for her";
    player.battle = 0;
    ada.lobby->tell("EnterCompetitionGameZone");
    clock.advance(2'000);
    EXPECT_FALSE(ada.lobby->last<InvTmtBc>()) << "she wouldn't see it there";
    // Two seconds are enough now: the minute has already passed and doesn't start again with her
    // return.
    ada.lobby->tell("EnterLadderGameZone");
    clock.advance(2'000);
    const Ref<InvTmtBc> invitation = ada.lobby->last<InvTmtBc>();
    ASSERT_TRUE(invitation);
    Ref<AplInvt> yes = make<AplInvt>();
    yes->tid = invitation->tid;
    ada.lobby->tell("ApplyTeamInvite", yes);
    const Ref<ETmBRe> team = ada.lobby->last<ETmBRe>();
    EXPECT_EQ(team->st, 0);
    EXPECT_EQ(team->brs.at(0)->ih, 1);
    EXPECT_EQ(team->brs.at(0)->n, invitation->nk);
    Ladder& ladder = Ladder::of(server->world);
    // A mode chosen under the resident must not outlive him. When he leaves after at most 30
    // seconds, ada leads the team and its mode is back at -1.
    ladder.teamOf(server->world.byAccount("ada-0"))->mode = 2;
    clock.advance(30'000);
    EXPECT_EQ(ada.lobby->last<LdLmBc>()->ha->aid, "ada-0");
    EXPECT_EQ(ladder.teamOf(server->world.byAccount("ada-0"))->mode, -1) << "she chooses anew";

    // Players in a room can't be invited, because the team's screen would cover the room.
    LadderPlayer bea = logIn("bea-0");
    // Tells whether bea has ever heard an invitation, as nothing clears her line in between. That
    // suffices for one refused attempt followed by one that succeeds.
    const auto invite = [&] {
        Ref<InvTmtI> wanted = make<InvTmtI>();
        wanted->fids = {make<UserID>()};
        wanted->fids.at(0)->aid = "bea-0";
        ada.lobby->tell("InviteTeammate", wanted);
        return bool(bea.lobby->last<InvTmtBc>());
    };
    EXPECT_FALSE(invite());
    bea.lobby->tell("EnterLadderGameZone");
    EXPECT_TRUE(invite());
    yes->tid = bea.lobby->last<InvTmtBc>()->tid;
    bea.lobby->tell("ApplyTeamInvite", yes);
    search(ada, -1, -1);
    EXPECT_EQ(ada.lobby->last<BgMtRe>()->r, 3) << "she isn't ready";
    bea.lobby->tell("PlayerTeamPrepare");
    search(ada, -1, -1);
    EXPECT_EQ(ada.lobby->last<BgMtRe>()->r, 0);
    EXPECT_TRUE(bea.lobby->last<BgMtBc>());

    // Leaving the team's battle leaves the team, too.
    LadderPlayer cy = logIn("cy-0"), di = logIn("di-0");
    // A second team of two gives ada and bea opponents of their own number, so they needn't wait
    // for residents.
    ladder.join(ladder.found(server->world.byAccount("cy-0")), server->world.byAccount("di-0"));
    di.lobby->tell("PlayerTeamPrepare");
    search(cy, -1, -1);
    for (LadderPlayer* one : {&ada, &bea, &cy, &di}) enter(*one);
    bea.battle->tell("QuitLadderBattle");
    EXPECT_EQ(ada.lobby->last<LdLmBc>()->a->aid, "bea-0");
    EXPECT_EQ(ladder.teamOf(server->world.byAccount("ada-0"))->members.size(), 1u);
}

TEST_F(Ladders, TeamsThatSearchOrFightAcceptNobody) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0"), cy = logIn("cy-0");
    Ladder& ladder = Ladder::of(server->world);
    // Answers an invitation to the given team and returns the server's code: 0 for a member, 2 for
    // a team that is busy, 3 without an invitation.
    const auto join = [&](LadderPlayer& player, int32_t team) {
        const Ref<AplInvt> yes = make<AplInvt>();
        yes->tid = team;
        player.lobby->tell("ApplyTeamInvite", yes);
        return player.lobby->last<ETmBRe>()->st;
    };
    const int32_t team = ladder.found(server->world.byAccount("ada-0")).id;
    EXPECT_EQ(join(bea, team), 3) << "nobody has invited her";
    // This one invitation outlasts both refusals below and is accepted after the battle.
    ladder.invite(server->world.byAccount("bea-0"), *ladder.byId(team), "ada");
    search(ada, -1, -1);
    EXPECT_EQ(join(bea, team), 2) << "it searches";
    ladder.found(server->world.byAccount("cy-0"));
    search(cy, -1, -1);
    ASSERT_TRUE(ada.lobby->last<JoinLadderBattleInfo>());
    EXPECT_EQ(join(bea, team), 2) << "it fights";
    for (LadderPlayer* one : {&ada, &cy}) enter(*one);
    cy.battle->tell("QuitLadderBattle");
    clock.advance(100);
    EXPECT_EQ(join(bea, team), 0);
    // Accepting twice succeeds but must not add her twice, so the team still has two members.
    EXPECT_EQ(join(bea, team), 0) << "she is in it already";
    EXPECT_EQ(ladder.byId(team)->members.size(), 2u);
    const Ref<LdKick> out = make<LdKick>();
    out->a = make<UserID>();
    out->a->aid = "bea-0";
    ada.lobby->tell("KickLadderPlayer", out);
    // Being thrown out also ends the old invitation; she would need a new one to come back.
    EXPECT_EQ(join(bea, team), 3) << "she was thrown out";
}

TEST_F(Ladders, AnInvitationWaitsUntilTheResultIsClosed) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0");
    ada.lobby->tell("EnterLadderGameZone");
    fight(ada, bea);
    shoot(ada, bea);
    ASSERT_TRUE(ada.battle->last<BattleOver>());
    // More than the usual minute goes by after the battle. Her request for the recent battles is
    // what shows the server that the result has been closed.
    clock.advance(70'000);
    EXPECT_FALSE(ada.lobby->last<InvTmtBc>()) << "her client would drop it";
    ada.lobby->tell("GetLadderRctBattlesInfo");
    clock.advance(2'000);
    EXPECT_TRUE(ada.lobby->last<InvTmtBc>());
}

TEST_F(Ladders, AResidentInvitesOnceInEachLoginAndWhileTheLadderIsOpen) {
    // One minute before the ladder closes at 16 o'clock.
    server->world.setTime(Calendar::fromUtc(2026, 5, 3, 15, 59));
    LadderPlayer ada = logIn("ada-0");
    // Forgets what was heard after each look, so every check covers just the time since the one
    // before.
    const auto isInvited = [&] {
        const bool invited = bool(ada.lobby->last<InvTmtBc>());
        ada.lobby->heard.clear();
        return invited;
    };
    ada.lobby->tell("EnterLadderGameZone");
    clock.advance(30'000);
    ada.lobby->link->close();
    ada = logIn("ada-0");
    ada.lobby->tell("EnterLadderGameZone");
    // The two logins together last 70 seconds, but the second one only 40, and each login counts
    // its own minute.
    clock.advance(40'000);
    EXPECT_FALSE(isInvited()) << "the last login's time is over";
    clock.advance(60'000);
    EXPECT_FALSE(isInvited()) << "the ladder is closed";
    // At 1 o'clock the ladder opens again, and the invitation that was held back arrives. The 20
    // seconds after it show that no second one follows.
    server->world.setTime(Calendar::fromUtc(2026, 5, 4, 1));
    clock.advance(2'000);
    EXPECT_TRUE(isInvited());
    clock.advance(20'000);
    EXPECT_FALSE(isInvited());
}

TEST_F(Ladders, ATeamGoesOnWithoutItsLeaderWhoseClientWasRestarted) {
    LadderPlayer ada = logIn("ada-0"), bea = logIn("bea-0"), cy = logIn("cy-0"), di = logIn("di-0");
    Ladder& ladder = Ladder::of(server->world);
    for (const auto& [leader, mate] : {std::pair("ada-0", "bea-0"), {"cy-0", "di-0"}})
        ladder.join(ladder.found(server->world.byAccount(leader)), server->world.byAccount(mate));
    for (LadderPlayer* one : {&bea, &di}) one->lobby->tell("PlayerTeamPrepare");
    search(ada, -1, -1), search(cy, -1, -1);
    for (LadderPlayer* one : {&ada, &bea, &cy, &di}) enter(*one);
    ada.lobby->link->close();
    // With both lines closed ada's client is gone entirely, and the leadership passes to bea while
    // the battle still keeps a place for ada.
    ada.battle->link->close();

    ada = logIn("ada-0");
    const Ref<ReconnectLadderBattleResponse> yes = make<ReconnectLadderBattleResponse>();
    yes->f = true;
    ada.lobby->tell(servletOf<ReconnectLadderBattleResponse>(), yes);
    EXPECT_TRUE(ada.lobby->last<ReconnectLadderBattleResponse>()->f);
    // She may return to the battle, but not to the team, which has gone on without her.
    EXPECT_FALSE(ladder.teamOf(server->world.byAccount("ada-0")));
    ASSERT_TRUE(bea.lobby->last<LdLmBc>());
    EXPECT_EQ(bea.lobby->last<LdLmBc>()->ha->aid, "bea-0");
}

TEST_F(Ladders, TwoPlayersInvitedByAResidentMeetInHisTeam) {
    std::vector<LadderPlayer> players{logIn("ada-0"), logIn("bea-0")};
    for (LadderPlayer& one : players) {
        one.lobby->tell("EnterLadderGameZone");
        clock.advance(10'000);
    }
    // Ada has then been in the zone for 10 + 10 + 51 = 71 seconds and bea for 61, so both are past
    // the minute and have an invitation.
    clock.advance(51'000);
    for (LadderPlayer& one : players) {
        const Ref<AplInvt> yes = make<AplInvt>();
        yes->tid = one.lobby->last<InvTmtBc>()->tid;
        one.lobby->tell("ApplyTeamInvite", yes);
        EXPECT_EQ(one.lobby->last<ETmBRe>()->st, 0);
    }
    EXPECT_EQ(players[1].lobby->last<ETmBRe>()->brs.size(), 2);
    clock.advance(32'000);
    EXPECT_EQ(players[1].lobby->last<LdLmBc>()->ha->aid, "ada-0") << "he has left it to the first one";
}

TEST_F(Ladders, WeaponUpgradesNeedTheirLadderPoints) {
    LadderPlayer ada = logIn("ada-0");
    // A reference to the storehouse's own list, so changes by the server are seen here, and the
    // test can put another weapon into the slot.
    const auto& weapons = Storehouse::of(*server->world.byAccount("ada-0")).goods->wps;
    int32_t slot = 0;
    while (weapons.at(slot)->id != 4101) ++slot;
    const auto upgrade = [&] {
        Ref<GlUpW> wanted = make<GlUpW>();
        wanted->slot = slot;
        ada.lobby->tell(servletOf<GlUpW>(), wanted);
        return ada.lobby->last<GlUpWRe>()->rlt;
    };
    // The limit is tested from both sides: 999 points are refused, 1000 are enough, and the
    // upgrade turns 4101 into 4102 for 2000.
    standing("ada-0").points = 999;
    EXPECT_EQ(upgrade(), 4) << "too few points";
    standing("ada-0").points = 1000;
    const int32_t money = server->world.byAccount("ada-0")->data->yxb;
    EXPECT_EQ(upgrade(), 0);
    EXPECT_EQ(weapons.at(slot)->id, 4102);
    EXPECT_EQ(money - server->world.byAccount("ada-0")->data->yxb, 2000);
    standing("ada-0").points = 3000;
    // Putting the weapon's id in directly spares the upgrades in between. Points are plentiful
    // now, so the answers below come from other rules.
    weapons.at(slot)->id = 4106;
    EXPECT_EQ(upgrade(), 6) << "a king of that season, but out of season";
    weapons.at(slot)->id = 4206;
    EXPECT_EQ(upgrade(), 5) << "no king of that one";
    weapons.at(slot)->id = 4107;
    EXPECT_EQ(upgrade(), 3);
}

TEST_F(Ladders, IsClosedAtNight) {
    LadderPlayer ada = logIn("ada-0");
    // Both edges of the opening hours are covered: 0 and 16 o'clock are refused with 5, while 1
    // and 15 are accepted.
    for (auto [hour, code] : {std::pair(0, 5), {1, 0}, {15, 0}, {16, 5}}) {
        server->world.setTime(Calendar::fromUtc(2026, 5, 3, hour));
        search(ada, -1, -1);
        EXPECT_EQ(ada.lobby->last<BgMtRe>()->r, code) << hour;
    }
}

} // namespace
} // namespace qm::sample
