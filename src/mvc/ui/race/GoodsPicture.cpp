/*
 * Binds a picture, its ground and a hover card to one commodity. `show` changes all three
 * together, and the commodity itself is kept only in `hover_`, from which `goods` reads it.
 */
#include "mvc/ui/race/GoodsPicture.h"

#include "mvc/ui/goods/GoodsHover.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "uikit/component/PicContainer.h"

namespace qm {

GoodsPicture::GoodsPicture(const Ref<PicContainer>& picture, const Ref<PicContainer>& ground)
    : picture_(picture), ground_(ground), hover_(make<GoodsHover>()) {}

void GoodsPicture::afterMake() {
    picture_->fitToBg = picture_->keepScale = ground_->fitToBg = true;
    ground_->setGap(0);
    hover_->on(picture_);
}

void GoodsPicture::show(const Ref<CommodityVO>& goods) {
    hover_->setGoods(goods);
    GoodsLook::showGrade(*ground_, goods);
    picture_->clear();
    // Null goods leave the picture cleared.
    if (goods) picture_->setUrl(goods->smallUrl(), goods->smallUrl_backup());
}

const Ref<CommodityVO>& GoodsPicture::goods() const { return hover_->goods(); }
void GoodsPicture::closeCard() { hover_->close(); }

} // namespace qm
