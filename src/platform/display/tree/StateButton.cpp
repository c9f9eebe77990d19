/*
 * Swaps a button's picture as pointer events arrive. An event or a setter changes the state or a
 * picture, then `refresh` brings `shown_`, which `parts` hands out, into line with both. The ink
 * area and pointer hits come from the hit picture alone, whatever is shown.
 */
#include "platform/display/tree/StateButton.h"

StateButton::StateButton(const Ref<DisplayObject>& up, const Ref<DisplayObject>& over, const Ref<DisplayObject>& down,
                         const Ref<DisplayObject>& hit)
    : up_(up), over_(over), down_(down), hit_(hit) {
    handCursor = true;
    refresh();
}
StateButton::~StateButton() = default;

void StateButton::setUp(const Ref<DisplayObject>& picture) {
    up_ = picture;
    refresh();
}
void StateButton::setOver(const Ref<DisplayObject>& picture) {
    over_ = picture;
    refresh();
}
void StateButton::setDown(const Ref<DisplayObject>& picture) {
    down_ = picture;
    refresh();
}
void StateButton::setHit(const Ref<DisplayObject>& picture) {
    hit_ = picture;
    // The hit picture never enters `shown_`, so there is nothing to refresh, but `ownInk` has
    // changed.
    sizeChanged();
}

void StateButton::refresh() {
    const Ref<DisplayObject>& next = state_ == State::up ? up_ : state_ == State::over ? over_ : down_;
    // Two states may share one picture, which then stays adopted.
    if (!shown_.empty() && shown_.front() == next) return;
    // A copy, so that the old picture outlives its removal from `shown_`.
    if (auto old = shown_.empty() ? Ref<DisplayObject>() : shown_.front()) {
        release(*old);
        shown_.clear();
    }
    if (!next) return;
    shown_ = {next};
    adopt(*next);
}

Rect StateButton::ownInk() const { return hit_ ? hit_->matrix() * hit_->content() : Rect{}; }
bool StateButton::ownHit(Point own) const { return hit_ && hit_->covers(hit_->matrix().inverse() * own); }

void StateButton::defaultAction(Event& event) {
    const std::string& type = event.type;
    const bool up = type == "mouseUp" && state_ == State::down; // a button that the pointer has left is `up` already
    if (type == "rollOver" || up) state_ = State::over;
    else if (type == "rollOut") state_ = State::up;
    else if (type == "mouseDown") state_ = State::down;
    else return;
    refresh();
}
