/*
 * Works out positions from the stage's current size, so a stage must exist by then.
 */
#include "battle/render/overlay/OverlayPlaces.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"

namespace qm {

void OverlayPlaces::centre(const Ref<DisplayObject>& view, double below) {
    UIManager::instance().keepPlaced(view, [below](DisplayObject& placed) {
        const double height = QMGameEngine::s()._stage->stageHeight();
        centreX(placed);
        // On a stage 1000 high, a view of 200 with `below` 0.1 gets y 400 + 100 = 500.
        placed.setY((height - placed.height()) / 2 + height * below);
    });
}
void OverlayPlaces::centreX(DisplayObject& view) {
    view.setX((QMGameEngine::s()._stage->stageWidth() - view.width()) / 2);
}

} // namespace qm
