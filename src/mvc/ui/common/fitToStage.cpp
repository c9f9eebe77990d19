/*
 * Computes scale and position from the live stage size, inside functions handed to
 * `UIManager::keepPlaced`, which runs them again when the stage changes.
 */
#include "mvc/ui/common/fitToStage.h"

#include "mvc/ui/UIManager.h"
#include "platform/display/tree/DisplayObject.h"
#include "util/CalWidthHeight.h"

namespace qm {

void fitToStage(const Ref<DisplayObject>& screen) {
    // Dividing by the scale gives the size at scale 1: 960 wide at 0.5 means 1920. The scale must
    // not be 0.
    fitToStage(screen, screen->width() / screen->scaleX(), screen->height() / screen->scaleY());
}

void fitToStage(const Ref<DisplayObject>& screen, double width, double height, double part) {
    // Captures by value, because the function outlives this call.
    UIManager::instance().keepPlaced(screen, [=](DisplayObject& view) {
        const double stageWidth = UIManager::liveStageWidth(), stageHeight = UIManager::liveStageHeight();
        const double scale = CalWidthHeight::calWidthHeight(stageWidth, stageHeight, width, height).scale * part;
        view.setScale(scale);
        // A screen of 1920 x 1080 on a stage of 960 x 600 gets scale 0.5 and y = 30.
        view.setPosition((stageWidth - width * scale) / 2, (stageHeight - height * scale) / 2);
    });
}

void centreOnStage(const Ref<DisplayObject>& view, double drawnScale) {
    UIManager::instance().keepPlaced(view, [=](DisplayObject& placed) {
        // Scale first: the width and height read below depend on it.
        placed.setScale(UIManager::instance().lobbyScale() * drawnScale);
        placed.setPosition((UIManager::liveStageWidth() - placed.width()) / 2,
                           (UIManager::liveStageHeight() - placed.height()) / 2);
    });
}

} // namespace qm
