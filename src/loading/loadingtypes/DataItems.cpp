/*
 * Turns a finished download into text, an XML record or raw bytes, and sets `content` before
 * completing, so that listeners of "complete" find it there.
 */
#include "loading/loadingtypes/DataItems.h"

#include "loading/FileCacherManager.h"
#include "platform/data/Xml.h"
#include "platform/services/UrlLoader.h"

namespace qm {

void URLItem::downloaded(const Ref<ByteArray>&) {
    content = _loader->text();
    complete();
}

void XMLItem::downloaded(const Ref<ByteArray>&) {
    try {
        content = Xml::parse(_loader->text()).toValue();
    } catch (const FormatError& error) { dispatchEvent(make<ErrorEvent>("error", error.what())); }
    complete();
}

void BinaryItem::downloaded(const Ref<ByteArray>& bytes) {
    content = bytes;
    complete();
}

void ConfigCacheBinaryItem::downloaded(const Ref<ByteArray>& bytes) {
    // Saves first, because completing hands control to listeners, which may destroy the item.
    FileCacherManager::instance().save(url->url, bytes);
    BinaryItem::downloaded(bytes);
}

} // namespace qm
