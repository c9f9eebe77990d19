#pragma once
#include "platform/gpu/Bitmap.h"
#include "tools/models/Sculpture.h"

#include <string>

class Sources;

/// The texture of all that is sculpted: a field for each colour, a little shaded, some of them in camouflage.
Pixels colourSheet(const Sources& sources, const std::string& colours, Sculpture::Surface surface = Sculpture::SOFT);
