#pragma once
#include <string>
#include <string_view>
#include <vector>

/// One line of a skin, with the lines nested in it. A skin is a text that describes views, their parts, and pictures.
/// Parameters such as `$gap` aren't replaced by their values yet.
struct SkinLine {
    struct Word {
        std::string text;
        bool quoted = false;
    };
    int number = 0; // from 1
    std::vector<Word> words;
    std::vector<SkinLine> inner; // lines indented by two more spaces

    std::string_view word(size_t index) const {
        return index < words.size() ? std::string_view(words[index].text) : "";
    }
};

/// Parses a skin. Ignores blank lines and lines that begin with #. Throws `FormatError` with the line's number.
std::vector<SkinLine> parseSkin(std::string_view text);

/// Expands a pattern to all its names, in order: "ui.vip.l{1..10}", "ui.common.sure{normal,hover,down}", "item0..6".
std::vector<std::string> expandNames(std::string_view pattern);
