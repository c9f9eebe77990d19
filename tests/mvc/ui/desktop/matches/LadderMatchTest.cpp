/*
 * Drives the ladder's match screens, for one player and for a team, from clicks to the requests
 * they cause and from hand-made replies back to labels, buttons and notices. `LadderMatch` loads
 * the tables and sets the clock and the player before a screen opens; `LadderTeam` builds on it
 * and writes the members straight into the models. The logs of requests and notices are emptied by
 * reading, so the tests drop old entries before a step they want to judge alone. Many clicks
 * follow a pause of 600 ms, because the screens ignore one that comes right after another.
 */
#include "config/LadderConfig.h"
#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/ladder/ILadderSingleMatchView.h"
#include "mvc/ui/ladder/ILadderTeamMatchView.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/input/Input.h"
#include "platform/services/Calendar.h"
#include "tests/mvc/models/GoodsLobby.h"
#include "tests/mvc/ui/desktop/RoomTables.h"
#include "uikit/component/Button.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"

using testing::Contains, testing::ElementsAre, testing::Not;

namespace qm {
namespace {

/// The ladder's match screens with the game's own tables. The test plays the server.
struct LadderMatch : RoomTables {
    LadderMatch() {
        fillGoods();
        const Tables tables(contentFolder() / "tables");
        // `LadderConfig` is filled from an `Xml`, so the table's root is printed to text and
        // parsed again.
        std::ostringstream source;
        tables.root("ladder/ladderLevel").print(source);
        LadderConfig::fill(Xml::parse(source.str()));
        setHour(12);
        // Far enough that the guide leaves the clicks alone; at step 5 it takes them.
        player.tutorialStep = 17;
        player.rid = 2501;
        const auto package = make<PackageVO>();
        package->packageIndex = 1;
        package->primaryWeapon = WeaponVO::getData(weapon(305));
        // The key repeats the package's index as text.
        model<WarehouseProxy>()->packages.push("1", package);
        send(Names::SHOW_FANDC_VIEW);
    }
    // Sets the server's time together with the local moment it belongs to. If only the first were
    // set, the time passed since an older moment would be added to the new hour.
    static void setHour(int hour) {
        QMGameEngine::s().serverTime = Calendar::fromUtc(2026, 5, 3, hour);
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    }
    // The screen asks for the player's standing as it opens, and the points in the reply decide
    // what he may choose. The log of requests is empty afterwards.
    void open(int32_t points = 1180) {
        send(Names::SHOW_LADDER_SM_VIEW);
        EXPECT_THAT(asked(), Contains("GetLadderRctBattlesInfo"));
        const auto reply = make<GlMInfRe>();
        reply->p = points;
        reply->pt = 150;
        // Mode 0 and mode 2 belong to the two kinds of battle. The zero tests its sign, and the
        // fourth battle is one more than the screen lists.
        for (const auto& [mode, change] : {std::pair(0, 12), {2, -8}, {0, 0}, {2, 5}}) {
            const auto battle = make<GIMInf>();
            battle->id = mode;
            battle->p = change;
            reply->lr.push(battle);
        }
        say(reply);
        driver.pause(600);
    }
    bool isOff(const std::string& button) const { return driver.find(button)->parent().as<Button>()->disable(); }
    /// What a click on the match button asks for; the server refuses.
    std::pair<int32_t, int32_t> searched() {
        // Without this wait a second call would click too soon after the first and ask for
        // nothing.
        driver.pause(600);
        driver.click("btnMatch");
        const BgMt& request = requested<BgMt>();
        // Holds the mode and the map, with -1 for random. They are copied out before the refusal,
        // which leaves the screen idle so that the helper can be called again.
        const std::pair<int32_t, int32_t> what{request.mo, request.ma};
        sayCode<BgMtRe>(2);
        return what;
    }

