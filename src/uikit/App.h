#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Shows one state of an `App` at a time.
class StateManager : public Object {
public:
    /// One screen of the program.
    class State : public BaseObject {
    public:
        using BaseObject::BaseObject;
    };

    static StateManager& instance();
    void setLayer(const Ref<Sprite>& layer) { layer_ = layer; }
    void switchState(const Ref<State>& state);

private:
    Ref<Sprite> layer_;
    Ref<State> state_;
};

/// The root of a separate program built on this kit. The game doesn't use it: `QMGameEngine` starts the game. Once on
/// the stage, an `App` adds its layers and loads the files that its list names (`AssetManager::loadConfig`). Then ticks
/// begin, and a corner shows the frame rate. The program waits for the asset manager's "initCompleted" and switches to
/// its first state.
class App : public Sprite {
public:
    explicit App(std::string resources = "resource.xml") : resources_(std::move(resources)) {}

    const Ref<Sprite> appLayer = make<Sprite>(), popupLayer = make<Sprite>(), menuLayer = make<Sprite>(),
                      tooltipLayer = make<Sprite>();

protected:
    void onStage(Stage& stage) override;

private:
    void begin();
    const std::string resources_;
    bool begun_ = false;
};

} // namespace qm
