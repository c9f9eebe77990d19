// What lists, boards and maps hold; their pictures don't matter here.
#include "Fight.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/FlashbangView3D2.h"
#include "battle/render/hud/FullScreenTextView3D2.h"
#include "battle/render/hud/KillInformationListView3D2.h"
#include "battle/render/hud/PlayerListItem2.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"

#include <numbers>

using testing::ElementsAre;

namespace qm {
namespace {

// Plays a HUD battle on a clock the tests move by hand, and reads back what the lists, the kill
// feed, the blinding cover, the centre texts and the radar hold. A test enters the battle, gives
// the local player a name and score, joins others by bid, then changes the battle's data or calls
// the HUD. Time passes only through step, which advances the clock before it updates the HUD, so
// the durations in the tests are sums of their steps. The player list is asked for anew by rows,
// so it shows the data of that moment.
struct HudLists : PlayedBattle {
    static OverlayUIManager& hud() { return OverlayUIManager::instance(); }
    // The fight type is written to the room before the battle begins. OTHER is taken out
    // afterwards, so its row can't turn up in the expected lists.
    void enter(int32_t battleType = 0, int32_t fightType = 0) {
        room->fightType = fightType;
        begin(BattleInitData::INIT_BATTLE, battleType);
        info().removeNetPlayer(OTHER);
    }
    void step(int64_t ms = 33) {
        clock.advance(ms);
        hud().update();
    }

