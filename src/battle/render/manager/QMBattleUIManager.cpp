/*
 * Runs the interface over a battle: the text tips, the pool of widgets on the stage, the frame
 * rate display and the size of the view. `init` opens the pool and sets up the tips, `update` and
 * `onResize` serve what is shown, and `dispose` takes everything down. Widgets get in only between
 * `init` and `dispose`, as `addWidget` checks `_inBattle`. The view level lives in `_viewLevel`;
 * it is read from local storage when a battle begins and written back on a resize if it has
 * changed.
 */
#include "battle/render/manager/QMBattleUIManager.h"

#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/overlay/BattleChatView.h"
#include "battle/render/overlay/ComplaintView.h"
#include "battle/render/overlay/EscView2.h"
#include "battle/render/overlay/EvilTipView.h"
#include "battle/render/overlay/LevelUpView.h"
#include "battle/render/overlay/PackageView.h"
#include "battle/render/overlay/QMBattlePointNameWidget.h"
#include "battle/render/overlay/QMBattleTextTipWidget.h"
#include "battle/render/overlay/QMBattleVanishText.h"
#include "battle/render/QMRenderThread.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/alert/Confirm.h"
#include "mvc/ui/challenge/ChallengeRecordView.h"
#include "mvc/ui/mobileSet/MobileSetView.h"
#include "mvc/ui/tip/HintViews.h"
#include "mvc/ui/tutorials/KeyTutorials.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "platform/services/LocalStorage.h"

