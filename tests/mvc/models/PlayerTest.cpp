/*
 * Plays server messages into the player model and checks what they leave in the player's data and
 * which notifications they raise. A test hands over a message with `say`, or one that carries just
 * a code with `sayCode`, and reads the notifications through `told()`, which also empties the
 * list, so an expectation covers what came since the last call. Several notifications depend on
 * the current scene, and item messages depend on `load()` having run. The test of a minor's time
 * stands outside the fixture and collects notifications with its own watcher on the facade.
 */
#include "zgamenet/logicServerData/Player.h"
#include "config/LevelConfig.h"
#include "constants/SceneStateConstants.h"
#include "GoodsLobby.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/vo/AmberCrestVO.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace qm {
namespace {

using Scenes = SceneStateConstants;

struct Players : GoodsLobby {
    // Switches the scene and drops whatever was told up to then, so that a test sees the
    // notifications of its own messages alone.
    void enter(int32_t scene) {
        Scenes::setState(scene);
        told();
    }
    Ref<PlayerProxy> players = model<PlayerProxy>();
    int called = 0;
};

// --- What the server changes by itself ---------------------------------------------------------------------------

TEST_F(Players, GainsOnlyAdd) {
    // The player starts with 1000 gold, so g = 50 gives 1050. The negative s must leave integral
    // at 0 instead of taking it below. Outside the store nothing is told about it.
    Ref<StUp> gains = make<StUp>();
    gains->g = 50;
    gains->s = -7;
    gains->m = 2;
    say(gains);
    EXPECT_EQ(player().gold, 1050);
    EXPECT_EQ(player().integral, 0);
    EXPECT_EQ(player().medal, 2);
    EXPECT_EQ(player().level, 1);
    EXPECT_THAT(told(), IsEmpty());

    // In the store even a StUp without gains tells UPDATE_MONEY. The code of Mn is the new balance
    // itself, not an amount to add, so realMoney becomes 77.
    enter(Scenes::STORE_STATE);
    say(make<StUp>());
    sayCode<Mn>(77);
    EXPECT_EQ(player().realMoney, 77);
    EXPECT_THAT(told(), ElementsAre("UPDATE_MONEY", "UPDATE_MONEY"));
}

TEST_F(Players, MembershipAndFriendsAreNews) {
    Ref<VN> membership = make<VN>();
    membership->vip = 120;
    // The two end times differ by one millisecond, so swapping vid and tvid would fail the test.
    membership->vid = now + 1;
    membership->quality = 3;
    membership->tvid = now + 2;
    say(membership);
    EXPECT_EQ(player().vipIntegral(), 120);
    EXPECT_EQ(player().vipAdvance(), 3);
    EXPECT_EQ(player().vipTimeout(), now + 1);
    EXPECT_EQ(player().vipTopTimeout, now + 2);
    say(make<AdFrN>());
    EXPECT_THAT(told(), ElementsAre("RESET_NAME", "ON_OTHERPLAYER_ADDED_ME"));
}

TEST_F(Players, WeaponsWearInTheRoom) {
    load();
    Ref<NjdR> wear = make<NjdR>();
    for (int32_t slot : {0, 1, 2}) { // 1 is empty
        wear->njd.push(make<WpNjd>());
        wear->njd.at(slot)->slot = slot;
        wear->njd.at(slot)->njd = 40 + slot;
    }
    wear->wl = 9; // more than there are
    // The durability is stored in every scene, but the notification belongs to the room, so the
    // same message stays silent here and is told after `enter`.
    say(wear);
    EXPECT_EQ(weaponAt(0)->currDurable, 40);
    EXPECT_EQ(weaponAt(2)->currDurable, 42);
    EXPECT_THAT(told(), IsEmpty());
    enter(Scenes::ROOM_STATE);
    say(wear);
    EXPECT_THAT(told(), ElementsAre("UPDATE_DURABLE [2]"));
    // The list still holds its three entries; with wl at 0 none of them counts and nothing is
    // told.
    wear->wl = 0;
    say(wear);
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(Players, NewItemsComeToTheInventory) {
    Ref<InUp> items = make<InUp>();
    // Weapons and slots are paired by position: 305 goes to slot 10, 99999 would go to 11 but
    // leaves it empty, and the third has no slot at all.
    items->w = {weapon(305), weapon(99999), weapon(1)};
    items->ws = {10, 11}; // a slot too few
    items->d = {stack(2201, 10), stack(2201, 1)};
    items->ds = {12, 4};
    items->e = {wearable(2502, 16)};
    items->es = {13};
    say(items);
    EXPECT_THAT(told(), IsEmpty()) << "they come with the inventory";

    load();
    say(items);
    EXPECT_TRUE(weaponAt(10)->isNew);
    EXPECT_FALSE(weaponAt(11));
    // Slot 4 holds 95 before. Of the stack of 10 meant for slot 12, 4 fill slot 4 up to 99 and the
    // other 6 stay in 12. The second stack names slot 4 itself and is added there even beyond 99,
    // giving 100.
    EXPECT_EQ(propAt(4)->remainNum, 100) << "filled to 99 first, then one more by name";
    EXPECT_EQ(propAt(12)->remainNum, 6);
    // Equipment is keyed by its slot as text and holds several kinds of objects, so the cast also
    // checks that 2502 became a character.
    EXPECT_TRUE(house->equipments.getValue("13").as<CharacterVO>());
    EXPECT_THAT(told(), ElementsAre("SHOW_NEW_ITEMS", "REFRESH_WAREHOUSE"));
}

// --- Buffs -------------------------------------------------------------------------------------------------------

Ref<Buff> buff(int32_t id, double end) {
    Ref<Buff> buff = make<Buff>();
    buff->dj = id;
    buff->et = end;
    return buff;
}

TEST_F(Players, BuffsRunOutTogether) {
    // Buff 1 has ended already, buff 3 ends within the 30 seconds that pass and buff 2 long after
    // them. Both ended ones leave with a single REFRESH_BUFF, and starting the checker twice must
    // not add another.
    player().buffs = {buff(1, now), buff(2, now + 1e9), buff(3, now + 20'000)};
    players->startBuffChecker();
    players->startBuffChecker();
    clock.advance(30'000);
    EXPECT_EQ(player().buffs.size(), 1);
    EXPECT_THAT(told(), ElementsAre("REFRESH_BUFF"));
}

TEST_F(Players, ABuffEndsWhenTheServerAgrees) {
    LanManager::instance().appendText(Value::record({{"removeBuffSucc", "no {0}"}}));
    const Ref<Buff> ending = buff(2101, now + 1e9);
    player().buffs = {buff(1, now), ending, buff(2, now)};
    // The argument is a position in the list, not the buff's id: 1 picks the buff with id 2101.
    // Position 7 doesn't exist and sends no request, which is why a single RemoveBuff is asked.
    players->removeBuff(1);
    players->removeBuff(7);
    EXPECT_EQ(requested<RemoveBuff>().from, 2101);
    EXPECT_THAT(asked(), ElementsAre("RemoveBuff"));
    // The list shifts while the request is under way, so the chosen buff moves from position 1 to
    // 0. The reply has to remove that very buff; going by the old position would take out buff 2.
    player().buffs.removeAt(0); // meanwhile
    sayCode<RemoveBuffRe>(0);
    EXPECT_EQ(player().buffs.size(), 1);
    EXPECT_FALSE(player().buffs.contains(ending));
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW no boost", "REFRESH_BUFF"));
    players->removeBuff(0);
    clock.advance(1);
    // Any code but 0 tried here is a refusal: the buff stays and no one is told.
    sayCode<RemoveBuffRe>(1);
    EXPECT_EQ(player().buffs.size(), 1);
    EXPECT_THAT(told(), IsEmpty());
}

// --- A minor's time online ---------------------------------------------------------------------------------------

TEST(Minors, AreToldOfTheirTime) {
    StepClock clock;
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    struct Case {
        int32_t start;
        std::vector<std::pair<int, std::string>> notices; // after so many minutes
    };
    // Notices fall due at 60, 120 and 180 minutes online in total. From 59 they come after 1, 61
    // and 121 minutes; from 61 the first is already past, so the second comes after 59. At 200 all
    // three are past and the last one is told once, at the first minute.
    const Case cases[] = {
        {59, {{1, "SHOW_ONLINE_TIME_TIP_1"}, {61, "SHOW_ONLINE_TIME_TIP_2"}, {121, "SHOW_ONLINE_TIME_TIP_3"}}},
        {61, {{59, "SHOW_ONLINE_TIME_TIP_2"}, {119, "SHOW_ONLINE_TIME_TIP_3"}}},
        {200, {{1, "SHOW_ONLINE_TIME_TIP_3"}}},
    };
    Ref<PlayerProxy> players = make<PlayerProxy>();
    PlayerVO& player = *(QMGameEngine::s().chaPlayer = make<PlayerVO>());
    players->startAvoidAddictionTimer(); // an adult's time isn't counted
    for (const Case& c : cases) {
        player.isUnderAge = true;
        player.onlineTime = c.start;
        players->startAvoidAddictionTimer();
        std::vector<std::pair<int, std::string>> notices;
        int minute = 0;
        // The watcher refers to locals of this pass of the loop, so it has to be taken off again
        // before they go out of scope.
        facade.watcher = [&](const Notification& notice) { notices.emplace_back(minute, notice.name); };
        while (++minute < 130) clock.advance(60'000);
        facade.watcher = nullptr;
        EXPECT_EQ(notices, c.notices) << c.start;
    }
}

// --- Profiles and rankings ---------------------------------------------------------------------------------------

TEST_F(Players, ProfilesAreAskedFor) {
    players->queryInfo([this] { ++called; });
    EXPECT_THAT(asked(), ElementsAre("GetPlayerInfo"));
    Ref<GetPlayerInfoRe> own = make<GetPlayerInfoRe>();
    // Gold in a profile is the balance, not a gain: 500 replaces the 1000 from the start. The
    // viplevel ends up in the player's crest.
    own->bc = 9, own->wc = 4, own->yxb = 500, own->jf = 6, own->isvip = 1, own->viplevel = 3;
    say(own);
    EXPECT_EQ(called, 1);
    EXPECT_EQ(player().battleCount, 9);
    EXPECT_EQ(player().winCount, 4);
    EXPECT_EQ(player().gold, 500);
    EXPECT_EQ(player().amberCrest->level, 3);

    Ref<UserID> bea = make<UserID>();
    bea->aid = "bea-0";
    bea->pf = 4;
    Ref<PlayerVO> shown;
    players->queryOtherPlayer(bea, [&](const Ref<PlayerVO>& profile) { shown = profile; });
    EXPECT_EQ(requested<GetOhterPlayerInfo>().pid->aid, "bea-0");
    // A reply with code 1 carries no profile. The callback isn't run, so `shown` stays null, but
    // the loading view still has to close.
    sayCode<GetOtherPlayerInfoRe>(1);
    EXPECT_FALSE(shown);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_LOAD_VIEW"));

    players->queryOtherPlayer(bea, [&](const Ref<PlayerVO>& profile) { shown = profile; });
    clock.advance(1);
    Ref<GetOtherPlayerInfoRe> other = make<GetOtherPlayerInfoRe>();
    other->n = "Bea", other->ch = "ace", other->lv = 7, other->wid = 305, other->nc = 2;
    say(other);
    // The reply holds no account or platform; both come from the UserID given with the request,
    // which therefore has to be kept until the reply. The weapon id 305 arrives as a number and is
    // shown as text.
    EXPECT_EQ(shown->name + " " + shown->account + " " + shown->ct + " " + shown->wid, "Bea bea-0 ace 305");
    EXPECT_EQ(shown->platform, 4);
    EXPECT_EQ(shown->knifeKill, 2);
}

TEST_F(Players, TheLatestRankingCounts) {
    players->getTops(1, 2, [this] { ++called; });
    players->getTeamTops(3, 1, [this] { ++called; });
    EXPECT_TRUE(players->tops().empty());
    EXPECT_THAT(asked(), ElementsAre("Top", "GetTeamTop"));
    Ref<TTopsRe> clans = make<TTopsRe>();
    clans->tops = {make<TTopInfo>()};
    // The clans' reply comes first although it was asked for last. The list belongs to whichever
    // reply came last, so the single players replace the clans, while both callbacks have run.
    say(clans);
    Ref<TopsRe> single = make<TopsRe>();
    // The empty entry in the middle is dropped, so three entries leave two.
    single->tops = {make<TopInfo>(), {}, make<TopInfo>()};
    say(single);
    EXPECT_EQ(called, 2);
    EXPECT_EQ(players->tops().size(), 2);
    EXPECT_TRUE(players->tops().at(0).as<TopInfo>());
}

TEST_F(Players, RecordsAreNewsOnlyWhenThereAreSome) {
    players->getRecentBattleRecord("bea-0", 4);
    EXPECT_EQ(requested<GRBR>().aid->pf, 4);
    say(make<GRBRre>());
    EXPECT_THAT(told(), IsEmpty());
    players->getRecentBattleRecord("bea-0", 4);
    clock.advance(1);
    Ref<GRBRre> records = make<GRBRre>();
    // The difference lies in whether the list is set, not in its length: a reply without infos is
    // silent, one with an empty list is told.
    records->infos = List<Ref<BattleRecord>>::of();
    say(records);
    EXPECT_THAT(told(), ElementsAre("GET_INFO_RECORD GRBRre"));
}

} // namespace
} // namespace qm
