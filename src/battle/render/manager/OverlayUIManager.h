#pragma once
#include "platform/core/Ref.h"

class Stage;

namespace qm {

/// The battle's HUD, on the 2D layer between the 3D view and the display tree.
class OverlayUIManager : public Object {
public:
    static OverlayUIManager& instance();

    void start(const Ref<Stage>& stage); // once a run, when the first GPU context is there
};

} // namespace qm
