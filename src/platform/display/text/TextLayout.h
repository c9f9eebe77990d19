#pragma once
#include "platform/core/Geometry.h"
#include "platform/display/tree/TextFormat.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

typedef struct _cairo cairo_t;

/// Successive characters with the same format. Lengths and positions count UTF-16 units.
struct TextRun {
    int length = 0;
    TextFormat format;
    std::string link; // the address of its link; "": none
};

/// Text without line feeds. Even an empty paragraph has a run: it holds the format for text inserted there.
struct TextParagraph {
    std::string text;
    std::vector<TextRun> runs;
};

/// Space reserved inside a line, for example for an icon.
struct TextGap {
    int at = 0; // position of the character that follows
    double width = 0, height = 0;
    bool operator==(const TextGap&) const = default;
};

/// Lays out paragraphs in lines. A line's height is size + leading, whatever the font. Only changed paragraphs are laid
/// out again. Coordinates are relative to the top left of the first line.
class TextLayout {
public:
    TextLayout();
    ~TextLayout();
    TextLayout(const TextLayout&) = delete;
    TextLayout& operator=(const TextLayout&) = delete;

    // --- Text; positions count one line feed between paragraphs --------------------------------------------------
    std::string text() const;
    int length() const;
    std::string part(int from, int to) const;
    void clear(); // removes all paragraphs
    void append(TextParagraph paragraph);
    void replace(int from, int to, std::vector<TextParagraph> by);
    const TextRun& runAt(int position) const; // the run of this character; at the end, the last run
    /// Changes the format of a range, and the alignment and leading of all paragraphs that it touches.
    void restyle(int from, int to, const TextFormat& format);
    void recolour(uint32_t rgb);
    /// Returns `position`, or the start of the character if `position` lies between its two UTF-16 units.
    int whole(int position) const;

    // --- Layout options ------------------------------------------------------------------------------------------
    void setWrap(double width); // the width at which lines break; 0: never
    void setPassword(bool dots);
    void setGaps(std::vector<TextGap> gaps);
    /// Shows an input method's unfinished text before the character `at`; "": none.
    void setComposition(std::string_view text, int at);

    // --- Measures ------------------------------------------------------------------------------------------------
    double width() const; // width of the longest line
    double height() const;
    int lines() const;
    double lineWidth(int line) const;
    double lineTop(int line) const; // for `line` = `lines()`: the bottom of the last line
    int lineOf(int position) const;
    int lineStart(int line) const;
    int lineEnd(int line) const; // without the line feed

    // --- Positions on the screen; `box`: the width in which lines are aligned ------------------------------------
    Rect caret(int position, double box) const;
    Rect gap(size_t index, double box) const;
    int positionAt(Point p, double box) const;
    std::vector<Rect> marked(int from, int to, double box) const;
    /// The run of the link at a point; null if there is none.
    const TextRun* linkAt(Point p, double box) const;

    struct Colours {
        const TextRun* hovered = nullptr;
        const uint32_t *link = nullptr, *hover = nullptr;
    };
    void draw(cairo_t* cairo, int firstLine, int lastLine, double box, const Colours& colours) const;

private:
    struct Paragraph;
    struct Line;
    Paragraph& at(int position, int& inside) const;
    void shape(Paragraph& paragraph) const;
    void update() const;
    const Line& line(int index, const Paragraph** owner = nullptr) const;

    std::vector<std::unique_ptr<Paragraph>> paragraphs_;
    std::vector<TextGap> gaps_;
    std::string composition_;
    int composedAt_ = 0;
    double wrap_ = 0;
    bool password_ = false;
    mutable size_t firstMoved_ = 0; // index of the first paragraph whose top and start must be computed again
};
