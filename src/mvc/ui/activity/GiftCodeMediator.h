#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ActEvent;
class BaseObject;
class CDKeyView2;

/// Closes a popup that has a field for gift codes, and redeems the codes typed there. Lives as long as the popup.
class GiftCodeMediator : public BaseMediator {
protected:
    GiftCodeMediator(const char* name, const char* closing) : BaseMediator(name), closing_(closing) {}
    void serve(const Ref<BaseObject>& popup, const Ref<CDKeyView2>& codes);

private:
    void onClose() { sendNotification(closing_); }
    void onExchangeGift(ActEvent& event);

    const char* closing_; // the notification that closes the popup
    WeakRef<CDKeyView2> codes_;
};

} // namespace qm
