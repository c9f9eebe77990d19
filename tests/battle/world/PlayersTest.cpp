// Players of all kinds in a battle: played back, hit, killed and born again.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/model/camera/QMBattleHoverCamera.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/player/QMBattleRobotPlayer.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Camera.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/Hit.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

// 500 apart along y, so each sees the other exactly along the axis; the expected camera rotation
// of 0 after a kill rests on this.
const Vector3 HERE{0, -1500, 10}, THERE{0, -1000, 10};

// Two living players in a battle driven by the server: the local one has bid 1, the remote one bid
// 2. The steps after the births let both settle before a test begins.
struct Duel : testing::Test {
    SampleBattle battle;
    void SetUp() override {
        battle.join(2);
        battle.playOnServer();
        battle.bear(1, HERE);
        battle.bear(2, THERE);
        battle.step(4);
    }
    Ref<QMBattleNetPlayer> other() { return battle.controller().getNetPlayerByBid(2); }
    QMBattleLocalPlayer& local() { return *battle.controller().localPlayer; }
    // Hands the remote player one status directly, without a network. The time is in milliseconds
    // and the yaw in degrees, turned to radians here; y and z stay at his birthplace, so a path
    // varies only in x.
    void send(int32_t time, double x, double yaw) {
        auto unit = make<StatusUnit>();
        unit->deltaTime = time;
        unit->setExecutorStatus(StatusUnit::CHAPOSX, x);
        unit->setExecutorStatus(StatusUnit::CHAPOSY, -1000);
        unit->setExecutorStatus(StatusUnit::CHAPOSZ, 10);
        unit->setExecutorStatus(StatusUnit::CHAROTZ, GeometryUtil::toRad(yaw));
        other()->setGameStateClosure(unit);
    }
    // A hit as the server reports it: hp is what the victim has left, and s is 1 while he lives.
    // The 30 in dmgHp stays the same whatever hp says.
    static Ref<HitOne> hit(int32_t hp, const std::string& part = "body", double throughWall = 0,
                           const std::string& weapon = "305") {
        auto hit = make<HitOne>();
        hit->hp = hp;
        hit->s = hp > 0 ? 1 : 0;
        hit->hiW = part;
        hit->sj = throughWall;
        hit->wID = weapon;
        hit->dmgHp = 30;
        return hit;
    }
};

TEST_F(Duel, aRemotePlayerFollowsItsUnits) {
    // From 350 to 10 degrees is a turn of 20 through zero. Turning the long way would pass 180,
    // which the limit of 10.01 on the wrapped yaw would catch.
    send(10000, 0, 350);
    for (int i = 1; i <= 5; ++i) send(10000 + i * 200, i * 60, 10);

    std::vector<double> places, yaws;
    for (int step = 0; step < 40; ++step) {
        battle.step();
        places.push_back(other()->character()->model->x);
        yaws.push_back(std::abs(GeometryUtil::wrapDegrees(other()->character()->rotateZ)));
    }
    EXPECT_TRUE(std::is_sorted(places.begin(), places.end()));
    EXPECT_NEAR(places.back(), 300, 1);
    EXPECT_LE(*std::max_element(yaws.begin(), yaws.end()), 10.01); // the short way round
    // A second of units waits: it is made up for in less than one.
    EXPECT_GT(places[15], 240);
}

TEST_F(Duel, aRemotePlayerRunsEvenly) {
    double last = 0;
    // Units come every 100 ms and frames every 25 ms. At 0.24 per ms an even run moves 6 a frame,
    // so the limits 3 and 9 allow half of that either way.
    for (int time = 10000; time < 13000; time += 25) {
        if (time % 100 == 0) send(time, (time - 10000) * 0.24, 0);
        battle.clock.advance(25);
        // The argument counts in steps of 50 ms, so a frame of 25 ms is 0.5. It must agree with
        // what the clock was advanced by.
        battle.battle().onEnterFrame(0.5);
        // The exchange also runs in the frames skipped below, so that the first move checked is
        // that of one frame and not of the whole first second.
        const double x = other()->character()->model->x, moved = x - std::exchange(last, x);
        if (time < 11000) continue; // takes up the pace
        EXPECT_GT(moved, 3) << "stands still at " << time;
        EXPECT_LT(moved, 9) << "leaps at " << time;
    }
}

