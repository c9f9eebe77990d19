#pragma once
#include "platform/core/List.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class PicContainer;
class SliderV;
class TextButton;
struct Tmt;

/// A friend who may come into a ladder team, as `Tmt`.
class LadderInviteItem2 : public BaseObject {
public:
    explicit LadderInviteItem2(const Skin& skin) : BaseObject(skin, true, true) {}

    void setUserData(const Value& data) override;
    const Ref<Tmt>& player() const { return player_; }
    void setMarked(bool value); // several are: the list's own choice of one doesn't show

    Ref<PicContainer> iconLevel;
    Ref<TextField> txtLevel, txtName, txtTeam, txtStatus;
    Ref<Button> bg;
    RECORD(LadderInviteItem2, (BaseObject), (iconLevel, txtLevel, txtName, txtTeam, txtStatus, bg))

protected:
    void built() override;

private:
    void showMembership();
    Ref<Tmt> player_;
    Ref<DisplayObject> crest_;
};

/// The player's friends, of whom he marks those whom he wants in his ladder team. Sends `LadderEvent`s: "INVITE_SURE" with
/// their accounts, and "INVITE_CANCEL".
class LadderInviteView2 : public BaseObject {
public:
    LadderInviteView2() : BaseObject("ui.LadderInviteView", true, true) {}

    void setDataProvider(const List<Ref<Tmt>>& friends); // free ones first, the best of each kind first

    Ref<TextButton> btnTitle, btnOk, btnCancel;
    Ref<Button> btnClose;
    Ref<TextField> txtLevelT, txtNameT, txtTeamT, txtStatusT;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(LadderInviteView2, (BaseObject),
           (btnTitle, btnOk, btnCancel, btnClose, txtLevelT, txtNameT, txtTeamT, txtStatusT, list, slider))

protected:
    void built() override;

private:
    void onRow(const Ref<LadderInviteItem2>& row, int index);
    void onSelect(int index);
    void onOk();
    void onCancel();

    std::vector<Ref<Tmt>> friends_;
    std::vector<int> marked_; // in that order
};

} // namespace qm
