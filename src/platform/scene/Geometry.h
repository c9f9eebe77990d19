#pragma once
#include "platform/core/ByteArray.h"
#include "platform/scene/DrawData.h"
#include "platform/scene/Vector3.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace collider {
class TriangleTree;
}

/// One attribute of a geometry's vertices.
struct VertexData : Object {
    VertexData(VertexInput3D input, int floats, std::vector<float> numbers);

    int32_t id;
    VertexInput3D input;
    int floats; // per vertex
    std::vector<float> numbers;

    Ref<ByteArray> bytes() const; // `numbers` as the GPU reads them
};

/// Triangles: 32-bit indices into vertices. Nothing reaches the GPU before `requestUpload`.
class Geometry : public Object {
public:
    explicit Geometry(std::vector<uint32_t> indices = {});

    int32_t id;
    std::vector<uint32_t> indices;
    Ref<ByteArray> indexBytes() const;

    /// Adds a vertex attribute. Throws `ArgumentError` if it has more or fewer vertices than the other streams.
    const Ref<VertexData>& addStream(VertexInput3D input, int floats, std::vector<float> numbers);
    const std::vector<Ref<VertexData>>& streams() const { return streams_; }
    Ref<VertexData> stream(VertexInput3D input) const; // null if there is none
    size_t vertexCount() const;

    /// x, y, z of each vertex.
    std::span<const float> positions() const;
    Vector3 position(uint32_t vertex) const;
    const std::optional<Bounds>& bounds() const; // around all vertices; null without vertices

    /// Queues the geometry for upload, unless it is already waiting. A call after the upload makes it upload again.
    void requestUpload();
    void requestFirstUpload() { // only the first call does anything, so it may be called in every frame
        if (!requested_) requestUpload();
    }
    /// To be called after changes of the stream's numbers: uploads them again.
    void markChanged(const Ref<VertexData>& stream);

    /// The quads that all sprites, strips and particles of this worker share. Uploaded at first use.
    static const Ref<Geometry>& quads();

private:
    friend class UploadQueues;
    friend class collider::TriangleTree;
    std::vector<Ref<VertexData>> streams_;
    bool requested_ = false, waiting_ = false; // `requested_`: ever queued for upload; `waiting_`: queued now
    mutable std::optional<Bounds> bounds_;     // cache of `bounds()`
    mutable std::shared_ptr<const collider::TriangleTree> triangles_; // for collisions; kept until a stream changes
};
