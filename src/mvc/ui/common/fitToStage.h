#pragma once
#include "platform/core/Ref.h"

class DisplayObject;

namespace qm {

// Both functions adjust the view again whenever the stage changes its size. For a view at an edge or beside a control,
// use `UIManager::keepPlaced`.

/// Makes a screen as large as the stage allows, or as that part of it, without changing its shape, and puts it in the
/// middle. The size is the screen's at scale 1; without one it is what the screen measures now.
void fitToStage(const Ref<DisplayObject>& screen);
void fitToStage(const Ref<DisplayObject>& screen, double width, double height, double part = 1);

/// Puts a view into the middle of the stage, drawn at the lobby's scale times this one.
void centreOnStage(const Ref<DisplayObject>& view, double drawnScale = 1);

} // namespace qm
