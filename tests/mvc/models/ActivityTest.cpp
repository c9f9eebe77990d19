/*
 * Checks the models for daily rewards, make-up days, gift codes, achievements and online time by
 * playing the server's part: a test calls the model, lets the request go out, then hands in a
 * reply it built itself. The outcome is read from two logs, asked() for requests and told() for
 * notices, and from the player and warehouse state. Reading a log empties it, so bare calls of
 * either one drop lines that are not to be compared.
 */
#include "zgamenet/logicServerData/Activity.h"
#include "GoodsLobby.h"
#include "mvc/models/achievement/AchiProxy.h"
#include "mvc/models/activity/ActivityProxy.h"
#include "mvc/models/activity/TimerActivityProxy.h"
#include "platform/services/Calendar.h"
#include "zgamenet/logicServerData/Achi.h"
#include "zgamenet/logicServerData/Root.h"

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace qm {
namespace {

// --- Signing in, gift codes --------------------------------------------------------------------------------------

struct Activities : GoodsLobby {
    // Puts the model into a day with this many free make-ups: the data is requested and answered,
    // then both logs are emptied so that the next comparison sees its own lines.
    void record(int32_t freeMakeUps) {
        activities->getDailyData();
        clock.advance(1);
        sayCode<Atn>(freeMakeUps);
        asked(), told();
    }
    Ref<ActivityProxy> activities = model<ActivityProxy>();
};

TEST_F(Activities, ARewardIsTakenOrNot) {
    // The reply's code decides: 0 runs the first callback with the 1 and 3 that were asked for
    // ("taken 13"), 2 runs the second one, 1 gives a tip instead, and 3 just closes the loading
    // view.
    const std::pair<int32_t, Lines> cases[] = {{0, {"SHOW_TIP_VIEW daily_rwd_success", "taken 13"}},
                                               {1, {"SHOW_TIP_VIEW daily_rwd_fail"}},
                                               {2, {"full"}},
                                               {3, {}}};
    for (const auto& [code, lines] : cases) {
        Lines called;
        activities->getDailyRwd(
            1, 3, [&](int32_t tp, int32_t d) { called.push_back("taken " + toText(tp) + toText(d)); },
            [&] { called.push_back("full"); });
        EXPECT_EQ(requested<AtnGft>().d, 3);
        told();
        sayCode<AtnGftRe>(code);
        Lines all = told();
        all.insert(all.end(), called.begin(), called.end());
        Lines expected{"DISPOSE_LOAD_VIEW"};
        expected.insert(expected.end(), lines.begin(), lines.end());
        EXPECT_THAT(all, ElementsAreArray(expected)) << code;
    }
    activities->getDailyRwd(1, 3);
    clock.advance(1);
    sayCode<AtnGftRe>(2);
}

TEST_F(Activities, AMakeUpCostsACardOnceTheFreeOnesAreUsed) {
    PropConfig::fill(Xml::parse("<r><p id='2277' type='15' name='card' ds='1' zddj='9'/><najiudu mdnjxh='0.65'/></r>"));
    // Two stacks of one card, so that the last checks can tell which is charged: the stack of 1 is
    // used up while the stack of 3 stays whole.
    inventory->djs = {stack(2277, 3), stack(2277, 1)};
    load();
    const auto makeUp = [this](int32_t code) {
        activities->dailyPat(4);
        EXPECT_EQ(requested<AtnPat>().pd, 4);
        asked(), told();
        sayCode<AtnPatRe>(code);
        return told();
    };
    record(2);
    EXPECT_THAT(makeUp(0), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW daily_pat_success", "SHOW_LOAD_VIEW"));
    EXPECT_EQ(house->props.size(), 2);
    EXPECT_THAT(asked(), ElementsAre("AtnStatus"));

    record(0);
    // No free ones are left here, and the refusal costs nothing: just one card is gone after both
    // attempts.
    EXPECT_THAT(makeUp(1), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW daily_pat_fail"));
    EXPECT_THAT(makeUp(0), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW daily_pat_success", "REFRESH_WAREHOUSE",
                                       "SHOW_LOAD_VIEW"));
    EXPECT_EQ(propAt(0)->remainNum, 3);
    EXPECT_FALSE(propAt(1));
}

TEST_F(Activities, AGiftCodeNamesItsGoods) {
    // A tip needs both code 0 and goods 2201; code 0 with 99999 and code -2 with 2201 give none,
    // though the callback gets its code in each case.
    for (auto [code, goods, line] :
         {std::tuple(0, 2201, "SHOW_TIP_VIEW open_boxhorn"), {0, 99999, ""}, {-2, 2201, ""}}) {
        // 7 is none of the codes used, so a callback that isn't run shows up in the comparison
        // below.
        int result = 7;
        activities->exchangeGift("abc", [&](ExGtRe& reply) { result = reply.rlt; });
        EXPECT_EQ(requested<ExGt>().c, "abc");
        Ref<ExGtRe> reply = make<ExGtRe>();
        reply->rlt = code;
        reply->id = goods;
        say(reply);
        EXPECT_EQ(result, code);
        EXPECT_THAT(told(), ElementsAreArray(*line ? Lines{line} : Lines{}));
    }
}

TEST_F(Activities, PayersAreListedAndTheShortcutNoted) {
    activities->getChargeRankInfo();
    clock.advance(1);
    Ref<TpP> payers = make<TpP>();
    payers->pys = {make<PPy>(), make<PPy>()};
    say(payers);
    EXPECT_THAT(told(), ElementsAre("SHOW_CHARGE_RANK [2]"));
    activities->saveShortcut();
    EXPECT_EQ(player().shortcutFlag, 1);
    EXPECT_THAT(asked(), ElementsAre("GetTopPay", "Collect"));
}

// --- Achievements ------------------------------------------------------------------------------------------------

struct Achievements : PlayedLobby {
    Ref<AchiProxy> achievements = model<AchiProxy>();
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
};

TEST_F(Achievements, KeepTheirPlaceWhileTheyProgress) {
    // The second reply brings just 9: it is updated in place and stays ahead of 4, which is kept
    // though absent. The points are replaced, 10 by 50, not added up to 60.
    for (int32_t progress : {1, 5}) {
        achievements->getPlayerAchis();
        clock.advance(1);
        Ref<GetAchiRe> reply = make<GetAchiRe>();
        for (int32_t id : progress == 1 ? std::vector{9, 4} : std::vector{9}) {
            reply->achi.push(make<Achi>());
            reply->achi.at(reply->achi.size() - 1)->id = id;
            reply->achi.at(reply->achi.size() - 1)->pgr = progress;
        }
        reply->p = progress * 10;
        say(reply);
    }
    EXPECT_THAT(achievements->achis.keys(), ElementsAre("9", "4"));
    EXPECT_EQ(achievements->achis.getValue("9")->pgr, 5);
    EXPECT_EQ(player.achiIntegral, 50);
}

TEST_F(Achievements, AreToldOnceWhenCompleted) {
    // Registering three times must not triple the notices; the two replies below give one line
    // each.
    for (int i = 0; i < 3; ++i) achievements->regComplete();
    Ref<CpAchiRe> completed = make<CpAchiRe>();
    completed->pt = 120;
    completed->id = {7, 9};
    say(completed);
    completed->id = {};
    say(completed);
    EXPECT_EQ(player.achiIntegral, 120);
    EXPECT_THAT(told(), ElementsAre("SHOW_ACHE_TIP 7", "SHOW_ACHE_TIP"));
}

// --- Time online -------------------------------------------------------------------------------------------------

struct TimeOnline : PlayedLobby {
    struct Push {
        double moment;
        int32_t cot, cotd, d, oot = 0, od = 0;
    };
    /// What is reported from then on: seconds and flag.
    std::vector<std::pair<int, int>> reports(const std::vector<Push>& pushes, int seconds = 4000) {
        for (const Push& push : pushes) {
            Ref<GMDW> state = make<GMDW>();
            // Seconds, since the milliseconds of 2013 (about 1.4e12) would not fit into an
            // int32_t.
            state->st = toInt32(push.moment / 1000);
            state->cot = push.cot, state->cotd = push.cotd, state->d = push.d;
            state->oot = push.oot, state->od = push.od;
            say(state);
        }
        std::vector<std::pair<int, int>> reports;
        // A report is noted under the round that finds it, so the times are multiples of ten and
        // may lie a step after the moment it was due.
        for (int second = 0; second < seconds; second += 10) {
            for (const std::string& servlet : asked()) {
                EXPECT_EQ(servlet, "MorvaneTimeServlet");
                reports.emplace_back(second, request.as<GMDW>()->flag);
            }
            clock.advance(9'999); // `asked` takes the last one
        }
        return reports;
    }
    using Reports = std::vector<std::pair<int, int>>;
    const double september = Calendar::fromLocal(2013, 9, 5), afternoon = Calendar::fromLocal(2013, 8, 29, 15);
};

TEST_F(TimeOnline, ReportsEachStage) {
    EXPECT_EQ(reports({{september, 10, 0, 0}, {september, 75, 1, 1}, {Calendar::fromLocal(2014, 1, 1), 0, 0, 0}}),
              (Reports{{0, 1}, {910, 1}, {1210, 1}, {3010, 1}}));
}

TEST_F(TimeOnline, ReportsTheEventsHour) {
    // From 13:55 in the last push, 310 seconds lead to 14:00:10, one round past two o'clock.
    EXPECT_EQ(reports({{afternoon, 0, 1, 2, 0, 0},
                       {afternoon, 0, 1, 2, 45, 1},
                       {afternoon, 0, 1, 2, 0, 2},
                       {Calendar::fromLocal(2013, 8, 29, 13, 55), 0, 1, 2}}),
              (Reports{{0, 0}, {310, 0}, {910, 1}, {3610, 1}, {3920, 1}}));
}

TEST_F(TimeOnline, CountsInTwoEditionsOnly) {
    // The lobby's own proxy goes first, as it would report too. PLATFORM is set before the new one
    // is made, so its constructor already sees 4.
    facade.removeProxy("TimerActivityProxy");
    PreLoader::s().PLATFORM = 4;
    Ref<TimerActivityProxy> other = make<TimerActivityProxy>();
    EXPECT_EQ(reports({{september, 75, 1, 1}}, 10), Reports());
}

} // namespace
} // namespace qm
