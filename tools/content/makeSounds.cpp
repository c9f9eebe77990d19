/*
 * Turns two text files into WAV sounds: `files.txt` lists which sounds are wanted, `tones.txt`
 * tells how they sound. `Tones` parses and checks the descriptions first; then each wanted file
 * gets a seed from its path, the best matching tone, and samples from `Synthesis` or, for speech,
 * from `speak`. A tone may use tones above it as parts, which are found by its position in the
 * list, so tones are handed around by reference. Two checks at the end reread the sources and
 * return messages.
 */
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/speak.h"
#include "tools/content/Synthesis.h"
#include "tools/content/Tables.h"
#include "tools/models/Sources.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <sstream>

namespace {

using Words = Sources::Words;

/// A sound that `tones.txt` describes: for sound files, or only as a layer of other sounds.
struct Tone {
    std::string folder, name; // which sound files use it: a folder in their path, and the start of their name
    Words head;
    std::string speech;
    std::vector<Words> lines;
};

// Writes a header of 44 bytes, then the samples at two bytes each. The first length counts
// everything behind itself, 36 bytes of header and the data, so 1000 samples give 2036 there and
// 2000 before the data.
std::string wave(const Samples& samples) {
    ByteArray bytes;
    bytes.setEndian(Endian::little);
    const auto length = static_cast<uint32_t>(samples.size() * 2);
    bytes.writeUTFBytes("RIFF");
    bytes.writeUint32(36 + length);
    bytes.writeUTFBytes("WAVEfmt ");
    bytes.writeUint32(16);
    bytes.writeInt16(1); // uncompressed (PCM)
    bytes.writeInt16(1); // one channel
    bytes.writeUint32(SAMPLE_RATE);
    bytes.writeUint32(SAMPLE_RATE * 2);
    bytes.writeInt16(2);
    bytes.writeInt16(16);
    bytes.writeUTFBytes("data");
    bytes.writeUint32(length);
    for (float sample : samples) bytes.writeInt16(toInt16(std::round(sample * 32767)));
    return bytes.toString();
}

class Tones {
public:
    explicit Tones(const std::filesystem::path& file) {
        int number = 0;
        for (const std::string& text : split(readFile(file), "\n")) {
            ++number;
            try {
                read(text.substr(0, text.find('#')));
            } catch (const FormatError& fault) {
                throw FormatError(file.filename().string() + ":" + std::to_string(number) + ": " + fault.what());
            }
        }
    }

    /// The tone for a file: the one with the longest matching name, and of several equally long ones the last. "*"
    /// matches all files.
    const Tone& of(const std::string& folder, const std::string& name) const {
        const Tone* best = nullptr;
        for (const Tone& tone : tones_) {
            // The slashes in front make a folder match only from the start of a path part: "axe/"
            // fits "melee/axe/" but not "melee/poleaxe/". A tone without a folder fits everywhere.
            const bool fits = tone.name == "*" || (name.starts_with(tone.name) &&
                                                   ("/" + folder).find("/" + tone.folder) != std::string::npos);
            if (fits && (!best || best->name == "*" || tone.name.size() >= best->name.size())) best = &tone;
        }
        if (!best) throw FormatError("no tone for " + folder + name);
        return *best;
    }

    /// Everything that the sound of a tone depends on, as a cache key.
    std::string recipe(const Tone& tone) const {
        std::string text = join(tone.head, " ");
        for (const Words& line : tone.lines) {
            text += "\n" + join(line, " ");
            // The recipes of parts are included, so a change to a tone also changes the key of the
            // tones built on it. The recursion ends because `part` looks only further up.
            if (const Tone* other = part(tone, line[0])) text += "\n" + recipe(*other);
        }
        return text;
    }

