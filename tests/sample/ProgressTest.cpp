// What a player has and reaches between his battles.
#include "config/AchievementConfig.h"
#include "config/ChirpBindingConfig.h"
#include "config/PropConfig.h"
#include "config/ShootingConfig.h"
#include "config/SurvivalConfig.h"
#include "constants/ChatConstants.h"
#include "constants/CommodityConstants.h"
#include "mvc/vo/achi/AchiVO.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "platform/services/Calendar.h"
#include "sample/Answers.h"
#include "sample/Catalogue.h"
#include "sample/Clans.h"
#include "sample/Ladder.h"
#include "sample/Missions.h"
#include "sample/People.h"
#include "sample/SampleServer.h"
#include "sample/Storehouse.h"
#include "tests/sample/Line.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Achi.h"
#include "zgamenet/logicServerData/Activity.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Chirp.h"
#include "zgamenet/logicServerData/Common.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Produce.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/ShootingRange.h"
#include "zgamenet/logicServerData/Store.h"
#include "zgamenet/logicServerData/Survival.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/logicServerData/Team.h"
#include "zgamenet/logicServerData/Vip.h"
#include "zgamenet/logicServerData/Warehouse.h"
#include "znet/relay/ScriptedNet.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm::sample {
namespace {

// A record that is given no alias. It serves only to provoke the report about a missing one.
struct Forgotten : Record {
    int32_t r = 0;
    RECORD(Forgotten, (Record), (r))
};
RECORD_TABLE(Forgotten)

struct Progress : testing::Test {
    // Every test starts with ada logged in at a fixed time. The time is set before her login, so
    // what the login does about days and terms follows this date.
    Progress() {
        loadCatalogue(std::getenv("CONTENT_DIR"));
        net->use();
        server->start();
        server->world.setTime(Calendar::fromUtc(2026, 5, 3));
        line = logIn("ada");
        player = server->world.byAccount("ada");
    }
    // Returns a line of its own and leaves line and player alone, so a test can have a second
    // client beside ada's.
    Ref<Line> logIn(const char* account) {
        const Ref<Line> own = make<Line>(clock, "localhost:" + toText(server->channels[0].port));
        const Ref<PlayerLogin> login = make<PlayerLogin>();
        login->pID = make<UserID>();
        login->pID->aid = account;
        own->tell(servletOf<PlayerLogin>(), login);
        return own;
    }
    // Sends the request under the servlet name of its type and returns the latest Reply heard so
    // far. If the server stays silent, that may be an older one, so a test that must tell the
    // difference clears heard first.
    template <class Reply, class Request>
    Ref<Reply> ask(const Ref<Request>& request) {
        line->tell(servletOf<Request>(), request);
        return line->last<Reply>();
    }
    Ref<GetRewardRe> claim(int32_t id) {
        Ref<GetReward> wish = make<GetReward>();
        wish->taskID = id;
        return ask<GetRewardRe>(wish);
    }

    // Declared first and so destroyed last, because every line keeps a reference to it.
    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{{}, net});
    Ref<Line> line;
    Ref<Player> player;
};

TEST_F(Progress, AReplyWithoutAnAliasIsReported) {
    // Built by hand on ada's newest link, so that a reply can be sent without any servlet.
    const Request request{player->links.back(), player, {}};
    const auto logOf = [&](const Value& reply) {
        testing::internal::CaptureStderr();
        request.reply(reply);
        return testing::internal::GetCapturedStderr();
    };
    EXPECT_THAT(logOf(make<Forgotten>()), testing::HasSubstr("Forgotten"));
    EXPECT_EQ(logOf(make<GMRe>()), "");
}

TEST_F(Progress, TheTrainingIsRewardedOnce) {
    const int32_t before = player->data->yxb;
    Ref<NewerTrainEnd> end = make<NewerTrainEnd>();
    // The coins are the total since the start: kind 2 brings none, the first end of kind 1 brings
    // 8000, and its repetition leaves the sum at 8000.
    for (const auto& [kind, coins] : {std::pair{2, 0}, {1, 8000}, {1, 8000}}) {
        end->tp = kind;
        line->tell(servletOf<NewerTrainEnd>(), end);
        EXPECT_EQ(player->data->yxb - before, coins);
    }
    EXPECT_EQ(line->last<StUp>()->g, 8000);
    EXPECT_EQ(line->last<StUp>()->e, 2000);
}

