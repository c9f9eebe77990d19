#pragma once

class DisplayObject;

namespace qm {

/// Makes a screen as large as the stage allows without changing its shape, and puts it in the middle.
void fitToStage(DisplayObject& screen);

} // namespace qm
