/*
 * Turns text plans into parts made of blocks, and hides the faces that nobody can see. A file is
 * first split into lines of words and KEY=VALUE pairs, and then one pass over these opens parts,
 * adds shapes to the latest part and reads included files recursively into the same plan. A shape
 * is built at the origin and then copied to the positions that its line yields within those of the
 * including files. Order matters: a height with "~" only finds land that was read before it. Faces
 * are hidden in a separate step, which needs the complete plan.
 */
#include "tools/models/Plan.h"

#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "tools/models/BlockTree.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <numbers>
#include <set>
#include <sstream>
#include <utility>

namespace fs = std::filesystem;

// --- Lines -------------------------------------------------------------------------------------------------------

void PlanLine::fail(const std::string& what) const {
    // Throws, so callers rely on it not coming back: the code after a failed check may use the
    // value that was checked.
    throw FormatError(file + ":" + std::to_string(number) + ": " + what);
}

// `most` counts the first word too. The message names the first word beyond the limit.
void PlanLine::expectWords(size_t most) const {
    if (words.size() > most) fail("nobody knows the word " + words[most]);
}
// Without this check a misspelt key would be ignored silently, because `key` falls back to its
// default.
void PlanLine::expectKeys(const std::vector<std::string_view>& known) const {
    for (const auto& [key, value] : keys)
        if (std::ranges::find(known, key) == known.end()) fail("nobody knows the word " + key + "=" + value);
}

double PlanLine::numberOf(const std::string& word) const {
    double value = 0;
    auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word has to be a number: "12cm" fails because reading stops before its end, and an
    // empty word fails as well.
    if (error != std::errc() || end != word.data() + word.size()) fail("not a number: " + word);
    return value;
}

double PlanLine::numberAt(size_t index) const {
    if (index >= words.size()) fail("a number is missing");
    return numberOf(words[index]);
}

// The default only stands in for an absent key. A key with a malformed value still fails.
double PlanLine::key(const std::string& name, double otherwise) const {
    auto found = keys.find(name);
    return found == keys.end() ? otherwise : numberOf(found->second);
}

std::vector<PlanLine> readPlanLines(const fs::path& file) {
    std::ifstream stream(file);
    if (!stream) throw IoError("can't read " + file.string());
    std::vector<PlanLine> lines;
    int number = 0;
    for (std::string text; std::getline(stream, text);) {
        // Blank lines and comments count too, so that messages give the line number an editor
        // shows.
        ++number;
        text = text.substr(0, text.find('#'));
        // A leading space alone makes a line an inner one, which belongs to the part above it. The
        // text is stored without its comment.
        PlanLine line{{}, {}, text, file.filename(), number, text.starts_with(' ')};
        std::istringstream words(text);
        for (std::string word; words >> word;)
            if (size_t equals = word.find('='); equals == std::string::npos) line.words.push_back(word);
            else line.keys[word.substr(0, equals)] = word.substr(equals + 1);
        // Lines with nothing but spaces or a comment are dropped here, so the reader finds a word
        // or a key in whatever it gets.
        if (!line.words.empty() || !line.keys.empty()) lines.push_back(std::move(line));
    }
    return lines;
}

// --- Parts -------------------------------------------------------------------------------------------------------

bool PlanPart::castsShadow() const {
    // This decides more than shadows: `hideInnerFaces` lets only parts that pass this test hide
    // the faces of others.
    return shines == 0 && role != "leaves" && !name.ends_with("_t") && name.find("dianzhui") == std::string::npos;
}

bool PlanPart::isGround() const {
    return name.find("ground") != std::string::npos || name.find("floor") != std::string::npos;
}

// The pointers lead into the blocks of this part, so they must not be used after blocks were added
// or removed.
std::vector<const Block::Face*> PlanPart::faces() const {
    std::vector<const Block::Face*> all;
    for (const Block& block : blocks)
        for (const Block::Face& face : block.faces())
            if (face.isSeen) all.push_back(&face);
    return all;
}

namespace {

/// Reads files into a plan.
class PlanReader {
public:
    // Keeps a reference and a pointer, so the plan and the text of `head` must outlive the reader.
    PlanReader(Plan& plan, const char* head) : plan_(plan), head_(head) {}

