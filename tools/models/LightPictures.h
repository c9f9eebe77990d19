#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>
#include <vector>

/// Names of the soft pictures of light and shade: overlays for the whole view of a battle, and masks of its display.
std::vector<std::string> lightPictures();
/// Throws for any other name.
Pixels lightPicture(const std::string& name);
