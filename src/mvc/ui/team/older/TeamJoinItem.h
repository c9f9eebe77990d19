/*
 * Adds a background and two text buttons to the applicant's row. `built()` passes the buttons on
 * in the order agree, refuse.
 */
#pragma once
#include "mvc/ui/team/TeamApplyItemBase.h"
#include "uikit/component/TextButton.h"

namespace qm {

/// An applicant in the older popup.
class TeamJoinItem : public TeamApplyItemBase {
public:
    explicit TeamJoinItem(const Skin& skin) : TeamApplyItemBase(skin) {}

    Ref<Button> bg;
    Ref<TextButton> btnAgree, btnRefuse;
    RECORD(TeamJoinItem, (TeamApplyItemBase), (bg, btnAgree, btnRefuse))

protected:
    void built() override;
};

} // namespace qm
