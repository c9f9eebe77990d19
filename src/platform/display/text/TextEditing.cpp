/*
 * Handles typing, selecting, the caret and the mouse in a text field. `defaultAction` passes
 * events on to the methods for keys, selection, scrolling and links. Typed and pasted text takes
 * one path: it is filtered, offered to listeners as "textInput", filtered again and put in place
 * of the selection, and then "change" is sent. Positions count UTF-16 units. `selection.from` is
 * the end that stays fixed and `selection.to` is the caret, so `from` may be the larger one and
 * code that needs them in order sorts them first.
 */
#include "platform/core/Text.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/text/Markup.h"
#include "platform/display/text/TextFieldBody.h"
#include "platform/loop/Clock.h"
#include "platform/services/Device.h"

#include <algorithm>

namespace {

constexpr int blinkMs = 530;

/// Whether ranges such as "a-zA-Z0-9" hold the character.
bool isAllowed(std::u16string_view ranges, char16_t unit) {
    for (size_t i = 0; i < ranges.size(); ++i) {
        // A "-" makes a range only between two characters; at the start or end of the text it
        // stands for itself, as in "a-z-".
        if (i + 2 < ranges.size() && ranges[i + 1] == u'-') {
            if (unit >= ranges[i] && unit <= ranges[i + 2]) return true;
            // Together with the loop's own step this passes the "-" and the end of the range.
            i += 2;
        } else if (ranges[i] == unit) {
            return true;
        }
    }
    return false;
}

} // namespace

// --- Settings ----------------------------------------------------------------------------------------------------

bool TextField::editable() const { return body_->editable; }
bool TextField::selectable() const { return body_->selectable; }
bool TextField::password() const { return body_->password; }
int TextField::maxChars() const { return body_->maxChars; }
const std::string& TextField::allowed() const { return body_->allowed; }
void TextField::setSelectable(bool on) { body_->selectable = on; }
// Zero means no limit, and negative counts become zero.
void TextField::setMaxChars(int count) { body_->maxChars = std::max(count, 0); }
void TextField::setAllowed(std::string_view ranges) { body_->allowed = ranges; }

void TextField::setEditable(bool on) {
    body_->editable = on;
    body_->showCaret();
}

void TextField::setPassword(bool on) {
    body_->password = on;
    body_->layout.setPassword(on);
    body_->reshape();
}

TextSelection TextField::selection() const { return body_->selection; }
void TextField::setSelection(TextSelection selection) {
    // Set first, because `select` keeps this end when it extends and then updates the caret and
    // the look.
    body_->selection.from = body_->held(selection.from);
    body_->select(selection.to, true);
}

void TextField::insert(std::string_view text) { body_->enter(text); }

// --- Text from keyboard and input method -------------------------------------------------------------------------

int TextField::Body::held(int position) const { return layout.whole(std::clamp(position, 0, layout.length())); }

/// The part of a text that may be entered: allowed characters, as many as `maxChars` leaves room for.
std::string TextField::Body::admissible(std::string_view typed) const {
    std::u16string units = toUtf16(typed);
    // Dropping "\r" turns "\r\n" into a single line feed. In a field with one line both go, so
    // pasted lines are joined.
    std::erase_if(units, [&](char16_t unit) {
        if (unit == u'\r' || (unit == u'\n' && !multiline)) return true;
        return unit < u' ' && unit != u'\n' && unit != u'\t';
    });
    if (!allowed.empty()) {
        std::u16string ranges = toUtf16(allowed);
        // Line feeds and tabs must also be in the ranges, or they are removed here.
        std::erase_if(units, [&](char16_t unit) { return !isAllowed(ranges, unit); });
    }
    std::string text = fromUtf16(units);
    if (maxChars == 0) return text;
    // The selected text will be replaced, so its length counts as room: with a limit of 10, 8
    // characters in the field and 3 of them selected, 5 may be entered.
    int left = maxChars - layout.length() + std::abs(selection.to - selection.from);
    return left > 0 ? utf16Cut(text, 0, left) : "";
}

void TextField::Body::enter(std::string_view text) {
    auto [from, to] = std::minmax(selection.from, selection.to);
    // In text with several formats, the new text looks like the character before it, or at the
    // start like the first one.
    TextFormat look = plain ? format : layout.runAt(std::max(0, from - 1)).format;
    layout.replace(from, to, readPlain(text, look));
    // Computed before `selection` is assigned, because `std::minmax` returns references and `from`
    // changes along with it.
    int end = from + utf16Length(text);
    selection = {end, end};
    reshape();
}

void TextField::Body::edited() { field.dispatchEvent(make<Event>("change", true)); }

