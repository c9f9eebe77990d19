#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;
struct WeaponRating;

/// The name of goods, and a weapon's ratings as a chart around the panel's origin.
class AttributePanelView : public BaseObject {
public:
    explicit AttributePanelView(const Skin& skin) : BaseObject(skin, false, true) {}
    void initView(const Ref<CommodityVO>& commodity); // call it once

    Ref<TextField> commodityName;
    Ref<TextField> attriName0, attriName1, attriName2, attriName3, attriName4, attriName5;
    Ref<TextField> attriValue0, attriValue1, attriValue2, attriValue3, attriValue4, attriValue5;
    Ref<Sprite> grid; // the empty chart
    RECORD(AttributePanelView, (BaseObject),
           (commodityName, attriName0, attriName1, attriName2, attriName3, attriName4, attriName5, attriValue0,
            attriValue1, attriValue2, attriValue3, attriValue4, attriValue5, grid))

private:
    void drawChart(const std::vector<WeaponRating>& ratings);
};

} // namespace qm
