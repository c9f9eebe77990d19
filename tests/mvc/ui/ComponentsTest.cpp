/*
 * Checks small interface parts on the stage that the Screens fixture provides: a drop list,
 * panels, a hint, goods tips and the rules page. The tests act on a part through its own methods
 * or through clicks, then read back texts, places and reported events. The driver finds controls
 * by their names, so renaming a control breaks a test even if the part still works. The goods and
 * rules tests first fill the global engine or configuration, since the views are not handed that
 * data.
 */
#include "config/LadderConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/alert/RuleView.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/common/components/Panels.h"
#include "mvc/ui/common/components/TextTip.h"
#include "mvc/ui/goods/GoodsTips.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/RulePageVO.h"
#include "platform/display/tree/Graphics.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/component/PicContainer.h"

using namespace qm;

namespace {

struct Components : Screens {
    Ref<DropList2> dropList() {
        auto list = make<DropList2>(Symbols::instance().clip("dropList"));
        list->setPosition(100, 100);
        stage->add(list);
        return list;
    }
};

} // namespace

TEST_F(Components, ADropListShowsItsEntriesInsideAPattern) {
    auto list = dropList();
    std::vector<int> chosen;
    list->selectedHandler = [&](int index) { chosen.push_back(index); };
    // The # stands for the entry, so "7" reads "7天". Index 2 is exempt and reads plain "永久".
    list->setPrefixAndSuffix("#天");
    list->indexDontShowPrefix(2);
    list->setDataProvider({"7", "30", "永久"});
    EXPECT_EQ(list->text(), "7天");
    list->setIndex(1);
    EXPECT_EQ(list->text(), "30天");
    list->setIndex(2);
    list->setIndex(2);
    EXPECT_EQ(list->text(), "永久");
    // Setting index 2 twice calls the handler twice, while filling the list selects entry 0
    // without a call.
    EXPECT_THAT(chosen, ElementsAre(1, 2, 2));
    // A label is shown as given, without the pattern: "30" gives index 1 but does not become
    // "30天". "选择" is no entry and leaves the index at 0. None of the three calls the handler, so
    // chosen keeps its three values.
    for (auto [label, index] : {std::pair("7天", 0), {"选择", 0}, {"30", 1}}) {
        list->setLabel(label);
        EXPECT_EQ(list->text(), label);
        EXPECT_EQ(list->index(), index);
    }
    EXPECT_EQ(chosen.size(), 3U);

    driver.click("btn");
    driver.pause(100);
    shot("dropList");
    driver.click("menu.item0");
    EXPECT_EQ(list->text(), "7天");

    // With a single entry there is nothing to choose, so the button that opens the menu goes away.
    list->setDataProvider({"7"});
    driver.absent("btn");
}

TEST_F(Components, APanelCoversTheLobbyAndClosesOnce) {
    auto panel = make<SecondaryPanel>(600, 400);
    EXPECT_EQ(panel->width(), 600);
    int closed = 0;
    // The listener sits on the stage, not on the panel, so CLOSE has to travel up from the panel
    // to be counted.
    stage->addEventListener(SecondaryPanel::CLOSE, [&] { ++closed; });
    stage->add(panel);
    driver.click("btnClose");
    driver.pause(1000);
    driver.click("btnClose");
    EXPECT_EQ(closed, 1);

    auto frame = make<TPanel>(724, 522);
    auto child = make<Sprite>();
    frame->addChild(child);
    // Index 1 for the first added child means that the frame already holds one child of its own
    // underneath.
    EXPECT_EQ(frame->getChildIndex(child), 1);
    EXPECT_EQ(frame->width(), 724);
}

TEST_F(Components, ATipStandsAboveOrElseBelow) {
    TextTip& tip = TextTip::instance();
    tip.setData("单排积分");
    // The arguments are the rectangle the tip belongs to. At y 300 there is room above it. At y 0
    // there is none, so the tip goes below: 0 + 40 + a gap of 10 = 50.
    tip.setPosition(200, 300, 100, 40);
    EXPECT_LT(tip.y() + tip.height(), 300);
    tip.setPosition(200, 0, 100, 40);
    EXPECT_EQ(tip.y(), 50);
    tip.show();
    EXPECT_TRUE(tip.stage());
    tip.hide();
    EXPECT_FALSE(tip.stage());
}

