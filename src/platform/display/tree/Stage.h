#pragma once
#include "platform/display/tree/Sprite.h"

#include <memory>

class Input;
class StagePainter;

enum class DisplayState { normal, fullScreenInteractive };

/// The root of the display tree, as large as the window. Sends "resize", "activate" and "deactivate".
class Stage : public Sprite {
public:
    Stage(int width, int height);
    ~Stage() override;
    DisplayKind kind() const override { return DisplayKind::stage; }

    int stageWidth() const { return width_; }
    int stageHeight() const { return height_; }
    void resize(int width, int height);

    double frameRate = 30;
    uint32_t background() const { return background_; }
    void setBackground(uint32_t rgb);

    /// The object that gets key events; null: only the stage gets them.
    Ref<DisplayObject> focus() const;
    void setFocus(const Ref<DisplayObject>& object);

    bool touchOnly = false;     // for touch screens: "over" events are sent only while a finger is down
    bool pointerLocked = false; // whether the pointer is captured, as for aiming: only the stage gets its events
    bool cursorVisible = true;
    bool closeIsBack = false;     // the window's close request acts as the back key
    bool wantsFullScreen = false; // a request to the window, which sets it back to false
    DisplayState displayState = DisplayState::fullScreenInteractive; // `normal`: the window lacks the focus

    /// Runs one frame without painting: advances clips, then sends "enterFrame" to all its listeners, including those
    /// on objects outside the tree.
    void frame();
    Input& input() { return *input_; }
    StagePainter& painter();

private:
    friend class DisplayObject;
    void addFramed(DisplayObject& object);

    int width_, height_;
    uint32_t background_ = 0;
    std::unique_ptr<Input> input_;
    Ref<StagePainter> painter_;
    std::vector<WeakRef<DisplayObject>> framed_;
};
