// What effects do over time, without looking at them.
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/model/effect/particles/BioGrenadeTraceEffect.h"
#include "battle/logic/model/effect/particles/ElectricBlackHoleEffect.h"
#include "battle/logic/model/effect/particles/ElectricExplosionEffect.h"
#include "battle/logic/model/effect/particles/EvilTransformEffect.h"
#include "battle/logic/model/effect/particles/HealingEffect.h"
#include "battle/logic/model/effect/particles/LadderGrenadeExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleBangShakeEffect.h"
#include "battle/logic/model/effect/QMBattleKillerBoard.h"
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "platform/scene/Camera.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "tests/battle/SampleBattle.h"

#include <gmock/gmock.h>

using namespace qm;

namespace {

class EffectCourses : public testing::Test {
protected:
    /// The battle itself stands still.
    void play(int milliseconds) {
        // The clock and the effects move together. An update of 1 stands for 50 ms, so play(100)
        // passes 2.0.
        battle.clock.advance(milliseconds);
        effects().update(milliseconds / 50.0);
    }
    static QMBattleEffectController& effects() { return QMBattleEffectController::instance(); }
    // This is the scene's live list, not a copy: its size changes as effects come and go, and a
    // new object is found at its back.
    static const std::vector<Ref<Node3D>>& shown() {
        return QMBattle::getInstance()->world->scene->find("objects")->children();
    }
    // Hidden nodes are left out, so an object that stays in the scene but is switched off does not
    // count.
    static size_t shownNamed(const std::string& name) {
        return static_cast<size_t>(std::ranges::count_if(
            shown(), [&](const Ref<Node3D>& node) { return node->name == name && node->visible; }));
    }
    SampleBattle battle;
};

// No alpha can have this value, so it can mark the moment at which the object must have left the
// scene.
constexpr double GONE = -100;
struct Moment {
    int time;
    double alpha; // after that many milliseconds
};
// The moments must rise in time and be multiples of step, since time advances by whole steps and
// would otherwise overshoot the moment to be checked.
struct Course {
    const char* what;
    int step;
    std::function<void(QMBattleEffectController&)> start;
    std::vector<Moment> moments;
};
const Vector3 place{-1000, -316, 0}, up{0, 0, 1};

} // namespace

TEST_F(EffectCourses, DecalsFadeInTheirTime) {
    battle.playRobots();
    // The values follow from the change per step. A hole loses 0.25 each 50 ms after 3950, so 4000
    // gives 0.75 and 4150 reaches 0, but it stays in the scene, unseen, until 5000. Blood gains
    // 0.2 per step up to 1, then loses 0.05 per step from 2950, which ends at 0 after 20 steps, at
    // 3950.
    const Course courses[] = {
        {"hole",
         50,
         [](auto& all) { all.addBulletEffect(place, up); },
         {{50, 1}, {3950, 1}, {4000, 0.75}, {4200, 0}, {4950, 0}, {5000, GONE}}},
        {"cut", 50, [](auto& all) { all.addCutEffect(place, up); }, {{50, 1}, {4050, 0.5}, {5000, GONE}}},
        {"blood",
         50,
         [](auto& all) { all.addBloodstainEffect(place, up); },
         {{50, 0.2}, {200, 0.8}, {250, 1}, {2950, 1}, {3000, 0.95}, {3950, 0}, {4000, GONE}}},
        {"marsh",
         100,
         [](auto& all) { all.addPoisonMarsh(place, up); },
         {{100, 0.4}, {200, 0.8}, {900, 0.8}, {1000, 0.4}, {1100, 0}, {1300, GONE}}},
        {"charred",
         50,
         [](auto& all) { all.addExplosionEffect(1, place + up * 20); },
         {{50, 1}, {9950, 1}, {10000, 0.75}, {10200, 0}, {11950, 0}, {12000, GONE}}},
    };
    for (const Course& course : courses) {
        // A course must add exactly one object and take it away again at its end, so the next
        // course starts from the same count.
        const size_t before = shown().size();
        course.start(effects());
        ASSERT_EQ(shown().size(), before + 1) << course.what;
        // The reference is taken while the object is still the last in the list, and it is read at
        // the later moments of the course.
        const Ref<Material> material = shown().back().as<Mesh>()->surface(0).material;
        int time = 0;
        for (const Moment& moment : course.moments) {
            while (time < moment.time) play(course.step), time += course.step;
            if (moment.alpha == GONE) EXPECT_EQ(shown().size(), before) << course.what << " " << time;
            else EXPECT_NEAR(material->alpha, moment.alpha, 1e-6) << course.what << " " << time;
        }
    }
}

