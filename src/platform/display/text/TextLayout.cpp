/*
 * Holds a text as separate paragraphs, has Pango break each into lines, and answers where
 * characters, lines, links and icon gaps lie before painting them. Changes mark paragraphs as not
 * shaped and lower `firstMoved_`; update() later works from that index on and refreshes the
 * running sums (start, first line, top, widest). The searches by position, line or height rest on
 * these sums, so callers run update() first, directly or through lines(). Positions count UTF-16
 * units, with one for the break between two paragraphs, while Pango counts UTF-8 bytes of `shown`;
 * each paragraph's `bytes` table translates between the two.
 */
#include "platform/display/text/TextLayout.h"

#include "platform/core/Text.h"
#include "platform/display/text/Fonts.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr double ascent = 0.88;         // the baseline's distance from the line's top, as a share of the text size
constexpr double largestLetters = 2000; // fonts can't be loaded at much larger sizes
constexpr size_t keptLayouts = 64;      // paragraphs; longer texts don't keep Pango layouts between paintings
// The object replacement character marks a gap's place in the shown text. Like the dot it takes
// three bytes in UTF-8, so offsets in `shown` differ from those in the text itself.
constexpr std::string_view gapCharacter = "\uFFFC", dot = "\u25CF";

struct Unref {
    void operator()(PangoLayout* layout) const { g_object_unref(layout); }
};
using Layout = std::unique_ptr<PangoLayout, Unref>;
// A Pango layout takes its own reference to the list it is given, so a temporary list may be
// dropped right after the call.
struct DropAttributes {
    void operator()(PangoAttrList* list) const { pango_attr_list_unref(list); }
};
using Attributes = std::unique_ptr<PangoAttrList, DropAttributes>;

double pixels(int units) { return static_cast<double>(units) / PANGO_SCALE; }
// Rounds to the nearest unit. With PANGO_SCALE at 1024, 1.5 pixels are 1536 units.
int pangoUnits(double length) { return static_cast<int>(std::lround(length * PANGO_SCALE)); }
// The share of a line's spare room that goes to its left. Justified text gets 0, so its
// unstretched last line starts at the left.
double lean(TextAlign align) { return align == TextAlign::centre ? 0.5 : align == TextAlign::right ? 1 : 0; }

size_t bytesOf(char lead) {
    // Where char is signed, bytes from 0x80 up would be negative and pass for ASCII without this
    // cast. A lead byte of 0xE2 gives 3.
    auto byte = static_cast<uint8_t>(lead);
    return byte < 0x80 ? 1 : byte < 0xE0 ? 2 : byte < 0xF0 ? 3 : 4;
}

// Covers the bytes from `from` up to but not including `to`. The list takes ownership of the
// attribute, so callers mustn't free it.
void add(PangoAttrList* list, PangoAttribute* attribute, size_t from, size_t to) {
    attribute->start_index = static_cast<guint>(from);
    attribute->end_index = static_cast<guint>(to);
    pango_attr_list_insert(list, attribute);
}

PangoAttribute* fontOf(const TextFormat& format) {
    PangoFontDescription* font = pango_font_description_new();
    // Pango keeps just the pointer here, so the name must live until the attribute below has made
    // its own copy of the description.
    pango_font_description_set_family_static(font, Fonts::family(format.font));
    // An absolute size is in device units and doesn't depend on the screen's resolution. The clamp
    // also turns a size of 0 into 1.
    pango_font_description_set_absolute_size(font, std::clamp(format.size, 1.0, largestLetters) * PANGO_SCALE);
    pango_font_description_set_weight(font, format.bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL);
    pango_font_description_set_style(font, format.italic ? PANGO_STYLE_ITALIC : PANGO_STYLE_NORMAL);
    PangoAttribute* attribute = pango_attr_font_desc_new(font);
    pango_font_description_free(font);
    return attribute;
}

PangoAttribute* colourOf(uint32_t rgb) {
    // Spreads 8 bits over Pango's 16: 0xFF becomes 0xFFFF and 0x80 becomes 0x8080, so full
    // brightness stays full.
    auto channel = [&](int shift) { return static_cast<guint16>((rgb >> shift & 0xFF) * 0x101); };
    return pango_attr_foreground_new(channel(16), channel(8), channel(0));
}

