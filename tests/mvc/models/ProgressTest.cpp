/*
 * Checks how missions, membership and crafting turn server replies into balances, stored goods and
 * tips. Each of the three fixtures fills the shared config tables that its proxy reads, then a
 * test makes a request, steps the clock and answers with a reply. The replies differ in their code
 * for success: 1 for mission rewards and medal exchanges, 0 for bullets, 99 for membership and
 * crafting. Refusals are tested for what they must not do, such as taking money or running a
 * callback; a callback that holds FAIL() stands for one that must not run.
 */
#include "config/LevelConfig.h"
#include "config/ProduceConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "GoodsLobby.h"
#include "mvc/models/produce/ProduceProxy.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/models/vip/VipProxy.h"
#include "mvc/vo/task/TaskVO.h"
#include "zgamenet/logicServerData/Produce.h"
#include "zgamenet/logicServerData/ShootingRange.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/logicServerData/Vip.h"

using testing::Contains;
using testing::ElementsAre;

namespace qm {
namespace {

// --- Missions ----------------------------------------------------------------------------------------------------

struct Missions : GoodsLobby {
    Missions() {
        load();
        // Rewards are written as id:amount. For mission 1001 they come out below as 500 gold
        // (9991), 300 experience (9994) and 2 medals (9996).
        TaskConfig::fill(Xml::parse("<r><t><property id='1001' overNum='1' reward='9991:500 9994:300 9996:2'/></t>"
                                    "<t><property id='1300' overNum='1' reward='9991:1'/></t>"
                                    "<t><property id='5001' overNum='1' reward='9991:1'/></t></r>"));
        // Costs are found by the position of the exchange, and the reward by a key that begins
        // with it: exchange 2 costs 10 medals and pays the 70 of "21", exchange 0 pays the 50 of
        // "01".
        TaskConfig::s().reward_cost = {10, 10, 10, 30, 60, 120};
        TaskConfig::s().reward.push("01", "50");
        TaskConfig::s().reward.push("21", "70");
    }
    // Asks for today's exchanges and answers with both those and the tasks. The callback has run
    // once when both replies are in, so tests that count calls afterwards have to reset `called`.
    void loadMissions() {
        missions->getExchanged([this](int32_t) { ++called; });
        clock.advance(1);
        say(make<GetExchangedRe>());
        clock.advance(1);
        Ref<GetTasksRe> reply = make<GetTasksRe>();
        // One id of each kind: 5001 is a login reward, 1001 an ordinary mission, 1300 appears for
        // platform 3 alone, and 77 isn't in the config and is left out.
        for (int32_t id : {5001, 1001, 1300, 77}) {
            Ref<TaskInfo> info = make<TaskInfo>();
            info->id = id;
            info->status = 2;
            reply->tasks.push(info);
        }
        say(reply);
    }
    Ref<TaskProxy> missions = model<TaskProxy>();
    int called = 0;
};

TEST_F(Missions, AreThoseOfTheEdition) {
    loadMissions();
    EXPECT_EQ(called, 1);
    EXPECT_THAT(missions->tasks.keys(), ElementsAre("1001"));
    EXPECT_TRUE(missions->hasNewMision);
    PreLoader::s().PLATFORM = 3;
    // With the platform at 3 the same reply leaves two missions, 1001 and 1300; 5001 still isn't
    // among them.
    loadMissions();
    EXPECT_EQ(missions->tasks.size(), 2);
    missions->checkNewMission();
    clock.advance(1);
    say(make<GtNCMIfR>());
    EXPECT_TRUE(missions->hasNewMision) << "only the missions themselves take the mark away";
}

TEST_F(Missions, PayTheirReward) {
    loadMissions();
    told();
    missions->getReward(missions->tasks.getValue("1001"), [this](GetRewardRe&) { ++called; });
    clock.advance(1);
    // The reply brings just the goods. Gold, experience and medals come from the config's reward
    // text, and the tip joins both into one line.
    Ref<GetRewardRe> reply = make<GetRewardRe>();
    reply->status = 1;
    reply->w = {weapon(305)};
    reply->ws = {10};
    reply->d = {stack(2201, 10)};
    reply->ds = {11};
    say(reply);
    EXPECT_EQ(player().gold, 1500);
    EXPECT_EQ(player().exp, 300);
    EXPECT_EQ(player().medal, 2);
    // The stack of 10 first fills slot 4 from 95 to 99, so 6 are left for slot 11. The tip still
    // names the full 10.
    EXPECT_EQ(propAt(11)->remainNum, 6);
    EXPECT_FALSE(missions->hasNewMision);
    EXPECT_THAT(told(), ElementsAre("GET_SYS_MSG get_coins500", "GET_SYS_MSG get_exp300", "RESET_MENU_INFO",
                                    "SHOW_EQUIP_WEAPON_ALERT WeaponVO",
                                    "SHOW_TIP_VIEW youxibi+500  exp+300  medal+2  rifle    hornX10    ",
                                    "SHOW_NEW_MISSION", "SHOW_NEW_ITEMS", "DISPOSE_LOAD_VIEW"));
    // The code is raised before it is sent, so the tips belong to the codes 2 to 6 in this order.
    int32_t code = 1;
    for (const char* tip : {"task_uncomplete", "task_rewarded", "reward_exit", "wh_limit", "wr_choice"}) {
        missions->getReward(missions->tasks.getValue("1001"), [](GetRewardRe&) { FAIL(); });
        clock.advance(1);
        sayCode<GetRewardRe>(++code);
        EXPECT_THAT(told(), ElementsAre(std::string("SHOW_TIP_VIEW ") + tip, "DISPOSE_LOAD_VIEW"));
    }
}

TEST_F(Missions, RewardsForLoginsStandBesideThem) {
    const auto states = [this] { return missions->loginRewards.items(); };
    // A reply without tasks still gives one login day and six states of 0, so the screen has its
    // full row to show.
    missions->getTasks([](int32_t) {});
    clock.advance(1);
    say(make<GetTasksRe>());
    EXPECT_EQ(missions->loginDays, 1);
    EXPECT_THAT(states(), ElementsAre(0, 0, 0, 0, 0, 0));

    loadMissions();
    // The status 2 of task 5001 lands in the first of the six places, not among the missions.
    EXPECT_THAT(states(), ElementsAre(2, 0, 0, 0, 0, 0));
    const auto claim = [this](int32_t code) {
        missions->getActivityReward(5001, 2, [this](GetRewardRe&) { ++called; });
        clock.advance(1);
        EXPECT_EQ(request.as<GetReward>()->ind, 2);
        // Drops what the request itself told, so that the expectations after a claim see the reply
        // alone.
        told();
        sayCode<GetRewardRe>(code);
    };
    called = 0;
    // A code without a text of its own gets the general tip, while 5 means a full storage, as it
    // does for missions. Neither runs the callback.
    claim(9);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW reward_fail", "DISPOSE_LOAD_VIEW"));
    claim(5);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW wh_limit", "DISPOSE_LOAD_VIEW"));
    EXPECT_EQ(called, 0);
    claim(1);
    EXPECT_EQ(called, 1);
    // The config pays 9991:1 for task 5001, so 1000 gold become 1001, and the state moves from 2
    // to 3.
    EXPECT_EQ(player().gold, 1001);
    EXPECT_THAT(states(), ElementsAre(3, 0, 0, 0, 0, 0));
}

TEST_F(Missions, MedalsBuyOnceADay) {
    loadMissions();
    player().medal = 25;
    missions->exchange(2, [this](int32_t) { ++called; });
    clock.advance(1);
    sayCode<ExchangeRe>(1);
    // 25 medals less the cost of 10 leave 15. The exchange is then marked as used at its own
    // position, 2.
    EXPECT_EQ(player().medal, 15);
    EXPECT_EQ(player().exp, 70);
    EXPECT_EQ(missions->exchanged.at(2), 1);
    // Without any entries there is no place for exchange 0 to be marked, yet its 50 gold must
    // still be paid.
    missions->exchanged = {};
    missions->exchange(0, [](int32_t) {});
    clock.advance(1);
    sayCode<ExchangeRe>(1);
    EXPECT_EQ(player().gold, 1050) << "also before today's exchanges are known";
    for (auto [code, tip] : {std::pair(2, "medal_lack"), {3, "exchanged_today"}, {7, "exchange_fail"}}) {
        told();
        missions->exchange(0, [](int32_t) { FAIL(); });
        clock.advance(1);
        sayCode<ExchangeRe>(code);
        EXPECT_THAT(told(), ElementsAre(std::string("SHOW_TIP_VIEW ") + tip, "DISPOSE_LOAD_VIEW"));
    }
}

TEST_F(Missions, BulletsArePaidForWhenTheyAreSold) {
    // Here 0 is the success. The player pays 4 gold when that reply arrives, not when he asks, so
    // the refusal before it leaves him at 1000. The callback runs in both cases.
    const auto buy = [&](int32_t code) {
        missions->buyBullet(2201, 0, [this](BuyBRe&) { ++called; });
        clock.advance(1);
        sayCode<BuyBRe>(code);
    };
    buy(1);
    EXPECT_EQ(player().gold, 1000);
    buy(0);
    EXPECT_EQ(player().gold, 996);
    EXPECT_EQ(called, 2) << "a refusal has to be told as well";
    told();
    missions->showShootingRangeTip();
    say(make<BuRe>());
    say(make<BuRe>());
    EXPECT_EQ(told().size(), 2u) << "the server tells again and again";
}

TEST_F(Missions, TheRangesScreenJudgesItsReplies) {
    Lines heard;
    // These requests hand over the whole reply and leave its status to the screen: even sts = 3
    // reaches the callback. The proxy's own part is closing the loading view, once for each of the
    // three replies.
    missions->getRangeInfo([&](RIRe& reply) { heard.push_back("bullets" + toText(reply.tnb)); });
    EXPECT_THAT(asked(), ElementsAre("GetRangeInfo"));
    Ref<RIRe> state = make<RIRe>();
    state->tnb = 7;
    say(state);
    missions->useBullet(true, [&](UsBRe& reply) { heard.push_back("fired" + toText(reply.sts)); });
    EXPECT_TRUE(requested<UsB>().isAll);
    sayCode<UsBRe>(3);
    missions->changeWeapon(4, [&](UsWpRe& reply) { heard.push_back("changed" + toText(reply.sts)); });
    EXPECT_EQ(requested<UsWp>().id, 4);
    sayCode<UsWpRe>(1);
    EXPECT_THAT(heard, ElementsAre("bullets7", "fired3", "changed1"));
    EXPECT_EQ(told(), Lines(3, "DISPOSE_LOAD_VIEW"));
}

// --- Membership --------------------------------------------------------------------------------------------------

struct Membership : GoodsLobby {
    Membership() {
        load();
        // The numbers grow with the level so that a wrong row shows in the result. Level 2 covers
        // 100 to 200 points and costs 20 to leave, while quality 2 costs 100. The gift of every
        // quality is goods 2201.
        for (int32_t level : {1, 2, 3, 4}) {
            Ref<VipAdvanceVO> quality = make<VipAdvanceVO>();
            quality->cost = 50 * level;
            quality->lb = 2201;
            VipAdvanceConfig::h().push(toText(level), quality);
            Ref<VipLevelVO> row = make<VipLevelVO>();
            row->level = level;
            row->floor = 100 * (level - 1);
            row->ceil = 100 * level;
            row->luCost = 10 * level;
            row->dazhe = 1;
            VipLevelConfig::h().push(toText(level), row);
        }
    }
    // Has the server name a renewal price. The code of the reply is the price, and the proxy keeps
    // it for the next renewal.
    void quote(int32_t cost) {
        vip->getVipRenewCost(1, [](int32_t) {});
        clock.advance(1);
        sayCode<VRCRe>(cost);
    }
    Ref<VipProxy> vip = model<VipProxy>();
};

TEST_F(Membership, CostsWhatWasSaidLast) {
    // Three months at the 50 of quality 1 cost 150, so 1000 become 850. A month counts as 30 days,
    // which makes 90 days; the tolerance covers the time the clock moved.
    vip->vipOpen(3, [] {});
    clock.advance(1);
    sayCode<VBRe>(99);
    EXPECT_EQ(player().realMoney, 850);
    EXPECT_EQ(player().vipAdvance(), 1);
    EXPECT_NEAR(player().vipTimeout(), now + 90 * 86'400'000., 1000);

    // The later quote counts: the renewal takes 60, from 850 to 790, not 300. Its end is taken
    // from the reply instead of being worked out from the months.
    quote(300);
    quote(60);
    vip->vipRene(6, [] {});
    clock.advance(1);
    Ref<VRRe> renewed = make<VRRe>();
    renewed->r = 99;
    renewed->vipexpire = now + 1e10;
    say(renewed);
    EXPECT_EQ(player().realMoney, 790);
    EXPECT_EQ(player().vipTimeout(), now + 1e10);
}

TEST_F(Membership, TheNextLevelIsPaidAtThePresentOne) {
    player().setVipAdvance(1);
    player().setVipIntegral(150);
    player().setVipTimeout(now + 1e9);
    ASSERT_EQ(player().vipLevel(), 2);
    // 150 points are level 2, whose luCost is 20, so 980 are left. Taking the row of level 3 would
    // cost 30.
    vip->vipToNextLevel([] {});
    clock.advance(1);
    sayCode<VLURe>(99);
    EXPECT_EQ(player().realMoney, 980);
    EXPECT_EQ(player().vipLevel(), 3);

    // With the membership over there is no level to pay for. Even a reply of success takes
    // nothing, but the callback still runs so that its caller isn't left waiting.
    player().setVipTimeout(now - 1);
    bool called = false;
    vip->vipToNextLevel([&] { called = true; });
    clock.advance(1);
    sayCode<VLURe>(99);
    EXPECT_EQ(player().realMoney, 980) << "it ended between request and reply";
    EXPECT_TRUE(called);
}

TEST_F(Membership, TheGiftIsOneOfItsGoods) {
    player().setVipAdvance(2);
    player().vipIsRcv = 1;
    vip->getVipGift([] {});
    clock.advance(1);
    Ref<GVGRe> reply = make<GVGRe>();
    reply->flag = 99;
    // The reply names a slot but not the goods; those come from the config of quality 2. One piece
    // of 2201 raises slot 4 from 95 to 96.
    reply->slot = 4;
    say(reply);
    EXPECT_EQ(propAt(4)->remainNum, 96);
    EXPECT_EQ(player().vipIsRcv, 0);
    EXPECT_THAT(told(), Contains("REFRESH_WAREHOUSE"));
    vip->vipToTopQuality([] { FAIL(); });
    clock.advance(1);
    // A refused upgrade leaves the quality at 2 and must not run the callback.
    sayCode<VTQ>(1);
    EXPECT_EQ(player().vipAdvance(), 2);
}

// --- Crafting ----------------------------------------------------------------------------------------------------

struct Crafting : GoodsLobby {
    Crafting() {
        // The materials have to be in the inventory before `load()` brings it into the storage.
        // Two stacks of 5101 are needed so that a job can draw on both.
        inventory->mts = {stack(5101, 5), stack(5101, 9)};
        load();
        ProduceConfig::fill(Xml::parse("<r><r id='1' iid='305' dp='5101' mt='5101:8' cc='30' lm='0' t='2'/></r>"));
    }
    Ref<ProduceProxy> crafting = model<ProduceProxy>();
};

TEST_F(Crafting, UsesMaterialsAndGivesTheProduct) {
    Ref<MakingProduceData> job;
    crafting->make(1, 30, [&](const Ref<MakingProduceData>& begun) { job = begun; });
    clock.advance(1);
    Ref<BeginMakeProduceRe> begun = make<BeginMakeProduceRe>();
    begun->r = 99;
    begun->i = 2;
    // Slots and amounts are paired by position: 5 from slot 0, which empties and so disappears,
    // and 3 of the 9 in slot 1, which keeps 6. Together they are the 8 that the recipe asks for.
    begun->iv = {0, 1};
    begun->m = {stack(5101, 5), stack(5101, 3)};
    say(begun);
    EXPECT_EQ(player().gold, 970);
    EXPECT_FALSE(house->materials.containsKey("0"));
    EXPECT_EQ(house->materials.getValue("1")->remainNum, 6);
    ASSERT_TRUE(job);
    EXPECT_EQ(job->i, 2);
    // The recipe's t = 2 becomes 120 here, sixty times as much; the reply holds no time for it.
    EXPECT_EQ(job->ti, 120);

    crafting->getProduce(2, PropConfig::instance().getCommodity(305), [](int32_t, GetProduceRe&) {});
    clock.advance(1);
    Ref<GetProduceRe> product = make<GetProduceRe>();
    product->r = 99;
    product->w = weapon(305);
    product->iv = 12;
    say(product);
    EXPECT_TRUE(weaponAt(12));
    // Unlike goods that the server sends by itself, a product the player fetches isn't marked as
    // new.
    EXPECT_FALSE(house->hasNewItem());
}

TEST_F(Crafting, SomeRefusalsAreUpToTheScreen) {
    int called = 0;
    // Codes with a text are dealt with by the proxy, which shows the tip and skips the callback. A
    // null text marks the one that is passed on to the screen, so one notification less is told
    // and `called` ends at 1.
    const std::pair<int32_t, const char*> cases[] = {{16, "acce_pd_c"}, {15, "acce_pd_f"}, {21, nullptr}};
    for (auto [code, tip] : cases) {
        crafting->accelerateProduce(60, 0, 5, [&](AccelerateProduceRe&) { ++called; });
        clock.advance(1);
        told();
        sayCode<AccelerateProduceRe>(code);
        EXPECT_EQ(told().size(), tip ? 2u : 1u) << code;
    }
    EXPECT_EQ(called, 1);
    EXPECT_EQ(player().realMoney, 1000);
    player().allProducePoint = 9;
    crafting->upSkill(1, 2, 0, 4, [] {});
    clock.advance(1);
    sayCode<CraftSkillUpRe>(99);
    // Both values are taken over from the second and fourth arguments. Subtracting the 4 from the
    // 9 points before would give 5.
    EXPECT_EQ(player().propPoint, 2);
    EXPECT_EQ(player().allProducePoint, 4);
}

} // namespace
} // namespace qm
