/*
 * Packs skin bundles from the content folder and loads them into the shared symbols, packing each
 * only once in a process however many tests ask for it.
 */
#pragma once
#include "platform/display/skin/Symbols.h"
#include "tools/content/SkinSources.h"

namespace qm {

/// Of some bundles of the interface, or of all.
inline void loadSkins(std::vector<std::string> bundles = {}) {
    static const SkinSources sources(contentFolder());
    static std::map<std::string, Ref<ByteArray>> packed;
    if (bundles.empty()) bundles = sources.bundles();
    for (const std::string& bundle : bundles) {
        Ref<ByteArray>& bytes = packed[bundle];
        if (!bytes) bytes = Bundle::write(sources.pack(bundle));
        // The bytes are shared between calls, and an earlier load may have moved the position.
        bytes->setPosition(0);
        Symbols::instance().load(bundle, bytes, {});
    }
}

} // namespace qm
