/*
 * Runs a sample server over a folder of files, ends it and starts it again, and compares what
 * players, clans, the ladder and race fees are like afterwards. Life spans one run: its
 * constructor starts the server and recalls the stored state, its destructor writes it. Memories
 * holds at most one Life; restart() ends the old one, clears the worker's statics and begins the
 * next over the same folder. What a test took from the old Life belongs to a past run, so players,
 * clans and storehouses are looked up anew. Some tests edit the stored records between two runs.
 */
#include "sample/Memory.h"

#include "config/ProduceConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "constants/CommodityConstants.h"
#include "constants/ProtocolConstants.h"
#include "platform/services/Calendar.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/Settings.h"
#include "sample/Catalogue.h"
#include "sample/Clans.h"
#include "sample/Ladder.h"
#include "sample/People.h"
#include "sample/Races.h"
#include "sample/SampleServer.h"
#include "sample/Storehouse.h"
#include "tests/sample/Line.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Chirp.h"
#include "zgamenet/logicServerData/Common.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Produce.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/ShootingRange.h"
#include "zgamenet/logicServerData/Store.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/logicServerData/Team.h"
#include "zgamenet/logicServerData/Warehouse.h"
#include "znet/relay/ScriptedNet.h"

#include <cstdlib>
#include <fstream>
#include <gmock/gmock.h>

namespace qm::sample {
namespace {

// A fixed moment, so that the tests about days and seasons don't depend on when they are run.
const double TODAY = Calendar::fromLocal(2026, 5, 3, 14);

/// Of the server, from its start to its end.
struct Life {
    // A Life without tables skips the catalogue, as a server does that can't find its content.
    explicit Life(double time = TODAY, bool hasTables = true) {
        if (hasTables) loadCatalogue(std::getenv("CONTENT_DIR"));
        net->use();
        server->start();
        memory = make<Memory>(world);
        // The time is set before the recall and before the residents are added, so that both see
        // the chosen moment and not the default one.
        world.setTime(time);
        memory->recall();
        people(world); // their last logins go by this moment
    }
    ~Life() {
        // Writing comes before the disposal, while the world is still complete; the next Life
        // recalls exactly this state.
        memory->write();
        server->dispose();
    }
    /// What the login is answered with.
    int32_t login(const std::string& account, const std::string& password = "secret") {
        // Each login opens a new line and replaces the former one, so line and player belong to
        // whoever logged in last. Tests with several players rely on this order.
        line = make<Line>(clock, "localhost:" + toText(server->channels[0].port));
        const Ref<PlayerLogin> wish = make<PlayerLogin>();
        wish->pID = make<UserID>();
        wish->pID->aid = account;
        wish->pwd.text = password;
        line->tell(servletOf<PlayerLogin>(), wish);
        player = world.byAccount(account);
        // 0 also stands for no answer at all.
        return line->last<LoginRe>() ? line->last<LoginRe>()->rlt : 0;
    }
    /// All that his client can ask about him.
    std::vector<std::string> told() {
        const Ref<GRBR> battles = make<GRBR>();
        const Ref<GetPlayers> friends = make<GetPlayers>(), blacklist = make<GetPlayers>(), clan = make<GetPlayers>();
        battles->aid = make<UserID>();
        battles->aid->aid = player->account;
        // The friends' request keeps the default tp; the three lists differ in nothing else.
        blacklist->tp = 2, clan->tp = 3;
        // Two tellings can be compared only if they are given at the same moment, whatever the
        // clock has added since.
        world.setTime(TODAY);
        player->data->plt = player->data->ls = player->data->lr = 0; // each login finds them out
        // Drops the answers to the login, so that only those to the questions below are compared.
        line->heard.clear();
        for (const char* question : {"GetPlayerInfo",
                                     "RequestInventory",
                                     "GetChallengeState",
                                     "GetAchievementInfo",
                                     "GetFriendAddMessage",
                                     "AtnStatus",
                                     "GetPveCarnet",
                                     "GetVipInfo",
                                     "GetLadderRctBattlesInfo",
                                     "GetLadderInfo",
                                     "GetLadderScoreInfo",
                                     servletOf<GetTasks>(),
                                     servletOf<GetExchanged>(),
                                     servletOf<RIRe>(),
                                     servletOf<RecEm>(),
                                     servletOf<GetMakingProduce>(),
                                     servletOf<TpIfR>(),
                                     servletOf<TIfR>(),
                                     servletOf<TBtls>(),
                                     servletOf<GfSpIfR>(),
                                     servletOf<MGfsR>(),
                                     servletOf<TGfsR>(),
                                     servletOf<RcutR>(),
                                     servletOf<GPCI>(),
                                     servletOf<GchirpQ>(),
                                     servletOf<RequestPassword>()})
            line->tell(question);
        line->tell(servletOf<GRBR>(), battles);
        for (const auto& list : {friends, blacklist, clan}) line->tell(servletOf<GetPlayers>(), list);
        // His own data come first, then each answer as text in the order of arrival; a changed
        // order would count as a difference too.
        std::vector<std::string> lines{logText(player->data)};
        for (const Value& message : line->heard) lines.push_back(logText(message));
        return lines;
    }

