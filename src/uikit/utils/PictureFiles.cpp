/*
 * Keeps no pictures: `cached` always returns null, and `save` drops its bytes.
 */
#include "uikit/utils/PictureFiles.h"

#include "platform/core/ByteArray.h"

namespace qm {

Ref<ByteArray> PictureFiles::cached(const std::string&) { return {}; }
void PictureFiles::save(const std::string&, const Ref<ByteArray>&, double) {}

} // namespace qm
