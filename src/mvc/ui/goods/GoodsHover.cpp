#include "mvc/ui/goods/GoodsHover.h"

#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/goods/GoodsTips.h"
#include "mvc/vo/commodity/CommodityVO.h"

namespace qm {

void GoodsHover::on(const Ref<DisplayObject>& part) {
    part->addEventListener("rollOver", bind(this, &GoodsHover::onOver));
    part->addEventListener("mouseMove", bind(this, &GoodsHover::onMove));
    part->addEventListener("rollOut", bind(this, &GoodsHover::close));
}

void GoodsHover::setGoods(const Ref<CommodityVO>& goods) {
    close();
    goods_ = goods;
}

void GoodsHover::onOver() {
    close();
    if (!goods_) return;
    card_ = GoodsTip::of(goods_, GoodsTip::STORE_SCENE);
    card_->showAtPointer();
}
void GoodsHover::onMove() {
    if (card_) AtPointer::follow(card_);
}
void GoodsHover::close() {
    if (const Ref<GoodsTip> card = std::exchange(card_, {})) card->dispose();
}

} // namespace qm
