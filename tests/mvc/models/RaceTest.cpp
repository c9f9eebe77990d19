/*
 * Takes a race from its registration through the wait, the call to a battle and the round itself
 * to elimination or return, and checks the screens, fees and prizes on the way. A round begins in
 * two steps: `beCalled()` delivers the call that makes the proxy ask to join, and `begin()`
 * answers with the participants. Other messages then end it, such as a player leaving, an
 * elimination or the end of the battle. What the tests guard most is the state shared between
 * rounds: whether the player still waits, whether he counts as being in a battle, and whether a
 * delayed result is still due.
 */
#include "mvc/models/race/RaceProxy.h"

#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "config/ZServerConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/invite/InviteProxy.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Stage.h"
#include "tests/mvc/models/GoodsLobby.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// Builds a message of the given type that differs from an empty one just in the race it names.
template <class Message>
Ref<Message> about(int32_t race) {
    const auto message = make<Message>();
    message->cID = race;
    return message;
}

/// "cup" costs 50 coins, "masters" 7 of the paid currency.
struct Races : GoodsLobby {
    Races() {
        // Every text is its own key, so the tips can be compared by key and don't depend on a
        // language.
        Value texts = Value::record({});
        for (const char* key : {"race_tjbz", "race_bmcg", "race_cfbm", "race_bmym", "race_bcykc", "race_jpdh_finished",
                                "race_jpdh_error2", "wh_limit"})
            texts.set(key, key);
        LanManager::instance().setText(texts);
        addRace(1, "cup", 50, 0);
        addRace(2, "masters", 0, 7);
        ZServerConfig::s().maxZServerNumPerServer = 3;
        const auto& channels = ServerConfig::s().channel_server_urls;
        // The battle servers are those of the channel list from the third on, so the list of the
        // base fixture needs at least two entries. Server 0 can be reached this way, 99 can't.
        ZServerConfig::s().battle_channel_server_urls = {{channels.begin() + 2, channels.end()}};
        QMThreadProxy::instance().startRenderThread();
        told();
    }
    // The loading flag lives in a singleton. A test that sets it would otherwise hand it on to the
    // next one.
    ~Races() override { BattleByRoomCommand::instance().isLoading = false; }
    static void addRace(int32_t id, const char* name, int32_t coins, int32_t paid) {
        const auto row = make<RaceInfoVO>();
        row->id = id, row->mc = name, row->gb = coins, row->gs = paid;
        row->zddt = "1,2";
        row->jjrs = "2,0", row->ttrs = "0,0";
        RaceInfoConfig::h().push(toText(id), row);
    }
    // Participants and eliminations carry the id as a number, while the network manager keeps it
    // in another form.
    static int32_t self() { return toInt32(ZNetManager::instance().selfBroadcastID()); }
    // Calls the player to a battle on the given server, straight through the proxy. The second
    // that passes lets the request to join go out; it carries the notice's a, here 5.
    void beCalled(int32_t server = 0) {
        const auto notice = make<JnCtBI>();
        notice->x = server;
        notice->a = 5;
        race->waitRaceBattleInfo(notice);
        clock.advance(1000);
    }
    static Ref<LdBgnReI> participant(int32_t id, const std::string& name) {
        const auto entry = make<LdBgnReI>();
        entry->bID = id;
        entry->n = name;
        entry->pID = make<UserID>();
        entry->pID->aid = name + "-0";
        return entry;
    }
    // Answers the request to join with a battle of race 1, "cup", between the player himself and
    // Eve, whose id is 7. Without a `beCalled()` before it nobody waits for this reply.
    void begin() {
        const auto reply = make<LdBgnRe>();
        reply->ri = make<BtlIf>();
        reply->ri->cID = 1;
        reply->ri->cCmp = 2;
        reply->brs = {participant(self(), "ada"), participant(7, "Eve")};
        reply->len = 2;
        say(reply);
    }
    // Reports a player as eliminated; the id decides whether it concerns the player himself or
    // somebody else in the battle.
    void eliminate(int32_t bid) {
        const auto out = make<CompetitionEliminateBattle>();
        out->bid = bid;
        out->crt = make<CmpRt>();
        say(out);
    }

    Ref<RaceProxy> race = model<RaceProxy>();
};

