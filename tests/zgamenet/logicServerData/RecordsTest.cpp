/*
 * Checks the values that records derive from their fields, the servlet names and log texts
 * computed for them, and what reading a record changes elsewhere. Most cases set fields by hand
 * and compare the computed result. The competition result also depends on shared state: reading
 * one stores its competition id in RaceStateContants, and its verdict needs the race table loaded
 * through RaceInfoConfig beforehand.
 */
#include "config/race/RaceInfoConfig.h"
#include "platform/data/ObjectCodec.h"
#include "zgamenet/logicServerData/Activity.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Chirp.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/logicServerData/RaceStateContants.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <gtest/gtest.h>

using namespace qm;

TEST(Messages, AttendanceDaysRunsAndSums) {
    // Day 1 is bit 30 and day 31 is bit 0, so the sign bit stays clear and 0x7FFFFFFF is a month
    // with all 31 days attended.
    auto days = [](std::initializer_list<int> attended) {
        int32_t bits = 0;
        for (int day : attended) bits |= 1 << (31 - day);
        return bits;
    };
    // Days 1, 2, 5, 6 and 7 sum to 5, but the gap ends the first run, which leaves 3 for days 5 to
    // 7.
    struct {
        int32_t dt;
        int32_t sum;
        int32_t run;
    } const rows[] = {
        {0, 0, 0},
        {days({1, 2, 3}), 3, 3},
        {0x7FFFFFFF, 31, 31},
        {days({1, 2, 5, 6, 7}), 5, 3},
        {days({1, 30, 31}), 3, 2},
    };
    for (auto& row : rows) {
        auto month = make<Atn>();
        month->dt = row.dt;
        EXPECT_EQ(month->states().size(), 31u);
        EXPECT_EQ(month->ljNum(), row.sum);
        EXPECT_EQ(month->lxNum(), row.run);
    }
    auto month = make<Atn>();
    month->dt = days({2});
    EXPECT_EQ(month->states()[1], 1);
}

TEST(Messages, AMailHasAnAttachmentUntilAllAreReceived) {
    auto mail = make<Em>();
    EXPECT_FALSE(mail->hasAttach());
    auto attachment = make<Att>();
    // The empty entry must not break the check, nor count as something still to be received.
    mail->dj = {Ref<Att>(), attachment};
    EXPECT_TRUE(mail->hasAttach());
    attachment->isRec = 1;
    EXPECT_FALSE(mail->hasAttach());
}

TEST(Messages, CountsOfPlayersStopAt99) {
    EXPECT_EQ(GPNR::numStr(99), "99");
    EXPECT_EQ(GPNR::numStr(100), "99+");
    EXPECT_EQ(GPNR::numStr(-1), "-1");
}

TEST(Messages, ServletsAreFoundUnderEveryMemberName) {
    EXPECT_STREQ(servletOf<ServerTime>(), "ServerTime");
    EXPECT_STREQ(servletOf<PlayerGuide>(), "PlayerGuided");
    EXPECT_STREQ(servletOf<ClMt>(), "PlayerCancelMatch");
    EXPECT_STREQ(servletOf<ChlgEndRequest>(), "ChallengeEnd");
    EXPECT_STREQ(servletOf<PveSupply>(), "SupplyRequest");
    EXPECT_STREQ(servletOf<QCSe>(), "ChirpCustomServiceServlet");
}

TEST(Messages, PasswordsAreNotPrinted) {
    auto login = make<PlayerLogin>();
    login->v = "0.2.24";
    login->pwd.text = "hunter2";
    auto lock = make<CInvL>();
    lock->p.text = lock->a.text = "hunter2";
    std::string text = logText(login) + logText(lock);
    // Finding the version proves that the text isn't simply empty, which would pass the next check
    // too.
    EXPECT_NE(text.find("0.2.24"), std::string::npos);
    EXPECT_EQ(text.find("hunter2"), std::string::npos);
}

TEST(CompetitionResult, NamesTheCompetitionInProgressWhenRead) {
    auto result = make<CmpRt>();
    fill(*result, Value::record({{"cID", 8}}));
    EXPECT_EQ(RaceStateContants::cID(), 8);

    result->cID = 9;
    ByteArray bytes;
    result->encode(bytes);
    bytes.setPosition(0);
    // The returned record is dropped, as only the id it stores on the side matters here.
    CmpRt::decode(bytes);
    EXPECT_EQ(RaceStateContants::cID(), 9);

    // A record without an id leaves the stored 9 alone.
    fill(*make<CmpRt>(), Value::record());
    EXPECT_EQ(RaceStateContants::cID(), 9);
}

TEST(CompetitionResult, TellsWhetherThePlayerGoesOn) {
    // Rounds: no elimination, nobody advances, elimination of 4, the last one.
    Ref<ByteArray> file = encodeObject(Value::record(
        {{"0", Value::record({{"id", 3}, {"zddt", "1,2,3,4"}, {"ttrs", "0,0,4,0"}, {"jjrs", "8,0,8,8"}})}}));
    file->setPosition(0);
    RaceInfoConfig::init(*file);

    // Round 0 lets ranks up to 8 go on. In round 2 the limit moves with crm: at 3, rank 8 still
    // goes on; at 6, rank 7 is already out. The last round sends not even rank 1 on.
    struct {
        int32_t round, rank, bound, state;
    } const rows[] = {{0, 8, 0, 1}, {0, 9, 0, 0}, {1, 1, 0, 0}, {2, 8, 3, 1},
                      {2, 9, 3, 0}, {2, 6, 6, 1}, {2, 7, 6, 0}, {3, 1, 0, 0}};
    auto result = make<CmpRt>();
    result->cID = 3;
    for (auto& row : rows) {
        result->cc = row.round;
        result->cr = row.rank;
        result->crm = row.bound;
        EXPECT_EQ(result->state(), row.state) << "round " << row.round << " rank " << row.rank;
        EXPECT_EQ(result->isFinal(), row.round == 3);
    }
    // The table above has an entry for id 3 only, and an unknown competition is an error rather
    // than a 0.
    result->cID = 4;
    EXPECT_THROW(result->state(), Error);
}
