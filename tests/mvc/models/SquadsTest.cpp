// Squads and the way into a clan battle and back, with a server that the test plays.
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/ZServerConfig.h"
#include "constants/SceneStateConstants.h"
#include "Lobby.h"
#include "mvc/models/battle/joinBattle.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "StandingScreen.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Root.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace qm {
namespace {

// Adds the ending that the accounts here carry. id("ada") is the player's own, so a kick with it
// dismisses the player.
Ref<UserID> id(const std::string& name) {
    auto made = make<UserID>();
    made->aid = name + "-0";
    return made;
}

// Puts the player, ada, into squad 4 with bea as captain and cy, after which the tests play the
// server with say. Squad broadcasts are listened to from addSquadBroadcast on, and the
// notifications of the start are dropped so that a test sees its own.
struct Squads : PlayedLobby {
    Squads() {
        facade.registerMediator(make<StandingScreen>("UITeamMediator"));
        QMThreadProxy::instance().startRenderThread();
        ZServerConfig::s().maxZServerNumPerServer = 5;
        ZServerConfig::s().battle_channel_server_urls = {{ServerConfig::s().channel_server_urls[2]}};
        join();
        clans->addSquadBroadcast();
        told();
    }
    static Ref<SdMBcIf> member(const std::string& name, bool captain = false) {
        auto made = make<SdMBcIf>();
        made->aid = id(name);
        made->n = name;
        made->iC = captain;
        return made;
    }
    // Asks first and replies after, since the callback that fills room belongs to the request.
    // Later broadcasts change the list that room refers to, so squad() shows them without another
    // assignment.
    void join() {
        clans->joinSquad(4, [this](const Ref<JsdR>& squad) { room = squad->ms; });
        EXPECT_EQ(requested<JSd>().sid, 4);
        auto reply = make<JsdR>();
        reply->sid = 4;
        reply->lc = 2;
        reply->ms = {member("bea", true), member("ada"), member("cy")};
        say(reply);
    }
    /// As its room shows it: the captain has a star, who is ready an "r".
    std::string squad() const {
        std::string text;
        for (const Ref<SdMBcIf>& one : room.items())
            text += (text.empty() ? "" : " ") + one->n + (one->iC ? "*" : "") + (one->st ? "r" : "");
        return text;
    }
    int32_t self() const { return toInt32(ZNetManager::instance().selfBroadcastID()); }

    static Ref<LdBgnReI> fighter(int32_t bid, const std::string& name, int32_t side) {
        auto made = make<LdBgnReI>();
        made->bID = bid;
        made->n = name;
        made->pID = id(name);
        made->sd = side;
        return made;
    }
    // Tells of battle 7. The request to join it follows with a delay, so the clock runs on by 1000
    // before a caller looks for it.
    void found() {
        auto battle = make<JnBTBI>();
        battle->a = 7;
        battle->s1TN = "远山", battle->s2TN = "长风";
        say(battle);
        clock.advance(1000);
    }
    // Needs a search started by squadBeginMatch, as a battle found without one is not entered. len
    // comes from the argument while three fighters are listed regardless, so begin(0) plays a
    // battle that fails to start.
    void begin(int32_t players = 3) {
        found();
        EXPECT_EQ(requested<JoinLadderBattle>().a, 7);
        auto begins = make<LdBgnRe>();
        begins->ri = make<BtlIf>();
        begins->ri->tT = 600;
        begins->brs = {fighter(self(), "ada", 1), fighter(901, "cy", 1), fighter(902, "eve", 2)};
        begins->len = players;
        say(begins);
    }

