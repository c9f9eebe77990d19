/*
 * Shortens, measures, resizes and copies the text of fields. Both truncating methods share `cut`
 * and differ only in their test, and the methods that keep mixed formats go through `eachRun`.
 * Character positions count UTF-16 units, so strings are cut with the helpers for these and not by
 * bytes.
 */
#include "uikit/utils/TextFieldUtil.h"

#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"

#include <array>
#include <cstdio>

namespace qm {

namespace {

/// Shortens the text until it fits, with "..." at its end. Empties the field if not even "..." fits. Returns whether
/// the text was shortened.
template <class TooLarge>
bool cut(const Ref<TextField>& field, TooLarge tooLarge) {
    const std::string whole = field->text();
    const int all = utf16Length(whole);
    int length = all;
    // The test measures the field itself, so each shorter text has to be set before the next
    // round. "Hello" becomes "Hell...", then "Hel...", and so on.
    while (length > 0 && tooLarge()) {
        // Taken from the piece that was really cut, so that the count stays right should it be
        // shorter than asked for.
        length = utf16Length(utf16Cut(whole, 0, length - 1));
        field->setText(utf16Cut(whole, 0, length) + "...");
    }
    if (length == 0 && tooLarge()) field->setText("");
    return length < all;
}

} // namespace

bool TextFieldUtil::truncateToFit(const Ref<TextField>& field) {
    // Measures the first line only, so it suits fields of one line. `truncateToFit2` goes by the
    // height of the whole text.
    return cut(field, [&] { return field->lineWidth(0) > field->width(); });
}
bool TextFieldUtil::truncateToFit2(const Ref<TextField>& field) {
    return cut(field, [&] { return field->textHeight() > field->height(); });
}

std::string TextFieldUtil::markupColour(uint32_t rgb) {
    // Room for "#", six digits and the closing zero. The mask below keeps the number to six
    // digits: 0xFF00CC66 gives "#00CC66".
    std::array<char, 8> code{};
    std::snprintf(code.data(), code.size(), "#%06X", rgb & 0xFFFFFF);
    return code.data();
}

// Printable ASCII counts 1 and any other unit 2, so a character made of two units counts 4.
static int weight(char16_t unit) { return unit >= 32 && unit <= 126 ? 1 : 2; }

std::string TextFieldUtil::getTextByLength(std::string_view text, int length) {
    const std::u16string units = toUtf16(text);
    int count = 0;
    for (size_t i = 0; i < units.size(); ++i) {
        count += weight(units[i]);
        // The character that reaches the length is still included. For a length of 3, a wide
        // character after "ab" takes the count from 2 to 4 and ends the result.
        if (count < length) continue;
        // The first unit of a pair is never returned without its second.
        const bool halfCharacter = units[i] >= 0xD800 && units[i] < 0xDC00;
        return fromUtf16(std::u16string_view(units).substr(0, i + (halfCharacter ? 2 : 1)));
    }
    return std::string(text);
}

int TextFieldUtil::weightedLength(std::string_view text) {
    int count = 0;
    for (const char16_t unit : toUtf16(text)) count += weight(unit);
    return count;
}

// --- Size --------------------------------------------------------------------------------------------------------

void TextFieldUtil::fitToText(const Ref<TextField>& field) {
    // The width goes first, as wrapping at the new width can change the height of the text.
    field->setWidth(field->textWidth() + TEXT_WIDTH_PADDING);
    field->setHeight(field->textHeight() + TEXT_HEIGHT_PADDING);
}

static void setLetters(const Ref<TextField>& field, double size) {
    TextFormat format = field->format();
    format.size = size;
    field->setFormat(format);
}

void TextFieldUtil::shrinkToFit(const Ref<TextField>& field) {
    // Stops at a size of 1 or less, even if the line is still too wide.
    while (field->format().size > 1 && field->lineWidth(0) > field->width())
        setLetters(field, field->format().size - 1);
}

void TextFieldUtil::setSize(const Ref<TextField>& field, int size) {
    const double before = field->textHeight();
    setLetters(field, size);
    // Keeps the middle of the text where it was. If its height falls from 30 to 20 at a vertical
    // scale of 2, the field moves down by 10.
    field->setY(field->y() + (before - field->textHeight()) * field->scaleY() / 2);
}

Point TextFieldUtil::measure(std::string_view line, const TextFormat& format) {
    const auto field = make<TextField>(line, format);
    return {field->textWidth(), field->textHeight()};
}

// --- Parts -------------------------------------------------------------------------------------------------------

/// Calls `use` for each run of characters in the same format.
template <class Use>
static void eachRun(const TextField& field, TextSelection range, Use use) {
    // Each run has at least one character, so the loop always advances, and an empty range makes
    // no call. For "abcd" with only "bc" in bold, the runs are 0 to 1, 1 to 3 and 3 to 4.
    for (int from = range.from, to; from < range.to; from = to) {
        const TextFormat& format = field.formatAt(from);
        for (to = from + 1; to < range.to && field.formatAt(to) == format;) ++to;
        use(from, to, format);
    }
}

Ref<TextField> TextFieldUtil::clone(const Ref<TextField>& field) {
    const auto copy = make<TextField>("", field->format());
    copy->setMultiline(field->multiline());
    copy->setWordWrap(field->wordWrap());
    copy->setMarkup(field->markup()); // also copies the links
    if (copy->text() != field->text()) copy->setText(field->text());
    // Follows the text, because the ranges refer to characters that have to be there already.
    eachRun(*field, {0, field->length()}, [&](int from, int to, const auto& run) { copy->setFormat(run, from, to); });
    copy->setScaleX(field->scaleX()), copy->setScaleY(field->scaleY());
    copy->setWidth(field->width()), copy->setHeight(field->height());
    copy->setPosition(field->x(), field->y());
    copy->setAutoSize(field->autoSize());
    return copy;
}

Ref<TextField> TextFieldUtil::characterField(const Ref<TextField>& field, int character) {
    const auto copy = make<TextField>(utf16Cut(field->text(), character, character + 1), field->formatAt(character));
    // The matrix turns the place within the field into one in its parent, so the copy covers the
    // character once it is added to that same parent.
    const Rect place = field->matrix() * field->placeOf(character);
    copy->setAutoSize(AutoSize::left);
    copy->setScaleX(field->scaleX()), copy->setScaleY(field->scaleY());
    copy->setPosition(place.x, place.y);
    return copy;
}

std::string TextFieldUtil::lineMarkup(const Ref<TextField>& field, int line) {
    std::string markup;
    const std::string whole = field->text();
    eachRun(*field, field->lineRange(line), [&](int from, int to, const TextFormat& format) {
        // Escaped before the tags go around it, as they would be escaped too otherwise.
        std::string text = escapeMarkup(utf16Cut(whole, from, to));
        // Wraps from the inside out: underline is innermost and bold outermost, all within the
        // font tag.
        for (const auto& [on, tag] : {std::pair(format.underline, "u"), {format.italic, "i"}, {format.bold, "b"}})
            if (on) text = std::string("<") + tag + ">" + text + "</" + tag + ">";
        markup += "<font face='" + format.font + "' size='" + toText(format.size) + "' color='" +
                  markupColour(format.colour) + "'>" + text + "</font>";
    });
    return markup;
}

std::string TextFieldUtil::linkAt(const Ref<TextField>& field, Point stage) {
    return field->linkAt(field->fromStage(stage));
}
void TextFieldUtil::insertAtCaret(const Ref<TextField>& field, std::string_view text) { field->insert(text); }

} // namespace qm
