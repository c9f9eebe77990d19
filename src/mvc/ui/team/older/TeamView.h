#pragma once
#include "mvc/ui/team/TeamViewBase.h"

namespace qm {

class ComplexTab;
class Slice;
class TeamInfoView;
class TeamListView;
class TeamPlayerView;
struct PIf;
struct TIfsR;
struct UserID;

/// The older clan screen: the list of clans, and the members of the player's clan. Nothing opens it.
class TeamView : public TeamViewBase {
public:
    TeamView() : TeamViewBase("ui.BGroupView") {}

    void initData(const Ref<TpIfR>& status);

    // --- Answers, and what an operation has changed --------------------------------------------------------------
    void initTeamData(const Ref<TIfR>& detail);
    void initTeams(const Ref<TIfsR>& teams);
    void managerMember(const Ref<UserID>& uid, int32_t oper);
    void addMember(const Ref<PIf>& player);
    void applyFull(bool full = true);
    void applySuccess(int32_t teamId);

    Ref<TeamInfoView> infoView;
    Ref<ComplexTab> tab;
    Ref<TeamListView> listView;
    Ref<TeamPlayerView> playerView;
    RECORD(TeamView, (TeamViewBase), (infoView, tab, listView, playerView))

protected:
    void built() override;
    void fillInfo() override;

private:
    void choose(int page);
    Ref<Slice> _pages;
};

} // namespace qm
