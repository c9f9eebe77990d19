/*
 * Keeps a text field's content, format and box, and measures, scrolls and paints it. The state
 * lies in `Body`, whose layout works in its own coordinates; `origin()` converts them to the
 * field's. Changes that can move letters end in `reshape`, which wraps the text, fits the box and
 * corrects scrolling, selection and embedded objects. Changes of text colour only need `look`,
 * which drops the cached picture of the text, and changes of the frame only mark the frame.
 * `paint` works from back to front: frame, selection, text, caret.
 */
#include "platform/display/tree/TextField.h"

#include "platform/core/Text.h"
#include "platform/display/paint/Painter.h"
#include "platform/display/text/Markup.h"
#include "platform/display/text/TextFieldBody.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>

TextField::TextField(std::string_view text, const TextFormat& format) : body_(std::make_unique<Body>(*this)) {
    // Must come before `setText`, which gives the text this format.
    body_->format = format;
    setText(text);
}
TextField::~TextField() = default;

// --- Text --------------------------------------------------------------------------------------------------------

std::string TextField::text() const { return body_->layout.text(); }
std::string TextField::markup() const { return body_->markup; }
int TextField::length() const { return body_->layout.length(); }

void TextField::setText(std::string_view text) {
    Body& b = *body_;
    // Setting the same text again costs nothing. The check for lines lets the first call through
    // even with an empty text, so that the layout gets its first paragraph.
    if (b.plain && b.layout.lines() > 0 && b.objects.empty() && b.layout.text() == text) return;
    // Goes through a copy, which holds the objects and stays unchanged whatever `release` sets
    // off.
    for (auto& object : std::vector(b.objects)) release(*object);
    b.objects.clear();
    b.objectPlaces.clear();
    b.layout.clear();
    b.layout.setGaps({});
    for (TextParagraph& paragraph : readPlain(text, b.format)) b.layout.append(std::move(paragraph));
    b.markup.clear();
    b.plain = true;
    b.reshape();
}

void TextField::setMarkup(std::string_view markup) {
    // Removes the old text, its formats and the embedded objects.
    setText("");
    appendMarkup(markup);
}

void TextField::appendMarkup(std::string_view markup) {
    Body& b = *body_;
    // Even an empty text has a paragraph, which would otherwise stay as a blank line before the
    // new ones.
    if (length() == 0) b.layout.clear();
    for (TextParagraph& paragraph : readMarkup(markup, b.format)) b.layout.append(std::move(paragraph));
    b.markup += markup;
    b.plain = false;
    b.reshape();
}

// --- Format ------------------------------------------------------------------------------------------------------

const TextFormat& TextField::format() const { return body_->format; }

void TextField::setFormat(const TextFormat& format) {
    Body& b = *body_;
    // While `plain` is set, the whole text has `format`, so an equal one changes nothing.
    // Otherwise parts may differ and must be restyled.
    if (b.plain && b.format == format) return;
    b.format = format;
    b.layout.restyle(0, length(), format);
    b.plain = true;
    b.reshape();
}

void TextField::setFormat(const TextFormat& format, int from, int to) {
    // Only this part changes; `format` stays the base for text set later.
    body_->layout.restyle(std::max(from, 0), std::min(to, length()), format);
    body_->plain = false;
    body_->reshape();
}

void TextField::setColour(uint32_t rgb) {
    Body& b = *body_;
    if (b.plain && b.format.colour == rgb) return;
    b.format.colour = rgb;
    // Colours don't change any widths, so the text needn't be laid out again.
    b.layout.recolour(rgb);
    b.look();
}

void TextField::setLinkColours(std::optional<uint32_t> link, std::optional<uint32_t> hover) {
    body_->link = link;
    body_->hover = hover;
    body_->look();
}

// --- Box ---------------------------------------------------------------------------------------------------------

AutoSize TextField::autoSize() const { return body_->autoSize; }
bool TextField::multiline() const { return body_->multiline; }
bool TextField::wordWrap() const { return body_->wordWrap; }
// Needs no new layout: it decides whether line feeds may be typed, not how the text is wrapped.
void TextField::setMultiline(bool on) { body_->multiline = on; }

void TextField::setAutoSize(AutoSize side) {
    body_->autoSize = side;
    body_->reshape();
}

void TextField::setWordWrap(bool on) {
    body_->wordWrap = on;
    body_->reshape();
}

void TextField::setBorder(std::optional<uint32_t> rgb) {
    body_->border = rgb;
    // Makes `paint` build the frame's shapes anew; the cached text stays valid.
    body_->frameChanged = true;
    lookChanged();
}

void TextField::setGround(std::optional<uint32_t> rgb) {
    body_->ground = rgb;
    body_->frameChanged = true;
    lookChanged();
}

void TextField::setCorner(double radius) {
    body_->corner = radius;
    body_->frameChanged = true;
    lookChanged();
}

