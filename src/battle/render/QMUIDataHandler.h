#pragma once
#include "platform/core/ByteArray.h"

namespace qm {

/// Leads a frame's HUD section to HUD, overlay, training course and result screen.
class QMUIDataHandler : public Object {
public:
    static QMUIDataHandler& instance();
    /// Reads at the buffer's position. Without the section there it reads nothing.
    void decodeAndHandle(ByteArray& frame);
};

} // namespace qm
