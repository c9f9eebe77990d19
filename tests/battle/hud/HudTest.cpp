#include "HudStage.h"

namespace qm {
namespace {

TEST_F(HudStage, Team) {
    enter();
    hud().updateHp(86, 40, 100, 100, true);
    hud().updateBullets(27, 90);
    hud().updateAmmoWeapon(1, 0, 0, 0);
    hud().updateAce(true, false);
    hud().updateKillIcon(4, false, 2);
    step();
    step(200);
    shot("team-720");
    resize(1920, 1080);
    step();
    shot("team-1080");
}

} // namespace
} // namespace qm