void TextField::setInset(Point inset) {
    body_->inset = inset;
    body_->reshape();
}

// The box is stored without the scale, so a stored 100 at scale 2 or -2 is reported as 200.
double TextField::width() const { return body_->width * std::abs(scaleX()); }
double TextField::height() const { return body_->height * std::abs(scaleY()); }

void TextField::setWidth(double width) {
    // Takes the scale out again: 200 at scale 2 is stored as 100. A scale of 0 can't be divided
    // by, so the width is then stored as given.
    if (scaleX() != 0) width /= std::abs(scaleX());
    if (body_->width == width) return;
    body_->width = std::max(width, 0.0);
    body_->reshape();
}

void TextField::setHeight(double height) {
    if (scaleY() != 0) height /= std::abs(scaleY());
    if (body_->height == height) return;
    body_->height = std::max(height, 0.0);
    body_->reshape();
}

// --- Measures and scrolling --------------------------------------------------------------------------------------

double TextField::textWidth() const { return body_->layout.width(); }
double TextField::textHeight() const { return body_->layout.height(); }
int TextField::lines() const { return body_->layout.lines(); }
double TextField::lineWidth(int line) const { return body_->layout.lineWidth(line); }

TextSelection TextField::lineRange(int line) const {
    return {body_->layout.lineStart(line), body_->layout.lineEnd(line)};
}

Rect TextField::placeOf(int character) const {
    const std::vector<Rect> places = body_->layout.marked(character, character + 1, body_->lineBox());
    // A character outside the text, or one without a place, gives an empty rectangle.
    if (character < 0 || character >= length() || places.empty()) return {};
    const Point from = body_->origin();
    return {places.front().x + from.x, places.front().y + from.y, places.front().width, places.front().height};
}

const TextFormat& TextField::formatAt(int character) const { return body_->layout.runAt(character).format; }

std::string TextField::linkAt(Point own) const {
    const TextRun* run = body_->layout.linkAt(body_->inLayout(own), body_->lineBox());
    return run ? run->link : "";
}

// Callers count lines from 1, `firstLine` counts from 0.
int TextField::scrollLine() const { return body_->firstLine + 1; }
int TextField::lastScrollLine() const { return body_->lastFirstLine() + 1; }
void TextField::setScrollLine(int line) { body_->scrollTo(line - 1); }

double TextField::scroll() const {
    int last = body_->lastFirstLine();
    return last > 0 ? static_cast<double>(body_->firstLine) / last : 0;
}
void TextField::setScroll(double share) {
    // Rounds to the nearest line: half of a last first line of 5 is 2.5, which gives 3.
    body_->scrollTo(static_cast<int>(std::lround(std::clamp(share, 0.0, 1.0) * body_->lastFirstLine())));
}

int TextField::Body::lastVisibleLine() const {
    int last = layout.lines() - 1;
    if (autoSize != AutoSize::none) return last;
    // A line is shown if at least half its letters' height fits; the first line always is.
    double top = layout.lineTop(firstLine), room = inside().height;
    int line = firstLine;
    while (line < last && layout.lineTop(line + 1) - top + format.size / 2 <= room) ++line;
    return line;
}

int TextField::Body::lastFirstLine() const {
    int last = std::max(0, layout.lines() - 1);
    double bottom = layout.height() - format.leading, room = inside().height;
    while (last > 0 && bottom - layout.lineTop(last - 1) <= room + 0.5) --last;
    return last;
}

void TextField::Body::scrollTo(int line) {
    line = std::clamp(line, 0, lastFirstLine());
    if (line == firstLine) return;
    firstLine = line;
    // Embedded objects are placed separately from the text, so they must follow each scroll.
    placeObjects();
    look();
}

// --- Shape and look ----------------------------------------------------------------------------------------------

void TextField::Body::reshape() {
    // Comes first, because the sizes and line numbers used below depend on the wrapping. The
    // minimum of 1 keeps a very narrow box from passing 0, which means no wrapping.
    layout.setWrap(wordWrap ? std::max(1.0, lineBox()) : 0);
    // Points to a run in the layout, which may have been replaced.
    hovered = nullptr;
    frameChanged = true;
    fit();
    // Needs the final height of the box, so it follows `fit`.
    firstLine = std::min(firstLine, lastFirstLine());
    // The text may have become shorter than the old positions.
    selection = {held(selection.from), held(selection.to)};
    showCaret();
    placeObjects();
    raster.drop();
    field.sizeChanged();
}

/// Fits the box to its text. The side named by `autoSize` stays in place.
void TextField::Body::fit() {
    if (autoSize == AutoSize::none) return;
    double old = width;
    if (!wordWrap) width = layout.width() + 2 * inset.x;
    height = layout.height() + 2 * inset.y;
    double share = autoSize == AutoSize::left ? 0 : autoSize == AutoSize::centre ? 0.5 : 1;
    // If the text grows from 100 to 140 at scale 1, a field that keeps its right side moves by -40
    // and a centred one by -20. With word wrap the width stays, and so does the position.
    if (width != old && share > 0) field.setX(field.x() + (old - width) * share * field.scaleX());
}

