/*
 * Turns a preview in two ways: a button switches steady turning on or off, and dragging changes
 * the angle directly. A press on the panel adds move and release listeners to the stage, so the
 * drag goes on when the pointer leaves the panel.
 */
#include "mvc/ui/store/Turning.h"

#include "mvc/ui/common/places.h"
#include "mvc/ui/store/Role3DView.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/Button.h"

namespace qm {

// The panel that uses this object also holds it, so the reference back is weak; a strong one would
// keep both alive.
Turning::Turning(const Ref<BaseObject>& panel, const Ref<Role3DView>& view, const Ref<Button>& left,
                 const Ref<Button>& right)
    : panel_(panel), view_(view), left_(left), right_(right) {}

void Turning::begin() {
    left_->clickHandler = {bind(this, &Turning::onButton), true};
    right_->clickHandler = {bind(this, &Turning::onButton), false};
    panel_.lock()->addEventListener("mouseDown", bind(this, &Turning::onPress));
}

void Turning::end() {
    onRelease();
    if (const Ref<BaseObject> panel = panel_.lock())
        panel->removeEventListener("mouseDown", bind(this, &Turning::onPress));
}

void Turning::onButton(bool clockwise) {
    Button &own = clockwise ? *left_ : *right_, &other = clockwise ? *right_ : *left_;
    // A second click on the same button stops the turning. With left on, a click on right switches
    // left off and turns the other way.
    own.setSelected(!own.selected());
    if (own.selected()) other.setSelected(false);
    view_->clockwise = clockwise;
    view_->rotate = own.selected();
}

// --- Dragging ----------------------------------------------------------------------------------------------------

double Turning::pointer(const MouseEvent& event) const {
    const Ref<BaseObject> panel = panel_.lock();
    // Without a panel the last x comes back, so that onMove sees a movement of 0.
    return panel ? panel->fromStage({event.stageX, event.stageY}).x / places::SCALE : lastX_;
}

void Turning::onPress(MouseEvent& event) {
    const Ref<BaseObject> panel = panel_.lock();
    const Ref<Stage> stage = panel ? panel->stage() : nullptr;
    if (!stage) return;
    lastX_ = pointer(event);
    stage->addEventListener("mouseMove", bind(this, &Turning::onMove));
    stage->addEventListener("mouseUp", bind(this, &Turning::onRelease));
}

void Turning::onMove(MouseEvent& event) {
    constexpr double lengthOfRadian = 100;
    const double x = pointer(event);
    // A drag of 100 units makes one radian: from x = 300 to 350 the angle falls by 0.5. Each move
    // counts from the one before it, not from the press.
    view_->setRotZ(view_->rotZ() - (x - lastX_) / lengthOfRadian);
    lastX_ = x;
}

void Turning::onRelease() {
    const Ref<BaseObject> panel = panel_.lock();
    const Ref<Stage> stage = panel ? panel->stage() : nullptr;
    if (!stage) return;
    stage->removeEventListener("mouseMove", bind(this, &Turning::onMove));
    stage->removeEventListener("mouseUp", bind(this, &Turning::onRelease));
}

} // namespace qm
