#pragma once
#include "mvc/ui/invite/InvitePopupBase.h"

namespace qm {

class PicContainer;
struct BTmt;

/// A clan mate who can be invited into the squad. Its user data is a `BTmt`.
class TeamInviteItem : public BaseObject {
public:
    explicit TeamInviteItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& member) override;
    void setMarked(bool on); // instead of `setSelected`, because several can be marked

    Ref<PicContainer> iconLevel;
    Ref<TextField> txtLevel, txtName, txtTeam;
    Ref<Button> bg;
    RECORD(TeamInviteItem, (BaseObject), (iconLevel, txtLevel, txtName, txtTeam, bg))

protected:
    void built() override;
};

/// Clan mates whom the squad may invite. Sends "sure", with a `UserID` of each whom the player has marked, and "cancel"
/// (`InviteEvent`).
class TeamInvitePopup : public InvitePopupBase {
public:
    TeamInvitePopup() : InvitePopupBase("ui.FriendsInviteView") {}
    void setDataProvider(const List<Ref<BTmt>>& members);

    Ref<TextField> txtEmpty;
    RECORD(TeamInvitePopup, (InvitePopupBase), (txtEmpty))

protected:
    void built() override;
    void invite(const std::vector<Ref<UserID>>& players) override;
};

} // namespace qm
