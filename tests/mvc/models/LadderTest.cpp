/*
 * Tests the ladder from search to battle and back, its teams, weapon upgrades and opening hours,
 * with the test playing the server. A single player's path is search(), find() and begin(): the
 * search is accepted, a battle is announced and joined, and its players arrive, which starts the
 * game. The order counts, since players sent without a joined battle are ignored. The state is
 * spread over the ladder proxy, the room proxy and the network manager, and expectIdle() checks
 * all three after an end. LadderTeam adds a team of three, in which the player himself is ada.
 */
#include "mvc/models/ladder/LadderProxy.h"

#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/LadderSeasonConfig.h"
#include "config/RoomConfig.h"
#include "config/ZServerConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/services/Calendar.h"
#include "tests/mvc/models/GoodsLobby.h"
#include "tests/mvc/models/StandingScreen.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

struct Ladder : PlayedLobby {
    Ladder() {
        facade.registerMediator(make<StandingScreen>("UISingleMatchMediator"));
        ZServerConfig::s().maxZServerNumPerServer = 3;
        const auto& channels = ServerConfig::s().channel_server_urls;
        // Takes the battle servers from the channel addresses, leaving out the first two.
        ZServerConfig::s().battle_channel_server_urls = {{channels.begin() + 2, channels.end()}};
        QMThreadProxy::instance().startRenderThread();
        UIManager::instance().containerView = make<ContainerView>();
        told();
    }
    // The command is a shared instance that outlives the fixture, so the flag is put back;
    // otherwise the next test would begin with whatever this one left.
    ~Ladder() override { BattleByRoomCommand::instance().isLoading = false; }
    static int32_t self() { return toInt32(ZNetManager::instance().selfBroadcastID()); }

    void search() {
        ladder->matchGame(0, -1, [](const Ref<BgMtRe>&) {});
        // Fails on left-over requests too, so a test that has already sent some must empty asked()
        // before it calls search().
        EXPECT_THAT(asked(), ElementsAre("BeginLadderMatch"));
        sayCode<BgMtRe>(0);
    }
    /// The server has found a battle, and the client joins it.
    void find(int32_t server = 0) {
        const auto notice = make<JoinLadderBattleInfo>();
        notice->x = server;
        // The number that the client has to repeat in its JoinLadderBattle, by which a test
        // recognises the right battle.
        notice->a = 5;
        say(notice);
        // Tests count on the join having gone out by the end of this second.
        clock.advance(1000);
    }
    static Ref<LdBgnReI> participant(int32_t id, const std::string& name) {
        const auto entry = make<LdBgnReI>();
        entry->bID = id;
        entry->n = name;
        entry->pID = make<UserID>();
        // Built in the same way as account() does for teams, so one name means one account in
        // both. The broadcast id is separate and may change for the same account.
        entry->pID->aid = name + "-0";
        entry->kC = 3;
        return entry;
    }
    void begin(int32_t valid = 2) {
        const auto reply = make<LdBgnRe>();
        reply->ri = make<BtlIf>();
        // Always lists two players; valid only sets len. So begin(0) announces an empty battle
        // although entries are there, and the client has to go by len.
        reply->brs = {participant(self(), "ada"), participant(7, "Eve")};
        reply->len = valid;
        say(reply);
    }
    // Puts the key, which is the broadcast id, before each name, so that a player who comes back
    // under another id shows up.
    Lines names() {
        Lines all;
        const auto& players = model<RoomProxy>()->players;
        for (const std::string& key : players.keys()) all.push_back(key + " " + players.getValue(key)->player->name);
        return all;
    }
    // Serves after any way out of the ladder. Read told() before calling it, as notifications not
    // looked at by then are thrown away.
    void expectIdle() {
        EXPECT_FALSE(ladder->isMatching);
        EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
        EXPECT_FALSE(model<RoomProxy>()->room);
        told();
        begin(); // nobody waits for it
        EXPECT_THAT(told(), IsEmpty());
    }

    Ref<LadderProxy> ladder = model<LadderProxy>();
};

// --- The search --------------------------------------------------------------------------------------------------