/// As changed clients send them.
TEST_F(Progress, AbsurdNumbersAreRefusedAndCostNothing) {
    // 99 is the answer of a successful purchase, so everything else counts as a refusal here. The
    // points noted in money are compared at the very end, after all attempts.
    constexpr int32_t done = 99, most = INT32_MAX;
    const int32_t money = player->data->rmb;
    // Without a membership he can only buy a first one; below, with quality 1, he can renew. The
    // two requests are checked apart.
    player->data->vipquality = 0;
    // 1 << 28 is positive and looks harmless, but eight times as much already exceeds INT32_MAX. A
    // price computed in 32 bits could turn out small or negative.
    for (const int32_t months : {INT32_MIN, -1, 0, 13, 1 << 28, most}) {
        const Ref<VB> first = make<VB>();
        first->m = months;
        EXPECT_NE(ask<VBRe>(first)->r, done) << months;
    }
    player->data->vipquality = 1;
    for (const int32_t months : {INT32_MIN, -1, 0, 13, 1 << 28, most}) {
        const Ref<VR> more = make<VR>();
        more->m = months;
        EXPECT_NE(ask<VRRe>(more)->r, done) << months;
        const Ref<VRC> price = make<VRC>();
        price->month = months;
        // Asking for the price of an impossible term gives -1 and no amount.
        EXPECT_EQ(ask<VRCRe>(price)->cost, -1) << months;
    }

    Storehouse& house = Storehouse::of(*player);
    // A running job with ten minutes left, so that the refusals are due to the seconds and not to
    // an empty slot.
    house.jobs[0] = make<MakingProduceData>();
    house.jobEnds[0] = server->world.time() + 600'000;
    for (const int32_t seconds : {INT32_MIN, -600, 0, most}) {
        const Ref<AccelerateProduce> wanted = make<AccelerateProduce>();
        wanted->t = seconds;
        EXPECT_NE(ask<AccelerateProduceRe>(wanted)->r, done) << seconds;
    }

    Clans& clans = Clans::of(server->world);
    const Ref<Clan> clan = clans.found("试炼", player);
    const int32_t places = clan->volume;
    for (const int32_t more : {INT32_MIN, -5, 0, most}) {
        const Ref<ExpdV> wanted = make<ExpdV>();
        wanted->n = more;
        line->tell(servletOf<ExpdVR>(), wanted);
        // Here 0 means success, unlike the 99 of the purchases.
        EXPECT_NE(line->last<ExpdVR>()->st, 0) << more;
    }
    EXPECT_EQ(clan->volume, places);

    player->data->cs = 3;
    // In the first row w + p exceeds 32 bits. In the second a negative w is hidden in a sum of 3,
    // which is just what he has. In the third m is 0.
    for (const auto& [w, p, m] : {std::tuple{most, most, 3}, {-1, 2, 2}, {2, 2, 0}}) {
        const Ref<CraftSkillUp> wanted = make<CraftSkillUp>();
        wanted->w = w, wanted->p = p, wanted->m = m;
        EXPECT_NE(ask<CraftSkillUpRe>(wanted)->r, done) << w;
    }
    EXPECT_EQ(player->data->cs, 3);
    // Nothing was paid for any of the refused wishes above.
    EXPECT_EQ(player->data->rmb, money);
}

// Asks, withdraws and asks again. The list is bea's, so it is her line that fetches it.
TEST_F(Progress, ARepeatedFriendRequestIsListedOnce) {
    const Ref<Line> other = logIn("bea");
    const auto id = make<UserID>();
    id->aid = "bea";
    const Ref<AddFriend> wanted = make<AddFriend>();
    const Ref<RemoveFriend> enough = make<RemoveFriend>();
    wanted->aid = enough->aid = id;
    ask<AddFriendRe>(wanted);
    ask<RemoveFriendRe>(enough);
    ask<AddFriendRe>(wanted);
    other->tell("GetFriendAddMessage");
    const auto isAda = [](auto& one) { return one->aid->aid == "ada"; };
    EXPECT_EQ(std::ranges::count_if(other->last<GMRe>()->msgs.items(), isAda), 1);
}

TEST_F(Progress, ASpecialSurvivalBoxHoldsRewardsOfTheNextGrade) {
    constexpr int32_t best = 5;
    for (int32_t kind = 1; kind <= best; ++kind) {
        // Set before each opening, as is the gold, so that every round begins with a special box
        // and the same means.
        player->specialBox = true;
        player->data->yxb = 5000;
        Ref<OpenPveBox> wanted = make<OpenPveBox>();
        wanted->type = kind, wanted->flag = 1;
        // A box of kind 2 must hold rewards of kind 3. There is nothing above kind 5, so the best
        // box stays with its own.
        const auto& better = SurvivalConfig::s().rewards.getValue(toText(std::min(kind + 1, best)))->propIds;
        for (const Ref<Rwd>& one : ask<OpenPveBoxRe>(wanted)->rwds.items())
            EXPECT_NE(std::ranges::find(better, toText(one->id)), better.end()) << kind;
    }
}

TEST_F(Progress, UnknownStorehouseExtensionsAreRefused) {
    constexpr int32_t badData = 5;
    // 1, 2 and 6 look like plausible kinds, yet they have to be refused just as the extremes are.
    for (const int32_t kind : {INT32_MIN, -1, 1, 2, 6, INT32_MAX}) {
        Ref<AddInvPackSlot> wanted = make<AddInvPackSlot>();
        wanted->tp = kind;
        EXPECT_EQ(ask<AddInvPackSlotRe>(wanted)->sts, badData) << kind;
    }
}

TEST_F(Progress, ACompletedMissionUnlocksTheNext) {
    constexpr int32_t uncompleted = 2;
    const auto& missions = Storehouse::of(*player).missions;
    EXPECT_FALSE(line->last<MissionComplete>()); // what he had reached before is no news
    EXPECT_FALSE(missions.contains(1002));
    const auto reply = claim(1001);
    ASSERT_EQ(reply->nms.size(), 1);
    EXPECT_EQ(reply->nms.at(0)->id, 1002);
    // Claiming too early changes nothing: he is told that the mission isn't completed, and it can
    // still be claimed below.
    EXPECT_EQ(claim(1002)->status, uncompleted);
    line->heard.clear();
    // A fight completes 1002. The notice is sent by the server on its own, so the clock has to
    // move before it can be heard.
    Missions::did(server->world, player, Deed::FOUGHT);
    clock.advance(50);
    EXPECT_TRUE(line->last<MissionComplete>());
    EXPECT_EQ(claim(1002)->nms.at(0)->id, 1003);
}

