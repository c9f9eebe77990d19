#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

class DisplayObject;
class Sprite;
class Stage;
class TextInput;
enum class Cursor;

enum class MouseButton { left, right, middle };

struct Modifiers {
    bool ctrl = false, shift = false, alt = false;
};

/// Turns pointer, finger and key input into events of the display tree. Called by the window, and by tests.
class Input {
public:
    explicit Input(Stage& stage);
    ~Input();

    Modifiers modifiers;

    // --- Pointer, in stage coordinates ---------------------------------------------------------------------------
    void move(Point to, Point movement = {});
    void press(MouseButton button = MouseButton::left);
    void release(MouseButton button = MouseButton::left);
    void wheel(int delta);
    void leave(); // called when the pointer leaves the window
    /// To be called by an object while dragging scrolls it. If the pointer has moved more than a few pixels since the
    /// press, its release won't send "click".
    void pressScrolls();

    // --- The second click of a double click ----------------------------------------------------------------------
    static constexpr int64_t DOUBLE_CLICK_MS = 500;
    /// Whether a press at `at` follows a click there so soon that it belongs to a double click, but would hit another
    /// object, such as a window that the first click has opened. Such presses are ignored.
    bool isStray(Point at) const;
    /// To be called when objects in `holder` get a new meaning, such as rows of a list that now shows other records.
    /// If the player is double-clicking one of them, the second click is then ignored.
    static void replaced(const Sprite& holder);
    /// Called before each frame's input is handled. When `isStray` measures the time since a click, a long frame counts
    /// as only 100 ms, because the player sees nothing new during it.
    void beginFrame();

    // --- Fingers; the first one is also the pointer --------------------------------------------------------------
    void touchBegin(int pointId, Point at);
    void touchMove(int pointId, Point to);
    void touchEnd(int pointId, Point at);

    // --- Keys and text -------------------------------------------------------------------------------------------
    // Return false if a listener prevented the key's default action.
    bool keyDown(int code, bool repeated = false);
    bool keyUp(int code);
    void text(std::string_view typed);
    void compose(std::string_view text, int caret);

    // --- Focus ---------------------------------------------------------------------------------------------------
    Ref<DisplayObject> focus() const;
    void setFocus(const Ref<DisplayObject>& object);

    /// Finds the pointer's target again, because the tree may have changed under a resting pointer.
    void refresh();
    Point position() const { return position_; }
    Cursor cursor() const;
    TextInput* textInput() const; // the object with the focus, if it takes text
    /// The object that the pointer would hit at this point; null if there is none.
    Ref<DisplayObject> hit(Point at) const;

    void drag(Sprite& object, const std::optional<Rect>& inParent, bool centred);
    void drop(Sprite& object);
    void forget(DisplayObject& object); // called when an object has left the stage

private:
    struct State;
    void pointerPress();
    void pointerRelease();
    void pointerMove(Point to, Point movement);
    void hover(const Ref<DisplayObject>& target);
    void followDrag();
    Ref<DisplayObject> target() const;
    Ref<DisplayObject> whoActs(Point at) const;
    bool send(const Ref<DisplayObject>& to, std::string_view type, bool bubbles = true,
              const Ref<DisplayObject>& related = {}, int delta = 0, Point movement = {});
    bool sendKey(std::string_view type, int code, bool repeated);
    void focusNextField();
    void sendTouch(std::string_view type, int pointId, Point at);

    Stage& stage_;
    Point position_{-1, -1};
    std::unique_ptr<State> state_;
};