void TextField::typeText(std::string_view typed) {
    Body& b = *body_;
    // Takes away the input method's unfinished text first, so that it doesn't stand beside the
    // final one.
    composeText("", 0);
    if (!b.editable) return;
    std::string piece = b.admissible(typed);
    // Nothing is entered if `dispatchEvent` returns false.
    if (piece.empty() || !dispatchEvent(make<TextEvent>("textInput", piece))) return;
    piece = b.admissible(piece); // checked again, because a listener may have changed the field's text
    if (piece.empty()) return;
    b.enter(piece);
    b.edited();
}

void TextField::composeText(std::string_view text, int) {
    Body& b = *body_;
    if (b.composition.empty() && text.empty()) return;
    // Only the start of a composition deletes the selected text; later updates find `composition`
    // filled. The deletion is reported at once, since it stays even if the composition is given
    // up.
    if (b.composition.empty() && b.selection.from != b.selection.to) {
        b.enter("");
        b.edited();
    }
    b.composition = text;
    b.layout.setComposition(text, std::max(b.selection.from, b.selection.to));
    b.reshape();
}

// --- Caret -------------------------------------------------------------------------------------------------------

Rect TextField::Body::caret() const {
    Rect place = layout.caret(selection.to, lineBox());
    // The caret gets thicker with the letters: 1 pixel at size 16, 3 at size 48. The layout's
    // coordinates are moved by `origin()` into those of the field.
    return {place.x + origin().x, place.y + origin().y, std::max(1.0, std::round(format.size / 16)), place.height};
}

Rect TextField::caretPlace() const { return body_->caret(); }

/// Shows the caret if the field is editable and has the focus, otherwise hides it. Scrolls the text of an editable
/// field so that the caret lies inside the box.
void TextField::Body::showCaret() {
    caretShown = editable && focused;
    // Restarts the blinking, so the caret is visible right after each move.
    caretMoved = Clock::runtimeMs();
    field.setFramed(caretShown);
    if (!editable || autoSize != AutoSize::none) return;
    if (wordWrap) {
        shift = 0;
    } else {
        // Keeps 2 pixels free for the caret at the right edge.
        double x = layout.caret(selection.to, lineBox()).x, room = std::max(0.0, lineBox() - 2);
        // Moves the text no further than needed: with a room of 98 and the caret at 150, a shift
        // of 0 becomes 52.
        shift = std::clamp(shift, std::max(0.0, x - room), std::max(0.0, x));
        // Slides the text back when it has become shorter, so that no needless gap stays at its
        // right.
        shift = std::min(shift, std::max(0.0, layout.width() - room));
    }
    int line = layout.lineOf(selection.to);
    if (line < firstLine) firstLine = line;
    while (line > lastVisibleLine() && firstLine < lastFirstLine()) ++firstLine;
}

void TextField::advance() {
    Body& b = *body_;
    if (!b.editable || !b.focused) return;
    // Shown in even intervals since the last move: after 1200 ms, 1200 / 530 is 2, so it is on.
    // Selected text has no blinking caret.
    bool shown = (Clock::runtimeMs() - b.caretMoved) / blinkMs % 2 == 0 && b.selection.from == b.selection.to;
    if (shown == b.caretShown) return;
    b.caretShown = shown;
    lookChanged(b.caret());
}

void TextField::Body::select(int to, bool extend) {
    selection.to = held(to);
    if (!extend) selection.from = selection.to;
    showCaret();
    look();
}

// --- Keys --------------------------------------------------------------------------------------------------------

