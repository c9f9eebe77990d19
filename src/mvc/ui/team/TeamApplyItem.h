#pragma once
#include "uikit/component/BaseObject.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

class PicContainer;
class TextLinkButton;

/// A player who wants to join the clan, a `PIf`.
class TeamApplyItem : public BaseObject {
public:
    static constexpr int32_t AGREE = 0, REFUSE = 1;
    explicit TeamApplyItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& player) override;
    Ref<PIf> player() const { return userData().as<PIf>(); }

    Ref<PicContainer> iconLevel;
    Ref<TextField> txtLevel, txtName;
    Ref<TextLinkButton> btnAgree, btnRefuse;
    RECORD(TeamApplyItem, (BaseObject), (iconLevel, txtLevel, txtName, btnAgree, btnRefuse))

protected:
    void built() override;

private:
    void answer(int32_t what);
};

} // namespace qm
