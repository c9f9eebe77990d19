/*
 * Checks the debug text buffer and the engine's time and chat rules. The buffer either keeps
 * lines, echoing them on request, or hands them to a forward callback. The time tests run on a
 * stepped clock, so results depend on the fields set in the shared engine state and not on the
 * real time.
 */
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "platform/loop/Clock.h"
#include "platform/services/Calendar.h"

#include <gmock/gmock.h>

using namespace qm;

TEST(QMDebugText, KeepsTheLastLines) {
    auto sink = make<QMDebugText>();
    auto lines = [&] { return split(sink->text(), "\n"); };
    for (int i = 1; i <= 41; ++i) sink->appendText("line " + toText(i));
    EXPECT_EQ(lines().size(), 40u);
    EXPECT_EQ(lines().front(), "line 3");
    EXPECT_EQ(lines().back(), "");
    sink->appendText("a\nb\nc");
    // One append drops at most one old line, so three new ones give 40 + 3 - 1 = 42.
    EXPECT_EQ(lines().size(), 42u);
    sink->appendText("d");
    EXPECT_EQ(lines().size(), 42u);
}

TEST(QMDebugText, EchoesLinesUntilTheyAreForwarded) {
    auto sink = make<QMDebugText>();
    std::vector<std::string> echoed, forwarded;
    sink->echo = [&](const std::string& line) { echoed.push_back(line); };
    sink->appendText("quiet");
    sink->showInChat = true;
    sink->appendText("shown");
    EXPECT_THAT(echoed, testing::ElementsAre("shown"));

    sink->forward = [&](const std::string& line) { forwarded.push_back(line); };
    std::string longLine(65534, 'x');
    sink->appendText(longLine + "中");
    // The last character takes three bytes in UTF-8, which would make 65537. It is cut off whole,
    // so no broken part of it is sent.
    EXPECT_THAT(forwarded, testing::ElementsAre(longLine));
    EXPECT_EQ(echoed.size(), 1u);
    EXPECT_EQ(sink->text(), "quiet\nshown\n");
}

TEST(QMGameEngine, ReadsTheServersClock) {
    StepClock clock(static_cast<int64_t>(Calendar::fromLocal(2014, 7, 5, 9)));
    QMGameEngine::Statics& hub = QMGameEngine::s();
    EXPECT_EQ(QMGameEngine::getServerTime(), 0);
    EXPECT_EQ(QMGameEngine::getDay(), "7.5");
    EXPECT_EQ(QMGameEngine::getHour(), "7.5.9");

    hub.serverTime = Calendar::fromLocal(2015, 12, 31, 23, 59, 59);
    // The local time is noted before the clock moves, since the server time is extrapolated from
    // the difference. 1500 ms carry it past midnight into the new year.
    hub.lastReqTimeLocalTime = static_cast<int32_t>(Clock::runtimeMs());
    clock.advance(1500);
    EXPECT_EQ(QMGameEngine::getServerTime(), hub.serverTime + 1500);
    EXPECT_EQ(QMGameEngine::getHour(), "1.1.0");

    hub.adjustTimeSum = 200;
    hub.timeAccum = 30;
    // Once adjustTimeSum is set, 200 + 30 replaces the 1500 ms that have passed locally.
    EXPECT_EQ(QMGameEngine::getServerTime(), hub.serverTime + 230);
    EXPECT_EQ(QMGameEngine::getPing(101), 50);
}

TEST(QMGameEngine, BeginnersMayChatLittleOrNot) {
    EXPECT_EQ(QMGameEngine::getChatLimitTime(), 3000);
    QMGameEngine::s().chaPlayer = make<PlayerVO>();
    // Up to level 2 the limit is the largest integer, in effect a ban; levels 3 to 10 wait 8000.
    for (auto [level, limit] : {std::pair{2, INT32_MAX}, {3, 8000}, {10, 8000}, {11, 3000}}) {
        QMGameEngine::s().chaPlayer->level = level;
        EXPECT_EQ(QMGameEngine::getChatLimitTime(), limit) << level;
    }
}
