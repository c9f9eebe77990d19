#pragma once

/// Moves new geometry, changed streams and programs from this worker's scene half to its render half. Needed where both
/// halves run in one thread, between `Camera::buildDrawUnits` and `View3D::render`.
void takeUploads();