    // Runs the lines from top to bottom on one growing sound, so `echo` and `press` work on what
    // is above them and leave later layers alone. A part is made complete, with its own `lasts=`,
    // `loops=` and `loud=`, before it is added; `pitch=` and `rises=` in its head don't count,
    // because `makeSound` reads them only for the tone it was given.
    Samples make(const Tone& tone, Synthesis& synthesis, double pitch) const {
        Samples sound;
        for (const Words& line : tone.lines) {
            const auto number = [&line](size_t i) { return Sources::number(line.at(i)); };
            if (line[0] == "echo") {
                synthesis.echo(sound, number(1), number(2));
            } else if (line[0] == "press") {
                level(sound, 1, number(1));
            } else if (const Tone* other = part(tone, line[0])) {
                // Pitches multiply through the levels: at pitch 1.1, a part with `pitch=0.5` is
                // made at 0.55. The first number takes the place of `at=`.
                add(sound, make(*other, synthesis, pitch * Sources::value(line, "pitch", 1.0)), number(1), number(2));
            } else {
                add(sound, layer(line, synthesis, pitch), Sources::value(line, "at", 0.0), number(3));
            }
        }
        // The order matters: `trim` runs before `lasts=` sets the exact length, by cutting or
        // adding silence, and the loop is closed on the final length.
        trim(sound);
        if (const double seconds = Sources::value(tone.head, "lasts", 0.0); seconds > 0)
            sound.resize(static_cast<size_t>(seconds * SAMPLE_RATE));
        if (const double blend = Sources::value(tone.head, "loops", 0.0); blend > 0) closeLoop(sound, blend);
        level(sound, Sources::value(tone.head, "loud", 1.0));
        return sound;
    }

private:
    // Reads a head or a layer, told apart by the space that starts a layer. Layers go to the tone
    // read last.
    void read(const std::string& line) {
        const Words words = wordsOf(line);
        if (words.empty()) return;
        if (line[0] == ' ') {
            if (tones_.empty()) throw FormatError("a layer of no sound");
            checkLayer(words);
            tones_.back().lines.push_back(words);
            return;
        }
        const size_t slash = words[0].rfind('/'), name = slash == std::string::npos ? 0 : slash + 1;
        const size_t from = line.find('"'), to = line.rfind('"');
        const std::string speech = to > from ? line.substr(from + 1, to - from - 1) : "";
        // Spoken text is cut out before the check, or its words would count as unknown options.
        // For `radio/go "go go" loud=0.8` the check sees only `radio/go` and `loud=0.8`.
        checkWords(speech.empty() ? words : wordsOf(line.substr(0, from) + line.substr(to + 1)), 0,
                   {"loud=", "lasts=", "loops=", "rises=", "pitch="});
        tones_.push_back({words[0].substr(0, name), words[0].substr(name), words, speech, {}});
    }

    /// Throws unless the first word is followed by this many numbers, and then by known words only.
    static void checkWords(const Words& line, size_t numbers, const Words& known) {
        if (line.size() <= numbers) throw FormatError(std::to_string(numbers) + " numbers belong behind " + line[0]);
        for (size_t i = numbers + 1; i < line.size(); ++i) {
            // Options are compared up to the equals sign, so "at=0.2" is looked up as "at=", while
            // "steady" must stand alone.
            const size_t equals = line[i].find('=');
            const std::string word = equals == std::string::npos ? line[i] : line[i].substr(0, equals + 1);
            if (std::ranges::count(known, word) == 0) throw FormatError("nobody knows the word " + line[i]);
        }
    }
    // Tests the words in the same order as `make`, so both take a line the same way. A tone
    // further up that is named like a kind wins over the kind.
    void checkLayer(const Words& line) const {
        static constexpr std::string_view kinds[] = {"noise", "tone", "ring", "throat"};
        if (line[0] == "echo") checkWords(line, 2, {});
        else if (line[0] == "press") checkWords(line, 1, {});
        else if (part(tones_.back(), line[0])) checkWords(line, 2, {"pitch="});
        else if (std::ranges::count(kinds, line[0]) > 0)
            checkWords(line, 3,
                       {"at=", "steady",
                        "rise=", "waver=", "pace=", "above=", "sharp=", "grains=", "vowels=", "size=", "breath="});
        else throw FormatError("neither a kind of sound nor one further up: " + line[0]);
    }