/// Whether a text holds a word of more than a thousand letters. Pango needs minutes to break these into lines, unless
/// it may break at any letter.
bool hasEndlessWord(const std::string& text) {
    constexpr size_t longestWord = 1000;
    // Counted in bytes, which are at least as many as the characters, so short texts skip the
    // costly analysis.
    if (text.size() <= longestWord) return false;
    const int size = static_cast<int>(text.size());
    // Pango describes the places between characters, so it needs one entry more than there are
    // characters.
    std::vector<PangoLogAttr> places(static_cast<size_t>(g_utf8_strlen(text.data(), size)) + 1);
    pango_get_log_attrs(text.data(), size, -1, pango_language_get_default(), places.data(),
                        static_cast<int>(places.size()));
    // The last place where a line may break; the distance from it to `i` is the length of the
    // unbroken stretch so far.
    size_t from = 0;
    for (size_t i = 0; i < places.size(); ++i) {
        if (places[i].is_line_break) from = i;
        if (i - from > longestWord) return true;
    }
    return false;
}

// Appends a run and merges it with the last one if format and link are equal. An empty run stays
// only while it is the sole one, so that an empty paragraph still has a format: it is dropped
// after other runs, and gives way to the next run with letters.
void pushRun(std::vector<TextRun>& runs, const TextRun& run) {
    if (run.length == 0 && !runs.empty()) return;
    if (!runs.empty() && runs.back().length == 0) runs.clear();
    if (!runs.empty() && runs.back().format == run.format && runs.back().link == run.link)
        runs.back().length += run.length;
    else runs.push_back(run);
}

TextParagraph cut(const TextParagraph& from, int begin, int end) {
    TextParagraph result{utf16Cut(from.text, begin, end), {}};
    int at = 0;
    for (const TextRun& run : from.runs) {
        // The overlap of this run with the range; zero or less means none. Cutting 2 to 5 from
        // runs of 3 and 4 letters gives min(3, 5) - max(0, 2) = 1 and min(7, 5) - max(3, 2) = 2.
        int length = std::min(at + run.length, end) - std::max(at, begin);
        if (length > 0) pushRun(result.runs, {length, run.format, run.link});
        at += run.length;
    }
    // Paragraphs must have at least one run, since format() reads the first. An empty cut
    // therefore keeps the format of the source's first run.
    if (result.runs.empty()) result.runs.push_back({0, from.runs.front().format, {}});
    return result;
}

TextParagraph joined(TextParagraph first, const TextParagraph& second) {
    // An empty first part gives way entirely, its format included, unless the second is empty too;
    // then the first one's format survives.
    if (first.text.empty()) return second.text.empty() ? first : second;
    first.text += second.text;
    for (const TextRun& run : second.runs) pushRun(first.runs, run);
    return first;
}

} // namespace

struct TextLayout::Line {
    int from = 0, to = 0; // range of characters in the paragraph
    // `top` and `baseline` count from the top of the paragraph, so the lines stay valid when the
    // paragraph moves.
    double top = 0, width = 0, height = 0, baseline = 0;
};

// A paragraph with the results of its layout. `start`, `firstLine`, `top` and `widest` depend on
// the paragraphs before it and hold after update(). `lines` can outlive `layout`: in long texts
// the Pango layout is dropped and made again by shape() when needed.
struct TextLayout::Paragraph : TextParagraph {
    explicit Paragraph(TextParagraph paragraph) : TextParagraph(std::move(paragraph)), length(utf16Length(text)) {}

    // In UTF-16 units, and set once: edits of the text make new paragraphs, while restyling
    // changes just the runs.
    int length;
    int start = 0;     // position of its first character in the whole text
    int firstLine = 0; // index of its first line in the whole text
    double top = 0, height = 0;
    double widest = 0; // width of the widest line from the text's start to the end of this paragraph

    // What is laid out: the text (dots for a password), the input method's unfinished text, and gaps for icons.
    Layout layout;
    std::string shown;
    std::vector<int> bytes; // byte offsets in `shown` of each UTF-16 unit of the text and of the text's end
    // For each gap in this paragraph, its index in the list of gaps and the byte offset of its
    // character in `shown`.
    std::vector<std::pair<size_t, int>> gapBytes;
    // Byte range of the unfinished text in `shown`; equal ends mean there is none.
    std::pair<int, int> composed{0, 0};
    std::vector<Line> lines;
    // Whether `lines` and `height` are up to date. It says nothing about `layout`, which may be
    // null all the same.
    bool shaped = false;

