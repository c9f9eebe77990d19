#pragma once
#include "tools/models/Land.h"
#include "tools/models/LightBaker.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Readers for the text files that describe maps and effects. `content/models/README.md` explains their keywords.

/// A line of text, split into plain words and "key=value" pairs.
struct PlanLine {
    std::vector<std::string> words;
    std::map<std::string, std::string> keys;
    std::string text, file;
    int number = 0;
    bool isInner = false;

    [[noreturn]] void fail(const std::string& what) const;
    // These throw when the line has more than `most` words, or keys that aren't `known`.
    void expectWords(size_t most) const;
    void expectKeys(const std::vector<std::string_view>& known) const;
    double numberOf(const std::string& word) const;
    double numberAt(size_t index) const;
    double key(const std::string& name, double otherwise) const;
};
std::vector<PlanLine> readPlanLines(const std::filesystem::path& file);

struct PlanPart {
    std::string name, role; // `role`: name of its surface, whose picture and colour each map chooses
    double units = 0;       // length that one copy of the picture covers; 0: each face shows one whole copy
    double inset = 0;       // share cut off each edge of the picture if `units` is 0
    double shines = 0;      // radius that it lights, in its surface's colour; 0: no lamp
    bool isPlain = false;   // has no light map
    std::vector<Block> blocks;
    LightLayout lightMap;

    bool castsShadow() const;
    bool isGround() const; // drawn as ground on the radar
    std::vector<const Block::Face*> faces() const;
};
struct Plan {
    std::vector<PlanPart> parts;
    std::vector<std::unique_ptr<const Land>> lands; // natural ground; `parts` contains its blocks, which point to it
    std::string text;                               // all lines that were read

    /// Leaves out the faces that lie within other things or under the land.
    void hideInnerFaces();
};
/// `head` is the word that begins a part: "part" in maps, "model" in effects.
Plan readPlan(const std::filesystem::path& file, const char* head);
