/*
 * Plays impact sounds from pools made in advance: `init` fills them, and each hit takes the next
 * recording in turn, then an idle copy of it. Until `init` has run the pools are empty, and a hit
 * makes no sound.
 */
#include "battle/logic/sound/QMHitWallSound.h"

#include "config/ResourceUrl.h"
#include "platform/core/Text.h"
#include "platform/scene/Node3D.h"

#include <cmath>

namespace qm {

template <size_t count>
void QMHitWallSound::Choice<count>::fill(const std::string& files, size_t copies, double scale) {
    for (size_t i = 0; i < count; ++i) {
        // Recordings count from 1 while `i` counts from 0, so the five bullet files are hit1.mp3
        // to hit5.mp3.
        const std::string url = ResourceUrl::weaponSound() + files + toText(static_cast<int32_t>(i) + 1) + ".mp3";
        while (pools[i].size() < copies) pools[i].push_back(getSound3D(url, scale));
    }
}
template <size_t count>
Ref<Sound3D> QMHitWallSound::Choice<count>::take() {
    const Sounds& pool = pools[next];
    // Wraps around: with two recordings `next` goes 0, 1, 0.
    next = (next + 1) % count;
    return free(pool);
}

void QMHitWallSound::init() {
    _bullet.fill("others/hit/bullet/hit", 3, 1000);
    _dagger.fill("others/hit/knife/hitwall", 4, 800);
}
void QMHitWallSound::stopAll() {
    for (const Sounds& pool : _bullet.pools) stop(pool);
    for (const Sounds& pool : _dagger.pools) stop(pool);
}

// Drops the fractions towards zero, so -12.7 becomes -12 and not -13.
static Vector3 wholeUnits(const Vector3& place) {
    return {std::trunc(place.x), std::trunc(place.y), std::trunc(place.z)};
}
void QMHitWallSound::playBulletHitWall(const Vector3& place) { playAt(_bullet.take(), wholeUnits(place), 6); }
void QMHitWallSound::playDaggerHitWall(const Vector3& place) { playAt(_dagger.take(), wholeUnits(place), 4); }

} // namespace qm