    // Alignment and leading apply to whole paragraphs and are read from the first run.
    const TextFormat& format() const { return runs.front().format; }
    // Finds the first character that starts at or after the byte, so a byte inside a gap or a
    // longer character gives the next one. For "é1" the table is 0, 2, 3, and byte 1 gives
    // character 1.
    int characterAt(int byte) const {
        return static_cast<int>(std::lower_bound(bytes.begin(), bytes.end(), byte) - bytes.begin());
    }
    void write(bool password, const std::vector<TextGap>& gaps, const std::string& composition, int composedAt);
    Attributes attributes(const std::vector<TextGap>& gaps, const Colours& colours) const;
    PangoLayoutLine* pangoLine(size_t index) const {
        return pango_layout_get_line_readonly(layout.get(), static_cast<int>(index));
    }
    // The x of the character's leading edge, from the line's start and without the alignment.
    // `layout` must exist. At a gap, the result lies behind it, because `bytes` points past what
    // was inserted before the character.
    double xIn(size_t line, int character) const {
        int x = 0;
        pango_layout_line_index_to_x(pangoLine(line), bytes[static_cast<size_t>(character)], FALSE, &x);
        return pixels(x);
    }
    /// The largest text size in a range.
    double sizeIn(int from, int to) const {
        double size = 0;
        int at = 0;
        for (const TextRun& run : runs) {
            if (at < to && at + run.length > from) size = std::max(size, run.format.size);
            at += run.length;
        }
        // The line of an empty paragraph overlaps no run, but still needs a height.
        return size > 0 ? size : runs.back().format.size;
    }
    // A line of 60 in a box of 100 starts at 20 when centred and at 40 when aligned right. Lines
    // wider than the box start at 0.
    double leftOf(const Line& line, double box) const { return std::max(0.0, box - line.width) * lean(format().align); }
};

// Builds `shown` from the text and records where each character landed. `start` must be right
// beforehand, because gaps and composition are placed by their position in the whole text. A
// password "aé" becomes two dots of three bytes, with the table 0, 3, 6.
void TextLayout::Paragraph::write(bool password, const std::vector<TextGap>& gaps, const std::string& composition,
                                  int composedAt) {
    shown.clear();
    bytes.clear();
    gapBytes.clear();
    composed = {0, 0};
    // Inserts what stands before a character: first the gaps, in the order of their list, then the
    // composition. Several gaps may share a place.
    auto insertAt = [&](int character) {
        for (size_t i = 0; i < gaps.size(); ++i) {
            if (gaps[i].at != start + character) continue;
            gapBytes.emplace_back(i, static_cast<int>(shown.size()));
            shown += gapCharacter;
        }
        if (composition.empty() || composedAt != start + character) return;
        composed.first = static_cast<int>(shown.size());
        shown += composition;
        composed.second = static_cast<int>(shown.size());
    };
    for (size_t i = 0; i < text.size();) {
        // The limit keeps a character that is cut off at the end from reaching past the text.
        size_t size = std::min(bytesOf(text[i]), text.size() - i);
        // `bytes` has one entry for each UTF-16 unit so far, so its size is the index of the next
        // character.
        insertAt(static_cast<int>(bytes.size()));
        bytes.push_back(static_cast<int>(shown.size()));
        if (size == 4) bytes.push_back(static_cast<int>(shown.size())); // a character of 4 bytes is two UTF-16 units
        shown += password ? dot : std::string_view(text).substr(i, size);
        i += size;
    }
    // Gaps and composition may also stand behind the last letter, or in an empty paragraph, where
    // the loop doesn't run.
    insertAt(length);
    bytes.push_back(static_cast<int>(shown.size()));
}

Attributes TextLayout::Paragraph::attributes(const std::vector<TextGap>& gaps, const Colours& colours) const {
    Attributes list(pango_attr_list_new());
    size_t from = 0, character = 0;
    for (const TextRun& run : runs) {
        character += static_cast<size_t>(run.length);
        // A run ends where the next one's first character starts, so insertions between them take
        // the format of the earlier run. The last run reaches to the end of `shown` and thereby
        // covers a composition typed behind the text, even if the run is empty.
        size_t to = character == static_cast<size_t>(length) ? shown.size() : static_cast<size_t>(bytes[character]);
        uint32_t colour = run.format.colour;
        if (!run.link.empty() && colours.link) colour = *colours.link;
        // Runs are compared by address, since two links may have equal contents. This comes second
        // so that the hover colour wins over the general link colour.
        if (&run == colours.hovered && colours.hover) colour = *colours.hover;
        add(list.get(), fontOf(run.format), from, to);
        add(list.get(), colourOf(colour), from, to);
        if (run.format.underline) add(list.get(), pango_attr_underline_new(PANGO_UNDERLINE_SINGLE), from, to);
        from = to;
    }
    if (composed.second > composed.first)
        add(list.get(), pango_attr_underline_new(PANGO_UNDERLINE_SINGLE), static_cast<size_t>(composed.first),
            static_cast<size_t>(composed.second));
    for (auto& [index, byte] : gapBytes) {
        // Gives the gap character the icon's width. A height of one unit is enough, because
        // shape() takes the line's height from the gap itself.
        PangoRectangle room{0, 0, pangoUnits(gaps[index].width), 1};
        add(list.get(), pango_attr_shape_new(&room, &room), static_cast<size_t>(byte),
            static_cast<size_t>(byte) + gapCharacter.size());
    }
    return list;
}

