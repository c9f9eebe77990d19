/*
 * Holds the text helpers to their edge cases and checks that one size is fitted into another with
 * its proportions kept. The tests share no state.
 */
#include "util/StringUtil.h"

#include "util/CalWidthHeight.h"

#include <gmock/gmock.h>

using namespace qm;

TEST(StringUtil, ClampCutsAfterTheCharacterThatReachesTheLimit) {
    struct {
        const char* text;
        int32_t length;
        const char* clamped;
    } cases[] = {{"abc", 2, "ab"},  {"a中文", 2, "a中"}, {"", 2, ""},     {"abc", 0, "a"},
                 {"é中", 2, "é中"}, {"ab", 12, "ab"},    {"😀b", 1, "😀"}};
    // The limit is checked after a character is taken, so a limit of 0 still yields "a".
    for (auto& c : cases) EXPECT_EQ(StringUtil::clamp(c.text, c.length), c.clamped) << c.text;
}

TEST(StringUtil, TrimTakesPlainBlanksOnly) {
    EXPECT_EQ(StringUtil::trim("   a b  "), "a b");
    EXPECT_EQ(StringUtil::trim("    "), "");
    EXPECT_EQ(StringUtil::trim(" \ta\u3000 "), "\ta\u3000");
}

TEST(StringUtil, WordListsHoldNoWhiteSpace) {
    EXPECT_THAT(StringUtil::wordList("\n a b,\tc ,,\u3000d"), testing::ElementsAre("ab", "c", "", "d"));
}

TEST(CalWidthHeight, FitsWithoutLosingShape) {
    // The smaller ratio wins: 1920/1280 is 1.5 but 1080/800 is 1.35, so 1280 becomes 1728.
    auto wide = CalWidthHeight::calWidthHeight(1920, 1080, 1280, 800);
    EXPECT_DOUBLE_EQ(wide.width, 1728);
    EXPECT_DOUBLE_EQ(wide.height, 1080);
    EXPECT_DOUBLE_EQ(wide.scale, 1.35);
    auto tall = CalWidthHeight::calWidthHeight(1024, 768, 1920, 1080);
    EXPECT_DOUBLE_EQ(tall.width, 1024);
    EXPECT_DOUBLE_EQ(tall.height, 576);
}