namespace qm {

QMBattleUIManager::QMBattleUIManager()
    : vanishTextTip(make<QMBattleVanishTextTip>()),
      bottomTextTip(make<QMBattleBottomTextTipWidget>()),
      topTextTip(make<QMBattleTopTextTipWidget>()),
      mobileShakeTextTip(make<QMBattleMoblieShakeTextTipWidget>()),
      pointName(make<QMBattlePointNameWidget>()) {}
QMBattleUIManager::~QMBattleUIManager() = default;

// --- A battle ----------------------------------------------------------------------------------------------------

void QMBattleUIManager::init() {
    constexpr int32_t wholeStageEdition = 6; // a platform whose battles all begin with the largest view
    if (QMGameEngine::s().platform == wholeStageEdition) setViewLevel(0);
    readViewLevel();
    QMThreadProxy::instance().renderThread()->onResize();
    _widgetPool.clear();
    // Set before the widgets' `init`, because `addWidget` refuses everything while this is false.
    _inBattle = true;
    for (const Ref<QMBattleWidget>& widget :
         {Ref<QMBattleWidget>(vanishTextTip), Ref<QMBattleWidget>(bottomTextTip), Ref<QMBattleWidget>(topTextTip),
          Ref<QMBattleWidget>(mobileShakeTextTip), Ref<QMBattleWidget>(pointName)})
        widget->init();
    OverlayUIManager::instance().init();
}

void QMBattleUIManager::dispose() {
    while (!_widgetPool.empty()) {
        // A copy, not a reference into the pool: `removeWidget` erases the entry, and the widget
        // must still exist for `dispose` after that.
        const Ref<QMBattleWidget> last = _widgetPool.back();
        removeWidget(last);
        last->dispose();
    }
    _inBattle = _isShowEsc = false;
    BattleByRoomCommand::instance().disposeLoading();
    OverlayUIManager::instance().destory();
    disposeRebornTip();
    disposeLevelUpView();
    disposeEsc();
    // The member is emptied first, so anything that runs while the menu is being taken down
    // already finds `_esc` empty. The packs below are handled the same way.
    if (const Ref<EscView2> menu = std::exchange(_esc, {})) {
        menu->leaveParent();
        menu->dispose();
    }
    disposeComplaint();
    disposeBattleTool();
    disposeFsTip();
    if (const Ref<PackageView> packs = std::exchange(_packageView, {})) {
        packs->leaveParent();
        packs->dispose();
    }
    disposeChatView();
    disposeEvilTip();
    disposeKeyLessons();
}

void QMBattleUIManager::update(double deltaTime) {
    measureFps();
    pointName->update(deltaTime);
    OverlayUIManager::instance().update();
}

// Averages over a little more than a second instead of judging single frames. At 20 ms a frame, 50
// frames make exactly 1000 ms, which isn't enough yet; the 51st makes 1020 ms, and 1000 * 51 /
// 1020 gives 50.
void QMBattleUIManager::measureFps() {
    constexpr int64_t period = 1000, stall = 3000;
    const int64_t now = Clock::runtimeMs(), elapsed = now - std::exchange(_lastFpsTime, now);
    // `elapsed` equals `now` when the last time was 0, so there is no earlier frame to measure
    // from. A gap of over 3000 ms is a pause rather than a slow frame, and would drag the average
    // down; both cases start a new measurement.
    if (elapsed == now || elapsed > stall) {
        _refreshFpsFrames = 0;
        _refreshFpsTime = 0;
        return;
    }
    ++_refreshFpsFrames;
    _refreshFpsTime += elapsed;
    if (_refreshFpsTime <= period) return;
    lastFps = toInt32(1000.0 * _refreshFpsFrames / static_cast<double>(_refreshFpsTime));
    OverlayUIManager::instance().updateFPS(lastFps);
    _refreshFpsFrames = 0;
    _refreshFpsTime = 0;
}

void QMBattleUIManager::onResize() {
    refreshGpuStageView();
    // Iterates over a copy, so a widget may add or remove widgets in its `onResize` without
    // invalidating the loop.
    for (const Ref<QMBattleWidget>& widget : std::vector(_widgetPool)) widget->onResize();
    OverlayUIManager::instance().resize();
    resizeChatView();
    resizePackage();
}

// --- The size of the view ----------------------------------------------------------------------------------------

void QMBattleUIManager::setViewLevel(int32_t level) {
    level = std::clamp(level, 0, 2);
    if (level == _viewLevel) return;
    _viewLevel = level;
    QMThreadProxy::instance().renderThread()->onResize();
}

void QMBattleUIManager::readViewLevel() {
    if (!PreLoader::s().sharedState) {
        _viewLevel = 0;
        return;
    }
    const Ref<StorageRecord> record = LocalStorage::open("qmbattleset");
    if (record->has("setVL") && record->has("viewlevel")) {
        // A negative stored level is ignored and the current one stays.
        if (const int32_t stored = record->get("viewlevel").toInt32(); stored >= 0) _viewLevel = stored;
    } else {
        // Nothing complete is stored yet, so level 0 is saved along with `setVL`, and the next
        // call takes the branch above.
        _viewLevel = 0;
        record->set("setVL", 1);
        record->set("viewlevel", 0);
        record->close(); // if the disk is full, `close` only logs the failure
    }
}

void QMBattleUIManager::refreshGpuStageView() {
    if (!PreLoader::s().sharedState) return;
    const Ref<StorageRecord> record = LocalStorage::open("qmbattleset");
    // Resizes can come in quick succession, so the record is written only if the level differs
    // from the stored one.
    if (record->has("viewlevel") && record->get("viewlevel").toInt32() == _viewLevel) return;
    record->set("viewlevel", _viewLevel);
    record->close();
}

// --- Widgets -----------------------------------------------------------------------------------------------------

void QMBattleUIManager::addWidget(const Ref<QMBattleWidget>& widget, int32_t index) {
    // Adding a widget twice has no effect, which keeps one pool entry for each and lets
    // `removeWidget` undo it in one call.
    if (!_inBattle || std::ranges::find(_widgetPool, widget) != _widgetPool.end()) return;
    _widgetPool.push_back(widget);
    const Ref<Stage>& stage = QMGameEngine::s()._stage;
    // A negative index puts the widget on top of what is on the stage; others choose its depth.
    if (index < 0) stage->add(widget);
    else stage->addAt(widget, index);
    if (const Ref<Sprite> loading = UIManager::instance().loadingView)
        stage->add(loading); // hides all until the battle shows
}

void QMBattleUIManager::removeWidget(const Ref<QMBattleWidget>& widget) {
    // Widgets that aren't in the pool are left where they are.
    if (std::erase(_widgetPool, widget) != 0) widget->leaveParent();
}

} // namespace qm
