/*
 * Checks the text functions, which hold UTF-8 but count, cut and order by 16-bit units where their
 * names say so. The samples mix characters of one, two, three and four bytes, because the two ways
 * of counting part there. Broken input is either replaced by U+FFFD, as in validUtf8, or refused
 * with a FormatError, as in percentDecode.
 */
#include "platform/core/Text.h"
#include "platform/core/Errors.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A broken sequence becomes one replacement as a whole, not one for each byte, and the character
// after it survives. The b after \xFF is spelt \x62 because a plain b would be taken as another
// hex digit. The row with a zero byte needs its length, since a literal alone would end there.
TEST(Text, InvalidUtf8IsReplaced) {
    struct {
        std::string_view bytes, text;
    } cases[] = {
        {"a中😀", "a中😀"},
        {"a\xFF\x62", "a\uFFFDb"},
        {"\xE4\xB8", "\uFFFD"}, // cut off
        {"\xE4\xB8x", "\uFFFDx"},
        {"\xC0\xAF", "\uFFFD"},         // a longer form than needed
        {"\xED\xA0\x80z", "\uFFFDz"},   // half a pair
        {"\xF5\x80\x80\x80", "\uFFFD"}, // above the last character
        {std::string_view("\0b", 2), std::string_view("\0b", 2)},
    };
    for (auto& c : cases) EXPECT_EQ(validUtf8(c.bytes), c.text);
}

TEST(Text, SplitAndJoin) {
    EXPECT_THAT(split("a,,b,", ","), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(split("", ","), ElementsAre(""));
    EXPECT_THAT(split("a中b", ""), ElementsAre("a", "中", "b"));
    // Unlike split, which returns one empty text here, splitList treats an empty text as no items.
    EXPECT_THAT(splitList("", ","), IsEmpty());
    EXPECT_EQ(join({"a", "", "b"}, "::"), "a::::b");
    // Inserted text is not searched again; otherwise the a in "ba" would be replaced without end.
    EXPECT_EQ(replaceAll("aaa", "a", "ba"), "bababa");
    EXPECT_EQ(trim(" \t\u3000 a b\u3000\r\n"), "a b");
    EXPECT_EQ(trim("\u3000 "), "");
}

TEST(Text, CountsSixteenBitUnits) {
    const std::string text = "a中😀b"; // units 0, 1, 2-3, 4
    EXPECT_EQ(utf16Length(text), 5);
    // Here 中 and 😀 count as two each, so the sum is 1 + 2 + 2 + 1.
    EXPECT_EQ(gbLength(text), 6);
    // Index 5 is one past the last unit and gives 0.
    for (int i = 0; i < 6; ++i) EXPECT_EQ(utf16At(text, i), i < 5 ? toUtf16(text)[static_cast<size_t>(i)] : 0) << i;
    EXPECT_EQ(fromUtf16(toUtf16(text)), text);
    EXPECT_EQ(fromUtf16(u"x\xD83D"), "x\uFFFD");
    struct {
        int from, to;
        const char* part;
    } cuts[] = {{0, 2, "a中"},         {1, 4, "中😀"}, {0, 3, "a中"}, {3, 5, "b"},
                {2, INT32_MAX, "😀b"}, {-3, 1, "a"},   {4, 2, ""},    {9, 12, ""}};
    // The bounds are units, and a character cut in half is dropped: 0 to 3 ends inside 😀 and gives
    // "a中", 3 to 5 starts inside it and gives "b". Bounds outside the text are pulled in, and a
    // reversed range is empty.
    for (auto& cut : cuts) EXPECT_EQ(utf16Cut(text, cut.from, cut.to), cut.part) << cut.from << " " << cut.to;
    EXPECT_EQ(utf16IndexOf(text, "b"), 4);
    EXPECT_EQ(utf16IndexOf(text, "a", 1), -1);
}

TEST(Text, OrdersBySixteenBitUnits) {
    // The emoji stand before U+E000 because their first unit is 0xD83D. Comparing the UTF-8 bytes
    // would put them after it, as 0xF0 is above 0xEE.
    const std::vector<std::string> ordered = {"", "a", "a!", "b", "é", "中", "中a", "😀", "😁", "\uE000", "\uFF01"};
    for (size_t i = 0; i < ordered.size(); ++i)
        for (size_t k = 0; k < ordered.size(); ++k)
            EXPECT_EQ(utf16Less(ordered[i], ordered[k]), i < k) << ordered[i] << " " << ordered[k];
}

TEST(Text, Escapes) {
    EXPECT_EQ(escapeMarkup("<a b='1' c=\"2\">&"), "&lt;a b=&apos;1&apos; c=&quot;2&quot;&gt;&amp;");
    EXPECT_EQ(percentEncode("a b/中+~"), "a%20b%2F%E4%B8%AD%2B~");
    EXPECT_EQ(percentDecode("a%20b%2f%E4%B8%AD+"), "a b/中+");
    // "%-1" is here because a general number parser would accept the sign, and "a%FF" because its
    // digits are good but the byte is not valid UTF-8.
    for (const char* broken : {"%", "%4", "%4G", "%-1", "a%FF"})
        EXPECT_THROW(percentDecode(broken), FormatError) << broken;
    // The limit counts bytes: 中 needs bytes 2 to 4, so a limit of 3 leaves it out whole.
    EXPECT_EQ(cutUtf8("a中b", 3), "a");
    EXPECT_EQ(cutUtf8("a中b", 4), "a中");
}

TEST(Text, Md5) {
    std::string text = "The quick brown fox jumps over the lazy dog";
    auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
    EXPECT_EQ(md5Hex({bytes, text.size()}), "9e107d9d372bb6826bd81d3542a419d6");
    EXPECT_EQ(md5Hex({}), "d41d8cd98f00b204e9800998ecf8427e");
}

} // namespace
