#include "battle/render/overlay/OverlayPlaces.h"

#include "hub/QMGameEngine.h"
#include "platform/display/tree/Stage.h"

namespace qm {

void OverlayPlaces::centre(DisplayObject& view) {
    centreX(view);
    view.setY((QMGameEngine::s()._stage->stageHeight() - view.height()) / 2);
}
void OverlayPlaces::centreX(DisplayObject& view) {
    view.setX((QMGameEngine::s()._stage->stageWidth() - view.width()) / 2);
}

} // namespace qm