    // Refers to the engine's own player, so a change made here is what the screens read.
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
};

// --- One player --------------------------------------------------------------------------------------------------

TEST_F(LadderMatch, TellsWhereThePlayerStands) {
    open();
    EXPECT_EQ(text("txtScore"), "1180");
    // The next level starts at 1200, and 1200 - 1180 leaves 20.
    EXPECT_EQ(text("txtNextLv"), "再得20分升入先锋");
    // The newest three of the four battles sent would be wrong to expect from any other order:
    // they stand as they came, the +5 is left out, and a change of 0 gets a plus.
    EXPECT_EQ(text("txtRecent"), "对抗战斗：+12\n爆破战斗：-8\n对抗战斗：+0\n");
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::LADDER_SINGLE_MATCH_STATE);
    shots("ladder-idle");
    driver.click("btnMode");
    shots("ladder-lists");
}

TEST_F(LadderMatch, SearchesWhatThePointsAllow) {
    open(1300);
    EXPECT_EQ(searched(), std::pair(-1, -1));
    choose("btnMode", "对抗战斗");
    EXPECT_EQ(text("btnWeapon.txtLabel"), "团队对抗") << "its first mode";
    EXPECT_EQ(searched(), std::pair(0, -1));
    choose("btnMap", "废弃工厂");
    EXPECT_EQ(searched(), std::pair(0, 4));
    choose("btnMode", "爆破战斗");
    // The map chosen before belongs to the other kind of battle, so the choice falls back to
    // random.
    EXPECT_EQ(text("btnMap.txtLabel"), "随机");
    choose("btnWeapon", "随机");
    // A random mode within a kind is drawn before the request goes out, so the server gets the
    // mode 2 itself and not -1.
    EXPECT_EQ(searched(), std::pair(2, -1)) << "drawn: it has no other mode";
    choose("btnWeapon", "爆破任务");
    choose("btnMap", "沙漠小镇");

    send(Names::DISPOSE_LADDER_SM_VIEW);
    open(1300);
    // The choice outlives the screen: mode 2 and map 1 were chosen before it was closed.
    EXPECT_EQ(searched(), std::pair(2, 1)) << "as before";
    send(Names::DISPOSE_LADDER_SM_VIEW);
    open(100);
    // The remembered choice is checked against the points of the new reply, and with 100 both
    // parts fall back to random.
    EXPECT_EQ(searched(), std::pair(-1, -1)) << "no longer open to him";
}

TEST_F(LadderMatch, TellsHowLongTheSearchLasts) {
    open();
    driver.click("btnMatch");
    const auto begun = make<BgMtRe>();
    // Counted in seconds: 75 is shown as 01:15.
    begun->pT = 75;
    say(begun);
    driver.pause(100);
    EXPECT_EQ(text("txtEstimate"), "01:15");
    driver.pause(3500);
    // 3.6 s have passed since the reply, and the part of a second is dropped.
    EXPECT_EQ(text("txtReal"), "00:03");
    EXPECT_FALSE(driver.find("btnMatch"));
    shots("ladder-search");
    silenceServer();
    // Hearing from the server is enough to hold the question back. The second silence below has no
    // such sign of life, and the popup comes.
    QMGameEngine::s().heardAt = toInt32(double(Clock::runtimeMs())); // by an answer too late to set the clock
    driver.pause(40);
    EXPECT_FALSE(told("SHOW_CONFIRM_POPUP ConfirmBody"));
    silenceServer();
    driver.pause(40);
    EXPECT_TRUE(told("SHOW_CONFIRM_POPUP ConfirmBody"));
    send(Names::DISPOSE_ALL_POPUP);
    // Empties the log, since the next check allows no request besides the cancelling.
    asked();

    driver.click("btnStop");
    EXPECT_THAT(asked(), ElementsAre("PlayerCancelMatch"));
    sayCode<ClMtRe>(0);
    driver.pause(40);
    EXPECT_EQ(text("txtReal"), "00:00");
    // Presses where the pointer already is, without looking for a button as `driver.click` does.
    // That spot held the stop button a moment ago.
    stage->input().press(), stage->input().release(); // the other button lies there now
    EXPECT_THAT(asked(), Not(Contains("BeginLadderMatch"))) << "right after the other click";
    driver.pause(600);
    driver.click("btnMatch");
    EXPECT_THAT(asked(), Contains("BeginLadderMatch"));
}

TEST_F(LadderMatch, OpensWhileTheBattleThatThePlayerHasLeftStillEnds) {
    // The engine still counts as being in battle, which must not keep the reply from opening the
    // screen.
    QMGameEngine::s().gameState = GameStateConstants::BattleState;
    model<LadderProxy>()->goMatchView();
    say(make<GlMInfRe>());
    EXPECT_TRUE(ui.singleMatchView);
}

TEST_F(LadderMatch, IsClosedAtNight) {
    setHour(20);
    open();
    // At 20 o'clock the button can't be clicked at all. In the guide's case below the click does
    // land, but no search is asked for.
    EXPECT_THROW(driver.click("btnMatch"), UiError);
    shots("ladder-closed");
    send(Names::DISPOSE_LADDER_SM_VIEW);
    player.tutorialStep = 5; // the guide takes the click
    open();
    driver.click("btnMatch");
    EXPECT_THAT(asked(), Not(Contains("BeginLadderMatch")));
}

TEST_F(LadderMatch, ABuffIsAskedAboutBeforeItEnds) {
    for (int32_t id : {2101, 2102}) {
        const auto buff = make<Buff>();
        buff->dj = id;
        buff->et = QMGameEngine::getServerTime() + 5e6;
        player.buffs.push(buff);
    }
    open();
    driver.click("buffList.item1");
    // The clicked buff, 2102, moves from index 1 to 0 while the question is open. An index kept
    // from the click would now point past the end, yet the answer must still lead to one request.
    player.buffs.remove(player.buffs.at(0)); // runs out meanwhile
    driver.pause(100);
    asked();
    driver.click("btnOk");
    EXPECT_THAT(asked(), ElementsAre("RemoveBuff"));
}

// --- A team ------------------------------------------------------------------------------------------------------

struct LadderTeam : LadderMatch {
    // Adds a member to the model's list under his id as text. The order of the calls is the order
    // of the places, and the returned entry is the one in the list, so flags can still be set on
    // it.
    Ref<PlayerBattleVO> member(int32_t id, const std::string& name, int32_t status = 0) {
        const auto entry = make<PlayerBattleVO>();
        entry->player = make<PlayerVO>();
        entry->player->bID = id;
        entry->player->name = name;
        entry->player->account = name + "-0";
        entry->player->rid = 2502;
        entry->status = status;
        model<LadderProxy>()->teamPlayers.push(toText(id), entry);
        return entry;
    }
    void openTeam(bool leads) {
        const auto room = model<RoomProxy>()->room = make<RoomVO>();
        room->isHost = leads;
        // Starts from an empty list, because a test may open the screen twice and would otherwise
        // keep the earlier members.
        model<LadderProxy>()->teamPlayers = {};
        // A function, so that the player can be added at either point: first if he leads, else
        // after the other one. The leader thus has item0 in both cases, and eve comes third.
        const auto own = [this] { return member(player.bID, "ada"); };
        if (leads) own()->isHost = true;
        const auto other = member(70, "十二个字的名字也要能放下", 1);
        other->isHost = !leads;
        if (!leads) own();
        member(71, "eve");
        send(Names::SHOW_LADDER_TM_VIEW);
        driver.pause(100);
    }
    /// The buttons beside the chat.
    std::string buttons() {
        std::string shown;
        for (const char* name : {"btnMatch", "btnStop", "btnReady", "btnNoReady"})
            if (driver.find(name)) shown += std::string(name + 3) + " ";
        return shown;
    }
};

TEST_F(LadderTeam, TheLeaderChoosesAndSearches) {
    openTeam(true);
    EXPECT_EQ(buttons(), "Match ");
    EXPECT_TRUE(driver.find("item1.btnDelete"));
    EXPECT_FALSE(driver.find("item0.btnDelete")) << "himself";
    // Three members fill item0 to item2, so item3 is the first free place.
    EXPECT_TRUE(driver.find("item3.btnInvite"));
    shots("ladder-team-leader");
    // No reply brings the points to this screen; they are read from the player, and it is opened
    // again to take them up.
    player.ladderPoint = 1300;
    send(Names::DISPOSE_LADDER_TM_VIEW);
    openTeam(true);
    choose("btnMode", "爆破战斗");
    // Unlike the single player's screen, this one draws no mode: the random choice within the kind
    // goes out as -3.
    EXPECT_EQ(requested<LCgTm>().mode, -3) << "any mission";
    const auto refused = make<LCgTmRe>();
    // A refusal brings along the choice that holds, map 6 and mode 0. All three labels must return
    // to it, and the search below must ask for map 6.
    refused->st = 1;
    refused->map = 6;
    refused->mode = 0;
    say(refused);
    EXPECT_EQ(text("btnMode.txtLabel") + text("btnWeapon.txtLabel") + text("btnMap.txtLabel"),
              "对抗战斗团队对抗港口码头");
    driver.click("btnMatch");
    EXPECT_EQ(requested<BgMt>().ma, 6);
    sayCode<BgMtRe>(0);
    EXPECT_EQ(buttons(), "Stop ");
}

TEST_F(LadderTeam, AMemberGetsReadyAndMayComeToLeadIt) {
    openTeam(false);
    EXPECT_EQ(buttons(), "Ready ");
    const auto chosen = make<LCgTmBc>();
    chosen->map = 6;
    send(Names::SET_MODE_MAP, chosen);
    EXPECT_EQ(text("btnMap.txtLabel"), "港口码头") << "as the leader wants it";
    driver.click("btnReady");
    EXPECT_THAT(asked(), Contains("PlayerTeamPrepare"));
    const auto ready = make<LPrpRe>();
    ready->pp = 1;
    say(ready);
    driver.pause(100);
    EXPECT_EQ(buttons(), "NoReady ");
    // The player stands at item1, behind the leader.
    EXPECT_TRUE(driver.find("item1.flagReady"));
    send(Names::START_TEAM_MATCH, 30);
    EXPECT_EQ(buttons(), "NoReady ");
    EXPECT_TRUE(told("MENU_DISABLE_TIP 1")) << "nor can he leave";
    driver.pause(100);
    shots("ladder-team-search");
    send(Names::CANCEL_TEAM_MATCH);

    auto& members = model<LadderProxy>()->teamPlayers;
    // Both entries are kept before they are removed, because the notice about a leaving member
    // carries his entry.
    const Ref<PlayerBattleVO> eve = members.getValue("71"), former = members.getValue("70");
    members.remove("71");
    send(Names::REMOVE_TEAM_MEMBER, eve);
    EXPECT_EQ(buttons(), "NoReady ") << "he is still ready";
    members.remove("70");
    members.getValueAtIndex(0)->isHost = true;
    // The list, the room and `changeHost` are all brought up to date before the notice, as the
    // screen reads the new leader from the models.
    model<RoomProxy>()->room->isHost = model<LadderProxy>()->changeHost = true;
    send(Names::REMOVE_TEAM_MEMBER, former);
    // The lead replaces his ready state: the match button shows at once, without his taking the
    // ready state back.
    EXPECT_EQ(buttons(), "Match ");
    EXPECT_TRUE(driver.find("item0.flagHost"));
    EXPECT_TRUE(driver.find("item1.btnInvite"));
    EXPECT_NO_THROW(driver.click("weaponTab.item1")) << "his packages are open again";
}

/// From the warehouse, where the leader's news don't reach the screen.
TEST_F(LadderTeam, WhoComesBackReadsWhatIsChosenNow) {
    // `news` and the model's choice are one object, so changing it further down changes what the
    // screen reads the next time it opens.
    const auto news = model<LadderProxy>()->teamChoice = make<LCgTmBc>();
    news->map = 6;
    openTeam(false);
    EXPECT_EQ(text("btnWeapon.txtLabel") + text("btnMap.txtLabel"), "团队对抗港口码头");
    send(Names::DISPOSE_LADDER_TM_VIEW);
    news->mode = news->map = -1; // the leader has left; now it is he
    openTeam(true);
    EXPECT_EQ(text("btnMode.txtLabel") + text("btnWeapon.txtLabel") + text("btnMap.txtLabel"), "随机随机随机");
    EXPECT_EQ(searched(), std::pair(-1, -1));
}

TEST_F(LadderTeam, AProfileDoesntFollowThePlayerIntoABattle) {
    openTeam(true);
    for (const bool stays : {true, false}) {
        driver.click("item1.btnPlayer");
        EXPECT_EQ(requested<GetOhterPlayerInfo>().pid->aid, "十二个字的名字也要能放下-0");
        // The scene changes between the request and its answer. The profile must then stay closed,
        // but the loading view has to go in either case.
        if (!stays) SceneStateConstants::setState(SceneStateConstants::BATTLE_STATE);
        say(make<GetOtherPlayerInfoRe>());
        EXPECT_EQ(static_cast<bool>(ui.infoView), stays);
        EXPECT_FALSE(ui.loadView);
        // Clears the first round's profile, or it would count as opened by the second answer.
        send(Names::DISPOSE_INFO_VIEW);
    }
}

TEST_F(LadderTeam, ADoubleClickDismissesOne) {
    openTeam(true);
    driver.click("item1.btnDelete");
    EXPECT_EQ(requested<LdKick>().a->aid, "十二个字的名字也要能放下-0");
    say(make<LdKickRe>());
    EXPECT_EQ(text("item1.txtName"), "eve") << "she has closed up";
    asked();
    // The pointer still lies on item1, where eve has moved up. A second click this soon would
    // dismiss her too, so it must be ignored.
    stage->input().press(), stage->input().release();
    EXPECT_THAT(asked(), Not(Contains("KickLadderPlayer")));
    driver.pause(600);
    driver.click("item1.btnDelete");
    EXPECT_THAT(asked(), Contains("KickLadderPlayer"));
}

TEST_F(LadderTeam, FriendsAreMarkedAndInvited) {
    openTeam(true);
    driver.click("item4.btnInvite");
    EXPECT_THAT(asked(), Contains("GetFriendsInfo"));
    const auto friends = make<InvTmtRe>();
    int32_t points = 1000;
    // Points rise by 100 before each use, from 1100 to 1500. Those with state 0 are listed first,
    // and "二" with 1500 comes before "一" with 1200.
    for (const auto& [name, state] : {std::pair("离线", 2), {"一", 0}, {"在房间里", 3}, {"战斗中", 1}, {"二", 0}}) {
        const auto entry = make<Tmt>();
        entry->a = make<UserID>();
        entry->a->aid = entry->nk = name;
        entry->s = state;
        entry->ls = points += 100;
        entry->zd = "七个字的战队名";
        friends->tmts.push(entry);
    }
    say(friends);
    driver.pause(100);
    EXPECT_EQ(text("list.item0.txtName"), "二");
    EXPECT_EQ(text("list.item4.txtName"), "在房间里");
    EXPECT_THROW(driver.click("btnOk"), UiError) << "nobody is marked";
    // item1 is marked, item0 is marked, item1 loses its mark and gets it back. It thereby goes
    // behind item0, and the request names "二" and then "一".
    for (const char* row : {"item1", "item0", "item1", "item1"}) driver.click(std::string("list.") + row);
    // From here on the list holds friends who are offline, fighting or in a room, and they can't
    // be marked.
    EXPECT_THROW(driver.click("list.item2"), UiError);
    shots("ladder-invite");
    driver.click("btnOk");
    const InvTmtI& request = requested<InvTmtI>();
    ASSERT_EQ(request.fids.size(), 2);
    EXPECT_EQ(request.fids.at(0)->aid + request.fids.at(1)->aid, "二一") << "as they were marked";
    EXPECT_FALSE(ui.ladderInviteView);
}

} // namespace
} // namespace qm
