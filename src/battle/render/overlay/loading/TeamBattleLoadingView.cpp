/*
 * Shows both teams' names, server areas and winning streaks over the loading screen. built turns
 * the player record into an Info of finished texts and hands it to showVSInfo, which can be called
 * again later with other texts.
 */
#include "battle/render/overlay/loading/TeamBattleLoadingView.h"

#include "config/LanManager.h"
#include "config/ZServerConfig.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamVSPanel)

TeamBattleLoadingView::TeamBattleLoadingView(const Ref<RoomSetVO>& roomSet, const Ref<JnBTBI>& players)
    : MorvaneLoadingView(roomSet), _players(players) {}
// Defined here, where JnBTBI is complete; the header only declares it.
TeamBattleLoadingView::~TeamBattleLoadingView() = default;

void TeamBattleLoadingView::built() {
    MorvaneLoadingView::built();
    Info info;
    if (_players) {
        const auto area = [](int32_t server) { return ZServerConfig::bareServerName(server); };
        const auto wins = [](int32_t count) { return lang("comboo", count); };
        info = {_players->s1TN, area(_players->s1StId), wins(_players->s1lc),
                _players->s2TN, area(_players->s2StId), wins(_players->s2lc)};
    }
    showVSInfo(info);
}

void TeamBattleLoadingView::showVSInfo(const Info& info) {
    // The panel is made on the first call only; later calls just change its texts.
    if (!_vsInfoPanel) {
        _vsInfoPanel = make<TeamVSPanel>();
        // Centred by width: a content of 800 and a panel of 300 give x 250.
        _vsInfoPanel->setPosition((content->width() - _vsInfoPanel->width()) / 2, 20);
        add(_vsInfoPanel);
    }
    TeamVSPanel& panel = *_vsInfoPanel;
    panel.txtTeam0Name->setText(info.team0Name);
    panel.txtTime0Area->setText(info.team0Area);
    panel.txtTeam0Win->setText(info.team0Win);
    panel.txtTeam1Name->setText(info.team1Name);
    panel.txtTime1Area->setText(info.team1Area);
    panel.txtTeam1Win->setText(info.team1Win);
}

} // namespace qm
