#pragma once
#include "platform/data/Xml.h"

namespace qm {

/// The entries of a file whose attribute `p` names the running edition. Editions 0 and 1 read those of edition 3.
std::vector<Xml> editionEntries(const Xml& file);
/// The entries of one edition.
std::vector<Xml> editionEntries(const Xml& file, int32_t edition);
constexpr int32_t SHARED_EDITION = 3;

} // namespace qm
