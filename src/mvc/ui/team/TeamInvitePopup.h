#pragma once
#include "platform/core/List.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class PicContainer;
class SliderV;
class TextButton;
struct BTmt;

/// A clan mate who may come into the squad, as `BTmt`.
class TeamInviteItem : public BaseObject {
public:
    explicit TeamInviteItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& member) override;
    void setMarked(bool on); // several are: the list's own choice of one doesn't show

    Ref<PicContainer> iconLevel;
    Ref<TextField> txtLevel, txtName, txtTeam;
    Ref<Button> bg;
    RECORD(TeamInviteItem, (BaseObject), (iconLevel, txtLevel, txtName, txtTeam, bg))

protected:
    void built() override;
};

/// Clan mates whom the squad may invite. Sends "sure", with the accounts of those whom the player has marked, and "cancel"
/// (`InviteEvent`).
class TeamInvitePopup : public BaseObject {
public:
    TeamInvitePopup() : BaseObject("ui.FriendsInviteView", true, true) {}
    void setDataProvider(const List<Ref<BTmt>>& members);

    Ref<TextButton> btnTitle, btnOk, btnCancel;
    Ref<Button> btnClose;
    Ref<TextField> txtLevelT, txtNameT, txtTeamT, txtEmpty;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(TeamInvitePopup, (BaseObject),
           (btnTitle, btnOk, btnCancel, btnClose, txtLevelT, txtNameT, txtTeamT, txtEmpty, list, slider))

protected:
    void built() override;

private:
    void onRow(const Ref<TeamInviteItem>& row, int index);
    void onSelect(int index);
    void onOk();
    void onCancel();

    List<Ref<BTmt>> _members;
    std::vector<int> _marked; // in that order
};

} // namespace qm
