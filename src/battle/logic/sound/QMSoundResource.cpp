/*
 * Makes, places and stops sounds for the sound sets. `getSound3D` just builds a sound, while
 * playing and stopping go through the one battle mixer.
 */
#include "battle/logic/sound/QMSoundResource.h"

#include "battle/logic/sound/QMBattleSoundController.h"
#include "platform/scene/Node3D.h"

#include <algorithm>

namespace qm {

Ref<Sound3D> QMSoundResource::getSound3D(const std::string& url, double scale, double volume,
                                         const Ref<Node3D>& listener) {
    if (url.empty()) return {};
    return make<Sound3D>(url, listener, volume, scale);
}

void QMSoundResource::playAt(const Ref<Sound3D>& sound, const Vector3& place, double volume,
                             const Ref<Node3D>& followed, int loops) {
    if (!sound) return; // null after `dispose`
    // The mixer isn't told the place, so the sound must carry it before it is handed over.
    sound->x = place.x, sound->y = place.y, sound->z = place.z;
    QMBattleSoundController::instance().playObjectSound(sound, volume, followed, loops);
}

void QMSoundResource::stop(const Ref<Sound3D>& sound) { QMBattleSoundController::instance().stopObjectSound(sound); }
void QMSoundResource::stop(const Sounds& sounds) {
    for (const Ref<Sound3D>& sound : sounds) stop(sound);
}

Ref<Sound3D> QMSoundResource::free(const Sounds& sounds) {
    if (sounds.empty()) return {};
    // Calls `playing` on the entries up to the first idle one, so the list mustn't hold null. With
    // the first of three busy and the second idle, the second is returned.
    auto idle = std::ranges::find_if(sounds, [](const Ref<Sound3D>& sound) { return !sound->playing(); });
    return idle == sounds.end() ? sounds.front() : *idle;
}

} // namespace qm
