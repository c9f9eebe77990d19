#pragma once
#include "mvc/ui/team/TeamPlayerAssignPanel.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

class Button;
class ComplexTab;
class Slice;
class TeamEvents;
class TeamPlayerPostPanel;

/// Changes a member's post and gives him gifts, as far as the player's rights allow.
class TeamPlayerManagerPopup : public BaseObject {
public:
    explicit TeamPlayerManagerPopup(const Ref<MIf>& member)
        : BaseObject("ui.TeamPostManagerView", true, true), _member(member) {}
    void setUserData(const Value& member) override;

    Ref<ComplexTab> tab;
    Ref<Button> btnClose;
    Ref<TeamPlayerPostPanel> postPanel;
    Ref<TeamPlayerAssignPanel> assignPanel;
    RECORD(TeamPlayerManagerPopup, (BaseObject), (tab, btnClose, postPanel, assignPanel))

protected:
    void built() override;

private:
    void setPages(const std::vector<int>& pages);
    void onAssign(TeamEvents& event);

    Ref<MIf> _member;
    Ref<Slice> _panels;
    std::vector<int> _pages; // page of each tab
};

} // namespace qm
