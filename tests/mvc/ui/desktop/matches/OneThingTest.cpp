// Whatever a player accepts, he leaves everything else for it.
#include "config/ActConfig.h"
#include "config/MapConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/ui/activity/ButtonActivity.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/data/Xml.h"
#include "platform/services/Calendar.h"
#include "sample/Clans.h"
#include "sample/Ladder.h"
#include "sample/People.h"
#include "sample/Races.h"
#include "sample/Squads.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {
namespace {

// Puts a player of the sample server into one occupation, lets him accept another, and checks on
// both sides that nothing of the first is left. enter() and accept() do the two steps by clicks
// where they can, and LeavesAllElse compares the server's rooms, teams, squads, races and searches
// with what the lobby shows. The fixture holds the server's world directly, so a test can act for
// the other player and read the result without a request. The clocks of both sides have to be
// moved together, through setTime().
constexpr int32_t CUP = 7; // begins at half past twelve

/// In the desktop lobby of the sample server: a member of a clan who has registered for a cup.
struct OneThing : ServedLobby, testing::WithParamInterface<std::tuple<const char*, const char*>> {
    OneThing() {
        loadTexts();
        world.opponents = false;
        // Ten minutes before the cup begins: he can still enrol, and the call doesn't come until
        // accept() moves the clock to half past.
        setTime(12, 20);
        clan = sample::Clans::of(world).found("晨曦", self);
        sample::Clans::of(world).admit(*clan, mate);
        EXPECT_EQ(sample::Races::of(world).enrol(self, CUP), 1);
        model<ToolProxy>()->userToolData = nullptr; // would refuse invitations
        for (const char* name : {Names::SHOW_FANDC_VIEW, Names::SHOW_CHANNEL_SELECT, Names::DISPOSE_ALL_POPUP})
            send(name);
    }
    ~OneThing() override {
        // The scene states are static and outlive the fixture, so they are put back for the test
        // that follows.
        SceneStateConstants::setState(0);
        SceneStateConstants::setFuState(0);
    }
    /// Both sides have it at once.
    void setTime(int hour, int minute) {
        world.setTime(Calendar::fromLocal(2026, 1, 5, hour, minute));
        QMGameEngine::Statics& hub = QMGameEngine::s();
        // The client takes over the server's time together with the local moments at which it was
        // valid. Setting the world's clock alone would leave the lobby at the old time.
        hub.serverTime = world.time();
        hub.difBetweenCS = double(Clock::wallMs());
        hub.lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    }
    void open(const std::string& button, const std::string& sign) {
        // Waits before and after the click, because the sample server's answers take time. The
        // sign is something on the screen that should follow; if it doesn't appear, the wait
        // throws.
        driver.wait(button);
        driver.click(button);
        driver.wait(sign);
    }
    sample::Ladder& ladder() { return sample::Ladder::of(world); }
    sample::Squads& squads() { return sample::Squads::of(world); }

    // --- What he is in -------------------------------------------------------------------------------------------
    void enter(const std::string& what) {
        if (what == "Hall" || what == "Room") {
            open("btnFree", "freeView.btnEnter");
            // The hall is also the way to a room, so both share these steps and the hall stops
            // here.
            open("freeView.btnEnter", "btnCreate");
            if (what == "Hall") return;
            const auto settings = make<RoomSetVO>();
            settings->playerNum = 4;
            settings->map = make<MapConfig>();
            // The room is asked for through the model, without its dialog; btnInvite shows that he
            // is in it.
            model<RoomProxy>()->createRoom(settings);
            driver.wait("btnInvite");
        } else if (what == "Search") {
            open("btnLadder", "btnSingleMatch");
            open("btnSingleMatch", "btnMatch");
            open("btnMatch", "btnStop");
        } else if (what == "Team") { // which he leads, and which searches
            open("btnLadder", "btnSingleMatch");
            accept("Team");
            // He joined by the other's invitation. Once the other has left, the team is his, and
            // he can start the search himself.
            ladder().leaveTeam(mate);
            open("btnMatch", "btnStop");
        } else if (what == "Squad") {
            open("btnTeam", "btn0");
            open("btn0", "battleHallPanel.btnJoin");
            open("battleHallPanel.btnJoin", "btnStart");
            // As with the team, he isn't merely in a squad but searching with it, so accepting
            // something else has to end the search, too.
            open("btnStart", "right.btnCancel");
        } else if (what == "Cups") {
            open("btnRace", "racePanel");
        } else if (what == "Store") {
            open("btnLadder", "btnSingleMatch");
            open("btnStore", "shop.list");
        }
    }

