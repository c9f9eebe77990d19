// The rules of the battles between teams and of everybody for himself, and how a battle ends.
#include "battle/logic/controller/QMBattlePersonalBoxController.h"
#include "battle/logic/mode/QMBattleAdversarialMode.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "mvc/vo/BattleResultVo.h"
#include "platform/services/Random.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/BattleObjects.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The numbers are the teams' whole scores, not what one death adds.
Ref<PlayerDie> totals(int32_t team1, int32_t team2) {
    auto message = make<PlayerDie>();
    message->s1 = team1, message->s2 = team2;
    return message;
}
// The cast to a reference throws if the battle runs another mode, so this is for battles of teams
// only.
QMBattleAdversarialMode& teams() { return dynamic_cast<QMBattleAdversarialMode&>(SampleBattle::mode()); }

// Overwrites the counts, so a case does not depend on the kills of the one before.
void setRecord(int32_t bid, int32_t kills, int32_t deaths) {
    SampleBattle::player(bid)->playerRecount()->totalKillCnt = kills;
    SampleBattle::player(bid)->playerRecount()->totalDeadCnt = deaths;
}

} // namespace

TEST(TeamBattle, CountsToItsGoalAndTellsTheLastTen) {
    SampleBattle battle;
    battle.playOnServer();
    // Reads and clears, so each call returns the tips since the last one.
    auto tips = [&] {
        std::vector<std::string> keys;
        for (const auto& tip : battle.told<AddBattleEndTipData>()) keys.push_back(tip->tip);
        battle.forget();
        return keys;
    };
    // The goal is 50, so the last ten begin at 40. Each side's tip comes once, when that side gets
    // there: at 40 to 40 only the enemy's is new. The 55 that follows is cut to 50 and brings no
    // further tip.
    teams().handlePlayerDie(totals(40, 39));
    EXPECT_THAT(tips(), ElementsAre("ui.battle.Last10pSelf"));
    teams().handlePlayerDie(totals(40, 40));
    EXPECT_THAT(tips(), ElementsAre("ui.battle.Last10pEnemy"));
    teams().handlePlayerDie(totals(55, 40));
    EXPECT_THAT(tips(), IsEmpty());
    EXPECT_EQ(teams().team1KillCnt(), 50);
}

TEST(TeamBattle, TheAceLeadsInKillsThenInDeaths) {
    SampleBattle battle;
    for (int32_t team : {1, 2, 2}) battle.join(team);
    battle.playOnServer();
    // Entry i goes to battle id i + 1. The death of "nobody" by "nobody" makes the mode judge
    // again without giving a kill to one of the four. The ace is kept between calls, which the tie
    // below relies on: 4 equals 3 in kills and deaths, and 3 stays.
    auto judge = [&](std::vector<std::pair<int32_t, int32_t>> records) {
        for (size_t i = 0; i < records.size(); ++i)
            setRecord(static_cast<int32_t>(i) + 1, records[i].first, records[i].second);
        SampleBattle::mode().handleNetDeath("nobody", "nobody", "305", "", 1);
        return teams().acePlayerBId();
    };
    // Without a kill there is no ace, even for those who have not died.
    EXPECT_EQ(judge({{0, 0}, {0, 0}, {0, 1}, {0, 0}}), "");
    EXPECT_EQ(judge({{2, 0}, {3, 1}, {0, 0}, {0, 0}}), "2");
    // Both have 3 kills, so the deaths decide: none for 3 against one for 2.
    EXPECT_EQ(judge({{2, 0}, {3, 1}, {3, 0}, {0, 0}}), "3");
    EXPECT_EQ(judge({{2, 0}, {3, 1}, {3, 0}, {3, 0}}), "3") << "a tie changes nothing";
    // With 10, 9, 8 and 3 kills the first leads, and 2 alone is in the gray list.
    EXPECT_EQ(judge({{10, 0}, {9, 1}, {8, 0}, {3, 0}}), "1");
    EXPECT_THAT(teams().aceGrayPlayerBIds().items(), ElementsAre("2"));
    EXPECT_TRUE(battle.told<ShowAceData>().back()->ace);
}

TEST(TeamBattle, PartnersAreOnOneSideAndNotOneself) {
    SampleBattle battle;
    for (int32_t team : {1, 2}) battle.join(team);
    battle.playOnServer();
    const QMBattleMode& mode = SampleBattle::mode();
    const auto player = &SampleBattle::player;
    EXPECT_TRUE(mode.isPartnership(player(1), player(2)));
    EXPECT_FALSE(mode.isPartnership(player(1), player(3)));
    EXPECT_FALSE(mode.isPartnership(player(1), player(1)));
    // A missing second player counts as a partner, so a true result does not prove that there is
    // one to work with.
    EXPECT_TRUE(mode.isPartnership(player(1), nullptr));
}

