#pragma once
#include "uikit/component/BaseObject.h"

#include <optional>

class Bitmap;
class UrlLoader;

namespace qm {

/// Shows a picture from the resource server on its skin: three tries at its address, then three at the backup. Pictures
/// are decoded once and shared by all boxes.
class PicContainer : public BaseObject {
public:
    static constexpr int MAX_CACHE = 1000;
    explicit PicContainer(const Skin& skin = {});

    // --- How the picture fits the skin ---------------------------------------------------------------------------
    bool fitToBg = false;    // takes the skin's size, less the gap; else its own
    bool keepScale = false;  // both sides by the same scale ...
    bool fitToMin = true;    // ... so that it fits in; off: so that it covers the area
    bool alignCenter = true; // in the middle of the skin
    void setGap(int gap) { gap_ = gap; }
    double offsetX = 0, offsetY = 0;
    void setSize(int width, int height); // a size of its own, from the next picture on

    bool cacheToBmp = true;  // keeps the decoded picture for other boxes
    bool saveToShare = true; // keeps the file

    // --- What it shows -------------------------------------------------------------------------------------------
    void setUrl(const std::string& url, const std::string& backup);
    const std::string& url() const { return url_; }
    void setUrl(const std::string& url); // "": nothing
    int maxTryNum = 3;
    void addBmp(const Ref<DisplayObject>& bitmap);
    void addSimpleIcon(const Ref<DisplayObject>& icon);
    void clear();
    void destroy() override;

protected:
    void setSkin(const Skin& skin) override;
    void built() override;

private:
    void show(const Ref<DisplayObject>& picture);
    void fit(double width, double height);
    void layOut();
    void start();
    void fetch();
    void onFetched();
    void onFailed();
    void finish();

    Ref<Sprite> picContainer_;
    Ref<UrlLoader> urlLoader_;
    std::string url_, backupUrl_;
    std::string fileUrl_;                  // under which the file is kept, also when the backup gave it
    std::optional<std::string> changeUrl_; // asked for while a load was under way
    bool loading_ = false, setSize_ = false;
    int tryNum_ = 0, gap_ = 5, setWidth_ = 0, setHeight_ = 0;
    int load_ = 0; // counts loads, so that an abandoned one is known
};

} // namespace qm
