#pragma once
#include <string>

namespace demo {

// Each draws some pictures into the folder and checks them.
void showYard(const std::string& folder);
void showEffects(const std::string& folder);
void showPreviews(const std::string& folder);
void showHud(const std::string& folder); // and the same after a loss of the GPU's memory

} // namespace demo
