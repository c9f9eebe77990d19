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
    int floats; // to each vertex
    std::vector<float> numbers;

    Ref<ByteArray> bytes() const; // as the GPU takes them
};

/// Triangles: 32-bit indices into vertices. Nothing reaches the GPU before `requestUpload`.
class Geometry : public Object {
public:
    explicit Geometry(std::vector<uint32_t> indices = {});

    int32_t id;
    std::vector<uint32_t> indices;
    Ref<ByteArray> indexBytes() const;

    /// Throws `ArgumentError` when the number of vertices is another than that of the streams before.
    const Ref<VertexData>& addStream(VertexInput3D input, int floats, std::vector<float> numbers);
    const std::vector<Ref<VertexData>>& streams() const { return streams_; }
    Ref<VertexData> stream(VertexInput3D input) const; // empty when there is none
    size_t vertexCount() const;

    /// x, y, z of each vertex.
    std::span<const float> positions() const;
    Vector3 position(uint32_t vertex) const;
    const std::optional<Bounds>& bounds() const; // around all vertices; absent without any

    /// Has `UploadQueues` hand it out; again when it is asked after that.
    void requestUpload();
    void requestFirstUpload() { // for who asks in every picture
        if (!requested_) requestUpload();
    }
    /// Has the stream's new numbers sent.
    void markChanged(const Ref<VertexData>& stream);

    /// The quads that sprites, strips and particles of this worker share; asks for its upload by itself.
    static const Ref<Geometry>& quads();

private:
    friend class UploadQueues;
    friend class collider::TriangleTree;
    std::vector<Ref<VertexData>> streams_;
    bool requested_ = false, waiting_ = false;                        // ever; for being handed out
    mutable std::optional<Bounds> bounds_;                            // once asked for
    mutable std::shared_ptr<const collider::TriangleTree> triangles_; // the collider's, until a stream changes
};
