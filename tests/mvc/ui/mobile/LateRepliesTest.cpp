// Replies that come when the player has gone on, and touches that come before the reply.
#include "constants/SceneStateConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/mobileFreeModel/ChannelItemView.h"
#include "mvc/ui/mobileFreeModel/MobileFreeModelView.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"

using testing::Contains, testing::ElementsAre, testing::IsEmpty, testing::Not;

namespace qm {
namespace {

// Starts at home with the record of requests emptied, so that each test counts only its own.
struct LateReplies : MobileLobby {
    using Scenes = SceneStateConstants;
    LateReplies() {
        model<LoginProxy>()->loginResult = make<LoginRe>();
        send(Names::MOBILE_SHOW_HOME_VIEW);
        asked();
    }
    // Only the number of halls matters here, for it tells the free list of 6 from the evil list of
    // 3.
    void sayHalls(int count) {
        Ref<RefreshRe> reply = make<RefreshRe>();
        for (int i = 0; i < count; ++i) reply->his.push(make<ChannelInfo>());
        say(reply);
    }
    void freeMode() {
        send(Names::MOBILE_SHOW_FREE_MODEL_VIEW);
        sayHalls(6), sayHalls(3);
        asked();
    }
    // Goes through the whole entry: the click asks for a list, the list starts the entry, and the
    // request for the hall goes out within a second. A result of 99 lets the player in, and 0
    // refuses him.
    void enterHall(int32_t result) {
        driver.click("freeModel1");
        sayHalls(6);
        clock.advance(1000);
        sayCode<EnterHallRe>(result);
    }
};

TEST_F(LateReplies, TheHallIsLeftOnceAndTheListsStayInTheirPlaces) {
    freeMode();
    enterHall(99);
    asked();
    driver.click("back");
    EXPECT_THROW(driver.click("back"), UiError) << "the indicator covers it";
    EXPECT_THAT(asked(), ElementsAre("PlayerLeaveHall"));
    sayCode<LeaveHallRe>(99);
    // More lists come than there are kinds. If one of 6 landed in the evil place, evilModel5 would
    // show, and if the one of 3 landed in the free place, freeModel5 would be hidden.
    sayHalls(6);
    sayHalls(6), sayHalls(3);
    EXPECT_FALSE(ui.loadView);
    EXPECT_TRUE(ui.mobileFreeModelView->freeModel5->visible());
    EXPECT_FALSE(ui.mobileFreeModelView->evilModel5->visible());
}

TEST_F(LateReplies, WhoWentHomeEntersNoHall) {
    freeMode();
    driver.click("freeModel1");
    // Here he leaves before the list has come. In the second half he leaves after the request for
    // the hall has gone out, so its reply must not lead on to the rooms.
    send(Names::MOBILE_SHOW_HOME_VIEW);
    sayHalls(6);
    clock.advance(1000);
    EXPECT_THAT(asked(), Not(Contains("PlayerEnterHall")));

    freeMode();
    driver.click("freeModel1");
    sayHalls(6);
    clock.advance(1000);
    send(Names::MOBILE_SHOW_HOME_VIEW);
    sayCode<EnterHallRe>(99);
    // The long wait gives anything delayed the time to be sent.
    clock.advance(20'000);
    EXPECT_THAT(asked(), Not(Contains("ListRoom")));
    EXPECT_EQ(Scenes::state(), Scenes::MOBILE_HOME_STATE);
}

TEST_F(LateReplies, ARefusedHallLeadsBack) {
    freeMode();
    enterHall(0);
    EXPECT_EQ(Scenes::state(), Scenes::MOBILE_FREE_MODEL_STATE);
    EXPECT_FALSE(ui.mobileChannelView);
}

TEST_F(LateReplies, WhoLeftARoomStaysWhereHeWentOnTo) {
    model<RoomProxy>()->room = make<RoomVO>();
    freeMode();
    // The player is in the free mode already, and leaving the room must not pull him back into a
    // channel.
    model<RoomProxy>()->goHall();
    EXPECT_EQ(Scenes::state(), Scenes::MOBILE_FREE_MODEL_STATE);
    EXPECT_FALSE(ui.mobileChannelView);
}

TEST_F(LateReplies, AProfileOpensWhereItWasAskedFor) {
    driver.click("person");
    EXPECT_THROW(driver.click("storage"), UiError);
    say(make<GetPlayerInfoRe>());
    EXPECT_TRUE(ui.mobilePersonView);
    send(Names::DISPOSE_ALL_POPUP);

    driver.click("person");
    // The scene changes between question and reply. The indicator has to go all the same, but no
    // profile may open over the battle.
    Scenes::setState(Scenes::BATTLE_STATE);
    say(make<GetPlayerInfoRe>());
    EXPECT_FALSE(ui.mobilePersonView);
    EXPECT_FALSE(ui.loadView);
}

} // namespace
} // namespace qm
