#pragma once
#include "platform/core/ByteArray.h"

namespace qm {

/// Sends what a frame's network section asks for: the logic worker has no connection of its own.
class QMNetDataHandler : public Object {
public:
    static QMNetDataHandler& instance();
    /// Reads at the buffer's position. Without the section there it reads nothing.
    void decodeAndHandle(ByteArray& frame);
};

} // namespace qm