TextLayout::TextLayout() = default;
TextLayout::~TextLayout() = default;

// --- Text --------------------------------------------------------------------------------------------------------

std::string TextLayout::text() const {
    std::string all;
    for (auto& paragraph : paragraphs_) {
        if (paragraph != paragraphs_.front()) all += '\n';
        all += paragraph->text;
    }
    return all;
}

int TextLayout::length() const {
    if (paragraphs_.empty()) return 0;
    update();
    return paragraphs_.back()->start + paragraphs_.back()->length;
}

std::string TextLayout::part(int from, int to) const { return utf16Cut(text(), from, to); }

// Gaps, composition and options stay and apply to the paragraphs appended next.
void TextLayout::clear() {
    paragraphs_.clear();
    firstMoved_ = 0;
}

void TextLayout::append(TextParagraph paragraph) {
    // Taken before the insertion, when the size is still the new paragraph's index. Those before
    // it keep their layout.
    firstMoved_ = std::min(firstMoved_, paragraphs_.size());
    paragraphs_.push_back(std::make_unique<Paragraph>(std::move(paragraph)));
}

// Replaces a range that may span paragraphs. It needs `from` <= `to`, at least one existing
// paragraph and at least one in `by`. Replacing 1 to 4 of "ab\ncd" with "X" keeps "a" and "d" and
// leaves a single "aXd".
void TextLayout::replace(int from, int to, std::vector<TextParagraph> by) {
    update();
    int begin = 0, end = 0;
    size_t first = static_cast<size_t>(std::find_if(paragraphs_.begin(), paragraphs_.end(),
                                                    [&, &p = at(from, begin)](auto& o) { return o.get() == &p; }) -
                                       paragraphs_.begin());
    // The rest behind the range is joined to the last new paragraph, then the part before it to
    // the first. If `by` holds just one paragraph, it receives both. This must happen before the
    // old paragraphs are erased.
    Paragraph& last = at(to, end);
    by.back() = joined(std::move(by.back()), cut(last, end, last.length));
    by.front() = joined(cut(*paragraphs_[first], 0, begin), by.front());

    size_t afterLast = first;
    // Stops one past the paragraph that holds `to`, as erase() expects.
    while (paragraphs_[afterLast++].get() != &last) {}
    auto place = paragraphs_.erase(paragraphs_.begin() + static_cast<ptrdiff_t>(first),
                                   paragraphs_.begin() + static_cast<ptrdiff_t>(afterLast));
    for (TextParagraph& paragraph : by)
        place = paragraphs_.insert(place, std::make_unique<Paragraph>(std::move(paragraph))) + 1;
    // Paragraphs behind the replaced ones stay shaped; update() just moves them.
    firstMoved_ = std::min(firstMoved_, first);
}

// On the border of two runs the later one is returned, and at the paragraph's end the last. The
// reference holds until the paragraph's runs are replaced.
const TextRun& TextLayout::runAt(int position) const {
    update();
    int inside = 0;
    Paragraph& paragraph = at(position, inside);
    for (const TextRun& run : paragraph.runs) {
        if (inside < run.length) return run;
        inside -= run.length;
    }
    return paragraph.runs.back();
}

