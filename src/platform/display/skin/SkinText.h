#pragma once
#include <string>
#include <string_view>
#include <vector>

/// One line of a skin with the lines inside it, as written. `$word` stands for what the line that uses the symbol gives.
struct SkinLine {
    struct Word {
        std::string text;
        bool quoted = false;
    };
    int number = 0; // from 1
    std::vector<Word> words;
    std::vector<SkinLine> inner; // two blanks deeper

    std::string_view word(size_t index) const {
        return index < words.size() ? std::string_view(words[index].text) : "";
    }
};

/// Blank lines and lines that begin with # are left out. Throws `FormatError` with the line's number.
std::vector<SkinLine> parseSkin(std::string_view text);

/// "ui.vip.l{1..10}", "ui.common.sure{normal,hover,down}", "item0..6": all names that it stands for, in order.
std::vector<std::string> expandNames(std::string_view pattern);
