#pragma once
#include "mvc/ui/team/TeamPostPanel.h"

namespace qm {

class Button;
class ComplexTab;

/// Shows all posts and their rights, without changing anything.
class TeamPostRulePanel : public TeamPostPanel {
public:
    explicit TeamPostRulePanel(const Skin& skin) : TeamPostPanel(skin) {}

protected:
    void built() override;
};

/// Which rights a post has.
class TeamPostRulePopup : public BaseObject {
public:
    TeamPostRulePopup() : BaseObject("ui.TeamPostManagerView", true, true) {}

    Ref<ComplexTab> tab;
    Ref<Button> btnClose;
    Ref<TeamPostRulePanel> postPanel;
    Ref<BaseObject> assignPanel;
    RECORD(TeamPostRulePopup, (BaseObject), (tab, btnClose, postPanel, assignPanel))

protected:
    void built() override;
};

} // namespace qm
