/*
 * Wraps the ranking panel in a sprite: the constructor creates and attaches it, and new data and
 * destruction are passed on.
 */
#include "mvc/ui/ladder/MorvaneLadderLeftView.h"

#include "mvc/ui/ladder/MorvaneLadderLeftTopView.h"

namespace qm {

MorvaneLadderLeftView::MorvaneLadderLeftView() : topView(make<MorvaneLadderLeftTopView>()) { add(topView); }

void MorvaneLadderLeftView::destroy() {
    leaveParent();
    topView->destroy();
}

void MorvaneLadderLeftView::setTopData(const List<Ref<GldTInf>>& v) { topView->setDataProvider(v); }

} // namespace qm
