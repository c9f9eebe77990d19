/*
 * Drives a sample server over a scripted network and a stepped clock through timed competitions:
 * enrolment, the call, elimination rounds, results, refunds and prizes. A contestant enrols over a
 * lobby line, answers the call there, and takes the address of the battle from the invitation that
 * follows to open a battle line. Nothing moves unless the clock is advanced, so a test must step
 * past the call before answering and past the answering time before entering. The checks read the
 * last message of a type that a line has heard, or look straight into the server's world.
 */
#include "sample/Races.h"

#include "config/race/RaceInfoConfig.h"
#include "platform/services/Calendar.h"
#include "sample/battle/Battle.h"
#include "sample/Catalogue.h"
#include "sample/Ladder.h"
#include "sample/SampleServer.h"
#include "sample/Squads.h"
#include "tests/sample/Line.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Squad.h"
#include "znet/relay/ScriptedNet.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm::sample {
namespace {

constexpr int32_t CUP = 7; // begins at half past twelve, for two players at least; two go on

// The lobby line lasts from enrolment until a new login. The battle line is empty until enter()
// opens it, and is replaced for the next round, so what it has heard belongs to one round.
struct Contestant {
    Ref<Line> lobby, battle;
};

struct RaceDay : testing::Test {
    RaceDay() {
        loadCatalogue(std::getenv("CONTENT_DIR"));
        net->use();
        server->start();
        // Ten seconds before CUP begins, so enrolment is still open, and an advance of 12'000
        // lands at 12:30:02, just inside the call.
        server->world.setTime(Calendar::fromLocal(2026, 1, 5, 12, 29, 50));
    }
    std::string at(size_t channel) const { return "localhost:" + toText(server->channels[channel].port); }

