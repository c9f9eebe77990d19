#include "platform/display/tree/TextField.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"
#include "platform/services/Device.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct TextFieldTest : testing::Test {
    // The size of 12 and the leading of 4 at the end make up the line height of 16.
    TextFormat format{"SimSun", 12, 0, false, false, false, TextAlign::left, 4};
    Ref<Stage> stage = make<Stage>(400, 300);
    Ref<TextField> field = make<TextField>("", format);
    std::vector<std::string> log;

    void SetUp() override {
        field->setEditable(true);
        stage->add(field);
        // Without the focus, neither keys nor text would reach the field.
        stage->setFocus(field);
        field->addEventListener("textInput",
                                [this](Event& e) { log.push_back("+" + dynamic_cast<TextEvent&>(e).text); });
        field->addEventListener("change", [this] { log.push_back("=" + field->text()); });
    }
    Input& input() { return stage->input(); }
    /// Keys by letter: < left, > right, ^ home, $ end, - backspace, x delete; capitals hold shift.
    void keys(std::string_view all) {
        for (char key : all) {
            // The braces are the arrows with shift held. It is set anew for each key, so "}}<"
            // extends twice and then moves without shift.
            input().modifiers.shift = key == '{' || key == '}';
            int code = key == '<' || key == '{'   ? Keys::LEFT
                       : key == '>' || key == '}' ? Keys::RIGHT
                       : key == '^'               ? Keys::HOME
                       : key == '$'               ? Keys::END
                       : key == '-'               ? Keys::BACKSPACE
                                                  : Keys::DELETE;
            input().keyDown(code);
        }
        // Cleared so that later input isn't taken as shifted.
        input().modifiers.shift = false;
    }
    void command(char letter) {
        input().modifiers.ctrl = true;
        // Key codes of letters are those of the capitals, so the letter must be given as one.
        input().keyDown(letter);
        input().modifiers.ctrl = false;
    }
};

} // namespace

TEST_F(TextFieldTest, KeysMoveTheCaretSelectAndDelete) {
    // In "^}}<" the first two characters are marked, then the plain left arrow drops the mark and
    // goes to its start, so x lands before a. A character beyond U+FFFF takes two units of the
    // text, but one key press passes or deletes it whole.
    struct Case {
        std::string text, keys, typed, result;
    };
    // { and } extend the selection to the left and right.
    for (auto& [text, pressed, typed, result] : std::vector<Case>{{"abc", "$", "x", "abcx"},
                                                                  {"abc", "^", "x", "xabc"},
                                                                  {"abc", "$<", "x", "abxc"},
                                                                  {"abc", "$<-x", "", "a"},
                                                                  {"abc", "^-", "", "abc"},
                                                                  {"abc", "^}}", "x", "xc"},
                                                                  {"abc", "^}}<", "x", "xabc"},
                                                                  {"abc", "${-", "x", "abx"},
                                                                  {"a\U00020000b", "$<-", "", "ab"},
                                                                  {"a\U00020000b", "^>x", "", "ab"},
                                                                  {"a\U00020000b", "^>>", "x", "a\U00020000xb"}}) {
        field->setText(text);
        // Each row begins with ^ or $, so its result doesn't hang on where the row before left the
        // caret.
        keys(pressed);
        if (!typed.empty()) input().text(typed);
        EXPECT_EQ(field->text(), result) << text << " " << pressed;
    }
}

TEST_F(TextFieldTest, TypedTextIsLimitedInLengthAndCharacters) {
    // A maximum of 0 means no limit. With 4 and "abc" there is one unit left, too little for a
    // character of two, which is then left out rather than split. In "0-9-" the last hyphen stands
    // for itself, and a line break is dropped from the typed text.
    struct Case {
        int max;
        std::string allowed, before, typed, result;
    };
    for (auto& [max, allowed, before, typed, result] :
         std::vector<Case>{{3, "", "ab", "cde", "abc"},
                           {3, "", "abcdef", "g", "abcdef"}, // assigned text has no limit
                           {4, "", "abc", "\U00020000", "abc"},
                           {5, "", "abc", "\U00020000x", "abc\U00020000"},
                           {0, "0-9a-c", "", "a9z-8Z", "a98"},
                           {0, "0-9-", "", "1-2x", "1-2"},
                           {0, "", "", "a\nb", "ab"}}) {
        field->setMaxChars(max);
        field->setAllowed(allowed);
        field->setText(before);
        keys("$");
        input().text(typed);
        EXPECT_EQ(field->text(), result);
    }
}

