/*
 * Drives the local player through the actions of a life and checks the outcome: clips, weapons and
 * packages, ammunition, hits, death and the aim's help. Actions go in through turnAction or the
 * propose methods, battle.step lets them take effect, and results are read from the character or
 * from the messages that the battle told. Those messages gather until forget is called, so a test
 * that counts them has to clear them first. A held key stays held until it is released, and bear
 * begins a new life.
 */
#include "tests/battle/characters/Fight.h"

#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

using namespace qm;
using testing::ElementsAre;

using LocalCharacter = Fight;

TEST_F(LocalCharacter, playsTheAnimationsOfItsActions) {
    begin();
    EXPECT_TRUE(own().fpModel->visible);
    EXPECT_FALSE(own().tpModel->visible);
    EXPECT_EQ(armsClip(own()), "daiji");

    const Vector3 from = own().model->position();
    own().turnAction(true, "forward");
    battle.step(10);
    EXPECT_GT((own().model->position() - from).length(), 50);
    EXPECT_EQ(own().state(), "run");
    EXPECT_EQ(armsClip(own()), "paodong");

    // He is still running here, so the body is seen in the same action that the arms showed
    // before.
    lookFromOutside();
    EXPECT_FALSE(own().fpModel->visible);
    EXPECT_TRUE(own().tpModel->visible);
    EXPECT_EQ(upperClip(own()), "pao");
    EXPECT_EQ(lowerClip(own()), "zhanliqianpao");

    // Taken before the jump, as the reference for both the rise and the landing.
    const double ground = own().model->z;
    own().turnAction(true, "jump");
    battle.step(4);
    EXPECT_GT(own().model->z, ground + 20);
    EXPECT_EQ(lowerClip(own()), "tiao");
    // Forward is let go in the air, so he lands in the idle pose instead of running on.
    own().turnAction(false, "forward");
    battle.step(30);
    EXPECT_NEAR(own().model->z, ground, 2);
    EXPECT_EQ(upperClip(own()), "daiji");
    EXPECT_EQ(lowerClip(own()), "zhanlidaiji");
}

TEST_F(LocalCharacter, squatsOnTheGround) {
    begin();
    lookFromOutside();
    // Works for either half of the body. The attach points are updated first, since a joint's
    // global place otherwise comes from an older pose.
    const auto jointAt = [this](const auto& half, const char* joint) {
        updateAttachPoints(*own().model);
        return half.at(0)->skinAttached()->find(joint)->toGlobal().place().z;
    };
    const auto footAt = [&] { return jointAt(own().tpLowerBodyAnimation, "Bip001 L Foot"); };
    const auto neckAt = [&] { return jointAt(own().tpUpperBodyAnimation, "Bip001 Spine3"); };
    battle.step(10);
    const double foot = footAt(), neck = neckAt();
    own().turnAction(true, "squat");
    battle.step(10);
    EXPECT_EQ(lowerClip(own()), "xiadundaiji");
    // Squatting must bend the body rather than sink it: the foot keeps its height within 4 while
    // the neck comes down by about 48.
    EXPECT_NEAR(footAt(), foot, 4);
    EXPECT_NEAR(neckAt(), neck - 48, 8);
    own().turnAction(false, "squat");
    battle.step(10);
    EXPECT_NEAR(neckAt(), neck, 2);
}

