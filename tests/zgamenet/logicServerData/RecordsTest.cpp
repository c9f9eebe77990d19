#include "platform/data/Record.h"
#include "zgamenet/logicServerData/Activity.h"
#include "zgamenet/logicServerData/Chirp.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <gtest/gtest.h>

using namespace qm;

TEST(Messages, AttendanceDaysRunsAndSums) {
    auto days = [](std::initializer_list<int> attended) {
        int32_t bits = 0;
        for (int day : attended) bits |= 1 << (31 - day);
        return bits;
    };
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
    EXPECT_NE(text.find("0.2.24"), std::string::npos);
    EXPECT_EQ(text.find("hunter2"), std::string::npos);
}
