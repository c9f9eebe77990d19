#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ComplexTab;
class Slice;
class TeamActivePanel;
class TeamBattleHallPanel;
class TeamListPanel;
class TeamPlayerPanel;
class TeamRecruitePanel;
struct SdIf;
struct TBtls;
struct TpIfR;

/// The pages of the clan screen. Players without a clan get only two of them. The page of the squads has no tab.
class TeamRightPanel : public BaseObject {
public:
    explicit TeamRightPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}

    void initData(const Ref<TpIfR>& teamInfo, int32_t initTab);
    void showBattleHall();
    void refreshRecruitInfo();
    void initBattleInfo(const Ref<TBtls>& battles);
    void initBattleRooms(const List<Ref<SdIf>>& squads);
    bool isActivityShown() const;
    Function<void()> hallLeft; // called when a tab is chosen while the squads' hall is open

    Ref<ComplexTab> tab;
    Ref<TeamListPanel> teamListPanel;
    Ref<TeamActivePanel> activePanel;
    Ref<TeamPlayerPanel> playerListPanel;
    Ref<TeamRecruitePanel> recruitePanel;
    Ref<TeamBattleHallPanel> battleHallPanel;
    Ref<BaseObject> bg;
    RECORD(TeamRightPanel, (BaseObject),
           (tab, teamListPanel, activePanel, playerListPanel, recruitePanel, battleHallPanel, bg))

protected:
    void built() override;

private:
    void onTab(int tab);
    void choose(int tab);
    void send(const char* event);

    Ref<Slice> _pages;
    bool _hasTeam = false;
};

} // namespace qm
