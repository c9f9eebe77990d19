/*
 * Checks what follows a battle: the rows of the result, what the player is credited with, the
 * screen that opens, and the boxes and cards of the survival mode. `initBattleResult` sorts the
 * rows to their sides and credits the player, while `showResult` picks the screen by the kind of
 * battle and works out win or loss where everybody fights alone. Both read the mode and the kind
 * of battle from the room, so the fixture puts one in place and the tests change it before they
 * show anything. The player's own row is recognised by his broadcast id. The last tests ask the
 * server for a stage, a box or an exchange and check what each code may cost.
 */
#include "config/ChallengeConfig.h"
#include "config/LevelConfig.h"
#include "config/PropConfig.h"
#include "Lobby.h"
#include "mvc/models/battle/ResultCommand.h"
#include "mvc/models/challenge/ChallengeProxy.h"
#include "mvc/models/result/ResultProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/survivalbox/SurvivalProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Survival.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace qm {
namespace {

struct Results : PlayedLobby {
    Results() {
        // Five levels at steps of 100 experience, so that experience gained in a test finds a
        // level in the table.
        for (int32_t level = 0; level < 5; ++level) LevelConfig::s().config[level] = {level, level * 100};
        const Ref<RoomProxy> rooms = model<RoomProxy>();
        rooms->room = make<RoomVO>();
        rooms->room->mode = make<RoomSetVO>();
        told();
    }
    static Ref<BattleResultVo> row(const std::string& bid, int32_t team, int32_t kills) {
        Ref<BattleResultVo> row = make<BattleResultVo>();
        row->bid = bid;
        row->team = team;
        row->killCount = kills;
        return row;
    }
    // The broadcast id is what makes this the player's own row; without it nothing would be
    // credited to him.
    Ref<BattleResultVo> ownRow(int32_t team, int32_t kills) const {
        return row(ZNetManager::instance().selfBroadcastID(), team, kills);
    }
    void show(std::initializer_list<Ref<BattleResultVo>> rows, int32_t best = 0) {
        ResultCommand::instance().showResult(ResultProxy::Rows::of(rows), best, 0);
    }
    // Writes a side as text: a number and a space for a real row, a bare "-" for a placeholder.
    // Two rows and one placeholder read "8 7 -".
    static std::string kills(const ResultProxy::Rows& side) {
        std::string text;
        for (const Ref<BattleResultVo>& row : side.items()) text += row->isNull ? "-" : toText(row->killCount) + " ";
        return text;
    }
    // Bound when the fixture is built, so the base class must have set up the player by then.
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
};

TEST_F(Results, FillBothSidesByKills) {
    const Ref<ResultProxy> model = this->model<ResultProxy>();
    ResultProxy::Rows rows = ResultProxy::Rows::of();
    model->initBattleResult(rows, 0, 0);
    // Without any rows both sides consist of eight placeholders, so the screen still has lines to
    // draw.
    EXPECT_EQ(kills(model->leftArr()) + "|" + kills(model->rightArr()), "--------|--------");

    for (int32_t i = 0; i < 9; ++i) rows.push(row(toText(100 + i), 1, i));
    for (int32_t i = 0; i < 3; ++i) rows.push(row(toText(200 + i), 2, 20 + i));
    // A row of team 0 belongs to neither list, although its 50 kills would put it first.
    rows.push(row("300", 0, 50)); // of no side
    model->initBattleResult(rows, 7, 8);
    // The rows came in with rising kills and leave in falling order. Nine real rows all stay and
    // need no placeholders.
    EXPECT_EQ(kills(model->leftArr()), "8 7 6 5 4 3 2 1 0 ");
    EXPECT_EQ(kills(model->rightArr()), "22 21 20 ---");
    // Ranks count from 1, so the row at position 8 is ninth.
    EXPECT_EQ(model->leftArr().at(8)->top, 9);
    EXPECT_FALSE(model->selfBattleVo());
}

TEST_F(Results, CreditThePlayerOnceAndTellOnlyWhatHeGot) {
    player.exp = 90;
    player.gold = 10;
    const Ref<BattleResultVo> own = ownRow(2, 4);
    own->exp = 120;
    own->gold = 30;
    // This isn't a number of levels: the other player, with the same 2, goes from 99 to 100.
    own->levelUp = 2;
    const Ref<PlayerBattleVO> other = make<PlayerBattleVO>();
    other->player = make<PlayerVO>();
    other->player->level = 99;
    // The players of the room are keyed by broadcast id, which is how the row "77" finds its
    // player.
    model<RoomProxy>()->players.push("77", other);
    const Ref<BattleResultVo> others = row("77", 1, 1);
    others->levelUp = 2;

    ResultProxy::Rows rows = ResultProxy::Rows::of({others, own});
    model<ResultProxy>()->initBattleResult(rows, 0, 0);
    EXPECT_EQ(player.exp, 210);
    EXPECT_EQ(player.gold, 40);
    EXPECT_EQ(player.killCount, 4);
    EXPECT_EQ(player.allProducePoint, 1);
    EXPECT_EQ(other->player->level, 100);
    // The other player's new level is applied but not told. Nothing is said either about kinds of
    // gains that the own row doesn't have.
    EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG get_exp120", "GET_SYS_MSG get_coins30", "GET_SYS_MSG level_up"));
}

TEST_F(Results, OpenTheScreenOfTheKindOfBattle) {
    struct Case {
        int32_t fight;
        const char *screen, *data;
    };
    for (const Case& c : {Case{RoomVO::SINGLE, "SHOW_RESULT_VIEW", "INIT_BATTLE_RESULT_DATA"},
                          Case{RoomVO::LADDER, "SHOW_LADDER_RESULT_VIEW", "INIT_LADDER_RESULT_DATA"},
                          Case{RoomVO::RACE, "SHOW_RACE_RESULT_VIEW", "INIT_RACE_RESULT_DATA"},
                          Case{RoomVO::TEAM_BATTLE, "SHOW_RESULT_VIEW", "INIT_BATTLE_RESULT_DATA"}}) {
        model<RoomProxy>()->room->fightType = c.fight;
        show({ownRow(1, 0)});
        const Lines sent = told();
        ASSERT_GE(sent.size(), 4u);
        // The screen has to be opened before its data is sent, so the order of the two
        // notifications is part of the check. A clan battle shares the screen of a single one.
        EXPECT_EQ(sent[2], c.screen);
        EXPECT_THAT(sent[3], testing::StartsWith(c.data));
    }
}

TEST_F(Results, LetEveryoneWithTheMostKillsWinOnHisOwn) {
    // In this mode the flag comes from the kills: 7 of a best 7 win and 6 of 7 lose. With a best
    // of 0 nobody wins, although the player's 0 equals it. Several players with the same best
    // would all win.
    model<RoomProxy>()->room->mode->modeId = 5;
    struct Case {
        int32_t kills, best, flag;
    };
    for (const Case& c :
         {Case{7, 7, BattleResultVo::WIN}, Case{6, 7, BattleResultVo::LOSE}, Case{0, 0, BattleResultVo::LOSE}}) {
        const Ref<BattleResultVo> own = ownRow(1, c.kills);
        show({own, row("5", 2, c.best)}, c.best);
        EXPECT_EQ(own->resultFlag, c.flag) << c.kills << " of " << c.best;
    }
}

TEST_F(Results, OfferABoxForAWonSurvivalThatEarnedOne) {
    model<RoomProxy>()->room->mode->modeId = 6;
    // A box needs both a win and a box type other than 0, so either one missing is tried by
    // itself.
    for (const auto& [flag, box, offered] :
         {std::tuple(BattleResultVo::WIN, 2, true), std::tuple(BattleResultVo::WIN, 0, false),
          std::tuple(BattleResultVo::LOSE, 2, false)}) {
        const Ref<BattleResultVo> own = ownRow(1, 3);
        own->resultFlag = flag;
        own->boxType = box;
        const Ref<BattleResultVo> other = row("5", 1, 3);
        show({own, other});
        EXPECT_EQ(other->modeId, 6) << "its row shows the same numbers";
        const Lines sent = told();
        const bool shown = std::ranges::any_of(sent, [](auto& line) { return line.starts_with("SHOW_SURVIVALBOX"); });
        EXPECT_EQ(shown, offered) << flag << " " << box;
    }
}

TEST_F(Results, CountAClansWinsInARow) {
    model<RoomProxy>()->room->fightType = RoomVO::TEAM_BATTLE;
    const Ref<TeamProxy> clan = model<TeamProxy>();
    for (const auto& [flag, wins] :
         {std::pair(BattleResultVo::WIN, 1), std::pair(BattleResultVo::WIN, 2), std::pair(BattleResultVo::TIE, 0)}) {
        const Ref<BattleResultVo> own = ownRow(1, 3);
        own->resultFlag = flag;
        ResultProxy::Rows rows = ResultProxy::Rows::of({own});
        model<ResultProxy>()->initBattleResult(rows, 0, 0);
        // The same row passes through both calls, as it does after a real battle, and still counts
        // as one win: 1 after the first battle, not 2. Two wins make 2, and a tie sets the row of
        // wins back to 0.
        show({own});
        EXPECT_EQ(clan->lc, wins);
    }
}

TEST_F(Results, OfAStageLeaveNoRoomBehind) {
    facade.registerMediator(make<Mediator>("UIChallengeResultMediator")); // without a screen
    const Ref<ChlgEndR> result = make<ChlgEndR>();
    result->exp = 100;
    result->gold = 50;
    player.gold = 1;
    // Somebody is still in the room, so the empty list at the end shows that it was cleared.
    model<RoomProxy>()->players.push("1", make<PlayerBattleVO>());
    ResultCommand::instance().showChallengeResult(make<ChallengeLevel>(), result);
    EXPECT_EQ(player.gold, 51);
    EXPECT_EQ(player.exp, 100);
    EXPECT_FALSE(model<RoomProxy>()->room);
    EXPECT_EQ(model<RoomProxy>()->players.size(), 0);
    EXPECT_THAT(told(), Contains("SHOW_CHALLENGE_RESULT_VIEW [2]"));
}

// --- Challenge stages --------------------------------------------------------------------------------------------

TEST_F(Results, AStageStartsOnlyWithTheServersPermission) {
    // `told` holds the callback's mark first and then the notifications. Code 0 runs the callback
    // and tells nothing, 1 and 2 show their tip, and 3 does neither.
    struct Case {
        int32_t code;
        Lines told;
    };
    for (const Case& c : {Case{0, {"started"}}, Case{1, {"SHOW_TIP_VIEW challenge_stagenotopen", "DISPOSE_LOAD_VIEW"}},
                          Case{2, {"SHOW_TIP_VIEW challenge_stagefinished", "DISPOSE_LOAD_VIEW"}}, Case{3, {}}}) {
        Lines heard;
        model<ChallengeProxy>()->startChallenge(4, [&] { heard.push_back("started"); });
        EXPECT_EQ(requested<ChlgStr>().id, 4);
        told();
        sayCode<ChlgStrR>(c.code);
        for (const std::string& line : told()) heard.push_back(line);
        EXPECT_EQ(heard, c.told) << c.code;
    }
}

// --- Rewards of the survival mode --------------------------------------------------------------------------------

TEST_F(Results, ASpecialBoxCostsGoldOnceItIsOpen) {
    player.gold = 5000;
    int opened = 0;
    // Flag 1 asks for the special box and 0 for the free one. Returns what the reply told, without
    // the notifications of the request.
    const auto open = [&](int32_t flag, int32_t code) {
        model<SurvivalProxy>()->selectBox(2, 3, flag, [&](const List<Ref<Rwd>>&) { ++opened; });
        told();
        sayCode<OpenPveBoxRe>(code);
        return told();
    };
    // The refusal comes first, while the player could pay: his 5000 must still be there. The free
    // box then costs nothing, and the special one takes all 5000 when it is open.
    EXPECT_THAT(open(1, 1), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW wh_limit"));
    EXPECT_EQ(player.gold, 5000);
    EXPECT_THAT(open(0, 0), ElementsAre("ADD_PROP_LOG PropLogVO"));
    EXPECT_EQ(player.gold, 5000);
    open(1, 0);
    EXPECT_EQ(player.gold, 0);
    EXPECT_EQ(opened, 2);
}

TEST_F(Results, TwoBoxesOpenedAtOnceKeepTheirOwnRewards) {
    std::string opened;
    asked();
    // Each callback keeps its box by value, as the loop's variable is gone when the replies
    // arrive.
    for (const auto& [flag, box] : {std::pair(0, "free "), {1, "special "}})
        model<SurvivalProxy>()->selectBox(2, 3, flag, [&opened, box](const List<Ref<Rwd>>&) { opened += box; });
    // The second box waits for the reply to the first before it is asked for. The replies don't
    // say which box they mean, so this order is what brings each to its own callback.
    EXPECT_EQ(asked().size(), 1);
    for (const char* all : {"free ", "free special "}) {
        sayCode<OpenPveBoxRe>(0);
        EXPECT_EQ(opened, all);
    }
}

TEST_F(Results, CardsArePaidForWhatTheyBuy) {
    player.pveCard = 10;
    const Ref<ConvertReward> row = make<ConvertReward>();
    row->id = 3;
    row->cost = 4;
    int done = 0;
    // The refusals come before the success, so the balance has to be still at 10 for them; the
    // exchange then takes the row's cost of 4 and leaves 6.
    for (int32_t code : {1, 2, 0}) {
        model<SurvivalProxy>()->convert(row, [&] { ++done; });
        sayCode<PveCrdExgR>(code);
        EXPECT_EQ(player.pveCard, code == 0 ? 6 : 10);
    }
    EXPECT_EQ(done, 1);
}

} // namespace
} // namespace qm
