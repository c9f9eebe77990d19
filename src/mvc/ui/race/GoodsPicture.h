#pragma once
#include "platform/core/Ref.h"

namespace qm {

class CommodityVO;
class GoodsTip;
class PicContainer;

/// A picture of goods on the ground of their grade, with their card while the pointer is on it.
class GoodsPicture : public Object {
public:
    GoodsPicture(const Ref<PicContainer>& picture, const Ref<PicContainer>& ground);
    void afterMake();

    const Ref<CommodityVO>& goods() const { return goods_; }
    void show(const Ref<CommodityVO>& goods); // none: nothing
    void closeCard();                         // also whoever ends the picture calls it

private:
    void onOver();
    void onMove();

    Ref<PicContainer> picture_, ground_;
    Ref<CommodityVO> goods_;
    Ref<GoodsTip> card_;
};

} // namespace qm