void TextLayout::restyle(int from, int to, const TextFormat& format) {
    update();
    for (size_t i = 0; i < paragraphs_.size(); ++i) {
        Paragraph& paragraph = *paragraphs_[i];
        // Brings the range into this paragraph's own positions. Where it lies wholly outside, both
        // ends meet and the paragraph is skipped.
        int begin = std::clamp(from - paragraph.start, 0, paragraph.length);
        int end = std::clamp(to - paragraph.start, 0, paragraph.length);
        // An empty paragraph has no letters to overlap, so it counts as covered if its position
        // lies within the range, ends included.
        bool whole = paragraph.length == 0 && from <= paragraph.start && to >= paragraph.start;
        if (begin >= end && !whole) continue;

        std::vector<TextRun> runs;
        if (whole) runs.push_back({0, format, {}}); // for what is typed there
        // The runs are rebuilt from the parts before, in and behind the range; links in the range
        // survive. Restyling 3 to 5 of a single run of 10 gives runs of 3, 2 and 5. Empty parts
        // yield empty runs, which pushRun() drops or replaces.
        for (const TextRun& run : cut(paragraph, 0, begin).runs) pushRun(runs, run);
        for (const TextRun& run : cut(paragraph, begin, end).runs) pushRun(runs, {run.length, format, run.link});
        for (const TextRun& run : cut(paragraph, end, paragraph.length).runs) pushRun(runs, run);
        // Set on every run, even outside the range, because format() reads alignment and leading
        // from the first one.
        for (TextRun& run : runs) run.format.align = format.align, run.format.leading = format.leading;
        paragraph.runs = std::move(runs);
        paragraph.shaped = false;
        firstMoved_ = std::min(firstMoved_, i);
    }
}

// Colours don't change any measure, so the lines stay. Paragraphs without a Pango layout get the
// new colour when shape() makes one.
void TextLayout::recolour(uint32_t rgb) {
    for (auto& paragraph : paragraphs_) {
        for (TextRun& run : paragraph->runs) run.format.colour = rgb;
        if (paragraph->layout)
            pango_layout_set_attributes(paragraph->layout.get(), paragraph->attributes(gaps_, {}).get());
    }
}

int TextLayout::whole(int position) const {
    if (lines() == 0) return 0;
    int inside = 0;
    const Paragraph& paragraph = at(position, inside);
    // A low surrogate at this place means that the position splits a pair, so it moves back before
    // the pair. With a letter followed by an emoji, position 2 becomes 1.
    if (inside > 0 && (utf16At(paragraph.text, inside) & 0xFC00) == 0xDC00) --inside;
    return paragraph.start + inside;
}

// --- Layout options ----------------------------------------------------------------------------------------------

void TextLayout::setWrap(double width) {
    if (wrap_ == width) return;
    wrap_ = width;
    for (auto& paragraph : paragraphs_) paragraph->shaped = false;
    firstMoved_ = 0;
}

void TextLayout::setPassword(bool dots) {
    if (password_ == dots) return;
    password_ = dots;
    for (auto& paragraph : paragraphs_) paragraph->shaped = false;
    firstMoved_ = 0;
}

void TextLayout::setGaps(std::vector<TextGap> gaps) {
    if (gaps == gaps_) return;
    // at() searches by `start`, which must be current before the old and new places are looked up.
    update();
    int inside = 0;
    size_t same = 0; // how many gaps (spaces for icons) at the start haven't changed; in chat logs, nearly all
    while (same < gaps.size() && same < gaps_.size() && gaps[same] == gaps_[same]) ++same;
    // Paragraphs that lose a gap need a new layout as much as those that gain one. If gaps at 5
    // and 20 become 5 and 30, the paragraphs at 20 and 30 are marked. This also renews the indices
    // in `gapBytes`, since a gap whose index changed lies behind the equal start.
    for (auto* list : {&gaps_, &gaps})
        for (size_t i = same; i < list->size() && !paragraphs_.empty(); ++i) {
            Paragraph& changed = at((*list)[i].at, inside);
            changed.shaped = false;
            auto place =
                std::find_if(paragraphs_.rbegin(), paragraphs_.rend(), [&](auto& p) { return p.get() == &changed; });
            // Turns the reverse iterator into an index from the front: with 10 paragraphs, the
            // last has the distance 10 and so the index 9.
            firstMoved_ = std::min(firstMoved_, static_cast<size_t>(paragraphs_.rend() - place) - 1);
        }
    gaps_ = std::move(gaps);
}

void TextLayout::setComposition(std::string_view text, int position) {
    // Without a text the position doesn't matter, so moving the caret costs no new layout.
    if (composition_ == text && (text.empty() || composedAt_ == position)) return;
    update();
    int inside = 0;
    // The composition leaves its old place and appears at the new one, so both paragraphs change.
    // Positions elsewhere stay the same, as the unfinished text isn't counted in them.
    for (int place : {composedAt_, position}) at(place, inside).shaped = false;
    composition_ = text;
    composedAt_ = position;
    firstMoved_ = 0;
}

