#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextLinkButton;

/// An application of the player to a clan, an `ApyIf`, with the time until it expires.
class TeamMyApplyItem : public BaseObject {
public:
    explicit TeamMyApplyItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& application) override;
    void tick(uint32_t) override;
    void destroy() override;

    Ref<TextField> txtName, txtLeader, txtTime;
    Ref<TextLinkButton> btnCancel;
    RECORD(TeamMyApplyItem, (BaseObject), (txtName, txtLeader, txtTime, btnCancel))

protected:
    void built() override;

private:
    void onCancel();
};

} // namespace qm
