#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TeamCreateView;
class TeamGuardInfo;
class TeamInfoView2;
class TeamRightPanel;
struct GfSpIfR;
struct PIf;
struct RcutIf;
struct SdIf;
struct TBtls;
struct TIfR;
struct TIfsR;
struct TpIfR;
struct UserID;

/// The clan screen: what founding takes, or the own clan, beside the pages of the right panel. It sends `TeamEvents`, whose
/// answers come back by the operations below.
class TeamView2 : public BaseObject {
public:
    TeamView2() : BaseObject("ui.BGroupView1", true, true, 2) {}

    /// Whose clan it is. `initTab` 4 shows the squads.
    void initData(const Ref<TpIfR>& teamInfo, int32_t initTab = 0);
    const Ref<TpIfR>& teamInfo() const { return _teamInfo; }
    const Ref<TIfR>& teamDetail() const { return _teamDetail; } // none until it has come
    bool hasRight(int32_t rightId) const;                       // of `TeamDutyConfig`
    int32_t getNumOfPost(int32_t post) const;                   // members who hold it
    void showBattleHall();

    // --- answers
    void initTeamData(const Ref<TIfR>& teamInfo);
    void initRecruit(const List<Ref<RcutIf>>& notices);
    void initTeams(const Ref<TIfsR>& teams);
    void initBattleInfo(const Ref<TBtls>& battles);
    void refreshAwardInfo(const Ref<GfSpIfR>& info);
    void initBattleRooms(const List<Ref<SdIf>>& squads);

    // --- what an operation has changed
    void expendTeam(int32_t members);
    void refreshVol(int32_t places);
    void updateAnnounce(const std::string& text);
    void managerMember(const Ref<UserID>& uid, int32_t oper);
    void addMember(const Ref<PIf>& player);
    void applyFull(bool full = true);
    void applySuccess(int32_t teamId);
    void applyCancelSuccess(int32_t teamId);

    Ref<TeamCreateView> createView;
    Ref<TeamInfoView2> infoView;
    Ref<TeamGuardInfo> teamGuardInfo;
    Ref<TeamRightPanel> rightPanel;
    RECORD(TeamView2, (BaseObject), (createView, infoView, teamGuardInfo, rightPanel))

    void destroy() override;

protected:
    void built() override;
    void init() override;

private:
    bool hasTeam() const;
    void fillInfo();
    void countMembers();

    Ref<TpIfR> _teamInfo;
    Ref<TIfR> _teamDetail;
};

} // namespace qm
