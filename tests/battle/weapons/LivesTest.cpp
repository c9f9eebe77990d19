// Whatever a player was doing when a life ended, the next one begins like the first.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "platform/scene/Camera.h"
#include "tests/battle/weapons/Yard.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

#include <random>

namespace qm {
namespace {

// Puts the local character through random actions, and lets mirror() play the server that passes
// them on to the enemy.
struct Lives : Yard {
    // A fixed seed, and a fresh fixture for each test, so a failing round comes back in the next
    // run.
    std::mt19937 engine{11};
    // With 4 the messages of steps 1 to 4 are handed over together after the fourth.
    int together = 1, stepped = 0; // so many steps' calls arrive at once
    // From 0 to count - 1, so draw(3) > 0 holds two times in three.
    int draw(int count) { return std::uniform_int_distribution(0, count - 1)(engine); }

    void give(int32_t weapon) {
        battle.content.addWeapon(weapon);
        const auto made = QMWeaponPoolUtil::instance().popWeapon(PropConfig::instance().getWeapon(weapon),
                                                                 SampleBattle::controller().localPlayer->character());
        // The weapon is only laid into the package, not taken in hand; a test that wants to shoot
        // with it still has to ask for its slot.
        made->deactive();
        man().weaponList[1][made->slot = QMBattleCharacter::PACKAGE_SLOT_SECONDARY] = made;
    }
    void doSomething() {
        // The shot stands here twice, so that it is drawn twice as often as the others.
        static const char* const actions[] = {"forward", "backward", "leftward", "jump",   "squat",
                                              "slow",    "normal",   "special",  "reload", "normal"};
        // 0 to 9 pick an action, pressed two times in three and otherwise let go, even if it was
        // never pressed. 10 to 12 change the weapon.
        const int choice = draw(13);
        if (choice < 10) man().turnAction(draw(3) > 0, actions[choice]);
        else man().proposeChangeWeaponIndex(3 + draw(2));
        // With 12 a second change is asked for before a single step has passed, so it meets the
        // first one unfinished.
        if (choice == 12) man().proposeChangeWeaponIndex(draw(3));
        // 1 to 15 steps, often too few for the action to end before the next one begins.
        mirror(1 + draw(15));
    }
    void fall() {
        // The player is passed as the source of his own hit, so no enemy is needed to end the
        // life.
        const auto hit = make<HitOne>();
        hit->wID = "zisha";
        SampleBattle::controller().localPlayer->hitByPlayer(hit, SampleBattle::controller().localPlayer->xid());
    }
    /// The other player does all that the local one's client tells, in the same order.
    void mirror(int steps) {
        for (; steps > 0; --steps) {
            battle.step();
            // stepped counts on across calls, so four calls of mirror(1) hand over as much as one
            // mirror(4). Until then the messages stay in the battle's record.
            if (++stepped % together != 0) continue;
            const auto all = battle.told<NetData>();
            // The messages are held in all by now; clearing the record keeps the next round from
            // replaying them.
            battle.forget();
            for (const Ref<NetData>& told : all) {
                if (const auto call = told.as<BroadcastRPCData>()) {
                    // Skips the first byte, as createRPC() is to read from the one after it.
                    call->data->setPosition(1);
                    const Ref<RPC> rpc = RPC::createRPC(*call->data);
                    // The call was made for the local player; with the other id handle() applies
                    // it to the enemy.
                    rpc->bid = ENEMY;
                    rpc->handle();
                } else if (const auto change = told.as<BtlChgWpData>()) {
                    change->data->setPosition(0);
                    // The client sends a request but handles a reply, so the reply is built from
                    // the request's weapon and the enemy's id.
                    auto message = make<BattleChangeWeaponReB>();
                    message->bid = ENEMY;
                    message->wp = BattleChangeWeapon::decode(*change->data)->wp;
                    SampleBattle::controller().handleChangeWeaponRe(message);
                } else if (const auto thrown = told.as<FireInTheHoleData>()) {
                    thrown->data->setPosition(0);
                    const auto request = FireInTheHole::decode(*thrown->data);
                    auto message = make<FireInTheHoleReB>();
                    message->bid = ENEMY;
                    // The enemy stands 1500 further along x, so a throw from x = 20 has to start
                    // at 1520 for him. Direction and speed stay the same.
                    message->x = request->x + 1500, message->y = request->y, message->z = request->z;
                    message->dx = request->dx, message->dy = request->dy, message->dz = request->dz;
                    message->v = request->v;
                    message->wp = request->wp;
                    SampleBattle::controller().handleFireInTheHoleReB(message);
                }
            }
        }
    }
    // Names every action that these tests press, with the skill of the infected too. No step is
    // run, so all keys go up at the same moment.
    void letGo() {
        for (const char* action :
             {"forward", "backward", "leftward", "jump", "squat", "slow", "normal", "special", "reload", "skill"})
            man().turnAction(false, action);
    }
};

TEST_F(Lives, comeToRestWhenKeysAreLetGo) {
    static constexpr int32_t weapons[] = {601, 101, 705, 1};
    for (int round = 0; round < 5; ++round) {
        give(weapons[draw(4)]);
        battle.bear(SampleBattle::LOCAL, {});
        look(90);
        battle.step(20);
        // Counts down to 0 inclusive: 1 to 15 actions.
        for (int i = draw(15); i >= 0; --i) doSomething();
        letGo();
        look(90);
        // The text is built before the long wait, so a failure names the state in which the keys
        // were let go.
        SCOPED_TRACE(toText(round) + ": " + man().state() + " with " +
                     toText(man().currentWeapon ? gun().vo()->id : 0));
        // Long enough for a reload or a change of weapon to run out, after which nothing may be
        // left but idling.
        battle.step(160);
        ASSERT_TRUE(man().currentWeapon);
        EXPECT_EQ(man().state(), QMBattleCharacter::STATE_IDLE);
        EXPECT_EQ(man().lowerState(), QMBattleCharacter::STATE_IDLE);
        EXPECT_FALSE(man().isSquatingDown());
        EXPECT_FALSE(man().isMovingSlowly);
        // A small number may remain, but buffs must not pile up from round to round.
        EXPECT_LT(man().buffs.size(), 3U);
        // Looking idle is not enough: the weapon must also answer to a shot, which is tried next.
        const int32_t rounds = gun().clipBulletsNumber;
        battle.forget();
        man().turnAction(true, "normal");
        battle.step(20);
        man().turnAction(false, "normal");
        battle.step(60);
        const int32_t id = gun().vo()->id;
        // A throw has already shown an answer. Otherwise either the clip differs or an update of
        // bullets was told, which also covers a clip refilled to the same number.
        if (id != 901 && battle.told<FireInTheHoleData>().empty()) {
            EXPECT_TRUE(gun().clipBulletsNumber != rounds || !battle.told<UpdateBulletsData>().empty());
        }
        // An EXPECT goes on after a failure; this stops at the first bad round, before later ones
        // bury its trace.
        if (HasFailure()) return;
        battle.forget();
    }
}

TEST_F(Lives, ofRemotePlayersEndTheirActionsToo) {
    static constexpr int32_t weapons[] = {601, 101, 705, 1};
    battle.bear(ENEMY, {1500, 0, 0});
    for (int round = 0; round < 5; ++round) {
        give(weapons[draw(4)]);
        battle.bear(SampleBattle::LOCAL, {});
        battle.bear(ENEMY, {1500, 0, 0});
        look(90);
        // Steps go through mirror() here, since a plain step would leave the enemy without the
        // messages.
        mirror(20);
        for (int i = draw(15); i >= 0; --i) doSomething();
        letGo();
        const auto nameOf = [](QMBattleCharacter& who) {
            return who.state() + " with " + toText(who.currentWeapon ? who.currentWeapon->vo()->id : 0);
        };
        SCOPED_TRACE(toText(round) + ": " + nameOf(man()) + ", other " + nameOf(enemy()));
        man().model->setPosition({});
        look(90);
        mirror(200);
        ASSERT_TRUE(enemy().currentWeapon);
        EXPECT_EQ(enemy().currentWeapon->vo()->id, gun().vo()->id);
        EXPECT_EQ(enemy().state(), QMBattleCharacter::STATE_IDLE);
        EXPECT_EQ(enemy().lowerState(), QMBattleCharacter::STATE_IDLE);
        EXPECT_FALSE(enemy().isSquatingDown());
        EXPECT_LT(enemy().buffs.size(), 3U);
        EXPECT_TRUE(enemy().currentWeapon->model()->visible);
        if (HasFailure()) return;
    }
}

TEST_F(Lives, ofRemotePlayersShowEveryShot) {
    battle.bear(ENEMY, {1500, 0, 0});
    give(1);
    man().proposeChangeWeaponSlot(QMBattleCharacter::PACKAGE_SLOT_SECONDARY);
    // Gives the change of weapon time to finish on both sides; the two asserts below make sure of
    // it before shots are counted.
    mirror(40);
    ASSERT_EQ(gun().vo()->id, 1);
    ASSERT_EQ(enemy().currentWeapon->vo()->id, 1);
    for (int steps : {1, 4}) {
        together = steps;
        const int32_t own = gun().clipBulletsNumber, theirs = enemy().currentWeapon->clipBulletsNumber;
        // Even turns press and odd ones release, until five rounds are gone. With four steps
        // together, two presses and two releases reach the enemy at once, and none may be lost.
        for (int i = 0; gun().clipBulletsNumber > own - 5; ++i) { // as quickly as fingers can
            man().turnAction(i % 2 == 0, "normal");
            mirror(1);
        }
        man().turnAction(false, "normal");
        // 24 steps contain six multiples of 4, so the last shots are handed over as well.
        mirror(24);
        // Compares the rounds spent, not those left, as the clips need not have started equal.
        EXPECT_EQ(theirs - enemy().currentWeapon->clipBulletsNumber, own - gun().clipBulletsNumber) << steps;
    }
}

TEST_F(Lives, startWithTheSameSpeedAndBuffs) {
    // Taken from the untouched first life, as the measure for all that follow.
    const double speed = man().speed();
    const size_t buffs = man().buffs.size();
    const auto& cameras = *SampleBattle::battle().cameraController;
    static constexpr int32_t weapons[] = {601, 101, 705, 1};
    static constexpr int32_t infected[] = {3001, 3002};
    for (const int32_t role : infected) battle.content.addInfected(role);
    battle.content.addWeapon(820); // what one of them spits
    for (int life = 0; life < 10; ++life) {
        give(weapons[draw(4)]);
        for (int i = draw(12); i >= 0; --i) doSomething();
        if (draw(3) == 0) { // infected on the way
            man().changeRole(infected[draw(2)], 2, 500, 0);
            for (int i = draw(8); i >= 0; --i) {
                man().turnAction(draw(3) > 0, "skill");
                doSomething();
            }
        }
        const std::string was = man().state() + " with " + toText(man().currentWeapon ? gun().vo()->id : 0);
        SCOPED_TRACE(toText(life) + ": " + was);
        // 0 lets the keys go before dying, 1 dies with them held, and 2 starts the new life
        // without dying, keys still held.
        const int end = draw(3);
        if (end == 0) letGo();
        // 0 to 39 steps, so the next life may begin in the midst of the fall or long after it.
        if (end < 2) fall(), battle.step(draw(40));
        if (end < 2) letGo(); // the dead let go
        battle.bear(SampleBattle::LOCAL, {});
        if (end == 2) letGo();
        look(90);
        battle.step(60);

        ASSERT_TRUE(man().currentWeapon);
        // A new life brings its own weapon, not the one that give() laid into the package.
        ASSERT_EQ(gun().vo()->id, 305);
        EXPECT_EQ(man().state(), QMBattleCharacter::STATE_IDLE);
        EXPECT_EQ(man().lowerState(), QMBattleCharacter::STATE_IDLE);
        EXPECT_NEAR(man().speed(), speed, 1e-6);
        EXPECT_EQ(man().buffs.size(), buffs);
        EXPECT_NEAR(cameras.firstpersonCamera->camera()->fov, cameras.firstpersonCamera->defaultFov, 1e-6);
        EXPECT_TRUE(gun().model()->visible);
        EXPECT_TRUE(gun().fpModel->visible);
        EXPECT_TRUE(man().fpModel->visible);
        EXPECT_EQ(gun().clipBulletsNumber, gun().clipCapacity);
        EXPECT_FALSE(man().isSquatingDown());
        // The clip was just found full, so a smaller number afterwards proves that the new life
        // can shoot.
        hold("normal", 2);
        release("normal", 20);
        EXPECT_LT(gun().clipBulletsNumber, gun().clipCapacity);
        if (HasFailure()) return;
        battle.forget();
    }
}

} // namespace
} // namespace qm
