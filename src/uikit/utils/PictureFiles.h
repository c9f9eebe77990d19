#pragma once
#include "platform/core/Ref.h"

#include <string>

class ByteArray;

namespace qm {

/// What picture boxes need of the versioned file cache.
struct PictureFiles {
    /// The bytes of an address, when the cache can hand them over now.
    static Ref<ByteArray> cached(const std::string& url);
    static void save(const std::string& url, const Ref<ByteArray>& bytes, double totalLength = 0);
};

} // namespace qm
