#pragma once
#include "platform/core/Ref.h"

namespace qm {

class CommodityVO;
class GoodsHover;
class PicContainer;

/// Shows goods: their picture on the background of their grade, and a card with details while the pointer is on the
/// picture.
class GoodsPicture : public Object {
public:
    GoodsPicture(const Ref<PicContainer>& picture, const Ref<PicContainer>& ground);
    void afterMake();

    const Ref<CommodityVO>& goods() const;
    void show(const Ref<CommodityVO>& goods); // null clears the picture
    void closeCard();                         // also call it before the picture is destroyed

private:
    Ref<PicContainer> picture_, ground_;
    Ref<GoodsHover> hover_;
};

} // namespace qm
