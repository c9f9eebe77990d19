// The training course on its map, played as a new player would: with keys and looks alone.
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/training/fsm/QMTrainStateMachine.h"
#include "battle/logic/training/fsm/train/MoveToAreaState.h"
#include "battle/logic/training/fsm/train/ReturnToAreaState.h"
#include "battle/logic/training/QMTrainArrow.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Skin.h"
#include "tests/battle/SampleBattle.h"

#include <gmock/gmock.h>

using namespace qm;
using Points = QMTrainPointSet;

namespace {

// Each test gets a new battle with the training under way. Keys go straight into the training's
// input and `battle.step` lets time pass, so nothing happens between a press and its release
// unless a test steps.
class TrainingCourse : public testing::Test {
protected:
    static constexpr const char *W = "87", *S = "83", *A = "65", *D = "68", *SPACE = "32", *SHOT = "1001";

    // The training must be started first, as the keys are set in the config of the running battle.
    // Binding them here makes the codes used by the tests independent of what that config held.
    void SetUp() override {
        battle.playTraining();
        ToolConfig& keys = *SampleBattle::battle().userConfig;
        const auto bind = [](Ref<KeyCode>& key, const char* code) { key = make<KeyCode>(code, ""); };
        bind(keys.forward, W), bind(keys.back, S), bind(keys.left, A), bind(keys.right, D);
        bind(keys.jump, SPACE), bind(keys.shot, SHOT);
        bind(keys.switchPrimaryWeapon, "49"), bind(keys.switchSecondaryWeapon, "50");
        bind(keys.switchMeleeWeapon, "51"), bind(keys.switchThrowingWeapon, "52");
    }

    static QMTrain& training() { return *QMTrain::getInstance(); }
    // The states are shared objects, one for each exercise, so a comparison with those in
    // `states()` tells which one is current.
    static Ref<BaseState> state() { return training().stateMachine()->current_state; }
    static const BaseState::States& states() { return BaseState::s(); }
    static QMBattleLocalCharacter& man() { return *SampleBattle::controller().localPlayer->localCharacter(); }
    static Vector3 place() { return man().model->position(); }

    static void press(const char* key) { training().handleInput(key, true); }
    static void release(const char* key) { training().handleInput(key, false); }
    // A step is 50 ms, so 4 steps hold the key for 200 ms.
    void hold(const char* key, int steps) {
        press(key);
        battle.step(steps);
        release(key);
    }
    // Turns him at once: the current and the target rotation are set together, so no turning is
    // left for later steps. `fromHeight` is where the eyes are above his place.
    static void look(const Vector3& at, double fromHeight = 0) {
        const Vector3 way = at - place() - Vector3{0, 0, fromHeight};
        // Looking along -y is 0 degrees, since atan2(0, 1) is 0, and along +x it is 90.
        man().rotateZ = man().targetRotationZ = GeometryUtil::toDegree(std::atan2(way.x, -way.y));
        // A level view is -90; straight up gives 0 and straight down -180.
        man().rotateX = man().targetRotationX =
            -90 + GeometryUtil::toDegree(std::atan2(way.z, std::hypot(way.x, way.y)));
    }
    /// Straight there, and how near he got in that time.
    double walk(const Vector3& to, int steps = 400) {
        const auto left = [&] { return GeometryUtil::horizontalDistance(place(), to); };
        press(W);
        // Stops within 30 of the goal or when the steps are used up; 400 of them are 20 s. The
        // callers accept less than 40, which leaves some room for what he still slides.
        for (int i = 0; i < steps && left() > 30; ++i) {
            // The view is set anew at each step, so he finds his way again after a wall has pushed
            // him aside. Taking his own height for the goal keeps it level.
            look({to.x, to.y, place().z});
            battle.step();
        }
        release(W);
        return left();
    }
    std::vector<std::string> bonuses() {
        std::vector<std::string> kinds;
        for (const auto& bonus : battle.told<TrainShowBonusData>()) kinds.push_back(bonus->txt);
        return kinds;
    }
    std::vector<std::string> tips() {
        std::vector<std::string> titles;
        for (const auto& tip : battle.told<TrainShowMainTipData>()) titles.push_back(tip->txt1);
        return titles;
    }

    SampleBattle battle{"duikang", "xinshouyindao"};
};

} // namespace

