// What a player has and reaches between his battles.
#include "config/SurvivalConfig.h"
#include "constants/ChatConstants.h"
#include "constants/CommodityConstants.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "platform/services/Calendar.h"
#include "sample/Answers.h"
#include "sample/Catalogue.h"
#include "sample/Clans.h"
#include "sample/Missions.h"
#include "sample/SampleServer.h"
#include "sample/Storehouse.h"
#include "tests/sample/Line.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Achi.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Common.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Produce.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/ShootingRange.h"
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

struct Forgotten : Record {
    int32_t r = 0;
    RECORD(Forgotten, (Record), (r))
};
RECORD_TABLE(Forgotten)

struct Progress : testing::Test {
    Progress() {
        loadCatalogue(std::getenv("CONTENT_DIR"));
        net->use();
        server->start();
        server->world.setTime(Calendar::fromUtc(2026, 5, 3));
        line = make<Line>(clock, "localhost:" + toText(server->channels[0].port));
        Ref<PlayerLogin> login = make<PlayerLogin>();
        login->pID = make<UserID>();
        login->pID->aid = "ada";
        line->tell(servletOf<PlayerLogin>(), login);
        player = server->world.byAccount("ada");
    }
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

    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{{}, net});
    Ref<Line> line;
    Ref<Player> player;
};

TEST_F(Progress, AReplyWithoutAnAliasIsReported) {
    const Request request{player->links.back(), player, {}};
    const auto logOf = [&](const Value& reply) {
        testing::internal::CaptureStderr();
        request.reply(reply);
        return testing::internal::GetCapturedStderr();
    };
    EXPECT_THAT(logOf(make<Forgotten>()), testing::HasSubstr("Forgotten"));
    EXPECT_EQ(logOf(make<GMRe>()), "");
}

TEST_F(Progress, TheTrainingPaysOnce) {
    const int32_t before = player->data->yxb;
    Ref<NewerTrainEnd> end = make<NewerTrainEnd>();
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
    constexpr int32_t done = 99, most = INT32_MAX;
    const int32_t money = player->data->rmb;
    player->data->vipquality = 0;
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
        EXPECT_EQ(ask<VRCRe>(price)->cost, -1) << months;
    }

    Storehouse& house = Storehouse::of(*player);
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
        EXPECT_NE(line->last<ExpdVR>()->st, 0) << more;
    }
    EXPECT_EQ(clan->volume, places);

    player->data->cs = 3;
    for (const auto& [w, p, m] : {std::tuple{most, most, 3}, {-1, 2, 2}, {2, 2, 0}}) {
        const Ref<CraftSkillUp> wanted = make<CraftSkillUp>();
        wanted->w = w, wanted->p = p, wanted->m = m;
        EXPECT_NE(ask<CraftSkillUpRe>(wanted)->r, done) << w;
    }
    EXPECT_EQ(player->data->cs, 3);
    EXPECT_EQ(player->data->rmb, money);
}

