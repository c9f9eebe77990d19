#pragma once
#include "platform/core/ByteArray.h"

namespace qm {

/// Applies a frame's status section: to the copies that the render side keeps, to the sounds and to the battle's links.
class QMStatusDataHandler : public Object {
public:
    static QMStatusDataHandler& instance();
    /// Reads the status section, which begins at the buffer's position. Does nothing if the frame has none.
    void decodeAndHandle(ByteArray& frame);
};

} // namespace qm
