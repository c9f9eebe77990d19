/*
 * Shows the season's dates and how busy the two squad sizes are, and leads into the hall. A click
 * stores the chosen size in `TeamBattleHallPanel`, where the squad's room reads it too, and then
 * asks for the hall by notification.
 */
#include "mvc/ui/team/squad/TeamBattleSelectView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Calendar.h"
#include "uikit/component/Button.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamBattleSelectView)

void TeamBattleSelectView::built() {
    BaseObject::built();
    // The handler carries the size as a number, which `onEnter` turns back into a `SquadSize`.
    btn0->clickHandler = {bind(this, &TeamBattleSelectView::onEnter), static_cast<int32_t>(SquadSize::THREE)};
    btn1->clickHandler = {bind(this, &TeamBattleSelectView::onEnter), static_cast<int32_t>(SquadSize::SIX)};
    for (const Ref<Clip>& status : {status0, status1}) status->stop();
}

void TeamBattleSelectView::onEnter(int32_t size) {
    // Set before the notification, so that the hall opens with the chosen size.
    TeamBattleHallPanel::s().type = static_cast<SquadSize>(size);
    sendNotification(Names::SHOW_TEAM_BATTLE_HALL);
}

static std::string dateOf(double ms) {
    const Calendar date = Calendar::local(ms);
    return lang("yearMonthDay", date.year, date.month, date.day);
}

void TeamBattleSelectView::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const auto zone = data.as<EtBgtR>();
    if (!zone) return;
    // At exactly the end time the season isn't over yet.
    const bool over = QMGameEngine::getServerTime() > zone->et;
    txtTime->setText(lang("teamSeasonTime", dateOf(zone->st), dateOf(zone->et)) + (over ? lang("teamSeasonOver") : ""));

    constexpr int32_t busy = 100, filling = 50;
    const auto show = [&](int32_t players, const Ref<Clip>& clip, const Ref<TextField>& text) {
        // Both limits are exclusive: 50 players give state 0, 51 to 100 give 1, and 101 give 2.
        // The clip's frames are one higher, so state 0 shows frame 1.
        const int32_t state = players > busy ? 2 : players > filling ? 1 : 0;
        text->setText(lang("onLineState" + toText(state)));
        clip->show(state + 1);
    };
    show(zone->fn, status0, txtStatus0);
    show(zone->bn, status1, txtStatus1);
}

} // namespace qm
