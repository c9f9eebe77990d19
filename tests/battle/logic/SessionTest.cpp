// The course of a battle with a game server, its variants, and what keys and messages do in it.
#include "battle/logic/battle/QMChallenge.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePersonalBoxController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Node3D.h"
#include "tests/battle/logic/BattleRoad.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"

using namespace qm;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

using Session = BattleRoad;

static Ref<BattleOver> overWithoutWinner() {
    auto over = make<BattleOver>();
    // The list is empty but present, so a test can push its own results into it.
    over->pbrs = List<Ref<PlayerBattleResult>>::of();
    return over;
}

// --- The course --------------------------------------------------------------------------------------------------

TEST_F(Session, ARoomBattleStartsWithTheServersBeginState) {
    begin();
    EXPECT_THAT(worker.said(), Contains("12"));
    worker.step();
    // Without the server's state the logic answers steps, but the battle does not run and its type
    // is not known yet.
    EXPECT_FALSE(battle().isRunning);
    EXPECT_EQ(QMBattle::battleType(), QMBattle::BATTLE_UNKNOWN);

    auto state = make<BattleBeginState>();
    state->fm = make<BattleModeData>();
    // Five seconds in the past: the battle must take over this time and not the moment when the
    // message arrives.
    state->bST = serverTime - 5000;
    worker.send(LogicCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA, state->encode());
    EXPECT_THAT(worker.said(), Contains("1"));
    EXPECT_TRUE(worker.step().picture);
    EXPECT_EQ(battle().beginTime, serverTime - 5000);
    EXPECT_EQ(QMBattle::battleType(), QMBattle::BATTLE_ADVERSARIAL);
    EXPECT_EQ(character().hp, 0) << "born only when the server says so";
    receive(reborn(1));
    EXPECT_EQ(character().hp, 100);

    // A second beginning would bring the character back to hp 0, as after the first one; the 100
    // shows that the repeated state changes nothing.
    worker.send(LogicCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA, state->encode());
    EXPECT_EQ(character().hp, 100) << "it begins once";
}

TEST_F(Session, PlayersWhoJoinAfterTheEndSeeAnEmptyResult) {
    // With this room state the logic says 504 in place of 12, the command by which other rooms
    // wait for the server.
    init.room->mode->roomState = 1;
    begin();
    EXPECT_THAT(worker.said(), AllOf(Contains("504"), Not(Contains("12"))));
    auto late = make<BattleBeginState>();
    late->fm = make<BattleModeData>();
    worker.send(LogicCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA, late->encode());
    // Neither the late state nor the quit brings a command any more. The next step still yields
    // one last frame with the quit and the results, and after it there are no frames.
    worker.send(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA);
    EXPECT_THAT(worker.said(), IsEmpty()) << "it is over";
    const LogicWorker::Frame last = worker.step();
    EXPECT_FALSE(last.picture);
    EXPECT_TRUE(last.find<BattleQuitData>());
    ASSERT_TRUE(last.find<ShowResultsData>());
    EXPECT_EQ(last.find<ShowResultsData>()->results.size(), 1);
    EXPECT_EQ(worker.step().sync, -1);
}

TEST_F(Session, TheResultsShowForAWhileBeforeItEnds) {
    beginOnServer();
    auto over = overWithoutWinner();
    // Two players in the results keep them on show; with an empty list the battle would be left at
    // once.
    for (int32_t bid : {1, 2}) {
        auto result = make<PlayerBattleResult>();
        result->bid = bid;
        over->pbrs.push(result);
    }
    receive(over);
    EXPECT_EQ(QMGameEngine::s().gameState, "moduleState");
    // The end is expected after more than 155 steps and within 10 further ones, which leaves room
    // for rounding but not for a different delay.
    run(155);
    EXPECT_TRUE(battle().isRunning);
    for (int i = 0; i < 10 && battle().isRunning; ++i) worker.step();
    EXPECT_TRUE(battle().ending);
    EXPECT_EQ(QMBattle::battleType(), QMBattle::BATTLE_UNKNOWN);
}

TEST_F(Session, LadderPlayersChangeSidesAtTheirNextBirth) {
    init.initType = BattleInitData::INIT_LADDER_CHANGESIDE;
    init.ladder = make<LadderBattleVO>();
    beginOnServer();
    EXPECT_TRUE(battle().isLadder());
    // Gives a word instead of a flag, so a failed comparison reads clearly.
    const auto tip = [&](const LogicWorker::Frame& frame) {
        const auto side = frame.find<SwapSideData>();
        return side ? "changes" : "stays";
    };
    // The first birth carries the change of sides, the second must not announce it again.
    EXPECT_STREQ(tip(receive(reborn(1))), "changes");
    EXPECT_STREQ(tip(receive(reborn(1))), "stays");
}

