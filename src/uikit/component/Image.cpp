/*
 * Loads a bitmap by its address, caches it and shows it in one reused `Picture`. `setUrl` drops
 * the load under way, then shows a cached bitmap at once or starts a loader, whose result goes
 * through `onLoaded` to `show` and `fit`. `load_` numbers the loads, so a decode that ends after a
 * newer request is ignored.
 */
#include "uikit/component/Image.h"

#include "platform/core/PerWorker.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/UrlLoader.h"

#include <unordered_map>

namespace qm {

namespace {
struct Cache {
    std::unordered_map<std::string, Ref<Bitmap>> imageCache;
};
} // namespace

Image::Image(const Skin& content, const std::string& url, const Ref<DisplayObject>& waitting)
    : BaseObject(content), firstUrl_(url), waitting_(waitting) {}

void Image::built() {
    BaseObject::built();
    setUrl(firstUrl_);
}

void Image::setUrl(const std::string& url) {
    // Also returns while this address is still loading, so its load isn't restarted.
    if (url == url_) return;
    abandon();
    url_ = url;
    if (url.empty()) return;
    auto& known = perWorker<Cache>().imageCache;
    if (auto found = known.find(url); found != known.end()) return show(found->second);

    isLoading_ = true;
    loader_ = make<UrlLoader>();
    loader_->addEventListener(UrlLoader::COMPLETE, bind(this, &Image::onLoaded));
    loader_->load(url);
    shownWaitting_ = waitting_;
    if (!shownWaitting_) return;
    shownWaitting_->setPosition(-shownWaitting_->width() / 2, shownWaitting_->height() / 2);
    add(shownWaitting_);
}

void Image::abandon() {
    ++load_;
    isLoading_ = false;
    if (loader_) loader_->close();
    loader_ = {};
    if (shownWaitting_) shownWaitting_->leaveParent();
    shownWaitting_ = {};
}

void Image::onLoaded() {
    decode(loader_->data(), guarded(this, [this, load = load_](const Ref<Bitmap>& bitmap) {
               if (load != load_ || !bitmap) return;
               perWorker<Cache>().imageCache[url_] = bitmap;
               // Ends a successful load as well: takes the waiting indicator off before the
               // picture is added and measured.
               abandon();
               show(bitmap);
           }));
}

void Image::show(const Ref<Bitmap>& bitmap) {
    if (!bmp_) bmp_ = make<Picture>();
    bmp_->setBitmap(bitmap);
    bmp_->setPosition(offsetX, offsetY);
    add(bmp_);
    fit();
}

void Image::setMaxWidthAndHeight(int maxWidth, int maxHeight) {
    maxWidth_ = maxWidth;
    maxHeight_ = maxHeight;
    if (!isLoading_) fit();
}

void Image::fit() {
    const Rect whole = DisplayObject::content();
    if (!bmp_ || maxWidth_ < 0 || maxHeight_ < 0 || whole.empty()) return;
    // Content of 200 by 100 with limits of 100 by 100 gives min(1, 0.5) = 0.5, so both sides fit.
    setScale(std::min(maxHeight_ / whole.height, maxWidth_ / whole.width));
}

void Image::destory() { setUrl(""); }

} // namespace qm