    /// "1 Ada 5/2" and so on, as the list stands after it was asked for.
    static std::vector<std::string> rows(size_t half = 0) {
        hud().showPlayerList();
        std::vector<std::string> rows;
        for (const Ref<PlayerListItem2>& row : hud().playerList()->usedItems(half))
            rows.push_back(row->rankText->text() + " " + row->name->text() + " " + row->kd->text());
        return rows;
    }
    static Fighter of(const char* name, int32_t team, int32_t kills = 0, int32_t deaths = 0) {
        return {name, "", team, 1, kills, deaths, 100, 0, 0};
    }
};

TEST_F(HudLists, TheLocalPlayersSideStandsAbove) {
    enter();
    of("Ada", 1, 5, 2).tell(*info().localPlayer);
    // Di and Bo have one kill each, so the order between them rests on deaths: 1/0 stands before
    // 1/1.
    const Ref<QMRenderPlayer> bo = of("Bo", 2, 1, 1).join(2), cy = of("Cy", 1, 9).join(3),
                              di = of("Di", 2, 1, 0).join(4);
    EXPECT_THAT(rows(0), ElementsAre("1 Cy 9/0", "2 Ada 5/2"));
    EXPECT_THAT(rows(1), ElementsAre("1 Di 1/0", "2 Bo 1/1"));

    // Only Ada moves, from team 1 to team 2. The upper half goes with her and now holds Di and Bo,
    // while Cy, who stayed in team 1, drops to the lower half.
    info().localPlayer->playerBattleVo->changeSide(); // alone
    EXPECT_THAT(rows(0), ElementsAre("1 Ada 5/2", "2 Di 1/0", "3 Bo 1/1"));
    EXPECT_THAT(rows(1), ElementsAre("1 Cy 9/0"));

    // Now everyone changes, so Ada is back in team 1 with Bo, and Cy is in team 2. Di would be
    // with Ada too, but leaves before the list is read.
    for (const Ref<QMRenderPlayer>& player : {info().localPlayer, bo, cy, di}) player->playerBattleVo->changeSide();
    info().removeNetPlayer(4);
    EXPECT_THAT(rows(0), ElementsAre("1 Ada 5/2", "2 Bo 1/1"));
    EXPECT_THAT(rows(1), ElementsAre("1 Cy 9/0"));
}

TEST_F(HudLists, EqualPlayersKeepTheirOrderAndASeventhWaits) {
    enter();
    of("Ada", 1).tell(*info().localPlayer);
    // Bids 2 to 8 are seven players for a half that shows six. With equal scores they stand in the
    // order they joined, so E8 is the one left out.
    for (int32_t bid = 2; bid <= 8; ++bid) of(("E" + toText(bid)).c_str(), 2, 3, 1).join(bid);
    EXPECT_THAT(rows(1), ElementsAre("1 E2 3/1", "2 E3 3/1", "3 E4 3/1", "4 E5 3/1", "5 E6 3/1", "6 E7 3/1"));
    // One kill more lifts E7 from sixth to first, and the place E2 gives up goes to E8. The others
    // keep their order.
    info().getNetPlayerByBid(7)->playerRecount->totalKillCnt = 4;
    info().removeNetPlayer(2);
    EXPECT_THAT(rows(1), ElementsAre("1 E7 4/1", "2 E3 3/1", "3 E4 3/1", "4 E5 3/1", "5 E6 3/1", "6 E8 3/1"));
}

TEST_F(HudLists, EliminatedPlayersLeaveTheCompetitionsListAfterAMoment) {
    enter(0, 3);
    of("Ada", 1, 2).tell(*info().localPlayer);
    of("Bo", 2, 3).join(2);
    hud().updateRaceEliminate(2);
    // Bo is still listed 2900 ms after the elimination and gone at 3100, so the delay ends between
    // the two.
    step(2900);
    EXPECT_THAT(rows(), ElementsAre("1 Bo 3/0", "2 Ada 2/0"));
    step(200);
    EXPECT_THAT(rows(), ElementsAre("1 Ada 2/0"));
    // The list is hidden on purpose after the end tip: the next update has to bring it back
    // without being asked.
    hud().showEndTip(0);
    hud().playerList()->hide();
    step();
    EXPECT_TRUE(hud().playerList()->isShow());
}

TEST_F(HudLists, TheFeedShowsTenKillsForEightSeconds) {
    enter();
    // Rows are counted by the height of their container, at 55 points a row. The last row adds
    // less than 55, hence the 1: a height of 50 is one row, 105 is two.
    auto shownRows = [] {
        const double height = hud().killInformationList()->displayObjectContainer()->childAt(2)->content().height;
        return height > 0 ? 1 + static_cast<int>(height / 55) : 0;
    };
    // Kill i arrives at 100 * i ms. After twelve the clock stands at 1200, and kills 2 to 11 are
    // the ten still shown.
    for (int i = 0; i < 12; ++i) {
        hud().appendKillText("Ada", 1, "Bo", 2, "zisha", "", 1);
        step(100);
        EXPECT_EQ(shownRows(), std::min(i + 1, 10));
    }
    step(7000); // the oldest that shows came 8000 ms ago
    EXPECT_EQ(shownRows(), 9);
    // The clock is at 9100 now, 8000 ms after the last kill came at 1100.
    step(900);
    EXPECT_EQ(shownRows(), 0);
}

TEST_F(HudLists, AStunGrenadeBlindsAndThenFades) {
    enter();
    const Ref<FlashbangView3D2> cover = hud().flashbang();
    hud().showFlash(1, 2000, 5000, 0xFFFFFF, "");
    // The steps add up to 1000, 1900, 3500 and 4700 ms. The cover is full until 2000 and gone at
    // 5000, so at 3500 it has (5000 - 3500) / 3000 = 0.5 left and at 4700 it has 0.1.
    const struct {
        int64_t after;
        double strength;
    } times[] = {{1000, 1}, {900, 1}, {1600, 0.5}, {1200, 0.1}};
    for (const auto& [after, strength] : times) {
        step(after);
        EXPECT_TRUE(cover->isShow());
        EXPECT_NEAR(cover->displayObjectContainer()->alpha, strength, 0.001);
    }
    step(300);
    step();
    EXPECT_FALSE(cover->isShow());
    // With both times at 3000 there is no span to fade over: the strength holds to the last
    // millisecond.
    hud().showFlash(0.5, 3000, 3000, 0xFFFFFF, "");
    step(2999);
    EXPECT_EQ(cover->displayObjectContainer()->alpha, 0.5);
}

TEST_F(HudLists, EachCentreTextHasItsTime) {
    enter();
    using Texts = FullScreenTextView3D2;
    const struct {
        const char* name;
        Function<void(Texts&)> begin;
        int64_t lasts; // ms
    } texts[] = {
        {"a round won", [](Texts& it) { it.showWin(2); }, 3000},
        {"a bomb round won", [](Texts& it) { it.showWin(3); }, 0},
        {"infected", [](Texts& it) { it.showChangeTypeTip(3); }, 5000},
        {"count-down", [](Texts& it) { it.showCountDown(10000); }, 10000},
        {"unknown tip", [](Texts& it) { it.addTip("ui.battle.Other"); }, 0},
        {"tip", [](Texts& it) { it.addTip("ui.battle.Last1m"); }, 2400}, // 200 of them to slide in, and out
    };
    auto shows = [] { return !hud().fullScreenText()->displayObjectContainer()->childAt(0)->outline().empty(); };
    for (const auto& [name, begin, lasts] : texts) {
        SCOPED_TRACE(name);
        begin(*hud().fullScreenText());
        // The last look is 10 ms before the end. A text with a time of 0 skips this loop and must
        // simply not be there afterwards.
        for (int64_t time = 10; time < lasts; time += 10) {
            step(10);
            ASSERT_TRUE(shows()) << time;
        }
        // Leaves 90 ms beyond the stated end before the text has to be gone.
        for (int i = 0; i < 10; ++i) step(10);
        EXPECT_FALSE(shows());
    }
}

/// Without a map of its own, some 32 world units are a point of the picture, whose x runs against the world's.
TEST_F(HudLists, TheRadarKeepsWhatIsFarAtItsEdge) {
    enter();
    QMRenderPlayer &middle = *info().localPlayer, &other = *of("Bo", 1).join(2);
    const Ref<Image2D> mark = OverlayTextureAtlasManager::picture("radarAndMap", "");
    constexpr double radius = 112, unit = 1 / 0.031417;
    // The mark stops at 100 points, but a player counts as near up to about 104. At 103.9 the mark
    // is therefore already held at the edge while the player is still in range.
    const struct {
        double x, markX;
        bool isNear;
    } places[] = {
        {50 * unit, -50, true}, {103.9 * unit, -100, true}, {104.1 * unit, -100, false}, {-900 * unit, 100, false}};
    for (const auto& [x, markX, isNear] : places) {
        // isInRange reads the player's own place, while handlePosition is given the coordinates,
        // so both must get the same x.
        other.x = x;
        RadarView3D2::handlePosition(*mark, x, 0, 90, radius, middle);
        EXPECT_NEAR(mark->x, markX, 0.1);
        // The 90 handed in are degrees; the mark turns in radians and the other way round.
        EXPECT_NEAR(mark->rotation, -std::numbers::pi / 2, 1e-9);
        EXPECT_EQ(RadarView3D2::isInRange(middle, other, radius), isNear) << x;
    }
}

} // namespace
} // namespace qm
