/*
 * Builds the root of a program from four layers and swaps its screens. `onStage` gives the layers
 * to their managers and starts loading the resources; when these are there, `begin` starts the
 * ticks, which the frame counter depends on. The state manager needs its layer before the first
 * `switchState`.
 */
#include "uikit/App.h"

#include "platform/core/PerWorker.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "uikit/manager/AssetManager.h"
#include "uikit/manager/PopupManager.h"
#include "uikit/manager/TickManager.h"

namespace qm {

StateManager& StateManager::instance() { return perWorker<StateManager>(); }

void StateManager::switchState(const Ref<State>& state) {
    // `state_` holds the new state before the old one is destroyed, so a switch made during
    // `destroy()` can't destroy the old one again.
    if (const Ref<State> former = std::exchange(state_, state)) {
        former->destroy();
        former->leaveParent();
    }
    layer_->add(state);
}

namespace {

/// Shows the number of frames per second.
class FrameRate : public BaseObject {
protected:
    void built() override {
        text_->name = "txtFrameRate";
        text_->pointer = false;
        text_->setAutoSize(AutoSize::left);
        add(text_);
        setTickEnable(true);
    }
    void tick(uint32_t interval) override {
        ++frames_;
        passed_ += interval;
        if (passed_ < 1000) return;
        // Divides by the time that really passed, not by 1000: 61 frames in 1016 ms give 60.
        text_->setText(toText(toInt32(frames_ * 1000.0 / passed_)));
        frames_ = passed_ = 0;
    }

private:
    const Ref<TextField> text_ = make<TextField>("", TextFormat{.colour = 0xFFFFFF});
    uint32_t frames_ = 0, passed_ = 0; // frames and ms since the last update of the text
};

} // namespace

void App::onStage(Stage&) {
    // Being put on the stage a second time must not add the layers and load the list again.
    if (std::exchange(begun_, true)) return;
    tooltipLayer->pointer = tooltipLayer->childPointer = false;
    // Later children are drawn over earlier ones, so this order puts tooltips on top.
    for (const auto& layer : {appLayer, popupLayer, menuLayer, tooltipLayer}) add(layer);
    PopupManager::instance().setLayer(popupLayer);
    StateManager::instance().setLayer(appLayer);
    AssetManager::instance().addEventListener(AssetManager::INIT_COMPLETE, bind(this, &App::begin));
    AssetManager::instance().loadConfig(resources_);
}

void App::begin() {
    // Without this, a later completion would start the ticks and add a frame counter again.
    AssetManager::instance().removeEventListener(AssetManager::INIT_COMPLETE, bind(this, &App::begin));
    AssetManager::instance().removeLoading();
    TickManager::instance().start(stage());
    tooltipLayer->add(make<FrameRate>());
}

} // namespace qm