TEST_F(TextFieldTest, TellsOfThePlayersEditsOnly) {
    field->setText("a");
    EXPECT_TRUE(log.empty());
    keys("$");
    input().text("b");
    keys("-");
    // Deleting at the very start changes nothing, so it isn't reported either.
    keys("^-");
    EXPECT_THAT(log, ElementsAre("+b", "=ab", "=a"));
}

TEST_F(TextFieldTest, TextInputCanBeCancelledAndMayChangeTheText) {
    field->addEventListener("textInput", [this](Event& event) {
        // The event comes before the text goes in. That is why it can still be prevented, and why
        // "!" is added to the text assigned here.
        if (dynamic_cast<TextEvent&>(event).text == "no") event.preventDefault();
        else field->setText("new");
    });
    input().text("no");
    EXPECT_EQ(field->text(), "");
    field->setText("old");
    keys("$");
    input().text("!");
    EXPECT_EQ(field->text(), "new!");
}

TEST_F(TextFieldTest, AssignmentInsideChangeKeepsTheCaret) {
    // Runs after the fixture's own listener, so the log shows the text as typed. The assignment in
    // here must not raise another change, or this would go on without end.
    field->addEventListener("change", [this] { field->setText(field->text() == "badx" ? "***x" : "ab"); });
    field->setText("bad");
    keys("$");
    input().text("x");
    EXPECT_EQ(field->text(), "***x");
    EXPECT_EQ(field->selection(), (TextSelection{4, 4}));
    input().text("y");
    // The caret was at 5, behind "***xy", and is drawn back to the end of the shorter text.
    EXPECT_EQ(field->selection(), (TextSelection{2, 2})) << "at the new end";
    EXPECT_THAT(log, ElementsAre("+x", "=badx", "+y", "=***xy"));
}

TEST_F(TextFieldTest, AnAssignmentLeavesTheCaretBesideACharacter) {
    field->setText("ab");
    keys("^>");
    // The caret was at 1, which is now the middle of a character of two units, so it moves to 0
    // and x goes in before it.
    field->setText("\U00020000");
    input().text("x");
    EXPECT_EQ(field->text(), "x\U00020000");
    field->setWidth(0);
    keys("$");
    // One unit for x and two for the other character.
    EXPECT_EQ(field->selection().to, 3) << "in a field without room too";
}

TEST_F(TextFieldTest, ComposesThroughTheInputMethod) {
    field->setText("一二");
    keys("^>");
    // What is being composed is shown and takes up room, but it isn't part of the text and raises
    // no event until it is entered.
    input().compose("san", 3);
    EXPECT_EQ(field->text(), "一二");
    EXPECT_GT(field->textWidth(), 24);
    EXPECT_GT(field->caretPlace().x, 12);
    input().text("三");
    EXPECT_EQ(field->text(), "一三二");
    // Three characters of 12: nothing of the composed letters is left.
    EXPECT_EQ(field->textWidth(), 36);
    EXPECT_THAT(log, ElementsAre("+三", "=一三二"));
}

TEST_F(TextFieldTest, WhatIsComposedReplacesWhatIsMarked) {
    field->setText("一二");
    field->setSelection({0, 1});
    input().compose("san", 3);
    // The marked character goes as soon as composing starts, and is reported as a change of its
    // own.
    EXPECT_EQ(field->text(), "二");
    input().text("三");
    EXPECT_EQ(field->text(), "三二");
    EXPECT_THAT(log, ElementsAre("=二", "+三", "=三二"));
}

TEST_F(TextFieldTest, AnEmptyTextTakesANewFormat) {
    TextFormat light = format;
    light.colour = 0xFFFFFF;
    field->setText("");
    field->setFormat(light);
    // There is no character 0 to ask, so the answer is the format that the next text will take.
    EXPECT_EQ(field->formatAt(0).colour, light.colour) << "as what is composed there";
}

TEST_F(TextFieldTest, CopiesCutsAndPastes) {
    field->setText("abc");
    command('A');
    command('C');
    EXPECT_EQ(Device::clipboard(), "abc");
    // Drops the selection, which the paste would replace otherwise.
    keys("$");
    command('V');
    EXPECT_EQ(field->text(), "abcabc");
    command('A');
    command('X');
    EXPECT_EQ(field->text(), "");

    field->setPassword(true);
    field->setText("secret");
    command('A');
    command('C');
    command('X');
    // Still holds what was cut before: neither copy nor cut takes anything from a password field,
    // and the cut leaves its text alone.
    EXPECT_EQ(Device::clipboard(), "abcabc") << "a password stays";
    EXPECT_EQ(field->text(), "secret");
}

