#include "mvc/ui/warehouse/renewal/ReneItem2.h"

#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

void ReneItem2::built() {
    GoodsItem2::built();
    bg->setInteractiveEnable(false); // so that hovering doesn't open the card with the goods' details
}

void ReneItem2::setUserData(const Value& goods) {
    GoodsItem2::setUserData(goods);
    btnDelete->setVisible(false);
    btnRepair->setPosition(btnDelete->x(), btnDelete->y());
}

} // namespace qm
