/*
 * Masks forbidden words and draws random character names, both from word lists held per worker.
 * The replace methods mask the words of their list, strip markup and mask again if stripping
 * changed the text, while isValidity only searches. The name methods pick a given-name list by one
 * or two draws, and nameWith joins a family name and a given name from it. The fill methods have
 * to run first: with empty lists nothing is masked and names come out empty.
 */
#include "config/ShieldConfig.h"

#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/data/Xml.h"
#include "platform/services/Random.h"
#include "util/StringUtil.h"

namespace qm {

// --- ShieldConfig ------------------------------------------------------------------------------------------------

namespace {

std::vector<std::string> wordsOf(const Xml& file) {
    std::vector<std::string> words = StringUtil::wordList(file.text());
    // An empty word is found in any text, so a single one would make isValidity refuse everything.
    std::erase(words, "");
    return words;
}

size_t lineEnd(std::string_view text, size_t from) {
    size_t end = text.size();
    // For an absent mark find returns npos, the largest size_t, so min keeps the end found so far.
    for (std::string_view mark : {"\n", "\r", "\u2028", "\u2029"}) end = std::min(end, text.find(mark, from));
    return end;
}

/// On each line all from the first "<" to the last ">" behind it.
std::string withoutTags(std::string_view text) {
    std::string kept;
    for (size_t at = 0; at < text.size();) {
        size_t end = lineEnd(text, at);
        std::string_view line = text.substr(at, end - at);
        size_t open = line.find('<'), close = line.rfind('>');
        // "a<b>c<d>e" becomes "ae", the c included. In "a > b < c" the last ">" stands before the
        // first "<", so the line stays whole.
        if (open != std::string_view::npos && close != std::string_view::npos && close > open)
            kept.append(line.substr(0, open)).append(line.substr(close + 1));
        else kept.append(line);
        // The step below copies the line end and moves on by at least one byte, so the loop also
        // ends when lines are empty.
        at = end;
        if (at < text.size()) kept += text[at++]; // what a longer line end has left begins the next line
    }
    return kept;
}

std::string masked(std::string text, const std::vector<std::string>& words) {
    // Each word is sought in the result of those before it, so list order matters: with "ab" ahead
    // of "abc", the text "abc" becomes "***c".
    for (const std::string& word : words)
        if (text.find(word) != std::string::npos) text = replaceAll(text, word, "***");
    return text;
}

std::string cleaned(std::string_view text, const std::vector<std::string>& words) {
    // With the word "bad", "b<i>ad" passes the first masking, turns into "bad" without the tag and
    // is masked the second time.
    std::string once = masked(std::string(text), words), plain = withoutTags(once);
    return plain == once ? once : masked(plain, words); // a tag may have parted a word
}

} // namespace

ShieldConfig::Statics& ShieldConfig::s() { return perWorker<Statics>(); }
void ShieldConfig::fill(const Xml& file) { s().shield = wordsOf(file); }
void ShieldConfig::fill2(const Xml& file) { s().shield2 = wordsOf(file); }

std::string ShieldConfig::replace(std::string_view text) { return cleaned(text, s().shield); }
std::string ShieldConfig::replace2(std::string_view text) { return cleaned(text, s().shield2); }

bool ShieldConfig::isValidity(std::string_view text) {
    auto holds = [text](const std::string& word) { return text.find(word) != std::string_view::npos; };
    return std::none_of(s().shield.begin(), s().shield.end(), holds);
}

// --- RandomNameConfig --------------------------------------------------------------------------------------------

namespace {

std::string drawn(const std::vector<std::string>& names) {
    // The place is in range as long as random() stays below 1: with 4 names, 0.99 gives 3.96 and
    // so place 3. An empty list uses up a draw too, but is never indexed.
    double place = Random::random() * static_cast<double>(names.size());
    return names.empty() ? "" : names[static_cast<size_t>(place)];
}

std::string nameWith(const std::vector<std::string>& givenNames) {
    // Drawn in a statement of its own, because C++ leaves the order of the two operands of + open
    // and the sequence of draws would then depend on the compiler.
    std::string given = drawn(givenNames);
    return drawn(RandomNameConfig::s().families) + given;
}

} // namespace

RandomNameConfig::Statics& RandomNameConfig::s() { return perWorker<Statics>(); }

void RandomNameConfig::fill(const Xml& file) {
    auto names = [&file](std::string_view element) { return StringUtil::wordList(file.child(element).text()); };
    // The values go in by position, so their order has to match the members of Statics.
    s() = {names("family"), names("maleName1"), names("maleName2"), names("femaleName1"), names("femaleName2")};
}

std::string RandomNameConfig::getName() { return Random::random() >= 0.5 ? getFemaleName() : getMaleName(); }
std::string RandomNameConfig::getMaleName() { return Random::random() >= 0.5 ? getMaleName1() : getMaleName2(); }
std::string RandomNameConfig::getFemaleName() { return Random::random() >= 0.5 ? getFemaleName1() : getFemaleName2(); }
std::string RandomNameConfig::getMaleName1() { return nameWith(s().maleName1); }
std::string RandomNameConfig::getMaleName2() { return nameWith(s().maleName2); }
std::string RandomNameConfig::getFemaleName1() { return nameWith(s().femaleName1); }
std::string RandomNameConfig::getFemaleName2() { return nameWith(s().femaleName2); }

} // namespace qm