    /// Finds another tone that is a part of this one, by its name; null if there is none. Only tones further up in the
    /// file count, so that none can be a part of itself.
    const Tone* part(const Tone& tone, const std::string& name) const {
        // The tone's index comes from its address, so it must be an element of `tones_`, not a
        // copy. Of several tones with the same full name the first is found, whereas `of` prefers
        // the last.
        const auto above = std::span(tones_.data(), static_cast<size_t>(&tone - tones_.data()));
        const auto found = std::ranges::find(above, name, [](const Tone& other) { return other.head[0]; });
        return found == above.end() ? nullptr : &*found;
    }

    static Samples layer(const Words& line, Synthesis& synthesis, double pitch) {
        // A range sweeps and a single number holds: at pitch 0.9, "800-200" goes from 720 to 180,
        // and "440" starts and ends at 396.
        const Words sweep = wordsOf(line.at(2), '-');
        const auto value = [&line](const char* key, double otherwise) { return Sources::value(line, key, otherwise); };
        Layer layer;
        layer.seconds = Sources::number(line[1]);
        layer.from = pitch * Sources::number(sweep.front());
        layer.to = pitch * Sources::number(sweep.back());
        layer.steady = std::ranges::count(line, "steady") > 0;
        layer.rise = value("rise", layer.rise);
        layer.waver = value("waver", layer.waver);
        layer.pace = value("pace", layer.pace);
        layer.above = pitch * value("above", layer.above);
        layer.sharp = value("sharp", layer.sharp);
        layer.grains = value("grains", layer.grains);
        layer.vowels = Sources::value(line, "vowels", layer.vowels);
        layer.size = value("size", layer.size);
        layer.breath = value("breath", layer.breath);
        if (line[0] == "noise") return synthesis.noise(layer);
        if (line[0] == "tone") return synthesis.tone(layer);
        if (line[0] == "ring") return synthesis.ring(layer);
        return synthesis.throat(layer);
    }

    std::vector<Tone> tones_;
};

struct SoundFile {
    std::string root, folder, name; // such as "weapon", "melee/axe/" and "slash"
};

/// "kill1..3" is kill1, kill2, kill3.
std::vector<std::string> numbered(const std::string& name) {
    size_t dots = name.find("..");
    if (dots == std::string::npos) return {name};
    std::vector<std::string> names;
    // The start is the single digit before the dots, while the end may have several: "kill8..10"
    // gives kill8, kill9 and kill10. An end below the start gives no names.
    int last = toInt32(std::string_view(name).substr(dots + 2));
    for (int i = name[dots - 1] - '0'; i <= last; ++i) names.push_back(name.substr(0, dots - 1) + std::to_string(i));
    return names;
}

std::vector<SoundFile> readFiles(const std::filesystem::path& file) {
    std::vector<SoundFile> files;
    for (const std::string& line : split(readFile(file), "\n")) {
        std::istringstream words(line.substr(0, line.find('#')));
        std::string root, folder, names;
        words >> root >> folder;
        // A lone slash stands for no folder, because reading by words can't yield an empty one.
        if (folder == "/") folder.clear();
        while (words >> names)
            for (const std::string& name : numbered(names)) files.push_back({root, folder, name});
    }
    return files;
}

/// Makes the sound of a file. Files of the same tone differ a little in pitch and random details. If `tones.txt` says
/// `rises=` for the tone, the pitch rises with the number at the end of the file's name.
std::string makeSound(const Tones& tones, const Tone& tone, const SoundFile& file, uint32_t seed) {
    Synthesis synthesis(seed);
    // A tone with speech is spoken, and its layers, `pitch=` and `rises=` are ignored.
    if (!tone.speech.empty()) {
        Samples sound = synthesis.radio(speak(tone.speech, file.folder.ends_with("female/") ? "f5" : "m6"));
        level(sound, Sources::value(tone.head, "loud", 1.0));
        return wave(sound);
    }
    // The seed picks one of 17 pitches from 0.92 to 1.08. `rises=` replaces that and uses only the
    // last digit of the name: with 1.1, "kill3" gets 1.1 squared, 1.21. `pitch=` in the head
    // overrides both.
    double pitch = 0.92 + seed % 17 * 0.01;
    if (const double rises = Sources::value(tone.head, "rises", 0.0); rises > 0)
        pitch = std::pow(rises, file.name.back() - '1');
    return wave(tones.make(tone, synthesis, Sources::value(tone.head, "pitch", pitch)));
}

// The keys under which clients look up the version of each sound folder
const std::map<std::string, std::string> versionKeys = {{"character", "soundCha"},
                                                        {"system", "soundSys"},
                                                        {"weapon", "soundWeapon"},
                                                        {"radio", "soundRadio"},
                                                        {"ambient", "soundAmbient"}};

} // namespace