TEST_F(Components, ATipOfGoodsTellsWhatMattersInItsPlace) {
    constexpr double minute = 60'000, hour = 60 * minute;
    const double now = double(Clock::wallMs());
    auto& hub = QMGameEngine::s();
    // The server's time and the local moment it belongs to are set together, so the end dates
    // below are true distances from the present.
    hub.serverTime = now;
    hub.lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    hub.chaPlayer = make<PlayerVO>();
    hub.chaPlayer->level = 20;

    auto rifle = make<WeaponVO>();
    rifle->name = "突击步枪";
    rifle->type = 4;
    rifle->levelLimit = 30;
    rifle->level = 3;
    rifle->killability_s = 50, rifle->flexible_s = 100, rifle->accurate_s = 71.9;
    rifle->clipCapacity = 30, rifle->bulletsCarryingCapacity = 90;
    auto knife = make<WeaponVO>();
    knife->type = 10;
    // An empty shot or hides skips that step. An end of -1 reads "永久" in scene 2 but "可购买" in
    // scene 1. Remaining time is rounded up: 25 hours give 2 days and 23.2 hours give 24 hours.
    const struct {
        const char* shot;
        Ref<CommodityVO> goods;
        int32_t scene;
        double end;
        const char *says, *hides;
    } cases[] = {
        {"store", rifle, 1, -1, "可购买", "永久"},
        {"owned", rifle, 2, now + 25 * hour, "剩余2天", "可购买"},
        {"", rifle, 2, now + 23.2 * hour, "剩余24小时", ""},
        {"", rifle, 2, now + 59 * minute, "剩余59分钟", ""},
        {"", rifle, 2, now - 1, "已过期", ""},
        {"knife", knife, 2, -1, "永久", "载弹"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.says);
        // The rifle is shared by several cases, so its end date must be set before the tip is
        // made.
        c.goods->endDate = c.end;
        const auto tip = GoodsTip::of(c.goods, c.scene);
        tip->setPosition(100, 100);
        stage->add(tip);
        std::string words;
        // The lambda receives itself as self because it cannot name itself to recurse. The "|"
        // after each text keeps a phrase from matching across two fields.
        auto read = [&](auto& self, const Sprite& box) -> void {
            for (const auto& part : box.children())
                if (auto field = part.template as<TextField>()) words += field->text() + "|";
                else if (auto inner = part.template as<Sprite>()) self(self, *inner);
        };
        read(read, *tip);
        EXPECT_THAT(words, testing::HasSubstr(c.says));
        if (*c.hides) EXPECT_THAT(words, testing::Not(testing::HasSubstr(c.hides)));
        if (*c.shot) shot(std::string("tip-") + c.shot);
        tip->dispose();
    }
    auto prize = make<DaojuTipView>();
    prize->showName("金币", "一行\n二行\n三行");
    stage->add(prize);
    shot("tip-prize");
    hub.chaPlayer = {};
}

TEST_F(Components, RulesShowTheFirstPageAndEndOnce) {
    for (const char* url : {"a.jpg", "b.jpg"}) {
        auto page = make<LadderRuleVO>();
        page->name = "ladder_rule";
        page->url = url;
        LadderConfig::s().rules.push_back(page);
    }
    auto view = make<RuleView>(RuleView::LADDER_RULE);
    EXPECT_THAT(view->pic->url(), testing::HasSubstr("a.jpg"));
    stage->add(view);
    driver.pause(100);
    shot("rules");
    listen({Names::DISPOSE_LD_RULE_VIEW});
    driver.click("btnClose");
    // Closing has already sent the notification, and destroying the view afterwards must not send
    // a second one.
    view->destroy();
    EXPECT_EQ(told.size(), 1U);

    make<RuleView>(RuleView::RANGE_RULE); // without pages
}
