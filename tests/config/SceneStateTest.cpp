/*
 * Checks which scene changes SceneStateConstants announces to the panels through the facade. A
 * mediator registered for two notifications writes down the names it receives.
 */
#include "constants/SceneStateConstants.h"
#include "platform/mvc/Mvc.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Panels : Mediator {
    Panels() : Mediator("panels") {}
    std::vector<std::string> heard;
    std::vector<std::string> listNotificationInterests() override {
        return {"UPDATA_TALK_STATE", "UPDATA_FRIEND_STATE"};
    }
    void handleNotification(const Notification& notification) override { heard.push_back(notification.name); }
};

} // namespace

TEST(SceneStateConstants, PanelsHearOfEveryChangeButTheBattle) {
    auto facade = make<Facade>();
    auto panels = make<Panels>();
    facade->registerMediator(panels);
    // Hands over the names heard so far and leaves an empty list, so each check sees just what its
    // own step caused.
    auto heard = [&] { return std::exchange(panels->heard, {}); };

    SceneStateConstants::setState(SceneStateConstants::BATTLE_STATE);
    EXPECT_THAT(heard(), IsEmpty());
    EXPECT_EQ(SceneStateConstants::state(), 8);
    SceneStateConstants::setFuState(SceneStateConstants::STORE_STATE);
    EXPECT_THAT(heard(), ElementsAre("UPDATA_TALK_STATE", "UPDATA_FRIEND_STATE"));
    // The second round sets a state that is already set, and the panels must hear of it again.
    for (int i = 0; i < 2; ++i) {
        SceneStateConstants::setState(SceneStateConstants::MOBILE_HOME_STATE);
        EXPECT_THAT(heard(), ElementsAre("UPDATA_TALK_STATE", "UPDATA_FRIEND_STATE"));
    }
}
