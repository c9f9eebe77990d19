/*
 * Copies a file's entries and drops those whose attribute p is another edition. The overload
 * without an edition takes it from PreLoader and calls the other.
 */
#include "config/EditionEntries.h"

#include "hub/PreLoader.h"

namespace qm {

std::vector<Xml> editionEntries(const Xml& file) {
    int32_t edition = PreLoader::s().PLATFORM;
    return editionEntries(file, edition == 0 || edition == 1 ? SHARED_EDITION : edition);
}

std::vector<Xml> editionEntries(const Xml& file, int32_t edition) {
    std::vector<Xml> entries = file.children();
    std::erase_if(entries, [edition](const Xml& entry) { return toInt32(entry.attr("p")) != edition; });
    return entries;
}

} // namespace qm
