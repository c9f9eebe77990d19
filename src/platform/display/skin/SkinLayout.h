#pragma once
#include "platform/core/Geometry.h"
#include "platform/display/skin/SkinStyle.h"
#include "platform/display/tree/Clip.h"

#include <string>
#include <string_view>
#include <vector>

/// A symbol laid out: plain data, from which each instance is made.
struct SkinPart {
    enum class Kind { clip, box, path, picture, text };
    Kind kind = Kind::clip;
    std::string name;
    Rect place;   // in the clip that holds it
    int line = 0; // of the symbol's own lines; 0 for what a piece has made
    double alpha = 1;
    bool hidden = false, through = false; // `through`: takes no pointer

    int firstFrame = 1, lastFrame = INT32_MAX; // of the clip that holds it
    std::vector<Clip::Key> keys;

    // --- Clip ----------------------------------------------------------------------------------------------------
    int frames = 1, frame = 1;
    bool play = false;
    std::vector<SkinPart> inner;

    // --- Box, path -----------------------------------------------------------------------------------------------
    std::optional<SkinColour> fill, edge;
    double thick = 1, corner = 0;
    double turn = 0; // degrees; also of a clip that lies on its side

    // --- Text; also the steps of a path and the symbol of a picture ----------------------------------------------
    std::string text;
    TextFormat format;
    bool wrap = false, editable = false, password = false, selectable = false;
    bool grows = false; // with its text: a label in width, an area in height
    int maxChars = 0;
    std::string allowed;
    Point inset;
};

/// Where the layout finds what a skin names.
class SkinSource {
public:
    virtual ~SkinSource() = default;
    struct Symbol {
        const SkinLine* line = nullptr; // none when there is no skin of that name
        int place = 0;                  // among the names that the line lists, from 0
    };
    virtual Symbol symbol(std::string_view name) = 0;
    /// The size of a picture; empty when there is none of that name.
    virtual Rect picture(std::string_view name) = 0;
    virtual const SkinStyle& style() = 0;
    /// Something is wrong in the lines of `symbol`; the rest is laid out all the same.
    virtual void fault(std::string_view symbol, int line, std::string_view what) = 0;
    /// Also what only a picture of the skin shows: sample rows of a scrolled list.
    bool samples = false;
};

/// At its own size, with its origin at 0,0. A clip without parts when there is no such skin.
SkinPart layOutSkin(SkinSource& source, std::string_view symbol);

/// The size of a laid-out text; `wrap` is the width at which lines break, 0 for none.
Point textSize(const TextFormat& format, std::string_view text, double wrap = 0);