    // The order matters, since members are destroyed from the last to the first: the line refers
    // to the clock, world refers into the server, and the memory works on that world, so each of
    // them goes before what it needs.
    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{{}, net});
    World& world = server->world;
    Ref<Memory> memory;
    Ref<Line> line;
    Ref<Player> player;
};

// Holds the current run; life is empty until a test first calls restart().
struct Memories : testing::Test {
    /// The next run over the same folder.
    Life& restart(double time = TODAY, bool hasTables = true) {
        // The old run must have written and let go of the folder before the next one opens it.
        // Replacing the Life alone would leave the worker's statics of the old run in place.
        end();
        return life.emplace(time, hasTables);
    }
    void end() {
        // This is the case on the first restart of a test.
        if (!life) return;
        // The destructor still writes, so the statics are cleared only after it. Then the next run
        // finds as little in memory as a new process would.
        life.reset();
        WorkerStatics::current()->clear();
    }
    std::optional<Life> life;
};

// Gives the logged-in player values that a new player doesn't have, spread over goods, lock,
// missions, range, jobs, prizes, ladder, mail, friends and clan. Whatever isn't stored then shows
// as a difference after the restart.
void liveFully(Life& life) {
    World& world = life.world;
    Player& player = *life.player;
    LoginRe& data = *player.data;
    Storehouse& house = Storehouse::of(player);
    data.yxb = 123'456, data.bc += 7, data.ct = "a_101", data.pc = 31;
    house.deliver({{305, 1, 7}, {PropIDConstants::LA_BA, 3}}, world.time());
    // Packs hold slot numbers, not weapons: this one puts the last weapon slot into the second
    // pack.
    house.goods->ps.at(1).push(house.goods->wps.size() - 1);
    house.lock = {Password("1234"), Password("a#b"), "where##who#", 1, 2};
    house.missions.at(2001)->progress = 12;
    house.exchanged[3] = true;
    house.range = {.bullets = 4, .gold = 9, .allowance = 30, .parts = 77, .shots = 5, .cooling = {{2, TODAY + 5000}}};
    house.jobs[1] = make<MakingProduceData>();
    house.jobs[1]->i = 1;
    house.jobs[1]->f = ProduceConfig::s().produces.getArray().at(0)->id;
    // The job ends ten minutes after TODAY, so it is still running when the next run starts at
    // TODAY.
    house.jobEnds[1] = TODAY + 600'000;
    house.platformGifts = {{1, 20'000}};
    player.trained = true;
    player.tickets = {{1, 2, {{TODAY, "?"}, {TODAY, "!", true}}}};
    player.challengeRecords = {{1, 95}};
    player.exchangedCards = {1};
    Prizes::of(player).points->s = 411;
    Standing::of(player).record(1, 33, true);
    Social& social = Social::of(world, player);
    social.mails.at(0)->isRead = 1, social.mails.at(0)->rt = TODAY;
    data.fr.removeAt(0);
    const Ref<CrtTm> wish = make<CrtTm>();
    wish->n = "归来";
    // The clan is founded by a request of his client, not by a direct call, so life.line must be
    // his.
    life.line->tell(servletOf<CrtTm>(), wish);
}

// Compares all answers before and after a restart, then some values directly.
TEST_F(Memories, PlayersKeepEverythingAfterARestart) {
    // The one who logs in last is life->player. Bea comes first, so that she exists when she is
    // admitted and ada is the one who is asked.
    restart().login("bea");
    life->login("ada");
    liveFully(*life);
    Clans::of(life->world).admit(*Clans::of(life->world).byName("归来"), life->world.byAccount("bea"));
    life->told(); // of missions that he has completed by the way
    // This second telling is the one to compare, since the first may have changed missions itself.
    const std::vector<std::string> before = life->told();

    restart().login("bea");
    EXPECT_EQ(life->login("ada"), ProtocolConstants::SUCCESS);
    EXPECT_THAT(life->told(), testing::ElementsAreArray(before));
    EXPECT_TRUE(Storehouse::of(*life->player).lock.password.fits("1234"));
    EXPECT_TRUE(Storehouse::of(*life->player).lock.answers.fits("a#b"));
    EXPECT_TRUE(life->player->trained);
    EXPECT_EQ(Storehouse::of(*life->player).platformGifts.at(1), 20'000);
    const Ref<Clan> clan = Clans::of(life->world).clanOf(*life->player);
    // The counter of ids has gone on as well; if it began anew, a new clan could get the id of a
    // stored one.
    EXPECT_GT(life->world.newId(), clan->id);
    // The member has to be the very player whom the world knows, not a second one of the same
    // name.
    EXPECT_EQ(clan->memberOf("bea")->player, life->world.byAccount("bea"));
}

TEST_F(Memories, LoginNeedsThePasswordAndNoFileContainsIt) {
    restart().login("ada", "open sesame");
    // The wrong password is tried in a new run, so the refusal can only come from what was stored.
    EXPECT_EQ(restart().login("ada", "secret"), ProtocolConstants::LOGIN_EOR);
    EXPECT_EQ(life->login("ada", "open sesame"), ProtocolConstants::SUCCESS);
    // Writes now, so that the files searched below hold the current state and not that of the last
    // restart.
    life->memory->write();
    for (const auto& entry : std::filesystem::directory_iterator(Settings::folder())) {
        std::ifstream file(entry.path(), std::ios::binary);
        // Read as raw bytes, because the files needn't be text.
        const std::string bytes{std::istreambuf_iterator<char>(file), {}};
        EXPECT_THAT(bytes, testing::Not(testing::HasSubstr("sesame"))) << entry.path();
    }
}

// Uses everything up, then looks again on the same day and one day later. The first look shows
// that a restart alone renews nothing; the second shows what a new day gives back and what it
// leaves.
TEST_F(Memories, DailyAllowancesAreRenewedEachDay) {
    constexpr int32_t battleMission = 2001, activityMission = 3001;
    restart().login("ada");
    // A pointer, because each restart brings another storehouse and it has to be set again.
    Storehouse* house = &Storehouse::of(*life->player);
    house->range = {.bullets = 0, .gold = 3, .allowance = 0};
    house->exchanged[0] = true;
    house->lock.failures = Storehouse::Lock::ATTEMPTS;
    life->player->data->rmb = 3;
    life->player->challengeRecords = {{1, 40}};
    life->player->goldStages = {1};
    // Both missions start with status 3; the next day the one of battles is back at 1, while the
    // one of activities stays at 3.
    for (const int32_t id : {battleMission, activityMission}) house->missions.at(id)->status = 3;
    // Emptying a slot doesn't take its number out of the packs, hence the unpack for each.
    for (int32_t slot = 0; slot < house->goods->wps.size(); ++slot) { // he has destroyed all of them
        house->goods->wps.set(slot, {});
        house->unpack(slot);
    }
    // Half a day from TODAY is over when the last run starts 24 hours later.
    house->put({305, 1, 0.5}, TODAY); // and rents one

    restart().login("ada");
    house = &Storehouse::of(*life->player);
    EXPECT_EQ(house->range.bullets, 0) << "on the same day";
    EXPECT_EQ(house->lock.failures, 5);
    EXPECT_EQ(life->player->data->rmb, 3);
    EXPECT_TRUE(life->player->goldStages.contains(1));

    restart(TODAY + DateUtil::DAY).login("ada");
    house = &Storehouse::of(*life->player);
    EXPECT_EQ(house->range.bullets, 10);
    // Gold bullets aren't renewed: the 3 stay 3, while the ordinary ones go from 0 to 10 and the
    // allowance from 0 to 50.
    EXPECT_EQ(house->range.gold, 3);
    EXPECT_EQ(house->range.allowance, 50);
    EXPECT_FALSE(house->exchanged[0]);
    EXPECT_EQ(house->lock.failures, 0);
    // 3 points were left, and the new day adds 100.
    EXPECT_EQ(life->player->data->rmb, 103);
    EXPECT_TRUE(life->player->goldStages.empty());
    EXPECT_EQ(life->player->challengeRecords.at(1), 40) << "and what it opened";
    // The first login signed him in on the day of TODAY, the last one on the day after; both bits
    // must be set together.
    const int32_t today = Calendar::local(TODAY).day, both = Social::bitOf(today) | Social::bitOf(today + 1);
    EXPECT_EQ(Social::of(life->world, *life->player).days & both, both) << "who comes has signed in";
    EXPECT_EQ(house->missions.at(battleMission)->status, 1);
    EXPECT_EQ(house->missions.at(activityMission)->status, 3);
    std::vector<int32_t> packed;
    // From the first pack's slot numbers to the weapons in those slots. Although he had destroyed
    // his weapons, he must have a usable pack again.
    for (const int32_t slot : house->goods->ps.at(0).items()) packed.push_back(house->goods->wps.at(slot)->id);
    EXPECT_THAT(packed, testing::UnorderedElementsAre(305, 1, PropIDConstants::QM_KNIFE));
}

// Plays the turn of a year: points won by 30 December 2026 count on the 31st as an unfinished
// season, and by 5 January 2027 as a finished one.
TEST_F(Memories, TheFirstHundredOfASeasonBecomeKings) {
    restart(Calendar::fromLocal(2026, 12, 30, 12)).login("ada");
    life->login("bea");
    Standing::of(*life->world.byAccount("ada")).points = 2000;
    Standing::of(*life->world.byAccount("bea")).points = 900;
    // Logs the account in, since kingOf is read from the standing of the player who came last. The
    // season in question is number 2.
    const auto isKing = [&](const char* account) {
        life->login(account);
        return std::ranges::count(Standing::of(*life->player).kingOf, 2) > 0;
    };
    restart(Calendar::fromLocal(2026, 12, 31, 12));
    EXPECT_FALSE(isKing("ada")) << "it isn't over";
    restart(Calendar::fromLocal(2027, 1, 5, 12));
    EXPECT_TRUE(isKing("ada"));
    // Her 900 points aren't enough for a place among the kings, though she took part in the
    // season.
    EXPECT_FALSE(isKing("bea"));
    // The list of the ended season keeps the points with which it was won, so ada's row still says
    // 2000.
    const auto kings = Ladder::of(life->world).season(2).items();
    const auto row = std::ranges::find(kings, "ada", [](auto& one) { return one->n; });
    ASSERT_NE(row, kings.end());
    EXPECT_EQ((*row)->p, 2000);
    EXPECT_FALSE(isKing("cleo")) << "who comes for the first time";
}

TEST_F(Memories, AForgottenLockIsRemovedAfterThreeDays) {
    // The days count from TODAY, not from the last call: the second restart is on day 4, not on
    // day 5. One day lies before the three days' limit and four days lie beyond it.
    const auto stateAfter = [this](double days) {
        restart(TODAY + days * DateUtil::DAY).login("ada");
        return Storehouse::of(*life->player).lock.state;
    };
    restart().login("ada");
    Storehouse::of(*life->player).lock = {Password("1234"), Password("a#b"), "where##who#", 1, 5};
    // The ticket carries the time TODAY, from which the waiting runs.
    life->player->tickets = {{1, 1, {{TODAY, "我忘记了密码"}}}};
    EXPECT_EQ(stateAfter(1), 1);
    EXPECT_EQ(stateAfter(4), 2);
}

TEST_F(Memories, ExpiredCardsAreRemovedAtLogin) {
    restart().login("ada");
    // Adds card 2101, which ended a day ago, and card 2103, which ends in a day. Only 2103 may be
    // left after the login.
    for (const int32_t days : {-1, 1}) {
        const Ref<Buff> buff = make<Buff>();
        buff->dj = 2102 + days;
        buff->et = life->world.time() + days * DateUtil::DAY;
        life->player->data->bff.push(buff);
    }
    restart().login("ada");
    ASSERT_EQ(life->player->data->bff.size(), 1);
    EXPECT_EQ(life->player->data->bff.at(0)->dj, 2103);
}

TEST_F(Memories, AfterARestartResidentsClansKeepPlayersAndRaceFeesAreRefunded) {
    restart().login("ada");
    Clans& clans = Clans::of(life->world);
    clans.admit(*clans.byName("远山"), life->player);
    // His own contribution and that of the whole clan are stored apart, so each gets a number of
    // its own.
    clans.clanOf(*life->player)->memberOf("ada")->active = 77;
    clans.clanOf(*life->player)->active = 5000;
    // Asks for the clan through life each time, so the same function works before and after the
    // restart.
    const auto names = [&] {
        std::vector<std::string> all;
        for (const auto& member : Clans::of(life->world).clanOf(*life->player)->members)
            all.push_back(member->player->data->n);
        return all;
    };
    const std::vector<std::string> mates = names();
    const int32_t gold = life->player->data->yxb, points = life->player->data->rmb;
    // Goes back to one minute past midnight of the same date, early enough to enrol for the first
    // race of the table.
    life->world.setTime(Calendar::fromLocal(2026, 5, 3, 0, 1));
    EXPECT_EQ(Races::of(life->world).enrol(life->player, RaceInfoConfig::rows().front()->id), 1);
    // The sum is compared, because the fee may be taken in gold or in points.
    EXPECT_LT(life->player->data->yxb + life->player->data->rmb, gold + points);

    restart().login("ada");
    const Ref<Clan> clan = Clans::of(life->world).clanOf(*life->player);
    ASSERT_TRUE(clan);
    // Compares the order of the members as well as their names.
    EXPECT_EQ(names(), mates);
    EXPECT_EQ(clan->active, 5000);
    EXPECT_EQ(clan->memberOf("ada")->active, 77);
    EXPECT_EQ(life->player->data->zd, "远山");
    // The run ended without the race, so he gets back the full fee, in the currency in which he
    // paid it.
    EXPECT_EQ(life->player->data->yxb, gold);
    EXPECT_EQ(life->player->data->rmb, points);
}

// Damages the entries of two players and shortens that of a third, then expects the third to go on
// as before and the broken entries to be kept aside.
TEST_F(Memories, AnUnreadableEntryAffectsNoOtherPlayer) {
    restart().login("ada");
    life->login("bea");
    life->login("cleo");
    Clans& clans = Clans::of(life->world);
    // Ada leads the clan and cleo, who logged in last, is a member. This matters below, when the
    // leader's entry can't be read.
    clans.admit(*clans.found("归来", life->world.byAccount("ada")), life->player);
    life->player->data->yxb = 77;
    life->memory->write();
    const Ref<StorageRecord> record = LocalStorage::open("players");
    // Three kinds of damage: data of a wrong type, a text in place of an entry, and an entry
    // without one of its parts.
    record->get("player ada").set("data", make<UserID>());
    record->set("player bea", "nonsense");
    record->get("player cleo").remove("storehouse"); // as an older server wrote it
    record->flush();
    record->close();
    // The running server would otherwise write its intact players over the damaged entries when it
    // ends. Without players it has nothing to write over them.
    life->world.players.clear();
    life->memory->write();

    testing::internal::CaptureStderr();
    restart();
    const std::string log = testing::internal::GetCapturedStderr();
    // The log has to name each account whose entry was given up.
    for (const char* account : {"ada", "bea"}) EXPECT_THAT(log, testing::HasSubstr(account));
    EXPECT_EQ(life->login("cleo"), ProtocolConstants::SUCCESS);
    EXPECT_EQ(life->player->data->yxb, 77);
    // The missing storehouse was replaced by one with weapons in it, while the gold from the same
    // entry was kept.
    EXPECT_GT(Storehouse::of(*life->player).goods->wps.size(), 0);
    EXPECT_TRUE(Clans::of(life->world).may(*life->player, TeamDutyConfig::RIGHT_APPLY)) << "nobody else leads it now";
    EXPECT_EQ(life->login("ada"), ProtocolConstants::SUCCESS) << "as somebody new";
    restart();
    // The entries stay in the second record even after another restart and after ada has
    // registered anew under her old account.
    EXPECT_TRUE(LocalStorage::open("players.damaged")->get("player ada")["data"].is<UserID>());
    EXPECT_EQ(LocalStorage::open("players.damaged")->get("player bea"), Value("nonsense"));
}

/// Each as a disk or a hand could have left it.
TEST_F(Memories, ADamagedEntryNeverKeepsTheServerFromStarting) {
    // Each row is a name and a function that spoils the open record. Its second argument is the
    // key of the clan's entry, which is known only once the clan has been founded.
    const auto damages =
        std::to_array<std::pair<const char*, void (*)(const Ref<StorageRecord>&, const std::string&)>>({
            {"a friend who is nobody",
             [](auto& record, auto&) { record->get("player ada")["data"].template as<LoginRe>()->fr.push({}); }},
            {"no goods",
             [](auto& record, auto&) { record->get("player ada")["storehouse"].set("goods", make<UserID>()); }},
            {"a slot that isn't there",
             [](auto& record, auto&) {
                 record->get("player ada")["storehouse"]["goods"].template as<RequestInventoryRe>()->ps = {};
             }},
            {"a job without a recipe",
             [](auto& record, auto&) {
                 // Maps are stored as lists of pairs: here job 1 with nothing as its value.
                 record->get("player ada")["storehouse"].set("jobs", Value::list({Value::list({1, Value()})}));
             }},
            {"a mission that is nothing",
             [](auto& record, auto&) {
                 record->get("player ada")["storehouse"].set("missions", Value::list({Value::list({2001, Value()})}));
             }},
            {"a member who is nobody",
             [](auto& record, auto& clan) { record->get(clan).set("members", Value::list({Value()})); }},
            {"a member without a name",
             [](auto& record, auto& clan) {
                 record->get(clan).set("members", Value::list({Value::record({{"player", Value::record()}})}));
             }},
        });
    for (const auto& [what, damage] : damages) {
        SCOPED_TRACE(what);
        // The last round must have ended before its files are removed, or it would write them
        // again on its way out.
        end();
        for (const auto& file : std::filesystem::directory_iterator(Settings::folder()))
            std::filesystem::remove(file.path());
        restart().login("ada");
        life->login("bea");
        // These are bea's, for she logged in last. The same 77 is expected at the end, whichever
        // entry was damaged.
        life->player->data->yxb = 77;
        const Ref<Clan> clan = Clans::of(life->world).found("归来", life->world.byAccount("ada"));
        const std::string key = "clan " + toText(clan->id);
        end();
        // end() has cleared the statics, and with them the aliases by which stored objects find
        // their classes. Without them the record couldn't be changed as typed data.
        registerAliases();
        const Ref<StorageRecord> record = LocalStorage::open("players");
        damage(record, key);
        record->flush();
        record->close();
        // The server shall read the files as any new process would, with nothing left of the
        // record opened here.
        WorkerStatics::current()->clear();

        testing::internal::CaptureStderr();
        EXPECT_NO_THROW(restart());
        EXPECT_EQ(life->login("ada"), ProtocolConstants::SUCCESS);
        EXPECT_EQ(life->login("bea"), ProtocolConstants::SUCCESS);
        EXPECT_EQ(life->player->data->yxb, 77);
        // Ends the capture; the next round couldn't begin another one while this is active.
        testing::internal::GetCapturedStderr();
    }
}

TEST_F(Memories, NewIdsAvoidStoredClansEvenWhenTheCounterIsLost) {
    restart().login("ada");
    Clans::of(life->world).found("归来", life->player);
    end();
    const Ref<StorageRecord> record = LocalStorage::open("players");
    record->set("world", "nonsense");
    record->close();
    restart().login("ada");
    const Ref<Clan> clan = Clans::of(life->world).clanOf(*life->player);
    ASSERT_TRUE(clan);
    // Without a usable counter the stored clans still set the lower bound for new ids.
    EXPECT_GT(life->world.newId(), clan->id);
}

// The middle run knows no goods at all and takes place a day later. It must not take unknown goods
// for worthless ones, so the third run has to find the same list as the first.
TEST_F(Memories, AServerWithoutTablesRemovesNoGoods) {
    restart().login("ada");
    const std::string goods = logText(Storehouse::of(*life->player).goods);
    restart(TODAY + DateUtil::DAY, false).login("ada");
    restart().login("ada");
    EXPECT_EQ(logText(Storehouse::of(*life->player).goods), goods);
}

TEST_F(Memories, TwoServersCannotShareAFolder) {
    restart();
    World other;
    EXPECT_THROW(make<Memory>(other), Memory::InUse);
    // Not end(), which would clear the statics while the other world is still alive. Releasing the
    // Life is enough to free the folder.
    life.reset();
    EXPECT_NO_THROW(make<Memory>(other));
}

} // namespace
} // namespace qm::sample
