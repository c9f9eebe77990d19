#pragma once
#include "mvc/ui/mobileMenu/IMobileMenuView.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// The buttons above all main screens of the mobile lobby. Those that do more than open a screen send `MenuEvent`s.
class MobileMenuView : public BaseObject, public IMobileMenuView {
public:
    MobileMenuView() : BaseObject("ui.mobile.mainTopMenu", true, true) {}
    void destroy() override { BaseObject::destroy(); }

    Ref<TextButton> home, person, contact, storage, store, setting, back, rank, mail, chat;
    RECORD(MobileMenuView, (BaseObject), (home, person, contact, storage, store, setting, back, rank, mail, chat))

protected:
    void built() override;
};

} // namespace qm
