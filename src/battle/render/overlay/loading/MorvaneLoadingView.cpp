/*
 * Fills the battle's loading screen from the room's settings and then shows the progress. `built`
 * sets the fixed parts once: logo, tip, mode, weapon kind and background. After that `showPercent`
 * changes only the number and the bar. It uses their fields without a null check, so they must be
 * set before the first call.
 */
#include "battle/render/overlay/loading/MorvaneLoadingView.h"

#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(MorvaneLoadingView)

MorvaneLoadingView::MorvaneLoadingView(const Ref<RoomSetVO>& roomSet, bool showInvite)
    : BaseObject("ui.morvne.BattleLoadingPanel", false, true), _roomSet(roomSet), _showInvite(showInvite) {}
MorvaneLoadingView::~MorvaneLoadingView() = default;

void MorvaneLoadingView::built() {
    BaseObject::built();
    logo->addBmp(LoadManager::getBmp("local.Logo4"));
    txtTip->setText(lang("loadingTip"));
    showMode();
    showWeapons();
    showMap();
    bar->setValue(0);
}

void MorvaneLoadingView::showMode() {
    mode->replaceSkin("local.LoadingMode");
    // Read after `replaceSkin`, so that it is the new skin's content.
    const auto names = mode->content.as<Clip>();
    // Frames count from 1 and the mode's index from 0. An index of -1, or one past the last frame,
    // hides the name instead of showing a wrong one.
    const int32_t frame = _roomSet->modeIndex() + 1;
    mode->setVisible(names && frame >= 1 && frame <= names->frames());
    if (mode->visible()) names->show(frame);
}

/// Names the kind of weapon in modes that allow only one kind.
void MorvaneLoadingView::showWeapons() {
    struct Kind {
        std::initializer_list<int32_t> modes;
        const char* text;
    };
    static constexpr int32_t any = 5; // the empty frame, for all kinds of weapons
    // The position in this table is the frame to show, so the order matters. Mode 9 is in the
    // third entry and shows frame 3 with the text "juzhan"; mode 2 is in none and keeps the empty
    // frame.
    const Kind kinds[] = {{{1, 13}, "daozhan"}, {{4}, "leizhan"}, {{3, 9}, "juzhan"}, {{7, 10, 12}, "shouqiangzhan"}};
    weapontype->show(any);
    int frame = 0;
    for (const Kind& kind : kinds) {
        ++frame;
        if (std::ranges::find(kind.modes, _roomSet->modeId) == kind.modes.end()) continue;
        weapontype->show(frame);
        txtWeaponType->setText(text(kind.text));
    }
}

void MorvaneLoadingView::showMap() {
    constexpr int32_t portal = 9;
    const Ref<MapConfig>& map = _roomSet->map;
    // Without a map the background stays as it is.
    if (!map) return;
    // The invitation picture needs both conditions; otherwise the map's usual loading picture is
    // used.
    if (QMGameEngine::s().platform == portal && _showInvite)
        bg->setUrl(map->inviteFriendBgUrl(), map->inviteFriendBgUrl_backup());
    else bg->setUrl(map->loadingUrl(), map->loadingUrl_backup());
}

void MorvaneLoadingView::showPercent(int32_t percent, const std::string&) {
    setProgressText(percent);
    // The bar takes a share, not a percentage: 45 becomes 0.45.
    bar->setValue(percent / 100.0);
}
void MorvaneLoadingView::setProgressText(int32_t percent) { txtProgress->setText(toText(percent) + "%"); }

void MorvaneLoadingView::destroy() {
    leaveParent();
    BaseObject::destroy();
}

} // namespace qm
