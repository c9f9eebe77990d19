/*
 * Holds the resources that one worker's scene has made until the caller fetches them for sending,
 * first in, first out for each kind. Programs are also remembered by key after they leave their
 * queue, so they aren't queued again.
 */
#include "platform/scene/UploadQueues.h"

#include "platform/core/PerWorker.h"
#include "platform/loop/Worker.h"
#include "platform/scene/Geometry.h"

#include <algorithm>

SceneIds::SceneIds() { start(Worker::current()->isPrimordial() ? DrawData::PRIMORDIAL_IDS : 1); }

SceneIds& SceneIds::instance() { return perWorker<SceneIds>(); }

UploadQueues& UploadQueues::instance() { return perWorker<UploadQueues>(); }

Ref<ByteArray> DrawProgram::vertexBytes() const {
    Ref<ByteArray> bytes = make<ByteArray>();
    bytes->writeUint32(key.number());
    return bytes;
}

template <class T>
static Ref<T> next(std::deque<Ref<T>>& queue) {
    if (queue.empty()) return {};
    Ref<T> first = std::move(queue.front());
    queue.pop_front();
    return first;
}

Ref<Geometry> UploadQueues::nextGeometry() {
    Ref<Geometry> geometry = next(geometries_);
    // The flag follows the main queue only; taking a wire geometry leaves it alone.
    if (geometry) geometry->waiting_ = false;
    return geometry;
}
Ref<Geometry> UploadQueues::nextWireGeometry() { return next(wires_); }
Ref<VertexData> UploadQueues::nextChangedStream() { return next(changed_); }
Ref<DrawProgram> UploadQueues::nextProgram() { return next(programs_); }
Ref<Sound3D> UploadQueues::nextSound() { return next(sounds_); }

void UploadQueues::add(const Ref<Geometry>& geometry) { geometries_.push_back(geometry); }
void UploadQueues::addWire(const Ref<Geometry>& geometry) { wires_.push_back(geometry); }
void UploadQueues::addChanged(const Ref<VertexData>& stream) {
    // A stream changed three times before it is fetched is queued once. After that, it can be
    // queued again.
    if (std::find(changed_.begin(), changed_.end(), stream) == changed_.end()) changed_.push_back(stream);
}
void UploadQueues::add(const Ref<Sound3D>& sound) { sounds_.push_back(sound); }

int32_t UploadQueues::program(const DrawData::ProgramKey& key) {
    // The 0 is a placeholder, replaced below if the key is new. If ids start at 1, two new keys
    // get 1 and 2; asking for the first again returns 1 and queues nothing.
    auto [known, fresh] = known_.try_emplace(key.number(), 0);
    if (fresh) {
        Ref<DrawProgram> program = make<DrawProgram>();
        known->second = program->id = SceneIds::instance().program++;
        program->key = key;
        programs_.push_back(program);
    }
    return known->second;
}
