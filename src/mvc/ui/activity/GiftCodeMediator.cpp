/*
 * Connects a popup's events to the model: closing becomes a notification, and a typed code becomes
 * a request whose result is shown as a toast. `serve` must run before either event is sent.
 */
#include "mvc/ui/activity/GiftCodeMediator.h"

#include "mvc/events/ActEvent.h"
#include "mvc/models/activity/ActivityProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/activity/CDKeyView2.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// `codes` has to sit inside `popup`, because its event gets here by bubbling.
void GiftCodeMediator::serve(const Ref<BaseObject>& popup, const Ref<CDKeyView2>& codes) {
    codes_ = codes;
    popup->addEventListener("close", bind(this, &GiftCodeMediator::onClose));
    popup->addEventListener(ActEvent::EXCHNAGE_GIFT, bind(this, &GiftCodeMediator::onExchangeGift));
}

void GiftCodeMediator::onExchangeGift(ActEvent& event) {
    if (event.code.empty()) return showToast("jihuoma_tofill");
    // The reply holds a weak reference, so if the popup has closed meanwhile, the toast still
    // appears and the field is left alone. Result 0 empties the field; after a failure the code
    // stays there to be corrected.
    actProxy()->exchangeGift(event.code, [codes = codes_](ExGtRe& reply) {
        if (const Ref<CDKeyView2> open = codes.lock(); open && reply.rlt == 0) open->txtInput->setText("");
        toastCode(-reply.rlt, {"jihuoma_expired", "jihuoma_errored", "jihuoma_alreadyactived", "jihuoma_alreadyused",
                               "jihuoma_timeout", "jihuoma_stfull"});
    });
}

} // namespace qm
