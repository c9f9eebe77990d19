/*
 * Checks how text is cut into lines, measured, edited and found again by position, and how markup
 * turns into paragraphs of formatted runs. Plain text and markup first become paragraphs, which
 * append or replace puts into the layout; the layout then answers in lines, pixels and text
 * positions. The expected numbers rest on one format: at size 12 a Chinese character is 12 wide,
 * and with a leading of 4 a line takes 16. Each test gets a new fixture, so a changed format or
 * layout does not reach the next one.
 */
#include "platform/display/text/TextLayout.h"
#include "platform/display/text/Markup.h"

#include <gmock/gmock.h>

namespace {

struct Text : testing::Test {
    // The size 12, the left alignment and the leading of 4 are repeated in markup() as what counts
    // as plain, so a change here has to be made there too.
    TextFormat format{"SimSun", 12, 0, false, false, false, TextAlign::left, 4};
    TextLayout layout;

    void write(std::string_view text, double wrap = 0) {
        layout.clear();
        layout.setWrap(wrap);
        for (auto& paragraph : readPlain(text, format)) layout.append(paragraph);
    }
    /// A text for each paragraph, with "[letters look]" for each run that looks unlike plain text.
    std::vector<std::string> markup(std::string_view markup) {
        std::vector<std::string> paragraphs;
        for (auto& paragraph : readMarkup(markup, format)) {
            std::string shown;
            // Runs hold only a length, so the start of each is the sum of the lengths before it.
            // Letters that no run covers would be missing from the result and fail the comparison.
            size_t at = 0;
            for (auto& run : paragraph.runs) {
                const TextFormat& f = run.format;
                std::string look;
                if (f.bold) look += " b";
                if (f.italic) look += " i";
                if (f.underline) look += " u";
                if (f.colour) look += " #" + std::to_string(f.colour);
                if (f.size != 12) look += " " + std::to_string(static_cast<int>(f.size));
                if (f.align != TextAlign::left) look += f.align == TextAlign::centre ? " centre" : " right";
                if (f.leading != 4) look += " +" + std::to_string(static_cast<int>(f.leading));
                if (!run.link.empty()) look += " >" + run.link;
                std::string letters = paragraph.text.substr(at, static_cast<size_t>(run.length));
                shown += look.empty() ? letters : "[" + letters + look + "]";
                at += static_cast<size_t>(run.length);
            }
            paragraphs.push_back(shown);
        }
        return paragraphs;
    }
};

} // namespace

TEST_F(Text, LinePitchIsSizeAndLeading) {
    struct Case {
        std::string text;
        double wrap;
        int lines;
    };
    // A "\r\n" is one break, so a, b, c and d make four lines. Ten characters of 12 under a wrap
    // of 36 go three to a line, 3 + 3 + 3 + 1. Empty text still has one line, and so has the end
    // behind a last "\n".
    for (auto& [text, wrap, lines] : std::vector<Case>{{"", 0, 1},
                                                       {"a", 0, 1},
                                                       {"a\nb\r\nc\rd", 0, 4},
                                                       {"一二三四五六七八九十", 36, 4},
                                                       {"a\n", 0, 2},
                                                       {"one two", 30, 2}}) {
        write(text, wrap);
        EXPECT_EQ(layout.lines(), lines) << text;
        EXPECT_EQ(layout.height(), lines * 16) << text;
    }
}

TEST_F(Text, MeasuresLines) {
    write("一二三\n一");
    EXPECT_EQ(layout.lineWidth(0), 36);
    EXPECT_EQ(layout.lineWidth(1), 12);
    EXPECT_EQ(layout.width(), 36);
    EXPECT_EQ(layout.caret(4, 100), (Rect{0, 16, 0, 12}));
    EXPECT_EQ(layout.caret(5, 100).x, 12);
    EXPECT_EQ(layout.positionAt({13, 3}, 100), 1);
    // Points outside the text go to the nearest line and its nearer end: far to the right gives 3,
    // just before the break, and far below on the left gives 4, the start of the last line.
    EXPECT_EQ(layout.positionAt({500, 3}, 100), 3);
    EXPECT_EQ(layout.positionAt({-9, 900}, 100), 4);

    format.align = TextAlign::right;
    write("一二三");
    EXPECT_EQ(layout.caret(0, 100).x, 64);
    EXPECT_EQ(layout.caret(0, 10).x, 0) << "too long: from the left edge";
}

TEST_F(Text, ReplacesAcrossParagraphs) {
    struct Case {
        int from, to;
        std::string by, result;
    };
    // Breaks count as positions, so the text is 8 long. From 1 to 4 the "b", a break and the "c"
    // go, and the rest of both paragraphs joins to "ad". From 1 to 7 the first new paragraph joins
    // the "a" and the last one the "f".
    for (auto& [from, to, by, result] : std::vector<Case>{{0, 0, "x", "xab\ncd\nef"},
                                                          {1, 4, "", "ad\nef"},
                                                          {2, 3, "", "abcd\nef"},
                                                          {1, 7, "x\ny", "ax\nyf"},
                                                          {0, 8, "", ""},
                                                          {8, 8, "\n", "ab\ncd\nef\n"}}) {
        write("ab\ncd\nef");
        layout.replace(from, to, readPlain(by, format));
        EXPECT_EQ(layout.text(), result);
        EXPECT_EQ(layout.length(), static_cast<int>(result.size()));
        EXPECT_EQ(layout.height(), 16 * layout.lines());
    }
}