TEST(TeamBattle, PlayersStayBelowThePyramidMapsCeiling) {
    SampleBattle battle;
    battle.playOnServer();
    battle.bear(1, {-1500, -650, 0});
    const Ref<MapConfig> map = make<MapConfig>("pyramid");
    battle.room->mode->map = map;
    const Ref<Node3D> model = SampleBattle::player(1)->character()->model;
    SampleBattle::mode().update(1);
    // The ceiling lies at 600: 600.5 is brought down to it, while 600 itself and 100 stay as they
    // are. The height is corrected in the mode's update, so it has to run after each change.
    for (auto [z, kept] : {std::pair{600.0, 600.0}, {600.5, 600.0}, {100.0, 100.0}}) {
        model->z = z;
        SampleBattle::mode().update(1);
        EXPECT_EQ(model->z, kept);
    }
}

// Each kind gets a battle of its own, and the weapon is read after bear and one update of the
// mode. shuangrenzhan_dao starts with 305 like duikang, unlike shuangrenzhan_shouqiang, which
// starts with 1.
TEST(TeamBattle, ModesWithWeaponLimitsStartWithTheRightWeapon) {
    for (const auto& [kind, weapon] : {std::pair{"duikang", 305},
                                       {"juzhan", 901},
                                       {"shouqiangzhan", 1},
                                       {"shuangrenzhan_shouqiang", 1},
                                       {"leizhan", 901},
                                       {"daozhan", 901},
                                       {"shuangrenzhan_dao", 305}}) {
        SampleBattle battle(kind);
        battle.playOnServer();
        battle.bear(1, {-1500, -650, 0});
        SampleBattle::mode().update(1);
        const QMBattleCharacter& character = *SampleBattle::player(1)->character();
        EXPECT_EQ(character.currentWeapon->vo()->id, weapon) << kind;
    }
}

TEST(FreeForAll, StreaksAreShownAndThreeDeathsRevealEnemies) {
    SampleBattle battle("gerenjingji");
    battle.join(2);
    battle.playOnServer();
    for (int32_t bid : {1, 2}) battle.bear(bid, {-1500, -650, 0});
    QMBattleMode& mode = SampleBattle::mode();
    EXPECT_FALSE(mode.isPartnership(SampleBattle::player(1), SampleBattle::player(2)));

    battle.forget();
    // Two deaths are not enough to reveal the enemies; the third is. Each of the three drops a
    // blood pack and adds one to the other side's score, hence kill2 of 3.
    for (int i = 0; i < 2; ++i) mode.handleLocalDeath("peer2", "305", "", 1);
    EXPECT_THAT(battle.told<ShowEnemyData>(), IsEmpty());
    mode.handleLocalDeath("peer2", "305", "", 4);
    ASSERT_EQ(battle.told<ShowEnemyData>().size(), 1u);
    EXPECT_TRUE(battle.told<ShowEnemyData>()[0]->isShow);
    EXPECT_EQ(battle.told<DiscardBloodData>().size(), 3u);
    EXPECT_EQ(battle.told<UpdateScoreBoardData>().back()->kill2, 3);

    // A death between peer2 and peer1 that comes in as a net death takes the reveal back.
    mode.handleNetDeath("peer2", "peer1", "305", "", 4);
    EXPECT_FALSE(battle.told<ShowEnemyData>().back()->isShow);
    EXPECT_EQ(battle.told<FullScreenKillData>().at(0)->liansha, 4);
}

TEST(FreeForAll, BloodPacksHealWhoTakesThem) {
    SampleBattle battle("gerenjingji");
    battle.playOnServer();
    battle.bear(1, {-1500, -650, 0}, 40);
    QMBattlePersonalBoxController& boxes = *SampleBattle::battle().personalBoxController;
    // The pack lies exactly where the player stands, so the next update asks for it. The asking is
    // one message; the health comes with the reply.
    auto drop = make<DiscardBloodRe>();
    drop->id = 7;
    drop->x = -1500, drop->y = -650, drop->z = 0;
    boxes.handleDiscardBloodReply(drop);
    battle.forget();
    boxes.update(1);
    EXPECT_EQ(battle.told<PickUpBloodData>().size(), 1u);

    // The reply carries the new health, not an amount to add: 40 becomes 90, not 130. It also
    // removes pack 7, so the same update at the same place asks for nothing afterwards.
    auto taken = make<PickUpBloodRe>();
    taken->bId = 1, taken->id = 7, taken->hp = 90;
    boxes.handlePickupBloodReply(taken);
    EXPECT_EQ(SampleBattle::player(1)->character()->hp, 90);
    battle.forget();
    boxes.update(1);
    EXPECT_THAT(battle.told<PickUpBloodData>(), IsEmpty());
}