    const Ref<TeamProxy> clans = model<TeamProxy>();
    List<Ref<SdMBcIf>> room; // what the squad's room was given
};

TEST_F(Squads, TheRoomsListFollowsWhatHappens) {
    auto ready = make<SdPrpBc>();
    ready->a = id("cy");
    ready->pp = 1;
    say(ready);
    say(member("di"));
    EXPECT_EQ(squad(), "bea* ada cyr di");
    auto left = make<LvSdBc>();
    // ca names the new captain: bea goes and ada gets the star.
    left->a = id("bea"), left->ca = id("ada");
    say(left);
    EXPECT_EQ(squad(), "ada* cyr di");
    auto kicked = make<BTKickB>();
    kicked->a = id("di");
    say(kicked);
    auto stopped = make<ClSdMtBc>();
    // With a set, the tip noTeamFightTip comes before the cancelled match is announced.
    stopped->a = true;
    say(stopped);
    EXPECT_THAT(told(), ElementsAre("TEAM_SQUAD_MEMBER_READY SdPrpBc", "TEAM_SQUAD_MEMBER_ADD SdMBcIf",
                                    "TEAM_SQUAD_MEMBER_LEAVE LvSdBc", "TEAM_SQUAD_MEMBER_KICK di-0",
                                    "SHOW_TIP_VIEW noTeamFightTip", "TEAM_SQUAD_CANCEL_MATCH ClSdMtBc"));
    // From here on a newcomer must leave the list alone, so eve does not appear in it.
    clans->removeSquadBroadcast();
    say(member("eve"));
    EXPECT_EQ(squad(), "ada* cyr");
}

TEST_F(Squads, RequestsNameTheChosenSize) {
    // The size is sent as 1 for THREE and 2 for SIX. The loop ends on SIX, which the refusal below
    // relies on.
    for (const auto& [size, wire] : {std::pair{SquadSize::THREE, 1}, {SquadSize::SIX, 2}}) {
        TeamBattleHallPanel::s().type = size;
        clans->listSquad({});
        EXPECT_EQ(requested<TSds>().tp, wire);
        clans->quickJoinSquad({});
        EXPECT_EQ(requested<QJSd>().tp, wire);
    }
    auto joined = make<JsdR>();
    joined->tp = 1;
    // The refusal comes first and must leave the type at SIX although the reply has tp 1. The
    // acceptance then turns it to THREE.
    for (const auto& [refusal, size] : {std::pair{1, SquadSize::SIX}, {0, SquadSize::THREE}}) {
        clans->applyTeamInvite(9, [](const Ref<JsdR>&) {});
        joined->st = refusal;
        say(joined);
        EXPECT_EQ(TeamBattleHallPanel::s().type, size) << refusal;
        if (refusal == 0) continue;
        told();
        clans->returnSquad();
        EXPECT_THAT(told(), ElementsAre("SHOW_TEAM_BATTLE_ROOM_VIEW JsdR")) << "he is still in the other one";
    }
}

TEST_F(Squads, ASearchLeadsIntoABattleAndItsEndBackIntoTheRoom) {
    found();
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle()) << "it has not searched";
    clans->squadBeginMatch({});
    sayCode<BgSdMtR>(0);
    told();
    begin();
    EXPECT_THAT(told(), Contains("START_TEAM_GAME"));
    EXPECT_EQ(clans->teamBattleInfo->s2TN, "长风");
    const Ref<RoomProxy> rooms = model<RoomProxy>();
    EXPECT_EQ(rooms->room->fightType, RoomVO::TEAM_BATTLE);
    EXPECT_EQ(rooms->room->mode->totalTime, 600u);
    EXPECT_EQ(rooms->players.size(), 3);

    auto late = make<LdBgnReB>();
    late->inf = fighter(903, "fay", 2);
    say(late);
    EXPECT_EQ(rooms->players.size(), 4);
    auto quit = make<LdQBtl>();
    // 901 is cy from begin, so the count goes from 3 to 4 with fay and back to 3, and the line
    // about leaving carries the name cy.
    quit->bid = 901;
    say(quit);
    EXPECT_EQ(rooms->players.size(), 3);
    EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG ChatRe", "GET_SYS_MSG cyleave_battle"));

    // The player's own quit ends the battle. Messages about it that come later, such as the
    // repeated one about fay, must no longer change the players.
    quit->bid = self();
    say(quit);
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
    EXPECT_THAT(told(), Contains("RETURN_TEAM_BATTLE_ROOM_VIEW"));
    say(late);
    EXPECT_EQ(rooms->players.size(), 3) << "the battle concerns it no more";
    clans->returnSquad();
    EXPECT_THAT(told(), ElementsAre("SHOW_TEAM_BATTLE_ROOM_VIEW JsdR"));
}

