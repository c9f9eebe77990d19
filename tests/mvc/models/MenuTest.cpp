/*
 * Clicks through the main menu and sends invitations, and checks which views open or close as a
 * result. What a click does depends on two shared numbers in SceneStateConstants: the scene the
 * player is in and the overlay lying on top of it, with 0 for none. Both are set before each click
 * or invitation, because they outlast a single case. The timed tests move the clock instead and
 * watch what the menu does by itself.
 */
#include "config/ToolConfig.h"
#include "constants/SceneStateConstants.h"
#include "Lobby.h"
#include "mvc/events/InviteEvent.h"
#include "mvc/events/MenuEvent.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/invite/InviteProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/ui/invite/InviteMediator.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/menu/MenuMediator.h"
#include "mvc/ui/mobileMenu/MobileMenuMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Sprite.h"
#include "tests/mvc/ui/QuietMenu.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Root.h"

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace qm {
namespace {

using Scenes = SceneStateConstants;

struct MenuScreen : Sprite, QuietMenu {};

struct Menu : PlayedLobby {
    Menu() {
        // The view is in place before the mediator is made, which has to hear the events of this
        // very screen.
        UIManager::instance().menuView = screen;
        LogicMediatorManager::instance().createMediator<MenuMediator>(MenuMediator::NAME);
    }
    // Returns what a click on the button announces in the given scene and overlay. The log is
    // emptied after the state is set, and the two updates removed below would only blur the list
    // of views.
    Lines click(const char* button, int32_t scene, int32_t overlay) {
        Scenes::setState(scene);
        Scenes::setFuState(overlay);
        told();
        screen->dispatchEvent(make<MenuEvent>(button));
        Lines lines = told();
        std::erase(lines, "UPDATA_TALK_STATE");
        std::erase(lines, "UPDATA_FRIEND_STATE");
        return lines;
    }
    Ref<MenuScreen> screen = make<MenuScreen>();
};

TEST_F(Menu, TheWayBackClosesOneThingAtATime) {
    // Scene, overlay, notifications, requests. An open overlay is closed first and the scene
    // beneath shown again, without asking the server: scene 1 with overlay 4 closes the warehouse
    // and brings back the hall. Only with overlay 0 does the same click leave the hall, through
    // PlayerLeaveHall. In scene 11 there is nothing to go back to.
    const std::tuple<int32_t, int32_t, Lines, Lines> cases[] = {
        {1, 4, {"DISPOSE_WAREHOUSE_VIEW", "SHOW_LOAD_VIEW", "SHOW_HALL_ALL"}, {}},
        {1, 0, {"SHOW_LOAD_VIEW"}, {"PlayerLeaveHall"}},
        {2, 5, {"DISPOSE_STORE_VIEW", "SHOW_LOAD_VIEW", "SHOW_ROOM_INFO_VIEW", "SHOW_ROOM_ALL"}, {}},
        {2, 0, {"SHOW_LOAD_VIEW"}, {"PlayerLeaveRoom"}},
        {16, 0, {"DISPOSE_TEAM_BATTLE_SELECT", "SHOW_CHANNEL_SELECT"}, {}},
        {7, 12, {"DISPOSE_TEAM_VIEW", "SHOW_LOAD_VIEW", "SHOW_CHANNEL_ALL"}, {}},
        {11, 0, {}, {}},
    };
    for (const auto& [scene, overlay, lines, requests] : cases) {
        EXPECT_THAT(click(MenuEvent::RETURN_CLICK, scene, overlay), ElementsAreArray(lines)) << scene;
        EXPECT_EQ(asked(), requests) << scene;
        // No overlay may be left, whichever way was taken.
        EXPECT_EQ(Scenes::fuState(), 0);
    }
}

TEST_F(Menu, AFeatureScreenClosesWhatIsOpen) {
    const std::tuple<int32_t, int32_t, Lines> cases[] = {
        {2, 0, {"DISPOSE_ROOM_VIEW", "DISPOSE_PACKAGE_VIEW"}},
        {1, 4, {"DISPOSE_HALL_VIEW", "DISPOSE_FRIEND_VIEW", "DISPOSE_WAREHOUSE_VIEW"}},
        {16, 0, {"DISPOSE_CHANNEL_VIEW", "DISPOSE_TEAM_INFO_LEFT"}},
        {16, 5, {"DISPOSE_STORE_VIEW"}},
    };
    // Copied rather than bound by reference, because the three lines that end every case are added
    // here; the table holds only what differs.
    for (auto [scene, overlay, lines] : cases) {
        lines.insert(lines.end(), {"DISPOSE_ROOM_INFO_VIEW", "RESET_CHATVIEW_VIESIBLE false", "SHOW_WAREHOUSE_VIEW"});
        EXPECT_THAT(click(MenuEvent::WAREHOUSE_CLICK, scene, overlay), ElementsAreArray(lines)) << scene;
    }
}

TEST_F(Menu, TheClanScreenOpensAgainOnlyForNews) {
    // The clan screen is open already and has nothing new, so the click is ignored. After
    // MENU_STATUS the same click opens it again.
    model<TeamProxy>()->needRefresh = false;
    EXPECT_THAT(click(MenuEvent::TEAM_CLICK, 1, 12), IsEmpty());
    facade.sendNotification(Names::MENU_STATUS, false);
    EXPECT_EQ(click(MenuEvent::TEAM_CLICK, 1, 12).back(), "SHOW_TEAM_VIEW");
}

TEST_F(Menu, LooksForMissionsEachMinute) {
    told();
    // Two minutes, so two checks. Once the mediator is removed its timer must be gone too, and two
    // more minutes stay silent.
    clock.advance(120'000);
    EXPECT_THAT(told(), ElementsAre("CHECK_NEW_MISSION", "CHECK_NEW_MISSION"));
    facade.removeMediator(MenuMediator::NAME);
    clock.advance(120'000);
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(Menu, WhoClicksNothingHearsOfALostNetworkToo) {
    // Cuts the player off without any click that could notice it.
    for (auto& [port, relay] : server->world.relays) relay->dispose();
    clock.advance(1);
    told();
    // Long enough for one mission check, at one minute, but not yet for the warning. That comes
    // within the next 5,000 ms, before a second check is due.
    clock.advance(90'000);
    EXPECT_THAT(told(), ElementsAre("CHECK_NEW_MISSION"));
    clock.advance(5'000);
    EXPECT_THAT(told(), ElementsAre("SHOW_CONFIRM_POPUP ConfirmBody"));
}

// --- Invitations -------------------------------------------------------------------------------------------------

struct Invitations : PlayedLobby {
    Invitations() {
        invite->regiterGetInvite();
        // The hall the player is in; an invitation has to name the same number to be shown.
        model<ChannelProxy>()->channelIndex = 3;
        model<ToolProxy>()->userToolData = make<ToolConfig>();
        // Against what the name suggests, 1 lets invitations through and 0 keeps them out.
        model<ToolProxy>()->userToolData->rejectInvitation = 1;
    }
    Lines receive(int32_t scene, int32_t overlay, int32_t hall) {
        Scenes::setState(scene);
        Scenes::setFuState(overlay);
        told();
        Ref<InviteRe> invitation = make<InviteRe>();
        invitation->hID = hall;
        invitation->fid = make<UserID>();
        // The same account goes on the player's black list in the test below.
        invitation->fid->aid = "bea-0";
        say(invitation);
        return told();
    }
    Ref<InviteProxy> invite = model<InviteProxy>();
};

TEST_F(Invitations, ShowOnlyToAnIdlePlayerOfTheHall) {
    // Each silent case differs in one point from the one that is shown: another scene, an open
    // overlay, and hall 4 while the player is in 3.
    EXPECT_THAT(receive(2, 0, 3), IsEmpty());
    EXPECT_THAT(receive(1, 5, 3), IsEmpty());
    EXPECT_THAT(receive(1, 0, 4), IsEmpty());
    EXPECT_THAT(receive(1, 0, 3), ElementsAre("SHOW_RECEIVE_INVITE_VIEW InviteRe"));
    model<ToolProxy>()->userToolData->rejectInvitation = 0;
    EXPECT_THAT(receive(1, 0, 3), IsEmpty());
    // Switched back, so that the silence at the end can come only from the black list.
    model<ToolProxy>()->userToolData->rejectInvitation = 1;
    QMGameEngine::s().chaPlayer->black = {make<UserID>()};
    QMGameEngine::s().chaPlayer->black.at(0)->aid = "bea-0";
    EXPECT_THAT(receive(1, 0, 3), IsEmpty());
}

} // namespace
} // namespace qm