// Makes the Pango layout and, unless they are known, the lines. The paragraph's `start` must be
// set first, as write() relies on it.
void TextLayout::shape(Paragraph& p) const {
    p.write(password_, gaps_, composition_, composedAt_);
    p.layout.reset(pango_layout_new(Fonts::instance().context()));
    PangoLayout* layout = p.layout.get();
    // A line break within the shown text, for instance in a composition, then doesn't start
    // another paragraph.
    pango_layout_set_single_paragraph_mode(layout, TRUE);
    pango_layout_set_text(layout, p.shown.data(), static_cast<int>(p.shown.size()));
    pango_layout_set_attributes(layout, p.attributes(gaps_, {}).get());
    pango_layout_set_wrap(layout, hasEndlessWord(p.shown) ? PANGO_WRAP_CHAR : PANGO_WRAP_WORD_CHAR);
    pango_layout_set_justify(layout, p.format().align == TextAlign::justify);
    // No alignment is passed on besides justification; leftOf() shifts each line when it is
    // measured or painted.
    pango_layout_set_width(layout, wrap_ > 0 ? pangoUnits(wrap_) : -1);
    if (p.shaped) return; // only its Pango layout was missing, its lines are known

    p.lines.clear();
    p.height = 0;
    for (int i = 0, count = pango_layout_get_line_count(layout); i < count; ++i) {
        PangoLayoutLine* shapedLine = p.pangoLine(static_cast<size_t>(i));
        PangoRectangle extent;
        pango_layout_line_get_extents(shapedLine, nullptr, &extent);
        Line line{p.characterAt(shapedLine->start_index), p.characterAt(shapedLine->start_index + shapedLine->length)};
        // Rounds up to whole pixels, but forgives a tiny excess: 40.03 stays 40, while 40.2
        // becomes 41.
        line.width = std::ceil(pixels(extent.width) - 0.05);

        double size = p.sizeIn(line.from, line.to), tallest = 0;
        for (auto& [index, byte] : p.gapBytes)
            if (byte >= shapedLine->start_index && byte < shapedLine->start_index + shapedLine->length)
                tallest = std::max(tallest, gaps_[index].height);
        // The taller of letters and icons sets the line's height, and the letters are centred in
        // it. With size 20, an icon of 30 and leading 4, the line is 34 high and its baseline lies
        // 5 + 17.6 = 22.6 below its top.
        double inside = std::max(size, tallest);
        line.top = p.height;
        line.height = inside + p.format().leading;
        line.baseline = line.top + (inside - size) / 2 + size * ascent;
        p.height += line.height;
        p.lines.push_back(line);
    }
    p.shaped = true;
}

/// Lays out the changed paragraphs again, and moves all that follow.
void TextLayout::update() const {
    // The sums before this index still hold. Each paragraph builds on its predecessor, so the
    // order matters, and a changed one affects all behind it.
    for (size_t i = firstMoved_; i < paragraphs_.size(); ++i) {
        Paragraph& paragraph = *paragraphs_[i];
        const Paragraph* before = i ? paragraphs_[i - 1].get() : nullptr;
        // The 1 is for the break: in "ab\ncd" the second paragraph starts at 3. This must precede
        // shape(), which needs the start.
        paragraph.start = before ? before->start + before->length + 1 : 0;
        if (!paragraph.shaped) {
            shape(paragraph);
            // Saves memory in long texts; `lines` stays and is enough for measuring.
            if (paragraphs_.size() > keptLayouts) paragraph.layout.reset();
        }
        paragraph.firstLine = before ? before->firstLine + static_cast<int>(before->lines.size()) : 0;
        paragraph.top = before ? before->top + before->height : 0;
        paragraph.widest = before ? before->widest : 0;
        for (const Line& line : paragraph.lines) paragraph.widest = std::max(paragraph.widest, line.width);
    }
    firstMoved_ = paragraphs_.size();
}

// Finds the last paragraph that starts at or before the position, and the place inside it. In
// "ab\ncd", 2 is the end of the first paragraph and 3 the start of the second; positions outside
// the text go to its nearest end. It needs at least one paragraph and current starts.
TextLayout::Paragraph& TextLayout::at(int position, int& inside) const {
    auto next = std::upper_bound(paragraphs_.begin(), paragraphs_.end(), position,
                                 [](int place, auto& paragraph) { return place < paragraph->start; });
    Paragraph& found = next == paragraphs_.begin() ? *paragraphs_.front() : **std::prev(next);
    inside = std::clamp(position - found.start, 0, found.length);
    return found;
}

