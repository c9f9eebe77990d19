/*
 * Plays short scripts against a small display tree and checks both what they achieve and how they
 * fail. A click on the button starts a timer on the event loop, and the label joins the screen
 * when that timer fires, so a script has to wait for the answer. The driver shares the fixture's
 * stage and stepped clock. A script that can't go on throws UiError, and the tests match parts of
 * its message.
 */
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include <gmock/gmock.h>

namespace {
/// A field, a button that shows what was typed after a second, and an unnamed sheet that can cover both.
struct UiDriverTest : testing::Test {
    StepClock clock;
    Ref<Stage> stage = make<Stage>(400, 300);
    Ref<Sprite> screen = make<Sprite>(), sheet = make<Sprite>();
    Ref<TextField> input = make<TextField>(), label = make<TextField>("");
    UiDriver driver{stage, &clock};

    UiDriverTest() {
        screen->name = "screen";
        stage->add(screen);
        input->name = "txtInput";
        input->setEditable(true);
        input->setWidth(200);
        input->setHeight(30);
        screen->add(input);
        auto button = make<Sprite>();
        button->name = "btnOk";
        button->graphics().fill(0x336699);
        button->graphics().rect({0, 0, 80, 30});
        button->setY(50);
        screen->add(button);
        label->name = "answer";
        label->setY(100);
        button->addEventListener("click", [this] {
            // Until this timer fires the label has no parent, which is what lets "absent answer"
            // hold right after typing.
            EventLoop::current().after(1000, [this] {
                label->setText("你好 " + input->text());
                screen->add(label);
            });
        });
    }
    void cover() {
        // With alpha 0 the sheet can't be seen, yet it still takes the hits meant for what lies
        // below.
        sheet->graphics().fill(0, 0);
        sheet->graphics().rect({0, 0, 400, 300});
        stage->add(sheet);
    }
    // Returns "" when the script runs to its end. Only UiError is caught, so any other exception
    // fails the test itself.
    std::string failure(std::string_view script) {
        try {
            driver.run(script);
        } catch (const UiError& e) { return e.what(); }
        return "";
    }
};

/// A row of a list may have a button like the screen's own.
TEST_F(UiDriverTest, PrefersADirectChildOfTheNamedAncestor) {
    const auto row = make<Sprite>(), other = make<Sprite>();
    row->name = "row";
    other->name = "btnOk";
    row->add(other);
    screen->add(row);
    // Two objects now bear this name, and a bare name that fits both is refused rather than
    // settled by order.
    EXPECT_THROW(driver.find("btnOk"), UiError);
    EXPECT_EQ(driver.find("row.btnOk"), other);
    // Both buttons lie somewhere below the screen, but its direct child wins over the one inside
    // the row.
    EXPECT_NE(driver.find("screen.btnOk"), other);
}

TEST_F(UiDriverTest, PlaysAScript) {
    driver.run(R"(
        # types and waits for the answer
        type txtInput "abc 中"
        absent answer
        click screen.btnOk
        wait answer
        expect answer "你好 abc 中")");
}

TEST_F(UiDriverTest, FailsWhereAPlayerWould) {
    EXPECT_THAT(failure("expect txtInput \"x\""), testing::HasSubstr("reads \"\""));
    // The message for an unknown name mentions the path of a button that does exist.
    EXPECT_THAT(failure("click btnNo"), testing::HasSubstr("screen.btnOk"));
    cover();
    EXPECT_THAT(failure("\nclick btnOk"), testing::StartsWith("line 2 (click btnOk): btnOk can't be hit"));
    stage->remove(sheet);
    // The object gets no name, so the message has to tell of it by its class. The shade below it
    // covers the button as well but isn't the one reported.
    struct Question : Sprite {};
    const auto popups = make<Sprite>();
    const auto shade = make<Shape>(); // of what lies below
    shade->graphics().fill(0, 0.5);
    shade->graphics().rect({0, 0, 400, 300});
    popups->add(shade);
    popups->add(make<Question>());
    stage->add(popups);
    EXPECT_THAT(failure("click btnOk"), testing::HasSubstr("Question is in its place"));
    stage->remove(popups);
    // Nothing covers the button any more; these flags alone must make the click fail.
    screen->pointer = screen->childPointer = false;
    EXPECT_NE(failure("click btnOk"), "");
}
} // namespace
