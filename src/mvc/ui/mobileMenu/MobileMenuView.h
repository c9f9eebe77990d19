#pragma once
#include "mvc/ui/mobileMenu/IMobileMenuView.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// The buttons over all main screens of the mobile lobby. Those that depend on where the player is are sent as
/// `MenuEvent`s.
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
