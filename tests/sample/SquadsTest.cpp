#include "sample/Squads.h"

#include "mvc/vo/room/RoomMode.h"
#include "sample/Catalogue.h"
#include "sample/SampleServer.h"
#include "tests/sample/Line.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Squad.h"
#include "zgamenet/logicServerData/Team.h"
#include "znet/relay/ScriptedNet.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm::sample {
namespace {

using testing::ElementsAre;

struct Mate {
    Ref<Line> lobby, battle;
    Ref<Player> player;
};

struct SquadRoad : testing::Test {
    SquadRoad() {
        loadCatalogue(std::getenv("CONTENT_DIR"));
        net->use();
        server->start();
        server->world.battleGoal = 1;
    }
    std::string at(size_t channel) const { return "localhost:" + toText(server->channels[channel].port); }

    Mate logIn(const std::string& account) {
        Mate mate{make<Line>(clock, at(0)), {}, {}};
        const auto login = make<PlayerLogin>();
        login->pID = make<UserID>();
        login->pID->aid = account;
        mate.lobby->tell(servletOf<PlayerLogin>(), login);
        mate.player = server->world.byAccount(account);
        return mate;
    }
    Mate member(const std::string& account, const std::string& clan) {
        Mate mate = logIn(account);
        Clans& clans = Clans::of(server->world);
        clans.admit(*clans.byName(clan), mate.player);
        return mate;
    }
    static int32_t join(Mate& mate, int32_t squad) {
        const auto wanted = make<JSd>();
        wanted->sid = squad;
        mate.lobby->tell(servletOf<JSd>(), wanted);
        return mate.lobby->last<JsdR>()->st;
    }
    static int32_t search(Mate& mate) {
        mate.lobby->tell(servletOf<BgSdMtR>());
        return mate.lobby->last<BgSdMtR>()->r;
    }
    static int32_t prepare(Mate& mate) {
        mate.lobby->tell(servletOf<SdPrpRe>());
        return mate.lobby->last<SdPrpRe>()->pp;
    }
    static int32_t kick(Mate& by, const std::string& account) {
        const auto wanted = make<BTKick>();
        wanted->ac = make<UserID>();
        wanted->ac->aid = account;
        by.lobby->tell(servletOf<BTKick>(), wanted);
        return by.lobby->last<BTKickR>()->st;
    }
    void inviteResidents(Mate& captain, int32_t count) const {
        const auto wanted = make<InvBTmtI>();
        for (const Ref<ClanMember>& one : Clans::of(server->world).clanOf(*captain.player)->members) {
            if (wanted->mids.size() == count || !one->player->residentId ||
                !Squads::of(server->world).canBeInvited(*one->player))
                continue;
            wanted->mids.push(make<UserID>());
            wanted->mids.at(wanted->mids.size() - 1)->aid = one->player->account;
        }
        captain.lobby->tell(servletOf<InvBTmtI>(), wanted);
    }
    /// To the battle that has called him.
    void enter(Mate& mate) {
        const auto entry = make<JoinLadderBattle>();
        entry->a = mate.lobby->last<JnBTBI>()->a;
        mate.battle = make<Line>(clock, at(2));
        mate.battle->tell(servletOf<JoinLadderBattle>(), entry);
    }
    void begin(std::vector<Mate*> mates) {
        for (Mate* mate : mates) enter(*mate);
        for (Mate* mate : mates) mate->battle->tell(BattleBeginState::servletName);
        clock.advance(3500);
    }
    void shoot(Mate& shooter, const Mate& target) { shoot(shooter, toInt32(target.battle->link->getBroadcastID())); }
    void shoot(Mate& shooter, int32_t target) {
        const auto hit = make<HitOne>();
        hit->id = target;
        hit->hiT = "cha";
        hit->wID = "305";
        hit->dmgHp = 100;
        BulletHit shot;
        shot.fID = toInt32(shooter.battle->link->getBroadcastID());
        shot.hPR = List<Ref<HitOne>>::of({hit});
        shooter.battle->tell(BulletHit::servletName, shot.encode());
        clock.advance(500);
    }

    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{{}, net});
};

