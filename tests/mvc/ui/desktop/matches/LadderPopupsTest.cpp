// The ladder's rankings, the player's record, and its weapons.
#include "config/LadderConfig.h"
#include "config/LadderSeasonConfig.h"
#include "config/PropConfig.h"
#include "config/SeasonKingWpConfig.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/common/components/TextTip.h"
#include "mvc/ui/ladder/LadderCurveView.h"
#include "mvc/ui/ladder/LadderDetailCurvePointer.h"
#include "mvc/ui/ladder/LadderFamousView.h"
#include "mvc/ui/ladder/LadderRecordView.h"
#include "mvc/ui/ladder/LadderStatisticsView.h"
#include "mvc/ui/ladder/LadderTopView2.h"
#include "mvc/ui/ladder/LadderWpUpBar.h"
#include "mvc/ui/ladder/LadderWpUpView.h"
#include "mvc/ui/ladder/MorvaneLadderLeftTopView.h"
#include "mvc/ui/ladder/MorvaneLadderLeftView.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/data/Xml.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Warehouse.h"

using testing::Contains;

namespace qm {
namespace {

// Plays the server by hand to the desktop lobby's ladder screens: a test sends a notification,
// looks at the request it caused through requested() or asked(), hands in a reply with say() and
// then reads the screen. The fixtures build on this one and add their own configuration, and
// LadderWeapons in turn carries Upgrading. They share the engine's player through own, so a test
// changes him before it opens the screen that reads him. Reading asked() or told() also empties
// that log, which is why several calls throw the result away before the step that matters.
struct LadderScreens : DesktopLobby {
    LadderScreens() {
        loadTexts();
        own->name = "夜行者";
    }
    uint32_t colour(const std::string& path) { return driver.find(path).as<TextField>()->format().colour; }
    // The engine's own object, not a copy: what is set here is what the screens see. As a member
    // it's ready before the constructor's body names the player.
    Ref<PlayerVO> own = QMGameEngine::s().chaPlayer;
};

// --- Rankings ----------------------------------------------------------------------------------------------------

template <class Row>
List<Ref<Row>> ranking(int rows, int ownRank) {
    // Ranks run from 1 and points fall from 2999. The row at ownRank bears the player's name,
    // which is how a screen can find him in it; with ownRank 0 no row does, so he is unranked.
    List<Ref<Row>> list = List<Ref<Row>>::of();
    for (int i = 1; i <= rows; ++i) {
        const auto row = make<Row>();
        row->n = i == ownRank ? "夜行者" : "玩家" + toText(i);
        row->p = 3000 - i;
        row->t = i;
        list.push(row);
    }
    return list;
}

TEST_F(LadderScreens, TheFirstFifteenStandBesideTheChannels) {
    ui.containerView = make<ContainerView>();
    stage->add(ui.containerView);
    // The view is looked up again at each call, because the loop below shows it anew for each
    // reply. Rows without a player may remain as invisible objects, so the visible ones are
    // counted.
    const auto shown = [&] {
        return std::ranges::count_if(dynamic_cast<MorvaneLadderLeftView&>(*ui.ladderLeftView).topView->newObjects,
                                     [](const auto& row) { return row->visible(); });
    };
    const auto reply = make<GldTRe>();
    // Fewer than the fifteen places, more than them, and none. The empty ranking comes last
    // because the check for txtEmpty after the loop reads what it left.
    for (const int players : {10, 20, 0}) {
        send(Names::SHOW_LADDER_LEFT_VIEW);
        EXPECT_EQ(requested<GlTs>().n, 15);
        reply->ps = ranking<GldTInf>(players, 2);
        say(reply);
        EXPECT_EQ(shown(), std::min(players, 15));
    }
    EXPECT_TRUE(driver.find("txtEmpty"));

    // The view is closed while its request is still open; the late reply must not bring it back.
    send(Names::SHOW_LADDER_LEFT_VIEW);
    send(Names::DISPOSE_LADDER_LEFT_VIEW);
    say(reply);
    EXPECT_FALSE(ui.ladderLeftView);
}

TEST_F(LadderScreens, TheFullRankingMarksTheFirstAndThePlayer) {
    send(Names::SHOW_LADDER_TOP_VIEW);
    EXPECT_TRUE(ui.loadView);
    EXPECT_EQ(requested<GlTs>().n, 100);
    const auto reply = make<GldTRe>();
    // The player is put second on purpose: his row then qualifies for two colours. His own wins
    // over that of the first three, but the crown stays.
    reply->ps = ranking<GldTInf>(100, 2);
    // The rank in txtMyRank is this field of the reply; here it agrees with the row that bears his
    // name.
    reply->t = 2;
    say(reply);
    EXPECT_FALSE(ui.loadView);
    EXPECT_EQ(text("txtMyRank"), "我的排名：2");
    constexpr uint32_t first = 0xA7C78F, ownRow = 0xFFFF00, white = 0xFFFFFF;
    const std::tuple<std::string, uint32_t, bool> rows[] = {
        {"item0", first, true}, {"item1", ownRow, true}, {"item2", first, true}, {"item3", white, false}};
    for (const auto& [row, wanted, crowned] : rows) {
        EXPECT_EQ(colour(row + ".playerName"), wanted) << row;
        EXPECT_EQ(static_cast<bool>(driver.find(row + ".icon_crown")), crowned) << row;
    }
    driver.wheel("list", -1);
    shot("ladder-ranking");
    driver.click("btnClose");
    EXPECT_FALSE(ui.ladderTopView);
    // Closing must also give up the place of the current popup, not just remove the view.
    EXPECT_FALSE(ui.getCurPopup());
}

TEST_F(LadderScreens, TheFullRankingWaitsForTheShortOne) {
    ui.containerView = make<ContainerView>();
    stage->add(ui.containerView);
    send(Names::SHOW_LADDER_LEFT_VIEW);
    send(Names::SHOW_LADDER_TOP_VIEW);
    // Both rankings ask with GlTs and are answered with GldTRe, so only the order tells their
    // replies apart. The second request is therefore held back: the last one sent is still that
    // for 15.
    EXPECT_EQ(requested<GlTs>().n, 15);
    const auto reply = make<GldTRe>();
    for (const int rank : {7, 70}) { // the first one is the short list's
        reply->t = rank;
        say(reply);
        // The reply with 7 releases the request for 100. The reply with 70 then belongs to the
        // full ranking, and no further request follows it.
        EXPECT_EQ(requested<GlTs>().n, 100);
    }
    EXPECT_EQ(text("txtMyRank"), "我的排名：70");
}

struct HallOfFame : LadderScreens {
    HallOfFame() {
        for (int32_t id = 1; id <= 3; ++id) {
            const auto season = make<LadderSeasonVO>();
            season->id = id;
            // The seasons end on the 28th of January, February and March; the third is the one the
            // player is in.
            season->endtime = "2026-" + toText(id) + "-28 0:0:0";
            LadderSeasonConfig::h().push(toText(id), season);
        }
        own->ladderSeason = 3;
    }
    void open(const std::string& now) {
        // The clock is set before the view opens, since the line about the season's end depends on
        // the time left.
        QMGameEngine::s().serverTime = DateUtil::str2Time(now);
        send(Names::SHOW_LADDER_FAMOUS_VIEW);
    }
    void answer(const List<Ref<GSnRkIf>>& rows) {
        const auto reply = make<GSnRkR>();
        reply->rs = rows;
        say(reply);
    }
};

TEST_F(HallOfFame, OpensOnTheFirstSeasonAndChangesByClick) {
    open("2026-3-1 0:0:0");
    EXPECT_EQ(requested<GSnRk>().sn, 1);
    EXPECT_TRUE(ui.loadView);
    answer(ranking<GSnRkIf>(30, 7));
    EXPECT_FALSE(ui.loadView);
    EXPECT_EQ(text("txtMix"), "我的排名：7");
    // Empties the log, so that the next check sees just the request made by the click.
    asked();

    driver.mouse(0, 0);
    driver.click("uiTitle.item2"); // past the second
    EXPECT_THAT(asked(), ElementsAre("GetLadderSeasonRanking"));
    EXPECT_EQ(requested<GSnRk>().sn, 3);
    // An empty ranking clears the rank of the season shown before and brings up the prompt
    // instead.
    answer(List<Ref<GSnRkIf>>::of());
    EXPECT_EQ(text("txtMix"), "");
    // On the first of March 27 days are left, near enough for the date to be told.
    EXPECT_EQ(text("txtPrompt"), "第三赛季将于2026-3-28 0:0:0结束");
    EXPECT_TRUE(driver.find("txtPrompt"));

    driver.click("uiTitle.item1");
    // Rows without the player give a text of their own, unlike a ranking with no rows, which gives
    // none.
    answer(ranking<GSnRkIf>(5, 0));
    EXPECT_EQ(text("txtMix"), "暂未上榜");
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(ui.ladderFamousView);
    answer(ranking<GSnRkIf>(5, 0)); // nobody hears it
}

TEST_F(HallOfFame, AFarEndIsNotTold) {
    // 31 days before the third season's end the prompt says merely that it's running. The view
    // stands on the first season here, so the prompt follows the player's season and not the
    // chosen one.
    open("2026-2-25 0:0:0");
    answer(List<Ref<GSnRkIf>>::of());
    EXPECT_EQ(text("txtPrompt"), "第三赛季进行中");
    send(Names::DISPOSE_ALL_POPUP);
    // A season that has no configuration leaves the prompt empty.
    own->ladderSeason = 9;
    open("2026-2-25 0:0:0");
    answer(List<Ref<GSnRkIf>>::of());
    EXPECT_EQ(text("txtPrompt"), "");
}

// --- The record --------------------------------------------------------------------------------------------------

struct Record : LadderScreens {
    Ref<GlInfRe> info = make<GlInfRe>();
    std::vector<std::string> values() {
        // A new view is built at each call, so changes to info count from the next call on. The
        // places in the result are those of the statistics list: 4 is the ratio of kills to
        // deaths, 14 the value of pt.
        const auto view = make<LadderRecordView>(info);
        std::vector<std::string> values;
        for (const LadderStatistic& row : view->statistics->listData()) values.push_back(row.value);
        return values;
    }
};

TEST_F(Record, ShowsItsNumbers) {
    info->p = 1180, info->mp = 1250, info->fn = 52, info->rr = 0.05;
    info->k = 3, info->d = 2, info->hsr = 0.5;
    info->hsn = 12, info->hdr = 1.0 / 3, info->cn = 34, info->cr = 1, info->sn = 6, info->sr = 0;
    info->pt = 77, info->topR = 0.255;
    // Shares are given as percentages with two decimals, 1.0 / 3 as 33.33%, while 3 kills to 2
    // deaths stay a plain 1.5. The last of the sixteen values is empty, although topR is set.
    EXPECT_THAT(values(), ElementsAre("1180", "1250", "52", "5.00%", "1.5", "3", "2", "50.00%", "12", "33.33%", "34",
                                      "100.00%", "6", "0.00%", "77", ""));
    info->pt = 0;
    // Whole ratios lose their decimals, others keep two at most, and no deaths give 0 instead of a
    // division by zero. With pt at 0 the place is shown as dashes.
    const std::tuple<int32_t, int32_t, const char*> ratios[] = {{4, 2, "2"}, {1, 3, "0.33"}, {0, 5, "0"}, {5, 0, "0"}};
    for (const auto& [kills, deaths, ratio] : ratios) {
        info->k = kills, info->d = deaths;
        EXPECT_EQ(values()[4], ratio);
        EXPECT_EQ(values()[14], "--");
    }
}

TEST_F(Record, FetchesTheCurveEachTimeItIsChosen) {
    send(Names::SHOW_LD_DETAIL_VIEW);
    // The view exists only once its data has come.
    say(info);
    ASSERT_TRUE(ui.ladderDetailView);
    driver.absent("tab.item2");
    EXPECT_EQ(ui.ladderDetailView->tab->index(), LadderRecordView::STATISTICS) << "which is what shows";
    asked();
    const auto curve = make<VDInfRe>();
    for (const int scores : {1, 20}) {
        curve->lss = List<int32_t>::of();
        // A rising zigzag: 1130 at first, 1454 for the fifth, back to 1185 for the sixth, 1619 at
        // the end. A single score is the other extreme, a curve with no line to draw.
        for (int i = 0; i < scores; ++i) curve->lss.push(1130 + i % 5 * 70 + i * 11);
        driver.click("tab.item1");
        EXPECT_THAT(asked(), ElementsAre("GetLadderScoreInfo"));
        say(curve);
        driver.absent("statistics");
        shot("ladder-curve-" + toText(scores));
        driver.click("tab.item0");
        // The statistics come from the data the view was opened with, so going back to them asks
        // for nothing; choosing the curve asks again the next time.
        EXPECT_THAT(asked(), IsEmpty());
        EXPECT_TRUE(driver.find("statistics"));
    }
    // The curve is requested and the view closed before the answer, which then has to find nobody.
    driver.click("tab.item1");
    driver.click("btnClose");
    EXPECT_FALSE(ui.ladderDetailView);
    say(curve);
}

// setData() lays the curve out without a stage, so the children can be read directly; a stage is
// needed only where the mouse is.
struct Curve : LadderScreens {
    /// The visible texts of a kind: values stand left of the plot, counts below it.
    std::vector<std::string> texts(bool values) const {
        std::vector<std::string> found;
        for (const auto& child : curve->children())
            if (const auto field = child.as<TextField>())
                if (field->visible() &&
                    (field->y() < LadderCurveView::INIT_Y + LadderCurveView::CURVE_HEIGHT) == values)
                    found.push_back(field->text());
        return found;
    }
    std::vector<Point> points() const {
        // The children's order is the order of play: front() is the oldest score shown, back() the
        // latest.
        std::vector<Point> found;
        for (const auto& child : curve->children())
            if (child.as<LadderDetailCurvePointer>()) found.push_back({child->x(), child->y()});
        return found;
    }
    Ref<LadderCurveView> curve = make<LadderCurveView>();
};

TEST_F(Curve, NamesTheBoundsOfItsLevels) {
    // The lowest and the highest score are named, and between them the level bounds they enclose:
    // 1100 to 1250 encloses 1200, 900 to 950 none. The last case passes 1000, 1200, 1400, 1700 and
    // 2000. Equal scores are named once.
    const std::pair<std::vector<int32_t>, std::vector<std::string>> cases[] = {
        {{1100, 1250, 1180}, {"1100", "1200", "1250"}},
        {{900, 950}, {"900", "950"}},
        {{1950, 2100}, {"1950", "2000", "2100"}},
        {{1500, 1500}, {"1500"}},
        {{1180}, {"1180"}},
        {{900, 2300}, {"900", "1000", "1200", "1400", "1700", "2000", "2300"}}};
    for (const auto& [scores, wanted] : cases) {
        // One view serves for all the cases, so labels left from a longer curve have to be hidden
        // again.
        curve->setData(List<int32_t>::of(scores));
        EXPECT_EQ(texts(true), wanted);
    }
}

TEST_F(Curve, ShowsAtMostTwentyScores) {
    std::vector<int32_t> scores;
    // 1000 to 1220 in steps of ten. The three oldest are dropped, so the curve begins with 1030,
    // which lies at the bottom left as the lowest of those shown.
    for (int32_t i = 0; i < 23; ++i) scores.push_back(1000 + i * 10);
    curve->setData(List<int32_t>::of(scores));
    ASSERT_EQ(points().size(), 20u);
    constexpr double bottom = LadderCurveView::INIT_Y + LadderCurveView::CURVE_HEIGHT;
    EXPECT_EQ(points().front(), Point(LadderCurveView::INIT_X, bottom)) << "the lowest of them";
    EXPECT_THAT(texts(false), ElementsAre("倒数第20场", "倒数第10场", "倒数第1场"));

    // An empty list is ignored: the curve drawn before stays as it was.
    curve->setData(List<int32_t>::of());
    EXPECT_EQ(points().size(), 20u);
    curve->setData(List<int32_t>::of({1000}));
    EXPECT_EQ(points().size(), 1u);
    EXPECT_THAT(texts(false), ElementsAre("倒数第1场"));
}

TEST_F(Curve, ItsPointsTellTheirScores) {
    stage->add(curve);
    curve->setData(List<int32_t>::of({1100, 1250, 1180}));
    // Points are placed in the curve's own coordinates, while the mouse moves in those of the
    // stage.
    const Point last = curve->toStage(points().back());
    stage->input().move(last);
    const Ref<TextTip> tip(&TextTip::instance());
    ASSERT_TRUE(tip->stage());
    EXPECT_EQ(tip->children().back().as<TextField>()->text(), "倒数第1场,1180");
    shot("ladder-score");
    stage->input().move({0, 0});
    EXPECT_FALSE(tip->stage());
    stage->input().move(last);
    // Here the mouse still rests on the point. No movement will come to close the tip, so
    // destroying the curve has to do it.
    curve->destroy();
    EXPECT_FALSE(tip->stage()) << "it went with its point";
}

// --- Weapons -----------------------------------------------------------------------------------------------------

/// 11 becomes 12, 16 the king weapon 17, which is the last; 21's next level is unknown.
struct LadderWeapons : LadderScreens {
    LadderWeapons() {
        // nl names the next level's id and is empty at the top. um chooses the currency of an
        // upgrade: with 1 it costs upyouxibi in gold, with 2 uprmb in coupons. 305 has no ldlevel
        // and so isn't a ladder weapon; 14 and 99 are named as next levels but have no entry.
        PropConfig::fill(Xml::parse(
            "<r>"
            "<w id='11' type='4' ds='1' name='feng1' tp='1' ldlevel='1' nl='12' sslx='45.9' jzx='60' jdxx='50' "
            "ctlx='50' "
            "ssx='64'>"
            "<shuxing um='1' upyouxibi='2000' djrl='30' zdl='90'/></w>"
            "<w id='12' type='4' ds='1' name='feng2' tp='1' ldlevel='2' nl='13' sslx='52.2' jzx='62' jdxx='50' "
            "ctlx='50' "
            "ssx='64'>"
            "<shuxing um='2' uprmb='30' djrl='35' zdl='90'/></w>"
            "<w id='13' type='4' ds='1' name='feng3' tp='1' ldlevel='3' nl='14'><shuxing um='1' upyouxibi='9'/></w>"
            "<w id='16' type='4' ds='1' name='feng6' tp='1' ldlevel='6' nl='17'><shuxing um='1' upyouxibi='7000'/></w>"
            "<w id='17' type='4' ds='1' name='feng7' tp='1' ldlevel='7' nl='' king_xl='10'><shuxing csfs='2' "
            "rmb='298'/></w>"
            "<w id='21' type='4' ds='1' name='jing1' tp='1' ldlevel='1' nl='99'><shuxing um='1' upyouxibi='2000'/></w>"
            "<w id='27' type='4' ds='1' name='jing7' tp='1' ldlevel='7' nl='' king_xl='2'><shuxing csfs='1' "
            "youxibi='5'/></w>"
            "<w id='305' type='4' ds='1' name='rifle'/></r>"));
        // The player's 1180 points lie between 1000 and 1200, which is the second level. So 999 is
        // too few for a weapon of level 2, and 1200 is enough for one of level 3.
        LadderConfig::fill(
            Xml::parse("<r><l id='1' pf='0' pu='1000' upgrade='1000'/><l id='2' pf='1000' upgrade='1200'/>"
                       "<l id='3' pf='1200' upgrade='1400'/><l id='6' upgrade='2600'/></r>"));
        // The days on which king weapons can be had: a week from New Year, in 2026 by the first
        // season's row and in 2027 by the second's.
        const std::tuple<int32_t, const char*, const char*> windows[] = {{1, "2026-1-1 0:0:0", "2026-1-8 0:0:0"},
                                                                         {2, "2027-1-1 0:0:0", "2027-1-8 0:0:0"}};
        for (const auto& [id, from, to] : windows) {
            const auto season = make<LadderSeasonVO>();
            season->id = id, season->exstarttime = from, season->exendtime = to;
            LadderSeasonConfig::h().push(toText(id), season);
            const auto kings = make<SeasonKingWpVO>();
            kings->sn = id, kings->wps = id == 1 ? "17" : "27";
            SeasonKingWpConfig::h().push(toText(id), kings);
        }
        // Names without a text here, such as feng3 and jing1, appear as their keys, and the tests
        // expect them so.
        LanManager::instance().appendText(Value::record(
            {{"feng1", "锋一"}, {"feng2", "锋二"}, {"feng7", "锋王"}, {"lad_l2", "精英"}, {"lad_l3", "先锋"}}));
        own->ladderPoint = 1180, own->ladderTop = 112, own->ladderSeason = 2;
        // Exactly the price of weapon 11 in gold, but 10 coupons against the 30 that weapon 12
        // asks.
        own->gold = 2000, own->realMoney = 10;
    }
    void have(const std::vector<int32_t>& ids) {
        HashMap<Ref<WeaponVO>>& weapons = model<WarehouseProxy>()->weapons;
        weapons = {};
        for (const int32_t id : ids) {
            const auto info = make<WeaponInfo>();
            info->id = id;
            const Ref<WeaponVO> weapon = WeaponVO::getData(info);
            // Slots count from 1 in the order of the ids: open({305, 11}) puts weapon 11 into slot
            // 2.
            weapon->slotIndex = weapons.size() + 1;
            weapons.push(toText(weapon->slotIndex), weapon);
        }
    }
    void open(const std::vector<int32_t>& ids) {
        // The old view goes first, so that the next one is built from the new weapons. References
        // to a view taken before this call are no longer good.
        send(Names::DISPOSE_LD_WP_UP_VIEW);
        have(ids);
        send(Names::SHOW_LD_WP_UP_VIEW);
        asked(), told();
    }
    // Needs an open view; with a warehouse that has no ladder weapon there is none.
    bool canUpgrade() { return !ui.ladderWeaponUpView->btnLevelUp->disable(); }
};

TEST_F(LadderWeapons, ShowWhatTheNextLevelHas) {
    open({305});
    EXPECT_FALSE(ui.ladderWeaponUpView) << "none of the ladder";
    open({305, 11});
    const LadderWpUpView& view = *ui.ladderWeaponUpView;
    EXPECT_EQ(view.txtName->text(), "锋二");
    // The bar compares whole parts: 45 of 45.9 and 52 of 52.2 make +7, though the values
    // themselves differ by 6.3.
    EXPECT_EQ(view.barDamage->txtValue->text(), "45+7");
    // Both levels have 50 here, and an unchanged value gets no plus.
    EXPECT_EQ(view.barFlexible->txtValue->text(), "50");
    // The magazine grows from 30 to 35; the 90 behind the stroke is zdl, the same for both.
    EXPECT_EQ(view.txtLoad->text(), "30+5/90");
    EXPECT_EQ(view.txtCost->text(), "价格  2000金币");
    EXPECT_EQ(view.txtGCoin->text(), "2000");
    shot("ladder-upgrade");
}

TEST_F(LadderWeapons, AreLockedByLevelOrAtTheTop) {
    const std::tuple<int32_t, const char*, bool, const char*> cases[] = {
        {11, "", true, "价格  2000金币"},         // the next level is the player's own
        {12, "先锋可升级", true, "价格  30点券"}, // tested when he pays
        {17, "锋王已是最高级", false, ""},
        {21, "", true, ""}}; // its next level isn't for sale
    for (const auto& [id, lock, enabled, cost] : cases) {
        open({id});
        const LadderWpUpView& view = *ui.ladderWeaponUpView;
        EXPECT_EQ(view.txtLock->text(), lock) << id;
        EXPECT_EQ(view.lockIcon->visible(), *lock != 0) << id;
        EXPECT_EQ(canUpgrade(), enabled) << id;
        EXPECT_EQ(view.txtCost->text(), cost) << id;
        EXPECT_FALSE(view.txtTime->visible());
    }
}

TEST_F(LadderWeapons, KingWeaponsHaveTheirDays) {
    // Season 2 goes by the first row's week until that is over, then waits for the second row's.
    // Parts of a day are rounded up: twelve hours left are one day, three days and two hours are
    // four. The wait is announced from nine days before; an hour earlier it still reads as ended.
    const std::tuple<int32_t, const char*, const char*, bool> cases[] = {
        // after a season, by its row
        {2, "2026-1-1 2:24:0", "兑换剩余7天", true},
        {2, "2026-1-7 12:0:0", "兑换剩余1天", true},
        {2, "2026-1-8 0:0:0", "兑换已结束", false},
        {2, "2026-12-20 0:0:0", "兑换已结束", false},
        {2, "2026-12-23 0:0:0", "9天后开始兑换", false},
        {2, "2026-12-22 23:0:0", "兑换已结束", false},
        {2, "2026-12-28 22:0:0", "4天后开始兑换", false},
        // the first season has none before
        {1, "2025-12-31 0:0:0", "2天后开始兑换", false},
        {1, "2026-1-2 0:0:0", "兑换剩余7天", true},
        {1, "2026-6-1 0:0:0", "兑换已结束", false},
        {1, "2026-12-30 12:0:0", "2天后开始兑换", false},
        {9, "2026-1-2 0:0:0", "兑换已结束", false}};
    for (const auto& [season, now, told, isOpen] : cases) {
        own->ladderSeason = season;
        QMGameEngine::s().serverTime = DateUtil::str2Time(now);
        // 16 is the level below the king weapon 17. The season and the clock must be set before
        // this call, as the view reads them when it opens.
        open({16});
        const LadderWpUpView& view = *ui.ladderWeaponUpView;
        EXPECT_EQ(view.txtTime->text(), told) << now;
        EXPECT_EQ(canUpgrade(), isOpen) << now;
        EXPECT_EQ(view.txtCost->visible(), isOpen) << now;
        // The proxy must agree with the view about whether the days are open.
        EXPECT_EQ(model<LadderProxy>()->isOpenKingWeaponBuy(), isOpen) << now;
        EXPECT_FALSE(view.lockIcon->visible());
        if (isOpen) shot("ladder-king-upgrade");
    }
}

struct Upgrading : LadderWeapons {
    /// What the player reads when he has agreed to the price.
    Lines upgrade(int32_t id) {
        open({305, id});
        // open() has emptied the log, so what is returned was told by these two clicks: the
        // button, and the consent to the price.
        driver.click("btnLevelUp");
        driver.click("btnOk");
        return Lobby::told();
    }
};

TEST_F(Upgrading, TellsWhatIsMissing) {
    own->ladderPoint = 999;
    // The level is checked first: 999 points are one short of the second level.
    EXPECT_THAT(upgrade(11), Contains("SHOW_TIP_VIEW 天梯等级达到精英才能升级"));
    own->ladderPoint = 1180;
    EXPECT_THAT(upgrade(21), Contains("SHOW_TIP_VIEW jing1已是最高级"));
    own->gold = 1999;
    // One gold short of the price. None of the three refusals so far has reached the server.
    EXPECT_THAT(upgrade(11), Contains("SHOW_TIP_VIEW 金币不足，无法完成操作"));
    EXPECT_THAT(asked(), IsEmpty());
    // Enough for the third level, so that weapon 12 gets past the level check and as far as
    // payment. There 10 coupons don't cover 30, and the player is sent to charge.
    own->ladderPoint = 1200;
    model<WarehouseProxy>()->warehouseLock = make<InvL>();
    model<WarehouseProxy>()->warehouseLock->s = InvL::STATUS_DELETE;
    EXPECT_THAT(upgrade(12), Contains("GOTO_CHARGE"));
    EXPECT_THAT(asked(), IsEmpty());
}

TEST_F(Upgrading, PutsTheNextLevelIntoTheList) {
    EXPECT_THAT(upgrade(11), Contains("SHOW_LOAD_VIEW"));
    // The request names the slot and not the weapon: 305 lies in slot 1, weapon 11 in slot 2.
    EXPECT_EQ(requested<GlUpW>().slot, 2);
    const auto reply = make<GlUpWRe>();
    reply->pi = -1;
    say(reply);
    EXPECT_TRUE(told("UPDATE_LADDER_WEAPON"));
    // The open view has moved on by itself: 11 has become 12, so it now offers 13. The 2000 gold
    // are spent.
    EXPECT_EQ(ui.ladderWeaponUpView->txtName->text(), "feng3");
    EXPECT_EQ(ui.ladderWeaponUpView->txtGCoin->text(), "0");
}

TEST_F(Upgrading, ItsQuestionGoesWithTheScreen) {
    open({11});
    driver.click("btnLevelUp");
    // The question about the price is a popup of its own above the view, and both have to go.
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(ui.getCurPopup());
    driver.absent("btnOk");
}

TEST_F(LadderWeapons, TheShopSellsKingsWhatIsTheirs) {
    const auto rights = make<IsSnKngR>();
    // The shop opens only after the server has told the player's rights. In a fresh reply isk
    // isn't set, so an alert comes in its place.
    send(Names::SHOW_KING_BUY_VIEW);
    say(rights);
    EXPECT_TRUE(told("SHOW_ALERT_VIEW 你在上赛季没有获得王者资格"));
    driver.absent("seriesList");

    rights->isk = true;
    // The seasons bring in their weapons, 17 for the first and 27 for the second. k_xls then says
    // which series he may buy: 2 is that of 27, while 17 is of series 10 and is shown with its
    // button disabled.
    rights->ksns = List<int32_t>::of({1, 2});
    rights->k_xls = List<int32_t>::of({2});
    send(Names::SHOW_KING_BUY_VIEW);
    say(rights);
    shot("ladder-kings");
    EXPECT_EQ(text("txtName"), "锋王") << "series 10 stands before series 2";
    EXPECT_THROW(driver.wait("btnBuy", 0), UiError) << "disabled";
    driver.click("seriesList.item1");
    EXPECT_EQ(text("txtName"), "jing7");
    driver.click("btnBuy");
    EXPECT_EQ(requested<IsKgWpByQ>().wid, 27);
    // Clears what was told so far, so that the message about the purchase can only come from the
    // reply.
    told();
    say(make<IsKgWpByQR>());
    EXPECT_THAT(Lobby::told(), Contains(testing::StartsWith("BUY_SOMETHING")));
    send(Names::DISPOSE_ALL_POPUP);
    driver.absent("seriesList");
}

} // namespace
} // namespace qm
