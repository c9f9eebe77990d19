/*
 * Runs two popups on one skin, one for the missions and one for the shooting range. Each built()
 * calls showPage() with its own page first, and the base class passes calls from outside on to the
 * page they concern. The range popup asks for its data when its tab is selected, so whoever opens
 * it must select tab 0 after construction.
 */
#include "mvc/ui/task/TaskShootingView.h"

#include "config/LanManager.h"
#include "mvc/events/ShootingRangeEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/task/ShootingView.h"
#include "mvc/ui/task/TaskNewView.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(TaskRangePopup)

void TaskRangePopup::showPage(const char* title, const char* other, const std::vector<Ref<DisplayObject>>& pages) {
    // Tabs and pages go by the same index: 0 is the visible one. The second tab gets a label but
    // is hidden, so the player cannot switch to the other page.
    tab->setLabels({text(title), text(other)});
    tab->btnArr().at(1)->setVisible(false);
    pages.front()->setVisible(true); // it may be the shooting range, which the skin hides
    pages_ = make<Slice>(pages);
}

// The range page is destroyed first, while the popup is still intact; then the popup leaves the
// screen, and the base class cleans up last.
void TaskRangePopup::destroy() {
    shooting->destroy();
    leaveParent();
    BaseObject::destroy();
}

// These calls go to the mission page whichever popup receives them, since the skin contains both
// pages.
void TaskRangePopup::setDataProvider(const HashMap<Ref<TaskVO>>& tasks) { task->setDataProvider(tasks); }
void TaskRangePopup::setExchanged(const List<int32_t>& flags) { task->setExchanged(flags); }
void TaskRangePopup::changeExchange() { task->changeExchange(); }
void TaskRangePopup::resetItem(const Ref<TaskVO>& claimed, const List<Ref<MissionStatus>>& next) {
    task->resetItem(claimed, next);
}

void TaskRangePopup::getRangeInfo(const Ref<RIRe>& info) { shooting->getRangeInfo(info); }
void TaskRangePopup::useBullet(const Ref<UsBRe>& reward, int32_t useGold) { shooting->useBullet(reward, useGold); }
void TaskRangePopup::stopBullet() { shooting->stopBullet(); }
void TaskRangePopup::changeWeapon(const Ref<ShootChangeItemVO>& item) { shooting->changeWeapon(item); }
void TaskRangePopup::buyBullet(int32_t num) { shooting->buyBullet(num); }
void TaskRangePopup::showAnno(const List<Ref<LtI>>& list) { shooting->showAnno(list); }

// --- Missions ----------------------------------------------------------------------------------------------------

void TaskShootingView::built() {
    BaseObject::built();
    showPage("task", "shootRange", {task, shooting});
    tab->setSelectedIndex(0);
    // Closing is announced as an event on the view, whereas the range popup sends a notification.
    btnClose->clickHandler = guarded(this, [this] { dispatchEvent("close"); });
}

// --- Range -------------------------------------------------------------------------------------------------------

void TaskShootingView2::built() {
    BaseObject::built();
    showPage("shootRange", "task", {shooting, task});
    // Only the handler is set here. No tab is selected yet, so building the view requests nothing
    // by itself.
    tab->selectedHandler = bind(this, &TaskShootingView2::onTab);
    btnClose->clickHandler = bind(this, &TaskShootingView2::onClose);
}

void TaskShootingView2::onTab(int index) {
    // Index -1, which clears the selection, must not cause a request.
    if (index != 0) return;
    dispatchEvent(make<ShootingRangeEvent>(ShootingRangeEvent::GET_RANGE_INFO));
    dispatchEvent(make<ShootingRangeEvent>(ShootingRangeEvent::SHOW_ANNO));
}

void TaskShootingView2::onClose() { sendNotification(Names::DISPOSE_SHOOTING_VIEW); }

} // namespace qm
