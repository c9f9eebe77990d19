#pragma once
#include "platform/core/ByteArray.h"

#include <array>

namespace qm {

/// The buffers of the frames, used in turn and read in place by the render side. That side asks for no frame that would
/// reach the buffer in its hands, so nobody waits here.
class QMRenderDataSync {
public:
    static constexpr int bufferNum = 3;

    void initRenderDataBufferList() {
        for (Ref<ByteArray>& buffer : buffers_) {
            buffer = make<ByteArray>();
            buffer->setShareable(true);
            buffer->setEndian(Endian::little);
        }
        free_ = 0;
    }
    Ref<ByteArray> getCurrentFreeByteArray() {
        Ref<ByteArray> buffer = buffers_.at(free_);
        free_ = (free_ + 1) % bufferNum;
        return buffer;
    }

private:
    std::array<Ref<ByteArray>, bufferNum> buffers_;
    size_t free_ = 0;
};

} // namespace qm