TEST_F(TrainingCourse, IsPassedFromItsBeginToItsEnd) {
    battle.step(20);
    ASSERT_EQ(state(), states().STATE_IntroductionState);
    press(SHOT);
    release(SHOT);
    battle.step();
    EXPECT_EQ(state(), states().STATE_IntroductionState) << "the view takes no input yet";
    training().isFullScreenInteractive = true;
    battle.step();

    ASSERT_EQ(state(), states().STATE_MoveLeftState);
    hold(A, 4);
    ASSERT_EQ(state(), states().STATE_MoveRightState);
    hold(D, 4);
    ASSERT_EQ(state(), states().STATE_MoveForwardState);
    hold(W, 4);
    ASSERT_EQ(state(), states().STATE_MoveBackState);
    hold(S, 4);
    ASSERT_EQ(state(), states().STATE_MoveAlongLineState);
    // Five rewards for five states left behind: the introduction and the four directions.
    EXPECT_THAT(bonuses(), testing::ElementsAre("exp200", "exp200", "exp200", "exp200", "exp200"));
    battle.forget();

    walk(Points::AWARDBOXES[0]);
    EXPECT_EQ(state(), states().STATE_JumpPassState);
    EXPECT_THAT(bonuses(), testing::ElementsAre("gb1000"));
    walk({-4155, -800}, 60);
    EXPECT_EQ(state(), states().STATE_JumpPassState) << "nobody walks over the barrier";
    press(W);
    // W stays down while the space bar is pressed anew every 20 steps, at 0, 20 and 40. That makes
    // up to three jumps, in case the first comes too far from the barrier.
    for (int i = 0; i < 60 && state() == states().STATE_JumpPassState; ++i) {
        if (i % 20 == 0) press(SPACE);
        battle.step();
        release(SPACE);
    }
    release(W);
    ASSERT_EQ(state(), states().STATE_MoveToArea);

    // `walk` knows only straight lines, so the corner behind the barrier needs a goal of its own.
    for (const Vector3& to : {Vector3{-4155, -1070}, Points::TRAIN_SHOOT_LOCATION}) EXPECT_LT(walk(to), 40);
    ASSERT_EQ(state(), states().STATE_NormalShootState);
    for (int shot = 0; shot < 60 && state() == states().STATE_NormalShootState; ++shot) {
        // Aims from the eyes, not from the feet, and does so before every shot, so that a change
        // of the view can't add up over the series.
        look(Points::SHOT_TARGET1_CENTER, man().getEyeHeight());
        hold(SHOT, 1);
        battle.step(15);
    }
    ASSERT_EQ(state(), states().STATE_MoveToArea);

    EXPECT_LT(walk(Points::TRAIN_GRENADE_LOCATION), 40);
    ASSERT_EQ(state(), states().STATE_GrenadeState);
    // 30 steps, or 1.5 s, for changing to the grenade before it is aimed and thrown.
    hold("52", 30);
    look(Points::ARROW_TARGET_GRENADE, man().getEyeHeight()); // over the low wall before it
    hold(SHOT, 20);
    // Another 4 s for the grenade to fly and go off.
    battle.step(80);
    ASSERT_EQ(state(), states().STATE_MoveToArea);

    EXPECT_LT(walk({1082, -800}), 40);
    ASSERT_EQ(state(), states().STATE_CutState);
    hold("51", 30);
    look(Points::CUT_TARGET1_CENTER, man().getEyeHeight());
    press(SHOT);
    // The button stays down until the exercise is passed, for 20 s at most.
    for (int i = 0; i < 400 && state() == states().STATE_CutState; ++i) battle.step();
    release(SHOT);
    ASSERT_EQ(state(), states().STATE_OverState);

    battle.forget();
    battle.step(21);
    EXPECT_THAT(tips(), testing::ElementsAre("train_task_complete_title"));
    training().quit();
    ASSERT_EQ(battle.told<TrainEndData>().size(), 1u);
    // 1 marks a course that was passed; leaving in the middle gives 2.
    EXPECT_EQ(battle.told<TrainEndData>()[0]->tp, 1);
}

