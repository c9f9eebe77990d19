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
    std::ranges::sort(files);
    for (const std::filesystem::path& file : files) read(file);
    for (const auto& [name, block] : blocks_)
        if (name.first == "rig") rigs_.emplace(name.second, readRig(block));
}

void Sources::read(const std::filesystem::path& path) {
    std::ifstream file(path);
    Block* block = nullptr;
    for (std::string line; std::getline(file, line);) {
        line = line.substr(0, line.find('#'));
        Words words = wordsOf(line);
        if (words.empty()) continue;
        if (line[0] != ' ') {
            if (words.size() < 2) throw FormatError(path.string() + ": a block without a name: " + line);
            const auto [place, isNew] = blocks_.try_emplace({words[0], words[1]}, Block{words, {}});
            if (!isNew) throw FormatError(path.string() + ": there is another " + words[0] + " " + words[1]);
            block = &place->second;
        } else if (!block) {
            throw FormatError(path.string() + ": a line of no block: " + line);
        } else if (words[0] == "|" && !block->lines.empty()) { // goes on with the line before
            Words& last = block->lines.back();
            last.insert(last.end(), words.begin(), words.end());
        } else {
            block->lines.push_back(words);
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
    if (end == 0 || end != word.size()) throw FormatError("not a number: " + word);
    return value;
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

// --- Rigs --------------------------------------------------------------------------------------------------------

/// Names in the texts have dots for blanks, and "Bip001" is understood.
static int findJoint(const Rig& rig, std::string name) {
    std::ranges::replace(name, '.', ' ');
    int joint = rig.find(name);
    return joint >= 0 ? joint : rig.find("Bip001 " + name);
}

/// Lines of name, parent, place and, for some, the turn of their axes in degrees. "like" takes over another rig.
Rig Sources::readRig(const Block& block) const {
    Rig rig;
    for (const Words& line : block.lines) {
        if (line[0] == "like") {
            rig = readRig(at("rig", line.at(1)));
            continue;
        }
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

class Carver {
public:
    Carver(const Sources& sources, const Rig& rig, Sculpture& sculpture, bool mirrored)
        : sources_(sources), rig_(rig), sculpture_(sculpture), wholeMirrored_(mirrored) {}

    void carve(const std::string& shape) {
        for (const Sources::Words& line : sources_.at("shape", shape).lines) {
            if (line[0] == "like") {
                carve(line.at(1));
            } else if (line[0] == "both") {
                Sources::Words rest(line.begin() + 1, line.end());
                add(rest, false), add(rest, true);
            } else {
                add(line, wholeMirrored_);
            }
        }
    }

private:
    void add(const Sources::Words& line, bool mirrored) {
        mirrored_ = mirrored;
        if (line[0] != "tube" && line[0] != "box" && line[0] != "rod") return; // what else shapes say is not for here
        std::vector<Sculpture::Ring> rings;
        std::vector<double> numbers;
        auto end = [&] {
            if (!numbers.empty()) addRings(line[0], numbers, rings);
            numbers.clear();
        };
        for (size_t i = 2; i < line.size(); ++i) {
            const std::string& word = line[i];
            if (word == "|") end();
            else if (word.find('=') != std::string::npos) continue;
            else if (std::isdigit(static_cast<uint8_t>(word[0])) || word[0] == '-' || word[0] == '.')
                numbers.push_back(Sources::number(word));
            else setJoints(word);
        }
        end();
        bool box = line[0] == "box";
        int sides = static_cast<int>(Sources::value(line, "sides", line[0] == "tube" ? 10 : 8));
        sculpture_.tube(ColourField::of(line.at(1)), rings, sides, Sources::value(line, "edge", box ? 0.3 : 1.0));
    }

    void addRings(const std::string& kind, const std::vector<double>& n, std::vector<Sculpture::Ring>& rings) const {
        if (n.size() < 4) throw FormatError("too few numbers in a " + kind);
        auto ring = [&](double x, double y, double z, double width, double depth) {
            rings.push_back({{mirrored_ ? -x : x, y, z}, width, depth, joints_});
        };
        if (kind == "tube") {
            ring(n[0], n[1], n[2], n[3], n.size() > 4 ? n[4] : n[3]);
        } else if (n.size() < 6 + (kind == "rod")) {
            throw FormatError("too few numbers in a " + kind);
        } else if (kind == "rod") {
            ring(n[0], n[1], n[2], n[6], n[6]);
            ring(n[3], n[4], n[5], n.size() > 7 ? n[7] : n[6], n.size() > 7 ? n[7] : n[6]);
        } else { // the longest side is its axis
            double w = n[3] / 2, d = n[4] / 2, h = n[5] / 2;
            bool upright = h >= w && h >= d, ahead = !upright && d >= w;
            Vector3 half = upright ? Vector3{0, 0, h} : ahead ? Vector3{0, d, 0} : Vector3{w, 0, 0};
            double a = upright || ahead ? w : d, b = upright ? d : h;
            for (double side : {-1.0, 1.0})
                ring(n[0] + half.x * side, n[1] + half.y * side, n[2] + half.z * side, a, b);
        }
    }

    void setJoints(const std::string& word) {
        std::vector<std::string> names = wordsOf(word, '+');
        for (size_t i = 0; i < joints_.size(); ++i) {
            std::string name = names.at(std::min(i, names.size() - 1));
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
    bool mirrored_ = false, wholeMirrored_;
};

} // namespace

void sculpt(const Sources& sources, const std::string& shape, const Rig& rig, Sculpture& sculpture, bool mirrored) {
    Carver(sources, rig, sculpture, mirrored).carve(shape);
}
