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
    uint32_t count() const { return count_; }
    uint64_t vertices() const { return vertices_; } // that there must be

    Buffer* buffer(); // for drawing

protected:
    AnyRegistry& registry() const override;
    void send() override;
    void drop() override;

private:
    Ref<Buffer> buffer_;
    uint32_t count_ = 0;
    uint64_t vertices_ = 0;
};

/// One attribute of the vertices, in 32-bit floats.
class VertexStream : public RenderResource {
public:
    static constexpr bool HELD = true;
    VertexStream(int32_t id, const Ref<ByteArray>& bytes, int vertices, int floatsPerVertex);
    ~VertexStream() override;

    void setData(const Ref<ByteArray>& bytes); // for all vertices
    uint64_t vertices() const { return vertices_; }
    int floatsPerVertex() const { return floats_; }
    bool repeats() const { return repeats_; } // as places in a picture, some lie outside of it

    Buffer* buffer(); // for drawing

protected:
    AnyRegistry& registry() const override;
    void send() override;
    void drop() override;

private:
    Ref<Buffer> buffer_;
    int floats_;
    bool repeats_ = false;
    uint64_t vertices_ = 0;
};