TEST_F(Progress, TheRangeUsesGoldBulletsLastAndAllowsOneExchangeADay) {
    Storehouse::Range& range = Storehouse::of(*player).range;
    // The first shot takes the one ordinary bullet and leaves the gold at 5. Then all shall be
    // fired, but the allowance of 2 permits only two golden ones, which leaves 3.
    range.bullets = 1, range.gold = 5, range.allowance = 2;
    Ref<UsB> shot = make<UsB>();
    EXPECT_EQ(ask<UsBRe>(shot)->os.size(), 1);
    EXPECT_EQ(range.gold, 5);
    range.bullets = 0;
    shot->isAll = true;
    EXPECT_EQ(ask<UsBRe>(shot)->os.size(), 2);
    EXPECT_EQ(range.gold, 3);
    range.bullets = 0;
    EXPECT_EQ(ask<UsBRe>(shot)->sts, 3) << "today's allowance is used up";

    // Parts enough for more than one exchange, so the second refusal is due to the day and not to
    // the price.
    range.parts = 1000;
    Ref<UsWp> wish = make<UsWp>();
    wish->id = 1;
    std::vector<int32_t> codes;
    for (int i = 0; i < 2; ++i) codes.push_back(ask<UsWpRe>(wish)->sts);
    EXPECT_THAT(codes, testing::ElementsAre(0, 3));
}

TEST_F(Progress, ReachedAchievementsBringPoints) {
    // Asking is also what makes the server look for newly reached achievements, so each call may
    // bring a CpAchiRe.
    const auto points = [&] {
        line->tell("GetAchievementInfo");
        return line->last<GetAchiRe>()->p;
    };
    const int32_t before = points();
    EXPECT_GT(before, 0) << "by what he did before";
    // What was reached before the first request counts, but isn't announced as new.
    EXPECT_FALSE(line->last<CpAchiRe>());
    // A count of 100 reaches achievement 107, which is worth 10 points.
    player->data->gc = 100;
    EXPECT_EQ(points(), before + 10);
    ASSERT_TRUE(line->last<CpAchiRe>());
    EXPECT_THAT(line->last<CpAchiRe>()->id.items(), testing::ElementsAre(107));
}

/// As many as the table lists, each by what its text says.
TEST_F(Progress, AchievementsCountWhatTheirTextsSayAndStayReached) {
    const auto progress = [&] {
        std::map<int32_t, int32_t> told;
        line->tell("GetAchievementInfo");
        for (const Ref<Achi>& one : line->last<GetAchiRe>()->achi.items()) told[one->id] = one->pgr;
        return told;
    };
    auto before = progress();
    // The client gets a row for each achievement of the table, even for those without progress.
    for (const Ref<AchiVO>& row : AchievementConfig::instance().achis.getArray()) EXPECT_TRUE(before.contains(row->id));

    Storehouse& house = Storehouse::of(*player);
    Social& social = Social::of(server->world, *player);
    CreateRoom settings;
    // One battle sets three counters: 203 takes the 2 of rc4, 204 the 3 of bc4, and 205 counts a
    // battle fought in this mode with a friend.
    settings.mN = RoomMode::INFECTION;
    PlayerBattleResult result;
    result.rc4 = 2, result.bc4 = 3;
    Missions::fought(server->world, player, {.settings = settings, .result = result, .withFriend = true});
    // Three goods of different sorts, each of which raises one of the counters 401, 403 and 404 by
    // one.
    house.deliver({{322}, {7501}, {2504}}, server->world.time());
    player->data->zd = "远山";
    social.days = Social::bitOf(1) | Social::bitOf(2);
    const auto now = progress();
    const std::pair<int32_t, int32_t> expected[] = {{203, 2},
                                                    {204, 3},
                                                    {205, 1},
                                                    {401, before[401] + 1},
                                                    {403, before[403] + 1},
                                                    {404, before[404] + 1},
                                                    {501, player->data->fr.size()},
                                                    {503, 1},
                                                    {504, 1}};
    for (const auto& [id, count] : expected) EXPECT_EQ(now.at(id), count) << id;

    // Takes away his weapons and his clan. 401 stays at 5 or more and 503 at 1, because they had
    // been reached; 402 has not been, and shows the present count of 0.
    house.goods->wps = List<Ref<WeaponInfo>>::of();
    player->data->zd = "";
    const auto after = progress();
    EXPECT_GE(after.at(401), 5) << "he had five weapons";
    EXPECT_EQ(after.at(402), 0);
    EXPECT_EQ(after.at(503), 1);
}

TEST_F(Progress, SignInStreaksContinueIntoTheNextMonth) {
    // Signing in works on the day that the world shows, so the time is set first.
    const auto comeOn = [&](int32_t month, int32_t day) {
        server->world.setTime(Calendar::fromLocal(2026, month, day, 12));
        return Social::signIn(server->world, *player);
    };
    // Removes the days of the login and of the older history, so that the sums below begin at
    // nothing.
    player->social->days = player->social->month = 0;
    player->isOfOld = false;
    for (const int32_t day : {3, 26, 27, 28, 29, 30}) comeOn(6, day);
    // The 3rd stands alone. The run goes from 26 to 30 June, five days, and 1 July makes it six.
    EXPECT_EQ(comeOn(7, 1).longestRun(), 6);
    EXPECT_EQ(comeOn(7, 2).longestRun(), 7);
    // Six days in June and the 1st, 2nd and 5th of July make nine.
    EXPECT_EQ(comeOn(7, 5).daysOfAll(), 9);
    // August lies between, so the run begins again although both dates are near a month's edge.
    EXPECT_EQ(comeOn(9, 1).longestRun(), 1) << "a month later";
    // The second sign-in on the same day isn't counted: nine days and 1 September make ten.
    EXPECT_EQ(comeOn(9, 1).daysOfAll(), 10);
}