TEST_F(TrainingCourse, BringsBackWhoRunsAway) {
    training().isFullScreenInteractive = true;
    battle.step(2);
    man().model->setPosition({-5000, 2000, -700}); // through the wall
    battle.step();
    EXPECT_NEAR(place().x, -3765, 1) << "put back";
    ASSERT_EQ(state(), states().STATE_ReturnToAreaState);
    EXPECT_THAT(tips(), testing::Contains("train_return_to_move_title"));
    EXPECT_EQ(training().arrow()->state, QMTrainArrow::STATE_NAVIGATE);
    EXPECT_EQ(training().arrow()->target, Points::TRAIN_MOVE_LOCATION);
    // The way back leads to the exercise that was interrupted, not to the first state of the
    // course.
    battle.step(2);
    EXPECT_EQ(state(), states().STATE_MoveLeftState);

    // A hold of 50 ms is none yet, and what was pressed before counts from the next press on.
    hold(A, 1);
    EXPECT_EQ(state(), states().STATE_MoveLeftState);
    // D goes down while the exercise still asks for A, and it isn't released. The next exercise
    // asks for D, but even ten more steps with it down don't count.
    press(D);
    hold(A, 2);
    ASSERT_EQ(state(), states().STATE_MoveRightState);
    battle.step(10);
    EXPECT_EQ(state(), states().STATE_MoveRightState);

    // What is let go on the way back isn't held any more.
    press(D);
    // D was pressed anew just before, so it would count now if he hadn't been moved away in the
    // same moment.
    man().model->setPosition({-5000, 2000, -700});
    battle.step();
    ASSERT_EQ(state(), states().STATE_ReturnToAreaState);
    release(D);
    // More than enough steps to return and to pass, had D still been taken as held.
    battle.step(12);
    EXPECT_EQ(state(), states().STATE_MoveRightState);

    training().quit();
    ASSERT_EQ(battle.told<TrainEndData>().size(), 1u);
    EXPECT_EQ(battle.told<TrainEndData>()[0]->tp, 2);
    // Lets whatever is still due after leaving run out. Nothing is compared any more; it must only
    // not fail.
    battle.clock.advance(2000);
}

TEST_F(TrainingCourse, TheListOfPlayersClosesWithItsExercise) {
    training().isFullScreenInteractive = true;
    battle.step(2);
    constexpr const char* TAB = "9";
    press(TAB);
    // The exercise ends while the list is still open. That alone must close it, and the later
    // release of its key must not close it a second time.
    hold(A, 4);
    release(TAB);
    ASSERT_EQ(state(), states().STATE_MoveRightState);
    std::vector<int32_t> commands;
    for (const auto& told : battle.told<TrainUIData>())
        if (told->cmd == TrainUIData::CMD_SHOWTABVIEW || told->cmd == TrainUIData::CMD_DISPOSETABVIEW)
            commands.push_back(told->cmd);
    EXPECT_THAT(commands, testing::ElementsAre(TrainUIData::CMD_SHOWTABVIEW, TrainUIData::CMD_DISPOSETABVIEW));
}

TEST_F(TrainingCourse, EndsTheLineWhereTheGroundEnds) {
    training().isFullScreenInteractive = true;
    battle.step(2);
    // Setting the state directly skips the exercises before it.
    training().stateMachine()->current_state = states().STATE_MoveAlongLineState;
    man().model->setPosition({-3765, -693, -732}); // beside the end of the line, and beside what is behind the barrier
    battle.forget();
    // One step ends the line and the next one the way to the barrier, so both titles appear in
    // turn, with a single reward.
    battle.step();
    EXPECT_EQ(state(), states().STATE_MoveToArea);
    battle.step();
    EXPECT_EQ(state(), states().STATE_JumpPassState);
    EXPECT_THAT(bonuses(), testing::ElementsAre("exp200"));
    EXPECT_THAT(tips(), testing::ElementsAre("train_task_move_to_barrier_title", "train_task_jump_pass_barrier_title"));
}

