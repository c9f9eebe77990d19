#pragma once
#include "platform/core/ByteArray.h"

#include <array>

namespace qm {

/// The buffers of the frames, used in turn. The render side reads them in place. It never requests so many frames that
/// the buffer it is reading would be overwritten, so no lock is needed.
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
