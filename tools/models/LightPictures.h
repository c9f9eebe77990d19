#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>
#include <vector>

/// Names of the pictures that consist of soft light and shade: overlays for the whole screen, and masks for the HUD.
std::vector<std::string> lightPictures();
/// Throws for a name that isn't among `lightPictures`.
Pixels lightPicture(const std::string& name);
