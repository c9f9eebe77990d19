#pragma once
#include "mvc/ui/team/TeamApplyPopupBase.h"

namespace qm {

/// The players who want to join the clan, as a popup of the clan screen `TeamView2`. Buttons admit or refuse all of
/// them at once.
class TeamApplyManagePopup : public TeamApplyPopupBase {
public:
    explicit TeamApplyManagePopup(const List<Ref<PIf>>& players)
        : TeamApplyPopupBase("ui.TeamApplyManageView", players) {}

    Ref<TextButton> btnLevel, btnName, btnOper, btnAgreeAll, btnRefuseAll;
    RECORD(TeamApplyManagePopup, (TeamApplyPopupBase), (btnLevel, btnName, btnOper, btnAgreeAll, btnRefuseAll))

protected:
    void built() override;
    void showRows() override;
    Ref<BaseObject> screen() const override;

private:
    void answerAll(int32_t answer);
};

} // namespace qm