TEST_F(LocalCharacter, selectsTheNextAndPreviousWeaponInARing) {
    begin();
    const auto inHand = [this] { return own().getWeaponIndexById(own().currentWeapon->vo()->id); };
    std::vector<int32_t> forwards, backwards;
    // Here 2 asks for the next weapon and 1 for the previous one. Four changes each way go once
    // round the four slots, with 4 followed by 1 and 1 preceded by 4.
    for (int i = 0; i < 4; ++i) own().proposeChangeWeaponIndex(2), forwards.push_back(inHand());
    for (int i = 0; i < 4; ++i) own().proposeChangeWeaponIndex(1), backwards.push_back(inHand());
    EXPECT_THAT(forwards, ElementsAre(2, 3, 4, 1));
    EXPECT_THAT(backwards, ElementsAre(4, 3, 2, 1));
    // The last change was from slot 2 to slot 1, so 2 is both the last weapon and the next one,
    // and 4 the previous one by wrapping round.
    EXPECT_EQ(own().lastWeapon(), 2);
    EXPECT_EQ(own().nextWeaponIndex, 2);
    EXPECT_EQ(own().preWeaponIndex, 4);
    EXPECT_EQ(battle.told<BtlChgWpData>().size(), 8U);

    battle.forget();
    own().proposeChangeWeaponIndex(5); // no bomb
    // If the refused change left slot 1 in hand, slot 6 is asked for, which has to be refused as
    // well without a message.
    own().proposeChangeWeaponIndex(inHand() == 1 ? 6 : 1);
    EXPECT_EQ(inHand(), 1);
    EXPECT_TRUE(battle.told<BtlChgWpData>().empty());
    // Weapon 315 is in neither package, and asking for it directly is an error rather than a
    // refusal.
    EXPECT_THROW(own().changeWeapon(315), Error);
}

TEST_F(LocalCharacter, changesItsPackageOnlyUntilAWeaponIsUsed) {
    begin();
    // The tip tells why a change is refused, 0 standing for none. The package in use gives no tip,
    // one that doesn't exist gives 2, and after a weapon has been used the answer is 1.
    const auto tip = [this](int32_t package) {
        battle.forget();
        EXPECT_EQ(own().canChangePackgeTo(package), 0);
        const auto tips = battle.told<ShowSwapPkTipData>();
        return tips.empty() ? 0 : tips[0]->tiptype;
    };
    EXPECT_EQ(tip(1), 0);
    EXPECT_EQ(tip(4), 2);
    // A change of package puts its weapon of slot 1 in hand.
    own().proposeChangeWeaponPack(2);
    EXPECT_EQ(own().curWeaponPacIndex(), 2);
    EXPECT_EQ(own().currentWeapon, own().weaponList[2][1]);
    EXPECT_EQ(own().weaponClipNumber[2][4], 1);

    own().setWeaponUsed();
    EXPECT_EQ(tip(1), 1);
    own().die("qiansi");
    battle.bear(LOCAL, HERE);
    // The new life lifts the ban. An allowed change returns the id of the package's first weapon,
    // where a refused one returns 0.
    EXPECT_EQ(own().canChangePackgeTo(2), 305);
}

TEST_F(LocalCharacter, isGivenGrenades) {
    // The second package starts without a grenade, so one call covers both cases: in package 1 the
    // capacity rises from 1 to 2, while package 2 goes from none to one and has to be given the
    // weapon itself.
    battle.players.getValue("1")->packages.getValue("2")->grenade = {};
    begin();
    own().addWeaponClipCapacity(4, 1);
    EXPECT_EQ(own().weaponClipCapacity[1][4], 2);
    EXPECT_EQ(own().weaponClipNumber[1][4], 2);
    EXPECT_EQ(own().weaponClipNumber[2][4], 1);
    EXPECT_EQ(own().weaponList[2][4]->vo()->id, 801);

    battle.forget();
    own().proposeChangeWeaponIndex(4);
    for (const auto& shown : battle.told<UpdateBulletsData>())
        EXPECT_EQ(std::pair(shown->bullet, shown->capacity), std::pair(2, 2));
    const auto calls = battle.told<BroadcastRPCData>();
    const bool isTold = std::ranges::any_of(calls, [](const auto& call) {
        // The call begins after the first byte of the data. Other kinds of calls turn up among the
        // messages, for which the cast gives nothing.
        call->data->setPosition(1);
        const auto ammo = RPC::createRPC(*call->data).template as<BulletSyncRPC>();
        return ammo && ammo->cb == 2 && ammo->rb == 2;
    });
    EXPECT_TRUE(isTold) << "to the other players";
}

