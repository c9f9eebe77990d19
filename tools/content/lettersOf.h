#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

/// White words on black; each of their lines is stretched over its share of the picture, which is as long as they are;
/// an empty one leaves it free.
Pixels lettersOf(const std::string& words);
