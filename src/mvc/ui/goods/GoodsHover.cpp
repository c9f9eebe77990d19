/*
 * Pointer events on a part open, move and close a single card, held in `card_`. It is made only
 * when the pointer enters, from the goods set last.
 */
#include "mvc/ui/goods/GoodsHover.h"

#include "mvc/ui/common/AtPointer.h"
#include "mvc/vo/commodity/CommodityVO.h"

namespace qm {

void GoodsHover::on(const Ref<DisplayObject>& part, bool follows) {
    part->addEventListener("rollOver", bind(this, &GoodsHover::onOver));
    if (follows) part->addEventListener("mouseMove", bind(this, &GoodsHover::onMove));
    part->addEventListener("rollOut", bind(this, &GoodsHover::close));
}

void GoodsHover::setGoods(const Ref<CommodityVO>& goods, int32_t scene) {
    // Refilling a tile with the same object leaves its card open.
    if (goods != goods_) close();
    goods_ = goods;
    scene_ = scene;
}

void GoodsHover::onOver() {
    close();
    if (!goods_) return;
    card_ = GoodsTip::of(goods_, scene_);
    card_->showAtPointer();
}
void GoodsHover::onMove() {
    if (card_) AtPointer::follow(card_);
}
void GoodsHover::close() {
    // `card_` is emptied before disposal, so closing twice does nothing.
    if (const Ref<GoodsTip> card = std::exchange(card_, {})) card->dispose();
}

} // namespace qm
