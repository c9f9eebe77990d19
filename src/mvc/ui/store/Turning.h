#pragma once
#include "platform/core/Ref.h"

struct MouseEvent;

namespace qm {

class BaseObject;
class Button;
class Role3DView;

/// Lets the player turn a preview: by dragging on its panel, or by two buttons, each of which starts and stops the
/// turning in one direction.
class Turning : public Object {
public:
    Turning(const Ref<BaseObject>& panel, const Ref<Role3DView>& view, const Ref<Button>& left,
            const Ref<Button>& right);
    void begin(); // call it after a `Ref` holds this object
    void end();

private:
    void onPress(MouseEvent& event);
    void onMove(MouseEvent& event);
    void onRelease();
    void onButton(bool clockwise);
    double pointer(const MouseEvent& event) const; // x in the panel, as if the lobby were 1280 x 720 pixels

    WeakRef<BaseObject> panel_;
    Ref<Role3DView> view_;
    Ref<Button> left_, right_;
    double lastX_ = 0;
};

} // namespace qm
