/*
 * Reads a folder of indented text blocks and turns the blocks that describe shapes into solids.
 * The constructor does all the reading: lines go into blocks first, and rigs are built once all
 * files are in. After that the queries only look things up. For a shape, sculpt makes a Carver
 * that walks through the block's lines, follows inclusions and hands the solids to the Sculpture.
 * The words of a shape's line are interpreted only when it is carved, so a mistake in it shows up
 * then and not while the files are read.
 */
#include "tools/models/Sources.h"

#include "tools/models/Sculpture.h"

#include <algorithm>
#include <fstream>
#include <sstream>

std::vector<std::string> wordsOf(const std::string& text, char between) {
    std::vector<std::string> words;
    std::istringstream stream(text);
    for (std::string word; std::getline(stream, word, between);)
        if (!word.empty()) words.push_back(word);
    return words;
}

Sources::Sources(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    // A directory is listed in no specified order; sorting keeps text() the same from run to run.
    std::ranges::sort(files);
    for (const std::filesystem::path& file : files) read(file);
    // The rigs have to wait for all files, because readRig looks up the rig after "like" among the
    // blocks, whichever file it stands in.
    for (const auto& [name, block] : blocks_)
        if (name.first == "rig") rigs_.emplace(name.second, readRig(block));
}

void Sources::read(const std::filesystem::path& path) {
    std::ifstream file(path);
    Block* block = nullptr;
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        line = line.substr(0, line.find('#'));
        Words words = wordsOf(line);
        if (words.empty()) continue;
        text_ += line + "\n";
        if (line[0] != ' ') {
            if (words.size() < 2) throw FormatError(path.string() + ": a block without a name: " + line);
            // try_emplace leaves an existing block alone and reports it, so a second block of the
            // same kind and name is refused, even in another file. The pointer stays valid while
            // blocks are added, as a std::map doesn't move its elements.
            const auto [place, isNew] = blocks_.try_emplace({words[0], words[1]}, Block{words, {}});
            if (!isNew) throw FormatError(path.string() + ": there is another " + words[0] + " " + words[1]);
            block = &place->second;
        } else if (!block) {
            throw FormatError(path.string() + ": a line of no block: " + line);
        } else if (words[0] == "|" && !block->lines.empty()) { // continues the line before
            // The "|" stays in the line as a word, since Carver::add splits the numbers there. No
            // place is added, so lines and places keep the same length and errors point to the row
            // where the line began.
            Words& last = block->lines.back();
            last.insert(last.end(), words.begin(), words.end());
        } else {
            block->lines.push_back(words);
            block->places.push_back(path.filename().string() + ":" + std::to_string(number));
        }
    }
}

const Sources::Block* Sources::find(const std::string& kind, const std::string& name) const {
    auto found = blocks_.find({kind, name});
    return found == blocks_.end() ? nullptr : &found->second;
}

const Sources::Block& Sources::at(const std::string& kind, const std::string& name) const {
    const Block* block = find(kind, name);
    if (!block) throw ArgumentError("no " + kind + " " + name);
    return *block;
}

const Rig& Sources::rig(const std::string& name) const {
    auto found = rigs_.find(name);
    if (found == rigs_.end()) throw ArgumentError("no rig " + name);
    return found->second;
}

std::vector<std::string> Sources::names(const std::string& kind) const {
    std::vector<std::string> names;
    for (const auto& [name, block] : blocks_)
        if (name.first == kind) names.push_back(name.second);
    return names;
}

// Later lines win, and an included shape counts at the spot of its "like": what follows the
// inclusion overrides it, what precedes it is overridden. An inclusion that doesn't have the word
// leaves the earlier find in place. The result still has `word` as its first element.
Sources::Words Sources::said(const std::string& shape, const std::string& word) const {
    Words last;
    for (const Words& line : at("shape", shape).lines) {
        if (line[0] == word) last = line;
        if (line[0] != "like") continue;
        if (Words other = said(line.at(1), word); !other.empty()) last = other;
    }
    return last;
}

