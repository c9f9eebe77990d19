#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

class Sources;

/// The texture of a weapon: a field for each colour, from light at its top, for worn edges, to dark at its bottom, for
/// holes. A field can have a camouflage pattern.
Pixels colourSheet(const Sources& sources, const std::string& colours);
