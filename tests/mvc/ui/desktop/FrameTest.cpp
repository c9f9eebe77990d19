/*
 * Checks the frame around the lobby: where ground and panels lie in the window, and that names of
 * the mobile lobby open the desktop screens and the other way round. The layout test resizes the
 * stage and compares scale and offset with worked values. The others send a name and look at the
 * views, the scene state or the names that were sent on in answer.
 */
#include "config/MapConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "zgamenet/logicServerData/Login.h"

using testing::ElementsAre;

namespace qm {
namespace {

TEST_F(DesktopLobby, StandsInTheMiddleOfTheWindow) {
    // The ground comes after the panels and even twice, and still has to lie beneath them.
    for (const char* name : {Names::SHOW_FANDC_VIEW, Names::SHOW_CONTAINER_VIEW, Names::SHOW_CONTAINER_VIEW})
        send(name);
    const Ref<DisplayObject> ground = ui.containerView, panels = ui.fAndCView;
    const auto& layers = UIManager::s().UI_CONTAINER;
    EXPECT_LT(layers->indexOf(ground), layers->indexOf(panels));
    shot("frame-ground");
    // The lobby is laid out for 1920 x 1080 and takes the smaller of the two ratios. At 1280 x
    // 1024 that is 1280 / 1920 = 2/3, which makes it 720 high and leaves (1024 - 720) / 2 = 152
    // above it. At 2400 x 1080 the height decides: scale 1, and (2400 - 1920) / 2 = 240 to the
    // left.
    const struct {
        int width, height;
        double scale, x, y;
    } cases[] = {{1280, 720, 2 / 3., 0, 0}, {1280, 1024, 2 / 3., 0, 152}, {2400, 1080, 1, 240, 0}};
    for (const auto& c : cases) {
        stage->resize(c.width, c.height);
        EXPECT_DOUBLE_EQ(QMGameEngine::s().scaling, c.scale);
        for (const auto& layer : {ground, panels}) {
            EXPECT_DOUBLE_EQ(layer->scaleX(), c.scale) << c.width;
            EXPECT_EQ(std::pair(layer->x(), layer->y()), std::pair(c.x, c.y)) << c.width;
        }
    }
    send(Names::DISPOSE_CONTAINER_VIEW);
    EXPECT_FALSE(ground->parent());
}

struct Frame : DesktopLobby {
    // Room, mode and map all have to exist before the AI players are built from them.
    void enterRoom() {
        const Ref<RoomProxy> rooms = model<RoomProxy>();
        rooms->room = make<RoomVO>();
        rooms->room->mode = make<RoomSetVO>();
        rooms->room->mode->map = make<MapConfig>();
        rooms->buildAIPlayers();
    }
};

/// Models and battles lead back by the names of the mobile screens.
TEST_F(Frame, AnswersForTheScreensOfTheMobileLobby) {
    model<LoginProxy>()->loginResult = make<LoginRe>();
    const struct {
        const char* heard;
        std::function<bool()> stands;
        int32_t scene;
    } cases[] = {
        {Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN, [&] { return ui.channelSelectView && ui.menuView; }, 11},
        {Names::MOBILE_SHOW_FREE_MODEL_VIEW, [&] { return ui.channelView && ui.menuView; }, 7},
        {Names::MOBILE_SHOW_CHANNEL_VIEW, [&] { return ui.hallView && !ui.channelView; }, 1},
        {Names::MOBILE_SHOW_PLAYERLIST_VIEW, [&] { return ui.roomView && !ui.hallView; }, 2},
        {Names::MOBILE_SHOW_HOME_VIEW, [&] { return static_cast<bool>(ui.channelSelectView); }, 11},
    };
    // The cases build on each other and must keep their order: the hall, for one, has to replace
    // the channels that the case before it opened.
    for (const auto& c : cases) {
        if (c.heard == Names::MOBILE_SHOW_PLAYERLIST_VIEW) enterRoom();
        send(c.heard);
        EXPECT_TRUE(c.stands()) << c.heard;
        EXPECT_EQ(SceneStateConstants::state(), c.scene) << c.heard;
        // Clears the mode selection, so that the last case has to open it again and can't pass on
        // one left over.
        send(Names::DISPOSE_CHANNEL_SELECT);
    }
}

TEST_F(DesktopLobby, HandsOnWhatTheMobileScreensAreGiven) {
    const std::pair<const char*, const char*> cases[] = {{Names::MOBILE_SHOW_STORE_VIEW, "SHOW_STORE_VIEW 7"},
                                                         {Names::MOBILE_DISPOSE_STORE_VIEW, "DISPOSE_STORE_VIEW 7"},
                                                         {Names::MOBILE_SHOW_PERSON_VIEW, "SHOW_INFO_VIEW 7"}};
    for (const auto& [heard, sent] : cases) {
        // Empties the record first. The 7 shows that the body goes along with the new name.
        told();
        send(heard, 7);
        EXPECT_TRUE(told(sent)) << heard;
    }
}

/// Invitations name the screens of the desktop lobby.
TEST_F(MobileLobby, AnswersForTheScreensOfTheDesktopOne) {
    // The mobile home has to be up first; the desktop name then has to open the mobile channels
    // and no desktop view.
    send(Names::CHANNEL_START_GAME);
    EXPECT_TRUE(ui.mobileHomeView);
    send(Names::SHOW_CHANNEL_FREE);
    EXPECT_TRUE(ui.mobileChannelView);
    EXPECT_FALSE(ui.channelView);
}

} // namespace
} // namespace qm