double Sources::number(const std::string& word) {
    size_t end = 0;
    double value = 0;
    try {
        value = std::stod(word, &end);
    } catch (const std::exception&) {}
    // std::stod accepts a number with something behind it, so `end` must reach the end of the
    // word: "1.5x" stops at 3 of 4 and is refused. If stod throws, `end` stays 0 and leads to the
    // same error.
    if (end == 0 || end != word.size()) throw FormatError("not a number: " + word);
    return value;
}

uint32_t Sources::colour(const std::string& word) {
    // std::stoul alone would also take a sign or "0x" and would stop quietly at the first bad
    // character. Six hexadecimal digits fit in 24 bits.
    if (word.size() != 6 || word.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos)
        throw FormatError("not a colour: " + word);
    return static_cast<uint32_t>(std::stoul(word, nullptr, 16));
}

std::string Sources::value(const Words& words, const std::string& key, const std::string& otherwise) {
    for (const std::string& word : words)
        if (word.starts_with(key + "=")) return word.substr(key.size() + 1);
    return otherwise;
}

double Sources::value(const Words& words, const std::string& key, double otherwise) {
    std::string text = value(words, key, std::string());
    return text.empty() ? otherwise : number(text);
}

void Sources::checkKeys(const Words& words, const std::string& known) {
    const Words keys = wordsOf(known);
    for (const std::string& word : words)
        if (const size_t end = word.find('=');
            end != std::string::npos && std::ranges::count(keys, word.substr(0, end)) == 0)
            throw FormatError("unknown: " + word);
}

// --- Rigs --------------------------------------------------------------------------------------------------------

/// Finds a joint by its name in the texts, where dots stand for spaces and "Bip001 " may be left out. -1: none
static int findJoint(const Rig& rig, std::string name) {
    std::ranges::replace(name, '.', ' ');
    int joint = rig.find(name);
    return joint >= 0 ? joint : rig.find("Bip001 " + name);
}

/// Reads a rig. Each line has a joint's name, its parent, its position and, optionally, the rotation of its axes in
/// degrees. "like NAME" copies the joints of another rig.
Rig Sources::readRig(const Block& block) const {
    Rig rig;
    for (const Words& line : block.lines) {
        if (line[0] == "like") {
            // Replaces whatever was read so far, so "like" has to stand before the rig's own
            // joints, which are then added to the copied ones.
            rig = readRig(at("rig", line.at(1)));
            continue;
        }
        // The parent is sought among the joints read so far, so it has to stand above its
        // children. "-" makes a joint without a parent.
        int parent = line.at(1) == "-" ? -1 : findJoint(rig, line[1]);
        if (parent < 0 && line[1] != "-") throw FormatError("no joint " + line[1] + " above " + line[0]);
        Vector3 place{number(line.at(2)), number(line.at(3)), number(line.at(4))};
        Transform turn = line.size() > 7 ? turned(number(line[5]), number(line[6]), number(line[7])) : Transform{};
        std::string name = line[0];
        std::ranges::replace(name, '.', ' ');
        rig.joints.push_back({name, parent, moved(place) * turn});
    }
    return rig;
}

// --- Shapes ------------------------------------------------------------------------------------------------------

namespace {

// Carves one shape with all that it includes. For each solid, `repeat` sets `offset_` and `add`
// sets `mirrored_`; `at` and `setJoints` read them, so both must be set before a point is placed.
// `joints_` outlives the solid, because a line without a joint takes over the last one, even
// across "like".
class Carver {
public:
    Carver(const Sources& sources, const Rig& rig, Sculpture& sculpture, bool mirrored, bool fine)
        : sources_(sources), rig_(rig), sculpture_(sculpture), wholeMirrored_(mirrored), fine_(fine) {}