// Clamps the index to the existing lines. Callers that ask for the owner may go on to its Pango
// lines, so a dropped layout is made again for them; without an owner that work is saved.
const TextLayout::Line& TextLayout::line(int index, const Paragraph** owner) const {
    auto next = std::upper_bound(paragraphs_.begin(), paragraphs_.end(), index,
                                 [](int place, auto& paragraph) { return place < paragraph->firstLine; });
    Paragraph& found = next == paragraphs_.begin() ? *paragraphs_.front() : **std::prev(next);
    if (owner) {
        if (!found.layout) shape(found);
        *owner = &found;
    }
    return found
        .lines[static_cast<size_t>(std::clamp(index - found.firstLine, 0, static_cast<int>(found.lines.size()) - 1))];
}

// --- Measures ----------------------------------------------------------------------------------------------------

double TextLayout::width() const {
    update();
    return paragraphs_.empty() ? 0 : paragraphs_.back()->widest;
}

double TextLayout::height() const {
    update();
    return paragraphs_.empty() ? 0 : paragraphs_.back()->top + paragraphs_.back()->height;
}

int TextLayout::lines() const {
    update();
    if (paragraphs_.empty()) return 0;
    return paragraphs_.back()->firstLine + static_cast<int>(paragraphs_.back()->lines.size());
}

double TextLayout::lineWidth(int index) const { return index >= 0 && index < lines() ? line(index).width : 0; }

double TextLayout::lineTop(int index) const {
    if (index <= 0) return 0;
    if (index >= lines()) return height();
    const Paragraph* owner = nullptr;
    const Line& found = line(index, &owner);
    return owner->top + found.top;
}

int TextLayout::lineOf(int position) const {
    if (lines() == 0) return 0;
    int inside = 0;
    const Paragraph& paragraph = at(position, inside);
    // Pango gives even an empty text one line, so this can't fall below zero.
    size_t index = paragraph.lines.size() - 1;
    while (index > 0 && paragraph.lines[index].from > inside) --index;
    return paragraph.firstLine + static_cast<int>(index);
}

int TextLayout::lineStart(int index) const {
    if (lines() == 0) return 0;
    const Paragraph* owner = nullptr;
    const Line& found = line(index, &owner);
    return owner->start + found.from;
}

// The end is exclusive. For a paragraph's last line it is the position of the break, one less than
// the next line's start.
int TextLayout::lineEnd(int index) const {
    if (lines() == 0) return 0;
    const Paragraph* owner = nullptr;
    const Line& found = line(index, &owner);
    return owner->start + found.to;
}

// --- Places ------------------------------------------------------------------------------------------------------

Rect TextLayout::caret(int position, double box) const {
    if (lines() == 0) return {};
    int index = lineOf(position), inside = 0;
    at(position, inside);
    const Paragraph* owner = nullptr;
    const Line& found = line(index, &owner);
    double x = owner->leftOf(found, box) + owner->xIn(static_cast<size_t>(index - owner->firstLine), inside);
    // Has no width, and leaves out the leading, so that the caret is as tall as the line's letters
    // or icons.
    return {x, owner->top + found.top, 0, found.height - owner->format().leading};
}

Rect TextLayout::gap(size_t index, double box) const {
    if (index >= gaps_.size() || lines() == 0) return {};
    int inside = 0;
    Paragraph& paragraph = at(gaps_[index].at, inside);
    if (!paragraph.layout) shape(paragraph);
    // `gapBytes` lists just this paragraph's gaps, so the wanted one is looked up by its index in
    // the whole list.
    auto place = std::find_if(paragraph.gapBytes.begin(), paragraph.gapBytes.end(),
                              [&](auto& gap) { return gap.first == index; });
    if (place == paragraph.gapBytes.end()) return {};
    int number = 0, x = 0;
    pango_layout_index_to_line_x(paragraph.layout.get(), place->second, FALSE, &number, &x);
    const Line& found = paragraph.lines[static_cast<size_t>(number)];
    // Icons are centred in the line without its leading: one of 20 in a room of 30 starts 5 below
    // the line's top.
    double room = found.height - paragraph.format().leading;
    return {paragraph.leftOf(found, box) + pixels(x), paragraph.top + found.top + (room - gaps_[index].height) / 2,
            gaps_[index].width, gaps_[index].height};
}

