// The HUD of each kind of battle: SHOTS=DIR leaves the pictures.
#include "Fight.h"

#include "battle/protocol/frame/StatusData.h"
#include "battle/render/hud/AttackSourceView3D2.h"
#include "battle/render/hud/FullScreenTextView3D2.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/hud/TechStatisticView3D2.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "zgamenet/logicServerData/Evil.h"

#include <numbers>

namespace qm {
namespace {

// Sets up the HUD for different kinds of battle, fills it with sample players, scores and
// messages, and draws it. Many of the tests only take named pictures after a step and check
// nothing about them, so a wrong look has to be seen by eye. Others compare pictures with each
// other, search one for a coloured arrow, or send a finger to the HUD and read the key codes that
// reach the battle. What a test hides before its next picture matters, because views stay open
// from one picture to the next.
struct HudPictures : Fight {
    HudPictures() {
        settings->switchPrimaryWeapon = key("49"), settings->switchSecondaryWeapon = key("50");
        settings->switchMeleeWeapon = key("51"), settings->switchThrowingWeapon = key("52");
    }
    // Puts down a new finger at a point of the picture without ever lifting it, so keys hears a
    // press and no release. The finger has to count as down even where it meets no button.
    void touch(double x, double y) {
        const auto finger = make<SimpleTouch>(settings);
        finger->ID = 1;
        finger->phase = "began";
        finger->globalX = x, finger->globalY = y;
        hud().hitTestRight(*finger);
        EXPECT_TRUE(finger->isDown);
    }
    /// What the battle hears with the next step: "50+" for one that went down.
    std::string keys() {
        pass();
        std::string heard;
        // Takes bundles until none is left, so a second call hears only what came after the first.
        // A bundle without a command or without a key list adds nothing.
        while (const Ref<LogicCmdBundle> next = bundle())
            if (const Ref<ByteArray> list = next->userCmd ? next->userCmd->keyList : nullptr)
                for (list->setPosition(0); list->bytesAvailable();) {
                    // The list is pairs of a code byte and a flag, true for down: 50 and true
                    // become "50+".
                    heard += std::to_string(list->readInt8());
                    heard += list->readBoolean() ? "+" : "-";
                }
        return heard;
    }
    static void killFeed() {
        hud().appendKillText("Ada", 1, "破晓", 2, "305", "baotou", 3);
        hud().appendKillText("Edsger", 2, "Grace", 1, "1", "cqjisha", 1);
        hud().appendKillText("老刀", 1, "Barbara", 2, "801", "daosha", 1);
        hud().appendKillText("Linus", 1, "Linus", 1, "zisha", "", 1);
        hud().appendKillText("破晓", 2, "Ada", 1, "901", "leisha", 12);
    }
    static void killedBy() {
        // The third value is given as hp and the last tells whether that player was killed, so one
        // table holds both kills and mere hits.
        const auto hit = [](const char* name, int32_t level, int32_t hp, bool killed) {
            auto one = make<DamageOrKillData>();
            one->name = name;
            one->level = level;
            one->hp = hp;
            one->killed = killed;
            return one;
        };
        hud().updateTechStatistic("305", "破晓", 52,
                                  {hit("Edsger", 27, 100, true), hit("破晓", 52, 36, false),
                                   hit("无名之辈甲乙丙丁戊", 1, 84, false), hit("Donald", 36, 100, true)});
    }
};

TEST_F(HudPictures, TeamBattle) {
    // Views are opened and closed in turn here, and the score, the kill feed and the marked aces
    // set at the start are not set again for the later pictures.
    enterRoom(0);
    gather();
    // One ace is a single bid and the other a list of bids, both as text.
    info().curAceBId = "7";
    info().curGrayAceBIds = {"1"};
    hud().showScoreBoard(1, "100", "");
    hud().updateScoreBoard(56, 54, 261000);
    killFeed();
    killedBy();
    hud().attackSource()->showAttack(2, 6);
    step();
    shot("team");
    hud().techStatistic()->hide();
    hud().showPlayerList();
    step();
    step();
    shot("team-list");
    hud().playerList()->hide();
    // Enemies are switched on for the radar and the map alike, so the picture has marks of both
    // teams.
    hud().radar()->showEnemy = hud().tacticsMap()->showEnemy = true;
    hud().tacticsMap()->show();
    step();
    shot("team-map");
    hud().tacticsMap()->hide();
    hud().fullScreenText()->addTip("ui.battle.Last1m");
    hud().fullScreenText()->showFreezeTime(3000);
    step(500);
    step(500);
    shot("team-tip");
    hud().showEndTip(1);
    step(4000);
    step(600);
    shot("team-end");
    hud().showFlash(0.8, 1000, 3000, 0xFFE0A0, "amber");
    hud().showSkillEffect(3, true);
    step();
    shot("team-flash");
}

TEST_F(HudPictures, TheScoreIsHeldAtTheTargetAndFollowsTheSides) {
    enterRoom(0);
    // Gives the drawn picture as a string, so that two states of the board can be compared whole.
    // The target is 50 in each call.
    auto board = [this](int32_t team, int32_t count1, int32_t count2, int32_t time) {
        hud().showScoreBoard(team, "50", "");
        hud().updateScoreBoard(count1, count2, time);
        step();
        return rows(picture());
    };
    const std::string first = board(1, 50, 12, 61000);
    // 53 is drawn as 50, the target, and 61999 ms as the same second as 61000. One millisecond
    // below 61000 already gives another picture. EXPECT_TRUE is used because EXPECT_EQ would print
    // both pictures when they differ.
    EXPECT_TRUE(first == board(1, 53, 12, 61999));
    EXPECT_FALSE(first == board(1, 50, 12, 60999));
    const std::string second = board(2, 50, 12, 61000);
    EXPECT_FALSE(first == second);
    // Starts again from team 1, swaps, and sends the same numbers: the result must be the very
    // picture that team 2 gets directly.
    board(1, 50, 12, 61000);
    hud().swapSide();
    hud().updateScoreBoard(50, 12, 61000);
    step();
    EXPECT_TRUE(second == rows(picture()));
}

TEST_F(HudPictures, FreeForAll) {
    enterRoom(5);
    gather();
    hud().showScoreBoard(1, "30", "");
    hud().updateScoreBoard(14, 19, 61500);
    hud().showkillImage(5);
    hud().attackSource()->showAttack(2, 3);
    step();
    shot("free");
    hud().showPlayerList();
    step();
    shot("free-list");
}

TEST_F(HudPictures, Bomb) {
    enterRoom(2);
    gather();
    // The local player holds the tool while the bomb is already planted, close to site A, so the
    // picture has the sites, the bomb and the map together.
    info().localPlayer->playerBattleVo->c4Tool = true;
    info().bomb->siteA = {1200, 900, 0};
    info().bomb->siteB = {-900, -1100, 0};
    info().bomb->state = QMRenderBomb::STATE_PLANTED;
    info().bomb->x = 1100, info().bomb->y = 800;
    hud().bomb()->isSelf = true;
    hud().showScoreBoard(2, "7", "");
    hud().updateScoreBoard(4, 3, 98000);
    hud().tacticsMap()->show();
    step();
    shot("bomb");
}

TEST_F(HudPictures, Infection) {
    enterRoom(8);
    gather();
    // Players 2, 7 and 9 get character type 2 and player 5 type 3, so both kinds appear in the
    // picture and in the list.
    for (int32_t bid : {2, 5, 7, 9}) info().getNetPlayerByBid(bid)->characterType = bid == 5 ? 3 : 2;
    hud().showScoreBoard(1, "5", "");
    hud().updateScoreBoard(2, 1, 130000);
    hud().updateBoxes({400, -500}, {100, 800}, {1, 3});
    auto roles = make<ChangeType>();
    for (int32_t id : {3001, 3002, 3003}) {
        auto role = make<CharacterRole>();
        role->r = id;
        // The first two roles have ia set and 3003 has not, and 3002 is the role named by the list
        // itself, so three different states stand side by side.
        role->ia = id != 3003;
        roles->sks.push(role);
    }
    roles->id = 3002;
    hud().showList(roles, 8);
    hud().fullScreenText()->showChangeTypeTip(2);
    hud().attackSource()->showEvilAttack();
    step();
    shot("infection");
    // The second weapon is moved to another key first. If choosing a role went by the player's
    // bindings, the touch would give 90 instead of 50.
    settings->switchSecondaryWeapon = key("90");
    touch(640, 460);
    EXPECT_EQ(keys(), "50+"); // the second role, whatever the digits are bound to
    // 51 points left of the second role's touch lies a gap. The finger goes down there, yet no key
    // may follow.
    touch(589, 460);          // between two
    EXPECT_EQ(keys(), "");
    hud().changeType()->hide();
    hud().showPlayerList();
    step();
    shot("infection-list");
    hud().playerList()->hide();
    hud().fullScreenText()->showCountDown(10000);
    // Half of the 10000 ms count-down has passed in this picture.
    step(5000);
    shot("infection-start");
}

TEST_F(HudPictures, Mutation) {
    enterRoom(14);
    gather();
    for (int32_t bid : {2, 5, 7, 9}) info().getNetPlayerByBid(bid)->characterType = bid == 5 ? 3 : 2;
    hud().showScoreBoard(1, "5", "");
    hud().updateScoreBoard(2, 1, 130000);
    hud().appendKillText("老刀", 1, "Edsger", 2, "305", "", 7);
    hud().fullScreenText()->showWin(2);
    step();
    shot("mutation");
    hud().showPlayerList();
    step();
    shot("mutation-list");
}

TEST_F(HudPictures, Survival) {
    enterRoom(6);
    gather(4);
    info().localPlayer->firingRateLevel = 3;
    info().localPlayer->harmfulnessLevel = 5;
    info().localPlayer->moveSpeedLevel = 1;
    hud().updateScoreBoard(3, 0, 0);
    const auto weapon = PropConfig::instance().getWeapon(305);
    // The last two records have no weapon at all, so the list is also drawn for players without
    // one.
    hud().updateTop({Value::record({{"name", "Ada"}, {"level", 22}, {"point", 840}, {"weapon", weapon}}),
                     Value::record({{"name", "老刀"}, {"level", 31}, {"point", 1020}, {"weapon", weapon}}),
                     Value::record({{"name", "Grace"}, {"level", 8}, {"point", 300}}),
                     Value::record({{"name", "北风之神"}, {"level", 45}, {"point", 540}})});
    step();
    shot("survival");
    hud().showPlayerList();
    step();
    shot("survival-list");
}

/// An arrow on the ring around the middle, some 150 points away from it.
TEST_F(HudPictures, TheArrowPointsToTheAttacker) {
    enterRoom(0);
    QMRenderPlayer& own = *info().localPlayer;
    const Ref<QMRenderPlayer> other = Fighter{"Bo", "", 2, 1, 0, 0, 100, 0, 0}.join(2);
    own.characterType = 1;
    // Looks along a line from the middle of the picture, (640, 360), at distances 125 to 164, and
    // takes the strongest surplus of red over blue. White and grey give 0, so only a colour well
    // on the red side passes 60. The casts to int keep a bluish point negative instead of wrapping
    // round.
    auto isRed = [this](int x, int y) {
        const Bitmap view = picture();
        int most = 0;
        for (int away = 125; away < 165; ++away) {
            const uint32_t colour = view.pixel(640 + x * away, 360 + y * away);
            most = std::max(most, static_cast<int>(colour >> 16 & 0xFF) - static_cast<int>(colour & 0xFF));
        }
        return most > 60;
    };
    // With turn 0 an attacker at +x shows on the left and one at -y at the top. A quarter turn of
    // the own player brings the one at +x to the top.
    const struct {
        double turn, x, y;
        int left, up; // where the arrow is
    } hits[] = {{0, 500, 0, 1, 0}, {0, 0, -500, 0, 1}, {0, 0, 500, 0, -1}, {std::numbers::pi / 2, 500, 0, 0, 1}};
    for (const auto& [turn, x, y, left, up] : hits) {
        own.modelRotationZ = turn;
        other->x = own.x + x, other->y = own.y + y;
        hud().attackSource()->showAttack(2, 2);
        step();
        // The signs are reversed because the picture's x grows to the right and its y downwards:
        // left 1 means looking towards -x.
        EXPECT_TRUE(isRed(-left, -up)) << x << " " << y;
        // The second, third and fourth cases follow each other at top, bottom and top. An arrow
        // left over from the case before would therefore be found here, on the opposite side.
        EXPECT_FALSE(isRed(left, up)) << x << " " << y;
    }
    // The last arrow stood at the top, so that is where it must have vanished.
    step(1000);
    step();
    EXPECT_FALSE(isRed(0, -1));
}

TEST_F(HudPictures, Competition) {
    // The room's values are set before it is entered.
    room->cCmp = 1;
    room->cRound = 1;
    enterRoom(0, 3);
    gather();
    hud().updatePlayerRank(3, 12);
    hud().showEndTip(1);
    step();
    shot("competition");
}

} // namespace
} // namespace qm