    void carve(const std::string& shape) {
        const Sources::Block& block = sources_.at("shape", shape);
        for (size_t i = 0; i < block.lines.size(); ++i) {
            const Sources::Words& line = block.lines[i];
            // Each level of "like" puts its own place in front, so the message leads from the
            // outer shape to the line at fault. Catching std::exception also covers .at() on a
            // line that is too short.
            try {
                if (line[0] == "like") carve(line.at(1));
                else if (!std::ranges::count(ABOUT, line[0])) repeat(line);
            } catch (const std::exception& error) { throw FormatError(block.places[i] + ": " + error.what()); }
        }
    }

private:
    /// First words of lines that tell about the whole shape, see `Sources::said`.
    static constexpr std::string_view ABOUT[] = {"muzzle", "pair", "lies", "flies", "worn"};

    // Strips the words before the kind, then adds each copy. "fine" has to come before "both" or
    // "each". The line is taken by value, because words are erased from it.
    void repeat(Sources::Words line) {
        const bool isFine = line[0] == "fine";
        if (isFine && !fine_) return;
        if (isFine) line.erase(line.begin());
        const bool each = line[0] == "each", both = line[0] == "both" || each;
        if (both) line.erase(line.begin());
        std::vector<double> steps{1, 0, 0, 0}; // number of copies, and the offset from one to the next
        if (std::string text = Sources::value(line, "repeat"); !text.empty()) {
            steps.clear();
            for (const std::string& word : wordsOf(text, ',')) steps.push_back(Sources::number(word));
            if (steps.size() != 4) throw FormatError("repeat wants four numbers");
        }
        for (int i = 0; i < steps[0]; ++i) {
            offset_ = Vector3{steps[1], steps[2], steps[3]} * i;
            add(line, !both && wholeMirrored_);
            if (!both) continue;
            // Has to stand between the two solids, as it gives the second one the same part of the
            // texture as the first.
            if (!each) sculpture_.twin();
            add(line, true);
        }
    }

    /// Moves a point to the current copy of a solid with `repeat`, and mirrors it if the solid is mirrored.
    Vector3 at(double x, double y, double z) const {
        // The offset goes in before the mirroring, so that mirrored copies spread the other way: x
        // = 3 with an offset of 2 becomes -5.
        const Vector3 place = Vector3{x, y, z} + offset_;
        return {mirrored_ ? -place.x : place.x, place.y, place.z};
    }

    void add(const Sources::Words& line, bool mirrored) {
        mirrored_ = mirrored;
        const std::string& kind = line[0];
        if (kind != "tube" && kind != "rod" && kind != "box" && kind != "plate") throw FormatError("no solid " + kind);
        Sources::checkKeys(line, "sides edge ground cut light repeat face detail");
        std::vector<std::vector<double>> groups(1); // numbers, split at "|"
        std::vector<Sculpture::Ring> rings;
        // Closes a group of numbers. A ring takes the joints that are set at this moment, which is
        // why each ring can name its own. Empty groups are passed over, and the last call leaves
        // one empty group at the end of `groups`.
        auto end = [&] {
            if (groups.back().empty()) return;
            if (kind == "tube" || kind == "rod") addRings(kind, groups.back(), rings);
            groups.emplace_back();
        };
        for (size_t i = 2; i < line.size(); ++i) {
            const std::string& word = line[i];
            if (word == "|") end();
            else if (word.find('=') != std::string::npos) continue;
            else if (std::isdigit(static_cast<uint8_t>(word[0])) || word[0] == '-' || word[0] == '.')
                groups.back().push_back(Sources::number(word));
            else setJoints(word);
        }
        end();
        const ColourField colour = ColourField::of(line.at(1));
        sculpture_.draw(Sources::value(line, "face"), Sources::value(line, "detail", 1.0));
        Sculpture::Solid solid{colour, joints_, 0, Sources::value(line, "light", 1.0)};
        if (kind == "box") {
            addBox(solid, line, groups[0]);
        } else if (kind == "plate") {
            addPlate(solid, line, groups);
        } else {
            int sides = static_cast<int>(Sources::value(line, "sides", kind == "tube" ? 10 : 8));
            sculpture_.tube(colour, rings, sides, Sources::value(line, "edge", 1.0));
        }
    }

