#pragma once
#include "platform/core/ByteArray.h"

namespace qm {

/// Applies a frame's status section: updates what the render side knows of players, monsters, camera and bomb, plays
/// the sounds, and tells the network session which players have joined or left.
class QMStatusDataHandler : public Object {
public:
    static QMStatusDataHandler& instance();
    /// Reads the status section, which begins at the buffer's position. Does nothing if the frame has none.
    void decodeAndHandle(ByteArray& frame);
};

} // namespace qm
