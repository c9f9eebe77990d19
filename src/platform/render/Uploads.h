#pragma once

/// Carries over what this worker's own scene has made: geometry, changed streams and programs. For whoever runs both halves
/// in one thread; between `Camera::buildDrawUnits` and `View3D::render`.
void takeUploads();
