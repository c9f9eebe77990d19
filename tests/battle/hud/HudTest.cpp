// The whole HUD of a team battle: SHOTS=DIR leaves the pictures.
#include "battle/protocol/frame/StatusData.h"
#include "battle/render/hud/AimCrossView3D2.h"
#include "battle/render/hud/AttackSourceView3D2.h"
#include "battle/render/hud/BottomView3D2.h"
#include "battle/render/hud/FullScreenTextView3D2.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/hud/ProgressBarView3D2.h"
#include "battle/render/hud/SniperAimCrossView3D2.h"
#include "battle/render/hud/TacticsMapView3D2.h"
#include "battle/render/hud/TechStatisticView3D2.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "HudStage.h"

namespace qm {
namespace {

// A battle of ten named players besides the local one, with helpers that fill the HUD and compare
// its pictures at two sizes.
struct HudPictures : HudStage {
    static constexpr int32_t FIRST = 200; // battle id

    // The players go into the list before `enter`, because the render players looked up by battle
    // id afterwards come from the beginning of the battle.
    void enterWithPlayers(int32_t battleType) {
        const char* names[] = {"北风", "沙漠之鹿",     "小石头", "夜行者", "教官老李",
                               "Mika", "Sergeant_Oak", "灰狼",   "鱼",     "Zoe"};
        for (int32_t i = 0; i < 10; ++i) {
            auto who = make<PlayerVO>();
            who->bID = FIRST + i;
            who->address = "net" + toText(i);
            who->name = names[i];
            who->level = 3 + 4 * i;
            auto entry = make<PlayerBattleVO>();
            entry->player = who;
            // Odd ones are in team 1, even ones in team 2. `isHostPartner` below follows the same
            // rule and has to be changed with it.
            entry->team = i % 2 ? 1 : 2;
            players.push(toText(10 + i), entry);
        }
        enter(battleType);
        QMRenderPlayer& self = *info().localPlayer;
        self.hp = 86;
        self.characterType = 1;
        self.isHostPartner = true;
        self.x = 300, self.y = -200, self.rotateZ = 40;
        self.playerRecount->totalKillCnt = 9, self.playerRecount->totalDeadCnt = 4;
        for (int32_t i = 0; i < 10; ++i) {
            QMRenderPlayer& other = *info().getNetPlayerByBid(FIRST + i);
            // One of the ten is dead, so that the pictures hold that case as well.
            other.hp = i == 5 ? 0 : 100;
            other.characterType = 1;
            other.isHostPartner = i % 2 != 0;
            // An ellipse around the local player at 300, -200, with 0.7 radians from one to the
            // next. The last stands at 6.3, just past a full turn, and so almost on the spot of
            // the first.
            other.x = 300 + 900 * std::cos(i * 0.7), other.y = -200 + 700 * std::sin(i * 0.7);
            other.rotateZ = 36 * i;
            other.playerRecount->totalKillCnt = 12 - i, other.playerRecount->totalDeadCnt = i;
            other.rttToServer = 20 + 30 * i;
        }
    }

