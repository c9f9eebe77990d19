#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// Shows the progress of the files that `AssetManager` loads before a program begins.
class ILoadingBar {
public:
    virtual ~ILoadingBar() = default;
    virtual void show(const Ref<Sprite>& container) = 0;
    virtual void remove() = 0;
    virtual void setProgress(double share) = 0; // 0 to 1
};

} // namespace qm