TEST_F(Ladder, ARefusedSearchSaysWhy) {
    // Codes 1 to 3 bring a passing tip, 4 and 5 an alert. Code 6 brings no message at all, but the
    // caller must still hear of it.
    const std::pair<int32_t, Lines> cases[] = {
        {1, {"SHOW_TIP_VIEW ladder_team_matchfail"}}, {2, {"SHOW_TIP_VIEW ladder_team_noenoughp"}},
        {3, {"SHOW_TIP_VIEW ladder_team_noprepare"}}, {4, {"SHOW_ALERT_VIEW ladder_escapenobtl"}},
        {5, {"SHOW_ALERT_VIEW ladderOpenTip1"}},      {6, {}}};
    for (const auto& [code, lines] : cases) {
        // Starts at -1, which no case uses, so a callback that never runs is noticed.
        int32_t heard = -1;
        ladder->matchGame(0, 2, [&](const Ref<BgMtRe>& reply) { heard = reply->r; });
        EXPECT_EQ(requested<BgMt>().ma, 2);
        sayCode<BgMtRe>(code);
        EXPECT_EQ(heard, code);
        EXPECT_EQ(told(), lines) << code;
        EXPECT_FALSE(ladder->isMatching);
    }
}

TEST_F(Ladder, ACancelledSearchFindsNothing) {
    search();
    EXPECT_TRUE(ladder->isMatching);
    int32_t answer = -1;
    ladder->cancelGame([&](int32_t r) { answer = r; });
    sayCode<ClMtRe>(0);
    EXPECT_EQ(answer, 0);
    // The server may still announce a battle it found before the cancellation; it must no longer
    // be joined.
    find();
    EXPECT_THAT(asked(), Not(Contains("PlayerJoinLadderBattle")));
    EXPECT_FALSE(ladder->isMatching);
}

// --- The battle --------------------------------------------------------------------------------------------------

TEST_F(Ladder, ABattleFollowsItsPlayersAndLeadsBack) {
    search();
    // The players come before any battle was announced, so they are ignored although the search is
    // on.
    begin();
    EXPECT_THAT(told(), Not(Contains("START_LADDER_GAME"))) << "it isn't his yet";
    find();
    EXPECT_EQ(requested<JoinLadderBattle>().a, 5);
    begin();
    EXPECT_THAT(told(), Contains("START_LADDER_GAME"));
    EXPECT_EQ(model<RoomProxy>()->room->fightType, RoomVO::LADDER);
    EXPECT_EQ(ladder->ladderBattle->killCnt, 3);
    EXPECT_THAT(names(), ElementsAre(toText(self()) + " ada", "7 Eve"));

    // Eve returns with the same account under id 9. Her entry 7 has to be replaced: two entries
    // would leave a ghost in the list.
    const auto again = make<LdBgnReB>();
    again->inf = participant(9, "Eve");
    say(again);
    EXPECT_THAT(names(), ElementsAre(toText(self()) + " ada", "9 Eve")) << "she has her place again";
    const auto quit = make<LdQBtl>();
    quit->bid = 9;
    say(quit);
    EXPECT_THAT(names(), ElementsAre(toText(self()) + " ada"));
    EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG ChatRe", "GET_SYS_MSG Eveleave_battle"));

    // The same message with the player's own id means that he is out himself: it leads back to the
    // ladder's screen and clears everything.
    quit->bid = self();
    say(quit);
    EXPECT_THAT(told(), Contains("SHOW_LADDER_SM_VIEW"));
    expectIdle();
}

TEST_F(Ladder, ABattleThatCantBeEnteredEndsTheSearch) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"unknown server", [this] { find(99); }},
        {"no answer",
         [this] {
             find();
             // The battle is joined but its players never come; after these 31 seconds the client
             // must have given up by itself.
             clock.advance(31'000);
         }},
        {"nobody in it",
         [this] {
             find();
             begin(0);
         }},
    };
    for (const auto& [name, fail] : cases) {
        SCOPED_TRACE(name);
        // Both logs are emptied around the search: asked() for the exact comparison inside
        // search(), told() so that lines holds only what the failure caused.
        asked();
        search();
        told();
        fail();
        const Lines lines = told();
        EXPECT_THAT(lines, Contains("SHOW_TIP_VIEW ladder_matchfail"));
        EXPECT_THAT(lines, Contains("MENU_STATUS false"));
        EXPECT_THAT(lines, Not(Contains("START_LADDER_GAME")));
        // Also makes sure that the next case starts from a clean state.
        expectIdle();
    }
}

TEST_F(Ladder, IsLeftForACompetition) {
    search(), find(), begin();
    // Set before the player quits, because it decides where the exit leads: the competition's
    // waiting view replaces the ladder screen that an ordinary exit shows.
    model<RaceProxy>()->inRaceBegin = true;
    told();
    const auto quit = make<LdQBtl>();
    quit->bid = self();
    say(quit);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_RENAME_INBATTLE", "DISPOSE_BATTLE_LOADING", "OTHER_BATTLE_EXIT_SUCCESSED",
                                    "SHOW_RACE_WAITING_BATTLE"));
    EXPECT_FALSE(ladder->isMatching);
}

