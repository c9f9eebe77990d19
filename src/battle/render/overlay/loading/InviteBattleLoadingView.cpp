/*
 * Adds a short-lived list of kills to the loading screen. `appendKill` queues a record with its
 * remaining time, `onFrame` counts the times down, and `showKills` hands the whole queue to the
 * panel after each change. The panel and the frame listener are added together by the first
 * `showPercent` on a stage, so kills that arrive earlier wait without ageing.
 */
#include "battle/render/overlay/loading/InviteBattleLoadingView.h"

#include "battle/render/overlay/loading/KillInfoPanel.h"
#include "platform/display/tree/Stage.h"

namespace qm {

InviteBattleLoadingView::InviteBattleLoadingView(const Ref<RoomSetVO>& roomSet, bool showInvite)
    : MorvaneLoadingView(roomSet, showInvite), _killInfo(make<KillInfoPanel>()) {}
InviteBattleLoadingView::~InviteBattleLoadingView() = default;

void InviteBattleLoadingView::appendKill(const Value& record) {
    constexpr int32_t stay = 8000;
    _kills.push_back({record, stay});
    // One record comes in per call, so dropping one is enough to keep at most five: a sixth kill
    // pushes out the oldest.
    if (std::ssize(_kills) > KillInfoPanel::_maxItems) _kills.pop_front();
    showKills();
}

void InviteBattleLoadingView::appendKillText(const std::string& killer, int32_t killerTeam, const std::string& dead,
                                             int32_t deadTeam, const std::string& killWeapon,
                                             const std::string& killType, int32_t lianshaCount) {
    appendKill(Value::record({{"killer", killer},
                              {"killerTeam", killerTeam},
                              {"dead", dead},
                              {"deadTeam", deadTeam},
                              {"killWeapon", killWeapon},
                              {"killType", killType},
                              {"lianshaCount", lianshaCount}}));
}

void InviteBattleLoadingView::showKills() {
    List<Value> records = List<Value>::of();
    for (const Kill& kill : _kills) records.push(kill.record);
    _killInfo->setUserData(records);
}

void InviteBattleLoadingView::showPercent(int32_t percent, const std::string& text) {
    MorvaneLoadingView::showPercent(percent, text);
    // The panel's parent also tells that the listener is registered, so later calls add neither
    // again.
    if (!stage() || _killInfo->parent()) return;
    constexpr double topBand = 120;
    // The panel's lines end at its x, so this aligns them with the right edge of the content.
    _killInfo->setPosition(content->width(), topBand);
    add(_killInfo);
    addEventListener("enterFrame", bind(this, &InviteBattleLoadingView::onFrame));
}

void InviteBattleLoadingView::onFrame() {
    // Time is counted in frames of an assumed 30 ms: 8000 ms run out on frame 267. The panel is
    // rebuilt only when a kill expires.
    constexpr int32_t frame = 30; // ms
    for (Kill& kill : _kills) kill.time -= frame;
    if (std::erase_if(_kills, [](const Kill& kill) { return kill.time <= 0; }) > 0) showKills();
}

void InviteBattleLoadingView::destroy() {
    // Ends the countdown before the base class takes the view down.
    removeEventListener("enterFrame", bind(this, &InviteBattleLoadingView::onFrame));
    MorvaneLoadingView::destroy();
}

} // namespace qm
