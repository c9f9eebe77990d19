#include "mvc/ui/main/ContainerView.h"
#include "tests/mvc/ui/StagedLobby.h"

using testing::ElementsAre;

namespace qm {
namespace {

TEST_F(DesktopLobby, StandsInTheMiddleOfTheWindow) {
    for (const char* name : {Names::SHOW_FANDC_VIEW, Names::SHOW_CONTAINER_VIEW, Names::SHOW_CONTAINER_VIEW})
        send(name);
    const Ref<DisplayObject> ground = ui.containerView, panels = ui.fAndCView;
    const auto& layers = UIManager::s().UI_CONTAINER;
    EXPECT_LT(layers->indexOf(ground), layers->indexOf(panels));
    shot("frame-ground");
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

/// Models and battles lead back by the names of the mobile screens.
TEST_F(DesktopLobby, AnswersForTheScreensOfTheMobileOne) {
    const struct {
        const char* heard;
        std::vector<std::string> sent;
    } cases[] = {
        {Names::MOBILE_SHOW_HOME_VIEW, {"SHOW_CHANNEL_SELECT 7"}},
        {Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN, {"SHOW_CHANNEL_SELECT 7"}},
        {Names::MOBILE_SHOW_TOPMENU_VIEW, {"SHOW_TOPMENU_VIEW 7"}},
        {Names::MOBILE_SHOW_PLAYERLIST_VIEW,
         {"SHOW_FANDC_VIEW 7", "SHOW_ROOM_INFO_VIEW 7", "SHOW_ROOM_ALL 7", "SHOW_FRIEND_VIEW 7", "SHOW_TALK_VIEW 7"}},
        {Names::MOBILE_SHOW_CHANNEL_VIEW, {"SHOW_HALL_ALL 7"}},
        {Names::MOBILE_SHOW_FREE_MODEL_VIEW, {"SHOW_CHANNEL_ALL 7"}},
        {Names::MOBILE_SHOW_STORE_VIEW, {"SHOW_STORE_VIEW 7"}},
        {Names::MOBILE_DISPOSE_STORE_VIEW, {"DISPOSE_STORE_VIEW 7"}},
        {Names::MOBILE_SHOW_PERSON_VIEW, {"SHOW_INFO_VIEW 7"}},
    };
    for (const auto& c : cases) {
        told();
        send(c.heard, 7);
        Lines ours; // what the screens send for their part has no such body
        for (const std::string& line : told())
            if (line.ends_with(" 7") && line != c.heard + std::string(" 7")) ours.push_back(line);
        EXPECT_EQ(ours, c.sent) << c.heard;
    }
}

} // namespace
} // namespace qm
