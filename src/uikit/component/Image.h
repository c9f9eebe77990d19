#pragma once
#include "uikit/component/BaseObject.h"

class Bitmap;
class Picture;
class UrlLoader;

namespace qm {

/// A picture that shows a waiting indicator while it loads, and can be scaled, up or down, to fit a size.
class Image : public BaseObject {
public:
    explicit Image(const Skin& content = {}, const std::string& url = "", const Ref<DisplayObject>& waitting = {});

    double offsetX = 0, offsetY = 0;
    const std::string& url() const { return url_; }
    void setUrl(const std::string& url); // "": cancels loading, but the picture shown so far stays
    void setWaitting(const Ref<DisplayObject>& indicator) { waitting_ = indicator; }
    void setMaxWidthAndHeight(int maxWidth, int maxHeight); // if either is -1, the picture isn't scaled at all
    void destory();

protected:
    void built() override;

private:
    void onLoaded();
    void abandon();
    void show(const Ref<Bitmap>& bitmap);
    void fit();

    std::string url_, firstUrl_;
    Ref<UrlLoader> loader_;
    Ref<DisplayObject> waitting_, shownWaitting_;
    Ref<Picture> bmp_;
    int maxWidth_ = -1, maxHeight_ = -1, load_ = 0;
    bool isLoading_ = false;
};

} // namespace qm
