#pragma once
#include <string>
#include <vector>

namespace demo {

// Each draws some pictures into the folder and checks them.
void showYard(const std::string& folder);
void showEffects(const std::string& folder);
void showPreviews(const std::string& folder);
void showHud(const std::string& folder); // and the same after a loss of the GPU's memory
/// Draws the figures that the file names into a picture, as the texts now make them.
void showLineUp(const std::string& file, const std::string& picture);
/// Takes pictures of a map into the folder. A view is six numbers: where the camera stands, and at what it looks.
void showMap(const std::string& map, const std::string& folder, const std::vector<std::string>& views);

} // namespace demo
