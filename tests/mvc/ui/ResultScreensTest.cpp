/*
 * Fills result screens with made-up matches, stages and rewards and checks the texts, positions
 * and buttons that come out. Each test builds its value objects, puts a view on the stage, drives
 * it by clock or pointer, and removes it at the end where that matters for the next step. The base
 * fixture supplies the player and the level table, and a second fixture adds six challenge stages
 * on top. Levels, challenges and exchanges live in shared config objects, so they have to be
 * filled before the view that reads them is built.
 */
#include "config/ChallengeConfig.h"
#include "config/LevelConfig.h"
#include "config/SurvivalConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ChallengeEvent.h"
#include "mvc/events/SurvivalEvent.h"
#include "mvc/ui/challenge/ChallengeRecordView.h"
#include "mvc/ui/challenge/ChallengeResultView2.h"
#include "mvc/ui/challenge/ChallengeView2.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/result/BattleResultView.h"
#include "mvc/ui/result/BattleResultView2.h"
#include "mvc/ui/result/ResultListView.h"
#include "mvc/ui/survival/SurvivalBoxView.h"
#include "mvc/ui/survival/SurvivalRewardView2.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/ladder/LadderResultVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "platform/display/input/Input.h"
#include "Screens.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"
#include "uikit/display/label/VLabel.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Survival.h"