void TextField::Body::look() {
    raster.drop();
    field.lookChanged();
}

void TextField::Body::placeObjects() {
    if (objects.empty()) return;
    std::vector<TextGap> gaps;
    for (size_t i = 0; i < objects.size(); ++i)
        gaps.push_back({objectPlaces[i], objects[i]->width(), objects[i]->height()});
    // The layout must know the gaps before it is asked for lines and places, since they take up
    // room in the text.
    layout.setGaps(std::move(gaps));
    int from = layout.lineStart(firstLine), to = layout.lineEnd(lastVisibleLine());
    for (size_t i = 0; i < objects.size(); ++i) {
        // Objects in lines that are scrolled out are hidden.
        bool shown = objectPlaces[i] >= from && objectPlaces[i] <= to;
        objects[i]->setVisible(shown);
        Rect place = shown ? layout.gap(i, lineBox()) : Rect();
        objects[i]->setPosition(origin().x + place.x, shown ? origin().y + place.y : 0);
    }
}

void TextField::putObject(const Ref<DisplayObject>& object, int atChar) {
    Body& b = *body_;
    if (!object || b.layout.lines() == 0) return;
    b.objects.push_back(object);
    b.objectPlaces.push_back(std::clamp(atChar, 0, length()));
    adopt(*object);
    // Passes the new gap to the layout first, so that `reshape` already fits the box with it;
    // `reshape` then places the objects once more.
    b.placeObjects();
    b.reshape();
}

Rect TextField::Body::textArea() const {
    if (layout.length() == 0 && composition.empty()) return {};
    int last = lastVisibleLine();
    double top = layout.lineTop(firstLine), over = overhang();
    // The height runs to the top of the line after the last visible one, so `lineTop` is also
    // asked for the line just past the end. The margin `over` leaves room for strokes that reach
    // beyond the lines.
    Rect box{inset.x - over, inset.y - over, lineBox() + 2 * over, layout.lineTop(last + 1) - top + 2 * over};
    // Text that is wider than the box is cut off at its edges.
    if (autoSize == AutoSize::none && layout.width() > lineBox()) box.x = inset.x, box.width = lineBox();
    return box;
}

Rect TextField::ownBounds() const { return {0, 0, body_->width, body_->height}; }
// Includes the text's area, because its margin may reach beyond the box.
Rect TextField::ownInk() const { return ownBounds().joined(body_->textArea()); }
std::span<const Ref<DisplayObject>> TextField::parts() const { return body_->objects; }
std::optional<Rect> TextField::clip() const {
    return body_->objects.empty() ? DisplayObject::clip() : std::optional(ownBounds());
}

void TextField::paint(Painter& painter) {
    Body& b = *body_;
    if (b.border || b.ground) {
        // Builds the shapes only after a change and clears the mark at the same time.
        if (std::exchange(b.frameChanged, false)) {
            b.frame.clear();
            Rect box = ownBounds();
            if (b.ground) b.frame.fill(*b.ground), b.frame.roundRect(box, 2 * b.corner), b.frame.endFill();
            if (b.border) {
                b.frame.fill(*b.border);
                b.frame.roundRect(box, 2 * b.corner);
                // The inner outline leaves a ring one pixel wide; its corner shrinks along with
                // it, from radius 5 to 4, but not below 0.
                b.frame.roundRect(box.grown(-1), 2 * std::max(0.0, b.corner - 1));
                b.frame.endFill();
            }
        }
        b.frame.paint(painter);
    }
    Point origin = b.origin();
    if (b.focused && b.selection.from != b.selection.to && (b.editable || b.selectable)) {
        auto [from, to] = std::minmax(b.selection.from, b.selection.to);
        for (Rect area : b.layout.marked(from, to, b.lineBox())) {
            area.x += origin.x, area.y += origin.y;
            // Painted before the text, so it lies behind the letters, and cut to the inside so
            // that parts scrolled out don't show.
            painter.fill(area.common(b.inside()), b.format.colour, 0.3);
        }
    }
    if (Rect area = b.textArea(); !area.empty()) {
        painter.raster(b.raster, area, [&](cairo_t* cairo) {
            // The picture's area is given in the field's coordinates, while the layout draws in
            // its own.
            cairo_translate(cairo, origin.x, origin.y);
            b.layout.draw(cairo, b.firstLine, b.lastVisibleLine(), b.lineBox(),
                          {b.hovered, b.link ? &*b.link : nullptr, b.hover ? &*b.hover : nullptr});
        });
    }
    // Not part of the cached text, so blinking doesn't require the letters to be drawn anew.
    if (b.caretShown) painter.fill(b.caret(), b.format.colour);
}
