/*
 * Declares the older popup of applicants, which supplies its base class with the row type and the
 * screen it belongs to.
 */
#pragma once
#include "mvc/ui/team/TeamApplyPopupBase.h"

namespace qm {

class TeamView;

/// The applicants of the older clan screen.
class TeamJoinManageView : public TeamApplyPopupBase {
public:
    TeamJoinManageView(const Ref<TeamView>& screen, const List<Ref<PIf>>& players);

    Ref<TextField> txtLevelT, txtNameT, txtOperT;
    Ref<TextButton> btnCancel;
    RECORD(TeamJoinManageView, (TeamApplyPopupBase), (txtLevelT, txtNameT, txtOperT, btnCancel))

protected:
    void built() override;
    Ref<BaseObject> screen() const override;

private:
    // Weak, so that an open popup doesn't keep the screen alive.
    WeakRef<TeamView> _screen;
};

} // namespace qm