    /// Width of a solid's bevels: `cut`, or else a width that suits its thickness. Without `fine_`, narrow bevels are
    /// left out.
    double cutOf(const Sources::Words& line, double thickness) const {
        // A thickness of 2 gives a bevel of 0.3, and from about 2.33 on it stays at 0.35. That is
        // below 0.45, so without `fine_` only a wide `cut` given in the line is left.
        const double usual = thickness < 0.8 ? 0 : std::min(thickness * 0.15, 0.35);
        const double cut = Sources::value(line, "cut", usual);
        return cut > 0.45 || fine_ ? cut : 0;
    }

    void addBox(Sculpture::Solid& solid, const Sources::Words& line, const std::vector<double>& n) const {
        if (n.size() < 6) throw FormatError("too few numbers in a box");
        solid.cut = cutOf(line, std::min({n[3], n[4], n[5]}));
        sculpture_.box(solid, at(n[0], n[1], n[2]), {n[3], n[4], n[5]});
    }

    void addPlate(Sculpture::Solid& solid, const Sources::Words& line,
                  const std::vector<std::vector<double>>& groups) const {
        const std::vector<double>& first = groups[0];
        std::vector<Sculpture::Point> outline;
        // Corners after the first "|" are marked true, for the sharp side. The offset is added
        // here by hand, as `at` serves only for x below; mirroring doesn't change y and z.
        // Comparing i + 1 with the size also copes with the empty group that `add` leaves at the
        // end.
        for (size_t group = 0; group < groups.size(); ++group) // the first 2 numbers are the plate's x and thickness
            for (size_t i = group ? 0 : 2; i + 1 < groups[group].size(); i += 2)
                outline.push_back({groups[group][i] + offset_.y, groups[group][i + 1] + offset_.z, group > 0});
        if (first.size() < 2 || outline.size() < 3) throw FormatError("too few numbers in a plate");
        solid.cut = cutOf(line, first[1]);
        sculpture_.plate(solid, outline, at(first[0], 0, 0).x, first[1] / 2, Sources::value(line, "ground", 1.0));
    }

    // A tube's group is one ring of 4 or 5 numbers, and a missing depth equals the width. A rod's
    // group holds both ends: 7 numbers, or 8 if the radii differ.
    void addRings(const std::string& kind, const std::vector<double>& n, std::vector<Sculpture::Ring>& rings) const {
        if (n.size() < 4) throw FormatError("too few numbers in a " + kind);
        auto ring = [&](double x, double y, double z, double width, double depth) {
            rings.push_back({at(x, y, z), width, depth, joints_});
        };
        if (kind == "tube") {
            ring(n[0], n[1], n[2], n[3], n.size() > 4 ? n[4] : n[3]);
        } else if (n.size() < 7) {
            throw FormatError("too few numbers in a rod");
        } else {
            ring(n[0], n[1], n[2], n[6], n[6]);
            ring(n[3], n[4], n[5], n.size() > 7 ? n[7] : n[6], n.size() > 7 ? n[7] : n[6]);
        }
    }

    void setJoints(const std::string& word) {
        std::vector<std::string> names = wordsOf(word, '+');
        for (size_t i = 0; i < joints_.size(); ++i) {
            std::string name = names.at(std::min(i, names.size() - 1));
            // Works on the name as written, while the dot still follows the side; findJoint turns
            // dots into spaces later. Hand003 has no such prefix, so its counterpart is named
            // outright.
            if (mirrored_ && name.starts_with("R.")) name[0] = 'L';
            if (mirrored_ && name == "Hand003") name = "Hand021";
            joints_[i] = findJoint(rig_, name);
            if (joints_[i] < 0) throw FormatError("no joint " + name);
        }
    }

    const Sources& sources_;
    const Rig& rig_;
    Sculpture& sculpture_;
    std::array<int, 2> joints_{0, 0};
    Vector3 offset_;
    bool mirrored_ = false, wholeMirrored_, fine_;
};

} // namespace

void sculpt(const Sources& sources, const std::string& shape, const Rig& rig, Sculpture& sculpture, bool mirrored,
            bool fine) {
    Carver(sources, rig, sculpture, mirrored, fine).carve(shape);
}
