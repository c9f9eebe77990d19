#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

class Sources;

/// The texture of a weapon: a field for each colour, shaded from worn edges down to dark holes. Some are in camouflage.
Pixels colourSheet(const Sources& sources, const std::string& colours);
