#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// Covers the whole stage with the lobby's ground. Views that show while the lobby is closed, as results do, lie on it.
class LobbyGround : public Sprite {
public:
    /// Lays a ground below that view, which must be on the stage. The ground leaves the stage together with the view. Call it
    /// again when the view has got another place among its neighbours.
    static void layBelow(const Ref<DisplayObject>& view);

    LobbyGround();

private:
    void onStage(Stage& stage) override;
    void fill();
    void onGone() { leaveParent(); }

    WeakRef<DisplayObject> view_;
};

} // namespace qm
