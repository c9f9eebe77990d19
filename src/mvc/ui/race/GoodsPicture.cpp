#include "mvc/ui/race/GoodsPicture.h"

#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/goods/GoodsTips.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "uikit/component/PicContainer.h"

namespace qm {

GoodsPicture::GoodsPicture(const Ref<PicContainer>& picture, const Ref<PicContainer>& ground)
    : picture_(picture), ground_(ground) {}

void GoodsPicture::afterMake() {
    picture_->fitToBg = picture_->keepScale = ground_->fitToBg = true;
    ground_->setGap(0);
    picture_->addEventListener("rollOver", bind(this, &GoodsPicture::onOver));
    picture_->addEventListener("mouseMove", bind(this, &GoodsPicture::onMove));
    picture_->addEventListener("rollOut", bind(this, &GoodsPicture::closeCard));
}

void GoodsPicture::show(const Ref<CommodityVO>& goods) {
    if (goods != goods_) closeCard(); // of what has scrolled away
    goods_ = goods;
    GoodsLook::showGrade(*ground_, goods);
    picture_->clear();
    if (goods) picture_->setUrl(goods->smallUrl(), goods->smallUrl_backup());
}

void GoodsPicture::onOver() {
    closeCard();
    if (!goods_) return;
    card_ = GoodsTip::of(goods_, GoodsTip::STORE_SCENE);
    card_->showAtPointer();
}
void GoodsPicture::onMove() {
    if (card_) AtPointer::follow(card_);
}
void GoodsPicture::closeCard() {
    if (const Ref<GoodsTip> card = std::exchange(card_, nullptr)) card->dispose();
}

} // namespace qm