/// Else its server would wait for him, and the competition go on without him.
TEST_F(Ladder, OneThatIsOnlyJoinedIsLeftForACompetition) {
    // Without begin() no battle is running yet, only joined. This in-between state has to be left
    // as well.
    search(), find();
    asked();
    model<RaceProxy>()->inBattleGoRace();
    EXPECT_THAT(asked(), Contains("QuitLadderBattle"));
    // Holds without a reply: the client gives the battle up as soon as it has sent the request.
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
}

TEST_F(Ladder, AnInterruptedBattleIsTakenUpOrOver) {
    const auto info = make<JoinLadderBattleInfo>();
    info->a = 8;
    // The refusal comes first, because the second round leaves a join under way that the checks
    // after the loop carry on with. The refusal ends in a failure view, while the consent stays
    // silent until the battle begins.
    for (bool goesOn : {false, true}) {
        ladder->continueLastBattle(info);
        EXPECT_THAT(asked(), ElementsAre("AReCB"));
        const auto answer = make<ReconnectLadderBattleResponse>();
        answer->f = goesOn;
        say(answer);
        clock.advance(1000);
        EXPECT_EQ(Lines(told()), goesOn ? Lines{} : (Lines{"DISPOSE_LAST_BATTLE_VIEW", "SHOW_LAST_BATTLE_FAIL_VIEW"}));
    }
    // The number 8 comes from the interrupted battle's notice, not from the server's consent, so
    // the client has to keep it in between.
    EXPECT_EQ(requested<JoinLadderBattle>().a, 8);
    begin();
    EXPECT_THAT(told(), ElementsAre("START_LADDER_GAME"));
}

TEST_F(Ladder, AnInterruptedBattleIsOfferedWhereAScreenLeadsThere) {
    const auto info = make<JoinLadderBattleInfo>();
    info->d = true;
    for (bool desktop : {true, false}) {
        // Without a container view there is nowhere to show the offer. The client then answers the
        // server at once, and with f false, that is with a no.
        UIManager::instance().containerView = desktop ? make<ContainerView>() : nullptr;
        model<LoginProxy>()->checkLastLadderBattle();
        say(info);
        EXPECT_EQ(told(), desktop ? Lines{"SHOW_LAST_BATTLE_VIEW"} : Lines{});
        EXPECT_EQ(asked(), desktop ? Lines{} : Lines{"AReCB"});
    }
    EXPECT_FALSE(requested<ReconnectLadderBattleResponse>().f);
}

// --- The team ----------------------------------------------------------------------------------------------------

struct LadderTeam : Ladder {
    static Ref<UserID> account(const std::string& name) {
        const auto id = make<UserID>();
        id->aid = name + "-0";
        return id;
    }
    static Ref<LdBcIf> member(int32_t id, const std::string& name, bool leads = false) {
        const auto one = make<LdBcIf>();
        one->aid = account(name);
        one->bID = id;
        one->n = name;
        one->ih = leads;
        return one;
    }
    LadderTeam() {
        const auto reply = make<ETmBRe>();
        reply->brs = {member(7, "Eve", true), member(8, "Cy")};
        // The join has to be under way before the reply comes. The reply lists only Eve and Cy;
        // the player is added by the client itself and so stands last.
        ladder->joinTeam([](const Ref<ETmBRe>&) {});
        say(reply);
        SceneStateConstants::setState(SceneStateConstants::LADDER_TEAM_MATCH_STATE);
        told();
    }
    void leave(const std::string& who, const std::string& leader) {
        const auto news = make<LdLmBc>();
        news->a = account(who);
        news->ha = account(leader);
        say(news);
    }
    // A star marks the leader and a plus whoever is ready, so "ada-0+" is ada, ready but not
    // leading.
    Lines team() {
        Lines all;
        for (const Ref<PlayerBattleVO>& one : ladder->teamPlayers.getArray())
            all.push_back(one->player->account + (one->isHost ? "*" : "") + (one->status ? "+" : ""));
        return all;
    }
};

