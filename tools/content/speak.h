#pragma once
#include "tools/content/Synthesis.h"

/// Speaks English with a voice of espeak-ng, such as "m6". Throws when that fails.
Samples speak(const std::string& text, const std::string& voice);
