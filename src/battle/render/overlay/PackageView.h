#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// The choice of a weapon pack.
class PackageView : public Sprite {
public:
    void onSelectPackIndex(int32_t /*index*/) {} // is now in use; 1 to 5
};

} // namespace qm