/// Adds generated sounds under the names that the client requests. They are WAV files in spite of the extension ".mp3".
void makeSounds(const std::filesystem::path& sources, ResourceTree& tree) {
    const Tones tones(sources / "sounds/tones.txt");
    std::map<std::string, ResourceTree::Files> folders;
    for (const SoundFile& file : readFiles(sources / "sounds/files.txt")) {
        uint32_t seed = 0;
        // The seed depends on the path alone, so a file keeps its pitch from build to build. It
        // wraps at 32 bits; for "ab" it is 97 * 31 + 98 = 3105, and 3105 % 17 = 11 gives pitch
        // 1.03.
        for (char c : file.folder + file.name) seed = seed * 31 + static_cast<uint8_t>(c);
        const Tone& tone = tones.of(file.folder, file.name);
        // The key names the path as well as the recipe, because files of one tone differ by their
        // seed.
        folders[file.root][file.folder + file.name + ".mp3"] =
            tree.keep("sound " + file.folder + file.name + "\n" + tones.recipe(tone),
                      [&] { return makeSound(tones, tone, file, seed); });
    }
    // `at` throws for a root that `versionKeys` doesn't list, so a new root in `files.txt` needs
    // an entry there.
    for (auto& [folder, files] : folders)
        tree.versions["version"][versionKeys.at(folder)] = tree.addFolder("assets/sound/" + folder, files);
}

// Falling back to the tone "*" marks a sound as undescribed. If no tone fits at all, `of` throws
// instead of a message being returned.
std::vector<std::string> undescribedSounds(const std::filesystem::path& sources) {
    const Tones tones(sources / "sounds/tones.txt");
    std::vector<std::string> faults;
    for (const SoundFile& file : readFiles(sources / "sounds/files.txt"))
        if (tones.of(file.folder, file.name).name == "*")
            faults.push_back("sounds/tones.txt: nothing tells how " + file.folder + file.name + " sounds");
    return faults;
}

std::vector<std::string> silentGoods(const std::filesystem::path& sources, const Tables& tables) {
    const std::vector<SoundFile> files = readFiles(sources / "sounds/files.txt");
    std::vector<std::string> faults;
    for (pugi::xml_node row : tables.root("props/props").children()) {
        const std::string folder = row.child("sound").attribute("soundType").value();
        // The attribute has to end in a slash as the folders do: "axe/" fits "melee/axe/" but not
        // "melee/poleaxe/".
        const auto isThere = [&](const SoundFile& file) { return ("/" + file.folder).ends_with("/" + folder); };
        if (!folder.empty() && std::ranges::none_of(files, isThere))
            faults.push_back("sounds/files.txt: no " + folder + ", by which " + row.attribute("name").value() +
                             " sounds");
    }
    return faults;
}