// What `wwin` means depends on the mode. In duikang it is the winning team, and empty is a tie. In
// the gerenjingji modes it is no battle id: with "2", player 1 wins although 2 has more kills, 10
// to 8. The same "2" is a win in shenghua and a loss in evilVariability.
TEST(ModeController, LocalPlayersResultPerModeAndWinner) {
    struct Case {
        const char* mode;
        const char* winner;
        std::vector<std::pair<int32_t, int32_t>> players; // battle id and kills; team 1 is the local player's
        int32_t flag;
    };
    using R = BattleResultVo;
    for (const Case& one : {Case{"duikang", "1", {{2, 0}, {1, 0}}, R::WIN},
                            {"duikang", "2", {{1, 0}, {2, 0}}, R::LOSE},
                            {"duikang", "", {{1, 0}, {2, 0}}, R::TIE},
                            {"duikang", "1", {{2, 0}}, R::WIN}, // not listed
                            {"gerenjingji", "1", {{2, 10}, {1, 8}}, R::LOSE},
                            {"gerenjingji", "2", {{1, 8}, {2, 10}}, R::WIN}, // counts those before it
                            {"gerenjingji_juji", "2", {{1, 8}, {2, 3}}, R::WIN},
                            {"gerenjingji_shouqiang", "1", {{2, 8}, {1, 3}}, R::LOSE},
                            {"shengcun", "3", {{1, 0}}, R::WIN},
                            {"shengcun", "1", {{1, 0}}, R::LOSE},
                            {"shenghua", "2", {{1, 0}}, R::WIN},
                            {"evilVariability", "2", {{1, 0}}, R::LOSE}}) {
        SCOPED_TRACE(std::string(one.mode) + " " + one.winner);
        StepClock clock;
        auto player = make<PlayerVO>();
        player->bID = 1;
        QMGameEngine::s().chaPlayer = player;
        // Builds just the parts set here instead of a whole SampleBattle. The local player's team
        // of 1 is what the team modes compare the winner with.
        QMBattle::s()._instance = make<QMBattle>();
        QMBattle::getInstance()->playerController = make<QMBattlePlayerController>();
        QMBattle::getInstance()->playerController->localPlayerVO = make<PlayerBattleVO>();
        QMBattle::getInstance()->playerController->localPlayerVO->team = 1;
        // Looks the type up by its name. A name that fits none of the ids 0 to 14 would leave the
        // type of the case before in place.
        for (int32_t id = 0; id <= 14; ++id)
            if (RoomSetVO::modeNameId(id) == one.mode) QMBattle::setBattleType(id);

        auto over = make<BattleOver>();
        over->wwin = one.winner;
        for (const auto& [bid, kills] : one.players) {
            auto result = make<PlayerBattleResult>();
            result->bid = bid, result->kcnt = kills, result->tm = bid;
            over->pbrs.push(result);
        }
        // Stays at -1 if no result for player 1 comes back. That matters for the case in which he
        // is not listed: checkResult has to supply an entry for him.
        int32_t flag = -1;
        for (const auto& result : QMBattleModeController::checkResult(over).items())
            if (result->bid == "1") flag = result->resultFlag;
        EXPECT_EQ(flag, one.flag);
        // The battle is global, so this half-built one must not be left for the next case or test.
        QMBattle::s()._instance = nullptr;
    }
}

// With one result in the list the battle is ending at once; with two it is not until the clock has
// moved on by 8000. The results must be shown once either way, so the time that passes must not
// show them again to the lone player.
TEST(ModeController, TheEndIsSkippedIfThePlayerIsAlone) {
    for (bool alone : {true, false}) {
        SampleBattle battle;
        battle.playOnServer();
        auto over = make<BattleOver>();
        over->pbrs = List<Ref<PlayerBattleResult>>::of();
        for (int32_t bid = 1; bid <= (alone ? 1 : 2); ++bid) {
            auto result = make<PlayerBattleResult>();
            result->bid = bid;
            over->pbrs.push(result);
        }
        SampleBattle::battle().handleBattleOver(over);
        EXPECT_EQ(SampleBattle::battle().ending, alone);
        battle.clock.advance(8000);
        EXPECT_TRUE(SampleBattle::battle().ending);
        EXPECT_EQ(battle.told<ShowResultsData>().size(), 1u);
    }
}
