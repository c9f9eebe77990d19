#pragma once
#include "platform/display/tree/DisplayObject.h"

/// Shows one of three pictures, depending on the pointer. A fourth one, `hit`, is never drawn: its shape is the area
/// that reacts to the pointer. Each picture may be replaced or null.
class StateButton : public DisplayObject {
public:
    explicit StateButton(const Ref<DisplayObject>& up = {}, const Ref<DisplayObject>& over = {},
                         const Ref<DisplayObject>& down = {}, const Ref<DisplayObject>& hit = {});
    ~StateButton() override;
    DisplayKind kind() const override { return DisplayKind::button; }

    const Ref<DisplayObject>& up() const { return up_; }
    const Ref<DisplayObject>& over() const { return over_; }
    const Ref<DisplayObject>& down() const { return down_; }
    const Ref<DisplayObject>& hit() const { return hit_; }
    void setUp(const Ref<DisplayObject>& picture);
    void setOver(const Ref<DisplayObject>& picture);
    void setDown(const Ref<DisplayObject>& picture);
    void setHit(const Ref<DisplayObject>& picture);

    Rect ownInk() const override;
    bool ownHit(Point own) const override;
    std::span<const Ref<DisplayObject>> parts() const override { return shown_; }
    void defaultAction(Event& event) override;

private:
    enum class State { up, over, down };
    void refresh();

    Ref<DisplayObject> up_, over_, down_, hit_;
    State state_ = State::up;
    std::vector<Ref<DisplayObject>> shown_; // the current picture; empty: none
};
