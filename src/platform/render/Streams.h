#pragma once
#include "platform/core/ByteArray.h"
#include "platform/render/Registry.h"

class Buffer;

// Streams of geometry from the scene half of the engine (`scene/`), which also chooses their ids. The constructors add
// them to their `Registry`.

/// 32-bit indices, three per triangle.
class IndexStream : public RenderResource {
public:
    static constexpr bool HELD = true;
    IndexStream(int32_t id, const Ref<ByteArray>& bytes, int count);
    ~IndexStream() override;

    void setData(const Ref<ByteArray>& bytes, int count);
    uint32_t count() const { return count_; }
    uint64_t vertices() const { return vertices_; } // the number of vertices that the indices require

    Buffer* buffer(); // for drawing: marks the stream as in use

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

    void setData(const Ref<ByteArray>& bytes); // replaces the values of all vertices
    uint64_t vertices() const { return vertices_; }
    int floatsPerVertex() const { return floats_; }
    bool repeats() const { return repeats_; } // whether these are texture coordinates and some lie outside 0 to 1

    Buffer* buffer(); // for drawing: marks the stream as in use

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
