#pragma once

/// Moves new geometry, changed streams and programs from this worker's scene half (`scene/`) to its render half
/// (`render/`). Needed where both halves run in one thread, between `Camera::buildDrawUnits` and `View3D::render`.
void takeUploads();
