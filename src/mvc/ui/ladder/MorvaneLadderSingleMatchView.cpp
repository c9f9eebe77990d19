/*
 * Puts the screen together from the player's figure on the left, the search on the right and a
 * strip of packages. The constructor only stores its data, and built() hands it to the parts.
 * Calls that forward to `left`, `right` or `smallPackage` therefore need built() to have run
 * first.
 */
#include "mvc/ui/ladder/MorvaneLadderSingleMatchView.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/ladder/matchStrip.h"
#include "mvc/ui/ladder/MorvaneLadderSingleRightView.h"
#include "mvc/ui/ladder/MorvaneLadderTopLeftView.h"
#include "mvc/ui/packages/MorvanePackageView.h"
#include "mvc/ui/packages/shownWeapon.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

RECORD_TABLE(MorvaneLadderSingleMatchView)

MorvaneLadderSingleMatchView::MorvaneLadderSingleMatchView(const Ref<GlMInfRe>& result,
                                                           const HashMap<Ref<PackageVO>>& pks)
    : BaseObject("ui.morvane.LadderSingleMatchView", true, true), result_(result), packages_(pks) {}
MorvaneLadderSingleMatchView::~MorvaneLadderSingleMatchView() = default;

void MorvaneLadderSingleMatchView::built() {
    BaseObject::built();
    const auto step = [](const char* name) {
        // Each call overwrites the text before it, so the shared field names the last step begun.
        ZNetManager::s().ServerMsgStackInfo = std::string("GlMInfRe.newLadderSingleMatchView.") + name;
    };
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    step("showRole");
    const std::string weapon = shownWeapon(packages_);
    step("showRole.LadderTopLeftView");
    left->initData(own.rid, weapon, own.adornments());
    step("showPackage");
    step("showMatchView");
    right->initData(result_);
    smallPackage = addMatchStrip(*this, packages_);
}

void MorvaneLadderSingleMatchView::destroy() {
    // The strip is not in the RECORD list, so it is destroyed here by hand.
    smallPackage->destroy();
    leaveParent();
    BaseObject::destroy();
}

void MorvaneLadderSingleMatchView::startMatch(int32_t predictTime) { right->startMatch(predictTime); }
void MorvaneLadderSingleMatchView::cancelMatch() { right->cancelMatch(); }
void MorvaneLadderSingleMatchView::refreshBuff() { left->showBuff(); }

void MorvaneLadderSingleMatchView::refreshWeapon(const HashMap<Ref<PackageVO>>& pks) {
    // Only the figure takes its weapon from `pks`; the strip gets no new data and refreshes
    // itself.
    left->refreshRole(QMGameEngine::s().chaPlayer->rid, shownWeapon(pks));
    smallPackage->refresh();
}
void MorvaneLadderSingleMatchView::refresh() { refreshWeapon(packages_); }

} // namespace qm