    using Placings = std::vector<Placing>;
    using Roles = std::map<std::string, std::string>; // maps surfaces of an included file to their replacements
    using Surfaces = std::set<std::string>;
    /// Adds the contents of a file at each position of `outer`. Returns the names of the file's surfaces: a `with` line
    /// that includes the file can replace these.
    Surfaces read(const fs::path& file, const Placings& outer, const Roles& roles = {});

private:
    static Roles rolesOf(const PlanLine& line, const Roles& outer);
    PlanPart& partOf(const PlanLine& line);
    Placings placingsOf(const PlanLine& line, size_t first, const Placings& outer) const;
    double landAt(const PlanLine& line, const Vector3& place) const;
    static std::vector<Block> shape(const PlanLine& line);
    static std::vector<Block> wall(const PlanLine& line);

    // Shared by all nested reads: parts of the same name from different files grow together, and
    // land from one file carries shapes of a later one.
    Plan& plan_;
    // The word that has to begin a line that opens a part.
    const char* head_;
};

/// Keys for the position and the number of copies.
constexpr std::string_view PLACING[] = {"turn", "size", "repeat", "ring", "mirror"};
// Tells the two kinds of keys on a `with` line apart: those that place copies, and the others,
// which name surfaces to replace.
bool isPlacing(const std::string& key) { return std::ranges::find(PLACING, key) != std::end(PLACING); }

PlanReader::Surfaces PlanReader::read(const fs::path& file, const Placings& outer, const Roles& roles) {
    Surfaces surfaces;
    std::vector<PlanLine> lines = readPlanLines(file);
    // Points into `lines`, which keeps its size during the loop. An included file starts without a
    // part, and after a `with` line the part from before it goes on.
    const PlanLine* part = nullptr;
    // A row of heights starts with something other than a letter, such as "-20 0 35", whereas a
    // shape starts with its name. The cast is needed because isalpha is undefined for negative
    // characters.
    auto isRow = [](const PlanLine& line) {
        return line.isInner && !line.words.empty() && !std::isalpha(static_cast<uint8_t>(line.words[0][0]));
    };
    for (size_t i = 0; i < lines.size(); ++i) {
        PlanLine& line = lines[i];
        // Collects the text in reading order, so the text of an included file follows its `with`
        // line.
        plan_.text += line.text + "\n";
        if (line.words.empty()) line.fail("a word is missing");
        if (line.words[0] == "with" && line.words.size() > 1) {
            line.expectWords(5);
            // The path is relative to the including file. Positions multiply: if this file is
            // placed twice and the line asks for three copies, the contents appear six times.
            Surfaces inner =
                read(file.parent_path() / (line.words[1] + ".txt"), placingsOf(line, 2, outer), rolesOf(line, roles));
            for (const auto& [key, value] : line.keys) {
                if (isPlacing(key)) continue;
                // The surface must exist in the included file, which catches misspelt names. Its
                // replacement goes into `surfaces` rather than `inner`, so that another key of
                // this line can't match it, but a file further out can replace it in turn.
                if (inner.erase(key) == 0) line.fail("nothing in " + line.words[1] + ".txt is made of " + key);
                surfaces.insert(value);
            }
            surfaces.merge(inner);
            continue;
        }
        if (!line.isInner) {
            line.expectWords(line.words.back() == "plain" ? 3 : 2);
            line.expectKeys({"of", "units", "inset", "shines", "mirror"});
            if (auto of = line.keys.find("of"); of != line.keys.end()) {
                // Records the name before it is replaced, since that is the name by which a `with`
                // line refers to it.
                surfaces.insert(of->second);
                // If `paint` becomes `yellow`, the part "door_l" turns into "dooryellow_l", and
                // "door" into "dooryellow". The line itself is changed, so the shapes below it
                // find the part by its new name.
                if (const auto other = roles.find(of->second); other != roles.end()) {
                    of->second = other->second;
                    // The new surface needs a part of its own, so the surface's name is added to the part's name. It is
                    // inserted before the first "_", because battles recognise parts by the beginning and end of names.
                    if (line.words.size() > 1)
                        line.words[1].insert(std::min(line.words[1].find('_'), line.words[1].size()), of->second);
                }
            }
            // Opens the part at once, so mistakes in its line are reported even if no shapes
            // follow.
            partOf(line), part = &line;
            continue;
        }
        if (!part) line.fail("a shape of no part");
        // `emplace` leaves an existing key alone, so a shape's own `mirror` takes precedence over
        // that of its part.
        if (part->keys.contains("mirror")) line.keys.emplace("mirror", part->keys.at("mirror"));
        const Placings placings = placingsOf(line, 1, outer);
        // Looked up by name for each shape instead of being kept, because an included file may
        // have added parts in between.
        std::vector<Block>& blocks = partOf(*part).blocks;
        if (line.words[0] == "land") {
            line.expectWords(6);
            line.expectKeys({std::begin(PLACING), std::end(PLACING)});
            Land::Rows rows;
            // Moves `i` on past the rows, so that the outer loop doesn't take them for shapes.
            // That is also why their text is added here.
            for (; i + 1 < lines.size() && isRow(lines[i + 1]); ++i) {
                plan_.text += lines[i + 1].text + "\n";
                std::vector<double>& row = rows.emplace_back();
                for (const std::string& word : lines[i + 1].words) row.push_back(line.numberOf(word));
                if (row.size() < 2 || row.size() != rows[0].size())
                    lines[i + 1].fail("as many heights as in the others");
            }
            if (rows.size() < 2) line.fail("at least two rows of heights belong below");
            for (const Placing& placing : placings) {
                // There is one `Land` for each copy, as each has heights at its own place. The
                // blocks go to the part, while the land stays in the plan for "~" heights and for
                // hiding faces.
                plan_.lands.push_back(std::make_unique<Land>(rows, line.numberAt(4), line.numberAt(5), placing));
                std::ranges::move(plan_.lands.back()->blocks(), std::back_inserter(blocks));
            }
            continue;
        }
        // The shape is built once, at the origin, and then copied for each position.
        const std::vector<Block> shapes = shape(line);
        for (const Placing& placing : placings)
            for (const Block& block : shapes) blocks.push_back(block.placed(placing));
    }
    return surfaces;
}

/// Which surfaces replace others: with the line "with car 0 0 0 paint=yellow", whatever car.txt makes of `paint` is
/// made of `yellow`.
PlanReader::Roles PlanReader::rolesOf(const PlanLine& line, const Roles& outer) {
    // Replacements from further out stay in force for surfaces that this line doesn't mention.
    Roles roles = outer;
    for (const auto& [key, value] : line.keys)
        if (!isPlacing(key)) {
            // Follows a chain of replacements: if this line says paint=yellow and the including
            // file was itself included with yellow=red, `paint` maps straight to `red`.
            const auto known = outer.find(value);
            roles[key] = known == outer.end() ? value : known->second;
        }
    return roles;
}

/// Whether a battle would treat the part as transparent by mistake, because of a "_t" inside its name.
bool isSeenThroughByMistake(const std::string& name) {
    // "red_top" is caught, whereas "red_t" ends in "_t" and passes. Names are checked after a
    // replaced surface was added to them.
    const auto has = [&](const char* word) { return name.find(word) != std::string::npos; };
    return has("_t") && !name.ends_with("_t") && !has("wuxing") && !has("ground") && !has("dianzhui");
}

// Finds the part of that name or adds it. For an existing part, `units`, `inset`, `shines` and
// "plain" keep the values from the line that came first.
PlanPart& PlanReader::partOf(const PlanLine& line) {
    if (line.words[0] != head_ || line.words.size() < 2) line.fail(std::string("expected: ") + head_ + " NAME");
    // Only `name` is a reference here, `role` is a copy. A part without `of` is made of the
    // surface that bears its own name.
    const std::string &name = line.words[1], role = line.keys.contains("of") ? line.keys.at("of") : name;
    if (isSeenThroughByMistake(name)) line.fail("\"_t\" within a name: nobody could hide behind " + name);
    for (PlanPart& part : plan_.parts)
        if (part.name == name) {
            // A line may leave out `of` when it continues a part, but it can't change the surface.
            if (line.keys.contains("of") && part.role != role) line.fail("it is made of " + part.role);
            return part;
        }
    // The mere presence of `shines` has the same effect as "plain", whatever its value.
    return plan_.parts.emplace_back(name, role, line.key("units", 0), line.key("inset", 0), line.key("shines", 0),
                                    line.words.back() == "plain" || line.keys.contains("shines"));
}

/// The positions that a line describes. Its words from index `first` on are the coordinates x, y and z. Keys add
/// copies: "repeat=COUNT,X,Y,Z", "ring=COUNT,STEP,FIRST" in degrees round the middle, and "mirror=x", "y", "xy" or "z".
PlanReader::Placings PlanReader::placingsOf(const PlanLine& line, size_t first, const Placings& outer) const {
    // Starts with a single position, which the keys below multiply in a fixed order: first repeat,
    // then ring, then mirror. With repeat=3,100,0,0 and ring=4,90 and mirror=x there are 3 * 4 * 2
    // = 24 copies.
    Placings own{{{}, line.key("turn", 0) * std::numbers::pi / 180, line.key("size", 1)}};
    bool onLand = false;
    double z = 0;
    if (line.words.size() > first) { // a line without coordinates stays at the origin
        std::string height = first + 2 < line.words.size() ? line.words[first + 2] : "";
        onLand = height.starts_with('~');
        // "~20" means 20 above the land and "~" alone means right on it. `z` keeps that distance
        // until the final position is known.
        if (onLand) height = height.size() > 1 ? height.substr(1) : "0";
        z = line.numberOf(height);
        own[0].foot = {line.numberAt(first), line.numberAt(first + 1), z};
    }
    if (line.keys.contains("repeat")) {
        std::vector<std::string> by = split(line.keys.at("repeat"), ",");
        if (by.size() != 4) line.fail("repeat=COUNT,X,Y,Z");
        const Vector3 step{line.numberOf(by[1]), line.numberOf(by[2]), line.numberOf(by[3])};
        // COUNT includes the original: repeat=3,100,0,0 puts copies at 0, 100 and 200 along x.
        for (int copy = 1; copy < toInt32(by[0]); ++copy) own.push_back(own[0]), own.back().foot += step * copy;
    }
    if (line.keys.contains("ring")) {
        const std::vector<std::string> by = split(line.keys.at("ring"), ",");
        if (by.size() < 2) line.fail("ring=COUNT,STEP,FIRST");
        // Empties `own`, because the ring replaces the positions instead of adding to them. A
        // COUNT of 0 therefore leaves no copies at all.
        const Placings straight = std::exchange(own, {});
        for (int copy = 0; copy < toInt32(by[0]); ++copy) {
            // ring=4,90,45 gives 45, 135, 225 and 315 degrees. The copies turn along with their
            // positions.
            const double angle = line.numberOf(by[1]) * copy + (by.size() > 2 ? line.numberOf(by[2]) : 0);
            for (const Placing& placing : straight)
                own.push_back(Placing{{}, angle * std::numbers::pi / 180} * placing);
        }
    }
    if (line.keys.contains("mirror")) {
        const std::string& axes = line.keys.at("mirror");
        if (axes != "x" && axes != "y" && axes != "xy" && axes != "z") line.fail("mirror=x, y, xy or z");
        // "y" is the flip of "x" combined with a half turn, and "xy" is the half turn alone. "z"
        // has a flag of its own.
        const Placing image{
            {}, axes == "x" || axes == "z" ? 0 : std::numbers::pi, 1, axes == "x" || axes == "y", axes == "z"};
        // `count` is taken before the loop, since `own` grows inside it and the images must not be
        // mirrored again.
        for (size_t i = 0, count = own.size(); i < count; ++i) own.push_back(image * own[i]);
    }
    Placings all;
    for (const Placing& around : outer)
        for (const Placing& placing : own) {
            // The outer position is applied last, so the line's coordinates are relative to the
            // file that contains it.
            all.push_back(around * placing);
            // Looks for land at the final place, so copies on a slope get different heights. This
            // replaces the height from the outer position: with land at 35, "~20" ends up at 55.
            if (onLand) all.back().foot.z = landAt(line, all.back().foot) + z;
        }
    return all;
}

double PlanReader::landAt(const PlanLine& line, const Vector3& place) const {
    std::optional<double> highest;
    // An empty optional compares less than any number, so lands that don't reach this place drop
    // out.
    for (const auto& land : plan_.lands) highest = std::max(highest, land->heightAt(place));
    if (!highest) line.fail("no land lies there, or it comes further down");
    return *highest;
}

/// A wall along x with openings. Each opening is "door", "arch" or "window" with its distance from the wall's middle,
/// optionally followed by its width and the heights of its head and sill. The wall's right end may cut off an arch.
std::vector<Block> PlanReader::wall(const PlanLine& line) {
    // Sides are measured from the wall's middle, `head` and `sill` from its foot.
    struct Opening {
        double left, right, head, sill;
        bool isRound;
    };
    const double width = line.numberAt(4), depth = line.numberAt(5), height = line.numberAt(6);
    std::vector<Opening> openings;
    for (size_t i = 7; i < line.words.size();) {
        const std::string& kind = line.words[i++];
        std::vector<double> numbers;
        // Takes numbers up to the next word that starts with a letter, so the optional ones can be
        // left out from the end.
        while (i < line.words.size() && !std::isalpha(static_cast<uint8_t>(line.words[i][0])))
            numbers.push_back(line.numberAt(i++));
        if ((kind != "door" && kind != "arch" && kind != "window") || numbers.empty())
            line.fail("door AT, arch AT or window AT");
        auto number = [&](size_t index, double otherwise) {
            return index < numbers.size() ? numbers[index] : otherwise;
        };
        // "window 100" spans 25 to 175 along the wall, with its sill at 95 and its head at 210.
        // Doors and arches start at the floor.
        const double wide = number(1, 150), sill = number(3, kind == "window" ? 95 : 0);
        openings.push_back({numbers[0] - wide / 2, numbers[0] + wide / 2, number(2, 210), sill, kind == "arch"});
    }
    // The loop below goes from left to right and compares an opening only with the one before it.
    std::ranges::sort(openings, {}, &Opening::left);
    std::vector<Block> blocks;
    auto add = [&](double left, double right, double low, double high) {
        // Skips empty pieces, so callers needn't check for a sill at 0 or a head as high as the
        // wall.
        if (right > left && high > low)
            blocks.push_back(boxBlock(right - left, depth, high - low).placed({{(left + right) / 2, 0, low}}));
    };
    auto addRound = [&](const Opening& opening) { // fills the space above the arch with vertical slices
        constexpr int slices = 8;
        const double radius = (opening.right - opening.left) / 2, middle = opening.left + radius;
        auto edge = [&](int slice) {
            // Equal angles make the slices narrowest at the sides, where the arch is steepest. For
            // a width of 150 and a head of 210, the curve starts at 135, reaches 210 in the middle
            // and returns to 135.
            const double angle = std::numbers::pi * slice / slices;
            return std::pair{middle - radius * std::cos(angle), opening.head - radius * (1 - std::sin(angle))};
        };
        for (int slice = 0; slice < slices; ++slice) {
            const auto [left, low] = edge(slice);
            const auto [right, other] = edge(slice + 1);
            // A slice is left out whole if it passes the wall's end. The tolerance of 1 keeps one
            // that ends there despite rounding.
            if (right > width / 2 + 1) break;
            blocks.push_back(
                slantedBlock(right - left, depth, height, low, other).placed({{(left + right) / 2, 0, 0}}));
        }
    };
    // `end` is how far the wall is finished. A wall 400 wide and 300 high with "door 0" gets
    // full-height pieces from -200 to -75 and from 75 to 200, and one above the door from 210 to
    // 300.
    double end = -width / 2;
    for (const Opening& opening : openings) {
        // Openings may touch, but not overlap. Only an arch may pass the right end.
        if (opening.left < end || (opening.right > width / 2 && !opening.isRound))
            line.fail("an opening leaves the wall or meets another");
        add(end, opening.left, 0, height);
        add(opening.left, std::min(opening.right, width / 2), 0, opening.sill);
        // An arch at least as high as the wall takes the other branch, where `add` drops the empty
        // piece.
        if (opening.isRound && opening.head < height) addRound(opening);
        else add(opening.left, opening.right, opening.head, height);
        end = opening.right;
    }
    add(end, width / 2, 0, height);
    return blocks;
}

/// The shape of a line such as "box x y z width depth height", at the origin.
std::vector<Block> PlanReader::shape(const PlanLine& line) {
    const std::string& kind = line.words[0];
    auto at = [&](size_t index) { return line.numberAt(index); };
    // Keys that suit only one kind of shape are added below for that kind, so `steps` on a box is
    // reported as unknown.
    std::vector<std::string_view> keys{std::begin(PLACING), std::end(PLACING)};
    keys.insert(keys.end(), {"lean", "axis"});
    if (kind == "round") keys.insert(keys.end(), {"sides", "top", "wall"});
    if (kind == "stairs") keys.push_back("steps");
    line.expectKeys(keys);
    if (kind != "wall") line.expectWords(kind == "round" ? 6 : 7); // a wall has openings after its size
    std::vector<Block> blocks;
    if (kind == "box") {
        blocks.push_back(boxBlock(at(4), at(5), at(6)));
    } else if (kind == "wall") {
        blocks = wall(line);
    } else if (kind == "ramp") {
        blocks.push_back(rampBlock(at(4), at(5), at(6)));
    } else if (kind == "roof") {
        blocks.push_back(roofBlock(at(4), at(5), at(6)));
    } else if (kind == "round") {
        const int sides = toInt32(line.key("sides", 12));
        // Without `top`, the upper width equals the lower one.
        const double top = line.key("top", at(4)), wall = line.key("wall", 0);
        if (wall > 0) blocks = tubeBlocks(at(4), at(5), sides, top, wall);
        else blocks.push_back(roundBlock(at(4), at(5), sides, top));
    } else if (kind == "stairs") {  // steps that rise towards the back
        constexpr double cover = 1; // overhang on both sides and at the back, which hides a ramp beneath
        int steps = toInt32(line.key("steps", 8));
        for (int step = steps - 1; step >= 0; --step) { // top first: hidden parts of lower steps needn't be drawn
            // A step reaches from its front edge to the common back, beneath the steps above it.
            // With a depth of 80 and 8 steps, the lowest spans -40 to 41 and the top one 30 to 41.
            double depth = at(5) * (steps - step) / steps + cover, back = (at(5) * step / steps + cover) / 2;
            blocks.push_back(
                boxBlock(at(4) + 2 * cover, depth, at(6) / steps).placed({{0, back, at(6) * step / steps}}));
        }
    } else {
        line.fail("no such shape: " + kind);
    }
    // The order of lean, axis and placing matters, because turns about different axes can't be
    // swapped.
    if (line.keys.contains("lean")) // tilts the shape to its own right, before `turn` rotates it
        for (Block& block : blocks) block = block.leant(line.key("lean", 0) * std::numbers::pi / 180);
    if (line.keys.contains("axis")) // tips the shape over, so that its top points to x or -y
        for (Block& block : blocks) block = block.laid(line.keys.at("axis") == "-y");
    return blocks;
}

} // namespace

