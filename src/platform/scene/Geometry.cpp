/*
 * Keeps a geometry's vertex streams and triangle indices, gives each geometry and stream its own
 * id and queues them for upload. Streams of one geometry must describe equally many vertices,
 * because the vertex count is taken from the first alone. Bounds are worked out from the positions
 * on demand and then kept, so after writing into a stream's numbers call `markChanged`, or the old
 * bounds stay in use.
 */
#include "platform/scene/Geometry.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/UploadQueues.h"

#include <cstring>

template <class T>
static Ref<ByteArray> bytesOf(const std::vector<T>& numbers) {
    std::vector<uint8_t> bytes(numbers.size() * sizeof(T));
    // `data()` of an empty vector may be null, which `memcpy` doesn't allow even for zero bytes.
    if (!bytes.empty()) std::memcpy(bytes.data(), numbers.data(), bytes.size());
    return make<ByteArray>(std::move(bytes));
}

VertexData::VertexData(VertexInput3D input, int floats, std::vector<float> numbers)
    : id(SceneIds::instance().stream++), input(input), floats(floats), numbers(std::move(numbers)) {}

Ref<ByteArray> VertexData::bytes() const { return bytesOf(numbers); }

Geometry::Geometry(std::vector<uint32_t> indices) : id(SceneIds::instance().geometry++), indices(std::move(indices)) {}

Ref<ByteArray> Geometry::indexBytes() const { return bytesOf(indices); }

const Ref<VertexData>& Geometry::addStream(VertexInput3D input, int floats, std::vector<float> numbers) {
    size_t each = static_cast<size_t>(floats);
    // The test for `floats` comes first, so the remainder is never taken by zero. With 3 floats
    // per vertex, 10 numbers leave a remainder of 1 and are refused.
    if (floats < 1 || numbers.size() % each != 0) throw ArgumentError("broken vertex stream");
    if (!streams_.empty() && numbers.size() / each != vertexCount())
        throw ArgumentError("vertex streams of two lengths");
    // The result refers into `streams_`. Copy it before adding another stream, which may move the
    // elements.
    return streams_.emplace_back(make<VertexData>(input, floats, std::move(numbers)));
}

Ref<VertexData> Geometry::stream(VertexInput3D input) const {
    for (const Ref<VertexData>& stream : streams_)
        if (stream->input == input) return stream;
    return {};
}

size_t Geometry::vertexCount() const {
    return streams_.empty() ? 0 : streams_[0]->numbers.size() / static_cast<size_t>(streams_[0]->floats);
}

std::span<const float> Geometry::positions() const {
    Ref<VertexData> data = stream(VertexInput3D::position);
    return data ? std::span<const float>(data->numbers) : std::span<const float>();
}

Vector3 Geometry::position(uint32_t vertex) const {
    std::span<const float> all = positions();
    size_t at = size_t{vertex} * 3;
    // Vertex 2 starts at 6 and needs the numbers 6 to 8, so at least 9 must be there. Without a
    // position stream every vertex is refused.
    if (at + 2 >= all.size()) throw RangeError("no such vertex");
    return {all[at], all[at + 1], all[at + 2]};
}

const std::optional<Bounds>& Geometry::bounds() const {
    std::span<const float> all = positions();
    if (bounds_ || all.size() < 3) return bounds_;
    Vector3 first{all[0], all[1], all[2]};
    // Starts at the first vertex and not at the origin, which would otherwise be counted into the
    // box.
    bounds_ = Bounds{first, first};
    for (size_t at = 3; at + 2 < all.size(); at += 3) bounds_->add({all[at], all[at + 1], all[at + 2]});
    return bounds_;
}

void Geometry::requestUpload() {
    if (waiting_) return;
    requested_ = waiting_ = true;
    UploadQueues::instance().add(Ref<Geometry>(this));
}

void Geometry::markChanged(const Ref<VertexData>& stream) {
    // Both caches are dropped whichever stream changed, and even if nothing was uploaded yet.
    bounds_.reset();
    triangles_.reset();
    // Changes before the first upload needn't be queued, because that upload sends all streams.
    if (requested_) UploadQueues::instance().addChanged(stream);
}

// --- The shared quads --------------------------------------------------------------------------------------------

struct SharedQuads {
    Ref<Geometry> geometry = make<Geometry>();
    SharedQuads() {
        std::vector<float> corners;
        for (uint32_t quad = 0; quad < DrawData::QUADS; ++quad) {
            for (auto [x, y] : {std::pair{-1.0F, -1.0F}, {1.0F, -1.0F}, {-1.0F, 1.0F}, {1.0F, 1.0F}})
                corners.insert(corners.end(), {x, y, static_cast<float>(quad)});
            uint32_t first = quad * 4;
            // The triangles 0, 2, 1 and 1, 2, 3 share the edge from 1 to 2 and turn the same way.
            // Quad 1 uses 4, 6, 5 and 5, 6, 7.
            geometry->indices.insert(geometry->indices.end(),
                                     {first, first + 2, first + 1, first + 1, first + 2, first + 3});
        }
        geometry->addStream(VertexInput3D::corner, 3, std::move(corners));
    }
};

const Ref<Geometry>& Geometry::quads() {
    const Ref<Geometry>& geometry = perWorker<SharedQuads>().geometry;
    geometry->requestFirstUpload();
    return geometry;
}
