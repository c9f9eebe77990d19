#pragma once
#include "platform/core/Ref.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class TeamView;
class TextButton;
class TextTab;
struct MIf;

/// What the older screen offers to do with a member. Its user data is the player's own `TpIfR`.
class TeamPlayerManageView : public BaseObject {
public:
    TeamPlayerManageView(const Ref<TeamView>& screen, const Ref<MIf>& member)
        : BaseObject("ui.TeamPlayerManageView", true, true), _screen(screen), _member(member) {}
    void setUserData(const Value& status) override;

    Ref<TextField> txtName;
    Ref<TextTab> teamRadio;
    Ref<TextButton> btnOk, btnCancel;
    RECORD(TeamPlayerManageView, (BaseObject), (txtName, teamRadio, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk();
    WeakRef<TeamView> _screen;
    Ref<MIf> _member;
};

} // namespace qm
