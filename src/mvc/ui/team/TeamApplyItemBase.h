#pragma once
#include "uikit/component/BaseObject.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

class PicContainer;
class TextButton;

/// A player who wants to join the clan, a `PIf`. Derived classes provide the buttons.
class TeamApplyItemBase : public BaseObject {
public:
    static constexpr int32_t AGREE = 0, REFUSE = 1;
    explicit TeamApplyItemBase(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& player) override;
    Ref<PIf> player() const { return userData().as<PIf>(); }

    Ref<PicContainer> iconLevel;
    Ref<TextField> txtLevel, txtName;
    RECORD(TeamApplyItemBase, (BaseObject), (iconLevel, txtLevel, txtName))

protected:
    void built() override;
    void answerBy(const Ref<TextButton>& agree, const Ref<TextButton>& refuse);

private:
    void answer(int32_t what);
};

} // namespace qm
