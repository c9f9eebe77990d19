/*
 * Fits the lobby to the stage and runs the stack of modal popups. Each resize first computes the
 * design rectangle and the scale, then places the layers, the views given to `keepPlaced`, the
 * views in certain slots, and the open popups. Open popups lie in `curPopups_`, and those that
 * must wait queue in `waitingPopups_` until the stack is empty. All popups share one dark layer,
 * which moves below whichever popup is current. Popups appear only once `popupContainer` is set.
 */
#include "mvc/ui/UIManager.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/common/TypingPopup.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/EventLoop.h"
#include "uikit/component/BaseObject.h"
#include "uikit/display/base/BaseSprite.h"
#include "uikit/display/text/VTextArea.h"
#include "util/CalWidthHeight.h"

namespace qm {

UIManager& UIManager::instance() { return perWorker<UIManager>(); }
UIManager::Statics& UIManager::s() { return perWorker<Statics>(); }

UIManager::Statics::Statics()
    : UI_CONTAINER(make<Sprite>()), ALERT_CONTAINER(make<Sprite>()), MARQUEE_CONTAINER(make<Sprite>()) {}

UIManager::UIManager() : popupBg_(make<Shape>()) {
    popupBg_->graphics().fill(0, 0.5);
    // The 10 x 10 square is only a starting size: once there is a stage, `coverBelow` stretches it
    // before the layer is shown.
    popupBg_->graphics().rect({0, 0, 10, 10});
}

// --- The stage ---------------------------------------------------------------------------------------------------

void UIManager::setStage(const Ref<Stage>& stage) {
    stage_ = stage;
    stage->addEventListener("resize", bind(this, &UIManager::onResize));
}

double UIManager::liveStageWidth() { return instance().stage_ ? instance().stage_->stageWidth() : 0; }
double UIManager::liveStageHeight() { return instance().stage_ ? instance().stage_->stageHeight() : 0; }

/// Adapts everything to the stage's new size. The scale comes first, because all positions depend on it.
void UIManager::onResize() {
    refit();
    // A size of 0 leaves the last one in place; with 0, `centre` would push views to negative
    // positions.
    if (double width = liveStageWidth(); width != 0) stageWidth = width;
    if (double height = liveStageHeight(); height != 0) stageHeight = height;
    placeLayers();
    placeKept();
    placeViews();
    placePopups();
}

void UIManager::refit() {
    const double width = liveStageWidth(), height = liveStageHeight();
    if (width == 0 || height == 0) return;
    const auto fit = CalWidthHeight::calWidthHeight(width, height, places::LOBBY.width, places::LOBBY.height);
    s().WIDTH = fit.width, s().HEIGHT = fit.height;
    // 0 means that the lobby hasn't set its scale yet. It stays 0, and `lobbyScale` then computes
    // the scale from the stage.
    if (double& scaling = QMGameEngine::s().scaling; scaling != 0) scaling = fit.scale;
    scaleTexts();
}

void UIManager::scaleTexts() {
    // The sizes of wrapped texts are given for a lobby 1080 wide, although the lobby itself is designed 1920 wide.
    constexpr double drawnFor = 1080;
    const double width = liveStageWidth(), height = liveStageHeight();
    if (width == 0 || height == 0) return;
    VTextArea::s().textSizeScale =
        CalWidthHeight::calWidthHeight(width, height, places::LOBBY.width, places::LOBBY.height).width / drawnFor;
}

void UIManager::placeLayers() {
    // On a stage of 1600 x 1000 the design rectangle is 1600 x 900, so both layers go to x = 0, y
    // = 50.
    for (const auto& layer : {s().ALERT_CONTAINER, s().MARQUEE_CONTAINER})
        layer->setPosition((stageWidth - s().WIDTH) / 2, (stageHeight - s().HEIGHT) / 2);
}

// --- Views on a stage of another size ----------------------------------------------------------------------------

void UIManager::centre(const Ref<DisplayObject>& view) const {
    if (view) view->setPosition((stageWidth - view->width()) / 2, (stageHeight - view->height()) / 2);
}

void UIManager::keepPlaced(const Ref<DisplayObject>& view, const Function<void(DisplayObject&)>& place) {
    // The list holds weak references, so it doesn't keep views alive; entries of views that are
    // gone are dropped here.
    std::erase_if(kept_, [](const Kept& one) { return !one.view.alive(); });
    const auto known = std::ranges::find(kept_, view, [](const Kept& one) { return one.view.lock(); });
    if (known == kept_.end()) kept_.push_back({view, place});
    else known->place = place;
    // While the stage has no size, the call is left to `placeKept` at a later resize.
    if (liveStageWidth() > 0 && liveStageHeight() > 0) place(*view);
}

void UIManager::placeKept() {
    if (liveStageWidth() == 0 || liveStageHeight() == 0) return;
    // Loops over a copy, because a `place` function may itself call `keepPlaced`, which changes
    // `kept_` and would invalidate the iteration.
    for (const Kept& one : std::vector(kept_))
        if (const Ref<DisplayObject> view = one.view.lock()) EventLoop::current().guard([&] { one.place(*view); });
}

/// Adapts views to the stage's new size if their owners don't use `keepPlaced`.
void UIManager::placeViews() {
    auto object = [](const auto& slot) { return slot.template as<DisplayObject>(); };

    resetLeftBtnTip_();
    for (const auto& view : {object(fullscreenTipView_), object(tabView), object(keyTip), object(leftBtnTip_)})
        centre(view);
    if (auto view = loadView.as<BaseSprite>()) view->resize();
    // This view and `area` are centred only horizontally: one stays 150 below the top, the other
    // starts at 70% of the height, which is 700 on a stage 1000 high.
    if (auto view = object(etipView)) view->setPosition((stageWidth - view->width()) / 2, 150);
    if (auto view = object(area)) view->setPosition((stageWidth - view->width()) / 2, 0.7 * stageHeight);
    if (auto view = object(guideView), container = object(containerView); view && container)
        view->setPosition(container->x(), container->y());
}

// --- Popups ------------------------------------------------------------------------------------------------------

void UIManager::addPopup(const Ref<BaseObject>& popup, bool immediately) {
    if (immediately || curPopups_.empty()) showPopup(popup);
    else waitingPopups_.push_back(popup);
}

void UIManager::removePopup(const Ref<BaseObject>& popup) {
    popupBg_->leaveParent();
    if (!popup) return;
    Ref<BaseObject> kept = popup; // `popup` may refer to a member that changes below
    kept->leaveParent();
    if (std::erase(curPopups_, kept) == 0) return;

    curPopup_ = {};
    if (!curPopups_.empty()) {
        // This popup is still in `curPopups_`, so `showPopup` doesn't add it again, but makes it
        // current and puts the dark layer back below it.
        showPopup(Ref<BaseObject>(curPopups_.back()));
    } else if (!waitingPopups_.empty()) {
        // Copied first, because `pop_front` destroys the queue's own reference.
        Ref<BaseObject> next = waitingPopups_.front();
        waitingPopups_.pop_front();
        showPopup(next);
    }
}

// A filled slot isn't enough: a view counts only while it is on a stage.
bool UIManager::needsPointer() const {
    const Ref<DisplayObject> views[] = {curPopup_.as<DisplayObject>(), resultView.as<DisplayObject>(),
                                        ladderResultView.as<DisplayObject>(), raceResultView.as<DisplayObject>(),
                                        survivalBox.as<DisplayObject>()};
    return std::ranges::any_of(views, [](const Ref<DisplayObject>& view) { return view && view->stage(); });
}

void UIManager::placePopups() {
    for (const Ref<BaseObject>& popup : curPopups_) {
        // Scaled before it is centred, because centring measures the popup.
        popup->setScale(lobbyScale());
        centrePopup(popup);
    }
    coverBelow();
}

/// Stretches the dark layer below the current popup over the whole stage.
void UIManager::coverBelow() {
    if (!stage_ || !popupContainer) return;
    popupBg_->setWidth(liveStageWidth());
    popupBg_->setHeight(liveStageHeight());
    const Point corner = popupContainer->fromStage({}); // the origin of `popupContainer` isn't the stage's corner
    popupBg_->setPosition(corner.x, corner.y);
}

void UIManager::showPopup(const Ref<BaseObject>& popup) {
    if (!popup || !popupContainer) return;
    coverBelow();
    popup->setScale(lobbyScale());
    curPopup_ = popup;
    if (std::ranges::find(curPopups_, popup) == curPopups_.end()) {
        curPopups_.push_back(popup);
        popupContainer->add(popup);
        centrePopup(popup);
    }
    // The dark layer must leave before `indexOf` is called, since its removal shifts the children
    // above it. With the children layer, A, B and B current, B moves from index 2 to 1, and
    // inserting at 1 gives A, layer, B. The old index 2 would put the layer above B.
    popupBg_->leaveParent();
    popupContainer->addAt(popupBg_, popupContainer->indexOf(popup));
    if (const auto typing = popup.as<TypingPopup>()) typing->startTyping();
}

// Centres the popup on the stage if there is a container view, else in the design rectangle.
// Subtracting the container's position makes the result relative to it: on a stage 1000 high, with
// the container at y = 50, a popup 500 high gets y = 250 - 50 = 200.
void UIManager::centrePopup(const Ref<BaseObject>& popup) const {
    double width = s().WIDTH, height = s().HEIGHT, x = 0, y = 0;
    if (auto container = containerView.as<DisplayObject>()) {
        if (stage_) width = liveStageWidth(), height = liveStageHeight();
        x = container->x(), y = container->y();
    }
    popup->setPosition((width - popup->width()) / 2 - x, (height - popup->height()) / 2 - y);
}

double UIManager::lobbyScale() const {
    if (double scale = QMGameEngine::s().scaling; scale != 0) return scale;
    if (!stage_) return 1;
    const double width = liveStageWidth(), height = liveStageHeight();
    return CalWidthHeight::calWidthHeight(width, height, places::LOBBY.width, places::LOBBY.height).scale;
}

} // namespace qm
