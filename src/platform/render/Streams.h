#pragma once
#include "platform/core/ByteArray.h"
#include "platform/render/Registry.h"

class Buffer;

// Geometry as it comes from the scene half, under the ids that it gave. Making one registers it.

/// 32-bit indices, three to a triangle.
class IndexStream : public RenderResource {
public:
    static constexpr bool HELD = true;
    IndexStream(int32_t id, const Ref<ByteArray>& bytes, int count);
    ~IndexStream() override;

    void setData(const Ref<ByteArray>& bytes, int count);
    int count() const { return count_; }
    /// How many vertices there must be.
    int64_t vertices() const { return vertices_; }
    void dispose() override;

protected:
    void send() override;
    void drop() override;

private:
    friend class View3D;
    Ref<Buffer> buffer_;
    int count_ = 0;
    int64_t vertices_ = 0;
};

/// One attribute of the vertices, in 32-bit floats.
class VertexStream : public RenderResource {
public:
    static constexpr bool HELD = true;
    VertexStream(int32_t id, const Ref<ByteArray>& bytes, int vertices, int floatsPerVertex);
    ~VertexStream() override;

    /// New numbers for all vertices.
    void setData(const Ref<ByteArray>& bytes);
    int vertices() const { return vertices_; }
    int floatsPerVertex() const { return floats_; }
    void dispose() override;

protected:
    void send() override;
    void drop() override;

private:
    friend class View3D;
    Ref<Buffer> buffer_;
    int vertices_ = 0, floats_;
};
