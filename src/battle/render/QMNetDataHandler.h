#pragma once
#include "platform/core/ByteArray.h"

namespace qm {

/// Sends what a frame's network section asks for: the logic worker has no connection of its own.
class QMNetDataHandler : public Object {
public:
    static QMNetDataHandler& instance();
    /// Reads the network section, which begins at the buffer's position. Does nothing if the frame has none.
    void decodeAndHandle(ByteArray& frame);
};

} // namespace qm