    /// What every battle shows after a while.
    void tell() {
        hud().changeTo(1);
        hud().updateHp(86, 40, 100, 100, false);
        hud().updateBullets(27, 90);
        hud().updateAmmoWeapon(1, 0, 0, 0);
        hud().updateAce(true, false);
        hud().showScoreBoard(1, "60", "");
        // The time is in milliseconds: 432,000, or 7 minutes and 12 seconds.
        hud().updateScoreBoard(31, 28, 7 * 60'000 + 12'000);
        hud().updateFPS(60);
        hud().appendKillText("Ada", 1, "北风", 2, "1", "", 2);
        hud().appendKillText("沙漠之鹿", 1, "Zoe", 2, "305", "baotou", 1);
        hud().appendKillText("小石头", 2, "Mika", 1, "801", "leisha", 1);
        for (const char* type : {"", "baotou", "", "cqjisha"}) hud().bottom()->addKillCount("Ada", "北风", type);
        hud().updateKillIcon(4, false, 2);
        hud().aimCross()->setImage(-1);
        hud().aimCross()->setSize(20);
        hud().aimCross()->show();
        // The weapons before and after the current one are read from the renderer, so they are set
        // there before the steps that follow.
        render().preWeapon = 4, render().curWeapon = 1, render().nextWeapon = 2;
        step();
        step(200);
    }
    /// In a larger window all is as far from the edges, and as large. (In a small one some things are larger.)
    void both(const std::string& name) {
        // 1600 by 900 and 1920 by 1080 have the same proportions. Cut into 32 parts a row, they
        // have sides of 50 and 60 pixels and both give 32 times 18 parts, so equal indexes mean
        // equal places.
        resize(1600, 900);
        // One millisecond is enough for an update and too short for running animations to make the
        // two pictures differ.
        step(1);
        shot(name + "-900");
        const std::vector<double> small = brightness();
        resize(1920, 1080);
        step(1);
        shot(name + "-1080");
        const std::vector<double> large = brightness();
        // Averages are compared with a tolerance of 6 out of 255, since edges and letters are not
        // drawn alike at different sizes.
        for (size_t i = 0; i < small.size(); ++i) EXPECT_NEAR(small[i], large[i], 6) << name << ", part " << i;
        // Back to the size of `enter`, on which the pictures named "720" rely.
        resize(1280, 720);
        step(1);
    }
    /// Of each part of the picture, 32 in a row.
    std::vector<double> brightness() {
        const Bitmap now = picture();
        // Parts are squares. Pixels that do not fill a whole one at the right or the bottom are
        // left out.
        const int side = now.width() / 32;
        std::vector<double> parts;
        for (int top = 0; top + side <= now.height(); top += side)
            for (int left = 0; left + side <= now.width(); left += side) {
                double sum = 0;
                // Only the green channel is summed, as a stand for brightness: the shift binds
                // before the mask, so this is bits 8 to 15 of the pixel.
                for (int y = 0; y < side; ++y)
                    for (int x = 0; x < side; ++x) sum += now.pixel(left + x, top + y) >> 8 & 0xFF;
                parts.push_back(sum / side / side);
            }
        return parts;
    }
};

TEST_F(HudPictures, ItemsArePlacedFinallyFromTheStart) {
    enter();
    // Position and scale of each direct child of the root, in drawing order. Laying the HUD out a
    // second time must change none of them, or items would jump at the first resize.
    const auto places = [] {
        const Sprite2D& root = *hud().layer()->root();
        std::vector<std::array<double, 4>> all;
        for (int i = 0; i < root.numChildren(); ++i) {
            const Node2D& item = *root.childAt(i);
            all.push_back({item.x, item.y, item.scaleX, item.scaleY});
        }
        return all;
    };
    const auto before = places();
    hud().resize();
    EXPECT_THAT(places(), testing::ElementsAreArray(before));
}

TEST_F(HudPictures, Team) {
    // One battle runs through the whole test, so each picture inherits what the earlier ones have
    // set. Whatever must not show in the next picture has to be hidden again.
    enterWithPlayers(0);
    tell();
    both("team");

    hud().aimCross()->setStatus(1);
    hud().attackSource()->showAttack(1, FIRST);
    hud().updateHp(41, 0, 100, 100, true);
    hud().updateAmmoWeapon(801, 803, 0, 803);
    render().isSquat = true;
    info().curDirection = 1, info().curOffsetX = 60, info().curOffsetY = -60;
    step(), step(100);
    shot("team-hit-720");

    hud().progressBar()->startCountDown(1, 5);
    hud().showPlayerList();
    // About three of the five seconds pass, so the bar is caught on its way.
    step(), step(3000);
    shot("team-list-720");
    hud().playerList()->hide();
    hud().tacticsMap()->show();
    step(), step(100);
    shot("team-map-720");
    hud().tacticsMap()->hide();
    // The list and the map are hidden by now, so the scope is compared at both sizes without them
    // on top.
    hud().sniperAimCross()->show();
    info().curDirection = -1;
    step();
    both("team-scope");
}

} // namespace
} // namespace qm
