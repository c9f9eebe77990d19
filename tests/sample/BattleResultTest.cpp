/*
 * Plays two-player battles to their end and checks what the results and the stored accounts then
 * hold: wear on guns, experience and money with their bonuses, and the effect of owned items on a
 * new life. begin() comes first, since the players that the helpers reach by index are in room 1
 * only after it. A test then changes their data, lets a shot fall, and compares the messages that
 * clients heard with the data the server keeps.
 */
#include "constants/TaskConstants.h"
#include "sample/Storehouse.h"
#include "tests/sample/RoomBattles.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm::sample {
namespace {

/// The first player's only shot wins.
struct BattleResults : RoomBattles {
    // The five seconds let the victim's spawn protection run out, and 200 damage kills him at
    // once. The half second after the shot gives the result time to arrive.
    void win() {
        clock.advance(5'000);
        shoot(0, 1, 200);
        clock.advance(500);
    }
    const Ref<Player>& player(size_t index) { return server->world.rooms[1].players[index]; }
    /// A card that he has used.
    void use(size_t index, int32_t card) {
        const Ref<Buff> buff = make<Buff>();
        buff->dj = card;
        buff->et = server->world.time() + 3'600'000;
        player(index)->data->bff.push(buff);
    }
    // Membership counts while vid lies ahead of the world's time, here for an hour; a test ends it
    // by setting vid back.
    void makeMember(size_t index, int32_t tier) {
        LoginRe& data = *player(index)->data;
        data.vipquality = tier;
        data.vip = 100;
        data.vid = server->world.time() + 3'600'000;
    }
};

TEST_F(BattleResults, PackedGunsWearAndCanBeRepaired) {
    constexpr int32_t repair = 1005;
    begin(0, 0);
    Storehouse& house = Storehouse::of(*player(0));
    player(0)->data->yxb = 1000;
    const Ref<TaskInfo> mission = house.missions[repair] = make<TaskInfo>();
    mission->status = TaskStatus::DOING;
    for (const Ref<WeaponInfo>& weapon : house.goods->wps.items()) weapon->njd = 1000;
    // A battle wears a packed gun by ten: 1000 becomes 990, and 4 becomes 0 rather than -6.
    house.goods->wps.at(1)->njd = 4;
    win();

    std::map<int32_t, int32_t> told;
    const Ref<NjdR> news = lobby[0]->last<NjdR>();
    ASSERT_TRUE(news);
    ASSERT_EQ(news->wl, news->njd.size());
    for (const Ref<WpNjd>& one : news->njd.items()) told[one->slot] = one->njd;
    EXPECT_EQ(told, (std::map<int32_t, int32_t>{{0, 990}, {1, 0}, {5, 990}})) << "no knives, nor what stays at home";
    for (const auto& [slot, left] : told) EXPECT_EQ(house.goods->wps.at(slot)->njd, left);

    lobby[0]->tell(servletOf<FxWpBhRe>());
    EXPECT_EQ(lobby[0]->last<FxWpBhRe>()->slots.size(), 3);
    EXPECT_EQ(mission->status, TaskStatus::FINISHED);
}

TEST_F(BattleResults, CardsAndMembershipsAddTheirBonus) {
    constexpr int32_t doubleExperience = 2101;
    begin(0, 0);
    use(0, doubleExperience);
    makeMember(0, 1);
    makeMember(1, 4);
    player(1)->data->vid = server->world.time() - 1; // over
    const int32_t before = player(0)->data->exp;
    win();
    const Ref<BattleOver> over = fight[0]->last<BattleOver>();
    ASSERT_TRUE(over);
    const PlayerBattleResult &own = *over->pbrs.at(0), &other = *over->pbrs.at(1);
    // cardexp repeats what expA holds and isn't added again: his account rises by 80 + 80 = 160,
    // not by 240.
    EXPECT_EQ(std::tuple(own.exp, own.expA, own.cardexp), std::tuple(80, 80, 80));
    EXPECT_EQ(std::tuple(own.yxb, own.vipyxb), std::tuple(182, 17)) << "a tenth of 165, rounded up";
    EXPECT_EQ(std::tuple(own.vipLevel, own.vipQuality), std::tuple(1, 1));
    EXPECT_EQ(std::tuple(other.expA, other.vipyxb, other.vipLevel), std::tuple(0, 0, 0));
    EXPECT_EQ(player(0)->data->exp, before + 160);
    EXPECT_EQ(player(0)->data->yxb, 182);
    ASSERT_TRUE(lobby[0]->last<StUp>());
    EXPECT_EQ(lobby[0]->last<StUp>()->e, 80) << "his client adds the rest by the result";
}

TEST_F(BattleResults, OwnedItemsTakeEffectInEachLife) {
    constexpr int32_t guard = 2105, pliers = 6004;
    server->world.battleGoal = 100;
    begin(0, 0);
    use(1, guard);
    makeMember(1, 4);
    player(1)->data->ct = "a_101";
    Storehouse& house = Storehouse::of(*player(1));
    house.goods->eps.at(house.put({pliers}, server->world.time()))->ie = 1;
    clock.advance(5'000);
    shoot(0, 1, 200);
    // He is born again three seconds after his death, so half a second of the four has passed and
    // 3,500 ms remain.
    clock.advance(3'500);
    const Ref<PlayerReborn> birth = fight[0]->last<PlayerReborn>();
    EXPECT_EQ(birth->bid, bid(1));
    EXPECT_EQ(birth->hp, 110);
    const Ref<Fighter> fighter = server->world.battles.at(1)->fighterOf(player(1));
    EXPECT_NEAR(fighter->safeUntil - server->world.time(), 3'500, 100) << "four seconds from his birth on";
    // The first start message is older than his items, so a newcomer's has to show them.
    const Ref<LdBgnRe> start = join(1)->last<LdBgnRe>();
    for (const Ref<LdBgnReI>& one : start->brs.items()) {
        EXPECT_EQ(one->isC4p, one->bID == bid(1));
        EXPECT_EQ(one->ct, one->bID == bid(1) ? "a_101" : "");
    }
}

} // namespace
} // namespace qm::sample
