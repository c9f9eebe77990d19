#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ActEvent;
class BaseObject;
class CDKeyView2;

/// Lives as long as a popup that has a place for gift codes: closes it, and redeems what is typed there.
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
