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
        Words head; // first line of the block: kind, name and options
        std::vector<Words> lines;
        std::vector<std::string> places; // where each line stands, as "weapons.txt:12"
    };
    explicit Sources(const std::filesystem::path& folder);

    const Block* find(const std::string& kind, const std::string& name) const;
    const Block& at(const std::string& kind, const std::string& name) const; // throws if there is none
    const Rig& rig(const std::string& name) const;                           // throws if there is none
    /// The names of all blocks (see `Block`) of a kind.
    std::vector<std::string> names(const std::string& kind) const;
    /// The last line that begins with `word` in a shape or in shapes that it includes ("like NAME"), or nothing.
    Words said(const std::string& shape, const std::string& word) const;

    const std::string& text() const { return text_; } // all of it, without comments

    static double number(const std::string& word);   // throws if the word isn't a number
    static uint32_t colour(const std::string& word); // reads "4f6678"; throws if the word isn't a colour
    /// The value of the word that begins with "key="; `otherwise` if there is none.
    static std::string value(const Words& words, const std::string& key, const std::string& otherwise = {});
    static double value(const Words& words, const std::string& key, double otherwise);
    /// Throws if a word is "key=..." and `known` doesn't name that key. `known`: the keys, with spaces between them.
    static void checkKeys(const Words& words, const std::string& known);

private:
    void read(const std::filesystem::path& file);
    Rig readRig(const Block& block) const;

    std::string text_;
    std::map<std::pair<std::string, std::string>, Block> blocks_;
    std::map<std::string, Rig> rigs_;
};

std::vector<std::string> wordsOf(const std::string& text, char between = ' ');

/// Adds the solids of a shape to a sculpture. Each solid has a line with its kind, colour, joint and numbers:
///
///     tube cloth  Spine1 0 0 97 15 10 | Spine1+Spine3 0 0 114 16 11    each ring: joints, centre, two radii
///     rod metal  0 -20 6  0 -48 6  1.1 0.9                             both ends, then the radius at each end
///     box metal  Spine3 0 -12 130  8 3 10                              centre, size
///     plate grip  0 3  4 7  26 7  27 -4  22 -4  4 3                    x, thickness, then y and z of each corner
///     plate steel  0 0.5  0 4  0 20  | -1 25  -3 20  -3 4              a blade, sharp between the corners after "|"
///
/// A solid without a joint follows the joint that was named last. A line "like NAME" includes another shape.
///
/// Words that can stand before the kind:
///     both                adds the solid and its mirror image, with the same part of the texture
///     each                adds the solid and its mirror image, each with its own part of the texture
///     fine                a small detail of a weapon, which only the player who holds it sees
///
/// Words that can stand after the colour:
///     sides=8             number of sides of a tube or rod
///     edge=0.5            shape of a tube or rod: 1 is round, near 0 is square
///     ground=1.2          width of a blade's sharp edge
///     cut=0.3             width of the bevels of a box or plate
///     light=0             makes a box or plate as dark as a hole
///     repeat=5,0,-2,0     adds five solids, each moved by (0, -2, 0) from the one before
///     face=NAME           paints a face (people and monsters only)
///     detail=2            makes the texture twice as sharp (people and monsters only)
///
/// `mirrored` turns a shape for the right arm into one for the left arm. Without `fine`, small details are left out.
void sculpt(const Sources& sources, const std::string& shape, const Rig& rig, Sculpture& sculpture,
            bool mirrored = false, bool fine = true);