TEST_F(Text, CountsSixteenBitUnits) {
    write("a\U00020000b");
    EXPECT_EQ(layout.length(), 4);
    EXPECT_EQ(layout.whole(2), 1) << "never half a character";
    EXPECT_EQ(layout.whole(3), 3);
    // The character in the middle takes positions 1 and 2. The point lies past its centre, so the
    // nearer edge is the one behind it, 3, and not 1.
    EXPECT_EQ(layout.positionAt({14, 3}, 100), 3);
}

TEST_F(Text, ReservesSpaceForObjectsAndUnfinishedInput) {
    write("一二");
    // The gap stands before the character at position 1 and takes no position itself: 12 + 20 + 12
    // makes 44. Its height of 20 with the leading of 4 makes 24.
    layout.setGaps({{1, 20, 20}});
    EXPECT_EQ(layout.width(), 44);
    EXPECT_EQ(layout.gap(0, 100), (Rect{12, 0, 20, 20}));
    EXPECT_EQ(layout.height(), 24) << "a tall object makes its line taller";
    EXPECT_EQ(layout.caret(2, 100).x, 44);
    layout.setGaps({});
    layout.setComposition("三四", 1);
    EXPECT_EQ(layout.width(), 48);
    EXPECT_EQ(layout.caret(1, 100).x, 36) << "behind what is composed";
    EXPECT_EQ(layout.text(), "一二");
    layout.setComposition("", 0);
    EXPECT_EQ(layout.width(), 24);
}

TEST_F(Text, ThousandsOfParagraphsAreFoundByPosition) {
    write("line");
    for (int i = 0; i < 3000; ++i) {
        layout.append(readPlain("one more line", format)[0]);
        ASSERT_EQ(layout.height(), 16 * (i + 2));
    }
    EXPECT_EQ(layout.lineOf(layout.length()), 3000);
    EXPECT_EQ(layout.positionAt({0, 16 * 2000 + 1}, 100), layout.lineStart(2000));
}

TEST_F(Text, MarkupBecomesParagraphsAndFormats) {
    struct Case {
        std::string markup;
        std::vector<std::string> paragraphs;
    };
    // Entities are decoded once, so "&amp;lt;" ends as "&lt;". A size with a sign adds to the one
    // around it, 12 + 2 = 14, and the inner run keeps the outer colour. Values that cannot be read
    // change nothing, huge ones stop at 1000, and a tag without its ">" stays as text.
    for (auto& [text, paragraphs] : std::vector<Case>{
             {"", {""}},
             {"a<br>b<br/>c\nd", {"a", "b", "c", "d"}},
             {"<b>a<u>b</u></b>c", {"[a b][b b u]c"}},
             {"<font color='#0000FF' size=\"20\">a</font>b", {"[a #255 20]b"}},
             {"<FONT COLOR=\"#000010\">a<font size='+2'>b</font></FONT>", {"[a #16][b #16 14]"}},
             {"<p align=\"center\" leading=\"6\">a</p><p>b</p>", {"[a centre +6]", "b"}},
             {"a<p align='right'>b</p>c", {"a", "[b right]", "c"}},
             {"<p></p><p>b</p>", {"", "b"}},
             {"<a href='event:x&amp;y'>a</a>", {"[a >event:x&y]"}},
             {"&lt;b&gt; &quot;&apos;&#65;&#x42; &amp;lt; &unknown; & b", {"<b> \"'AB &lt; &unknown; & b"}},
             {"<img src='http://x/y.png'>a<blink>b</blink>", {"ab"}},
             {"1 < 2 <3 a<", {"1 < 2 <3 a<"}},
             {"</b>a<b>b", {"a[b b]"}},
             {"<font color='red' size='x' face=''>a</font", {"a</font"}},
             {"<p leading='1e300'><font size='1e300'>a</font>", {"[a 1000 +1000]"}},
         })
        EXPECT_EQ(markup(text), paragraphs) << text;
}

TEST_F(Text, EndlessWordsAndTagsAreLaidOutInTime) {
    std::string letters, tags;
    // The 60000 letters hold no space, so lines must break inside the word. No "<a " is ever
    // closed: a search for the end from each of them would read the rest of the text 15000 times.
    for (int i = 0; i < 15000; ++i) letters += "xxxx", tags += "<a ";
    auto start = std::chrono::steady_clock::now();
    write(letters, 100);
    readMarkup(tags, format);
    EXPECT_GT(layout.lines(), 1000);
    EXPECT_LT(std::chrono::steady_clock::now() - start,
              std::chrono::seconds(10)); // a minute, when each waits for its end
}

TEST_F(Text, FindsTheLinkAtAPoint) {
    layout.append(readMarkup("一<a href='event:x'>二</a>三", format)[0]);
    EXPECT_EQ(layout.linkAt({6, 5}, 100), nullptr);
    ASSERT_NE(layout.linkAt({18, 5}, 100), nullptr);
    EXPECT_EQ(layout.linkAt({18, 5}, 100)->link, "event:x");
    EXPECT_EQ(layout.linkAt({30, 5}, 100), nullptr);
    EXPECT_EQ(layout.linkAt({18, 20}, 100), nullptr);
}