TEST_F(Squads, WhoIsDismissedDuringABattleFindsTheHall) {
    const auto dismissed = make<BTKickB>();
    dismissed->a = id("ada");
    // The id is the player's own, so the squad is forgotten and returnSquad has no room to lead
    // back to.
    say(dismissed);
    told();
    clans->returnSquad();
    EXPECT_THAT(told(), AllOf(Contains("SHOW_TEAM_BATTLE_HALL"), Not(Contains("SHOW_TEAM_BATTLE_ROOM_VIEW JsdR"))));
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::TEAM_BATTLE_HALL_STATE) << "it says there why";
}

/// Else the next battle's messages would reach it, too.
TEST_F(Squads, ABattleThatNeverBeginsIsForgotten) {
    clans->squadBeginMatch({});
    // A length of 0 keeps the battle from starting, and its messages must no longer be followed:
    // the late fighter below brings no notification at all.
    begin(0);
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
    const Lines lines = told();
    EXPECT_THAT(lines, Contains("SHOW_TIP_VIEW start_game_error"));
    EXPECT_THAT(lines, Not(Contains("START_TEAM_GAME")));
    auto late = make<LdBgnReB>();
    late->inf = fighter(903, "fay", 2);
    say(late);
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(Squads, AnUnfinishedBattleIsResumedFromItsRoom) {
    auto battle = make<JnBTBI>();
    battle->a = 8, battle->d = 1;
    clans->continueLastBattle(battle);
    // f is true to go on with the battle; ignoreLastBattle sends the same message with f false to
    // give it up.
    EXPECT_TRUE(requested<ReconnectLadderBattleResponse>().f);
    // The squad comes in before the admission, so its room is shown again, with lc taken over,
    // even when the battle itself is refused.
    auto squad = make<JsdR>();
    squad->lc = 5;
    say(squad);
    EXPECT_EQ(clans->lc, 5);
    // f is not set yet, so this first answer is a refusal; the same object is sent again later
    // with f true.
    auto admitted = make<ReconnectLadderBattleResponse>();
    say(admitted);
    EXPECT_THAT(told(), ElementsAre("SHOW_TEAM_BATTLE_ROOM_VIEW JsdR", "DISPOSE_LAST_BATTLE_VIEW",
                                    "SHOW_LAST_BATTLE_FAIL_VIEW", "DISPOSE_LOAD_VIEW"));
    clans->continueLastBattle(battle);
    admitted->f = true;
    say(admitted);
    clock.advance(1000);
    EXPECT_EQ(requested<JoinLadderBattle>().a, 8);
    clans->ignoreLastBattle();
    EXPECT_FALSE(requested<ReconnectLadderBattleResponse>().f);
}

TEST_F(Squads, WhoWasDismissedGoesOnWithAnUnfinishedBattle) {
    const auto dismissed = make<BTKickB>();
    dismissed->a = id("ada");
    say(dismissed);
    clans->squadBeginMatch({});
    told();
    begin();
    // Without a squad the battle opens with its loading screen instead of START_TEAM_GAME.
    EXPECT_THAT(told(), AllOf(Contains("SHOW_TEAM_BATTLE_LOADING"), Not(Contains("START_TEAM_GAME"))));
}

TEST_F(Squads, SayWhyAnUnfinishedBattleCantBeResumed) {
    auto admitted = make<ReconnectLadderBattleResponse>();
    admitted->f = true;
    // The words depend on what failToJoin is given: start_game_error for false, the other text for
    // true. The told before it drops earlier notifications, so the tip found afterwards comes from
    // the failure.
    for (const auto& [reached, words] : {std::pair(false, "start_game_error"), {true, "进入军团战斗失败"}}) {
        clans->continueLastBattle(make<JnBTBI>());
        say(admitted);
        told();
        failToJoin(reached);
        EXPECT_THAT(told(), Contains(std::string("SHOW_TIP_VIEW ") + words));
    }
}

} // namespace
} // namespace qm
