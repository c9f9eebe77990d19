// The players of a battle, and the server's messages about them.
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The keys of the tips since the last `forget`.
std::vector<std::string> tips(SampleBattle& battle) {
    std::vector<std::string> keys;
    for (const auto& tip : battle.told<VanishTextTipShowData>()) keys.push_back(tip->key);
    return keys;
}

} // namespace

/// Lives may be counted by them.
TEST(Players, EachSpawnIsReportedToTheModeOnce) {
    // Stands in for the battle's mode and notes the bid of each birth. The base handler is not
    // called, so a birth does nothing else here.
    struct Counting : QMBattleMode {
        std::vector<int32_t> reborns;
        void handleReborn(const Ref<PlayerReborn>& reb) override { reborns.push_back(reb->bid); }
    };
    SampleBattle battle;
    battle.join(2);
    battle.playOnServer();
    const auto mode = make<Counting>();
    // Set before the births, or they would go to the mode that the battle came with.
    SampleBattle::battle().modeController->mode = mode;
    battle.bear(SampleBattle::LOCAL, {});
    battle.bear(2, {});
    EXPECT_THAT(mode->reborns, ElementsAre(SampleBattle::LOCAL, 2));
}

TEST(Players, JoinReportTheirStatusAndLeave) {
    SampleBattle battle;
    // Bid 1 is the local player, so this one gets bid 2 and the next one bid 3.
    battle.join(1)->status = PlayerBattleVO::PREPARED; // is not in the battle
    battle.join(2);
    battle.playOnServer();
    QMBattlePlayerController& players = SampleBattle::controller();
    EXPECT_FALSE(players.isNetPlayerByBid(2));
    ASSERT_TRUE(players.isNetPlayerByBid(3));
    EXPECT_EQ(players.getP2pIDFromBroadcastID(3), "peer3");
    EXPECT_EQ(players.getPlayerByBid(1), players.localPlayer);

    // 20 steps bring ten reports, one every second step. The fifth and the tenth hold two players,
    // the others one.
    battle.forget();
    battle.step(20);
    std::vector<int> sizes;
    for (const auto& array : battle.told<PlayerStatusArrayData>()) sizes.push_back(array->players.size());
    EXPECT_THAT(sizes, ElementsAre(1, 1, 1, 1, 2, 1, 1, 1, 1, 2));

    players.addPlayer(2);
    EXPECT_TRUE(players.isNetPlayerByBid(2));
    // Creating a player whose bid is already known must give back this same object, not a second
    // one.
    const Ref<QMBattleNetPlayer> known = players.getNetPlayerByBid(2);
    EXPECT_EQ(players.createOtherPlayer(battle.players.getValue("2")), known);

    auto out = make<CompetitionEliminateBattle>();
    out->bid = 2;
    players.handleCompetitionEliminateBattle(out);
    // Elimination takes effect after a delay: at 2.9 s he is still there, at 3.1 s he is gone.
    // Advancing the clock is enough for it.
    battle.clock.advance(2900);
    EXPECT_TRUE(players.isNetPlayerByBid(2));
    battle.clock.advance(200);
    EXPECT_FALSE(players.isNetPlayerByBid(2));
    EXPECT_EQ(battle.told<RemoveOtherPlayerData>().size(), 1u);

    players.dispose();
    EXPECT_TRUE(players.netPlayers.empty());
    EXPECT_EQ(battle.told<SessionQuitData>().size(), 1u);
}

TEST(Players, ABirthOnTheOtherSideChangesSides) {
    SampleBattle battle;
    battle.join(1);
    battle.playOnServer();
    battle.bear(2, {-1500, -650, 0});
    EXPECT_EQ(SampleBattle::player(2)->character()->hp, 100);
    auto message = make<PlayerReborn>();
    // sd 2 differs from team 1, which he joined, and the birth message alone moves him over.
    message->bid = 2, message->hp = 100, message->sd = 2, message->wp = 305;
    SampleBattle::controller().handlePlayerReborn(message);
    EXPECT_EQ(SampleBattle::player(2)->team(), 2);

    SampleBattle::battle().needChangeSide = true; // waits for the local player's next life
    // The birth of another player leaves the flag waiting; the local player's birth sends a single
    // SwapSideData and clears it.
    battle.bear(2, {});
    EXPECT_TRUE(battle.told<SwapSideData>().empty());
    battle.bear(1, {-1500, -650, 0});
    EXPECT_EQ(battle.told<SwapSideData>().size(), 1u);
    EXPECT_FALSE(SampleBattle::battle().needChangeSide);
}

