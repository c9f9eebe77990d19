#include "loading/loadingtypes/BundleItems.h"

#include "hub/QMGameEngine.h"
#include "loading/FileCacherManager.h"
#include "loading/utils/ReelPaser.h"
#include "platform/core/PerWorker.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/UrlLoader.h"

namespace qm {

namespace {

/// A key for the register of symbols. The items' uids can't be used: items of two loaders may have the same uid.
std::string newKey() {
    struct Last {
        int32_t number = 0;
    };
    return "bundle" + toText(++perWorker<Last>().number);
}

} // namespace

// --- The register of symbols -------------------------------------------------------------------------------------

BundleItem::BundleItem(const Ref<UrlRequest>& url, std::string type, std::string uid, bool unloadable)
    : LoadingItem(url, std::move(type), std::move(uid), unloadable), key_(newKey()) {}

bool BundleItem::getDefinitionByName(std::string_view name) const { return entered_ && Symbols::instance().has(name); }

void BundleItem::enter(const Ref<ByteArray>& bytes, Function<void(bool)> done) {
    int32_t attempt = ++attempt_;
    Symbols::instance().load(key_, bytes, guarded(this, [this, attempt, done](bool whole) {
                                 if (attempt != attempt_) return; // stopped meanwhile
                                 entered_ = whole;
                                 done(whole);
                             }));
}

void BundleItem::close() {
    ++attempt_;
    LoadingItem::close();
}

void BundleItem::takeOut() {
    Symbols::instance().unload(key_);
    entered_ = false;
}

// --- Pictures and clips ------------------------------------------------------------------------------------------

void ImageItem::downloaded(const Ref<ByteArray>& bytes) {
    if (Pixels pixels = decodePixels(bytes->view()); pixels.width > 0) {
        content = make<Picture>(make<Bitmap>(std::move(pixels)));
        readable(bytes);
        return complete();
    }
    enter(bytes, [this, bytes](bool whole) {
        if (!whole) return onError("neither a picture nor a bundle");
        content = make<Clip>(); // empty: the bundle's symbols are asked for by name
        readable(bytes);
        complete();
    });
}

void ImageItem::destroy() {
    LoadingItem::destroy();
    takeOut();
}

void CacheImageItem::readable(const Ref<ByteArray>& bytes) { FileCacherManager::instance().save(url->url, bytes); }

// --- Bundles that the cache keeps --------------------------------------------------------------------------------

void CacheBinaryItem::open() {
    handled_ = false;
    BundleItem::open();
}

void CacheBinaryItem::downloaded(const Ref<ByteArray>& bytes) {
    if (std::exchange(handled_, true)) return;
    if (!unloadable) return enter(bytes, [this, bytes](bool whole) { finish(bytes, whole ? "" : "no whole bundle"); });
    std::string fault;
    try {
        dictClassDefinition_ = ReelPaser::extraBinaryData(*bytes);
    } catch (const Error& error) { fault = error.what(); }
    finish(bytes, fault);
}

/// Only what could be read is kept: a damaged file would count as current at every later start.
void CacheBinaryItem::finish(const Ref<ByteArray>& bytes, const std::string& fault) {
    if (fault.empty()) {
        keep(bytes);
        _loader = {}; // releases the downloaded bytes
        return complete();
    }
    debugLine(fault + ": " + url->url);
    forget();
    fail(fault);
}

void CacheBinaryItem::keep(const Ref<ByteArray>& bytes) { FileCacherManager::instance().save(url->url, bytes); }
void CacheBinaryItem::forget() { FileCacherManager::instance().forget(url->url); }

Ref<ByteArray> CacheBinaryItem::getBinaryDataByName(std::string_view name) const {
    auto found = dictClassDefinition_.find(name);
    return found == dictClassDefinition_.end() ? Ref<ByteArray>() : found->second;
}

void CacheBinaryItem::checkLoadingItem() {
    if (!_loader || !isLoading || isLoaded || _loader->bytesTotal() <= 0) return;
    const Ref<ByteArray>& bytes = _loader->data();
    if (bytes->length() == _loader->bytesTotal()) downloaded(bytes);
}

void CacheBinaryItem::destroy() {
    LoadingItem::destroy();
    dictClassDefinition_.clear();
    if (!unloadable) takeOut();
}

void NoCacheBinaryItem::takeOut() {} // screens use the symbols longer than the loader lives

} // namespace qm
