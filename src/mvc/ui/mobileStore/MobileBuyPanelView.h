#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class AttributePanelView;
class CommodityVO;
class PicContainer;
class TextButton;
class TextTab;

/// Asks the player for how long he wants the goods, or how many. Sends "BUY" or "CANCEL". The code that shows the panel
/// also removes it.
class MobileBuyPanelView : public BaseObject {
public:
    /// `original`: sells at the regular price instead of that of the current offer.
    MobileBuyPanelView(const Ref<CommodityVO>& commodity, bool original)
        : BaseObject("ui.mobile.buyPanelView", true, true), commodity_(commodity), original_(original) {}

    Ref<PicContainer> commodityPic;
    Ref<TextField> commodityPrice;
    // Tab bars with one to five buttons. Only the bar with as many buttons as there are choices is visible.
    Ref<TextTab> timeTab1, timeTab2, timeTab3, timeTab4, timeTab5;
    Ref<TextButton> btnOk, btnCancel;
    Ref<AttributePanelView> attriPanel;
    RECORD(MobileBuyPanelView, (BaseObject),
           (commodityPic, commodityPrice, timeTab1, timeTab2, timeTab3, timeTab4, timeTab5, btnOk, btnCancel,
            attriPanel))

protected:
    void built() override;

private:
    std::vector<std::string> getDurationType() const;
    void showChoices();
    void setPrice(int index);
    void onOk();
    void onCancel();

    Ref<CommodityVO> commodity_;
    bool original_;
    Ref<TextTab> choices_;
};

} // namespace qm
