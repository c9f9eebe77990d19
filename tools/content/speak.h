#pragma once
#include "tools/content/Synthesis.h"

/// English, in a voice of espeak-ng's such as "m6". Throws when it can't speak.
Samples speak(const std::string& text, const std::string& voice);
