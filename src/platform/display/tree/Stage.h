#pragma once
#include "platform/display/tree/Sprite.h"

#include <memory>

class Input;
class StagePainter;

enum class DisplayState { normal, fullScreenInteractive };

/// The root: as large as the window, no scaling, top left origin. Sends "resize", "activate", "deactivate".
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

    /// Who gets the keys; empty for the stage alone.
    Ref<DisplayObject> focus() const;
    void setFocus(const Ref<DisplayObject>& object);

    bool touchOnly = false;     // "over" comes from a pressed finger only
    bool pointerLocked = false; // the pointer points at nothing: the stage alone hears its buttons and its movement
    bool cursorVisible = true;
    bool closeIsBack = false;                                        // the window's close request acts as the back key
    bool wantsFullScreen = false;                                    // asked of the window, which takes it once
    DisplayState displayState = DisplayState::fullScreenInteractive; // normal while the window has not the focus

    /// One frame without its painting: clips advance, then every "enterFrame" listener hears it, also of objects off the
    /// tree.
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
