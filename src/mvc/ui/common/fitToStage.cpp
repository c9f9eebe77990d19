#include "mvc/ui/common/fitToStage.h"

#include "mvc/ui/UIManager.h"
#include "platform/display/tree/DisplayObject.h"
#include "util/CalWidthHeight.h"

namespace qm {

void fitToStage(DisplayObject& screen) {
    const double width = UIManager::liveStageWidth(), height = UIManager::liveStageHeight();
    const auto fit = CalWidthHeight::calWidthHeight(width, height, screen.width(), screen.height());
    screen.setWidth(fit.width);
    screen.setHeight(fit.height);
    screen.setPosition((width - fit.width) / 2, (height - fit.height) / 2);
}

} // namespace qm