namespace qm {
namespace {

struct ResultScreens : Screens {
    ResultScreens() {
        // Each level is 100 points above the one before, so the player's 1050 points lie between
        // the entries of levels 10 and 11.
        for (int32_t level = 0; level < 20; ++level) LevelConfig::s().config[level] = {level, level * 100};
        player = QMGameEngine::s().chaPlayer = make<PlayerVO>();
        player->name = "Ada";
        player->bID = 1;
        player->exp = 1050;
        // Called last, when both the table and the player's points are in place.
        player->execLevelUp();
    }
    // Ada gets the bid "1", which matches the player's bID, and any other name gets "2". The name
    // object is shared by selfName, mvp, ace and lastShot, so a change to one shows in all four.
    static Ref<BattleResultVo> row(const std::string& name, int32_t team, int32_t kills, int32_t deaths) {
        Ref<BattleResultVo> row = make<BattleResultVo>();
        row->bid = name == "Ada" ? "1" : "2";
        row->selfName = make<PlayerName>();
        row->selfName->n = name;
        row->team = team;
        row->killCount = kills, row->deathCount = deaths;
        row->mvp = row->ace = row->lastShot = row->selfName;
        return row;
    }
    // A place without a player. It carries a team so that it can stand in either list.
    static Ref<BattleResultVo> empty(int32_t team) {
        Ref<BattleResultVo> row = make<BattleResultVo>();
        row->isNull = true;
        row->team = team;
        return row;
    }
    std::string names(const std::string& screen) {
        shot(screen);
        return driver.names();
    }
    Ref<PlayerVO> player;
};

TEST_F(ResultScreens, RankEverybodyInOneOrderWhereThereAreNoSides) {
    const Ref<BattleResultVo> own = row("Ada", 2, 10, 5);
    own->modeId = 5;
    own->levelUp = 1;
    own->exp = 30, own->expAdd = 10;
    const Ref<BattleResultVo> better = row("Bea", 1, 10, 3);
    const auto view = make<BattleResultView>();
    stage->add(view);
    // Both have 10 kills, so the deaths decide: 3 put Bea ahead of Ada's 5. Ada comes in through
    // the second list as team 2, and the view itself moves her to team 1 and writes the ranks into
    // the rows. The empty places take no rank from the two.
    view->init(own, List<Ref<BattleResultVo>>::of({empty(1), better}), List<Ref<BattleResultVo>>::of({own, empty(2)}),
               10, 0);
    EXPECT_EQ(better->top, 1);
    EXPECT_EQ(own->top, 2);
    EXPECT_EQ(own->team, 1) << "the first eight stand on the left";
    shot("result-personal");
    clock.advance(2100);
    shot("result-personal-later");
    view->dispose();
}

/// Among the infected nobody wins, but in the variant somebody does.
TEST_F(ResultScreens, TellWhoHasWon) {
    // Counts the parts at every depth: the direct children, and then those of each child that is a
    // Sprite. The lambda is handed to itself as self because it has no name to call itself by.
    const auto countIn = [](const auto& self, const Sprite& all) -> int {
        int count = all.count();
        for (const Ref<DisplayObject>& part : all.children())
            if (const auto some = part.as<Sprite>()) count += self(self, *some);
        return count;
    };
    // The mode is the one thing that differs between two calls, so a difference in the count comes
    // from how the view treats that mode.
    const auto parts = [&](int32_t mode) {
        const Ref<BattleResultVo> own = row("Ada", 1, 10, 5);
        own->modeId = mode;
        const auto view = make<BattleResultView>();
        stage->add(view);
        view->init(own, List<Ref<BattleResultVo>>::of({own}), List<Ref<BattleResultVo>>::of(), 10, 0);
        shot("result-mode" + toText(mode));
        const int count = countIn(countIn, *view);
        view->dispose();
        return count;
    };
    // The mark of the winner shows up as additional parts, so mode 14 must have more of them than
    // mode 8.
    EXPECT_GT(parts(14), parts(8));
}

TEST_F(ResultScreens, TellApartWhatAMembershipAdds) {
    // Searches depth first for a label with exactly this text, and stops at the first one found.
    const auto shows = [](const auto& self, const Sprite& all, std::string_view text) -> bool {
        return std::ranges::any_of(all.children(), [&](const Ref<DisplayObject>& part) {
            if (const auto label = part.as<VLabel>(); label && label->text() == text) return true;
            const auto some = part.as<Sprite>();
            return some && self(self, *some, text);
        });
    };
    const Ref<BattleResultVo> own = row("Ada", 1, 10, 5);
    // The gold already contains the member's share, so the screen has to split it: 150 - 30 = 120,
    // shown as "120+30".
    own->gold = 150, own->vipyxb = 30;
    const auto view = make<BattleResultView>();
    stage->add(view);
    view->init(own, List<Ref<BattleResultVo>>::of({own}), List<Ref<BattleResultVo>>::of(), 10, 0);
    EXPECT_TRUE(shows(shows, *view, "120+30"));
    view->dispose();
}

TEST_F(ResultScreens, PartTheGainsOfALadderMatch) {
    const auto view = make<BattleResultView2>();
    stage->add(view);
    const Ref<BattleResultVo> own = row("Ada", 1, 10, 5);
    own->resultFlag = BattleResultVo::LOSE;
    own->gold = 150, own->vipyxb = 30;
    // Unlike the gold, these points do not contain the member's share. The bar adds the two up to
    // 240, while the 150 gold stay 150.
    own->exp = 200, own->vipexp = 40;
    own->ladderResult = make<LadderResultVO>();
    own->ladderResult->deltaLadderScore = -12;
    own->ladderResult->maxLadderScore = 5000;
    view->showLadderResult(own, List<Ref<BattleResultVo>>::of({own, empty(1)}),
                           List<Ref<BattleResultVo>>::of({row("Bea", 2, 12, 9)}), 41, 50);
    // Writes each part as its label and its share of the bar in percent, followed by the total.
    // The inside of the bar is 4 narrower than its background, and the added 0.5 rounds to the
    // nearest whole number. The part with number 3 is left out.
    const auto parts = [](const MulColorBar& bar) {
        std::string text;
        for (const auto& [part, label] : {std::pair(bar.bar0, bar.txt0), std::pair(bar.bar1, bar.txt1),
                                          std::pair(bar.bar2, bar.txt2), std::pair(bar.bar4, bar.txt4)})
            text += label->text() + ":" + toText(toInt32(100 * part->width() / (bar.bg->width() - 4) + 0.5)) + " ";
        return text + bar.txtTotal->text();
    };
    // A loss fills the second part, and with nothing beside it that part takes the whole width.
    EXPECT_EQ(parts(*view->bar0), ":0 -12:100 :0 :0 -12");
    // 120 of 150 are 80 percent and 30 of 150 are 20.
    EXPECT_EQ(parts(*view->bar1), "+120:80 :0 +30:20 :0 +150");
    // 200 of 240 are 83.3 percent and 40 of 240 are 16.7, rounded to 83 and 17.
    EXPECT_EQ(parts(*view->bar2), "+200:83 :0 +40:17 :0 +240");
    // Ada's side has lost, so the mark stands in the lower half with the other side.
    EXPECT_GT(view->txtWin->y(), 300) << "beside the side that won";
    shot("result-ladder");
    view->destroy();
}

// --- Challenge stages --------------------------------------------------------------------------------------------

struct Stages : ResultScreens {
    // The six stages share the limits of 60, 120 and 600 seconds for the three medals. They are
    // created anew for each test, because showing a list writes records into them.
    Stages() {
        for (int32_t id = 1; id <= 6; ++id) {
            const Ref<ChallengeLevel> level = make<ChallengeLevel>();
            level->id = id;
            level->difficulty = 1;
            level->target = 1;
            level->times = {"60", "120", "600"};
            ChallengeConfig::s().challenges.push(toText(id), level);
        }
    }
    // Unless told otherwise a stage is open and not yet completed.
    static Ref<Pss> stageOf(int32_t id, int32_t record, int32_t open = 1, int32_t done = 0) {
        Ref<Pss> stage = make<Pss>();
        stage->id = id, stage->rd = record, stage->op = open, stage->cp = done;
        return stage;
    }
};

TEST_F(Stages, ShowRecordsMedalsAndLocks) {
    const auto view = make<ChallengeView2>();
    stage->add(view);
    ChlgStaR states;
    // The first record equals the first limit, the second is one second over the second limit and
    // so falls to the third, and the last stage is locked and has no record.
    states.pss = List<Ref<Pss>>::of({stageOf(1, 60, 1, 1), stageOf(2, 121), stageOf(3, 0, 0)});
    view->showList(states);
    clock.advance(100);
    shot("stages");
    const auto item = [&](int32_t id) { return driver.find("stage" + toText(id)).as<ChallengeItem>(); };
    EXPECT_THAT(item(1)->txtCurRecord->text(), testing::EndsWith("01:00"));
    EXPECT_EQ(item(1)->check->x(), item(1)->txtRecord0->x()) << "a time that equals a limit earns its medal";
    EXPECT_EQ(item(2)->check->x(), item(2)->txtRecord2->x());
    EXPECT_FALSE(item(3)->check->visible());
    EXPECT_EQ(item(1)->iconCompleted.as<DisplayObject>()->visible(), true);
    // Stage 3 is locked, so its button cannot be clicked.
    EXPECT_THROW(driver.click("stage3.btnEnter"), UiError);
    // The view has copied the record from the server's answer into the shared config.
    EXPECT_EQ(ChallengeConfig::s().challenges.getValue("2")->rd, 121);
    view->destroy();
}

TEST_F(Stages, AreAllReachedByTheWheel) {
    const auto view = make<ChallengeView2>();
    stage->add(view);
    ChlgStaR states;
    states.pss = List<Ref<Pss>>::of({});
    // The one open stage comes last, so it can be entered only after scrolling past the five
    // locked ones.
    for (int32_t id = 1; id <= 6; ++id) states.pss.push(stageOf(id, 0, id == 6 ? 1 : 0)); // locked ones scroll, too
    view->showList(states);
    clock.advance(100);
    int32_t chosen = 0;
    view->addEventListener(ChallengeEvent::START_CHALLENGE,
                           [&](ChallengeEvent& event) { chosen = event.challenge->id; });
    // The wheel acts on what lies under the pointer, so the pointer is first moved over the list.
    stage->input().move(view->list->toStage({300, 300}));
    for (int turn = 0; turn < 9; ++turn) stage->input().wheel(-1);
    driver.click("stage6.btnEnter");
    EXPECT_EQ(chosen, 6);
    view->destroy();
}

TEST_F(Stages, GiveTheMedalThatTheTimeEarned) {
    struct Case {
        int32_t win, seconds;
        const char* medal;
    };
    // A win of 0 means the stage was won. With the limits 60, 120 and 600, exactly 60 s still earn
    // gold, 61 s silver and 600 s copper. The 30 s of the last case would be gold, but the stage
    // was lost.
    for (const Case& c : {Case{0, 60, "gold"}, Case{0, 61, "silver"}, Case{0, 600, "copper"}, Case{1, 30, "copper"}}) {
        const Ref<ChlgEndR> result = make<ChlgEndR>();
        result->win = c.win;
        result->tm = c.seconds;
        const auto view = make<ChallengeResultView2>(ChallengeConfig::s().challenges.getValue("1"), result);
        // Copper is what remains when neither of the others is visible. A lost stage shows it as
        // well, but faded, which the check of alpha tells apart.
        const std::string shown = view->gold->visible() ? "gold" : view->silver->visible() ? "silver" : "copper";
        EXPECT_EQ(shown, c.medal) << c.seconds;
        EXPECT_EQ(view->copper->alpha() < 1, c.win == 1) << "a lost stage earns none";
        EXPECT_THAT(view->txtTip->text(), testing::EndsWith("--"));
        view->destroy();
    }
    // Joins the labels that are direct children, with a space after each. That is why the expected
    // endings below close with a space.
    const auto lines = [](const ChallengeRecordView& tip) {
        std::string all;
        for (const auto& child : tip.children())
            if (const auto line = child.as<VLabel>()) all += line->text() + " ";
        return all;
    };
    // The old record comes first and the new time second. An old record of 0 is shown as none, and
    // 91 s become 01:31.
    EXPECT_THAT(lines(*make<ChallengeRecordView>(0, 91)), testing::EndsWith("01:31 原纪录：无 "));
    // Minutes are not turned into hours, so 6000 s read 100:00.
    const auto tip = make<ChallengeRecordView>(65, 6000);
    EXPECT_THAT(lines(*tip), testing::EndsWith("100:00 原纪录：01:05 "));
    int closed = 0;
    tip->addEventListener(ChallengeRecordView::CLOSE, [&] { ++closed; });
    // The tip asks to be closed by itself within this time, and it does so once.
    clock.advance(5100);
    EXPECT_EQ(closed, 1);
}

// --- Rewards of the survival mode --------------------------------------------------------------------------------

TEST_F(ResultScreens, EachRowOfBoxesOpensOnce) {
    const Ref<BattleResultVo> own = row("Ada", 1, 10, 5);
    own->boxType = 3;
    own->score = 1234;
    const auto view = make<SurvivalBoxView>(own);
    stage->add(view);
    std::string chosen;
    for (const char* kind : {SurvivalEvent::NORMAL_SELECT, SurvivalEvent::SPAECIAL_SELECT})
        view->addEventListener(
            kind, [&](SurvivalEvent& event) { chosen += event.type + toText(event.index) + toText(event.t) + " "; });
    driver.click("normal2");
    // One choice closes the whole row, while the special row can still be opened after it.
    EXPECT_THROW(driver.click("normal3"), UiError);
    driver.click("special0");
    EXPECT_EQ(chosen, "NORMAL_SELECT23 SPAECIAL_SELECT03 ");
    List<Ref<Rwd>> rewards = List<Ref<Rwd>>::of();
    for (int32_t i = 0; i < 5; ++i) rewards.push(make<Rwd>());
    view->playNormal(rewards);
    clock.advance(2000);
    driver.pause(1000);
    shot("boxes");

    // As large as the lobby's screens, whatever the window.
    centreOnStage(view, places::SCALE);
    // Centring is asked for once and then follows each resize. A stage of 1080 in height is 1.5
    // times one of 720, and the view's scale follows that. Its width is measured after scaling, so
    // half of what remains is the margin on the left.
    for (const auto& [width, height, scale] : {std::tuple{1920, 1080, 1.5}, {1280, 720, 1.0}}) {
        stage->resize(width, height);
        EXPECT_DOUBLE_EQ(view->scaleX(), scale);
        EXPECT_NEAR(view->x(), (width - view->width()) / 2, 1e-9);
        shot("boxes" + toText(width));
    }
    view->dispose();
}

TEST_F(ResultScreens, ExchangesThatAreTooDearAreOff) {
    player->pveCard = 100;
    // With 100 cards each of the three can be paid for on its own.
    for (const auto& [id, cost] : {std::pair(1, 100), std::pair(2, 40), std::pair(3, 10)}) {
        const Ref<ConvertReward> row = make<ConvertReward>();
        row->id = id;
        row->cost = cost;
        row->propId = 2201;
        SurvivalConfig::s().converts.push(toText(id), row);
    }
    const auto view = make<SurvivalRewardView2>(Value::list({2, 2, 1}));
    stage->add(view);
    const auto& rows = view->change->list->items;
    // Rows are counted from zero in the order in which the list shows them.
    const auto label = [&](size_t row) { return rows[row].as<SurviveChangeItem>()->btnBuy->label(); };
    EXPECT_NE(label(0), label(2));
    // 60 is what remains of the 100 cards after exchange 2 for 40. It still covers the costs of 40
    // and 10 but no longer that of 100. resetLevel then makes the open view take up the new state.
    player->pveCard = 60;
    view->resetLevel(SurvivalConfig::s().converts.getValue("2"));
    EXPECT_EQ(label(1), label(2));
    EXPECT_FALSE(view->award->visible());
    shot("exchange");
    view->destroy();
}

} // namespace
} // namespace qm
