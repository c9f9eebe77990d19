#pragma once
#include <filesystem>

namespace qm::sample {

/// Reads what the server knows of prices, missions and the like from the resource tree that it hands out.
void loadCatalogue(const std::filesystem::path& tree);

} // namespace qm::sample
