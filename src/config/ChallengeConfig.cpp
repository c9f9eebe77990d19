/*
 * Empties the stage table and rebuilds it from the file's children, each under its id as text.
 */
#include "config/ChallengeConfig.h"

#include "mvc/vo/challenge/ChallengeLevel.h"

namespace qm {

void ChallengeConfig::fill(const Xml& file) {
    s().challenges = {};
    for (const Xml& element : file.children()) {
        Ref<ChallengeLevel> level = ChallengeLevel::valueOfXML(element);
        s().challenges.push(toText(level->id), level);
    }
}

} // namespace qm
