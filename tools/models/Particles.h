#pragma once
#include "platform/gpu/Bitmap.h"

/// The sheet that all particles are cut from: either its colours, or its opacity in grey.
Pixels particlePicture(bool isOpacity);
