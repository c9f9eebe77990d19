/*
 * Adds the two link buttons to an applicant's row; the base class fills the row and sends the
 * answers.
 */
#pragma once
#include "mvc/ui/team/TeamApplyItemBase.h"
#include "uikit/component/TextButton.h"

namespace qm {

class TeamApplyItem : public TeamApplyItemBase {
public:
    explicit TeamApplyItem(const Skin& skin) : TeamApplyItemBase(skin) {}

    Ref<TextLinkButton> btnAgree, btnRefuse;
    RECORD(TeamApplyItem, (TeamApplyItemBase), (btnAgree, btnRefuse))

protected:
    void built() override;
};

} // namespace qm
