#include "mvc/ui/UIManager.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/common/places.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/BaseObject.h"
#include "uikit/display/base/BaseSprite.h"
#include "util/CalWidthHeight.h"

namespace qm {

UIManager& UIManager::instance() { return perWorker<UIManager>(); }
UIManager::Statics& UIManager::s() { return perWorker<Statics>(); }

UIManager::Statics::Statics()
    : UI_CONTAINER(make<Sprite>()), ALERT_CONTAINER(make<Sprite>()), MARQUEE_CONTAINER(make<Sprite>()) {}

UIManager::UIManager() : popupBg_(make<Shape>()) {
    popupBg_->graphics().fill(0, 0.5);
    popupBg_->graphics().rect({0, 0, 10, 10});
}

// --- The stage ---------------------------------------------------------------------------------------------------

void UIManager::setStage(const Ref<Stage>& stage) {
    stage_ = stage;
    stage->addEventListener("resize", bind(this, &UIManager::onResize));
}

double UIManager::liveStageWidth() { return instance().stage_ ? instance().stage_->stageWidth() : 0; }
double UIManager::liveStageHeight() { return instance().stage_ ? instance().stage_->stageHeight() : 0; }

void UIManager::onResize() {
    refit();
    if (double width = liveStageWidth(); width != 0) stageWidth = width;
    if (double height = liveStageHeight(); height != 0) stageHeight = height;
    placeLayers();
    placeViews();
}

void UIManager::refit() {
    double width = liveStageWidth(), height = liveStageHeight();
    if (width == 0 || height == 0) return;
    auto fit = CalWidthHeight::calWidthHeight(width, height, s().WIDTH, s().HEIGHT);
    s().WIDTH = fit.width, s().HEIGHT = fit.height;
}

void UIManager::placeLayers() {
    for (const auto& layer : {s().ALERT_CONTAINER, s().MARQUEE_CONTAINER})
        layer->setPosition((stageWidth - s().WIDTH) / 2, (stageHeight - s().HEIGHT) / 2);
}

// --- Views on a stage of another size ------------------------------------------------------------------------------

void UIManager::centre(const Ref<DisplayObject>& view) const {
    if (view) view->setPosition((stageWidth - view->width()) / 2, (stageHeight - view->height()) / 2);
}

void UIManager::placeViews() {
    auto object = [](const auto& slot) { return slot.template as<DisplayObject>(); };

    resetLeftBtnTip_();
    if (auto view = object(renameView)) // the lobby, whose scale the others have, is closed then
        view->setScale(CalWidthHeight::calWidthHeight(stageWidth, stageHeight, 1920, 1080).scale);
    for (const auto& view : {object(avoidAddictionView), object(loginView), object(fullscreenTipView_), object(tabView),
                             object(keyTip), object(browserPromptView), object(renameView), object(leftBtnTip_)})
        centre(view);
    placeSurvivalBox();

    if (auto view = progressView.as<BaseObject>()) {
        // A constant size is the design's, not yet scaled.
        double width = view->width() * (view->widthConst ? view->scaleX() : 1);
        double height = view->height() * (view->heightConst ? view->scaleY() : 1);
        view->setPosition((stageWidth - width) / 2, (stageHeight - height) / 2);
    }
    for (const auto& view : {object(containerView), object(fAndCView)})
        if (view) view->setPosition((stageWidth - s().WIDTH) / 2, (stageHeight - s().HEIGHT) / 2);
    if (auto view = loadView.as<BaseSprite>()) view->resize();

    if (auto view = object(etipView)) view->setPosition((stageWidth - view->width()) / 2, 150);
    if (auto view = object(area)) view->setPosition((stageWidth - view->width()) / 2, 0.7 * stageHeight);
    if (auto view = object(resultView)) {
        double scale = CalWidthHeight::calWidthHeight(stageWidth, stageHeight, 948, 575).scale;
        view->setPosition((stageWidth - 948 * scale) / 2, (stageHeight - 575 * scale) / 2);
    }
    if (auto view = object(ladderResultView)) {
        double scale = view->scaleX();
        if (scale == 1)
            scale = CalWidthHeight::calWidthHeight(stageWidth, stageHeight, view->width(), view->height()).scale;
        view->setPosition((stageWidth - view->width() * scale) / 2, (stageHeight - view->height()) / 2);
    }
    if (auto view = object(guideView), container = object(containerView); view && container)
        view->setPosition(container->x(), container->y());
    if (auto view = object(marqueeView)) view->setY(85);
    placeRaceViews();
    placePopups();
}

/// Made for the smaller lobby; it lies on the stage itself.
void UIManager::placeSurvivalBox() {
    const auto view = survivalBox.as<DisplayObject>();
    if (!view) return;
    view->setScale(lobbyScale() * places::SCALE);
    centre(view);
}

/// They lie on the stage itself, as large as the lobby's screens.
void UIManager::placeRaceViews() {
    const double scale = lobbyScale();
    if (const auto view = raceResultView.as<BaseObject>()) {
        view->setScale(scale);
        centre(view);
    }
    if (const auto view = raceWaitView.as<BaseObject>()) {
        view->setScale(scale);
        view->setPosition((stageWidth - 1500 * scale) / 2, (stageHeight - 900 * scale) / 2);
    }
    if (const auto view = raceAcceptDialogInBattle.as<BaseObject>()) {
        view->setScale(scale);
        view->setPosition(stageWidth - view->width() - 45 * scale, stageHeight - view->height() - 270 * scale);
    }
}

// --- Popups ------------------------------------------------------------------------------------------------------

void UIManager::addPopup(const Ref<BaseObject>& popup, bool immediately) {
    if (immediately || curPopups_.empty()) showPopup(popup);
    else waitingPopups_.push_back(popup);
}

void UIManager::removePopup(const Ref<BaseObject>& popup) {
    popupBg_->leaveParent();
    if (!popup) return;
    Ref<BaseObject> kept = popup; // the caller may have handed in one of our own references
    kept->leaveParent();
    if (std::erase(curPopups_, kept) == 0) return;

    curPopup_ = {};
    if (!curPopups_.empty()) {
        showPopup(Ref<BaseObject>(curPopups_.back()));
    } else if (!waitingPopups_.empty()) {
        Ref<BaseObject> next = waitingPopups_.front();
        waitingPopups_.pop_front();
        showPopup(next);
    }
}

bool UIManager::needsPointer() const {
    const Ref<DisplayObject> views[] = {curPopup_.as<DisplayObject>(), resultView.as<DisplayObject>(),
                                        ladderResultView.as<DisplayObject>(), raceResultView.as<DisplayObject>(),
                                        survivalBox.as<DisplayObject>()};
    return std::ranges::any_of(views, [](const Ref<DisplayObject>& view) { return view && view->stage(); });
}

void UIManager::placePopups() {
    for (const Ref<BaseObject>& popup : curPopups_) {
        popup->setScale(lobbyScale());
        centrePopup(popup);
    }
    coverBelow();
}

/// What lies beneath a popup is dimmed to the edges of the stage.
void UIManager::coverBelow() {
    if (!stage_ || !popupContainer) return;
    popupBg_->setWidth(liveStageWidth());
    popupBg_->setHeight(liveStageHeight());
    const Point corner = popupContainer->fromStage({}); // the popups' own layer lies in the middle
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
    popupBg_->leaveParent();
    popupContainer->addAt(popupBg_, popupContainer->indexOf(popup));
}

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
    return stage_ ? CalWidthHeight::calWidthHeight(liveStageWidth(), liveStageHeight(), 1920, 1080).scale : 1;
}

} // namespace qm
