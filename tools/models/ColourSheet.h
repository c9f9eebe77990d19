#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

class Sources;

/// The texture of weapons: a field for each colour, from what is light to what lies in holes, some of them in camouflage.
Pixels colourSheet(const Sources& sources, const std::string& colours);