TEST_F(TrainingCourse, WhoLeansOnTheWallOfAStandStaysInIt) {
    training().isFullScreenInteractive = true;
    battle.step(2);
    // `left` and `right` are the x at the two ends of a stand, where he is most likely to be taken
    // for somebody who has left it.
    const struct {
        Ref<BaseState> exercise;
        Vector3 place;
        double left, right;
    } stands[] = {{states().STATE_NormalShootState, Points::TRAIN_SHOOT_LOCATION, -2000, -1100},
                  {states().STATE_GrenadeState, Points::TRAIN_GRENADE_LOCATION, -650, 450},
                  {states().STATE_CutState, Points::TRAIN_CUT_LOCATION, 900, 1700}};
    for (const auto& stand : stands)
        for (const double x : {stand.left, stand.right}) {
            man().model->setPosition({x, stand.place.y, stand.place.z});
            training().stateMachine()->current_state = stand.exercise;
            // He pushes on towards y = 0 for 3 s, and the wall has to stop him before the exercise
            // counts him as gone.
            walk({x, 0}, 60);
            EXPECT_EQ(state(), stand.exercise) << "at " << x << ", " << place().y;
        }
}

TEST_F(TrainingCourse, CountsShotsOfWhoStandsInItsPlace) {
    training().isFullScreenInteractive = true;
    battle.step(2);
    training().stateMachine()->current_state = states().STATE_NormalShootState;
    man().model->setPosition(Points::TRAIN_SHOOT_LOCATION);
    battle.step();
    QMTrainRecord& record = *training().trainRecord();
    // Sets where a shot has struck, without firing one, and gives the hits counted after one step.
    const auto shoot = [&](const Vector3& at) {
        record.setShootPosition(at);
        battle.step();
        return record.shootHitTimes;
    };
    const int32_t before = record.shootHitTimes;
    // The edge of the target is outside: 89 above its middle counts, 90 doesn't.
    EXPECT_EQ(shoot(Points::SHOT_TARGET3_CENTER + Vector3{0, 0, 89}), before + 1);
    EXPECT_EQ(shoot(Points::SHOT_TARGET3_CENTER + Vector3{0, 0, 90}), before + 1);
    man().setIsSquatingDown(true);
    // Even the middle of a target isn't counted while he squats.
    EXPECT_EQ(shoot(Points::SHOT_TARGET1_CENTER), before + 1);
    man().setIsSquatingDown(false);
    // Standing up again must not make the former shot count belatedly: a place of impact is good
    // for one step only.
    battle.step();
    EXPECT_EQ(record.shootHitTimes, before + 1) << "one step, one hit";

    man().model->setPosition({-1550, -1400, -732}); // and back: it begins anew
    battle.step();
    EXPECT_EQ(state(), states().STATE_ReturnToAreaState);
    man().model->setPosition(Points::TRAIN_SHOOT_LOCATION);
    battle.step();
    EXPECT_EQ(state(), states().STATE_NormalShootState);
    // Leaving the stand costs the hits made so far, as the exercise begins again from 0.
    EXPECT_EQ(record.shootHitTimes, 0);
}

TEST_F(TrainingCourse, AnArrowShowsTheWay) {
    QMTrainArrow& arrow = *training().arrow();
    EXPECT_FALSE(arrow.model->visible) << "in the first picture";
    battle.step();
    EXPECT_FALSE(arrow.model->visible);
    training().isFullScreenInteractive = true;
    battle.step(2);
    ASSERT_TRUE(arrow.model->visible);
    // The model's own x axis is the way in which the arrow points, here turned into the world's
    // directions.
    const auto points = [&] { return arrow.model->transform().direction({2, 0, 0}); };
    EXPECT_GT(points().x, 0.9) << "left of who looks along -y";
    // It floats 600 before him, along the -y he looks in.
    EXPECT_NEAR(arrow.model->y, place().y - 600, 1);

    arrow.state = QMTrainArrow::STATE_FLYING;
    arrow.flyTargetState = QMTrainArrow::STATE_POINT;
    arrow.flyTargetPosition = place();
    // The goal of the flight is 300 above the place that was set, so that is where the distance is
    // measured to.
    const double before = GeometryUtil::distance(arrow.model->position(), place() + Vector3{0, 0, 300});
    battle.step();
    // A flying arrow comes 60 nearer with each step.
    EXPECT_NEAR(GeometryUtil::distance(arrow.model->position(), place() + Vector3{0, 0, 300}), before - 60, 1);
    // With the step before, that is 21 times 60, or up to 1260, enough to arrive. It then takes
    // the state it was given for the end of its flight and points down.
    battle.step(20);
    EXPECT_EQ(arrow.state, QMTrainArrow::STATE_POINT);
    EXPECT_LT(points().z, -0.9);
}