TEST_F(SquadRoad, SquadsOfTwoClansMeetAndWinsInARowAreCounted) {
    Mate ada = member("ada-0", "长风"), cy = member("cy-0", "长风"), bea = member("bea-0", "破晓");
    EXPECT_EQ(join(ada, 2), 0);
    EXPECT_EQ(join(cy, 2), 0);
    EXPECT_EQ(ada.lobby->last<SdMBcIf>()->n, "cy");
    EXPECT_FALSE(cy.lobby->last<SdMBcIf>()) << "he knows that he has come";
    const Ref<JsdR> squad = cy.lobby->last<JsdR>();
    EXPECT_TRUE(squad->ms.at(0)->iC);
    EXPECT_FALSE(squad->ms.at(1)->iC);

    EXPECT_EQ(search(ada), 1) << "cy isn't ready";
    EXPECT_EQ(prepare(cy), 1);
    EXPECT_EQ(ada.lobby->last<SdPrpBc>()->pp, 1);
    EXPECT_EQ(search(ada), 0);
    EXPECT_TRUE(cy.lobby->last<BgSdMtB>());
    EXPECT_EQ(join(bea, 19), 0);
    EXPECT_EQ(search(bea), 0);
    EXPECT_FALSE(bea.lobby->last<JnBTBI>()) << "six don't meet three";
    EXPECT_EQ(join(bea, 2), 0);
    EXPECT_EQ(search(bea), 0);
    ASSERT_TRUE(cy.lobby->last<JnBTBI>());
    EXPECT_EQ(bea.lobby->last<JnBTBI>()->s1TN, "长风");
    EXPECT_EQ(bea.lobby->last<JnBTBI>()->s2TN, "破晓");

    begin({&ada, &cy, &bea});
    const auto ofClan = [&](const std::string& clan) {
        return std::ranges::count_if(ada.battle->last<LdBgnRe>()->brs.items(),
                                     [&](auto& one) { return one->tn == clan; });
    };
    EXPECT_EQ(ofClan("破晓"), 3) << "two residents waited in bea's squad";
    EXPECT_EQ(ofClan("长风"), 3) << "a clan mate stands in for the third one";
    ada.lobby->tell(servletOf<LvSdR>());
    EXPECT_EQ(ada.lobby->last<LvSdR>()->st, 1) << "she is in a battle";
    const Clan& winners = *Clans::of(server->world).byName("长风");
    const int32_t wins = winners.records[0].wins;
    shoot(cy, bea);
    ASSERT_TRUE(bea.battle->last<BattleOver>());
    EXPECT_EQ(bea.battle->last<BattleOver>()->wwin, "1");
    EXPECT_EQ(winners.records[0].wins, wins + 1);
    EXPECT_EQ(winners.battles.at(0)->vname, "破晓");
    const Squads& squads = Squads::of(server->world);
    EXPECT_EQ(squads.squadOf(*ada.player)->run, 1);
    EXPECT_EQ(squads.squadOf(*bea.player)->run, 0);
    EXPECT_EQ(search(ada), 1) << "nobody is ready any more";
    EXPECT_EQ(kick(ada, "cy-0"), 0);
    EXPECT_EQ(squads.squadOf(*ada.player)->run, 1) << "who is put out doesn't end it";
    join(cy, 2);
    EXPECT_EQ(squads.squadOf(*ada.player)->run, 0);
}

