#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// Covers the whole stage with the lobby's background, behind views that show while the lobby is closed, such as
/// results.
class LobbyGround : public Sprite {
public:
    /// Puts a background directly behind `view`, which must be on the stage. The background leaves the stage together
    /// with the view. Call it again when the view's drawing order on the stage has changed.
    static void layBelow(const Ref<DisplayObject>& view);

    LobbyGround();

private:
    void onStage(Stage& stage) override;
    void fill();
    void onGone() { leaveParent(); }

    WeakRef<DisplayObject> view_;
};

} // namespace qm