TEST_F(Progress, MissionsHiddenFromPlayersAreNotAnnounced) {
    // Status 3 for all, so that none is waiting to be announced. Then a hidden mission gets status
    // 2, which must go unmentioned, and after it a visible one, which must not.
    for (const auto& [id, mission] : Storehouse::of(*player).missions) mission->status = 3;
    Storehouse::of(*player).missions.at(TaskVO::MICRO_RUNTIME_TASK_ID)->status = 2;
    line->tell(servletOf<GtNCMIfR>());
    EXPECT_FALSE(line->last<GtNCMIfR>()->hs);
    Storehouse::of(*player).missions.at(2001)->status = 2;
    line->tell(servletOf<GtNCMIfR>());
    EXPECT_TRUE(line->last<GtNCMIfR>()->hs);
}

TEST_F(Progress, AStageWonWithGoldReopensTheNextDay) {
    constexpr int32_t starts = 0, finished = 2;
    const auto start = [&] {
        const Ref<ChlgStr> wish = make<ChlgStr>();
        wish->id = 1;
        return ask<ChlgStrR>(wish)->rlt;
    };
    // Returns op and cp of the stage, or -1 for both if the answer doesn't list it.
    const auto stateOf = [&](int32_t id) {
        line->tell("GetChallengeState");
        for (const Ref<Pss>& state : line->last<ChlgStaR>()->pss.items())
            if (state->id == id) return std::pair(state->op, state->cp);
        return std::pair(-1, -1);
    };
    ASSERT_EQ(start(), starts);
    // A stage is won in this order: the wish to start, the begin of the battle, its end.
    line->tell(servletOf<ChlgBSta>());
    line->tell(servletOf<ChlgEndRequest>());
    EXPECT_EQ(start(), finished);
    EXPECT_EQ(stateOf(1), std::pair(1, 1));
    // The victory has opened the second stage, which hasn't been won yet.
    EXPECT_EQ(stateOf(2), std::pair(1, 0));

    server->world.setTime(server->world.time() + DateUtil::DAY);
    // Stages are renewed when he logs in on a new day, so the old link is closed first, and the
    // clock gives the server time to notice it.
    line->link->close();
    clock.advance(50);
    line = logIn("ada");
    EXPECT_EQ(stateOf(1), std::pair(1, 0));
    // The new day takes back the victory but not the stage that it opened.
    EXPECT_EQ(stateOf(2), std::pair(1, 0));
    EXPECT_EQ(start(), starts);
}

/// As changed clients try to get rich.
TEST_F(Progress, NothingIsGivenTwiceOrForNothing) {
    constexpr int32_t ladderWeapon = 4102, gun = 305;
    const Ref<ChlgStr> stage = make<ChlgStr>();
    stage->id = 1;
    EXPECT_EQ(ask<ChlgStrR>(stage)->rlt, 0);
    // The stage was started but the begin of its battle was never sent, so the end gets no answer
    // and no reward.
    line->tell(servletOf<ChlgEndRequest>());
    EXPECT_FALSE(line->last<ChlgEndR>()) << "it hasn't begun";

    const Ref<CreateAchi> again = make<CreateAchi>();
    again->name = "anew";
    again->abc = 4711;
    // An odd sum, so that the starting gold of a new character would be noticed at once.
    player->data->yxb = 7;
    EXPECT_TRUE(ask<CreateAchiF>(again));
    const Ref<PlayerLogin> other = make<PlayerLogin>();
    other->pID = make<UserID>();
    other->pID->aid = "bea";
    // The link belongs to ada already. The second login is refused and doesn't create an account
    // either.
    EXPECT_EQ(ask<LoginRe>(other)->rlt, 2);
    EXPECT_FALSE(server->world.byAccount("bea"));
    EXPECT_EQ(player->data->yxb, 7);

    const Ref<GdBy> free = make<GdBy>();
    free->wid = gun;
    EXPECT_EQ(ask<GdByR>(free)->rt, 0);
    // The same weapon is free only once.
    EXPECT_EQ(ask<GdByR>(free)->rt, 1);

    const Ref<BuyWeapon> unsold = make<BuyWeapon>();
    unsold->id = ladderWeapon;
    // With a million in gold the refusal can't come from a lack of money; this weapon just isn't
    // for sale.
    player->data->yxb = 1'000'000;
    EXPECT_EQ(ask<BuyWeaponRe>(unsold)->sts, BuyRefusal::BAD_DATA);

    const Ref<VRev> gift = make<VRev>();
    player->data->isvip = 1;
    // Kind 3 is given once and answered with -1 when asked for again. Kinds 4 and -1 aren't given
    // at all.
    for (const auto& [kind, state] : {std::pair(3, 0), {3, -1}, {4, 1}, {-1, 1}}) {
        gift->gainType = kind;
        EXPECT_EQ(ask<VRevRe>(gift)->stat, state) << kind;
    }
}

