#pragma once
#include "platform/gpu/Bitmap.h"

/// The two pictures that all particles are cut from: colours, or as grey how much of each point shows.
Pixels particlePicture(bool isOpacity);
