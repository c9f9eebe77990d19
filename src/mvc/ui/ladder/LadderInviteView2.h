#pragma once
#include "mvc/ui/invite/InvitePopupBase.h"

namespace qm {

class PicContainer;
struct Tmt;

/// A friend who can be invited into a ladder team.
class LadderInviteItem2 : public BaseObject {
public:
    explicit LadderInviteItem2(const Skin& skin) : BaseObject(skin, true, true) {}

    void setUserData(const Value& data) override; // a `Tmt`
    const Ref<Tmt>& player() const { return player_; }
    void setMarked(bool value); // several rows can be marked, so the list's own single selection isn't shown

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

/// A list in which the player marks the friends whom he invites into his ladder team. Sends `LadderEvent`s:
/// "INVITE_SURE" with their accounts, and "INVITE_CANCEL".
class LadderInviteView2 : public InvitePopupBase {
public:
    LadderInviteView2() : InvitePopupBase("ui.LadderInviteView") {}

    void setDataProvider(const List<Ref<Tmt>>& friends); // sorts by status, free friends first, then by score

    Ref<TextField> txtStatusT, txtEmpty;
    RECORD(LadderInviteView2, (InvitePopupBase), (txtStatusT, txtEmpty))

protected:
    void built() override;
    void invite(const std::vector<Ref<UserID>>& players) override;
    void cancel() override;
};

} // namespace qm