TEST_F(Progress, AStageIsNotLostByTheTimeLimitOfTheLastOne) {
    constexpr int32_t won = 0;
    // Waits for the loading between the wish and the begin of the battle, then fights for one
    // second.
    const auto play = [&](int32_t id, int32_t secondsOfLoading) {
        const Ref<ChlgStr> wish = make<ChlgStr>();
        wish->id = id;
        line->tell(servletOf<ChlgStr>(), wish);
        clock.advance(secondsOfLoading * 1000);
        line->tell(servletOf<ChlgBSta>());
        clock.advance(1000);
        line->tell(servletOf<ChlgEndRequest>());
    };
    play(1, 0);
    // Otherwise the victory in the first stage could be taken for that in the second.
    line->heard.clear();
    // 500 seconds pass before the battle begins. Time must count from the begin of this battle,
    // not from the first stage or from the wish.
    play(2, 500);
    ASSERT_TRUE(line->last<ChlgEndR>());
    EXPECT_EQ(line->last<ChlgEndR>()->win, won);
}

TEST_F(Progress, GiftsThatFitOnlyIntoSeveralStacksAreKept) {
    constexpr int32_t card = 2101;
    Storehouse& house = Storehouse::of(*player);
    const int32_t most = PropConfig::instance().getCommodity(card)->maxStacked;
    // He may own such cards from the start; they are taken away, so that the stacks below are the
    // only ones.
    house.take(card, house.countOf(card));
    for (int i = 0; i < 2; ++i) house.putStack(card, most - 4);
    const auto stacks = [&] {
        std::vector<int32_t> counts;
        for (const Ref<PropsInfo>& stack : house.goods->djs.items())
            if (stack && stack->id == card) counts.push_back(stack->num);
        return counts;
    };
    house.putStack(card, 6, true);
    EXPECT_THAT(stacks(), testing::ElementsAre(most + 2, most - 4));
    house.putStack(card, most, true);
    // Nothing may get lost: 2 × (most - 4) + 6 + most is 3 × most - 2, that is two full stacks and
    // one that lacks two.
    EXPECT_THAT(stacks(), testing::ElementsAre(most, most, most - 2));
}

TEST_F(Progress, PrizesArriveByMailWhenTheStorehouseIsFull) {
    Storehouse& house = Storehouse::of(*player);
    // With no places at all, neither weapons nor other goods can be stored.
    house.goods->wVol = house.goods->dVol = 0;
    house.range = {.bullets = 16, .parts = 1000};
    const Ref<UsB> shots = make<UsB>();
    shots->isAll = true;
    const auto lost = ask<UsBRe>(shots)->ds;
    ASSERT_GT(lost.size(), 1);
    EXPECT_TRUE(line->last<NewE>());
    line->tell(servletOf<RecEm>());
    const Ref<Em> parcel = line->last<RecEmRe>()->em.items().back();
    ASSERT_EQ(parcel->dj.size(), lost.size());
    // The parcel holds the lost prizes in the order in which they were won. The reply names them
    // by serial, so the table has to translate these into goods.
    for (int32_t i = 0; i < lost.size(); ++i)
        EXPECT_EQ(parcel->dj.at(i)->id, ShootingConfig::instance().awards.getValue(toText(lost.at(i)))->id);

    const Ref<UsWp> parts = make<UsWp>();
    parts->id = 1;
    // 4 says that there was no room. The weapon isn't lost, but comes in a parcel of its own.
    EXPECT_EQ(ask<UsWpRe>(parts)->sts, 4);
    line->tell(servletOf<RecEm>());
    const Ref<Em> second = line->last<RecEmRe>()->em.items().back();
    EXPECT_NE(second->id, parcel->id);
    // Now that there is room, the attachment can be taken out and lands as the last weapon.
    house.goods->wVol = house.goods->dVol = 40;
    const Ref<RecAtt> taken = make<RecAtt>();
    taken->eid = second->id;
    EXPECT_THAT(ask<RecAttRe>(taken)->state.items(), testing::ElementsAre(1));
    const Ref<WeaponInfo> weapon = house.goods->wps.items().back();
    EXPECT_EQ(weapon->id, ShootingConfig::instance().changeItems.getValueAtIndex(0)->id);
    // The term of 30 days has survived the way through the mail.
    EXPECT_EQ(weapon->et, weapon->st + 30 * DateUtil::DAY);
}

TEST_F(Progress, TheBindingsRewardArrivesByMailWhenTheStorehouseIsFull) {
    Storehouse& house = Storehouse::of(*player);
    // All three areas are closed, since the reward may hold goods of each sort.
    house.goods->wVol = house.goods->dVol = house.goods->eVol = 0;
    EXPECT_TRUE(house.hasRoomFor({{CommodityVO::GB_ID, 10}})) << "money needs no place";
    // He counts as bound, which is what the reward is given for.
    player->data->bindChirp = 1;
    line->tell(servletOf<ChirpRw>());
    EXPECT_EQ(line->last<ChirpRwRe>()->state, 0);
    line->tell(servletOf<RecEm>());
    // One parcel holds the whole reward, with an entry for each good in the table.
    EXPECT_EQ(line->last<RecEmRe>()->em.items().back()->dj.size(), std::ssize(ChirpBindingConfig::id()));
}

TEST_F(Progress, GoldenBulletsNeverWinTheLowestGrade) {
    // Assigning the range anew also gives him the default allowance, which has to cover all 40
    // golden shots.
    Storehouse::of(*player).range = {.bullets = 0, .gold = 40};
    const Ref<UsB> shots = make<UsB>();
    shots->isAll = true;
    const auto won = ask<UsBRe>(shots)->os;
    EXPECT_EQ(won.size(), 40);
    // Chance decides each prize, so the rule is checked for every one of the 40 shots.
    for (const int32_t serial : won.items())
        EXPECT_GT(ShootingConfig::instance().awards.getValue(toText(serial))->dj, 1);
}

