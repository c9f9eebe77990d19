/*
 * Lets the player answer the call to a competition by keyboard. The key listener sits on the
 * stage, so it is added in `init()`, where the dialog must have a stage, and taken off in
 * `destroy()`. The countdown and the sending of the answer are the base class's work.
 */
#include "mvc/ui/race/RaceBeginDialogInBattle.h"

#include "config/LanManager.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(RaceBeginDialogInBattle)

void RaceBeginDialogInBattle::built() {
    RaceCallDialog::built();
    txtTip->setText(lang("race_cj") + " Y/" + lang("race_fq") + " N");
}

void RaceBeginDialogInBattle::init() {
    stage()->addEventListener("keyDown", bind(this, &RaceBeginDialogInBattle::onKey));
}

void RaceBeginDialogInBattle::destroy() {
    // The stage can be missing by now, so it is checked here, unlike in `init()`.
    if (const Ref<Stage> on = stage()) on->removeEventListener("keyDown", bind(this, &RaceBeginDialogInBattle::onKey));
    RaceCallDialog::destroy();
}

/// Answers the call by Y or N, unless the player is typing a text.
void RaceBeginDialogInBattle::onKey(KeyboardEvent& event) {
    constexpr int32_t yes = 89, no = 78;
    const Ref<Stage> on = stage();
    if (!on || on->input().textInput()) return;
    // Other keys leave the question open.
    if (event.code == yes || event.code == no) answer(event.code == yes);
}

std::string RaceBeginDialogInBattle::timeText(const std::string& seconds) const { return seconds + lang("second"); }

} // namespace qm
