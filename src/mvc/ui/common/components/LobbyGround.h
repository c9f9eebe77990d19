#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// The lobby's ground over the whole stage, for a view that lies there while the lobby is closed, as a result.
class LobbyGround : public Sprite {
public:
    /// Below that view, which is on the stage; again when it has moved among the others there. Goes with it.
    static void layBelow(const Ref<DisplayObject>& view);

    LobbyGround();

private:
    void onStage(Stage& stage) override;
    void fill();
    void onGone() { leaveParent(); }

    WeakRef<DisplayObject> view_;
};

} // namespace qm
