#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>
#include <vector>

/// What lies over the whole view of a battle, and the masks of its display: soft light and shade that no drawing gives.
std::vector<std::string> lightPictures();
/// Throws for any other name.
Pixels lightPicture(const std::string& name);