TEST_F(LadderTeam, HasALeaderAsLongAsItLasts) {
    EXPECT_THAT(team(), ElementsAre("Eve-0*", "Cy-0", "ada-0"));
    const auto chosen = make<LCgTmBc>();
    chosen->mode = 2;
    say(chosen);
    // Cy goes while Eve still leads, so neither the leadership nor her choice of mode may change.
    leave("Cy", "Eve");
    EXPECT_FALSE(ladder->changeHost);
    EXPECT_EQ(ladder->teamChoice->mode, 2) << "for the screen that opens next";
    EXPECT_THAT(told(), ElementsAre("SET_MODE_MAP LCgTmBc", "REMOVE_TEAM_MEMBER PlayerBattleVO"));
    // The leader goes and the news names ada as the new one. Leadership passes to the player, and
    // the old choice of mode is reset to -1.
    leave("Eve", "ada");
    EXPECT_EQ(ladder->teamChoice->mode, -1) << "that was Eve's";
    EXPECT_THAT(team(), ElementsAre("ada-0*"));
    EXPECT_TRUE(ladder->changeHost);
    EXPECT_TRUE(model<RoomProxy>()->room->isHost);
    EXPECT_THAT(told(), ElementsAre("REMOVE_TEAM_MEMBER PlayerBattleVO"));
}

TEST_F(LadderTeam, OnlyWhoIsReadyIsTakenIntoABattle) {
    int32_t state = -1;
    // The server's answer decides, not the tap: ready() sends the same request each time, and pp
    // tells which state is now in force.
    const auto toggle = [&](int32_t pp) {
        ladder->ready([&](int32_t now) { state = now; });
        const auto reply = make<LPrpRe>();
        reply->pp = pp;
        say(reply);
    };
    toggle(1);
    EXPECT_EQ(state, 1);
    EXPECT_THAT(team(), ElementsAre("Eve-0*", "Cy-0", "ada-0+"));
    toggle(0);
    told();
    // He has taken his readiness back, so a battle that begins for the team must pass him by.
    begin();
    EXPECT_THAT(told(), IsEmpty());

    toggle(1);
    say(make<BgMtBc>());
    EXPECT_THAT(told(), ElementsAre("START_TEAM_MATCH 0"));
    find();
    begin();
    EXPECT_THAT(told(), Contains("START_LADDER_GAME"));
    say(make<BattleOver>());
    ladder->removeOtherTeamPlayers();
    // Nobody has left the team, but after the battle ada's readiness is gone, so she has to
    // declare it again.
    EXPECT_THAT(team(), ElementsAre("Eve-0*+", "Cy-0", "ada-0"));
}