TEST_F(Session, AChallengeBringsItsOwnWeapons) {
    init.initType = BattleInitData::INIT_CHALLENGE;
    const Ref<ChallengeLevel> level = ChallengeConfig::s().challenges.getValueAtIndex(0);
    init.challenge = level->id;
    // The list of players is emptied, as the challenge does not need the sample ones to begin.
    init.players = {};
    begin();
    const LogicWorker::Frame frame = worker.step();
    // Command 1 comes without 12 before it: a challenge starts by itself and does not wait for a
    // server's state.
    EXPECT_THAT(worker.said(), AllOf(Contains("1"), Not(Contains("12"))));
    EXPECT_TRUE(frame.find<ChlgBStaData>());
    EXPECT_EQ(QMChallenge::s().levelInfo->id, level->id);
    // No `reborn` was sent here, the player is already alive after the first step.
    EXPECT_EQ(character().hp, 100);
    ASSERT_TRUE(character().currentWeapon);
    EXPECT_EQ(QMChallenge::getInstance()->localReborn->wp, level->primaryWeapon->id);
}

TEST_F(Session, PlayersComeAndGo) {
    beginOnServer();
    auto data = make<AddPlayerData>();
    data->player = make<ByteArray>();
    // The player travels as encoded bytes, and the byte order has to be set before anything is
    // written.
    data->player->setEndian(Endian::little);
    const Ref<PlayerBattleVO> again = sampleParticipant(7, 1);
    again->player->account = "account2"; // was number 2 before
    again->encode(*data->player);
    worker.send(LogicCtrlCmd::TYPE_ADDPLAYER_DATA, data);
    const QMBattlePlayerController& players = *battle().playerController;
    // Number 4 now stands at place 2 and the newcomer behind it at 3: the old entry of the same
    // account has gone, and the new one was put at the end.
    EXPECT_EQ(players.playerList.keys()[2], "4");
    EXPECT_EQ(players.playerList.keys()[3], "7");
    EXPECT_TRUE(players.getNetPlayerByBid(7));

    auto gone = make<RemovePlayerData>();
    gone->bID = 7;
    worker.send(LogicCtrlCmd::TYPE_REMOVEPLAYER_DATA, gone);
    EXPECT_FALSE(players.getNetPlayerByBid(7));
}

// --- Steps -------------------------------------------------------------------------------------------------------

TEST_F(Session, AFailureInAStepIsCountedAndReported) {
    beginOnServer();
    // A step cannot do without its scene. The failure costs this step its frame, and command 13
    // names the stage that failed.
    battle().scene = nullptr;
    EXPECT_EQ(worker.step().sync, -1);
    EXPECT_THAT(worker.said(), Contains(StartsWith("13 SceneUpdate.")));
}

TEST_F(Session, AMissingModeControllerDoesNotStopTheBattle) {
    init.room->mode->modeId = QMBattle::BATTLE_SURVIVAL;
    content.addMonsters();
    beginOnServer();
    EXPECT_TRUE(worker.step().picture);
    // Unlike the scene, this controller may be null: the picture goes on and no error is reported.
    battle().pveBoxController = nullptr;
    EXPECT_TRUE(worker.step().picture);
    EXPECT_THAT(worker.errors(), IsEmpty());
}

// --- Input -------------------------------------------------------------------------------------------------------

TEST_F(Session, TheViewTurnsSlowerThroughAScope) {
    beginOnServer();
    receive(reborn(1));
    run(30);
    double yaw = character().targetRotationZ;
    look(100, 0);
    EXPECT_NEAR(character().targetRotationZ, yaw - 10, 1e-6);

    // Half the field of view stands for looking through a scope.
    battle().cameraController->currentCamera->camera()->fov *= 0.5;
    yaw = character().targetRotationZ;
    // Called directly, so no step runs in between that could set the field of view anew.
    battle().handleMouseMove(100, 0);
    EXPECT_NEAR(character().targetRotationZ, yaw - 1, 1e-6); // 15 / 750 * 100 * 0.5
}

