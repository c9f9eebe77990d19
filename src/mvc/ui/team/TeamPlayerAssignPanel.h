#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class SliderV;
class TextButton;
struct TGfIf;

/// A gift to choose. Its user data is a `TGfIf`.
class TeamPlayerAssignItem : public BaseObject {
public:
    explicit TeamPlayerAssignItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& gift) override;
    bool selected() const override { return _selected; }
    void setSelected(bool on) override;

    Ref<TextField> txtName, txtType, txtNum;
    RECORD(TeamPlayerAssignItem, (BaseObject), (txtName, txtType, txtNum))

private:
    bool _selected = false;
};

/// The gifts that a member may get. Its user data is a list of `TGfIf`.
class TeamPlayerAssignPanel : public BaseObject {
public:
    explicit TeamPlayerAssignPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& gifts) override;
    void refresh(const std::string& id); // called when the gift `id` has been given

    Ref<TextButton> btnName, btnType, btnNum, btnAssign, btnCancel;
    Ref<TextField> txtEmpty;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(TeamPlayerAssignPanel, (BaseObject),
           (btnName, btnType, btnNum, btnAssign, btnCancel, txtEmpty, list, slider))

protected:
    void built() override;

private:
    void onAssign();
    List<Ref<TGfIf>> _gifts;
};

} // namespace qm
