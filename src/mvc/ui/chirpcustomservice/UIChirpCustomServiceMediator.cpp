/*
 * Ties the service window and the dialogue above it to the notifications that open and close them.
 */
#include "mvc/ui/chirpcustomservice/UIChirpCustomServiceMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/chirpcustomservice/ChirpCustomServiceMediator.h"
#include "mvc/ui/chirpcustomservice/ChirpCustomServiceView.h"
#include "mvc/ui/chirpcustomservice/ChirpZuiWenView.h"

namespace qm {

UIChirpCustomServiceMediator::UIChirpCustomServiceMediator()
    : PopupMediator(NAME, {Names::CHIRP_SERVICE_OPEN, Names::CHIRP_SERVICE_CLOSE}, &UIManager::chirpService,
                    Logic::of<ChirpCustomServiceMediator>(), {Names::CHIRP_SERVICE_ZUIWEN_CLOSE}) {}

void UIChirpCustomServiceMediator::open(const Value&) {
    Ref<ChirpCustomServiceView>& view = uiManager().chirpService;
    // A second request while the window is open changes nothing, so a half-written question
    // survives.
    if (!view) add(view = make<ChirpCustomServiceView>());
}

// Also runs when the service window ends, so that no dialogue is left without it.
void UIChirpCustomServiceMediator::closeDialogue() { uiManager().closePopup(uiManager().chirpZuiwen); }

} // namespace qm