TEST_F(Progress, CalendarGiftsExpireAndBulletsGoToTheRange) {
    server->world.setTime(Calendar::fromLocal(2026, 5, 29, 12));
    // In -1 all bits are set, so every day of the month counts as signed in. It is done after a
    // real sign-in, which has settled the month.
    Social::signIn(server->world, *player).days = -1;
    Storehouse& house = Storehouse::of(*player);
    // Pairs of a gift's type and its day. On the 29th all of these days have passed.
    for (const auto& [type, days] : {std::pair{1, 21}, {1, 28}, {2, 15}}) {
        const Ref<AtnGft> wish = make<AtnGft>();
        wish->tp = type, wish->d = days;
        EXPECT_EQ(ask<AtnGftRe>(wish)->res, 0) << days;
    }
    // Gives the term in days, or 0 if the goods aren't there at all, which fails the comparison as
    // well.
    const auto daysOf = [&](const auto& area, int32_t id) {
        for (const auto& one : area.items())
            if (one->id == id) return (one->et - one->st) / DateUtil::DAY;
        return 0.;
    };
    EXPECT_EQ(daysOf(house.goods->wps, 353), 7);
    EXPECT_EQ(daysOf(house.goods->eps, 2505), 30);
    // Bullets need no place in the storehouse; they are added to those of the range.
    EXPECT_EQ(house.range.gold, 30);
}

TEST_F(Progress, TheHighestMembershipTierCanBeTriedForAMonth) {
    World& world = server->world;
    LoginRe& data = *player->data;
    data.rmb = 10'000;
    const Ref<VB> wish = make<VB>();
    // Three months of the ordinary tier, more than the trial lasts, so that he has something to
    // fall back to.
    wish->m = 3;
    ask<VBRe>(wish);
    line->tell("VipToTopQuality");
    // Each request moves the clock, so the end of the trial is compared with a second's tolerance.
    EXPECT_NEAR(line->last<VTQ>()->vipexpire, world.time() + 30 * DateUtil::DAY, 1000);
    EXPECT_EQ(data.vipquality, 4);
    const Ref<VRC> price = make<VRC>();
    price->month = 1;
    EXPECT_EQ(ask<VRCRe>(price)->cost, 58) << "he goes on paying for his own tier";
    // The days add up over the calls. What was heard before is dropped, so that a VN found
    // afterwards belongs to this step.
    const auto tierAfter = [&](double days) {
        world.setTime(world.time() + days * DateUtil::DAY);
        line->heard.clear();
        line->tell("GetVipInfo");
        return line->last<VI>()->vipquality;
    };
    EXPECT_EQ(tierAfter(29), 4);
    EXPECT_FALSE(line->last<VN>());
    // Day 31 is past the trial of 30 days: he is back at his own tier and is told so.
    EXPECT_EQ(tierAfter(2), 1);
    EXPECT_EQ(line->last<VN>()->quality, 1);
    // This is day 91, beyond the three months that he had bought.
    EXPECT_EQ(tierAfter(60), 0) << "and all of it ends with the membership";
    EXPECT_EQ(infoOf(*player)->vl, 0);

    wish->m = 1;
    ask<VBRe>(wish);
    // Only two or so days of the month are left when he starts the trial.
    tierAfter(28);
    line->tell("VipToTopQuality");
    // 57 days after a purchase of one month he is still a member, because the trial has extended
    // it. Two days later both are over, and no tier is left to return to.
    EXPECT_EQ(tierAfter(29), 4) << "the membership lasts as long as the trial";
    EXPECT_EQ(tierAfter(2), 0);
}

TEST_F(Progress, PlatformMembersShowTheirCrestEverywhere) {
    player->data->isvip = 1, player->data->viplevel = 3;
    line->tell("GetPlayerInfo");
    EXPECT_EQ(line->last<GetPlayerInfoRe>()->isvip, 1) << "or his client takes him for none";
    EXPECT_EQ(line->last<GetPlayerInfoRe>()->viplevel, 3);
    EXPECT_EQ(infoOf(*player)->viplevel, 3);
    // Asks for a list in which others stand beside him: they must show 0, and only his row the 3.
    const Ref<Tops> wish = make<Tops>();
    wish->bt = 1, wish->ct = 5;
    for (const Ref<TopInfo>& row : ask<TopsRe>(wish)->tops.items())
        EXPECT_EQ(row->viplevel, row->id->aid == "ada" ? 3 : 0);
}

TEST_F(Progress, RankingsCountOnlyTheirOwnPeriod) {
    constexpr int32_t all = 1, month = 2, week = 3, day = 4;
    World& world = server->world;
    // Returns his value in the list of that period, or -1 if he isn't in it.
    const auto kills = [&](int32_t period) {
        const Ref<Tops> wish = make<Tops>();
        wish->bt = period, wish->ct = 8;
        for (const Ref<TopInfo>& row : ask<TopsRe>(wish)->tops.items())
            if (row->id->aid == "ada") return toInt32(row->td);
        return -1;
    };
    const Ref<Clan> clan = Clans::of(world).found("归来", player);
    const auto wins = [&](int32_t period) {
        const Ref<TTops> wish = make<TTops>();
        wish->bt = period, wish->type = 1;
        for (const Ref<TTopInfo>& row : ask<TTopsRe>(wish)->tops.items())
            if (row->n == "归来") return row->v;
        return -1;
    };
    // Adds five kills to the player and one victory to the clan, the former without telling the
    // ranking about it.
    const auto fight = [&] {
        player->data->kc += 5;
        Clans::of(world).fought(*clan, {.won = true, .squad = {player}});
    };
    const int32_t before = kills(all);
    world.setTime(Calendar::fromLocal(2026, 6, 30, 12)); // a Tuesday
    fight();
    // The ranking notes his kills when he asks for his data. What came before the first note of
    // the day counts in the total only.
    line->tell("GetPlayerInfo");
    fight();
    EXPECT_THAT((std::vector{kills(all), kills(month), kills(week), kills(day)}),
                testing::ElementsAre(before + 10, 5, 5, 5))
        << "the first came before the day's first request";
    // A clan's victories are entered at once, so both count in each period.
    EXPECT_THAT((std::vector{wins(all), wins(month), wins(week), wins(day)}), testing::ElementsAre(2, 2, 2, 2));
    // Wednesday, 1 July: a new day and a new month, but still the same week.
    world.setTime(Calendar::fromLocal(2026, 7, 1, 12));
    line->tell("GetPlayerInfo");
    fight();
    // Five more kills: the week adds them to its earlier five and has ten, while month and day
    // begin again with these five.
    EXPECT_THAT((std::vector{kills(all), kills(month), kills(week), kills(day)}),
                testing::ElementsAre(before + 15, 5, 10, 5));
    EXPECT_THAT((std::vector{wins(all), wins(month), wins(week), wins(day)}), testing::ElementsAre(3, 1, 3, 1));
}

