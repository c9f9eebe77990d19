#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ChallengeLevel;
class TextButton;
struct ChlgEndR;

/// The result of a challenge stage: medal, time and rewards.
class ChallengeResultView2 : public BaseObject {
public:
    ChallengeResultView2(const Ref<ChallengeLevel>& challenge, const Ref<ChlgEndR>& result);

    Ref<BaseObject> gold, silver, copper; // medals, of which one shows
    Ref<TextField> txtTimeT, txtTime, txtExpT, txtExp, txtMoneyT, txtMoney, txtTip;
    Ref<TextButton> btnCancel;
    RECORD(ChallengeResultView2, (BaseObject),
           (gold, silver, copper, txtTimeT, txtTime, txtExpT, txtExp, txtMoneyT, txtMoney, txtTip, btnCancel))

protected:
    void built() override;

private:
    Ref<ChallengeLevel> challenge_;
    Ref<ChlgEndR> result_;
};

} // namespace qm