TEST_F(LadderTeam, WhoIsSentAwayLeavesItAltogether) {
    const auto news = make<LdKickBc>();
    // The account is the player's own, so this isn't the loss of a member: the whole team is
    // dropped, and Di's arrival afterwards must have no effect.
    news->a = account("ada");
    say(news);
    EXPECT_THAT(team(), IsEmpty());
    EXPECT_THAT(told(), testing::IsSupersetOf({"DISPOSE_LADDER_INVITE_VIEW", "SHOW_CHANNEL_ALL"}));
    say(member(9, "Di"));
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(LadderTeam, StaysAsItIsWhenAnotherOneRefuses) {
    ladder->joinTeam([](const Ref<ETmBRe>&) {});
    // A refused second invitation mustn't cost him the team he is in, so news of it still counts
    // and Di is added.
    sayCode<ETmBRe>(1);
    say(member(9, "Di"));
    EXPECT_THAT(team(), ElementsAre("Eve-0*", "Cy-0", "ada-0", "Di-0"));
}

/// His own search ends first. When it is too late for that, he stays in it.
TEST_F(Ladder, AnInvitationWaitsForTheEndOfHisSearch) {
    const auto accept = [this] {
        // Imitates an open invitation: tid is set only while the question is on screen and is 0
        // again right after the answer. The waiting join has to remember the 7 by itself.
        ladder->tid = 7;
        ladder->joinTeam([](const Ref<ETmBRe>&) {});
        ladder->tid = 0; // the question closes
    };
    search();
    accept();
    EXPECT_THAT(asked(), ElementsAre("PlayerCancelMatch"));
    told();
    // Code 1 means the search can't be ended. The invitation is then given up, so nothing more is
    // sent and the search goes on.
    sayCode<ClMtRe>(1);
    EXPECT_THAT(told(), Contains("SHOW_TIP_VIEW cancelMatchFail"));
    EXPECT_TRUE(ladder->isMatching);
    EXPECT_THAT(asked(), IsEmpty());

    accept();
    asked();
    sayCode<ClMtRe>(0);
    EXPECT_THAT(asked(), ElementsAre("ApplyTeamInvite"));
    // Still 7, although the proxy's tid was cleared before the cancellation was confirmed.
    EXPECT_EQ(requested<AplInvt>().tid, 7);
    // Closes the open request, so that the next search starts without a join still waiting.
    sayCode<ETmBRe>(3);

    search(), find();
    asked(), told();
    accept();
    EXPECT_THAT(told(), Contains("SHOW_TIP_VIEW cancelMatchFail")) << "the battle is joined";
    // With the battle joined the client knows the answer itself and doesn't even ask the server to
    // cancel.
    EXPECT_THAT(asked(), IsEmpty());
}

// --- Weapons and hours -------------------------------------------------------------------------------------------

TEST_F(Ladder, AnUpgradedWeaponTakesThePlaceOfTheOldOne) {
    fillGoods();
    const Ref<WeaponVO> old = PropConfig::instance().getWeapon(305), next = PropConfig::instance().getWeapon(306);
    old->um = 1;
    // The price is a text. It is taken from the gold only on success: 1000 less 200 leaves the 800
    // checked at the end, after one refused and one successful try.
    old->umGold = {"200"};
    old->slotIndex = 6;
    const Ref<WarehouseProxy> warehouse = model<WarehouseProxy>();
    warehouse->weapons.push("6", old);
    warehouse->packages.push("2", make<PackageVO>());
    QMGameEngine::s().chaPlayer->gold = 1000;

    int32_t upgraded = 0;
    const auto upgrade = [&](int32_t code) {
        ladder->upgradeWeapon(old, next, [&](const Ref<WeaponVO>& now) { upgraded = now->id; });
        const auto reply = make<GlUpWRe>();
        reply->rlt = code;
        // Counts from 0, while the warehouse's packages are numbered from 1, so this 1 means the
        // package stored under "2".
        reply->pi = 1;
        say(reply);
    };
    upgrade(4);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW carbineladder_weaponuprade_nolevel1",
                                    "GET_SYS_MSG carbineladder_weaponuprade_nolevel1", "DISPOSE_LOAD_VIEW"));
    EXPECT_EQ(upgraded, 0);
    upgrade(0);
    EXPECT_EQ(upgraded, 306);
    // The new weapon takes over the key of the old one, so whatever refers to slot 6 now finds the
    // carbine.
    EXPECT_EQ(warehouse->weapons.getValue("6")->id, 306);
    EXPECT_EQ(warehouse->packages.getValue("2")->primaryWeapon->id, 306);
    EXPECT_EQ(QMGameEngine::s().chaPlayer->gold, 800);
}

TEST_F(Ladder, OpensAtItsHoursAndSellsKingsWeaponsInTheirWeeks) {
    // The hours are UTC: open from 1 on, and closed from 16 on, so 15 is the last full hour.
    for (auto [hour, open] : {std::pair(0, false), {1, true}, {15, true}, {16, false}}) {
        QMGameEngine::setServerTime(Calendar::fromUtc(2026, 5, 3, hour));
        EXPECT_EQ(ladder->isLadderOpenTime(), open) << hour;
    }
    const auto season = [](int32_t id, const std::string& from, const std::string& to) {
        const auto row = make<LadderSeasonVO>();
        row->id = id;
        row->exstarttime = from, row->exendtime = to;
        return row;
    };
    for (const auto& row :
         {season(1, "2026-1-1 0:0:0", "2026-1-14 0:0:0"), season(2, "2027-1-1 0:0:0", "2027-1-14 0:0:0")})
        LadderSeasonConfig::h().push(toText(row->id), row);
    // Season 1 goes by its own weeks, later ones by those of the season before. With season 2
    // current, January 2 of 2026 is therefore open and that of 2027 closed, though it lies in
    // season 2's own weeks. The end itself no longer counts, and season 9 has no predecessor in
    // the table.
    const std::tuple<int32_t, const char*, bool> cases[] = {{1, "2026-1-2 0:0:0", true},
                                                            {2, "2026-1-2 0:0:0", true}, // by the season before
                                                            {2, "2026-1-14 0:0:0", false},
                                                            {2, "2027-1-2 0:0:0", false},
                                                            {9, "2026-1-2 0:0:0", false}};
    for (const auto& [current, time, open] : cases) {
        QMGameEngine::s().chaPlayer->ladderSeason = current;
        QMGameEngine::s().serverTime = DateUtil::str2Time(time);
        EXPECT_EQ(ladder->isOpenKingWeaponBuy(), open) << current << " " << time;
    }
}

} // namespace
} // namespace qm
