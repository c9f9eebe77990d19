#pragma once
#include "platform/core/Value.h"
#include "uikit/display/base/BaseSprite.h"

class Bitmap;
class Picture;
class UrlLoader;

namespace qm {

class VLabel;

/// A picture loaded from an address, with a background, a foreground and a light that can be laid over it. Shows a
/// message if loading fails.
class VImagePanel : public BaseSprite {
public:
    static constexpr std::string_view LEFT = "1", RIGHT = "2", TOP = "3", BOTTOM = "4";

    /// A scale below 0 shrinks the first picture to the width if it is wider; later pictures get the same scale.
    explicit VImagePanel(const std::string& url, const Ref<DisplayObject>& loadMc = {}, double width = 0,
                         double height = 0, const Ref<DisplayObject>& bg = {}, double scale = 1, const Value& data = {},
                         const Ref<DisplayObject>& front = {});

    void resetLoad(const std::string& url);
    const std::string& url() const { return url_; }
    void setUrl(const std::string& url); // sets the address without loading the picture; "null" also empties the panel
    void setBg(const Ref<DisplayObject>& bg, double width, double height);
    bool isLoaded() const { return isLoaded_; }

    // --- The light -----------------------------------------------------------------------------------------------
    void setLightBd(const Ref<Bitmap>& light) { light_ = light; }
    void setDefaultOpenLight(bool on, double width, double height); // for each picture that is loaded from now on
    void openLight(double width, double height);
    void closeLight();

    // --- Place; a fixed coordinate of 0 is ignored ---------------------------------------------------------------
    void loaderPx(double x) { px_ = x; }
    void loaderPy(double y) { py_ = y; }
    void addX(double dx) { addX_ = dx; }
    void addY(double dy) { addY_ = dy; }
    void setAlign(std::string_view align) { align_ = align; }
    void setDeltaX(double margin) { deltaX_ = margin; }
    void setDeltaY(double margin) { deltaY_ = margin; }

    Value data;
    Ref<Picture> bitmap; // the picture shown
    void removeContent();
    void setIsDispose(bool on) { isDispose_ = on; }
    void dispose() override;

private:
    void load(const std::string& url);
    void onFetched();
    void onFailed();
    void show(const Ref<Bitmap>& pixels);
    void applyFixedPlace();
    Ref<Picture> lit(double width, double height, Blend blend) const;

    std::string url_, align_;
    Ref<UrlLoader> loader_;
    Ref<DisplayObject> loadMc_, bg_, front_;
    Ref<VLabel> errorLabel_;
    Ref<Bitmap> light_;
    Ref<Picture> lightedBd_;
    double width_, height_, scale_;
    double lightWidth_ = 0, lightHeight_ = 0, py_ = 0, px_ = 0, addX_ = 0, addY_ = 0, deltaX_ = 0, deltaY_ = 0;
    bool isLoaded_ = false, isDispose_ = false, defaultOpenLight_ = false;
    int load_ = 0;
};

} // namespace qm
