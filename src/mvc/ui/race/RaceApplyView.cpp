/*
 * Joins the details and the role panel of one competition and turns clicks on two of its buttons
 * into events. `setModeId()` hands the competition on to both panels, so the opener calls it to
 * fill the view.
 */
#include "mvc/ui/race/RaceApplyView.h"

#include "config/LanManager.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/ui/race/RaceApplyDetailPanel.h"
#include "mvc/ui/race/RaceRolePanel.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceApplyView)

void RaceApplyView::built() {
    BaseObject::built();
    txtTitle->setText(lang("race"));
    btnLeave->setLabel(lang("race_btnlabellk"));
    btnApply->setLabel(lang("race_bmbs"));
    btnConvert->setLabel(lang("exchange_btn"));
    const auto sends = [this](const char* event) {
        return guarded(this, [this, event] { dispatchEvent(make<RaceEvent>(event)); });
    };
    btnApply->clickHandler = sends(RaceEvent::ACCEPT_RACE);
    btnConvert->clickHandler = sends(RaceEvent::OPEN_EXCHANGE);
}

// `state` must not be null: it is read here even if the panel finds no competition for the id.
void RaceApplyView::setModeId(int32_t id, const Ref<CmpDt>& state) {
    detailPanel->setModeId(id, state);
    rolePanel->setModeId(id);
    btnApply->setDisable(state->ir);
}

} // namespace qm