TEST_F(LocalCharacter, isSlowAfterAHit) {
    begin();
    const double speed = own().speed();
    // The later hit replaces the earlier one in both time and strength. If the 10 seconds stayed,
    // he would still be slow after the 6 steps; if the effects added up, the factor would be 0.64
    // instead of 0.8.
    for (double time : {10.0, 0.2}) own().showStiffnessEffect(time, 0.2); // the last one counts
    EXPECT_DOUBLE_EQ(own().speed(), speed * 0.8);
    battle.step(6);
    EXPECT_DOUBLE_EQ(own().speed(), speed);
}

TEST_F(LocalCharacter, diesAndLivesAgain) {
    begin();
    own().setHp(0);
    own().die("housi");
    lookFromOutside();
    EXPECT_EQ(own().state(), "die");
    // Deaths of the upper body come from a set of their own, hence the suffix; the lower body has
    // them in its usual set.
    EXPECT_EQ(clipOf(own().tpUpperBodyAnimation.at(0), "_siwangAnim_tp"), "housi");
    EXPECT_EQ(lowerClip(own()), "housi");
    // Dying takes time: it is still going on after 55 steps and over after 65.
    battle.step(55);
    EXPECT_TRUE(own().isDying);
    battle.step(10);
    EXPECT_FALSE(own().isDying);

    battle.forget();
    battle.bear(LOCAL, HERE, 120);
    battle.step(2);
    EXPECT_EQ(own().hp, 120);
    EXPECT_TRUE(own().fpModel->visible);
    // Two steps into the new life he is still drawing his weapon; that takes longer than this.
    EXPECT_EQ(own().state(), "deploy");
    EXPECT_EQ(battle.told<ChangeToData>().size(), 1U);
}

/// The grenade that it is given back isn't in its hands.
TEST_F(LocalCharacter, deathPoseIsTheSameAfterThrowingTheGrenade) {
    begin();
    std::vector<double> hands;
    // The throw comes first and the plain death second, so hands[0] is compared with the pose of a
    // death without a throw.
    for (const bool thrown : {true, false}) {
        if (thrown) {
            own().proposeChangeWeaponIndex(4);
            battle.step(20);
            own().turnAction(true, "normal");
            // The key has to be held long enough for the grenade to be ready; letting go throws
            // it, and 20 steps later the slot is empty.
            battle.step(13);
            own().turnAction(false, "normal");
            battle.step(20);
            ASSERT_FALSE(own().weaponList[1][4]);
        }
        own().setHp(0);
        own().die("housi");
        lookFromOutside();
        battle.step(40);
        updateAttachPoints(*own().model);
        hands.push_back(own().tpUpperBodyAnimation.at(0)->skinAttached()->find("Bip001 R Hand")->toGlobal().place().z);
        // Gives back life and grenade, so that the second round starts like the first.
        battle.bear(LOCAL, HERE);
        battle.step(20);
    }
    EXPECT_NEAR(hands[0], hands[1], 0.1);
}