// Each row is one message from the server. Rates, clip and told messages are set back before it,
// so that the checks of one row do not depend on the row before.
TEST(Players, BoostsApplyToThePlayersNamedByTheServer) {
    using A = AttributeSync;
    SampleBattle battle;
    battle.join(1);
    battle.playOnServer();
    battle.bear(1, {-1500, -650, 0});
    battle.bear(2, {-1400, -650, 0});
    auto rate = [](int32_t bid) { return SampleBattle::player(bid)->character()->pveAbility->getFiringRate(); };

    // `whom` goes into both flag fields of the message, so one table serves ammunition and shot
    // speed; rows of other kinds pass 0.
    struct Case {
        int32_t bid, kind, whom;
        std::string tip;
        double own, other; // firing rates afterwards
        bool ammo;         // the local player's weapon is full again
    };
    // The raised rate follows from stSpdV: 150 / 100 = 1.5. SHOT_SPEED with ALL raises both rates
    // when it names player 1, but neither when it names player 2. AMMO with ALL fills the local
    // weapon even if player 2 is named. ATTACK gives a tip for the local player, DOUBLE_GOLD for
    // player 2 as well, but not for 3, who is not in the battle.
    for (const Case& one : {Case{1, A::SHOT_SPEED, A::SELF, "shengcun_shootboot", 1.5, 1, false},
                            {1, A::SHOT_SPEED, A::ALL, "shengcun_allshootboot", 1.5, 1.5, false},
                            {2, A::SHOT_SPEED, A::ALL, "", 1, 1, false},
                            {1, A::AMMO, A::SELF, "shengcun_ammoreset", 1, 1, true},
                            {2, A::AMMO, A::SELF, "", 1, 1, false},
                            {2, A::AMMO, A::ALL, "shengcun_allammoreset", 1, 1, true},
                            {1, A::ATTACK, 0, "shengcun_attup", 1, 1, false},
                            {2, A::ATTACK, 0, "", 1, 1, false},
                            {2, A::DOUBLE_GOLD, 0, "shengcun_doublemoney", 1, 1, false},
                            {3, A::DOUBLE_GOLD, 0, "", 1, 1, false}}) {
        SCOPED_TRACE(toText(one.bid) + " " + toText(one.kind) + " " + toText(one.whom));
        // 100 stands for the plain rate of 1; without this call a 1.5 from an earlier row would
        // last.
        for (int32_t bid : {1, 2}) SampleBattle::player(bid)->character()->pveAbility->upgradeFiringRate(100, 0);
        const Ref<QMBattleWeapon> weapon = SampleBattle::player(1)->character()->currentWeapon;
        // One bullet is left, so a refill shows as more than 1.
        weapon->clipBulletsNumber = 1;
        battle.forget();

        auto message = make<AttributeSync>();
        message->bid = one.bid;
        message->attrF = one.kind;
        message->ammoF = message->stF = one.whom;
        message->stSpdV = message->akV = 150;
        message->stLv = 3;
        SampleBattle::controller().handlePveAttrSync(message);
        if (one.tip.empty()) EXPECT_THAT(tips(battle), IsEmpty());
        else EXPECT_THAT(tips(battle), ElementsAre(one.tip));
        EXPECT_EQ(rate(1), one.own);
        EXPECT_EQ(rate(2), one.other);
        EXPECT_EQ(weapon->clipBulletsNumber > 1, one.ammo);
    }
    // Rate and level are kept apart: after the last row the rate is back at 1, yet the level is
    // still the 3 from stLv.
    EXPECT_EQ(SampleBattle::player(2)->character()->pveAbility->firingRateLevel, 3);
}

TEST(Players, ScoresAndMoneyReachTheRanking) {
    SampleBattle battle;
    battle.join(1);
    battle.playOnServer();
    auto score = [](int32_t bid, int32_t score, int32_t gold) {
        auto one = make<PveScore>();
        one->bId = bid, one->score = score, one->gold = gold;
        return one;
    };
    auto over = make<PveRoundOver>();
    // Player 9 is not in this battle, so his entry must not reach the ranking. The scores come in
    // as 70, 90 and go out in falling order; the gold of player 1 becomes the money told.
    over->pb = {score(1, 70, 40000), score(2, 90, 5), score(9, 1, 1)};
    battle.forget();
    SampleBattle::controller().handlePveRoundOver(over);
    EXPECT_EQ(battle.told<UpdateMoneyData>().at(0)->money, 40000);
    const auto ranks = battle.told<PveRankArrayData>().at(0)->ranks;
    ASSERT_EQ(ranks.size(), 2);
    EXPECT_EQ(ranks.at(0)->bid, 2);
    EXPECT_EQ(ranks.at(0)->score, 90);
    EXPECT_EQ(ranks.at(1)->bid, 1);
}