TEST_F(EffectCourses, NewBulletHolesReplaceTheOldest) {
    battle.playRobots();
    const size_t before = shown().size();
    // This fills the limit, so that the next hole has to take over an old one.
    for (int i = 0; i < QMBattleEffectController::MAX_SHOT_EFFECT; ++i) effects().addBulletEffect(place, up);
    const Ref<Node3D> first = shown()[before];
    play(4100);
    // The count stays the same and the first node moves by 100, so the oldest hole is used again
    // and no new one is made.
    effects().addBulletEffect(place + Vector3{100, 0, 0}, up);
    EXPECT_EQ(shown().size(), before + QMBattleEffectController::MAX_SHOT_EFFECT);
    EXPECT_EQ(first->x, place.x + 100);
    // The other holes are now 5100 ms old, past their end at 5000. The one used again is 1000 ms
    // old and has to remain.
    play(1000);
    EXPECT_EQ(shown().size(), before + 1) << "it began anew";
    effects().dispose();
    EXPECT_EQ(shown().size(), before);
}

TEST_F(EffectCourses, TracersLeaveTheirHolesWhereTheyEnd) {
    battle.playRobots();
    QMBattleTrajectoryEffect& tracers = QMBattleTrajectoryEffect::instance();
    const size_t before = shown().size();
    const Vector3 end = place + Vector3{2500, 0, 0};
    tracers.show(place, end, 300, true, end, up);
    // The tracer is visible for three updates and ends in the fourth. Until then it is the one
    // added object, so the hole must not appear early.
    for (int i = 0; i < 3; ++i) {
        tracers.update(1);
        EXPECT_EQ(shownNamed("gunlight"), 1u) << i;
    }
    EXPECT_EQ(shown().size(), before + 1);
    tracers.update(1); // it ends, and the hole comes
    EXPECT_EQ(shownNamed("gunlight"), 0u);
    ASSERT_EQ(shown().size(), before + 1);
    // The hole lies one unit off the surface, along the normal.
    EXPECT_EQ(shown().back()->position(), end + up);

    effects().dispose();
    // Sixty shots share at most MAX_NUM tracers. Once these have ended, the same number of holes
    // is left in their place.
    for (int i = 0; i < 60; ++i) tracers.show(place, end, 0, true, end, up);
    EXPECT_EQ(shown().size(), before + QMBattleTrajectoryEffect::MAX_NUM);
    for (int i = 0; i < 4; ++i) tracers.update(1);
    EXPECT_EQ(shown().size(), before + QMBattleTrajectoryEffect::MAX_NUM) << "only their holes";
}

TEST_F(EffectCourses, NearExplosionsShakeLonger) {
    battle.playRobots();
    // Steps are counted until the power is gone. The last two rows mark the border: at 2500 the
    // camera still shakes for 3 steps, at 2501 not at all.
    for (auto [distance, steps] : {std::pair{0.0, 9}, {1000.0, 7}, {2000.0, 4}, {2500.0, 3}, {2501.0, 0}}) {
        QMBattleBangShakeEffect shake;
        shake.active(distance);
        int count = 0;
        while (shake.bangShakePower() > 0) shake.update(1), ++count;
        EXPECT_EQ(count, steps) << distance;
    }
}

