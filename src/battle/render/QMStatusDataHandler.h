#pragma once
#include "platform/core/ByteArray.h"

namespace qm {

/// Applies a frame's status section: to the copies that the render side keeps, to the sounds and to the battle's links.
class QMStatusDataHandler : public Object {
public:
    static QMStatusDataHandler& instance();
    /// Reads this section at the buffer's position. Does nothing if the section isn't there.
    void decodeAndHandle(ByteArray& frame);
};

} // namespace qm