TEST_F(Progress, PromotionsAreAnnouncedToEverybody) {
    const Ref<Line> other = logIn("bea");
    // Takes the messages out of the line while reading them, so each call tells only what is new.
    // A banner can hold several entries.
    const auto heard = [&] {
        std::vector<std::pair<int32_t, int32_t>> lines;
        for (const Value& message : std::exchange(other->heard, {}))
            if (const auto banner = message.as<Banner>())
                for (const Ref<BannerI>& one : banner->b.items()) lines.emplace_back(one->t, one->v);
        return lines;
    };
    EXPECT_THAT(heard(), testing::IsEmpty());
    // Changes level and points silently. They are announced when he next asks for his data: level
    // 13 as entry 8, the rank of 1250 points as entry 9.
    setLevel(*player->data, 13);
    Standing::of(*player).points = 1250;
    line->tell("GetPlayerInfo");
    EXPECT_THAT(heard(), testing::ElementsAre(std::pair(8, 13), std::pair(9, 3)));
    // The same state is no news a second time.
    line->tell("GetPlayerInfo");
    EXPECT_THAT(heard(), testing::IsEmpty());
    const Ref<VB> wish = make<VB>();
    wish->m = 1;
    line->tell(servletOf<VB>(), wish);
    EXPECT_THAT(heard(), testing::ElementsAre(std::pair(1, 0)));
}

TEST_F(Progress, AClansNewLevelBringsThePromisedGifts) {
    Clans& clans = Clans::of(server->world);
    const Ref<Clan> clan = clans.found("归来", player);
    // Only the gifts of the new level shall be counted, so those from the founding are removed.
    clan->gifts = List<Ref<TGfIf>>::of();
    // One victory is enough to lift the clan from 499 to its next level.
    clan->active = 499;
    clans.fought(*clan, {.won = true, .squad = {player}});
    std::map<int32_t, int32_t> count;
    // Each gift is an entry of its own, so equal ones are counted: two of 2101 and two of 2402.
    for (const Ref<TGfIf>& gift : clan->gifts.items()) ++count[gift->gid];
    EXPECT_THAT(count, testing::ElementsAre(std::pair(2101, 2), std::pair(2402, 2)));
}

TEST_F(Progress, AClansGiftsComeOnceASeason) {
    Clans& clans = Clans::of(server->world);
    const Ref<Clan> clan = clans.byName("远山");
    const auto gifts = [&] {
        line->tell(servletOf<MGfsR>());
        return line->last<MGfsR>()->mgs.items();
    };
    const auto take = [&](const Ref<MGfIf>& gift) {
        const Ref<GtMGf> wish = make<GtMGf>();
        wish->id = gift->id, wish->gid = gift->gid;
        EXPECT_EQ(ask<GtMGfR>(wish)->st, 0);
    };
    clans.admit(*clan, player);
    ASSERT_EQ(gifts().size(), 2u);
    take(gifts()[0]);
    // Leaving and coming back doesn't bring back a gift already taken; only the other one is still
    // there.
    clans.remove(*clan, *player);
    clans.admit(*clan, player);
    ASSERT_EQ(gifts().size(), 1u) << "she has had the other one";
    EXPECT_EQ(gifts()[0]->lv, 2);

    server->world.setTime(Calendar::fromLocal(2027, 1, 1, 12));
    // The new year begins a new season, in which the clan's activity starts from zero.
    EXPECT_EQ(Clans::of(server->world).clanOf(*player)->active, 0);
    take(gifts()[0]);
    // Reaches the level again by a victory in the new season, and its gift is offered once more.
    clan->active = 500;
    clans.fought(*clan, {.won = true, .squad = {player}});
    EXPECT_EQ(gifts().size(), 2u) << "those of the new season";
}

