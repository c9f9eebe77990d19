#pragma once
#include "platform/display/input/TextInput.h"
#include "platform/display/tree/DisplayObject.h"
#include "platform/display/tree/TextFormat.h"

#include <memory>

/// Which side of the box stays in place when the box is fitted to its text; `none`: it isn't fitted.
enum class AutoSize { none, left, centre, right };

/// The selected part of a text. Positions count UTF-16 units.
struct TextSelection {
    int from = 0, to = 0; // `to`: the caret's position, which may lie before `from`
    bool operator==(const TextSelection&) const = default;
};

/// A text: a label, an input field or lines with markup. Initially neither editable nor selectable. Its size is up to
/// date after each change; setting width or height resizes the box without scaling the text. Sends "textInput" and
/// "change" only for the player's edits, and "link" for clicked links.
class TextField : public DisplayObject, public TextInput {
public:
    explicit TextField(std::string_view text = "", const TextFormat& format = {});
    ~TextField() override;
    DisplayKind kind() const override { return DisplayKind::text; }

    // --- Text ----------------------------------------------------------------------------------------------------
    std::string text() const;
    void setText(std::string_view text);
    std::string markup() const; // as passed to `setMarkup`
    void setMarkup(std::string_view markup);
    void appendMarkup(std::string_view markup); // adds a paragraph without laying out the others again
    int length() const;                         // in UTF-16 units

    // --- Format --------------------------------------------------------------------------------------------------
    const TextFormat& format() const;
    void setFormat(const TextFormat& format);                   // for the current text and all later ones
    void setFormat(const TextFormat& format, int from, int to); // only for this part of the current text
    void setColour(uint32_t rgb);
    void setLinkColours(std::optional<uint32_t> link, std::optional<uint32_t> hover);

    // --- Box -----------------------------------------------------------------------------------------------------
    AutoSize autoSize() const;
    void setAutoSize(AutoSize side);
    bool multiline() const;
    void setMultiline(bool on);
    bool wordWrap() const;
    void setWordWrap(bool on);
    void setBorder(std::optional<uint32_t> rgb);
    void setGround(std::optional<uint32_t> rgb);
    void setCorner(double radius); // rounds border and background
    void setInset(Point inset);    // distance between the box and the text inside
    double width() const override;
    double height() const override;
    void setWidth(double width) override;
    void setHeight(double height) override;

    // --- Measures ------------------------------------------------------------------------------------------------
    double textWidth() const;
    double textHeight() const;
    int lines() const;
    double lineWidth(int line) const; // lines are counted from 0

    // --- Characters, by their position in UTF-16 units -----------------------------------------------------------
    TextSelection lineRange(int line) const; // without the line feed
    Rect placeOf(int character) const;       // in own coordinates
    const TextFormat& formatAt(int character) const;
    std::string linkAt(Point own) const; // the address of the link at this point; "": none

    // --- Scrolling. `scrollLine`: the first visible line, from 1; `scroll`: from 0 (top) to 1 (bottom) -----------
    int scrollLine() const;
    int lastScrollLine() const;
    void setScrollLine(int line);
    double scroll() const;
    void setScroll(double share);

    // --- Typing --------------------------------------------------------------------------------------------------
    bool editable() const;
    void setEditable(bool on);
    bool selectable() const;
    void setSelectable(bool on);
    bool password() const;
    void setPassword(bool on);
    int maxChars() const; // in UTF-16 units; 0: any number
    void setMaxChars(int count);
    const std::string& allowed() const; // such as "a-zA-Z0-9"; "": all. Limits only what the player types
    void setAllowed(std::string_view ranges);
    TextSelection selection() const;
    void setSelection(TextSelection selection);
    void insert(std::string_view text); // replaces the selection, ignoring the limits for typed text

    /// Puts an icon inside a line. It scrolls with the text.
    void putObject(const Ref<DisplayObject>& object, int atChar);

    // --- DisplayObject -------------------------------------------------------------------------------------------
    Rect ownBounds() const override;
    Rect ownInk() const override;
    void paint(Painter& painter) override;
    std::span<const Ref<DisplayObject>> parts() const override;
    std::optional<Rect> clip() const override;
    Cursor cursorAt(Point own) const override;
    void defaultAction(Event& event) override;
    void advance() override;

    // --- TextInput -----------------------------------------------------------------------------------------------
    bool takesText() const override { return editable(); }
    void typeText(std::string_view text) override;
    void composeText(std::string_view text, int caret) override;
    Rect caretPlace() const override;

private:
    struct Body;
    std::unique_ptr<Body> body_;
};
