#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"

#include <cmath>
#include <numbers>
#include <sstream>

namespace {

constexpr int rate = 22050;

std::vector<std::string> lines(const std::filesystem::path& file) {
    std::vector<std::string> found;
    for (const std::string& line : split(readFile(file), "\n"))
        if (!trim(line).empty() && line[0] != '#') found.push_back(line);
    return found;
}

struct Tone {
    std::string folder, name; // where it fits
    std::string steps;
};

std::vector<Tone> readTones(const std::filesystem::path& file) {
    std::vector<Tone> tones;
    for (const std::string& line : lines(file)) {
        size_t end = line.find(' '), slash = line.substr(0, end).rfind('/');
        size_t name = slash == std::string::npos ? 0 : slash + 1;
        tones.push_back({line.substr(0, name), line.substr(name, end - name), trim(line.substr(end))});
    }
    return tones;
}

const std::string& stepsOf(const std::vector<Tone>& tones, const std::string& folder, const std::string& name) {
    const Tone* best = &tones.front();
    for (const Tone& tone : tones)
        if (name.starts_with(tone.name) && ("/" + folder).find("/" + tone.folder) != std::string::npos &&
            (tone.name.size() >= best->name.size() || best == &tones.front()))
            best = &tone;
    return best->steps;
}

/// Steps follow one another; `pitch` moves them all, so that variants of one sound differ.
std::string wave(const std::string& steps, double pitch) {
    std::vector<int16_t> samples;
    uint32_t random = 1;
    double phase = 0, smooth = 0;
    for (const std::string& step : split(steps, "|")) {
        std::istringstream words(step);
        double seconds, from, to, noise, fade;
        if (!(words >> seconds >> from >> to >> noise >> fade)) throw FormatError("not a tone: " + step);
        int count = toInt32(seconds * rate);
        for (int i = 0; i < count; ++i) {
            double part = double(i) / count, time = double(i) / rate;
            double edge = std::min({1.0, i / 40.0, (count - i) / 200.0}); // no clicks
            phase += 2 * std::numbers::pi * pitch * (from + (to - from) * part) / rate;
            random = random * 1664525 + 1013904223;
            smooth += 0.35 * ((random >> 8) / 8388608.0 - 1 - smooth);
            double value = (1 - noise) * std::sin(phase) + noise * 2 * smooth;
            samples.push_back(toInt16(std::clamp(value * std::exp(-fade * time) * edge, -1.0, 1.0) * 20000));
        }
    }
    ByteArray bytes;
    bytes.setEndian(Endian::little);
    uint32_t length = static_cast<uint32_t>(samples.size() * 2);
    bytes.writeUTFBytes("RIFF");
    bytes.writeUint32(36 + length);
    bytes.writeUTFBytes("WAVEfmt ");
    bytes.writeUint32(16);
    bytes.writeInt16(1); // plain samples
    bytes.writeInt16(1); // one channel
    bytes.writeUint32(rate);
    bytes.writeUint32(rate * 2);
    bytes.writeInt16(2);
    bytes.writeInt16(16);
    bytes.writeUTFBytes("data");
    bytes.writeUint32(length);
    for (int16_t sample : samples) bytes.writeInt16(sample);
    return bytes.toString();
}

/// "kill1..3" is kill1, kill2, kill3.
std::vector<std::string> numbered(const std::string& name) {
    size_t dots = name.find("..");
    if (dots == std::string::npos) return {name};
    std::vector<std::string> names;
    int last = toInt32(std::string_view(name).substr(dots + 2));
    for (int i = name[dots - 1] - '0'; i <= last; ++i) names.push_back(name.substr(0, dots - 1) + std::to_string(i));
    return names;
}

// By server folder: the key of its version.
const std::map<std::string, std::string> versionKeys = {{"character", "soundCha"},
                                                        {"system", "soundSys"},
                                                        {"weapon", "soundWeapon"},
                                                        {"radio", "soundRadio"},
                                                        {"ambient", "soundAmbient"}};

} // namespace

/// Short generated tones under the names that the client asks for, whatever these end in.
void makeSounds(const std::filesystem::path& sources, ResourceTree& tree) {
    std::vector<Tone> tones = readTones(sources / "sounds/tones.txt");
    std::map<std::string, ResourceTree::Files> folders;
    for (const std::string& line : lines(sources / "sounds/files.txt")) {
        std::istringstream words(line);
        std::string folder, inner, names;
        words >> folder >> inner;
        if (inner == "/") inner.clear();
        while (words >> names) {
            for (const std::string& name : numbered(names)) {
                uint32_t variant = 0;
                for (char c : inner + name) variant = variant * 31 + static_cast<uint8_t>(c);
                double pitch = 0.9 + variant % 21 * 0.01;
                const std::string& steps = stepsOf(tones, inner, name);
                folders[folder][inner + name + ".mp3"] =
                    tree.keep("tone " + steps + " " + toText(pitch), [&] { return wave(steps, pitch); });
            }
        }
    }
    for (auto& [folder, files] : folders)
        tree.versions["version"][versionKeys.at(folder)] = tree.addFolder("assets/sound/" + folder, files);
}
