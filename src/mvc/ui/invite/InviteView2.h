#pragma once
#include "platform/core/List.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class InviteItem2;
class SliderV;
class TextButton;
struct GetFriendListInfo;

/// The player's friends, of whom he marks those whom he wants in his room. Sends `InviteEvent`s: "sure" with their accounts
/// in the order in which he marked them, and "cancel".
class InviteView2 : public BaseObject {
public:
    InviteView2() : BaseObject("ui.FriendsInviteView", true, true) {}

    void setDataProvider(const List<Ref<GetFriendListInfo>>& friends);

    Ref<TextButton> btnTitle, btnOk, btnCancel;
    Ref<Button> btnClose;
    Ref<TextField> txtLevelT, txtNameT, txtTeamT, txtEmpty;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(InviteView2, (BaseObject),
           (btnTitle, btnOk, btnCancel, btnClose, txtLevelT, txtNameT, txtTeamT, txtEmpty, list, slider))

protected:
    void built() override;

private:
    void onRow(const Ref<InviteItem2>& row, int index);
    void onSelect(int index);
    void onOk();
    void onCancel();

    List<Ref<GetFriendListInfo>> friends_;
    std::vector<int> marked_; // in that order
};

} // namespace qm
