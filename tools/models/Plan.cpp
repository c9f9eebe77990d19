#include "tools/models/Plan.h"

#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <numbers>
#include <sstream>

namespace fs = std::filesystem;

// --- Lines -------------------------------------------------------------------------------------------------------

void PlanLine::fail(const std::string& what) const {
    throw FormatError(file + ":" + std::to_string(number) + ": " + what);
}

double PlanLine::numberOf(const std::string& word) const {
    double value = 0;
    auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    if (error != std::errc() || end != word.data() + word.size()) fail("not a number: " + word);
    return value;
}

double PlanLine::numberAt(size_t index) const {
    if (index >= words.size()) fail("a number is missing");
    return numberOf(words[index]);
}

double PlanLine::key(const std::string& name, double otherwise) const {
    auto found = keys.find(name);
    return found == keys.end() ? otherwise : numberOf(found->second);
}

bool PlanLine::has(const std::string& word) const { return std::ranges::find(words, word) != words.end(); }

std::vector<PlanLine> readPlanLines(const fs::path& file) {
    std::ifstream stream(file);
    if (!stream) throw IoError("can't read " + file.string());
    std::vector<PlanLine> lines;
    int number = 0;
    for (std::string text; std::getline(stream, text);) {
        ++number;
        text = text.substr(0, text.find('#'));
        PlanLine line{{}, {}, text, file.filename(), number, text.starts_with(' ')};
        std::istringstream words(text);
        for (std::string word; words >> word;)
            if (size_t equals = word.find('='); equals == std::string::npos) line.words.push_back(word);
            else line.keys[word.substr(0, equals)] = word.substr(equals + 1);
        if (!line.words.empty()) lines.push_back(std::move(line));
    }
    return lines;
}

// --- Parts -------------------------------------------------------------------------------------------------------

bool PlanPart::castsShadow() const {
    return role != "fence" && role != "ladder" && role != "leaves" && name.find("dianzhui") == std::string::npos;
}

std::vector<const Block::Face*> PlanPart::faces() const {
    std::vector<const Block::Face*> all;
    for (const Block& block : blocks)
        for (const Block::Face& face : block.faces()) all.push_back(&face);
    return all;
}

/// "repeat=COUNT,X,Y,Z": the blocks from `first` on, each copy so far from the one before.
static void repeatBlocks(const PlanLine& line, std::vector<Block>& blocks, size_t first) {
    if (!line.keys.contains("repeat")) return;
    std::vector<std::string> by = split(line.keys.at("repeat"), ",");
    if (by.size() != 4) line.fail("repeat=COUNT,X,Y,Z");
    size_t end = blocks.size();
    for (int copy = 1; copy < toInt32(by[0]); ++copy)
        for (size_t i = first; i < end; ++i) {
            Block block = blocks[i];
            block.move(Vector3{line.numberOf(by[1]), line.numberOf(by[2]), line.numberOf(by[3])} * copy);
            blocks.push_back(std::move(block));
        }
}

/// "box x y z width depth height" and its like; x, y, z is the middle of the foot.
static void addBlocks(const PlanLine& line, std::vector<Block>& blocks) {
    const std::string& kind = line.words[0];
    auto at = [&](size_t index) { return line.numberAt(index); };
    Stand stand{{at(1), at(2), at(3)}, line.key("turn", 0) * std::numbers::pi / 180};
    bool lies = line.keys.contains("axis"); // axis=x or axis=-y
    if (lies) stand.foot = {};
    size_t first = blocks.size();
    if (kind == "box") {
        blocks.push_back(boxBlock(stand, at(4), at(5), at(6)));
    } else if (kind == "ramp") {
        blocks.push_back(rampBlock(stand, at(4), at(5), at(6)));
    } else if (kind == "roof") {
        blocks.push_back(roofBlock(stand, at(4), at(5), at(6)));
    } else if (kind == "round") {
        blocks.push_back(roundBlock(stand, at(4), at(5), toInt32(line.key("sides", 12)), line.key("top", at(4))));
    } else if (kind == "stairs") {  // so many steps that rise towards the back
        constexpr double cover = 1; // on both sides and at the back, or a ramp beneath would shine through
        int steps = toInt32(line.key("steps", 8));
        for (int step = 0; step < steps; ++step) {
            double depth = at(5) * (steps - step) / steps + cover, back = (at(5) * step / steps + cover) / 2;
            Vector3 foot{-back * std::sin(stand.turn), back * std::cos(stand.turn), at(6) * step / steps};
            blocks.push_back(boxBlock({stand.foot + foot, stand.turn}, at(4) + 2 * cover, depth, at(6) / steps));
        }
    } else {
        line.fail("no such shape: " + kind);
    }
    for (size_t i = first; lies && i < blocks.size(); ++i)
        blocks[i].lay(line.keys.at("axis") == "-y"), blocks[i].move({at(1), at(2), at(3)});
    repeatBlocks(line, blocks, first);
}

Plan readPlan(const fs::path& file, const char* head) {
    Plan plan;
    std::vector<PlanPart>& parts = plan.parts;
    for (const PlanLine& line : readPlanLines(file)) {
        if (line.words[0] == "with" && line.words.size() == 2) { // all that another file has
            Plan other = readPlan(file.parent_path() / (line.words[1] + ".txt"), head);
            std::ranges::move(other.parts, std::back_inserter(parts));
            plan.text += other.text;
            continue;
        }
        plan.text += line.text + "\n";
        if (line.isInner) {
            if (parts.empty()) line.fail("a shape of no part");
            addBlocks(line, parts.back().blocks);
            continue;
        }
        if (line.words[0] != head || line.words.size() < 2) line.fail(std::string("expected: ") + head + " NAME");
        PlanPart part{line.words[1],
                      line.keys.contains("of") ? line.keys.at("of") : line.words[1],
                      line.key("units", 0),
                      line.key("inset", 0),
                      line.has("plain"),
                      {},
                      {}};
        parts.push_back(std::move(part));
    }
    return plan;
}
