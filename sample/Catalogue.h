#pragma once
#include "platform/display/skin/Bundle.h"

#include <filesystem>

namespace qm {
class MapConfig;
}

namespace qm::sample {

/// Reads what the server knows of prices, missions and the like from the resource tree that it hands out.
void loadCatalogue(const std::filesystem::path& tree);
/// The parts of a map's model, as clients load them from that tree; none without it.
SymbolMap partsOf(const MapConfig& map);

} // namespace qm::sample
