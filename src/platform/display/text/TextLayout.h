#pragma once
#include "platform/core/Geometry.h"
#include "platform/display/tree/TextFormat.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

typedef struct _cairo cairo_t;

/// Characters that look alike. Lengths and positions count 16-bit units.
struct TextRun {
    int length = 0;
    TextFormat format;
    std::string link; // an address; "" for none
};

/// Text without line feeds. There is always one run, for the format of what is written into an empty paragraph.
struct TextParagraph {
    std::string text;
    std::vector<TextRun> runs;
};

/// Something in the text that has no characters of its own.
struct TextGap {
    int at = 0; // before this character
    double width = 0, height = 0;
    bool operator==(const TextGap&) const = default;
};

/// Paragraphs with their lines. A line is size + leading high, whatever the font says; only what has changed is laid
/// out again. Coordinates begin at the top left of the first line.
class TextLayout {
public:
    TextLayout();
    ~TextLayout();
    TextLayout(const TextLayout&) = delete;
    TextLayout& operator=(const TextLayout&) = delete;

    // --- Text; paragraphs are parted by one character ------------------------------------------------------------
    std::string text() const;
    int length() const;
    std::string part(int from, int to) const;
    void clear();                         // no paragraph at all
    void append(TextParagraph paragraph); // one more
    void replace(int from, int to, std::vector<TextParagraph> by);
    const TextRun& runAt(int position) const; // of the character there, or the last one
    /// Changes the look of what stands there; alignment and leading of the whole paragraphs.
    void restyle(int from, int to, const TextFormat& format);
    void recolour(uint32_t rgb);
    /// The same position, or the one before when it would part a character.
    int whole(int position) const;

    // --- What shapes the lines -----------------------------------------------------------------------------------
    void setWrap(double width); // 0: lines break at paragraphs alone
    void setPassword(bool dots);
    void setGaps(std::vector<TextGap> gaps);
    /// Not yet part of the text, shown before the character `at`; "" for none.
    void setComposition(std::string_view text, int at);

    // --- Measures ------------------------------------------------------------------------------------------------
    double width() const; // of the longest line
    double height() const;
    int lines() const;
    double lineWidth(int line) const;
    double lineTop(int line) const; // of the one after the last too
    int lineOf(int position) const;
    int lineStart(int line) const;
    int lineEnd(int line) const; // before the line feed

    // --- Places, for lines in a box of this width ----------------------------------------------------------------
    Rect caret(int position, double box) const;
    Rect gap(size_t index, double box) const;
    int positionAt(Point p, double box) const;
    std::vector<Rect> marked(int from, int to, double box) const;
    /// The link that covers the place; none when there is none.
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
    mutable size_t firstMoved_ = 0; // paragraphs from here on have no right tops and starts yet
};
