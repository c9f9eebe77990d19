/*
 * Plays a burst as three sounds in sequence, the first at once and the others from timers on the
 * event loop. The timers outlast the call to `playBang`, so each checks when it fires whether its
 * part should still be heard.
 */
#include "battle/logic/sound/QMElectricGrenadeSound.h"

#include "battle/logic/QMBattle.h"
#include "platform/scene/Node3D.h"

namespace qm {

void QMElectricGrenadeSound::init(const std::string& soundType) {
    _beginSound = soundOf(soundType + "explosion_start.mp3", 2500);
    _loopSound = soundOf(soundType + "electric_black_hole.mp3", 2500);
    _endSound = soundOf(soundType + "explosion_end.mp3", 2500);
}
void QMElectricGrenadeSound::stopAll() {
    QMRegularGrenadeSound::stopAll();
    for (const auto& sound : {_beginSound, _loopSound, _endSound}) stop(sound);
}
void QMElectricGrenadeSound::dispose() {
    QMRegularGrenadeSound::dispose();
    _beginSound = _loopSound = _endSound = nullptr;
}

void QMElectricGrenadeSound::playBang(const Vector3& place, const Ref<Node3D>& srcObj) {
    using Part = void (QMElectricGrenadeSound::*)(const Vector3&, const Ref<Node3D>&);
    const auto later = [&](int64_t ms, Part part) {
        // The weak reference keeps a waiting timer from holding this object alive. `place` and
        // `srcObj` are copied, since the caller's own may be gone by then.
        EventLoop::current().after(ms, [self = WeakRef<QMElectricGrenadeSound>(Ref(this)), part, place, srcObj] {
            const Ref<QMElectricGrenadeSound> sound = self.lock();
            const Ref<QMBattle>& battle = QMBattle::s()._instance;
            // A part is dropped if this object is gone or the battle is ending; with no battle at
            // all it is still played.
            if (sound && !(battle && battle->ending)) (*sound.*part)(place, srcObj);
        });
    };
    playBegin(place, srcObj);
    // Both delays count from the start of the burst, so the middle part has 3700 ms before the end
    // part stops it.
    later(300, &QMElectricGrenadeSound::playLoop);
    later(4000, &QMElectricGrenadeSound::playEnd);
}
void QMElectricGrenadeSound::playBegin(const Vector3& place, const Ref<Node3D>& srcObj) {
    playAt(_beginSound, place, 4, srcObj);
}
void QMElectricGrenadeSound::playLoop(const Vector3& place, const Ref<Node3D>& srcObj) {
    playAt(_loopSound, place, 8, srcObj);
}
void QMElectricGrenadeSound::playEnd(const Vector3& place, const Ref<Node3D>& srcObj) {
    stop(_loopSound);
    playAt(_endSound, place, 4, srcObj);
}

} // namespace qm