/// What it was in the middle of must not slow it down, speed it up or turn it for ever.
TEST_F(LocalCharacter, newLifeEndsAllFormerActionsAndBuffs) {
    battle.content.addInfected(3001);
    begin();
    // Presses without letting go, so the action is still going on when its end comes.
    const auto hold = [this](const char* action, int steps) {
        own().turnAction(true, action);
        battle.step(steps);
    };
    const std::pair<const char*, std::function<void()>> actions[] = {
        {"slow", [&] { hold("slow", 3); }},
        {"squat", [&] { hold("squat", 3); }},
        {"grenade",
         [&] {
             // Stops two steps after the release, in the middle of the throw.
             own().proposeChangeWeaponIndex(4);
             battle.step(20);
             hold("normal", 13);
             own().turnAction(false, "normal");
             battle.step(2);
         }},
        {"infected", [&] { own().changeRole(3001, 3, 1000, 0), hold("skill", 1), hold("special", 2); }},
        {"hit", [&] { own().showStiffnessEffect(0.5, 0.2); }},
    };
    // The side is changed twice, so that he is back on his own side and can be compared with the
    // start.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"death", [&] { own().setHp(0), own().die("housi"); }},
        {"other side", [&] { own().changeSide(), own().changeSide(); }},
    };
    // Taken once before all actions. The ten pairs of action and end run in the same battle, so
    // something left over by one would also show in those after it.
    const double speed = own().speed();
    const size_t buffs = own().buffs.size();
    for (const auto& [end, finish] : ends)
        for (const auto& [action, begin] : actions) {
            SCOPED_TRACE(std::string(action) + ", " + end);
            begin();
            finish();
            // The keys are let go after the end and not before, as by a player who still holds
            // them when he dies.
            for (const char* key : {"slow", "squat", "normal", "skill", "special"}) own().turnAction(false, key);
            battle.bear(LOCAL, HERE);
            battle.step(20);
            EXPECT_NEAR(own().speed(), speed, 0.01);
            EXPECT_EQ(own().buffs.size(), buffs);
            EXPECT_EQ(own().state(), "idle");
        }
}

TEST_F(LocalCharacter, restoredAmmunitionIncludesAUsableGrenade) {
    begin();
    // Puts him in the state after a throw: both the weapon and its count are gone. Restoring the
    // count alone would leave a grenade that he can't take in hand.
    own().weaponList[1].erase(4);
    own().weaponClipNumber[1][4] = 0;
    own().restoreAmmo();
    battle.forget();
    own().proposeChangeWeaponIndex(4);
    EXPECT_EQ(battle.told<UpdateBulletsData>().back()->bullet, 1);
}

TEST_F(LocalCharacter, keepsTheWeaponThatItTakesRightAfterAThrow) {
    begin();
    // Slot 0 stands for taking nothing, after which slot 1 has to come by itself. With slot 3 this
    // automatic change must not replace his choice.
    for (int32_t slot : {0, 3}) {
        battle.bear(LOCAL, HERE);
        battle.step(20);
        own().proposeChangeWeaponIndex(4);
        battle.step(20);
        own().turnAction(true, "normal");
        battle.step(13);
        own().turnAction(false, "normal");
        battle.step(2);
        // Right after the throw his hand is empty, which is the moment that matters here.
        ASSERT_FALSE(own().currentWeapon);
        if (slot) own().proposeChangeWeaponIndex(slot);
        battle.step(20);
        EXPECT_EQ(own().currentWeapon, own().weaponList[1][slot ? slot : 1]);
    }
}

// --- Hits of shotguns --------------------------------------------------------------------------------------------

namespace {
// Fixes the weapon's values so that damage is easy to follow: 100 without loss over distance,
// times 2 for the head, 1 for the body and 0.5 for the leg, less a quarter for each object passed.
struct Pellets : Fight {
    Pellets() {
        begin();
        weapon().harmfulness = 100, weapon().attenuation = 0, weapon().attackingDomain = 0;
        WeaponCoefficientVO& parts = *weapon().weaponCoefficients;
        parts.headShotBonus = 2, parts.upBodyShotBonus = 1, parts.lowBodyShotBonus = 0.5, parts.lossRate = 0.25;
    }
    WeaponVO& weapon() { return *own().currentWeapon->vo(); }
    // Makes one thing that a pellet met. The part of the body matters for characters only, so the
    // ground leaves it empty.
    static Ref<QMBattleWeaponHitWhatContent> met(const char* type, const char* name, const char* where = "") {
        auto what = make<QMBattleWeaponHitWhatContent>();
        what->type = type, what->name = name, what->hitWhere = where;
        return what;
    }
    /// Part and damage of each hit that was proposed.
    std::vector<std::pair<std::string, int32_t>> propose(const std::vector<HitRecords>& pellets) {
        battle.forget();
        own().setupShotgunHitPropose(pellets);
        std::vector<std::pair<std::string, int32_t>> hits;
        for (const auto& sent : battle.told<BulletHitData>())
            for (const Ref<HitOne>& hit : BulletHit::decode(*sent->data)->hPR.items())
                hits.emplace_back(hit->hiW, hit->dmgHp);
        return hits;
    }
};
} // namespace

