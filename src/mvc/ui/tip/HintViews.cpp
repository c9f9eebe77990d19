/*
 * Draws half-transparent white layers with a hint in the middle. `LeftBtnTipView` can be fitted to
 * a new size with `reset`, while `FullscreenTipView` is laid out once, for the stage's size at its
 * creation.
 */
#include "mvc/ui/tip/HintViews.h"

#include "constants/AssetsConstants.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Graphics.h"

namespace qm {

namespace {

void cover(Sprite& layer, double width, double height) {
    Graphics& ground = layer.graphics();
    // Without this, each `reset` would add another translucent layer and the cover would grow
    // whiter.
    ground.clear();
    ground.fill(0xFFFFFF, 0.5);
    ground.rect({0, 0, width, height});
}

Ref<DisplayObject> hint(Sprite& layer, const char* symbol) {
    // May give nothing; the cover then appears without a hint, and `centre` has nothing to place.
    auto hint = LoadManager::getObject("ui", symbol, std::string(AssetsConstants::RES_UI_KEY));
    if (hint) layer.add(hint);
    return hint;
}

void centre(const Ref<DisplayObject>& hint, double width, double height) {
    if (hint) hint->setPosition((width - hint->width()) / 2, (height - hint->height()) / 2);
}

} // namespace

LeftBtnTipView::LeftBtnTipView() {
    setEnable(false);
    reset();
}

void LeftBtnTipView::reset() {
    const bool inBattle = QMGameEngine::s().gameState == "battleState";
    const double width = inBattle ? UIManager::liveStageWidth() : UIManager::s().WIDTH;
    const double height = inBattle ? UIManager::liveStageHeight() : UIManager::s().HEIGHT;
    cover(*this, width, height);
    // The hint is made once and only centred again later. If it couldn't be had, the next `reset`
    // tries again.
    if (!hint_) hint_ = hint(*this, "ui.tip.LeftButtonTip");
    centre(hint_, width, height);
}

void QMGameEngine::disposeLeftTip() {
    UIManager& ui = UIManager::instance();
    if (const Ref<LeftBtnTipView> tip = ui.leftBtnTip()) tip->dispose();
    // Drops the reference as well, so that nobody gets the disposed tip from `UIManager`.
    ui.setLeftBtnTip<LeftBtnTipView>({});
}

FullscreenTipView::FullscreenTipView() {
    const double width = UIManager::liveStageWidth(), height = UIManager::liveStageHeight();
    cover(*this, width, height);
    centre(hint(*this, "ui.tip.RightButtonTip"), width, height);
    setEnable(false);
    setCached(true);
}

} // namespace qm
