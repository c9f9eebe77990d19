/*
 * Runs one load at a time: `setUrl` shows a cached picture or starts a load, and an address that
 * arrives meanwhile waits in `changeUrl_` until `finish` hands it back to `setUrl`. A load passes
 * through `fetch`, `onFetched` and a decode to `show`. Failed loads and failed decodes both end in
 * `onFailed`, which tries again, turns to the backup or gives up. `clear` and `destroy` raise
 * `load_`, so that a decode still under way drops its result.
 */
#include "uikit/component/PicContainer.h"

#include "hub/QMGameEngine.h"
#include "loading/FileCacherManager.h"
#include "platform/core/PerWorker.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/UrlLoader.h"

#include <unordered_map>

namespace qm {

namespace {
/// The pictures that all containers have loaded, by address: up to `MAX_CACHE`, and never released.
struct Cache {
    std::unordered_map<std::string, Ref<Bitmap>> bitmaps;
};
} // namespace

PicContainer::PicContainer(const Skin& skin) : BaseObject(skin ? skin : Skin(make<Sprite>())) {}

void PicContainer::setSkin(const Skin& skin) {
    BaseObject::setSkin(skin);
    // `layOut` reads the size of `content`, so an empty sprite stands in for an empty skin.
    if (!content) add(content = make<Sprite>());
    if (picContainer_) add(picContainer_); // above the new skin
}

void PicContainer::built() {
    BaseObject::built();
    picContainer_ = make<Sprite>();
    add(picContainer_);
}

// --- Asking ------------------------------------------------------------------------------------------------------

void PicContainer::setUrl(const std::string& url, const std::string& backup) {
    backupUrl_ = backup;
    setUrl(url);
}

void PicContainer::setUrl(const std::string& url) {
    if (loading_) {
        // Only the latest of several waiting addresses is kept; those before it are not fetched.
        changeUrl_ = url;
        return;
    }
    if (url == url_) return;
    show({});
    url_ = url;
    auto& known = perWorker<Cache>().bitmaps;
    if (url.empty()) backupUrl_.clear();
    else if (auto found = known.find(url); found != known.end()) show(make<Picture>(found->second));
    else start();
}

void PicContainer::addBmp(const Ref<DisplayObject>& bitmap) { show(bitmap); }
void PicContainer::addSimpleIcon(const Ref<DisplayObject>& icon) { show(icon); }

void PicContainer::clear() {
    ++load_;
    loading_ = false;
    if (urlLoader_) urlLoader_->close();
    url_.clear();
    backupUrl_.clear();
    changeUrl_.reset();
    tryNum_ = 0;
    show({});
}

void PicContainer::destroy() {
    ++load_;
    if (std::exchange(loading_, false)) url_.clear(); // else `setUrl` would take the picture for loaded
    changeUrl_.reset();
    if (urlLoader_) urlLoader_->close();
    urlLoader_ = {};
    BaseObject::destroy();
}

// --- Loading -----------------------------------------------------------------------------------------------------

void PicContainer::start() {
    loading_ = true;
    ++load_;
    tryNum_ = 0;
    fileUrl_ = url_;
    fetch();
}

void PicContainer::fetch() {
    // The tries share one loader. `destroy` drops it, and a later load makes a new one.
    if (!urlLoader_) {
        urlLoader_ = make<UrlLoader>();
        urlLoader_->addEventListener(UrlLoader::COMPLETE, bind(this, &PicContainer::onFetched));
        urlLoader_->addEventListener(UrlLoader::IO_ERROR, bind(this, &PicContainer::onFailed));
        urlLoader_->addEventListener(UrlLoader::SECURITY_ERROR, bind(this, &PicContainer::onFailed));
    }
    urlLoader_->load(url_);
}

void PicContainer::onFetched() {
    const Ref<ByteArray> bytes = urlLoader_->data();
    decode(bytes, guarded(this, [this, bytes, load = load_](const Ref<Bitmap>& bitmap) {
               if (load != load_) return;
               if (!bitmap) return onFailed();
               if (saveToShare) FileCacherManager::instance().save(fileUrl_, bytes);
               auto& known = perWorker<Cache>().bitmaps;
               // The key is the address the picture really came from, which may be the backup.
               // With a full cache the picture is still shown, just not kept.
               if (cacheToBmp && known.size() < MAX_CACHE) known[url_] = bitmap;
               show(make<Picture>(bitmap));
               // Must come last: it may start the next load, which first removes the picture shown
               // here.
               finish();
           }));
}

void PicContainer::onFailed() {
    // With `maxTryNum` at 3, the first two failures fetch again and the third turns to the backup,
    // where counting restarts. When that fails too, `backupUrl_` equals `url_`, which prevents
    // another switch.
    if (++tryNum_ < maxTryNum) return fetch();
    std::string line = "[PicContainer]After 3 I am giving up on:" + url_;
    if (!backupUrl_.empty() && backupUrl_ != url_) {
        debugLine(line + " Change to:" + backupUrl_);
        url_ = backupUrl_;
        tryNum_ = 0;
        return fetch();
    }
    debugLine(line);
    // With the address forgotten, asking for it again starts a new load instead of returning early
    // from `setUrl`.
    url_.clear();
    finish();
}

void PicContainer::finish() {
    loading_ = false;
    // `loading_` has to be false by now, or `setUrl` would only put the address back in the queue.
    if (auto next = std::exchange(changeUrl_, {})) setUrl(*next);
}

// --- Showing -----------------------------------------------------------------------------------------------------

void PicContainer::show(const Ref<DisplayObject>& picture) {
    picContainer_->removeAll();
    // `fit` divides by the current size, so the scale left by the previous picture has to go
    // first.
    picContainer_->setScale(1);
    if (!picture) return;
    picContainer_->add(picture);
    layOut();
}

void PicContainer::setSize(int width, int height) {
    setSize_ = true;
    setWidth_ = width;
    setHeight_ = height;
}

void PicContainer::fit(double width, double height) {
    if (picContainer_->width() <= 0 || picContainer_->height() <= 0) return; // the picture is empty
    const double across = width / picContainer_->width(), down = height / picContainer_->height();
    // A picture of 200 by 100 in an area of 95 by 95 has the ratios 0.475 and 0.95: the smaller
    // shows it whole at 95 by 47.5, the larger fills the area at 190 by 95.
    picContainer_->setScale(fitToMin ? std::min(across, down) : std::max(across, down));
}

void PicContainer::layOut() {
    const double width = content->width(), height = content->height();
    // A skin 100 wide with the default gap of 5 leaves 95, or 2.5 on each side once centred. A
    // skin smaller than the gap leaves 0, not a negative size.
    const double roomX = std::max(width - gap_, 0.0), roomY = std::max(height - gap_, 0.0);
    if (setSize_) {
        fit(setWidth_, setHeight_);
    } else if (fitToBg && keepScale) {
        fit(roomX, roomY);
    } else if (fitToBg) {
        picContainer_->setWidth(roomX);
        picContainer_->setHeight(roomY);
    }
    // Centring uses the scaled size, so it has to follow the fitting. The offsets count only here.
    if (!alignCenter) return;
    picContainer_->setPosition((width - picContainer_->width()) / 2 + offsetX,
                               (height - picContainer_->height()) / 2 + offsetY);
}

} // namespace qm