TEST_F(Pellets, doLessDamageBehindEachObjectTheyPass) {
    const auto head = met("cha", "peer2", "tou"), body = met("cha", "peer2", "shangbanshen"),
               leg = met("cha", "peer2", "xiabanshen");
    const auto thin = met("ground", "chuanqiang_01"), solid = met("ground", "wall"), gone = met("cha", "peer9", "tou");
    // The thin wall leaves 100 x 0.75 = 75 for the body. In the third pellet the player who isn't
    // in the battle costs nothing, so the leg gets the full 50; the heads behind it get 200 x
    // 0.75, 0.5 and 0.25, and the fourth gets nothing, as four objects use up all the force. The
    // solid wall stops its pellet.
    EXPECT_THAT(propose({{head}, {thin, body}, {gone, leg, head, head, head, head}, {solid, head}}),
                ElementsAre(std::pair("head", 200), std::pair("body", 75), std::pair("leg", 50), std::pair("head", 150),
                            std::pair("head", 100), std::pair("head", 50)));
    EXPECT_TRUE(propose({{solid, head}}).empty());
}

// --- The aim's help ----------------------------------------------------------------------------------------------

TEST_F(LocalCharacter, aimAssistanceTurnsToTheNearestEnemy) {
    begin();
    QMBattleLocalCharacter& me = own();
    me.rotateZ = me.targetRotationZ = 170; // the enemy stands at 180
    battle.step(2);
    // An enemy nearby isn't enough: as long as the player doesn't turn, the help leaves him alone.
    EXPECT_EQ(me.curState, QMBattleLocalCharacter::FREE);
    for (int i = 0; i < 40 && me.curState != QMBattleLocalCharacter::HOLD; ++i) {
        // The player himself turns by 4.5 of the 10 degrees, towards the enemy; the help has to do
        // the rest.
        if (i < 3) me.targetRotationZ += 1.5;
        battle.step();
    }
    EXPECT_EQ(me.curState, QMBattleLocalCharacter::HOLD);
    EXPECT_NEAR(me.rotateZ, 180, 1);

    // Sets curDeltaX to 6 and turns the target back by the same amount. The first such pull is
    // absorbed and the aim stays on the enemy; the second breaks the hold.
    me.targetRotationZ -= me.curDeltaX = 6; // a little is held off
    battle.step(3);
    EXPECT_NEAR(me.rotateZ, 180, 1);
    me.targetRotationZ -= me.curDeltaX = 6;
    battle.step();
    EXPECT_EQ(me.curState, QMBattleLocalCharacter::FREE);

    // He turns towards the same place as before, but a dead enemy must not attract the aim.
    other(ENEMY).setHp(0);
    me.rotateZ = 170, me.targetRotationZ = 175;
    battle.step(3);
    EXPECT_EQ(me.curState, QMBattleLocalCharacter::FREE);
}

TEST_F(LocalCharacter, aimAssistanceEndsWithTheLife) {
    begin();
    QMBattleLocalCharacter& me = own();
    me.rotateZ = me.targetRotationZ = 170;
    battle.step(2);
    for (int i = 0; i < 3; ++i) me.targetRotationZ += 1.5, battle.step();
    // Makes sure that he dies while the help is still turning him, as otherwise the test would
    // show nothing.
    ASSERT_EQ(me.curState, QMBattleLocalCharacter::PULL);
    me.setHp(0);
    me.die("housi");
    battle.bear(LOCAL, HERE);
    battle.step(10);
    // The new life starts at heading 0. A pull left over from the old one would have turned him
    // towards 180 in these ten steps.
    EXPECT_NEAR(me.rotateZ, 0, 1);
}
