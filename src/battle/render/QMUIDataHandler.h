#pragma once
#include "platform/core/ByteArray.h"

namespace qm {

/// Passes the records of a frame's HUD section to the HUD, to the views over the HUD (tips, chat, menu), to the
/// training course and to the result screen.
class QMUIDataHandler : public Object {
public:
    static QMUIDataHandler& instance();
    /// Reads the HUD section, which begins at the buffer's position. Does nothing if the frame has none.
    void decodeAndHandle(ByteArray& frame);
};

} // namespace qm