TEST_F(TextFieldTest, DraggingSelectsText) {
    field->setText("一二三");
    // Places go to the nearest edge between characters: 13 is closest to 12, so the selection
    // starts at 1, and 30, the middle of the third character, counts as its end.
    input().move({13, 5});
    input().press();
    input().move({30, 5});
    input().release();
    EXPECT_EQ(field->selection(), (TextSelection{1, 3}));
    input().text("x");
    EXPECT_EQ(field->text(), "一x");
}

TEST_F(TextFieldTest, AutoSizeKeepsItsEdge) {
    struct Case {
        AutoSize side;
        double x;
    };
    // The text grows from 12 to 60 wide, by 48. The left edge stays at 100, the centre moves it by
    // 24 to 76, and the right edge by 48 to 52.
    for (auto [side, x] : {Case{AutoSize::left, 100}, {AutoSize::centre, 76}, {AutoSize::right, 52}}) {
        auto label = make<TextField>("一", format);
        label->setAutoSize(side);
        label->setX(100);
        label->setText("一二三四五");
        EXPECT_EQ(label->x(), x);
        EXPECT_EQ(label->width(), 60);
        EXPECT_EQ(label->height(), 16);
    }
}

TEST_F(TextFieldTest, FormatHoldsForLaterText) {
    field->setText("");
    field->setFormat({"SimSun", 20});
    field->setText("一");
    EXPECT_EQ(field->textWidth(), 20);
    // With a range the format is for those characters alone, so the next text has size 20 again.
    field->setFormat({"SimSun", 40}, 0, 1);
    EXPECT_EQ(field->textWidth(), 40);
    field->setText("二");
    EXPECT_EQ(field->textWidth(), 20);
}

TEST_F(TextFieldTest, ScrollsByLines) {
    std::string text;
    for (int i = 0; i < 20; ++i) text += "line\n";
    field->setText(text + "end"); // 21 lines of 16, 100 high
    // Six whole lines fit into 100, so the last line that can be on top is 21 - 6 + 1 = 16.
    EXPECT_EQ(field->lastScrollLine(), 16);
    field->setScroll(1);
    EXPECT_EQ(field->scrollLine(), 16);
    // Lines count from 1, and a number too large is held to the last possible.
    field->setScrollLine(99);
    EXPECT_EQ(field->scrollLine(), 16);
    field->setScroll(0.5);
    EXPECT_EQ(field->scrollLine(), 9);
    field->setText("short");
    // A shorter text that fits must not stay scrolled out of sight.
    EXPECT_EQ(field->scrollLine(), 1);
}

TEST_F(TextFieldTest, ClickedLinksAreReportedAndObjectsMoveWithTheText) {
    field->setEditable(false);
    field->addEventListener("link", [this](Event& e) { log.push_back(dynamic_cast<TextEvent&>(e).text); });
    field->setMarkup("一<a href='event:a#1'>二</a><a href='file:///x'>三</a>");
    // Clicks the plain character, each of the two links and the empty space behind the text. Only
    // the link with "event:" is reported, without that prefix.
    for (double x : {6, 18, 30, 90}) {
        input().move({x, 5});
        input().press();
        input().release();
    }
    EXPECT_THAT(log, ElementsAre("a#1"));

    auto icon = make<Shape>();
    icon->graphics().fill(0);
    icon->graphics().rect({0, 0, 10, 10});
    field->appendMarkup("四五");
    // The appended text is on a line of its own and the line break counts as a character, so 5 is
    // the place before its second character. The icon stands at x 12, and the line is 12 + 10 + 12
    // wide.
    field->putObject(icon, 5);
    EXPECT_EQ(icon->x(), 12);
    EXPECT_EQ(icon->y(), 17);
    EXPECT_EQ(field->lineWidth(1), 34);
    for (int i = 0; i < 100; ++i) {
        field->appendMarkup("六");
        auto next = make<Shape>();
        next->graphics().fill(0);
        next->graphics().rect({0, 0, 10, 10});
        field->putObject(next, field->length());
    }
    field->setScrollLine(50);
    EXPECT_FALSE(icon->visible()) << "above what is shown";
    EXPECT_EQ(field->parts()[48]->y(), 1);
    EXPECT_EQ(field->lineWidth(101), 22);
    field->setText("");
    // Objects belong to the text they stand in and go with it.
    EXPECT_TRUE(field->parts().empty());
}
