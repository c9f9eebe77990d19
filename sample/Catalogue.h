#pragma once
#include "platform/display/skin/Bundle.h"

#include <filesystem>

namespace qm {
class MapConfig;
}

namespace qm::sample {

/// Loads the tables of prices, missions and the like from the resource tree that clients load, too.
void loadCatalogue(const std::filesystem::path& tree);
/// Returns the parts of a map's 3D model from the resource tree. Empty if no tree was loaded.
SymbolMap partsOf(const MapConfig& map);

} // namespace qm::sample