void Plan::hideInnerFaces() {
    // Blocks of these parts may hide faces of their own kind, but not those of other parts, which
    // would otherwise show a hole.
    const auto isOnlySeen = [](const PlanPart& part) { return part.name.find("wuxing") != std::string::npos; };
    std::vector<const Block*> solid, opaque;
    for (const PlanPart& part : parts) {
        // What can be seen through or past must not hide anything.
        if (!part.castsShadow() || part.name.starts_with("chuanqiang")) continue;
        for (const Block& block : part.blocks) {
            opaque.push_back(&block);
            if (!isOnlySeen(part)) solid.push_back(&block);
        }
    }
    // The trees work with pointers to the blocks in `parts`, so no blocks may be added or removed
    // while they are in use.
    const BlockTree solidTree(std::move(solid)), opaqueTree(std::move(opaque));
    const auto isUnderLand = [this](const Vector3& point) {
        // Where there is no land, the empty optional doesn't compare greater, so the point counts
        // as uncovered.
        return std::ranges::any_of(lands, [&](const auto& land) { return land->heightAt(point) > point.z; });
    };
    const auto isEdge = [](const Block::Face& face) { // a narrow side of a block that is as thin as paper
        const std::vector<Vector3>& at = face.corners;
        return at.size() == 4 && std::min((at[1] - at[0]).length(), (at[2] - at[1]).length()) < 0.1;
    };
    for (PlanPart& part : parts)
        for (Block& block : part.blocks)
            block.hideFaces([&](const Block::Face& face) {
                if (isEdge(face)) return true;
                // The test points lie 0.5 in front of the face, and those at the corners are drawn
                // 2% towards the middle, so that they don't fall on the borders of neighbouring
                // blocks. On a square from -50 to 50, a corner moves to 49.
                constexpr double rim = 0.02, before = 0.5;
                Vector3 middle;
                for (const Vector3& corner : face.corners) middle += corner * (1.0 / double(face.corners.size()));
                std::vector<Vector3> points{middle + face.normal * before};
                for (const Vector3& corner : face.corners)
                    points.push_back(corner + (middle - corner) * rim + face.normal * before);
                // Land hides only faces that point down, and only if all the points are below its
                // surface. One uncovered corner keeps such a face.
                return (isOnlySeen(part) ? opaqueTree : solidTree).holds(points) ||
                       (face.normal.z < -0.9 && std::ranges::all_of(points, isUnderLand));
            });
}

Plan readPlan(const fs::path& file, const char* head) {
    Plan plan;
    // Starts with one position at the origin. The list must not be empty, because shapes are
    // copied once for each entry. Inner faces are still seen afterwards, until `hideInnerFaces` is
    // called.
    PlanReader(plan, head).read(file, {Placing{}});
    return plan;
}
