#pragma once
#include "platform/display/paint/Raster.h"
#include "platform/display/text/TextLayout.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"

struct TextField::Body {
    explicit Body(TextField& field) : field(field), frame([] {}) {}

    TextField& field;
    TextLayout layout;
    TextFormat format;
    std::string markup;
    bool plain = true; // whether every letter has the field's format

    // --- Box -----------------------------------------------------------------------------------------------------
    double width = 100, height = 100;
    AutoSize autoSize = AutoSize::none;
    bool multiline = false, wordWrap = false;
    std::optional<uint32_t> border, ground;
    double corner = 0;
    Point inset;
    Graphics frame; // border and background
    bool frameChanged = false;

    // --- Scrolling -----------------------------------------------------------------------------------------------
    int firstLine = 0;
    double shift = 0; // pixels by which an input field's text is moved left, so that the caret stays in the box

    // --- Links ---------------------------------------------------------------------------------------------------
    std::optional<uint32_t> link, hover;
    const TextRun* hovered = nullptr; // the link under the pointer; null after changes of the text

    // --- Typing --------------------------------------------------------------------------------------------------
    bool editable = false, selectable = false, password = false;
    int maxChars = 0;
    std::string allowed;
    TextSelection selection;
    std::string composition;
    bool selecting = false, focused = false, caretShown = false;
    int64_t caretMoved = 0; // time in ms from which the caret blinks

    std::vector<Ref<DisplayObject>> objects;
    std::vector<int> objectPlaces;
    Raster raster;

    Rect inside() const { return {inset.x, inset.y, width - 2 * inset.x, height - 2 * inset.y}; }
    /// The top left of the text's first line, in the field's coordinates.
    Point origin() const { return {inset.x - shift, inset.y - layout.lineTop(firstLine)}; }
    Point inLayout(Point own) const { return own - origin(); }
    double lineBox() const { return std::max(0.0, width - 2 * inset.x); }
    double overhang() const { return std::ceil(format.size * 0.4); }
    int lastVisibleLine() const;
    int lastFirstLine() const;
    Rect textArea() const;
    Rect caret() const;

    /// To be called after each change of the text or its layout.
    void reshape();
    void fit();
    void placeObjects();
    void showCaret();
    void look();
    void scrollTo(int line);

    // --- Editing -------------------------------------------------------------------------------------------------
    int held(int position) const;
    std::string admissible(std::string_view typed) const;
    void enter(std::string_view text); // replaces the selection
    void edited();
    void select(int to, bool extend);
    bool key(int code, bool ctrl, bool shift);
    void follow(const TextRun& run);
};