TEST_F(Races, RegistrationTakesTheFeeAndSaysWhyNot) {
    // The amounts are what the reply should take. Code 1 is the success here and 0 a refusal, the
    // reverse of the prize exchange below.
    const struct {
        int32_t race, code, gold, realMoney;
        const char* text;
    } cases[] = {{1, 0, 0, 0, "race_tjbz"}, {1, 1, 50, 0, "race_bmcg"}, {2, 1, 0, 7, "race_bmcg"},
                 {1, 2, 0, 0, "race_cfbm"}, {1, 3, 0, 0, "race_bmym"},  {1, 4, 0, 0, "race_bcykc"}};
    for (const auto& one : cases) {
        // The balances carry over from one case to the next, so every case compares with its own
        // start.
        const double gold = player().gold, money = player().realMoney;
        race->registCompetition(one.race);
        EXPECT_EQ(requested<RegCmp>().cID, one.race);
        told();
        sayCode<RegCmpRe>(one.code);
        const Lines lines = told();
        EXPECT_THAT(lines, Contains("SHOW_TIP_VIEW " + std::string(one.text)));
        // The comparison with a bool asks for exactly one such notification on success and none
        // otherwise.
        EXPECT_EQ(std::ranges::count(lines, "RACE_APPLY_SUCCESS RegCmp"), one.code == 1);
        EXPECT_EQ(gold - player().gold, one.gold);
        EXPECT_EQ(money - player().realMoney, one.realMoney);
    }
}

TEST_F(Races, APrizeIsPaidAndLiesInTheStorage) {
    const auto prize = make<RaceRewardVO>();
    prize->ID = 4, prize->propid = 306, prize->rewardtime = 7, prize->score = 100, prize->medal = 2;
    RaceRewardConfig::h().push("4", prize);
    // The player's standing in the race is static, and a prize is paid from it, not from his
    // purse.
    RaceProxy::s().self = make<GPCIRe>();
    RaceProxy::s().self->s = 130, RaceProxy::s().self->md = 2;
    // Asks for the prize, drops what the request told and returns what the reply alone has caused.
    const auto answer = [&](int32_t status) {
        race->exReward(4);
        told();
        const auto reply = make<ComExgRe>();
        reply->sts = status;
        reply->slot = 11;
        reply->st = 1000;
        say(reply);
        return told();
    };
    // With a full storage nothing may be deducted, so the score is still 130 when the second
    // attempt begins.
    EXPECT_THAT(answer(3), Contains("SHOW_TIP_VIEW wh_limit"));
    EXPECT_EQ(RaceProxy::s().self->s, 130);
    EXPECT_THAT(answer(0), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_NEW_ITEMS", "SHOW_TIP_VIEW race_jpdh_finished",
                                       "RACE_RECEIVE_MYSELF_INFO GPCIRe"));
    // The prize costs 100 points and 2 medals: 130 become 30, and 2 become 0. Both come from the
    // config row, as the reply holds the slot but no price.
    EXPECT_EQ(RaceProxy::s().self->s, 30);
    EXPECT_EQ(RaceProxy::s().self->md, 0);
    const Ref<WeaponVO> weapon = model<WarehouseProxy>()->weapons.getValue("11");
    ASSERT_TRUE(weapon);
    EXPECT_EQ(weapon->id, 306);
    EXPECT_TRUE(weapon->isNew);
}

TEST_F(Races, ACancelledOneMovesOnlyThoseWhoWaitForIt) {
    // Race 1 is the one the player waits for, race 2 one he takes part in without having chosen to
    // wait.
    race->participateCompetition(1, 1);
    race->participateCompetition(2, 0); // by itself, as another one calls
    EXPECT_TRUE(race->isInRace());
    told();
    const double gold = player().gold, money = player().realMoney;
    // Both cancellations give back the fee, 7 of the paid currency and later 50 gold. The first
    // must leave the screen alone, because the wait is for race 1; the second ends the wait and
    // shows the races again.
    race->cancelCompetition(about<CCmp>(2));
    EXPECT_THAT(told(), ElementsAre("RACE_CANCELED CCmp"));
    EXPECT_EQ(player().realMoney, money + 7);
    race->cancelCompetition(about<CCmp>(1));
    const Lines lines = told();
    EXPECT_THAT(lines, Contains("DISPOSE_RACE_WAITING_BATTLE"));
    EXPECT_THAT(lines, Contains("SHOW_RACE_VIEW"));
    EXPECT_EQ(player().gold, gold + 50);
}

/// They would lie over the wait for it.
TEST_F(Races, WhoTakesPartSeesNoInvitations) {
    SceneStateConstants::setState(SceneStateConstants::HALL_STATE);
    model<ToolProxy>()->userToolData = nullptr;
    // The three listeners belong to different proxies. Each has to hold back on its own, which is
    // why one message for each of them is sent below.
    model<LadderProxy>()->registerReInvite();
    model<TeamProxy>()->addInviteBroadcast();
    model<InviteProxy>()->regiterGetInvite();
    const auto room = make<InviteRe>();
    room->fid = make<UserID>();
    const auto invite = [&] {
        told();
        for (const Value& invitation : {Value(make<InvTmtBc>()), Value(make<InvBTmtBc>()), Value(room)})
            say(invitation);
        return told();
    };
    // The same three messages are sent twice, so the silence is known to come from `accepted` and
    // not from a listener that was missing.
    race->accepted = 1;
    EXPECT_THAT(invite(), IsEmpty());
    race->accepted = 0;
    EXPECT_EQ(invite().size(), 3u);
}