TEST_F(Duel, aRemotePlayersLegsMoveAsLongAsHeDoes) {
    constexpr int32_t frame = 16, stops = 12'000; // ms
    for (int time = 10'000; time < stops + 600; time += frame) {
        // 16 doesn't divide 200, so the remainder is seldom 0; being less than one frame picks
        // exactly one frame in each 200 ms, such as 10'000 and then 10'208.
        if (time % 200 < frame && time < stops)
            send(time, (time - 10'000) * 0.12, 90); // walks slowly, then isn't heard
        battle.clock.advance(frame);
        battle.battle().onEnterFrame(frame / 50.0);
        // He has to count as moving in the frames between two units as well. After the last unit
        // he has about 600 ms to come to rest.
        if (time > 11'000 && time < stops) EXPECT_TRUE(other()->character()->isMoving()) << "glides at " << time;
    }
    EXPECT_FALSE(other()->character()->isMoving()) << "runs on the spot";
}

TEST_F(Duel, aKillShowsByItsManner) {
    const struct {
        Ref<HitOne> hit;
        // Only a head shot has icons of its own: 3 in the open and 2 through a wall. A leg hit
        // through a wall shows the same 4 as a plain kill.
        int32_t icon;
    } cases[] = {{hit(0), 4}, {hit(0, "head"), 3}, {hit(0, "head", 0.4), 2}, {hit(0, "leg", 0.4), 4}};
    for (const auto& c : cases) {
        // Each case needs a new life to take. Forgetting afterwards drops what the birth told, so
        // that the one icon counted below belongs to this kill.
        battle.bear(2, THERE);
        battle.step();
        battle.forget();
        other()->hitByPlayer(c.hit, local().xid());
        EXPECT_EQ(other()->character()->hp, 0);
        const auto icons = battle.told<ShowKillIconData>();
        ASSERT_EQ(icons.size(), 1U);
        EXPECT_EQ(icons[0]->status, c.icon);
    }
    EXPECT_EQ(other()->playerRecount()->totalDeadCnt, 4);
    EXPECT_EQ(local().playerRecount()->damageOrKillRec.size(), 4); // one for each life
}

TEST_F(Duel, damageOfOneLifeAddsUp) {
    // The victim goes from 100 to 70, 40 and 0, so the record has to say 30 + 30 + 40 = 100.
    // Adding up dmgHp would give 90: the damage is taken from the fall of hp.
    other()->hitByPlayer(hit(70), local().xid());
    other()->hitByPlayer(hit(40), local().xid());
    other()->hitByPlayer(hit(0), local().xid());
    const Ref<PlayerRecordData> sent = local().playerRecount()->toStatus(true);
    ASSERT_EQ(sent->damageOrKillRec.size(), 1);
    EXPECT_EQ(sent->damageOrKillRec.at(0)->hp, 100);
    EXPECT_TRUE(sent->damageOrKillRec.at(0)->killed);
    // The status taken right after the first carries no records, so the same damage isn't reported
    // twice.
    EXPECT_TRUE(local().playerRecount()->toStatus(false)->damageOrKillRec.empty());
}

TEST_F(Duel, theLocalPlayerDiesAndIsBornAgain) {
    const Ref<QMBattleCameraController>& cameras = battle.battle().cameraController;
    EXPECT_FALSE(cameras->isHovering());
    battle.forget();
    // One hit has to reach both sides: the victim's deaths and foe, the killer's kills, the camera
    // and the head shot message are all checked without a step in between.
    local().hitByPlayer(hit(0, "head"), other()->xid());
    EXPECT_EQ(local().character()->hp, 0);
    EXPECT_EQ(local().foe, other()->bid());
    EXPECT_EQ(local().playerRecount()->totalDeadCnt, 1);
    EXPECT_EQ(other()->playerRecount()->totalKillCnt, 1);
    EXPECT_TRUE(cameras->isHovering());
    EXPECT_NEAR(cameras->hoverCamera->targetRotationZ, 0, 0.01); // towards +y, where the killer stands
    EXPECT_EQ(battle.told<HeadShotedData>().size(), 1U);

    battle.step(20);
    battle.bear(1, HERE);
    // Being born again gives the view back to the player's own eyes and starts the new life
    // invincible with full health.
    EXPECT_FALSE(cameras->isHovering());
    EXPECT_TRUE(local().isInvincible());
    EXPECT_EQ(local().character()->hp, 100);
}

TEST_F(Duel, theDeadLookUpFromAboveTheirBody) {
    local().hitByPlayer(hit(0), other()->xid());
    QMBattleHoverCamera& hover = *battle.battle().cameraController->hoverCamera;
    // Sets the pitch, gives the camera 20 steps to settle and returns its height above the point
    // it follows. A pitch of -90 is level and smaller values look down, so -120 lifts the camera,
    // while level and upward looks keep it at the body's height.
    const auto riseAt = [&](double pitch) {
        hover.targetRotationX = pitch;
        battle.step(20);
        return hover.camera()->z - hover.followPoint.z;
    };
    EXPECT_GT(riseAt(-120), 40);
    for (const double pitch : {-90, -30, 0}) EXPECT_NEAR(riseAt(pitch), 0, 0.1) << pitch;
}

TEST_F(Duel, whoLooksOnNeverLosesWhomHeWatches) {
    local().hitByPlayer(hit(0), other()->xid());
    QMBattleHoverCamera& hover = *battle.battle().cameraController->hoverCamera;
    // Both vectors have length 1, so a product above 0.9 means that he is within about 26 degrees
    // of the middle of the view. Each call itself takes 20 steps.
    const auto seesHim = [&] {
        battle.step(20);
        Vector3 view;
        hover.getDirection(view);
        return view.dot((hover.followPoint - hover.camera()->position()).normalised()) > 0.9;
    };
    // Both turns go far past any useful pitch, one up and one down; turnBy has to stop them while
    // he is still in view.
    for (const double pitch : {100, -400}) {
        hover.turnBy(pitch, 0);
        EXPECT_TRUE(seesHim()) << pitch;
    }
    // Setting the target directly goes past the limits of turnBy. The look up lasts through the
    // first 20 steps, and after 100 in all the camera has come back to him.
    hover.targetRotationX = -30; // up to a killer on a roof
    EXPECT_FALSE(seesHim());
    battle.step(60);
    EXPECT_TRUE(seesHim());
}

TEST_F(Duel, theDeadLookPastTheirBodyWhenAWallPushesThemIntoIt) {
    // Counts how often it is drawn. As a child of the character's model it shows whether the body
    // is drawn at all, which the visible flag can't tell.
    struct Limb : Node3D {
        int drawn = 0;
        void draw(DrawList& /*list*/, const Transform& /*toWorld*/) override { ++drawn; }
    };
    const Ref<Limb> limb = make<Limb>();
    local().character()->model->addChild(limb);
    local().hitByPlayer(hit(0), other()->xid());
    battle.step(20);
    const auto isSeen = [&] {
        battle.step();
        // Reading sets the count back to 0, so each answer concerns only the step just taken.
        return std::exchange(limb->drawn, 0) > 0;
    };
    EXPECT_TRUE(isSeen());
    // Brings the camera up to the body, as a wall behind it would. The body is left out of the
    // picture until the camera has moved off again, here within 20 steps.
    battle.battle().cameraController->hoverCamera->resetDistance();
    EXPECT_FALSE(isSeen());
    EXPECT_TRUE(local().character()->model->visible); // so that it goes on falling
    battle.step(20);
    EXPECT_TRUE(isSeen());
}

TEST_F(Duel, theCameraLooksThroughTheEyes) {
    const Camera& camera = *battle.battle().cameraController->currentCamera->camera();
    const QMBattleCharacter& character = *local().character();
    battle.step();
    // The model's position is at the feet, so the eye height is added. The tolerance of 5 leaves
    // room for small offsets of the view.
    const Vector3 eye = character.model->position() + Vector3{0, 0, character.getEyeHeight()};
    EXPECT_LT((camera.position() - eye).length(), 5);
    EXPECT_NEAR(camera.rotationX, -std::numbers::pi / 2, 0.01);
    EXPECT_TRUE(character.fpModel->visible);
    EXPECT_FALSE(character.tpModel->visible);

    QMBattleFirstPersonCamera& eyes = *battle.battle().cameraController->firstpersonCamera;
    // The kick has to show after one step, by more than 0.005, and fade completely within 40 more,
    // or repeated hits would leave the aim shifted.
    eyes.showHitShake(0.05, -0.05);
    battle.step();
    EXPECT_GT(camera.rotationX, -std::numbers::pi / 2 + 0.005);
    battle.step(40);
    EXPECT_NEAR(camera.rotationX, -std::numbers::pi / 2, 1e-6); // it has come back
}

TEST(RobotLives, comeBackByThemselves) {
    SampleBattle battle;
    battle.join(2);
    battle.playRobots();
    // Nobody calls bear here: with robots the battle itself brings both players to life in its
    // first step.
    battle.step();
    const Ref<QMBattleLocalPlayer> local = battle.controller().localPlayer;
    const Ref<QMBattleNetPlayer> robot = battle.controller().getNetPlayerByBid(2);
    EXPECT_EQ(local->character()->hp, 100); // in the first step
    EXPECT_EQ(robot->character()->hp, 100);

    // Gives up after 500 steps, so a player who never returns fails the comparison instead of
    // hanging the test. A hit that didn't kill would show as 0 steps.
    const auto stepsUntilAlive = [&](const IQMBattlePlayer& player) {
        int steps = 0;
        while (player.character()->hp <= 0 && steps < 500) battle.step(), ++steps;
        return steps;
    };
    auto deadly = make<HitOne>();
    // Only the weapon is set; that the hit is deadly rests on the default of hp. The same hit
    // serves for both victims.
    deadly->wID = "305";
    local->hitByPlayer(deadly, robot->xid());
    EXPECT_EQ(stepsUntilAlive(*local), 62);
    // Taken off first, so that the hit counts whatever protection the robot has at this moment.
    robot->setInvincible(false);
    robot->hitByPlayer(deadly, local->xid());
    EXPECT_EQ(stepsUntilAlive(*robot), 102);
}

} // namespace
} // namespace qm
