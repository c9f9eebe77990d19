/*
 * Adds two buttons to the call dialog, which answer yes and no, and words the remaining time that
 * the base class counts down.
 */
#include "mvc/ui/race/RaceBeginDialog.h"

#include "config/LanManager.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(RaceBeginDialog)

void RaceBeginDialog::built() {
    RaceCallDialog::built();
    btnAccept->setLabel(lang("race_cj"));
    btnCancel->setLabel(lang("race_fq"));
    btnAccept->clickHandler = guarded(this, [this] { answer(true); });
    btnCancel->clickHandler = guarded(this, [this] { answer(false); });
}

// For "07" this gives the "remaining" label, ":07" and the unit.
std::string RaceBeginDialog::timeText(const std::string& seconds) const {
    return lang("remaining") + ":" + seconds + lang("second");
}

} // namespace qm