TEST_F(Progress, WhoAsksAgainForAFriendshipIsListedOnce) {
    const Ref<Line> other = make<Line>(clock, "localhost:" + toText(server->channels[0].port));
    const auto id = make<UserID>();
    id->aid = "bea";
    const Ref<PlayerLogin> login = make<PlayerLogin>();
    login->pID = id;
    other->tell(servletOf<PlayerLogin>(), login);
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

TEST_F(Progress, ASpecialSurvivalBoxHoldsWhatTheNextKindDoes) {
    constexpr int32_t best = 5;
    for (int32_t kind = 1; kind <= best; ++kind) {
        player->specialBox = true;
        player->data->yxb = 5000;
        Ref<OpenPveBox> wanted = make<OpenPveBox>();
        wanted->type = kind, wanted->flag = 1;
        const auto& better = SurvivalConfig::s().rewards.getValue(toText(std::min(kind + 1, best)))->propIds;
        for (const Ref<Rwd>& one : ask<OpenPveBoxRe>(wanted)->rwds.items())
            EXPECT_NE(std::ranges::find(better, toText(one->id)), better.end()) << kind;
    }
}

TEST_F(Progress, NoMoreRoomIsSoldThanThereIs) {
    constexpr int32_t badData = 5;
    for (const int32_t kind : {INT32_MIN, -1, 1, 2, 6, INT32_MAX}) {
        Ref<AddInvPackSlot> wanted = make<AddInvPackSlot>();
        wanted->tp = kind;
        EXPECT_EQ(ask<AddInvPackSlotRe>(wanted)->sts, badData) << kind;
    }
}

TEST_F(Progress, MissionsFollowEachOtherAndMoveOn) {
    constexpr int32_t uncompleted = 2;
    const auto& missions = Storehouse::of(*player).missions;
    EXPECT_FALSE(missions.contains(1002));
    const auto reply = claim(1001);
    ASSERT_EQ(reply->nms.size(), 1);
    EXPECT_EQ(reply->nms.at(0)->id, 1002);
    EXPECT_EQ(claim(1002)->status, uncompleted);
    line->heard.clear();
    Missions::did(server->world, player, Deed::FOUGHT);
    clock.advance(50);
    EXPECT_TRUE(line->last<MissionComplete>());
    EXPECT_EQ(claim(1002)->nms.at(0)->id, 1003);
}

TEST_F(Progress, TheRangeTakesGoldBulletsLastAndLetsExchangesCoolDown) {
    Storehouse::Range& range = Storehouse::of(*player).range;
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

    range.parts = 1000;
    Ref<UsWp> wish = make<UsWp>();
    wish->id = 1;
    std::vector<int32_t> codes;
    for (int i = 0; i < 2; ++i) codes.push_back(ask<UsWpRe>(wish)->sts);
    EXPECT_THAT(codes, testing::ElementsAre(0, 3));
}

TEST_F(Progress, AchievementsBringPointsOnceTheyAreReached) {
    const auto points = [&] {
        line->tell("GetAchievementInfo");
        return line->last<GetAchiRe>()->p;
    };
    const int32_t before = points();
    EXPECT_GT(before, 0) << "by what he did before";
    EXPECT_FALSE(line->last<CpAchiRe>());
    player->data->gc = 100;
    EXPECT_EQ(points(), before + 10);
    ASSERT_TRUE(line->last<CpAchiRe>());
    EXPECT_THAT(line->last<CpAchiRe>()->id.items(), testing::ElementsAre(107));
}

TEST_F(Progress, ShoutingTakesAHornAndLinesStayShort) {
    const Ref<Line> other = make<Line>(clock, "localhost:" + toText(server->channels[0].port));
    const Ref<PlayerLogin> login = make<PlayerLogin>();
    login->pID = make<UserID>();
    login->pID->aid = "bea";
    other->tell(servletOf<PlayerLogin>(), login);
    const auto hears = [&](int32_t kind, const std::string& text) {
        const Ref<Chat> said = make<Chat>();
        said->tp = kind;
        said->ct = text;
        other->heard.clear();
        line->tell(servletOf<Chat>(), said);
        return other->last<ChatRe>() ? other->last<ChatRe>()->ct : "";
    };
    EXPECT_EQ(hears(ChatConstants::WORLD, "a\nb" + std::string(100, 'c')), "a b" + std::string(61, 'c'));
    EXPECT_EQ(Storehouse::of(*player).countOf(PropIDConstants::LA_BA), 4);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(hears(ChatConstants::WORLD, "x"), "x");
    EXPECT_EQ(hears(ChatConstants::WORLD, "x"), "") << "no horn is left";

    player->channel = 3; // which he has only looked at
    EXPECT_EQ(hears(ChatConstants::CURRENT, "x"), "x");
    player->hall = server->world.byAccount("bea")->hall = 1;
    EXPECT_EQ(hears(ChatConstants::CURRENT, "x"), "");
}

TEST_F(Progress, ClanMatesAreListedWithOrWithoutAClient) {
    const Ref<Clan> clan = Clans::of(server->world).all().back();
    Clans::of(server->world).admit(*clan, player);
    Ref<GetPlayers> wish = make<GetPlayers>();
    wish->tp = 3;
    const auto mates = ask<PlayerBroadcastRe>(wish)->pis;
    ASSERT_GT(clan->members.size(), 1u);
    EXPECT_EQ(mates.size(), std::ssize(clan->members));
    EXPECT_EQ(mates.items().back()->n, player->data->n);
}

TEST_F(Progress, MailIsToldOfUntilItsTimeIsOver) {
    const auto toldOf = [&] {
        line->heard.clear();
        line->tell("RequestInventory");
        return bool(line->last<NewE>());
    };
    EXPECT_TRUE(toldOf());
    server->world.setTime(server->world.time() + 31 * DateUtil::DAY);
    EXPECT_FALSE(toldOf());
    line->tell(servletOf<RecEm>());
    EXPECT_TRUE(line->last<RecEmRe>()->em.empty());
}

TEST_F(Progress, AMembershipTellsItsPointsBeforeItsScreenShowsThem) {
    const Ref<VB> wanted = make<VB>();
    wanted->m = 1;
    line->heard.clear();
    EXPECT_EQ(ask<VBRe>(wanted)->r, 99);
    ASSERT_EQ(line->heard.size(), 2U);
    ASSERT_TRUE(line->heard[0].is<VN>());
    EXPECT_EQ(line->heard[0].as<VN>()->vip, 300);

    const Ref<VR> more = make<VR>();
    more->m = 2;
    line->heard.clear();
    EXPECT_EQ(ask<VRRe>(more)->r, 99);
    ASSERT_EQ(line->heard.size(), 2U);
    EXPECT_EQ(line->heard[0].as<VN>()->vip, 900);
}

} // namespace
} // namespace qm::sample
