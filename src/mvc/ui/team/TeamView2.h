#pragma once
#include "mvc/ui/team/TeamViewBase.h"

namespace qm {

class TeamGuardInfo;
class TeamInfoView2;
class TeamRightPanel;
struct GfSpIfR;
struct PIf;
struct RcutIf;
struct SdIf;
struct TBtls;
struct TIfsR;
struct UserID;

/// The clan screen. On the left: the player's own clan, or what it takes to found one. On the right: the pages of
/// `rightPanel`. Sends its requests as `TeamEvents`; the functions below take the answers.
class TeamView2 : public TeamViewBase {
public:
    TeamView2() : TeamViewBase("ui.BGroupView1") {}

    /// Fills the screen for the player and his clan, if any. `initTab` 4 shows the squads.
    void initData(const Ref<TpIfR>& teamInfo, int32_t initTab = 0);
    bool hasRight(int32_t rightId) const;     // a `RIGHT_...` of `TeamDutyConfig`
    int32_t getNumOfPost(int32_t post) const; // number of members who hold the post
    void showBattleHall();

    // --- Answers -------------------------------------------------------------------------------------------------
    void initTeamData(const Ref<TIfR>& teamInfo);
    void initRecruit(const List<Ref<RcutIf>>& notices);
    void initTeams(const Ref<TIfsR>& teams);
    void initBattleInfo(const Ref<TBtls>& battles);
    void refreshAwardInfo(const Ref<GfSpIfR>& info);
    void initBattleRooms(const List<Ref<SdIf>>& squads);

    // --- What an operation has changed ---------------------------------------------------------------------------
    void managerMember(const Ref<UserID>& uid, int32_t oper);
    void addMember(const Ref<PIf>& player);
    void applyFull(bool full = true);
    void applySuccess(int32_t teamId);
    void applyCancelSuccess(int32_t teamId);

    Ref<TeamInfoView2> infoView;
    Ref<TeamGuardInfo> teamGuardInfo;
    Ref<TeamRightPanel> rightPanel;
    RECORD(TeamView2, (TeamViewBase), (infoView, teamGuardInfo, rightPanel))

    void destroy() override;

protected:
    void built() override;
    void init() override;
    void fillInfo() override;

private:
    void coverHall();
};

} // namespace qm
