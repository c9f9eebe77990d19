#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class SliderV;
class TextButton;

/// An identity (a title for active members), with the activity points that it requires. Its user data is a
/// `TeamMemberIdentityVO`.
class TeamActiveRuleItem : public BaseObject {
public:
    explicit TeamActiveRuleItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& identity) override;

    Ref<TextField> txtLevel, txtActive;
    RECORD(TeamActiveRuleItem, (BaseObject), (txtLevel, txtActive))
};

/// Explains the identities that members get for their activity points.
class TeamActiveRulePopup : public BaseObject {
public:
    TeamActiveRulePopup() : BaseObject("ui.TeamActiveRuleView", true, true) {}

    Ref<TextButton> btnTitle, btnLevel, btnActive, btnCancel;
    Ref<Button> btnClose;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(TeamActiveRulePopup, (BaseObject), (btnTitle, btnLevel, btnActive, btnCancel, btnClose, list, slider))

protected:
    void built() override;
};

} // namespace qm
