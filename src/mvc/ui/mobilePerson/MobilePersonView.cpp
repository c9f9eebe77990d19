/*
 * Shows a player's profile on tabs. `setData` keeps the player and selects the first tab, while
 * the battle records are stored separately; `onTab` hands the stored data to the panel chosen and
 * hides the other.
 */
#include "mvc/ui/mobilePerson/MobilePersonView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/mobilePerson/PersonGradeInfoView.h"
#include "mvc/ui/mobilePerson/PersonStaticsInfoView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

RECORD_TABLE(MobilePersonView)

namespace {
// The values are tab positions, so they must keep the order of the labels in `built`.
enum Tab { statistics, recentBattles, ladder };
}

void MobilePersonView::built() {
    BaseObject::built();
    title->setText("个人信息");
    toptab->setLabels({"基本数据", "最近战绩", "天梯数据"});
    toptab->disable(ladder);
    toptab->selectedHandler = bind(this, &MobilePersonView::onTab);
    vipButton->setDisable(true);
    closeButton->clickHandler = [] { sendNotification(Names::MOBILE_DISPOSE_PERSON_VIEW); };
}

void MobilePersonView::setData(const Ref<PlayerVO>& player) {
    player_ = player;
    personName->setText(player->name);
    // Comes after `player_` is set, because `onTab` reads that field.
    toptab->setIndex(statistics);
}

void MobilePersonView::onTab(int index) {
    // Panels are filled only when their tab is chosen, so records that arrive while theirs is open
    // wait for the next choice.
    if (index == statistics) staticInfo->setUserData(player_);
    else gradeInfo->setRecords(records_);
    staticInfo->setVisible(index == statistics);
    gradeInfo->setVisible(index == recentBattles);
}

} // namespace qm
