#pragma once
#include "platform/core/Ref.h"

class DisplayObject;

namespace qm {

// Both functions adjust the view again whenever the stage changes its size. For a view at an edge or beside a control,
// use `UIManager::keepPlaced`.

/// Scales a screen to the largest size that fits the stage, times `part`, keeping its proportions, and centres it.
/// `width` and `height` are the screen's size at scale 1; without them its current size is taken.
void fitToStage(const Ref<DisplayObject>& screen);
void fitToStage(const Ref<DisplayObject>& screen, double width, double height, double part = 1);

/// Centres a view on the stage, at the lobby's scale times `drawnScale`.
void centreOnStage(const Ref<DisplayObject>& view, double drawnScale = 1);

} // namespace qm