TEST_F(Session, AimAssistanceIsOnlyForTouchScreens) {
    beginOnServer();
    receive(reborn(1));
    const auto enemy = reborn(2);
    enemy->z = 0;
    receive(enemy);
    run(30);
    // The mouse comes once more after the finger, to show that the assistance does not outlast the
    // touch.
    for (const int32_t by : {UserCmd::BY_MOUSE, UserCmd::BY_FINGER, UserCmd::BY_MOUSE}) {
        // Both the angle and its target are set, otherwise the view would keep turning towards the
        // target of the round before.
        character().rotateZ = character().targetRotationZ = 70; // the enemy stands at 90
        run(5);
        // Three looks of -15 turn by 1.5 degrees each, so the mouse ends at 74.5. With a finger
        // the view is drawn on to the enemy at 90.
        for (int i = 0; i < 3; ++i) look(-15, 0, by);
        for (int i = 0; i < 30; ++i) look(0, 0); // whatever counts as a finger's
        EXPECT_NEAR(character().rotateZ, by == UserCmd::BY_MOUSE ? 74.5 : 90, 0.5);
    }
}

TEST_F(Session, OneKeyMayDoSeveralThings) {
    // Both actions now share one key, and a single press has to start the two of them.
    init.userToolData->jump = init.userToolData->forward;
    beginOnServer();
    receive(reborn(1));
    run(40);
    press(87);
    EXPECT_TRUE(character().isMoving());
    EXPECT_TRUE(character().isJumping());
    EXPECT_TRUE(local().isForwardButtonDown);
    press(87, false);
    EXPECT_FALSE(local().isForwardButtonDown);
}

TEST_F(Session, AKeyThatIsHeldMovesTheNextLifeAndTheNextBody) {
    // The body 3001 must be known to the content before `changeRole` can take it on below.
    content.addInfected(3001);
    beginOnServer();
    receive(reborn(1));
    run(30);
    const auto moves = [&] {
        run(10);
        return character().isMoving();
    };
    const auto dies = [] {
        local().setHp(0);
        character().die("housi");
    };
    // Held from here through a death, a birth and a change of body, with no further press.
    press(87);
    EXPECT_TRUE(moves());
    dies();
    EXPECT_FALSE(moves());
    receive(reborn(1));
    EXPECT_TRUE(moves());
    character().changeRole(3001, 3, 1000, 0);
    EXPECT_TRUE(moves());

    dies();
    // Released while dead. The next life must take the key's present state and not the one at the
    // moment of death.
    press(87, false);
    receive(reborn(1));
    EXPECT_FALSE(moves()) << "let go of in the meantime";
}

TEST_F(Session, TheLastWeaponComesOncePerPress) {
    beginOnServer();
    receive(reborn(1));
    run(30);
    const auto slot = [&] { return character().curWeaponIndex; };
    EXPECT_EQ(slot(), 1);
    press(50);
    run(5);
    EXPECT_EQ(slot(), 2);
    // The weapon before 2 was 1. Key 81 is kept down from here on.
    press(81);
    run(5);
    EXPECT_EQ(slot(), 1);
    // A press without a release in between, as a keyboard repeats it, must not swap back to 2.
    press(81); // still held
    run(5);
    EXPECT_EQ(slot(), 1);
    // After the release the key counts as newly pressed and goes from 1 to 2.
    press(81, false);
    press(81);
    run(5);
    EXPECT_EQ(slot(), 2);
}

TEST_F(Session, KeysTakeAWeaponAndTheWheelStepsThroughAll) {
    beginOnServer();
    receive(reborn(1));
    run(30);
    constexpr uint8_t primary = 49, secondary = 50, last = 81;
    // Each row is a key and the slot expected after it, and each starts from the slot of the row
    // before. Asking for the weapon in hand changes nothing and does not count as a change: after
    // 2, 2, 1, 1 the last weapon is still 2. At the end the wheel went from 2 to 1, so the last
    // one is 2 again.
    const std::pair<uint8_t, int32_t> presses[] = {
        {secondary, 2},
        {secondary, 2},
        {primary, 1},
        {primary, 1},
        {last, 2},
        {UserCmd::NEXT_WEAPON, 3},
        {UserCmd::PREVIOUS_WEAPON, 2},
        {UserCmd::PREVIOUS_WEAPON, 1},
        {last, 2},
    };
    for (const auto& [key, slot] : presses) {
        press(key);
        press(key, false);
        run(5);
        EXPECT_EQ(character().curWeaponIndex, slot) << "after " << int(key);
    }
}