    // Logs in and pays the fee at once. The purse has to be read between the two, from the login
    // reply, to hold the sum before payment.
    Contestant enrol(const std::string& account) {
        Contestant player{make<Line>(clock, at(0)), {}};
        const Ref<PlayerLogin> login = make<PlayerLogin>();
        login->pID = make<UserID>();
        login->pID->aid = account;
        player.lobby->tell(servletOf<PlayerLogin>(), login);
        purse = player.lobby->last<LoginRe>()->yxb;
        EXPECT_EQ(registers(player), 1);
        return player;
    }
    // Gives back the server's answer code: the tests see 1 for a registration taken, 2 for a
    // second one to the same race and 4 for a race that has begun.
    int32_t registers(Contestant& player, int32_t race = CUP) {
        const Ref<RegCmp> wanted = make<RegCmp>();
        wanted->cID = race;
        player.lobby->tell(servletOf<RegCmp>(), wanted);
        return player.lobby->last<RegCmpRe>()->r;
    }
    // Does not register again, so a test using this relies on the server keeping the registration
    // while the player is away. The new line has heard nothing from before, which makes a call
    // found on it one sent since this login.
    void logInAgain(Contestant& player, const std::string& account) {
        player.lobby->link->close();
        clock.advance(50);
        player.lobby = make<Line>(clock, at(0));
        const Ref<PlayerLogin> login = make<PlayerLogin>();
        login->pID = make<UserID>();
        login->pID->aid = account;
        player.lobby->tell(servletOf<PlayerLogin>(), login);
        player.lobby->tell("RequestInventory");
    }
    static void answer(Contestant& player, int32_t r) {
        const Ref<IfPcpCmp> yes = make<IfPcpCmp>();
        yes->cID = CUP;
        yes->r = r;
        player.lobby->tell(servletOf<IfPcpCmp>(), yes);
    }
    // Returns nothing because ASSERT_TRUE needs a void function.
    void enter(Contestant& player) {
        ASSERT_TRUE(player.lobby->last<JnCtBI>());
        const Ref<JoinLadderBattle> entry = make<JoinLadderBattle>();
        entry->a = player.lobby->last<JnCtBI>()->a;
        // Must come after the address is taken. Forgetting the used invitation is what lets a
        // later look for JnCtBI tell whether another round has called the player.
        player.lobby->heard.clear();
        player.battle = make<Line>(clock, at(2));
        player.battle->tell(servletOf<JoinLadderBattle>(), entry);
    }
    // Everybody enters before anyone reports ready, so the battle has its full field when it
    // begins.
    void fight(std::vector<Contestant*> players) {
        for (Contestant* player : players) enter(*player);
        for (Contestant* player : players) player->battle->tell(BattleBeginState::servletName);
        clock.advance(3500);
    }
    /// Begins a cup for which the players are enrolled: all accept its call, and fight the first round.
    void callAndFight(const std::vector<Contestant*>& players) {
        // From 12:29:50 this leads to 12:30:02, when answers are taken; the 46 seconds after them
        // lead to 12:30:48, when invitations are out.
        clock.advance(12'000);
        for (Contestant* player : players) answer(*player, 1);
        clock.advance(46'000);
        fight(players);
    }
    // The id comes from the battle line, so it is valid only after enter() and changes meaning
    // with the next round's line.
    static int32_t bid(const Contestant& player) { return toInt32(player.battle->link->getBroadcastID()); }
    // The shooter's own line reports the hit. One call counts as one kill for the shooter and one
    // death for the target.
    void shoot(Contestant& shooter, const Contestant& target) {
        const Ref<HitOne> hit = make<HitOne>();
        hit->id = bid(target);
        hit->hiT = "cha";
        hit->wID = "305";
        hit->dmgHp = 150; // in spite of armour
        BulletHit shot;
        shot.fID = bid(shooter);
        shot.hPR = List<Ref<HitOne>>::of({hit});
        shooter.battle->tell(BulletHit::servletName, shot.encode());
        clock.advance(500);
    }
    // Empty both while the battle goes on and when the final table has no row for this player, so
    // callers check it before reading.
    static Ref<CmpRt> resultOf(const Contestant& player) {
        const Ref<BattleOver> over = player.battle->last<BattleOver>();
        if (!over) return {};
        for (const Ref<PlayerBattleResult>& row : over->pbrs.items())
            if (row->bid == bid(player)) return row->crt;
        return {};
    }

    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    // Stands after net because members are initialised in the order they are declared, and the
    // server's options take net.
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{{}, net});
    int32_t purse = 0; // of the last one, before he has paid
};

TEST_F(RaceDay, ACompetitionOfTwoRoundsHasAWinner) {
    Contestant ada = enrol("ada-0"), bea = enrol("bea-0"), cy = enrol("cy-0");
    EXPECT_EQ(registers(cy), 2);
    clock.advance(12'000);
    for (Contestant* player : {&ada, &bea, &cy}) {
        ASSERT_TRUE(player->lobby->last<IPCmp>());
        answer(*player, 1);
    }
    clock.advance(46'000);
    fight({&ada, &bea, &cy});
    const Ref<LdBgnRe> first = ada.battle->last<LdBgnRe>();
    EXPECT_EQ(first->ri->cID, CUP);
    EXPECT_EQ(first->ri->cCmp, 0);
    EXPECT_EQ(first->brs.at(0)->pks.size(), 3) << "the competition's weapons";

    // With this shot bea leads. After ada's answer below, both have one kill and cy has none, so
    // cy is third of three and goes out.
    shoot(bea, ada);
    EXPECT_EQ(bea.battle->last<PlayerRank>()->rk, 1);
    clock.advance(4'000);
    shoot(ada, bea);
    clock.advance(150'000);
    const Ref<CompetitionEliminateBattle> out = cy.battle->last<CompetitionEliminateBattle>();
    ASSERT_TRUE(out) << "half time";
    EXPECT_EQ(out->bid, bid(cy));
    EXPECT_EQ(out->crt->cr, 3);
    EXPECT_EQ(out->crt->state(), 0);
    clock.advance(150'000);
    // Who is eliminated at half time hears of it by that message alone and gets no final table.
    EXPECT_FALSE(cy.battle->last<BattleOver>());
    ASSERT_TRUE(resultOf(ada));
    EXPECT_EQ(resultOf(ada)->state(), 1);
    EXPECT_EQ(resultOf(bea)->state(), 1);

    for (Contestant* player : {&ada, &bea}) player->battle->link->close(); // as clients do when the result shows
    // Goes second by second and stops at bea's invitation, so the final is entered soon after it
    // is called. The wait can end only on a new invitation, since enter() dropped the first.
    for (int32_t second = 0; second < 21 && !bea.lobby->last<JnCtBI>(); ++second) clock.advance(1000);
    EXPECT_FALSE(cy.lobby->last<JnCtBI>());
    fight({&ada, &bea});
    EXPECT_EQ(ada.battle->last<LdBgnRe>()->ri->cCmp, 2) << "the final";
    shoot(ada, bea);
    clock.advance(301'000);
    const Ref<CmpRt> won = resultOf(ada), lost = resultOf(bea);
    ASSERT_TRUE(won && lost);
    EXPECT_EQ(won->cr, 1);
    EXPECT_EQ(won->gm, 3);
    EXPECT_EQ(lost->vd, 20) << "as the competition's page promises";
    EXPECT_EQ(lost->gm, 2);
    ASSERT_TRUE(ada.lobby->last<InUp>());
    EXPECT_EQ(ada.lobby->last<InUp>()->d.at(0)->num, 10) << "the winner's prize";
    ada.lobby->tell(servletOf<GPCI>());
    // At least, not exactly: the total may hold points from elsewhere, such as the first round.
    EXPECT_GE(ada.lobby->last<GPCIRe>()->s, won->vd);
    clock.advance(60'000);
    EXPECT_FALSE(ada.lobby->last<JnCtBI>()) << "it is over";
}

TEST_F(RaceDay, EqualKillsAreDecidedByFewerDeaths) {
    Contestant ada = enrol("ada-0"), bea = enrol("bea-0"), cy = enrol("cy-0");
    callAndFight({&ada, &bea, &cy});
    // Leaves ada and cy level at no kills, but ada with one death against none, so ada is the one
    // of the three to go.
    shoot(bea, ada);
    clock.advance(150'000);
    ASSERT_TRUE(ada.battle->last<CompetitionEliminateBattle>());
    EXPECT_EQ(ada.battle->last<CompetitionEliminateBattle>()->bid, bid(ada)) << "though she came first";
    clock.advance(150'000);
    EXPECT_EQ(resultOf(cy)->cr, 2);
}

TEST_F(RaceDay, WhoLeavesTakesNoPlaceAnyMore) {
    Contestant ada = enrol("ada-0"), bea = enrol("bea-0"), cy = enrol("cy-0");
    callAndFight({&ada, &bea, &cy});
    // With no shots fired, cy stands behind the two who entered earlier. Once ada is gone, cy
    // moves up to second of two.
    ada.battle->tell("QuitLadderBattle");
    EXPECT_EQ(cy.battle->last<PlayerRank>()->rk, 2);
    EXPECT_EQ(cy.battle->last<PlayerRank>()->rm, 2);
}

TEST_F(RaceDay, FeesAreRefundedWhenTooFewTakePart) {
    Contestant ada = enrol("ada-0"), bea = enrol("bea-0");
    const Ref<Player> player = server->world.byAccount("bea-0");
    // The purse is that of bea, who enrolled last; the fee is 500.
    EXPECT_EQ(player->data->yxb, purse - 500);
    clock.advance(12'000);
    EXPECT_EQ(registers(bea, CUP - 1), 4) << "that one has begun";
    answer(ada, 1);
    answer(bea, 0);
    // One acceptance is below the minimum of two, so the cup is cancelled. Bea gets her 500 back
    // although she declined.
    clock.advance(46'000);
    for (const Contestant* one : {&ada, &bea}) {
        ASSERT_TRUE(one->lobby->last<CCmp>());
        EXPECT_FALSE(one->lobby->last<JnCtBI>());
    }
    EXPECT_EQ(player->data->yxb, purse);
}

TEST_F(RaceDay, PlayersWhoLogInDuringTheCallAreAskedAndLateAnswersReturnTheFee) {
    Contestant ada = enrol("ada-0"), bea = enrol("bea-0"), cy = enrol("cy-0");
    const int32_t before = purse;
    const auto balance = [&](const char* account) { return server->world.byAccount(account)->data->yxb; };
    clock.advance(12'000);
    logInAgain(ada, "ada-0");
    ASSERT_TRUE(ada.lobby->last<IPCmp>());
    // Cy stays silent on purpose. Two acceptances are enough for the round to begin without him.
    answer(ada, 1), answer(bea, 1);
    clock.advance(46'000);
    ASSERT_TRUE(ada.lobby->last<JnCtBI>());
    // A repeated yes from someone already taking part must not be treated as late, or she would
    // play for nothing.
    answer(ada, 1);
    EXPECT_EQ(balance("ada-0"), before - 500) << "she takes part";
    answer(cy, 1);
    ASSERT_TRUE(cy.lobby->last<CCmp>());
    EXPECT_EQ(balance("cy-0"), before);
}

TEST_F(RaceDay, ARoundTakesPlayersOutOfWhatTheyHaveBegunSinceTheyAccepted) {
    Contestant ada = enrol("ada-0"), bea = enrol("bea-0");
    const Ref<Player> player = server->world.byAccount("ada-0");
    clock.advance(12'000);
    answer(ada, 1), answer(bea, 1);
    logInAgain(ada, "ada-0");
    Clans& clans = Clans::of(server->world);
    // Joining the clan comes first, because the squad is looked up by the player's clan.
    clans.admit(*clans.byName("远山"), player);
    Squads& squads = Squads::of(server->world);
    squads.join(*squads.byId(clans.clanOf(*player), 4), player);
    Ladder& ladder = Ladder::of(server->world);
    ladder.found(player);
    ladder.search(player, -1, -1);
    player->hall = 1, player->channel = 2;
    const Ref<CreateRoom> settings = make<CreateRoom>();
    settings->pMN = 8;
    ada.lobby->tell(servletOf<CreateRoom>(), settings);
    // Makes sure there is a room to be taken out of; otherwise the check for 0 after the round
    // begins would prove nothing.
    ASSERT_NE(player->room, 0);
    clock.advance(46'000);
    ASSERT_TRUE(ada.lobby->last<JnCtBI>());
    EXPECT_EQ(player->room, 0);
    EXPECT_FALSE(ladder.teamOf(player));
    // False means no search was left to cancel, so the round ended it together with the team.
    EXPECT_FALSE(ladder.cancel(player));
    EXPECT_FALSE(squads.squadOf(*player));
    // Leaving the squad afterwards must not clear the battle the round has just assigned.
    const int32_t battle = player->battle;
    ada.lobby->tell(servletOf<LvSdR>()); // as her client does, which leaves all else
    EXPECT_EQ(player->battle, battle);
}

TEST_F(RaceDay, WhoAcceptsWhileHisRoomsBattleBeginsIsFreeWhenTheCompetitionIsCancelled) {
    Contestant ada = enrol("ada-0");
    const Ref<Player> player = server->world.byAccount("ada-0");
    clock.advance(12'000);
    player->hall = 1, player->channel = 2;
    const Ref<CreateRoom> settings = make<CreateRoom>();
    settings->mid = 2;
    settings->pMN = 8;
    ada.lobby->tell(servletOf<CreateRoom>(), settings);
    ada.lobby->tell(servletOf<BeginBattle>());
    // The order matters: she is bound to the room's battle first, then leaves the room, then
    // accepts. With her alone the cup is cancelled, and the room made afterwards shows that
    // nothing still holds her.
    ASSERT_NE(player->battle, 0);
    ada.lobby->tell(servletOf<PlayerLeaveRoom>()); // as her client does
    answer(ada, 1);
    clock.advance(46'000);
    ASSERT_TRUE(ada.lobby->last<CCmp>());
    ada.lobby->tell(servletOf<CreateRoom>(), settings);
    EXPECT_EQ(ada.lobby->last<CreateRoomRe>()->rlt, 99);
}

TEST_F(RaceDay, PrizesCostPoints) {
    Contestant ada = enrol("ada-0");
    // This is the server's own record, not a copy: points written here can be spent, and what is
    // spent shows here.
    const Ref<GPCIRe> own = Races::recordOf(*server->world.byAccount("ada-0"));
    const auto exchange = [&](int32_t prize) {
        const Ref<ComExg> wanted = make<ComExg>();
        wanted->id = prize;
        ada.lobby->tell(servletOf<ComExg>(), wanted);
        return ada.lobby->last<ComExgRe>()->sts;
    };
    own->s = 350;
    EXPECT_EQ(exchange(3), 2);
    EXPECT_EQ(exchange(1), 0);
    // Prize 1 costs 100, and 350 less 100 is 250. The refused prize 3 before it therefore took
    // nothing.
    EXPECT_EQ(own->s, 250);
    EXPECT_EQ(exchange(999), 1);
}

} // namespace
} // namespace qm::sample
