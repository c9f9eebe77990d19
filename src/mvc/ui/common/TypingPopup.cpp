/*
 * Puts the cursor into the field named by `typing()` and turns Enter into a click on the button
 * named there. `startTyping` adds the key listener; `onKey` asks `typing()` again at each key
 * press, so the button may change meanwhile.
 */
#include "mvc/ui/common/TypingPopup.h"

#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"

namespace qm {

void TypingPopup::startTyping() {
    const Ref<TextField> field = typing().field;
    if (const Ref<Stage> on = field->stage()) on->setFocus(field);
    // The class itself is no display object, so a subclass must also be a `Sprite`, which hears
    // the keys.
    Ref<TypingPopup>(this).as<Sprite>()->addEventListener("keyDown", bind(this, &TypingPopup::onKey));
}

/// Enter acts like a click on the button, so it does nothing while something else covers the button.
void TypingPopup::onKey(KeyboardEvent& event) {
    const Ref<Button> button = typing().confirm;
    const Ref<Stage> on = button->stage();
    if (event.code != Keys::ENTER || event.repeated || !on || button->disable()) return;
    const Rect area = button->content->content();
    // Tests the button's middle: the area {0, 0, 80, 30} gives the point (40, 15), converted to
    // the stage.
    const auto hit = on->input().hit(button->content->toStage({area.x + area.width / 2, area.y + area.height / 2}));
    if (hit && button->contains(*hit)) button->clickHandler.execuse();
}

} // namespace qm
