/*
 * Fills the result popup from the stage and the server's result, which the constructor keeps until
 * the skin is built. One of three medals is shown, then time, experience, money and a line about
 * the stage with the player's record.
 */
#include "mvc/ui/challenge/ChallengeResultView2.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/challenge/challengeTimes.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Challenge.h"

namespace qm {

RECORD_TABLE(ChallengeResultView2)

ChallengeResultView2::ChallengeResultView2(const Ref<ChallengeLevel>& challenge, const Ref<ChlgEndR>& result)
    : BaseObject("ui.ChallengeResultView", true, true), challenge_(challenge), result_(result) {}

void ChallengeResultView2::built() {
    // In this result a `win` of 1 means that the stage was lost.
    const bool lost = result_->win == 1;
    constexpr size_t lowest = 2;
    BaseObject::built();
    // With limits of 60, 90 and 120 seconds, a win in 75 gives index 1, silver. A lost stage skips
    // the limits and takes copper, which is dimmed below.
    const size_t medal = lost ? lowest : medalOf(*challenge_, result_->tm).value_or(0);
    gold->setVisible(medal == 0);
    silver->setVisible(medal == 1);
    copper->setVisible(medal == lowest);
    if (lost) copper->setAlpha(0.25); // dimmed, as no medal was earned

    txtTimeT->setText(lang("expendTime"));
    txtTime->setText(challengeTime(result_->tm));
    txtExpT->setText(lang("gainExp"));
    txtExp->setText(toText(result_->exp));
    txtMoneyT->setText(lang("gainGB"));
    txtMoney->setText(toText(result_->gold));
    // The record comes from the stage object, not from the result, and 0 stands for no record yet.
    txtTip->setText(text("challenge_" + toText(challenge_->id)) + "  " + challenge_->targetStr() + "  " +
                    lang("challenge_playerrecord") + (challenge_->rd == 0 ? "--" : challengeTime(challenge_->rd)));
    btnCancel->setLabel(lang("close"));
    btnCancel->clickHandler = [] { sendNotification(Names::DISPOSE_CHALLENGE_RESULT_VIEW); };
}

} // namespace qm
