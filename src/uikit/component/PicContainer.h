#pragma once
#include "uikit/component/BaseObject.h"

#include <optional>

class Bitmap;
class UrlLoader;

namespace qm {

/// Shows a picture from the resource server on its skin: three tries at its address, then three at the backup. Pictures
/// are decoded once and shared by all containers.
class PicContainer : public BaseObject {
public:
    static constexpr int MAX_CACHE = 1000;
    explicit PicContainer(const Skin& skin = {});

    // --- How the picture fits the skin ---------------------------------------------------------------------------
    bool fitToBg = false;    // scales the picture to the skin's size, less the gap; off: the picture keeps its size
    bool keepScale = false;  // with `fitToBg`: keeps the picture's proportions
    bool fitToMin = true;    // a picture scaled in proportion fits into the area; off: it covers the area
    bool alignCenter = true; // places the picture in the middle of the skin
    void setGap(int gap) { gap_ = gap; }
    double offsetX = 0, offsetY = 0;
    void setSize(int width, int height); // fits later pictures to this size, whatever `fitToBg` says

    bool cacheToBmp = true;  // keeps the decoded picture for other containers
    bool saveToShare = true; // keeps the file in the file cache

    // --- What it shows -------------------------------------------------------------------------------------------
    void setUrl(const std::string& url, const std::string& backup);
    const std::string& url() const { return url_; }
    void setUrl(const std::string& url); // "": shows nothing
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
    std::string fileUrl_;                  // key in the file cache: the main address, even if the backup was loaded
    std::optional<std::string> changeUrl_; // the next address, set while another one was loading
    bool loading_ = false, setSize_ = false;
    int tryNum_ = 0, gap_ = 5, setWidth_ = 0, setHeight_ = 0;
    int load_ = 0; // counts loads, to recognise abandoned ones
};

} // namespace qm