    // --- What he accepts -----------------------------------------------------------------------------------------
    void accept(const std::string& what) {
        if (what == "Call") {
            // Moving the clock to the cup's beginning is what makes the server call him.
            setTime(12, 30);
            open("btnAccept", "txtWait");
        } else if (what == "Mode") {
            // A table with a single button of type free, which leads to the free mode's view.
            ActConfig::fill(Xml::parse("<r><a p='3' name='a'><button name='btnMode' type='free'/></a></r>"));
            send(Names::SHOW_ACT_VIEW);
            driver.find("actView.btnMode").as<ButtonActivity>()->clickHandler.execuse(); // it has no picture here
            driver.wait("freeView.btnEnter");
        } else if (what == "Team") {
            model<LadderProxy>()->registerReInvite(); // as the list of halls does
            ladder().invite(self, ladder().found(mate), "bea");
            open("btnOk", "btnReady");
        } else {
            const Ref<sample::Squad> squad = squads().all(clan, 2).front();
            // The other joins first, so that the squad isn't empty and there is someone to compare
            // with afterwards. The invitation is then handed straight to the lobby and carries
            // just the squad's id.
            squads().join(*squad, mate);
            const auto invitation = make<InvBTmtBc>();
            invitation->sid = squad->id;
            send(Names::SHOW_RECEIVE_TEAM_INVITE_POPUP, invitation);
            open("btnOk", "btnStart");
        }
        // Leaving the former occupation goes on after the new screen has appeared; this gives its
        // messages time to arrive before the server is examined.
        driver.pause(100);
    }

    sample::World& world = server->world;
    // Initialized in the order of declaration: both are looked up through world, which must stand
    // before them.
    Ref<sample::Player> self = world.byAccount("ada-0"), mate = sample::people(world).back();
    Ref<sample::Clan> clan;
};

TEST_P(OneThing, LeavesAllElse) {
    const std::string former = std::get<0>(GetParam()), accepted = std::get<1>(GetParam());
    // The waits inside throw when a screen doesn't come. As an assertion this ends the test here,
    // before later checks fail for the same reason.
    ASSERT_NO_THROW(enter(former));
    // Kept from before the acceptance, because afterwards the player can't be asked for the squad
    // he has left. It's null unless he was in one.
    const Ref<sample::Squad> squad = squads().squadOf(*self);
    ASSERT_NO_THROW(accept(accepted));
    shot("one-thing-" + former + accepted);

    EXPECT_EQ(self->room, 0);
    EXPECT_EQ(self->hall, 0);
    // If he accepted a team, his must be that of the one who invited him; otherwise he must have
    // none. The squads below follow the same rule.
    EXPECT_EQ(ladder().teamOf(self), accepted == "Team" ? ladder().teamOf(mate) : nullptr);
    EXPECT_EQ(squads().squadOf(*self), accepted == "Squad" ? squads().squadOf(*mate) : Ref<sample::Squad>());
    EXPECT_EQ(sample::Races::of(world).isAwaited(self), accepted == "Call");
    // cancel() tells whether there was a search to end, so false means that none was left.
    EXPECT_FALSE(ladder().cancel(self)) << "a search goes on";
    EXPECT_FALSE(squad && squad->search);

    // Nothing shows beside it, and the way back leads to where it belongs.
    if (accepted == "Call") {
        const std::string names = driver.names();
        EXPECT_EQ(std::ranges::count(names, '\n'), 2) << names; // the cup's name, and that he waits
        // A minute past the beginning his wait is over, and the competitions' screen returns.
        setTime(12, 31);
        ASSERT_NO_THROW(driver.wait("racePanel"));
        EXPECT_TRUE(driver.find("sendButton")) << "the chat is open again";
    } else {
        const int beside = accepted == "Mode"; // this screen also shows the bulletin
        EXPECT_EQ(ui.containerView->count(), 4 + beside) << "the ground's picture and line, the menu and this screen";
        EXPECT_TRUE(driver.find("txtNumFriend")) << "beside it are friends";
        EXPECT_TRUE(driver.find("chatWnd")) << "and the chat";
        // A team leads back to the ladder and a squad to its hall; the free mode leads back to the
        // first menu.
        const char* back = accepted == "Team"    ? "btnSingleMatch"
                           : accepted == "Squad" ? "battleHallPanel.btnJoin"
                                                 : "btnFree";
        ASSERT_NO_THROW(open("btnReturn", back));
    }
}
// Seven occupations by four acceptances make 28 tests, also pairs of a kind such as TeamTeam,
// where he changes from one team to another. The name is put together from both words.
INSTANTIATE_TEST_SUITE_P(, OneThing,
                         testing::Combine(testing::Values("Hall", "Room", "Search", "Team", "Squad", "Cups", "Store"),
                                          testing::Values("Call", "Team", "Squad", "Mode")),
                         [](auto& info) { return std::get<0>(info.param) + std::string(std::get<1>(info.param)); });

} // namespace
} // namespace qm
