#pragma once
#include "platform/display/skin/SkinText.h"
#include "platform/display/tree/TextFormat.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

struct SkinColour {
    uint32_t rgb = 0;
    double alpha = 1;
};

/// The colours, text sizes and defaults that skins refer to by name.
class SkinStyle {
public:
    SkinStyle() = default;
    /// Throws `FormatError`, with the line's number, if a line is invalid.
    explicit SkinStyle(const std::vector<SkinLine>& lines);

    /// Looks up a colour by its name, optionally with a factor for its alpha: "panel/0.5".
    std::optional<SkinColour> colour(std::string_view word) const;
    /// Applies a word to the format: a size, a colour, an alignment, "bold" ... Returns false for any other word.
    bool apply(std::string_view word, TextFormat& format) const;
    const TextFormat& plainText() const { return plain_; }
    /// The default settings (`key=value`) for one kind of line in skins, such as "input".
    std::map<std::string, std::string> kind(std::string_view name) const;

private:
    struct Size {
        double size = 0;
        double leading = 0;
        bool bold = false;
    };
    TextFormat plain_;
    std::map<std::string, SkinColour, std::less<>> colours_;
    std::map<std::string, Size, std::less<>> sizes_;
    std::map<std::string, std::map<std::string, std::string>, std::less<>> kinds_;
};