TEST_F(Session, ASmokeGrenadeIsTakenByTheWheelAndCantBeDropped) {
    constexpr int32_t smoke = 821, slot = QMBattleCharacter::PACKAGE_SLOT_SMOKE;
    content.addWeapon(smoke);
    // The package loses its usual grenade before the smoke grenade goes in, so key 52 finds
    // nothing explosive to take.
    PackageVO& package = *init.players.getValue("1")->packages.getValue("1");
    package.grenade = nullptr;
    package.valueOfServer(PropConfig::instance().getWeapon(smoke));
    init.userToolData->switchThrowingWeapon = make<KeyCode>("52", "4");
    init.userToolData->discardWeapon = make<KeyCode>("71", "G");
    beginOnServer();
    receive(reborn(1));
    run(30);
    press(52);
    EXPECT_EQ(character().curWeaponIndex, QMBattleCharacter::PACKAGE_SLOT_PRIMARY) << "the key of explosive ones";
    // Stepping back from the primary weapon goes round to the other end, where the smoke grenade
    // is.
    press(UserCmd::PREVIOUS_WEAPON);
    EXPECT_EQ(character().curWeaponIndex, slot);
    // The frame must not report a dropped weapon, and the slot stays the same.
    EXPECT_FALSE(press(71).find<DiscardWpData>());
    EXPECT_EQ(character().curWeaponIndex, slot);
    EXPECT_THAT(worker.errors(), IsEmpty());
}

// --- Messages ----------------------------------------------------------------------------------------------------

TEST_F(Session, TheEndIsHandledBeforeOtherCommandsOfItsBundle) {
    beginOnServer();
    // Alone in the results, the player leaves at once; the others of the bundle still reach their receivers.
    const LogicWorker::Frame last = receive(reborn(1), overWithoutWinner());
    EXPECT_FALSE(last.picture);
    EXPECT_TRUE(last.find<BattleQuitData>());
    EXPECT_EQ(character().hp, 100);
}

TEST_F(Session, SoloBattlesIgnoreTheServersEnd) {
    // The same message that ends a room's battle leaves this kind running.
    init.initType = BattleInitData::INIT_ROBOT1;
    begin();
    receive(overWithoutWinner());
    EXPECT_TRUE(battle().isRunning);
}

TEST_F(Session, TextsOfTheServerReachTheDisplay) {
    beginOnServer();
    auto invitation = make<InviteToBattleRe>();
    // The tip is shown as rich text, so markup in a player's name must not get through as it was
    // sent.
    invitation->from = "<b>x</b>";
    invitation->to = "y";
    const auto tip = receive(invitation).find<VanishTextTipShowData>();
    ASSERT_TRUE(tip);
    EXPECT_EQ(tip->tipType, VanishTextTipShowData::RICH_TEXT);
    EXPECT_THAT(tip->key, Not(HasSubstr("<b>")));

    // Each row is an account, the server's result and the line expected in the chat. Only result 0
    // fills in a value, the name that belongs to the account.
    struct {
        const char* account;
        int32_t result;
        const char* key;
        const char* value;
    } answers[] = {{"account2", 0, "comp_msg_prosuc", "player2"},
                   {"account2", 1, "comp_nodayc", ""},
                   {"account2", 5, "comp_msg_profail", ""}};
    const int32_t left = local().sueBattleCnt();
    for (const auto& answer : answers) {
        auto message = make<BattleSueRe>();
        message->ac = make<UserID>();
        message->ac->aid = answer.account;
        message->res = answer.result;
        const auto line = receive(message).find<UpdateChatViewData>();
        ASSERT_TRUE(line);
        EXPECT_EQ(line->key, answer.key);
        EXPECT_EQ(line->value, answer.value);
    }
    // Three answers, yet the count goes down by one: not every answer uses up a complaint.
    EXPECT_EQ(local().sueBattleCnt(), left - 1);

    auto name = make<PNN>();
    // The player is found by number; the new name must be visible in the battle's own list.
    name->bid = 2;
    name->newname = "renamed";
    receive(name);
    EXPECT_EQ(battle().playerController->getNetPlayerByBid(2)->name(), "renamed");
}

TEST_F(Session, HealthPacksLieAboutWhereEveryoneFightsForHimself) {
    init.room->mode->modeId = QMBattle::BATTLE_GEREN;
    beginOnServer();
    auto packs = make<BloodSync>();
    auto pack = make<Blood>();
    pack->id = 1;
    packs->bloods = List<Ref<Blood>>::of({pack});
    // The count goes along with the list and has to match it.
    packs->len = 1;
    EXPECT_TRUE(receive(packs).picture);
    EXPECT_THAT(worker.errors(), IsEmpty());
}