int TextLayout::positionAt(Point p, double box) const {
    if (lines() == 0) return 0;
    // Points above the text go to the first paragraph, those below it to the last, so that
    // dragging outside the text still finds a place.
    auto next = std::upper_bound(paragraphs_.begin(), paragraphs_.end(), p.y,
                                 [](double y, auto& paragraph) { return y < paragraph->top; });
    Paragraph& found = next == paragraphs_.begin() ? *paragraphs_.front() : **std::prev(next);
    if (!found.layout) shape(found);
    size_t index = found.lines.size() - 1;
    while (index > 0 && found.top + found.lines[index].top > p.y) --index;
    int byte = 0, trailing = 0;
    pango_layout_line_x_to_index(found.pangoLine(index), pangoUnits(p.x - found.leftOf(found.lines[index], box)), &byte,
                                 &trailing);
    int character = found.characterAt(byte);
    // On the right half of a character the position is the one behind it. Searching from the next
    // byte also skips both units of a surrogate pair: with the table 0, 0, 4, byte 0 leads to
    // character 2.
    if (trailing > 0) character = found.characterAt(byte + 1);
    return found.start + character;
}

// Gives one area for each line touched. A range that ends at a wrapped line's start adds an area
// without width there.
std::vector<Rect> TextLayout::marked(int from, int to, double box) const {
    std::vector<Rect> areas;
    if (from >= to || lines() == 0) return areas;
    for (int i = lineOf(from), last = lineOf(to); i <= last; ++i) {
        const Paragraph* owner = nullptr;
        const Line& found = line(i, &owner);
        size_t own = static_cast<size_t>(i - owner->firstLine);
        double left = owner->xIn(own, std::clamp(from - owner->start, found.from, found.to));
        // A range that goes on to or past the line's end takes the line's full width, because the
        // end's position may already belong to the next line.
        double right = to - owner->start >= found.to ? found.width : owner->xIn(own, to - owner->start);
        // The height includes the leading, so the areas of successive lines touch.
        areas.push_back(
            {owner->leftOf(found, box) + left, owner->top + found.top, std::max(0.0, right - left), found.height});
    }
    return areas;
}

// Unlike positionAt(), this gives null for points beside the letters. The result points into the
// paragraph's runs, which lets attributes() recognise the hovered link by its address, and is
// valid until those runs change.
const TextRun* TextLayout::linkAt(Point p, double box) const {
    if (lines() == 0 || p.y < 0 || p.y >= height()) return nullptr;
    auto next = std::upper_bound(paragraphs_.begin(), paragraphs_.end(), p.y,
                                 [](double y, auto& paragraph) { return y < paragraph->top; });
    Paragraph& found = **std::prev(next);
    // Comes before shape(), so that moving the pointer over plain paragraphs needs no Pango
    // layout.
    if (std::none_of(found.runs.begin(), found.runs.end(), [](auto& run) { return !run.link.empty(); })) return nullptr;
    if (!found.layout) shape(found);
    size_t index = found.lines.size() - 1;
    while (index > 0 && found.top + found.lines[index].top > p.y) --index;
    double x = p.x - found.leftOf(found.lines[index], box);
    int byte = 0, trailing = 0;
    if (!pango_layout_line_x_to_index(found.pangoLine(index), pangoUnits(x), &byte, &trailing)) return nullptr;
    int character = found.characterAt(byte);
    for (const TextRun& run : found.runs) {
        if (character < run.length) return run.link.empty() ? nullptr : &run;
        character -= run.length;
    }
    return nullptr;
}

// Paints the lines from `firstLine` to `lastLine`, both included, in the text's own coordinates,
// with the first line of the whole text at y = 0. Both must be indices of existing lines.
void TextLayout::draw(cairo_t* cairo, int firstLine, int lastLine, double box, const Colours& colours) const {
    update();
    const Paragraph* coloured = nullptr;
    for (int i = firstLine; i <= lastLine; ++i) {
        const Paragraph* owner = nullptr;
        const Line& found = line(i, &owner);
        // Done once for each paragraph, and before pangoLine(), since new attributes make Pango
        // discard its lines. The colours leave the line breaks as they are.
        if (owner != coloured && (colours.link || colours.hover))
            pango_layout_set_attributes(owner->layout.get(), owner->attributes(gaps_, colours).get());
        coloured = owner;
        cairo_move_to(cairo, owner->leftOf(found, box), owner->top + found.baseline);
        pango_cairo_show_layout_line(cairo, owner->pangoLine(static_cast<size_t>(i - owner->firstLine)));
    }
    // The layouts are dropped after the painting, not within the loop, so that a paragraph of many
    // lines is shaped just once.
    if (paragraphs_.size() > keptLayouts)
        for (int i = firstLine; i <= lastLine; ++i) {
            auto next = std::upper_bound(paragraphs_.begin(), paragraphs_.end(), i,
                                         [](int place, auto& paragraph) { return place < paragraph->firstLine; });
            (*std::prev(next))->layout.reset();
        }
}
