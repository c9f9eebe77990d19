#pragma once
#include <string>
#include <string_view>
#include <vector>

class Xml;

namespace qm {

/// Forbidden words: one list for names and typed texts, another for sent chat.
struct ShieldConfig {
    struct Statics {
        std::vector<std::string> shield, shield2;
    };
    static Statics& s();
    static void fill(const Xml& file);  // `shield`
    static void fill2(const Xml& file); // `shield2`

    /// Masks every listed word by "***" and takes out what looks like markup.
    static std::string replace(std::string_view text);
    static std::string replace2(std::string_view text);
    /// Whether a text is free of the words of `shield`.
    static bool isValidity(std::string_view text);
};

/// Proposes character names: a family name and a given name, drawn at random.
struct RandomNameConfig {
    struct Statics {
        std::vector<std::string> families;
        std::vector<std::string> maleName1, maleName2, femaleName1, femaleName2;
    };
    static Statics& s();
    static void fill(const Xml& file);

    static std::string getName();
    static std::string getMaleName(), getMaleName1(), getMaleName2();
    static std::string getFemaleName(), getFemaleName1(), getFemaleName2();
};

} // namespace qm
