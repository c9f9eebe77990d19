/*
 * Keeps one background picture per view on the stage, directly behind that view, and enlarges it
 * until it covers the stage. `layBelow` finds or makes the background; once on the stage, it fits
 * itself now and at each "resize".
 */
#include "mvc/ui/common/components/LobbyGround.h"

#include "loading/LoadManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Stage.h"

namespace qm {

LobbyGround::LobbyGround() { add(LoadManager::getBmp(ContainerView::GROUND)); }

void LobbyGround::layBelow(const Ref<DisplayObject>& view) {
    const Ref<Stage> stage = view->stage();
    Ref<LobbyGround> ground;
    // A background from an earlier call is used again, so the view gets no second listener.
    for (const Ref<DisplayObject>& other : stage->children())
        if (const auto one = other.as<LobbyGround>(); one && one->view_.lock() == view) ground = one;
    if (!ground) {
        ground = make<LobbyGround>();
        ground->view_ = view;
        // Bypasses the widget's own `addEventListener`: widgets drop such listeners before they leave the stage.
        view->DisplayObject::addEventListener("removedFromStage", bind(ground, &LobbyGround::onGone));
    }
    // Must leave before the index is read: with the background at 2 and the view at 3, the view
    // moves down to 2, and inserting at 2 puts the background right below it.
    ground->leaveParent();
    stage->addAt(ground, stage->indexOf(view));
}

void LobbyGround::onStage(Stage& stage) {
    stage.addEventListener("resize", bind(this, &LobbyGround::fill));
    fill();
}

/// Covers the stage to all edges, whatever its shape.
void LobbyGround::fill() {
    const Ref<Stage> on = stage();
    const Rect own = content();
    if (!on || own.empty()) return;
    // The larger factor leaves no gap: 1000 x 500 on a stage of 1200 x 900 gives 1.8, so 1800 x
    // 900 at x = -300.
    const double scale = std::max(on->stageWidth() / own.width, on->stageHeight() / own.height);
    setScale(scale);
    setPosition((on->stageWidth() - own.width * scale) / 2, (on->stageHeight() - own.height * scale) / 2);
}

} // namespace qm
