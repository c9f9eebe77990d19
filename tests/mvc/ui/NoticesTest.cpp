// The running text, the notices on the time online, and the bulletin.
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/avoidAddiction/UIAvoidAddictionMediator.h"
#include "mvc/ui/avoidAddiction/view/AvoidAddictionView.h"
#include "mvc/ui/marquee/UIMarqueeMediator.h"
#include "mvc/ui/marquee/view/MarqueeView.h"
#include "tests/mvc/ui/Screens.h"
#include "zgamenet/logicServerData/Chat.h"

using namespace qm;

namespace {

struct Notices : Screens {
    /// The texts in the strip with their places.
    std::vector<Ref<TextField>> running() {
        std::vector<Ref<TextField>> found;
        const auto& view = UIManager::instance().marqueeView;
        if (!view) return found;
        for (const auto& child : view->child<Sprite>("container")->children())
            if (auto label = child.as<TextField>(); label->x() != MarqueeView::WIDTH) found.push_back(label);
        return found;
    }
    int shownNow(const std::string& text) {
        return static_cast<int>(std::ranges::count_if(running(), [&](const auto& l) { return l->text() == text; }));
    }
    Value repeated(int32_t id, double start, double end, int32_t times) {
        auto message = make<GMSysMsgCreate>();
        message->id = id, message->tp = 2, message->st = start, message->et = end, message->ts = times;
        message->ct = "维护" + std::to_string(id);
        return message;
    }
};

} // namespace

TEST_F(Notices, TextsRunOneBehindTheOther) {
    open<UIMarqueeMediator>();
    send(Names::SINGLE_MARQUEE_MESSAGE, "恭喜<font color='#FFFFFF'>王小明</font>升到12级");
    send(Names::SINGLE_MARQUEE_MESSAGE, "second");
    driver.pause(50);
    auto labels = running();
    ASSERT_EQ(labels.size(), 2U);
    EXPECT_EQ(labels[0]->text(), "恭喜王小明升到12级");
    EXPECT_EQ(labels[0]->x(), 396);
    EXPECT_EQ(labels[1]->x(), 396 + labels[0]->textWidth() + 500);
    driver.pause(3'000);
    EXPECT_EQ(labels[0]->x(), 156);
    shot("marquee");

    for (int i = 0; i < 30; ++i) send(Names::SINGLE_MARQUEE_MESSAGE, "more");
    driver.pause(50);
    EXPECT_EQ(running().size(), 20U);
    driver.pause(10'000);
    EXPECT_EQ(running().size(), 19U) << "the first one is through";
    EXPECT_EQ(labels[0]->x(), 400);
}

TEST_F(Notices, OperatorsMessagesComeAgain) {
    open<UIMarqueeMediator>();
    const double start = 1'000'000;
    auto& engine = QMGameEngine::s();
    engine.serverTime = start;
    engine.lastReqTimeLocalTime = static_cast<int32_t>(Clock::runtimeMs());
    send(Names::MULTIPLE_MARQUEE_MESSAGE, repeated(1, start, start + 90'000, 1));
    send(Names::MULTIPLE_MARQUEE_MESSAGE, repeated(2, start, start + 90'000, 0)); // at each check
    send(Names::MULTIPLE_MARQUEE_MESSAGE, repeated(3, start, start + 90'000, 0));
    auto cancelled = make<GMSysMsgCancle>();
    cancelled->id = 3;
    send(Names::CANCLE_MULTIPLE_MARQUEE_MESSAGE, cancelled);
    int first = 0, second = 0;
    for (int check = 0; check < 6; ++check) {
        driver.pause(30'100);
        first += shownNow("维护1"), second += shownNow("维护2");
        EXPECT_EQ(shownNow("维护3"), 0);
    }
    EXPECT_EQ(first, 2) << "after its start, and after its end";
    EXPECT_GE(second, 3);
    EXPECT_TRUE(running().empty()) << "the time is over";
}

TEST_F(Notices, TheTimeOnlineIsToldOverEverythingElse) {
    auto& engine = QMGameEngine::s();
    const auto& shown = UIManager::instance().avoidAddictionView;
    open<UIAvoidAddictionMediator>();
    engine.isOpenAvoidAddiction = false;
    send(Names::SHOW_ONLINE_TIME_TIP_1);
    EXPECT_FALSE(shown);

    engine.isOpenAvoidAddiction = true;
    send(Names::SHOW_ONLINE_TIME_TIP_1);
    EXPECT_EQ(stage->at(stage->count() - 1), shown);
    driver.pause(59'000);
    shot("online-time");
    send(Names::SHOW_ONLINE_TIME_TIP_2); // takes its place, with a minute of its own
    driver.pause(59'000);
    EXPECT_TRUE(shown);
    driver.pause(1'100);
    EXPECT_FALSE(shown);

    PreLoader::s().PLATFORM = 3;
    send(Names::SHOW_ONLINE_TIME_TIP_3);
    driver.pause(70'000);
    shot("online-time-check");
    driver.click("checkText");
    EXPECT_TRUE(shown);
    driver.click("closeText");
    EXPECT_FALSE(shown);
    PreLoader::s().PLATFORM = 1;

    engine.gameState = "battleState";
    send(Names::SHOW_ONLINE_TIME_TIP_1);
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(shown);
    engine.gameState = "moduleState";
    send(Names::SHOW_ONLINE_TIME_TIP);
    driver.pause(70'000);
    EXPECT_TRUE(shown) << "the minute ran out in the battle";
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(shown);
}
