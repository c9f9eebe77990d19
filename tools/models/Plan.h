#pragma once
#include "tools/models/Land.h"
#include "tools/models/LightBaker.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The texts of maps and of what effects show; `content/models/README.md` tells their words.

/// A line's words: plain ones, and those with "key=value".
struct PlanLine {
    std::vector<std::string> words;
    std::map<std::string, std::string> keys;
    std::string text, file;
    int number = 0;
    bool isInner = false;

    [[noreturn]] void fail(const std::string& what) const;
    // What nobody would read is refused.
    void expectWords(size_t most) const;
    void expectKeys(const std::vector<std::string_view>& known) const;
    double numberOf(const std::string& word) const;
    double numberAt(size_t index) const;
    double key(const std::string& name, double otherwise) const;
};
std::vector<PlanLine> readPlanLines(const std::filesystem::path& file);

struct PlanPart {
    std::string name, role;
    double units = 0;     // that one picture covers; 0: it fits on each side
    double inset = 0;     // of a picture that fits: the share left out along its edges
    double shines = 0;    // so far, in the colour of its surface
    bool isPlain = false; // without a light map
    std::vector<Block> blocks;
    LightLayout lightMap;

    bool castsShadow() const;
    bool isGround() const; // drawn as ground on the radar
    std::vector<const Block::Face*> faces() const;
};
struct Plan {
    std::vector<PlanPart> parts;
    std::vector<std::unique_ptr<const Land>> lands; // of which their blocks are pieces
    std::string text;                               // all lines that tell of them

    /// Leaves out the faces that lie within other things or under the land.
    void hideInnerFaces();
};
/// Parts begin with the word `head`.
Plan readPlan(const std::filesystem::path& file, const char* head);