TEST_F(Progress, ApplicantsMeetTheClansRequiredLevel) {
    Clans& clans = Clans::of(server->world);
    const auto applicants = [&](int32_t ladderLevel) {
        // Founds a clan with a notice that demands the level and is valid for a day, then waits
        // eleven seconds for the applicants to arrive.
        const Ref<Clan> clan = clans.found("归来", player);
        clan->notice = make<RcutIf>();
        clan->notice->llv = ladderLevel;
        clan->notice->et = server->world.time() + DateUtil::DAY;
        clans.sendApplicants(clan);
        clock.advance(11'000);
        for (const Clan::Applicant& one : clan->applicants)
            EXPECT_GE(Ladder::of(server->world).levelOf(*one.player), ladderLevel);
        const size_t count = clan->applicants.size();
        // Dissolved at the end, so that the same player can found a clan of the same name for the
        // next level. The number was taken before.
        clans.dissolve(clan, nullptr);
        return count;
    };
    EXPECT_EQ(applicants(0), 3);
    // How many come isn't fixed for higher levels; the check inside the function is what counts.
    for (const int32_t level : {2, 3, 4, 5, 7}) applicants(level);
    const Ref<Clan> strict = clans.byName("长风");
    const Ref<ApyJT> wish = make<ApyJT>();
    wish->tid = strict->id;
    strict->notice->llv = 5;
    // His ladder level is below 5, so he gets the refusal 7; with 2 demanded he is accepted as an
    // applicant.
    EXPECT_EQ(ask<ApyJTR>(wish)->st, 7);
    strict->notice->llv = 2;
    EXPECT_EQ(ask<ApyJTR>(wish)->st, 0);
}

TEST_F(Progress, WorldChatUsesUpHornsAndTruncatesLines) {
    const Ref<Line> other = logIn("bea");
    const auto hears = [&](int32_t kind, const std::string& text) {
        const Ref<Chat> said = make<Chat>();
        said->tp = kind;
        said->ct = text;
        // Otherwise a line that isn't delivered would be taken for the last one that was. Silence
        // gives an empty text.
        other->heard.clear();
        line->tell(servletOf<Chat>(), said);
        return other->last<ChatRe>() ? other->last<ChatRe>()->ct : "";
    };
    // The line break becomes a space, and the text is cut to 64 characters: three from the
    // beginning and 61 times c.
    EXPECT_EQ(hears(ChatConstants::WORLD, "a\nb" + std::string(100, 'c')), "a b" + std::string(61, 'c'));
    // He had five horns and the line has cost him one. The next four go the same way.
    EXPECT_EQ(Storehouse::of(*player).countOf(PropIDConstants::LA_BA), 4);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(hears(ChatConstants::WORLD, "x"), "x");
    EXPECT_EQ(hears(ChatConstants::WORLD, "x"), "") << "no horn is left";

    player->channel = 3; // which he has only looked at
    // This works without a horn. Both are outside the halls, where the channel that he looked at
    // makes no difference.
    EXPECT_EQ(hears(ChatConstants::CURRENT, "x"), "x");
    // Now both are in a hall, and his channel 3 keeps the line from her.
    player->hall = server->world.byAccount("bea")->hall = 1;
    EXPECT_EQ(hears(ChatConstants::CURRENT, "x"), "");
}

TEST_F(Progress, ClanMatesAreListedEvenWhenOffline) {
    const Ref<Clan> clan = Clans::of(server->world).all().back();
    Clans::of(server->world).admit(*clan, player);
    Ref<GetPlayers> wish = make<GetPlayers>();
    wish->tp = 3;
    const auto mates = ask<PlayerBroadcastRe>(wish)->pis;
    ASSERT_GT(clan->members.size(), 1u);
    // Only ada is known to have a line here, so the list must come from the clan and not from who
    // is online.
    EXPECT_EQ(mates.size(), std::ssize(clan->members));
    // He was admitted last and stands last.
    EXPECT_EQ(mates.items().back()->n, player->data->n);
}

TEST_F(Progress, MailIsAnnouncedUntilItExpires) {
    // The notice comes along with the inventory, so asking for that shows whether mail is still
    // announced.
    const auto toldOf = [&] {
        line->heard.clear();
        line->tell("RequestInventory");
        return bool(line->last<NewE>());
    };
    EXPECT_TRUE(toldOf());
    line->tell(servletOf<RecEm>());
    const Ref<RecAtt> taken = make<RecAtt>();
    // The id is noted while the mail is still listed; 31 days later it is used as by a client that
    // hasn't refreshed its list.
    taken->eid = line->last<RecEmRe>()->em.at(0)->id;
    server->world.setTime(server->world.time() + 31 * DateUtil::DAY);
    EXPECT_TRUE(ask<RecAttRe>(taken)) << "it is still in the list that she sees";
    EXPECT_FALSE(toldOf());
    // Asking for the list again removes what has expired.
    line->tell(servletOf<RecEm>());
    EXPECT_TRUE(line->last<RecEmRe>()->em.empty());
}

TEST_F(Progress, MembershipPointsArriveBeforeThePurchaseReply) {
    const Ref<VB> wanted = make<VB>();
    wanted->m = 1;
    // Cleared, so that the first message heard is the first that the purchase causes.
    line->heard.clear();
    EXPECT_EQ(ask<VBRe>(wanted)->r, 99);
    ASSERT_TRUE(line->heard.at(0).is<VN>());
    // One month brings 300 points, and the two further months below raise the sum to 900.
    EXPECT_EQ(line->heard[0].as<VN>()->vip, 300);
    EXPECT_TRUE(line->heard.back().is<VBRe>());

    const Ref<VR> more = make<VR>();
    more->m = 2;
    line->heard.clear();
    EXPECT_EQ(ask<VRRe>(more)->r, 99);
    ASSERT_TRUE(line->heard.at(0).is<VN>());
    EXPECT_EQ(line->heard[0].as<VN>()->vip, 900);
    // The reply comes last for a renewal too, so the client already knows the new points when it
    // shows the result.
    EXPECT_TRUE(line->heard.back().is<VRRe>());
}

} // namespace
} // namespace qm::sample
