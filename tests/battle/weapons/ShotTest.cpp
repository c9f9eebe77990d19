/*
 * Fires single shots at an enemy 600 away and checks which part is hit, what walls do to the
 * damage, and that a fellow human can be hit in an infection battle. Every case goes through
 * shootAt(), which aims from the camera's real height.
 */
#include "platform/scene/Camera.h"
#include "tests/battle/weapons/Yard.h"

#include <numbers>

namespace qm {
namespace {

struct Shot : Yard {
    /// One shot at an enemy 600 away, aimed at a height over his feet.
    std::vector<Ref<HitOne>> shootAt(double height) {
        battle.bear(ENEMY, {600, 0, 0});
        battle.step(5);
        const Vector3 eye = SampleBattle::battle().world->camera()->position();
        // -90 is level. A target 60 below the eye gives atan(60 / 600), about 5.7 degrees, and so
        // -95.7.
        look(90, -90 - std::atan2(eye.z - height, 600) * 180 / std::numbers::pi);
        battle.step(5);
        battle.forget();
        man().turnAction(true, "normal");
        man().turnAction(false, "normal");
        // Taken before any step, so the hit must come from the key press itself; the steps after
        // it only let the weapon settle.
        const auto found = hits();
        battle.step(10);
        return found;
    }
};

TEST_F(Shot, hitsThePartThatItIsAimedAt) {
    for (const auto& [height, part] : {std::pair{158, "head"}, {120, "body"}, {40, "leg"}}) {
        const auto found = shootAt(height);
        ASSERT_EQ(found.size(), 1) << part;
        EXPECT_EQ(found[0]->id, ENEMY);
        EXPECT_EQ(found[0]->hiT, "cha");
        EXPECT_EQ(found[0]->hiW, part);
        EXPECT_GT(found[0]->dmgHp, 0);
    }
    EXPECT_TRUE(shootAt(260).empty());
}

TEST_F(Shot, goesThroughThinWallsAlone) {
    const int32_t free = shootAt(120).at(0)->dmgHp;
    // Same size and place as the wall further down, so the name alone decides whether the shot
    // passes.
    build({{"chuanqiang_1", {300, -200, 0}, {310, 200, 300}}});
    const auto through = shootAt(120);
    ASSERT_EQ(through.size(), 1);
    EXPECT_LT(through[0]->dmgHp, free);
    build({{"wall", {300, -200, 0}, {310, 200, 300}}});
    EXPECT_TRUE(shootAt(120).empty());
}

TEST_F(Shot, meetsFellowHumansOfAnInfectionBattle) {
    QMBattle::setBattleType(QMBattle::BATTLE_EVIL);
    ASSERT_FALSE(enemy().isEvil());
    const auto found = shootAt(120);
    ASSERT_EQ(found.size(), 1);
    EXPECT_EQ(found[0]->id, ENEMY);
}

} // namespace
} // namespace qm
