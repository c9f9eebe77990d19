/*
 * Serves as two popups, told apart by `_special`: one lists all gifts at once, the other goes
 * through the player's gifts by level. For the latter, setUserData() groups the gifts in a map
 * ordered by level and begins with the lowest. Each call of showNextLevel() then moves on by one.
 */
#include "mvc/ui/team/TeamSpecialAwardPopup.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/team/TeamAwardItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamSpecialAwardPopup)

void TeamSpecialAwardPopup::built() {
    BaseObject::built();
    btnTitle->setLabel(lang(_special ? "specialAward" : "getAward"));
    btnTitle->setInteractiveEnable(false);
    btnClose->clickHandler = bind(this, &TeamSpecialAwardPopup::close);
    txtTip->setText(_special ? lang("specialAwardTip") : "");
    txtEmpty->setText(lang("teamGiftEmpty"));
    txtEmpty->setVisible(false);

    const int columns = 2, width = toInt32(307 * places::SCALE), height = toInt32(133 * places::SCALE);
    list->setRender(_special ? RenderClass::of<TeamSpecialAwardItem>() : RenderClass::of<TeamAwardItem>(), columns,
                    Rect{0, 0, 620 * places::SCALE, 270 * places::SCALE}, width, height);
    list->setEnableMouseWheel(true);
    list->setUserData(Value::list({}));
}

void TeamSpecialAwardPopup::close() {
    // The two forms are disposed of by different notifications, so the name must fit the form that
    // was opened.
    sendNotification(_special ? Names::DISPOSE_TEAM_SPECIAL_AWARD_POPUP : Names::DISPOSE_TEAM_AWARD_POPUP);
}

void TeamSpecialAwardPopup::setUserData(const Value& gifts) {
    BaseObject::setUserData(gifts);
    if (_special) {
        list->setUserData(gifts);
        txtEmpty->setVisible(gifts.size() == 0);
        return;
    }
    _levels.clear();
    for (const Ref<MGfIf>& gift : listFrom<MGfIf>(gifts).items()) _levels[gift->lv].push(gift);
    if (_levels.empty()) return;
    // One below the lowest level, because showNextLevel() counts up first. With gifts of levels 3
    // and 4, it starts from 2, shows 3, then 4, and closes at 5.
    _level = _levels.begin()->first - 1;
    showNextLevel();
}

void TeamSpecialAwardPopup::showNextLevel() {
    ++_level;
    txtTip->setText(lang("teamAwardTip", _level));
    const auto gifts = _levels.find(_level);
    list->setUserData(gifts == _levels.end() ? Value::list({}) : toBody(gifts->second));
    if (gifts == _levels.end()) close();
}

} // namespace qm