/// Above the killer for five seconds, of which it fades in the last.
TEST_F(EffectCourses, TheKillerIsMarkedForFiveSeconds) {
    battle.join(2);
    battle.playRobots();
    const Ref<QMBattleKillerBoard>& board = effects().killerBoard();
    const size_t before = shown().size();
    // A name that belongs to no player puts nothing into the scene.
    board->show("nobody");
    EXPECT_EQ(shown().size(), before);
    board->show("peer2");
    ASSERT_EQ(shown().size(), before + 1);
    const Ref<Sprite3D> sprite = shown().back().as<Sprite3D>();
    const Ref<Node3D>& killer = SampleBattle::player(2)->character()->model;
    // The killer moves after the board has appeared, so the positions checked below show that it
    // follows him.
    killer->x += 50;
    // Each step is 50 ms. The alpha stays 1 for 80 steps and then falls by 0.05 per step: 0.5
    // after 90, 0.05 after 99. The hundredth step, below, makes the five seconds full and removes
    // the board.
    for (auto [steps, alpha] : {std::pair{79, 1.0}, {1, 1.0}, {10, 0.5}, {9, 0.05}}) {
        for (int i = 0; i < steps; ++i) board->update(1);
        EXPECT_NEAR(sprite->material->alpha, alpha, 1e-6);
        EXPECT_EQ(sprite->position(), killer->position() + Vector3(0, 0, 200));
    }
    board->update(1);
    EXPECT_EQ(shown().size(), before);

    const Ref<QMBattleCharacter> comrade = SampleBattle::player(2)->character(); // who was infected by him is one
    // With a name board in the world the mark must make room for it. The lift is in originY: a
    // value of 1 means none, and the part above 1 times the height is the distance gained.
    QMBattle::getInstance()->world->addObject(comrade->nameBoard);
    board->show("peer2");
    board->update(1);
    EXPECT_GE((sprite->originY - 1) * sprite->height, 48) << "above the name";
}

/// In steps of 1/30 s, by the level of effects.
TEST_F(EffectCourses, ParticlesEndInTheirTime) {
    battle.playRobots();
    struct Life {
        // A function and not a finished effect, because the level is read when the effect is made
        // and each level needs a new one.
        Ref<ParticleEffect> (*make)();
        std::array<int, 3> steps;
    };
    const Life lives[] = {
        {[] { return Ref<ParticleEffect>(make<HealingEffect>(1)); }, {45, 49, 49}},
        {[] { return Ref<ParticleEffect>(make<EvilTransformEffect>()); }, {57, 57, 58}},
        {[] { return Ref<ParticleEffect>(make<LadderGrenadeExplosionEffect>(3)); }, {48, 48, 48}},
        {[] { return Ref<ParticleEffect>(make<ElectricBlackHoleEffect>(0)); }, {69, 69, 69}},
        {[] { return Ref<ParticleEffect>(make<ElectricBlackHoleEffect>(99)); }, {189, 189, 189}},
        {[] { return Ref<ParticleEffect>(make<BioGrenadeTraceEffect>(5)); }, {181, 181, 181}},
    };
    // The level must be set before make is called. The life is in seconds, so times 30 it gives
    // steps: 45 steps are 1.5 s.
    for (int32_t level : {0, 1, 2}) {
        QMBattle::getInstance()->setQuality(level);
        for (const Life& life : lives)
            EXPECT_NEAR(*life.make()->life * 30, life.steps[static_cast<size_t>(level)], 1e-6) << &life - lives;
    }
}

