/*
 * Loads a picture from an address, decodes it, fits it into the panel and can lay a light over it.
 * The path runs from load to onFetched, which starts decoding, and on to show, which replaces the
 * old picture; onFailed puts up a message instead. load_ numbers the requests, and a decoded
 * picture is dropped if the number has moved on or isDispose_ is set. The light isn't a separate
 * layer: lit draws picture and light into a new bitmap, which takes the place of the plain
 * picture.
 */
#include "uikit/display/panel/VImagePanel.h"

#include "loading/FileCacherManager.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/UrlLoader.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

VImagePanel::VImagePanel(const std::string& url, const Ref<DisplayObject>& loadMc, double width, double height,
                         const Ref<DisplayObject>& bg, double scale, const Value& data, const Ref<DisplayObject>& front)
    : data(data), loadMc_(loadMc), bg_(bg), front_(front), width_(width), height_(height), scale_(scale) {
    if (bg_) add(bg_);
    load(url);
}

void VImagePanel::setBg(const Ref<DisplayObject>& bg, double width, double height) {
    if (bg_) return;
    if (bg) add(bg);
    width_ = width;
    height_ = height;
}

void VImagePanel::setUrl(const std::string& url) {
    if (url == "null") {
        removeContent();
        // removeContent has set the flag, which would make onFetched drop a picture loaded later.
        isDispose_ = false;
    }
    url_ = url;
}

// --- Loading -----------------------------------------------------------------------------------------------------

void VImagePanel::resetLoad(const std::string& url) {
    if (url != url_) load(url);
}

void VImagePanel::load(const std::string& url) {
    // Closing the loader doesn't stop a picture that is already being decoded. If request 1 is
    // decoding when request 2 starts, its number no longer matches and its result is dropped.
    ++load_;
    if (loader_) loader_->close();
    url_ = url;
    if (url.empty() || url == "null") return;
    loader_ = make<UrlLoader>();
    loader_->addEventListener(UrlLoader::COMPLETE, bind(this, &VImagePanel::onFetched));
    loader_->addEventListener(UrlLoader::IO_ERROR, bind(this, &VImagePanel::onFailed));
    loader_->addEventListener(UrlLoader::SECURITY_ERROR, bind(this, &VImagePanel::onFailed));
    loader_->load(url);
}

void VImagePanel::onFetched() {
    const Ref<ByteArray> bytes = loader_->data();
    decode(bytes, guarded(this, [this, bytes, load = load_](const Ref<Bitmap>& pixels) {
               if (load != load_ || isDispose_) return;
               if (!pixels) return onFailed();
               // Saved only after decoding has worked, so that broken data doesn't reach the
               // cache.
               FileCacherManager::instance().save(url_, bytes);
               show(pixels);
           }));
}

void VImagePanel::onFailed() {
    if (errorLabel_) remove(errorLabel_);
    errorLabel_ = {};
    if (url_ == "null") return;
    errorLabel_ = make<VLabel>(0, 0, 13, 0xFF0000, "图片加载失败", "Microsoft Yahei", true);
    errorLabel_->setPosition((width_ - errorLabel_->textWidth()) / 2, (height_ - errorLabel_->textHeight()) / 2);
    add(errorLabel_);
}

// --- Showing -----------------------------------------------------------------------------------------------------

void VImagePanel::show(const Ref<Bitmap>& pixels) {
    isLoaded_ = true;
    if (bitmap) remove(bitmap);
    if (lightedBd_) remove(lightedBd_);
    lightedBd_ = {};
    bitmap = make<Picture>(pixels);
    if (errorLabel_) remove(errorLabel_);
    errorLabel_ = {};

    // A panel 100 wide and a picture 400 wide give 0.25; a panel width of 0 gives 1.
    if (scale_ < 0) scale_ = width_ > 0 && bitmap->width() > width_ ? width_ / bitmap->width() : 1;
    bitmap->setScale(scale_);
    if (width_ > 0 && height_ > 0) {
        // Each side is treated alone: a picture of 150 by 60 in a panel of 100 by 100 is squeezed
        // to a width of 100, keeps its height and moves to a y of 20.
        if (bitmap->width() > width_) bitmap->setWidth(width_);
        else bitmap->setX((width_ - bitmap->width()) / 2);
        if (bitmap->height() > height_) bitmap->setHeight(height_);
        else bitmap->setY((height_ - bitmap->height()) / 2);
    }
    applyFixedPlace();
    // The light comes after the place is set, because lit draws the picture at its x and y. The
    // result is a new picture that itself lies at 0, 0.
    if (defaultOpenLight_) bitmap = lit(lightWidth_, lightHeight_, Blend::add);
    add(bitmap);
    if (front_) add(front_);
    // Comes last because it replaces the x set so far: a panel of 200, a picture of 50 and a
    // margin of 10 give 140.
    if (align_ == RIGHT) bitmap->setX(width_ - bitmap->width() - deltaX_);
}

void VImagePanel::applyFixedPlace() {
    if (py_ != 0) bitmap->setY(py_);
    if (px_ != 0) bitmap->setX(px_);
    bitmap->setPosition(bitmap->x() + addX_, bitmap->y() + addY_);
}

void VImagePanel::removeContent() {
    isDispose_ = true;
    // Both the flag and the new number make a running decode end without a picture. The flag stays
    // on, so pictures loaded later aren't shown until setIsDispose(false) or setUrl("null") is
    // called.
    ++load_;
    if (loader_) loader_->close();
    loader_ = {};
    for (auto& picture : {bitmap, lightedBd_})
        if (picture) remove(picture);
    bitmap = lightedBd_ = {};
}

void VImagePanel::dispose() {
    removeContent();
    BaseSprite::dispose();
}

// --- The light ---------------------------------------------------------------------------------------------------

void VImagePanel::setDefaultOpenLight(bool on, double width, double height) {
    defaultOpenLight_ = on;
    lightWidth_ = width;
    lightHeight_ = height;
}

/// Makes a picture of the given size. It holds the loaded picture, unscaled and at its place in the panel, and over
/// it, in the middle, the light: the picture set by `setLightBd`, blended by addition.
Ref<Picture> VImagePanel::lit(double width, double height, Blend blend) const {
    auto pixels = make<Bitmap>(std::max(toInt32(width), 1), std::max(toInt32(height), 1), true, 0x00FFFFFF);
    auto plain = make<Picture>(bitmap->bitmap());
    draw(*pixels, *plain, {bitmap->x(), bitmap->y()}, blend);
    if (light_) {
        auto light = make<Picture>(light_);
        draw(*pixels, *light, {(width - light->width()) / 2, (height - light->height()) / 2}, Blend::add);
    }
    return make<Picture>(pixels);
}

void VImagePanel::openLight(double width, double height) {
    if (!bitmap) return;
    if (lightedBd_) remove(lightedBd_);
    lightedBd_ = lit(width, height, Blend::normal);
    // Only leaves the panel: the member keeps the plain picture, which closeLight puts back and a
    // further openLight draws from again.
    remove(bitmap);
    add(lightedBd_);
}

void VImagePanel::closeLight() {
    if (lightedBd_) remove(lightedBd_);
    lightedBd_ = {};
    if (!bitmap) return;
    add(bitmap);
    if (width_ > 0 && height_ > 0)
        bitmap->setPosition((width_ - bitmap->width()) / 2, (height_ - bitmap->height()) / 2);
    applyFixedPlace();
}

} // namespace qm
