#pragma once
#include "tools/models/Rig.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

class Sculpture;

/// The texts in `content/models`: blocks that begin with a kind and a name; what belongs to them is indented.
class Sources {
public:
    using Words = std::vector<std::string>;
    struct Block {
        Words head; // kind, name and what follows
        std::vector<Words> lines;
    };
    explicit Sources(const std::filesystem::path& folder);

    const Block* find(const std::string& kind, const std::string& name) const;
    const Block& at(const std::string& kind, const std::string& name) const; // throws
    const Rig& rig(const std::string& name) const;                           // throws
    /// The blocks of a kind by their names.
    std::vector<std::string> names(const std::string& kind) const;
    /// The last line of a shape, or of what it is like, that begins with a word; none: empty.
    Words said(const std::string& shape, const std::string& word) const;

    const std::string& text() const { return text_; } // all of it, without comments

    static double number(const std::string& word);   // throws for what is none
    static uint32_t colour(const std::string& word); // "4f6678"
    /// What stands behind "key=" in one of the words.
    static std::string value(const Words& words, const std::string& key, const std::string& otherwise = {});
    static double value(const Words& words, const std::string& key, double otherwise);

private:
    void read(const std::filesystem::path& file);
    Rig readRig(const Block& block) const;

    std::string text_;
    std::map<std::pair<std::string, std::string>, Block> blocks_;
    std::map<std::string, Rig> rigs_;
};

std::vector<std::string> wordsOf(const std::string& text, char between = ' ');

/// Adds the solids of a shape to a sculpture. A line says what, in which colour, and where:
///
///     tube CLOTH sides=8 edge=0.5  Spine1 0 0 97 15 10 | Spine1+Spine3 0 0 114 16 11 | ...   rings: joints, centre, halves
///     box METAL  Spine3 0 -12 130  8 3 10                                                    centre and sizes
///     rod METAL  0 -20 6  0 -48 6  1.1 0.9                                                   two ends, radii
///     plate GRIP  0 3  4 7  26 7  27 -4  22 -4  4 3                 its middle and width, and an outline of y and z
///     plate STEEL ground=1.2  0 0.5  0 4  0 20  | -1 25  -3 20  -3 4        behind the bar its edge is sharp, so far in
///
/// A joint stays until another is named. Edges of boxes and plates are cut by `cut`, `light=0` is a hole, and
/// `repeat=5,0,-2,0` makes five, each so far from the one before. `both` before a line makes its mirror image as well, `each` one
/// whose pattern is another, `fine`
/// what only its holder sees, `like` takes over a shape.
/// On people and monsters `face=NAME` draws a face, and `detail=2` shows all twice as sharp.
/// All of it can be mirrored: what is made for the right arm then serves the left one.
void sculpt(const Sources& sources, const std::string& shape, const Rig& rig, Sculpture& sculpture,
            bool mirrored = false, bool fine = true);