TEST_F(Races, ARoundFollowsItsPlayersAndLeadsBack) {
    beCalled();
    EXPECT_EQ(requested<JoinLadderBattle>().a, 5);
    begin();
    const Ref<RoomVO> room = model<RoomProxy>()->room;
    EXPECT_THAT(told(), Contains("START_RACE_GAME"));
    EXPECT_EQ(room->fightType, RoomVO::RACE);
    // The name comes from the config row of race 1, since the reply names just its id.
    EXPECT_EQ(room->name, "cup");
    EXPECT_EQ(room->cCmp, 2);
    EXPECT_EQ(model<RoomProxy>()->players.size(), 2);

    const auto quit = make<LdQBtl>();
    quit->bid = 7;
    say(quit);
    // Somebody else leaving is a line of chat and one player fewer; the round goes on.
    EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG Eveleave_battle"));
    EXPECT_EQ(model<RoomProxy>()->players.size(), 1);
    // His own leaving ends the battle for the player and leads back to the races.
    quit->bid = self();
    say(quit);
    EXPECT_THAT(told(), Contains("SHOW_RACE_VIEW"));
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
    // A late reply finds nobody waiting, as no new call came in between, and must not pull the
    // player into a battle.
    begin();
    EXPECT_THAT(told(), Not(Contains("START_RACE_GAME"))) << "nobody waits for it any more";
}

TEST_F(Races, ABattleThatCantBeEnteredLeadsToTheirScreen) {
    // The first case fails before a request can be made, the second at the server's answer. Both
    // have to clear the same state, and since they run one after the other, leftovers of the first
    // would show in the second.
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"unknown server", [this] { beCalled(99); }},
        {"refused",
         [this] {
             beCalled();
             say(make<JnLdBRe>());
         }},
    };
    for (const auto& [name, fail] : cases) {
        SCOPED_TRACE(name);
        fail();
        const Lines lines = told();
        EXPECT_THAT(lines, Contains("DISPOSE_RACE_WAITING_BATTLE"));
        EXPECT_THAT(lines, Contains("SHOW_RACE_VIEW"));
        EXPECT_THAT(lines, Contains("SHOW_TIP_VIEW start_game_error"));
        EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
    }
    beCalled();
    begin();
    EXPECT_THAT(told(), Contains("START_RACE_GAME")) << "a later call works";
}

TEST_F(Races, AnEliminatedPlayerSeesTheEndFirst) {
    beCalled(), begin();
    told();
    // The elimination of another player must not bring up a result, even after more time than the
    // player's own takes.
    eliminate(7);
    clock.advance(16'000);
    EXPECT_THAT(told(), IsEmpty());
    eliminate(self());
    // The result comes somewhere between 14 and 15.5 seconds after the player's own elimination,
    // so that he sees the end of the fight first.
    clock.advance(14'000);
    EXPECT_THAT(told(), IsEmpty());
    clock.advance(1'500);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_RENAME_INBATTLE", "DISPOSE_BATTLE_LOADING", "SHOW_RACE_RESULT_VIEW",
                                    "RACE_ELIMINATE CompetitionEliminateBattle"));

    // A player who leaves earlier isn't taken out of his next battle.
    beCalled(), begin();
    eliminate(self());
    const auto quit = make<LdQBtl>();
    quit->bid = self();
    say(quit);
    beCalled(), begin();
    told();
    // Enough time for the result of the earlier elimination to fall due. Leaving has to call it
    // off, or it would end the new battle.
    clock.advance(16'000);
    EXPECT_THAT(told(), Not(Contains("SHOW_RACE_RESULT_VIEW")));
    EXPECT_TRUE(ZNetManager::instance().inLadderBattle());
}

TEST_F(Races, ARoundThatEndsWhileItLoadsLeadsToTheirScreen) {
    beCalled(), begin();
    QMGameEngine::s()._stage = make<Stage>(1280, 720);
    // The end arrives while the battle is still loading, so there is no running battle to show a
    // result for, and the player goes back to the races.
    BattleByRoomCommand::instance().isLoading = true;
    told();
    say(make<BattleOver>());
    EXPECT_THAT(told(), Contains("SHOW_RACE_VIEW"));
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
}

} // namespace
} // namespace qm
