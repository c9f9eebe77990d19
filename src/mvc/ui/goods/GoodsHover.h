#pragma once
#include "mvc/ui/goods/GoodsTips.h"

class DisplayObject;

namespace qm {

/// Shows a card with details of a tile's goods, while the pointer is on a certain part of the tile:
///
///     hover_->on(uiImage);        // once
///     hover_->setGoods(goods);    // with each fill; none for an empty tile
///     hover_->close();            // when the tile ends
class GoodsHover : public Object {
public:
    void on(const Ref<DisplayObject>& part, bool follows = true); // `follows`: the card moves with the pointer
    const Ref<CommodityVO>& goods() const { return goods_; }
    /// Sets the tile's goods. If they change, as by scrolling, an open card closes. `scene` is passed to
    /// `GoodsTip::of`.
    void setGoods(const Ref<CommodityVO>& goods, int32_t scene = GoodsTip::STORE_SCENE);
    void close();

private:
    void onOver();
    void onMove();

    Ref<CommodityVO> goods_;
    int32_t scene_ = GoodsTip::STORE_SCENE;
    Ref<GoodsTip> card_;
};

} // namespace qm