/// What the electric grenade leaves: a hole that pulls for some seconds, and then what it collapses into.
TEST_F(EffectCourses, AnElectricGrenadesHoleEndsInACollapse) {
    battle.playRobots();
    QMWorld& world = *QMBattle::getInstance()->world;
    // A reference to the live list, so the checks below see the hole leave and its successor
    // enter.
    const auto& running = ParticleSystem::instance().effects();
    auto hole = make<ElectricBlackHoleEffect>(2);
    hole->setPosition(place);
    world.addParticleEffect(hole);
    // Particles move on when the camera gathers what it draws, by the time that has passed on the
    // clock. Both calls are therefore needed, in this order.
    auto pass = [&](int milliseconds) {
        battle.clock.advance(milliseconds);
        world.camera()->buildDrawUnits();
    };
    // After 2200 ms the hole is still running. The next two passes take it over its end, and the
    // short second one leaves time for the collapse to take its place.
    for (int i = 0; i < 22; ++i) pass(100);
    ASSERT_EQ(running.size(), 1u);
    pass(200);
    pass(1);
    ASSERT_EQ(running.size(), 1u);
    EXPECT_TRUE(running[0].as<ElectricExplosionEffect>());
    EXPECT_EQ(running[0]->position(), place);
    pass(700);
    EXPECT_TRUE(running.empty());
}

TEST(KillerBoard, TheAceIsWhoLeads) {
    SampleBattle battle("gerenjingji");
    for (int i = 2; i <= 10; ++i) battle.join(2);
    battle.playOnServer();
    const Ref<QMBattleKillerBoard>& board = QMBattleEffectController::instance().killerBoard();
    // Most kills lead, then fewer deaths, and then the name that is greater as text. If the local
    // player leads, or nobody has a kill, there is no mark.
    struct Case {
        std::map<int32_t, std::pair<int32_t, int32_t>> records; // kills and deaths by battle id
        int32_t ace;                                            // 0: nobody
    };
    const Case cases[] = {
        {{}, 0},
        {{{2, {3, 0}}, {3, {4, 9}}}, 3},
        {{{2, {4, 2}}, {3, {4, 1}}}, 3},
        {{{9, {4, 1}}, {10, {4, 1}}}, 9}, // "9" is greater than "10"
        {{{1, {5, 9}}, {3, {4, 0}}}, 0},  // the local player leads
        {{{1, {4, 1}}, {3, {4, 2}}}, 0},
        {{{1, {4, 1}}, {3, {4, 1}}}, 3},
    };
    for (const Case& one : cases) {
        // All ten records are written for each case, so nothing is left over from the one before.
        for (int32_t bid = 1; bid <= 10; ++bid) {
            const auto record = SampleBattle::player(bid)->playerRecount();
            const auto found = one.records.find(bid);
            std::tie(record->totalKillCnt, record->totalDeadCnt) =
                found == one.records.end() ? std::pair{0, 0} : found->second;
            // The place tells who is marked: the sprite stands 15 to the side of its player, so an
            // x of 315 gives (315 - 15) / 100 = 3.
            SampleBattle::player(bid)->character()->model->x = bid * 100;
        }
        board->update(1);
        // A mark is the last object in the scene. If there is none, something else is last, the
        // cast to a sprite gives null and the result counts as 0.
        const Ref<Node3D>& last = QMBattle::getInstance()->world->scene->find("objects")->children().back();
        const Ref<Sprite3D> sprite = last.as<Sprite3D>();
        EXPECT_EQ(sprite ? toInt32((sprite->x - 15) / 100) : 0, one.ace) << &one - cases;
    }
    const auto& shown = QMBattle::getInstance()->world->scene->find("objects")->children();
    // Taken before show is called, since afterwards the killer's mark is the last object.
    const Ref<Sprite3D> ace = shown.back().as<Sprite3D>();
    board->show("peer3"); // who has killed the local player, and leads
    const Ref<Sprite3D> killer = shown.back().as<Sprite3D>();
    board->update(1);
    EXPECT_EQ(killer->originY, 1);
    // Both marks belong to one player here, so the killer's must start at least half the ace
    // mark's height above the place of that mark.
    EXPECT_GE(killer->z, ace->z + ace->height / 2);
}
