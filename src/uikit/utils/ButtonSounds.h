#pragma once

namespace qm {

/// What all buttons sound like.
struct ButtonSounds {
    static void over();
    static void down();
};

} // namespace qm
