#pragma once
#include "platform/core/Geometry.h"
#include "platform/display/skin/SkinStyle.h"
#include "platform/display/tree/Clip.h"

#include <string>
#include <string_view>
#include <vector>

/// The layout of a symbol, or of an object in it: plain data from which instances are created.
struct SkinPart {
    enum class Kind { clip, box, path, picture, text };
    Kind kind = Kind::clip;
    std::string name;
    Rect place;   // in its parent clip
    int line = 0; // its line number in the skin; 0: it comes from another skin
    double alpha = 1;
    bool hidden = false, through = false; // `through`: ignores the pointer

    int firstFrame = 1, lastFrame = INT32_MAX; // the frames of its parent clip on which it appears
    std::vector<Clip::Key> keys;

    // --- Clip ----------------------------------------------------------------------------------------------------
    int frames = 1, frame = 1;
    bool play = false;
    std::vector<SkinPart> inner;

    // --- Box, path -----------------------------------------------------------------------------------------------
    std::optional<SkinColour> fill, edge;
    double thick = 1, corner = 0;
    double turn = 0; // rotation of a path or clip, in degrees

    // --- Text ----------------------------------------------------------------------------------------------------
    std::string text; // for a path: its drawing commands; for a picture: its name
    TextFormat format;
    bool wrap = false, editable = false, password = false, selectable = false;
    bool grows = false; // whether it grows with its text: a label in width, a wrapped text in height
    int maxChars = 0;
    std::string allowed;
    Point inset;
};

/// Where the layout looks up the symbols, pictures and styles that a skin refers to.
class SkinSource {
public:
    virtual ~SkinSource() = default;
    struct Symbol {
        const SkinLine* line = nullptr; // null if there is no skin with that name
        int place = 0;                  // a line may define several similar symbols: the index of this one
    };
    virtual Symbol symbol(std::string_view name) = 0;
    /// The size of a picture; empty if there is none with that name.
    virtual Rect picture(std::string_view name) = 0;
    virtual const SkinStyle& style() = 0;
    /// Reports an error in a line of `symbol`. The rest of the symbol is laid out nevertheless.
    virtual void fault(std::string_view symbol, int line, std::string_view what) = 0;
    /// Whether to add sample content, such as rows of lists, for screenshots of a skin.
    bool samples = false;
};

/// Lays out a symbol at its own size, with its origin at 0,0. Returns an empty clip if there is no such skin.
SkinPart layOutSkin(SkinSource& source, std::string_view symbol);

/// The size of a text. `wrap`: the width at which lines break; 0: never.
Point textSize(const TextFormat& format, std::string_view text, double wrap = 0);
