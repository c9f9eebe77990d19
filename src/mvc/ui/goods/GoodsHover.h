#pragma once
#include "platform/core/Function.h"

class DisplayObject;

namespace qm {

class CommodityVO;
class GoodsTip;

/// Shows the card of the goods that lie on a part of a tile while the pointer is there, and moves it along:
///
///     hover_->on(uiImage);        // once
///     hover_->setGoods(goods);    // with each fill; none for an empty tile
///     hover_->close();            // when the tile ends
class GoodsHover : public Object {
public:
    void on(const Ref<DisplayObject>& part);
    const Ref<CommodityVO>& goods() const { return goods_; }
    void setGoods(const Ref<CommodityVO>& goods);
    void close();

private:
    void onOver();
    void onMove();

    Ref<CommodityVO> goods_;
    Ref<GoodsTip> card_;
};

} // namespace qm
