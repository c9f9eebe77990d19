#include "mvc/ui/race/RaceBeginDialog.h"

#include "config/LanManager.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(RaceBeginDialog)

void RaceBeginDialog::built() {
    RaceCallDialog::built();
    const LanManager& texts = LanManager::instance();
    btnAccept->setLabel(texts.getLang("race_cj"));
    btnCancel->setLabel(texts.getLang("race_fq"));
    btnAccept->clickHandler = guarded(this, [this] { answer(true); });
    btnCancel->clickHandler = guarded(this, [this] { answer(false); });
}

std::string RaceBeginDialog::timeText(const std::string& seconds) const {
    const LanManager& texts = LanManager::instance();
    return texts.getLang("remaining") + ":" + seconds + texts.getLang("second");
}

} // namespace qm
