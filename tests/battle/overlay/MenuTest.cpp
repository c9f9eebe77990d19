// The escape menu over a battle, and what it leads to.
#include "tests/battle/overlay/OverlayStage.h"

using namespace qm;

namespace {

using Init = BattleInitData;

struct Menu : OverlayStage {
    void open(int32_t initType = Init::INIT_BATTLE, int32_t mode = 0) {
        begin(initType, mode);
        render().ioManager->handleInput("27", true);
    }
};

} // namespace

TEST_F(Menu, ContinuesAndLeaves) {
    open();
    shot("menu");
    asked();
    told();
    driver.expect("btnExit.txtLabel", "退出战斗");
    driver.click("btnContinue");
    driver.absent("btnContinue");
    EXPECT_FALSE(overlay().isShowEsc());

    render().ioManager->handleInput("27", true);
    driver.click("btnExit");
    EXPECT_THAT(asked(), Contains("QuitLadderBattle"));
}
