/*
 * Walks the .cpp and .h files below ../src, finds text calls with a regular expression and looks
 * each key up in the texts that readTexts() gathers from the tables and language files. The result
 * has one line per call whose lookup fails, with path, line number and key, in the sorted order of
 * the files.
 */
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include "platform/core/Text.h"

#include <algorithm>
#include <regex>
#include <set>

namespace fs = std::filesystem;

/// Returns the calls in the code whose language key has no text. Only finds keys that are literals, in calls of
/// `getText`, `getLang` and helpers such as `text`. A literal followed by "+" is only the beginning of a key.
std::vector<std::string> missingTexts(const fs::path& sources) {
    std::map<std::string, std::string> texts = readTexts(sources, Tables(sources / "tables"));
    std::set<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(sources / "../src"))
        if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h") files.insert(entry.path());

    // Every alternative begins with g, t, l, s or r, the letters that the search below stops at; a
    // helper with another first letter must have it added there too.
    const std::regex call(
        R"re((?:get(?:Text|Lang)|text|lang|showToast|refuse)\(\s*"([A-Za-z][A-Za-z0-9_]*)"\s*(\+?))re");
    std::vector<std::string> missing;
    for (const fs::path& file : files) {
        std::string code = readFile(file);
        for (size_t at = code.find_first_of("gtlsr"); at != std::string::npos;
             at = code.find_first_of("gtlsr", at + 1)) {
            const char before = at > 0 ? code[at - 1] : ' ', first = code[at];
            const bool asMember = before == '.' || before == ':' || before == '>';
            // Skips letters inside a longer identifier. After ".", ":" or ">" only the "get" calls
            // count.
            if (std::isalnum(before) || before == '_' || (asMember && first != 'g')) continue;
            std::smatch match;
            auto start = code.cbegin() + static_cast<std::ptrdiff_t>(at);
            if (!std::regex_search(start, code.cend(), match, call, std::regex_constants::match_continuous)) continue;
            std::string key = match[1];
            // Finds the first key not less than this one, so for "map_" + id it lands on a key
            // such as "map_1" if one begins so.
            auto found = texts.lower_bound(key);
            bool isHeld =
                found != texts.end() && (match[2].length() ? found->first.starts_with(key) : found->first == key);
            if (isHeld) continue;
            auto line = std::count(code.cbegin(), start, '\n') + 1;
            missing.push_back(fs::relative(file, sources / "..").string() + ":" + std::to_string(line) +
                              ": no text for " + key);
        }
    }
    return missing;
}