bool TextField::Body::key(int code, bool ctrl, bool shiftKey) {
    // `from` and `to` refer to the members of `selection` and change with them. `erase` and
    // `select` take their positions by value, so they can safely assign it.
    auto [from, to] = std::minmax(selection.from, selection.to);
    int caretAt = selection.to, line = layout.lineOf(caretAt);
    auto erase = [&](int begin, int end) {
        if (!editable) return;
        // `enter` replaces the selection, so selecting the range and entering nothing deletes it.
        // An empty range, as with Backspace at the start, sends no "change".
        selection = {held(begin), held(end)};
        if (selection.from == selection.to) return;
        enter("");
        edited();
    };
    // Finds the next position that doesn't split a character. If a surrogate pair begins at 4,
    // `whole(5)` gives 4, so the result is 6.
    auto after = [&](int position) {
        while (position < layout.length() && layout.whole(position + 1) == position) ++position;
        return std::min(position + 1, layout.length());
    };
    auto upOrDown = [&](int step) {
        int next = line + step;
        if (next < 0 || next >= layout.lines()) return step < 0 ? 0 : layout.length();
        // Keeps the caret's horizontal place; the added pixel puts the point inside the target
        // line.
        return layout.positionAt({layout.caret(caretAt, lineBox()).x, layout.lineTop(next) + 1}, lineBox());
    };
    auto lineEnd = [&] {
        int end = layout.lineEnd(line);
        // The end of a wrapped line may already count as the start of the next one; then the caret
        // goes before the last character to stay in this line.
        return end < layout.length() && layout.lineOf(end) > line ? held(end - 1) : end;
    };

    if (ctrl) {
        // Passwords are neither copied nor cut. Ctrl with a key not listed here goes on to the
        // second switch, which Home and End use.
        std::string marked = password ? "" : layout.part(from, to);
        switch (code) {
        case 'A': selection = {0, layout.length()}, look(); return true;
        case 'C':
        case 'X':
            if (!marked.empty()) Device::setClipboard(marked);
            if (code == 'X' && !marked.empty()) erase(from, to);
            return true;
        // Pasting goes through the same filters and events as typing.
        case 'V': field.typeText(Device::clipboard()); return true;
        }
    }
    bool jump = from != to && !shiftKey; // without Shift, Left and Right move the caret to that end of the selection
    switch (code) {
    case Keys::BACKSPACE: from != to ? erase(from, to) : erase(held(caretAt - 1), caretAt); return true;
    case Keys::DELETE: from != to ? erase(from, to) : erase(caretAt, after(caretAt)); return true;
    case Keys::LEFT: select(jump ? from : caretAt - 1, shiftKey); return true;
    case Keys::RIGHT: select(jump ? to : after(caretAt), shiftKey); return true;
    case Keys::UP: select(upOrDown(-1), shiftKey); return true;
    case Keys::DOWN: select(upOrDown(1), shiftKey); return true;
    case Keys::HOME: select(ctrl ? 0 : layout.lineStart(line), shiftKey); return true;
    case Keys::END: select(ctrl ? layout.length() : lineEnd(), shiftKey); return true;
    case Keys::ENTER:
        if (multiline) field.typeText("\n");
        return multiline;
    }
    return false;
}

// --- Events ------------------------------------------------------------------------------------------------------

void TextField::Body::follow(const TextRun& run) {
    constexpr std::string_view own = "event:";
    std::string address = run.link;
    // A link "event:buy" sends "link" with the text "buy". Apart from these, only web addresses
    // are opened.
    if (address.starts_with(own)) field.dispatchEvent(make<TextEvent>("link", address.substr(own.size())));
    else if (address.starts_with("http://") || address.starts_with("https://")) Device::openUrl(address);
}

Cursor TextField::cursorAt(Point own) const {
    const Body& b = *body_;
    if (b.layout.linkAt(b.inLayout(own), b.lineBox())) return Cursor::hand;
    return b.editable || b.selectable ? Cursor::text : DisplayObject::cursorAt(own);
}

void TextField::defaultAction(Event& event) {
    Body& b = *body_;
    // Keeps the field alive until the end, since a listener called on the way may drop the last
    // other reference.
    const Ref<TextField> kept(this);
    if (auto* key = dynamic_cast<KeyboardEvent*>(&event)) {
        if (event.type == "keyDown" && (b.editable || b.selectable)) b.key(key->code, key->ctrlKey, key->shiftKey);
    } else if (event.type == "focusIn" || event.type == "focusOut") {
        // Must be set before `composeText` and `showCaret`, which decide by it whether the caret
        // is shown.
        b.focused = event.type == "focusIn";
        if (!b.focused) composeText("", 0);
        b.showCaret();
        b.look();
    } else if (auto* mouse = dynamic_cast<MouseEvent*>(&event)) {
        const Point at = b.inLayout(pointerPosition());
        if (event.type == "mouseWheel") {
            // A positive delta scrolls up; `scrollTo` keeps the line within its limits.
            if (b.lastFirstLine() > 0) b.scrollTo(b.firstLine - mouse->delta);
        } else if (event.type == "mouseDown" && (b.editable || b.selectable)) {
            b.selecting = true;
            b.select(b.layout.positionAt(at, b.lineBox()), mouse->shiftKey);
        } else if (event.type == "mouseMove") {
            // While the button is held, the end chosen by "mouseDown" stays and the caret follows
            // the pointer.
            if (b.selecting) b.select(b.layout.positionAt(at, b.lineBox()), true);
            const TextRun* under = b.layout.linkAt(at, b.lineBox());
            // Draws again only if the pointer has changed links and there is a colour for that.
            if (std::exchange(b.hovered, under) != under && b.hover) b.look();
        } else if (event.type == "mouseUp") {
            b.selecting = false;
        } else if (event.type == "rollOut") {
            if (std::exchange(b.hovered, nullptr) && b.hover) b.look();
        } else if (event.type == "click") {
            if (const TextRun* run = b.layout.linkAt(at, b.lineBox())) b.follow(*run);
        }
    }
}
