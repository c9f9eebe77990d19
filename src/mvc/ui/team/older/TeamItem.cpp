/*
 * Fills a row of the older clan list with either the clan's trend or the button to apply,
 * depending on `hasTeam`.
 */
#include "mvc/ui/team/older/TeamItem.h"

#include "config/LanManager.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamItem)

void TeamItem::built() {
    TeamItemBase::built();
    btnOperation->setTip(Ref<IToolTip>(&MailToolTip::instance()), lang("teamApplyTip0"));
}

void TeamItem::show(const TIf& clan, int32_t index, bool own, bool hasTeam) {
    constexpr uint32_t FALLING = 0xFF0000, RISING = 0x00FF00, STILL = 0xFFFFFF;
    TeamItemBase::show(clan, index, own);
    txtTrend->setVisible(hasTeam);
    // The smaller number is the better one: `ck` 5 after `pk` 3 gives a red "↓", 3 after 5 a green
    // "↑", equal numbers a white "---".
    txtTrend->setColour(clan.ck > clan.pk ? FALLING : clan.ck < clan.pk ? RISING : STILL);
    txtTrend->setText(clan.ck > clan.pk ? "↓" : clan.ck < clan.pk ? "↑" : "---");
    btnOperation->setVisible(!hasTeam);
    btnOperation->setLabel(lang(clan.sts == 0 ? "apply" : "applying"));
    // Blocked while an application is pending (`sts` 1) or `mn` has reached `mv`, as with 30 of
    // 30.
    btnOperation->setDisable(clan.sts == 1 || clan.mn >= clan.mv);
}

} // namespace qm
