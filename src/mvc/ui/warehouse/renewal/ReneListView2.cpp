/*
 * Shows expired goods as tiles and drops those that have been renewed. Each update filters the
 * stored goods and hands the rest to the list again, or asks for the popup to be closed when none
 * remain.
 */
#include "mvc/ui/warehouse/renewal/ReneListView2.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/warehouse/renewal/ReneItem2.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"

namespace qm {

RECORD_TABLE(ReneListView2)

static void close() { sendNotification(Names::DISPOSE_RENE_LIST_VIEW); }

void ReneListView2::built() {
    BaseObject::built();
    constexpr int row = 3, width = 315, height = 184; // tiles in a row; size of a tile
    txtTip->setText(lang("expirtyTip"));
    btnClose->clickHandler = Function<void()>(close);
    // Three tiles of 315 take 945 of the 980 available in width.
    list->setRender(RenderClass::of<ReneItem2>(), row, Rect{0, 0, 980, 548}, width, height);
    list->setEnableMouseWheel(true);
    reset(goods_);
}

void ReneListView2::reset(const Goods& values) {
    goods_ = values;
    list->setUserData(goods_);
}

void ReneListView2::renewUpdate() {
    Goods left = Goods::of();
    // Asks the stored objects themselves, so a renewal shows only if it changes these same
    // objects.
    for (const Ref<CommodityVO>& goods : goods_.items())
        if (goods->isExpired()) left.push(goods);
    // An empty result leaves the old goods in place and only requests closing.
    if (left.empty()) close();
    else reset(left);
}

} // namespace qm
