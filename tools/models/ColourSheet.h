#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

class Sources;

/// The texture of a weapon: one field for each colour. Each field runs from light at the top (for worn edges of the
/// model) to dark at the bottom (for holes), and can have a camouflage pattern.
Pixels colourSheet(const Sources& sources, const std::string& colours);
