/*
 * Works out how loud a sound of the scene is at its listener and from which side it comes. A new
 * sound enters the registry and the upload queue, and leaves the registry when it dies. `play` and
 * `update` only change figures here, which others read through the getters.
 */
#include "platform/sound/Sound3D.h"

#include "platform/scene/Node3D.h"
#include "platform/scene/UploadQueues.h"
#include "platform/sound/SoundRegistry.h"

#include <algorithm>

Sound3D::Sound3D(std::string url, const Ref<Node3D>& listener, double volume, double scaleDistance)
    : url(std::move(url)),
      id(SoundRegistry::instance().freeId()),
      volume(volume),
      scaleDistance(scaleDistance),
      listener(listener),
      registry_(&SoundRegistry::instance()) {
    registry_->add(*this);
    UploadQueues::instance().add(Ref(this));
}

Sound3D::~Sound3D() { registry_->remove(*this); }

void Sound3D::play(int loops) {
    state_ = PLAYING;
    loops_ = loops;
    muted = false; // it competes anew, by what is heard of it now
    update();
}

void Sound3D::update() {
    if (Ref<Node3D> source = followed.lock()) {
        Vector3 place = source->toGlobal().place();
        x = place.x, y = place.y, z = place.z;
    }
    pan_ = 0;
    realVolume_ = volume;
    Ref<Node3D> ear = listener.lock();
    if (!ear) return;
    Transform head = ear->toGlobal();
    Vector3 way = Vector3{x, y, z} - head.place();
    const double distance = way.length();
    // At the listener's own place there is no direction, so the sound stays centred at its source
    // volume.
    if (!(distance > 0)) return;
    pan_ = std::clamp(way.normalised().dot(head.direction({1, 0, 0}).normalised()), -1.0, 1.0);
    // With a scale of 1000, a distance of 1000 gives a share of 0.5 and a quarter of the volume;
    // 3000 gives a sixteenth.
    const double scale = std::max(scaleDistance, 0.0), share = scale / (scale + distance);
    realVolume_ = volume * share * share;
}