/// Clan mates without a client fight beside her.
TEST_F(SquadRoad, WithoutOpponentsASquadFightsResidentsOfAnotherClan) {
    struct Row {
        int32_t squad, places, mode;
    };
    for (const Row& row : {Row{2, 3, RoomMode::TEAM}, {20, 6, RoomMode::BOMB}}) {
        Mate ada = member("ada-" + toText(row.squad), "铁壁");
        join(ada, row.squad);
        inviteResidents(ada, row.places - 1);
        clock.advance(5'000);
        Squads& squads = Squads::of(server->world);
        const Ref<Squad> squad = squads.squadOf(*ada.player);
        ASSERT_EQ(std::ssize(squad->members), row.places);
        ASSERT_EQ(search(ada), 0);
        clock.advance(14'000);
        EXPECT_FALSE(ada.lobby->last<JnBTBI>());
        clock.advance(2'000);
        ASSERT_TRUE(ada.lobby->last<JnBTBI>());
        const std::string others = ada.lobby->last<JnBTBI>()->s2TN;
        EXPECT_NE(others, "铁壁");
        enter(ada);
        const Ref<LdBgnRe> start = ada.battle->last<LdBgnRe>();
        EXPECT_EQ(start->ri->mId, row.mode);
        const auto ofClan = [&](const std::string& clan) {
            return std::ranges::count_if(start->brs.items(), [&](auto& one) { return one->tn == clan; });
        };
        EXPECT_EQ(ofClan("铁壁"), row.places);
        EXPECT_EQ(ofClan(others), row.places);

        // Leaving a battle loses it. Back in the squad, all residents are ready again.
        const Clan& clan = *squad->clan;
        const int32_t active = clan.memberOf(squad->members.back().player->account)->today;
        ada.battle->tell(BattleBeginState::servletName);
        clock.advance(1'000);
        ada.battle->tell("QuitLadderBattle");
        clock.advance(3'000);
        EXPECT_EQ(clan.battles.at(0)->vname, others);
        EXPECT_EQ(clan.battles.at(0)->rt, 0);
        EXPECT_GT(clan.memberOf(squad->members.back().player->account)->today, active);
        EXPECT_EQ(std::ssize(squad->members), row.places);
        EXPECT_EQ(search(ada), 0);
        squads.stopSearch(*squad);
    }
}

TEST_F(SquadRoad, SquadsOfOneClanNeverMeetAndSearchesTimeOut) {
    server->world.opponents = false;
    Mate ada = member("ada-0", "长风"), bea = member("bea-0", "长风"), cy = member("cy-0", "长风");
    join(ada, 1), join(bea, 2), join(cy, 2);
    prepare(cy);
    search(ada), search(bea);
    EXPECT_FALSE(ada.lobby->last<JnBTBI>());
    cy.lobby->link->close();
    clock.advance(100);
    ASSERT_TRUE(bea.lobby->last<ClSdMtBc>()) << "cy's link broke";
    EXPECT_FALSE(bea.lobby->last<ClSdMtBc>()->a);
    EXPECT_EQ(bea.lobby->last<LvSdBc>()->a->aid, "cy-0");
    EXPECT_FALSE(ada.lobby->last<ClSdMtBc>());
    clock.advance(30'000);
    ASSERT_TRUE(ada.lobby->last<ClSdMtBc>());
    EXPECT_TRUE(ada.lobby->last<ClSdMtBc>()->a) << "nobody else searched";
    ada.lobby->tell(servletOf<ClSdMtR>());
    EXPECT_EQ(ada.lobby->last<ClSdMtR>()->r, 1);
}

TEST_F(SquadRoad, OnlyCaptainsKickAndTheNextMemberSucceedsThem) {
    Mate ada = member("ada-0", "长风"), bea = member("bea-0", "长风"), cy = member("cy-0", "长风"),
         di = member("di-0", "长风");
    join(ada, 1), join(bea, 1), join(cy, 1);
    EXPECT_EQ(join(di, 1), 1) << "it is full";
    EXPECT_EQ(join(di, 7), 3) << "there is none";
    EXPECT_EQ(kick(bea, "cy-0"), 2);
    ada.lobby->tell(servletOf<LvSdR>());
    EXPECT_EQ(cy.lobby->last<LvSdBc>()->ca->aid, "bea-0");
    EXPECT_EQ(kick(bea, "cy-0"), 0);
    EXPECT_EQ(cy.lobby->last<BTKickB>()->a->aid, "cy-0");
    EXPECT_EQ(kick(bea, "cy-0"), 1) << "he is gone";

    Clans& clans = Clans::of(server->world);
    bea.lobby->heard.clear();
    clans.remove(*clans.byName("长风"), *bea.player);
    EXPECT_FALSE(Squads::of(server->world).squadOf(*bea.player)) << "squads are of one clan";
    clock.advance(50);
    ASSERT_EQ(bea.lobby->heard.size(), 2u);
    EXPECT_TRUE(bea.lobby->heard[0].is<BTKickB>()) << "she leaves its room before she asks for her clan";
    EXPECT_TRUE(bea.lobby->heard[1].is<NtfyR>());
}

TEST_F(SquadRoad, ResidentClanMatesAcceptInvitations) {
    Mate ada = member("ada-0", "远山"), bea = member("bea-0", "远山");
    join(ada, 4);
    const auto online = [&] {
        ada.lobby->tell(servletOf<InvBTmtRe>());
        std::vector<std::string> accounts;
        for (const Ref<BTmt>& one : ada.lobby->last<InvBTmtRe>()->ms.items()) accounts.push_back(one->a->aid);
        return accounts;
    };
    const std::vector<std::string> before = online();
    ASSERT_FALSE(before.empty());
    EXPECT_EQ(std::ranges::count(before, "bea-0"), 0) << "she would not hear it";
    bea.lobby->tell(servletOf<EtBgtR>());
    EXPECT_EQ(std::ranges::count(online(), "bea-0"), 1);

    const auto wanted = make<InvBTmtI>();
    for (const std::string& account : {before.front(), std::string("bea-0")}) {
        wanted->mids.push(make<UserID>());
        wanted->mids.at(wanted->mids.size() - 1)->aid = account;
    }
    ada.lobby->tell(servletOf<InvBTmtI>(), wanted);
    EXPECT_EQ(bea.lobby->last<InvBTmtBc>()->sid, 4);
    clock.advance(5000);
    ASSERT_TRUE(ada.lobby->last<SdMBcIf>());
    EXPECT_EQ(ada.lobby->last<SdMBcIf>()->aid->aid, before.front());
    EXPECT_EQ(ada.lobby->last<SdPrpBc>()->pp, 1);

    // He is ready again after a battle.
    Mate cy = member("cy-0", "长风");
    join(cy, 1);
    search(cy), search(ada);
    begin({&cy, &ada});
    shoot(ada, cy);
    EXPECT_EQ(search(ada), 1);
    clock.advance(2'000);
    EXPECT_EQ(search(ada), 0);
}

TEST_F(SquadRoad, WhenTheCaptainLeavesAPlayerSucceedsHim) {
    Mate ada = member("ada-0", "远山"), bea = member("bea-0", "远山");
    join(ada, 4);
    inviteResidents(ada, 1);
    clock.advance(5000);
    join(bea, 4);
    ASSERT_EQ(bea.lobby->last<JsdR>()->ms.size(), 3);
    ada.lobby->tell(servletOf<LvSdR>());
    EXPECT_EQ(bea.lobby->last<LvSdBc>()->ca->aid, "bea-0") << "residents begin no matches";
    EXPECT_EQ(search(bea), 0);
}

TEST_F(SquadRoad, AResidentWhoWasDismissedFollowsNoInvitation) {
    Mate ada = member("ada-0", "远山");
    join(ada, 4);
    inviteResidents(ada, 2);
    Clans& clans = Clans::of(server->world);
    const Ref<Clan> clan = clans.clanOf(*ada.player);
    for (const Ref<ClanMember>& one : std::vector(clan->members))
        if (one->player != ada.player) clans.remove(*clan, *one->player);
    clock.advance(5000);
    EXPECT_EQ(Squads::of(server->world).squadOf(*ada.player)->members.size(), 1u);
}

TEST_F(SquadRoad, ADisconnectedPlayerReturnsToBattleAndSquad) {
    Mate ada = member("ada-0", "长风"), bea = member("bea-0", "破晓");
    join(ada, 1), join(bea, 1);
    search(ada), search(bea);
    begin({&ada, &bea});
    ada.battle->link->close();
    ada.lobby->link->close();
    clock.advance(20'000);
    ada = logIn("ada-0");
    ada.lobby->tell("RequestInventory");
    ASSERT_TRUE(ada.lobby->last<JnBTBI>());
    EXPECT_EQ(ada.lobby->last<JnBTBI>()->d, 1);
    const auto yes = make<ReconnectLadderBattleResponse>();
    yes->f = true;
    ada.lobby->tell(servletOf<ReconnectLadderBattleResponse>(), yes);
    EXPECT_EQ(ada.lobby->last<JsdR>()->sid, 1);
    EXPECT_TRUE(ada.lobby->last<ReconnectLadderBattleResponse>()->f);
    enter(ada);
    EXPECT_EQ(ada.battle->last<LdBgnRe>()->len, 2);

    // A player who leaves the battle is back in his squad, and the other side has won.
    bea.battle->tell("QuitLadderBattle");
    clock.advance(100);
    EXPECT_FALSE(Squads::of(server->world).squadOf(*bea.player)->fights());
    EXPECT_TRUE(ada.battle->last<BattleOver>());
}

TEST_F(SquadRoad, WhoLeavesABattleEarlyAndGetsReadyStaysReadyAfterItsEnd) {
    Mate ada = member("ada-0", "长风"), cy = member("cy-0", "长风"), bea = member("bea-0", "破晓");
    join(ada, 1), join(cy, 1), join(bea, 1);
    prepare(cy);
    search(ada), search(bea);
    begin({&ada, &cy, &bea});
    cy.battle->tell("QuitLadderBattle");
    EXPECT_EQ(prepare(cy), 1);
    shoot(ada, bea);
    ASSERT_TRUE(ada.battle->last<BattleOver>());
    EXPECT_EQ(search(ada), 0);
}

TEST_F(SquadRoad, ABattleWithoutOpponentsIsCancelled) {
    Mate ada = member("ada-0", "长风"), bea = member("bea-0", "破晓");
    join(ada, 1), join(bea, 1);
    search(ada), search(bea);
    clock.advance(25'000);
    enter(ada);
    ASSERT_TRUE(ada.battle->last<LdBgnRe>());
    EXPECT_EQ(ada.battle->last<LdBgnRe>()->len, 0);
    EXPECT_EQ(Squads::of(server->world).squadOf(*ada.player)->run, 0) << "nothing is won by a battle that never was";
}

} // namespace
} // namespace qm::sample
