/*
 * Reads language files into sorted maps and adds two of them to the resource tree: the interface's
 * texts, to which the tables contribute, and those of the activities. One reader serves both. The
 * readTexts() that takes tables also supplies checkTexts.cpp and the HUD with texts.
 */
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include "platform/core/Errors.h"
#include "platform/core/Text.h"
#include "platform/data/Json.h"

#include <set>

namespace fs = std::filesystem;

namespace {

using Texts = std::map<std::string, std::string>;

/// Reads files of lines "key = text"; "#" begins a comment.
void readTexts(const fs::path& folder, Texts& texts) {
    std::set<fs::path> files;
    // Doesn't descend, so the files in lang/act stay out of the interface's texts.
    for (auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".txt") files.insert(entry.path());
    for (const fs::path& file : files) {
        int number = 0;
        for (const std::string& line : split(readFile(file), "\n")) {
            ++number;
            // A "#" begins a comment only as the line's first character.
            if (line.empty() || line[0] == '#') continue;
            std::string place = file.string() + ":" + std::to_string(number) + ": ";
            // Cuts at the first "=", so a text may contain more of them.
            size_t equals = line.find('=');
            if (equals == std::string::npos) throw FormatError(place + "no \"=\"");
            std::string key = trim(line.substr(0, equals));
            // Also catches a key from another file or from the tables, since they share one map.
            if (!texts.try_emplace(key, trim(line.substr(equals + 1))).second)
                throw FormatError(place + key + " is written twice");
        }
    }
}

/// Adds a language file twice under the same version: compressed, and as plain JSON, which edition 12 of the client
/// requests.
void addLanguage(const std::string& name, const std::string& key, const Texts& texts, ResourceTree& tree) {
    Value object = Value::record();
    for (auto& [text, what] : texts) object.set(text, what);
    std::string content = json::write(object);
    std::string version = tree.addFile("assets/" + name, ".qmdt", tree.keepPacked(content));
    // Takes over the version of the packed file, which therefore has to be added first.
    tree.addFile("assets/" + name, ".json", tree.keep(content), version);
    tree.versions["version"][key] = version;
}

} // namespace

Texts readTexts(const fs::path& sources, const Tables& tables) {
    Texts texts = tables.texts;
    readTexts(sources / "lang", texts);
    return texts;
}

void makeLanguage(const fs::path& sources, const Tables& tables, ResourceTree& tree) {
    Texts activities;
    readTexts(sources / "lang/act", activities);
    addLanguage("res_zh", "language", readTexts(sources, tables), tree);
    addLanguage("act_zh", "actLanguage", activities, tree);
}
