/*
 * Shows popups on one layer with a single shared mask, and keeps closed ones for reuse. `start`
 * hands a popup to the manager, `show` puts it on the layer and opens it, and `destroy` takes it
 * away, which brings up the next waiting one. `setLayer` has to come before the first popup,
 * because `show` uses the layer and the mask unchecked.
 */
#include "uikit/manager/PopupManager.h"

#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/Tween.h"

namespace qm {

// --- Manager -----------------------------------------------------------------------------------------------------

PopupManager& PopupManager::instance() { return perWorker<PopupManager>(); }

void PopupManager::setLayer(const Ref<Sprite>& layer) {
    layer_ = layer;
    mask_ = make<Sprite>();
    mask_->graphics().fill(0x999900, 0);
    mask_->graphics().rect({0, 0, 1, 1});
    mask_->graphics().endFill();
    stretchMask();
    layer_->stage()->addEventListener("resize", bind(this, &PopupManager::stretchMask));
}

void PopupManager::stretchMask() {
    constexpr double beyond = 50; // how far the mask reaches beyond each edge of the stage
    auto stage = layer_->stage();
    if (!stage) return;
    mask_->setPosition(-beyond, -beyond);
    // On a stage 1000 wide, the mask is 1100 wide and runs from -50 to 1050.
    mask_->setWidth(stage->stageWidth() + 2 * beyond);
    mask_->setHeight(stage->stageHeight() + 2 * beyond);
}

void PopupManager::addPopup(const Ref<BasePopup>& popup) { addPopupAt(popup, static_cast<int>(waiting_.size())); }

void PopupManager::addPopupAt(const Ref<BasePopup>& popup, int index) {
    if (shown_.empty()) return show(popup);
    // With three popups waiting, an index of 9 becomes 3 and appends, and a negative one puts the
    // popup first.
    waiting_.insert(waiting_.begin() + std::clamp(index, 0, static_cast<int>(waiting_.size())), popup);
}
void PopupManager::addInstantPopup(const Ref<BasePopup>& popup) { show(popup); }

void PopupManager::show(const Ref<BasePopup>& popup) {
    shown_.push_back(popup);
    layer_->add(mask_);
    layer_->add(popup);
    popup->open();
}

void PopupManager::removePopup(const Ref<BasePopup>& popup) {
    // A popup can be removed while it still waits. It isn't in `shown_` then, so the layer is left
    // alone.
    std::erase(waiting_, popup);
    if (std::erase(shown_, popup) == 0) return;
    popup->leaveParent();
    if (!shown_.empty()) {
        // The mask is taken out first so that it doesn't count in `indexOf`. Put back at the
        // popup's own index, it lands directly below it.
        layer_->remove(mask_);
        layer_->addAt(mask_, layer_->indexOf(shown_.back()));
    } else if (!waiting_.empty()) {
        // A copy, not a reference, as the next line erases the element.
        const Ref<BasePopup> next = waiting_.front();
        waiting_.erase(waiting_.begin());
        show(next);
    } else {
        layer_->remove(mask_);
    }
}

// --- Popup -------------------------------------------------------------------------------------------------------

BasePopup::BasePopup(const Skin& skin, bool autoBuild, int buildLayer)
    : BaseObject(skin, true, autoBuild, buildLayer) {}

void BasePopup::start(std::vector<Ref<BasePopup>>& pool, bool isInstant) {
    pool_ = &pool;
    if (std::exchange(released_, false)) reconstruct();
    if (isInstant) PopupManager::instance().addInstantPopup(Ref(this));
    else PopupManager::instance().addPopup(Ref(this));
}

void BasePopup::open() {
    auto on = stage();
    if (!on) return;
    Tween::stop(Ref(this));
    setScale(1);
    const double width = on->stageWidth(), height = on->stageHeight();
    // Computed at scale 1, since a reused popup may have been stopped halfway through growing. A
    // popup of 400 by 300 on a stage of 1000 by 600 grows from (500, 300) to its place at (300,
    // 150).
    const TweenGoal place{
        .x = (width - this->width()) / 2, .y = (height - this->height()) / 2, .alpha = 1, .scaleX = 1, .scaleY = 1};
    setPosition(width / 2, height / 2);
    setScale(0);
    setAlpha(0);
    Tween::to(Ref(this), 0.2, place);
}

void BasePopup::destroy() {
    // Keeps the popup alive while the manager gives up its references.
    const Ref<BasePopup> kept(this);
    PopupManager::instance().removePopup(kept);
    // A second call ends here, so that a popup can't get into its pool twice.
    if (std::exchange(released_, true)) return;
    if (pool_) pool_->push_back(kept);
    destruct();
}

} // namespace qm
