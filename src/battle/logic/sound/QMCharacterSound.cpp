/*
 * Gives the kinds of characters their common parts: the endless step sound, file loading below the
 * character folder, and the choice of a kill sound by count.
 */
#include "battle/logic/sound/QMCharacterSound.h"

#include "battle/logic/sound/QMBattleSoundController.h"
#include "config/ResourceUrl.h"
#include "platform/core/Text.h"
#include "platform/scene/Node3D.h"

#include <algorithm>

namespace qm {

void QMCharacterSound::pauseStep() {
    if (_stepSound) QMBattleSoundController::instance().pauseObjectSound(_stepSound);
}
void QMCharacterSound::stopStep() { stop(_stepSound); }

void QMCharacterSound::playStepEndlessly(const Vector3& place, const Model& model, double volume) {
    // While the step sound is playing a call changes nothing, so repeated calls do not restart it.
    if (_stepSound && !_stepSound->playing()) playAt(_stepSound, place, volume, model, ENDLESS);
}

Ref<Sound3D> QMCharacterSound::soundOf(const std::string& file, double scale) {
    return getSound3D(ResourceUrl::characterSound() + file, scale);
}

QMCharacterSound::Sounds QMCharacterSound::killSounds(const std::string& folder) {
    Sounds kills;
    for (int32_t number = 1; number <= 8; ++number)
        kills.push_back(soundOf(folder + "kill" + toText(number) + ".mp3", 500));
    return kills;
}
const Ref<Sound3D>& QMCharacterSound::killSound(const Sounds& kills, int32_t count) {
    // Count 3 gives entry 2, "kill3.mp3"; 0 gives the first and 12 the eighth. `at` throws on an
    // empty list, so callers check that first.
    return kills.at(static_cast<size_t>(std::clamp(count, 1, 8) - 1));
}

} // namespace qm
