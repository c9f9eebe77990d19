/*
 * Copies index and vertex bytes into GPU buffers and derives from them what a draw has to check:
 * how many vertices the indices need, how many a stream has, and whether texture coordinates leave
 * 0 to 1. `setData` computes these values anew each time, so they fit the buffer. The constructors
 * call it before they register the stream, so one with broken data isn't added.
 */
#include "platform/render/Streams.h"

#include "platform/core/Errors.h"
#include "platform/gpu/Buffer.h"

#include <cstring>

static std::vector<uint8_t> copyOf(const Ref<ByteArray>& bytes) {
    if (!bytes) return {};
    std::span<const uint8_t> all = bytes->view();
    return {all.begin(), all.end()};
}

// --- Indices -----------------------------------------------------------------------------------------------------

IndexStream::IndexStream(int32_t id, const Ref<ByteArray>& bytes, int count)
    : RenderResource(id), buffer_(make<Buffer>(Buffer::Kind::indices)) {
    setData(bytes, count);
    Registry<IndexStream>::instance().add(Ref<IndexStream>(this));
}
IndexStream::~IndexStream() = default;

void IndexStream::setData(const Ref<ByteArray>& bytes, int count) {
    std::vector<uint8_t> data = copyOf(bytes);
    // Keeps the loop below within the data: 10 bytes hold two whole indices, so a count of 3
    // throws. Nothing has changed yet at this point, so the old indices stay valid.
    if (count < 0 || static_cast<size_t>(count) > data.size() / 4) throw ArgumentError("broken index stream");
    count_ = static_cast<uint32_t>(count);
    vertices_ = 0;
    for (size_t i = 0; i < count_; ++i) {
        uint32_t index;
        std::memcpy(&index, &data[i * 4], 4);
        // The largest index plus one: 0, 2 and 5 need 6 vertices. In 32 bits, the highest index
        // plus one would wrap to 0. Without indices the result is 0.
        vertices_ = std::max(vertices_, uint64_t{index} + 1);
    }
    buffer_->setData(std::move(data));
}

Buffer* IndexStream::buffer() {
    use();
    return buffer_.get();
}

AnyRegistry& IndexStream::registry() const { return Registry<IndexStream>::instance(); }
void IndexStream::send() { buffer_->upload(); }
void IndexStream::drop() { buffer_->release(); }

// --- Vertices ----------------------------------------------------------------------------------------------------

VertexStream::VertexStream(int32_t id, const Ref<ByteArray>& bytes, int vertices, int floatsPerVertex)
    : RenderResource(id), buffer_(make<Buffer>(Buffer::Kind::vertices)), floats_(floatsPerVertex) {
    // Must come before `setData`, which divides by this number.
    if (floats_ < 1 || floats_ > 4) throw ArgumentError("a vertex attribute has one to four floats");
    setData(bytes);
    // The bytes may hold more vertices than announced, but not fewer: 48 bytes with three floats
    // each make 48 / 4 / 3 = 4.
    if (vertices < 0 || vertices_ < static_cast<uint64_t>(vertices)) throw ArgumentError("broken vertex stream");
    Registry<VertexStream>::instance().add(Ref<VertexStream>(this));
}
VertexStream::~VertexStream() = default;

void VertexStream::setData(const Ref<ByteArray>& bytes) {
    std::vector<uint8_t> data = copyOf(bytes);
    vertices_ = data.size() / 4 / static_cast<size_t>(floats_);
    repeats_ = false;
    // Only attributes of two floats count as texture coordinates. The margin of 0.001 forgives
    // rounding: 1.0005 doesn't count as repeating, 1.2 does and ends the search.
    for (size_t i = 0; floats_ == 2 && i + 4 <= data.size() && !repeats_; i += 4) {
        float number;
        std::memcpy(&number, &data[i], 4);
        repeats_ = number < -0.001F || number > 1.001F;
    }
    buffer_->setData(std::move(data));
}

Buffer* VertexStream::buffer() {
    // Without this mark, `uploadInUse` would skip the stream after a refresh.
    use();
    return buffer_.get();
}

AnyRegistry& VertexStream::registry() const { return Registry<VertexStream>::instance(); }
void VertexStream::send() { buffer_->upload(); }
void VertexStream::drop() { buffer_->release(); }
