#pragma once
#include "mvc/ui/announcement/IAnnouncementView.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class HotItem;
class TextMask;

/// Shows the game's bulletin, or an advert for free mode or infection mode. A click on the picture below opens the
/// resource manager, where players download the game's large files.
class MorvaneAnnouncementView : public BaseObject, public IAnnouncementView {
public:
    explicit MorvaneAnnouncementView(int32_t channelType);

    Ref<TextMask> txtTitle, txtHotT;
    Ref<Sprite> bg;
    Ref<TextField> txtBulletin;
    Ref<HotItem> hotItem;
    Ref<Clip> hotAmt; // never shown
    void destroy() override;
    void refreshContent(int32_t channelType) override;

    RECORD(MorvaneAnnouncementView, (BaseObject), (txtTitle, txtHotT, bg, txtBulletin, hotItem, hotAmt))

protected:
    void built() override;

private:
    void showMapPicture();
    void showAdvert(const char* picture);
    void onHotItem();
    int32_t channelType_;
};

} // namespace qm
