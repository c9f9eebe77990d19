/*
 * Puts a loading screen on the stage, updates it and takes it down as notifications ask. The
 * screen sits in one slot, `UIManager::loadingView`, which other code fills too, so the type of
 * its content decides what happens. A new screen needs an empty slot, and progress or kill news
 * reaches only a view that can take it. Disposal empties the slot, and only then can the next
 * request fill it.
 */
#include "mvc/ui/battleLoading/UIBattleLoadingMediator.h"

#include "battle/render/overlay/loading/InviteBattleLoadingView.h"
#include "battle/render/overlay/loading/TeamBattleLoadingView.h"
#include "hub/PreLoader.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Stage.h"

namespace qm {

std::vector<std::string> UIBattleLoadingMediator::listNotificationInterests() {
    return {Names::SHOW_BATTLE_LOADING, Names::SHOW_TEAM_BATTLE_LOADING, Names::DISPOSE_BATTLE_LOADING,
            Names::RESET_PROGRESS, Names::UPDATE_LOADING_KILLINFO};
}

void UIBattleLoadingMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    const Ref<Sprite>& view = uiManager().loadingView;
    if (name == Names::SHOW_BATTLE_LOADING || name == Names::SHOW_TEAM_BATTLE_LOADING) {
        show(name == Names::SHOW_TEAM_BATTLE_LOADING);
    } else if (name == Names::DISPOSE_BATTLE_LOADING) {
        dispose();
    } else if (name == Names::RESET_PROGRESS) {
        // The slot can hold a sprite that isn't an `ILoading`, and progress is then dropped.
        if (const auto loading = view.as<ILoading>())
            loading->showPercent(body["percent"].toInt32(), body["text"].toText());
    } else if (const auto loading = view.as<InviteBattleLoadingView>()) {
        // Only `UPDATE_LOADING_KILLINFO` is left for this branch, as the other four interests are
        // named above. The plain and the team screens ignore it.
        loading->appendKill(body);
    }
}

/// Friends can be invited into ordinary rooms only.
static bool takesFriends(const RoomVO& room) {
    constexpr int32_t others[] = {RoomVO::LADDER, RoomVO::RACE, RoomVO::TEAM_BATTLE, RoomVO::CHALLENGE};
    return std::ranges::find(others, room.fightType) == std::end(others) && !room.isEvil() && !room.inEvilChannel();
}

void UIBattleLoadingMediator::show(bool isTeamBattle) {
    Ref<Sprite>& place = uiManager().loadingView;
    const Ref<RoomVO> room = roomProxy() ? roomProxy()->room : nullptr;
    // A filled slot wins, so a second request leaves the present screen as it is. Without a room
    // there is no mode to build a screen from.
    if (place || !room) return;
    if (isTeamBattle)
        place = make<TeamBattleLoadingView>(room->mode, teamProxy() ? teamProxy()->teamBattleInfo : nullptr);
    else if (PreLoader::s().isInvite) place = make<InviteBattleLoadingView>(room->mode, takesFriends(*room));
    else place = make<MorvaneLoadingView>(room->mode, takesFriends(*room));
    fitToStage(place);
    uiManager().stage()->add(place);
}

void UIBattleLoadingMediator::dispose() {
    // The slot is emptied before the view is taken down, so code that runs during the removal
    // already finds no loading screen. A repeated call gets null here and returns.
    const Ref<Sprite> view = std::exchange(uiManager().loadingView, nullptr);
    if (!view) return;
    view->leaveParent();
    // Whatever is in the slot leaves the stage, but only an `ILoading` has something to destroy.
    if (const auto loading = view.as<ILoading>()) loading->destroy();
}

} // namespace qm
