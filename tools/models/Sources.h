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
    /// The last line that begins with `word` in a shape or in those that it includes with `like`; empty if there is
    /// none.
    Words said(const std::string& shape, const std::string& word) const;

    const std::string& text() const { return text_; } // all of it, without comments

    static double number(const std::string& word);   // throws for anything else
    static uint32_t colour(const std::string& word); // "4f6678"
    /// The value of a "key=value" word.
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

/// Adds the solids of a shape to a sculpture. A line has the kind of solid, its colour, a joint, and numbers:
///
///     tube CLOTH sides=8 edge=0.5  Spine1 0 0 97 15 10 | Spine1+Spine3 0 0 114 16 11 | ...  joints, centre, radii
///     box METAL  Spine3 0 -12 130  8 3 10                                                    centre and size
///     rod METAL  0 -20 6  0 -48 6  1.1 0.9                                                   two ends, radii
///     plate GRIP  0 3  4 7  26 7  27 -4  22 -4  4 3                 x and thickness, then y and z of the outline
///     plate STEEL ground=1.2  0 0.5  0 4  0 20  | -1 25  -3 20  -3 4          sharp edge between points after "|"
///
/// All solids follow the joint that was named last. `ground` is the width of a sharp edge, `cut` that of a bevel;
/// `light=0` makes a hole, and `repeat=5,0,-2,0` makes five solids, each moved by (0, -2, 0) from the one before. A
/// line that begins with `both` also makes the solid's mirror image, with `each` a mirror image that has its own part
/// of the texture; solids with `fine` are only seen by the player who holds them. `like` includes another shape. On
/// people and monsters, `face=NAME` draws a face, and `detail=2` makes the texture twice as sharp. `mirrored` turns a
/// shape for the right arm into one for the left arm.
void sculpt(const Sources& sources, const std::string& shape, const Rig& rig, Sculpture& sculpture,
            bool mirrored = false, bool fine = true);
