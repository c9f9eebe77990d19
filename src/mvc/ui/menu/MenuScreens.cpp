/*
 * Closes what the scene and overlay states say is showing, by sending the dispose notifications
 * listed for them in two tables. The code only reads these states, so callers must call it before
 * they change them.
 */
#include "mvc/ui/menu/MenuScreens.h"

#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

using Scenes = SceneStateConstants;

namespace {

struct Screens {
    int32_t state;
    std::initializer_list<const char*> notifications;
};
constexpr Screens scenes[] = {
    {Scenes::ROOM_STATE, {Names::DISPOSE_ROOM_VIEW, Names::DISPOSE_PACKAGE_VIEW}},
    {Scenes::HALL_STATE, {Names::DISPOSE_HALL_VIEW, Names::DISPOSE_FRIEND_VIEW}},
    {Scenes::CHANNEL_STATE, {Names::DISPOSE_CHANNEL_VIEW, Names::DISPOSE_ANNO_VIEW, Names::DISPOSE_LADDER_LEFT_VIEW}},
    {Scenes::LADDER_SINGLE_MATCH_STATE, {Names::DISPOSE_LADDER_SM_VIEW}},
    {Scenes::LADDER_TEAM_MATCH_STATE, {Names::DISPOSE_LADDER_TM_VIEW}},
};
constexpr Screens overlays[] = {
    {Scenes::WAREHOUSE_STATE, {Names::DISPOSE_WAREHOUSE_VIEW}},
    {Scenes::STORE_STATE, {Names::DISPOSE_STORE_VIEW}},
    {Scenes::TEAM_STATE, {Names::DISPOSE_TEAM_VIEW}},
    {Scenes::RACE_STATE, {Names::DISPOSE_RACE_VIEW}},
};

// Returns whether the table has a row for `state`, which doesn't tell whether a screen was really
// open.
template <size_t count>
bool close(const Screens (&table)[count], int32_t state) {
    for (const Screens& row : table) {
        if (row.state != state) continue;
        sendNotifications(row.notifications);
        return true;
    }
    return false;
}

} // namespace

void closeSceneScreens(bool mobile) {
    close(scenes, Scenes::state());
    // The mobile store has its own notification, so it must be caught before the table, which
    // would send the desktop one.
    if (mobile && Scenes::fuState() == Scenes::STORE_STATE) return sendNotification(Names::MOBILE_DISPOSE_STORE_VIEW);
    // Team battle selection has no row in `scenes`. Its screens are closed below, and only if no
    // overlay was found.
    if (close(overlays, Scenes::fuState()) || Scenes::state() != Scenes::TEAM_BATTLE_SELECT_STATE) return;
    sendNotification(Names::DISPOSE_CHANNEL_VIEW);
    sendNotification(Names::DISPOSE_TEAM_INFO_LEFT);
}

void showOwnProfile() {
    // The player is read when the reply arrives, not at the call, so the profile gets the object
    // that is current then.
    model<PlayerProxy>()->queryInfo(
        awaitHere([] { sendNotification(Names::MOBILE_SHOW_PERSON_VIEW, QMGameEngine::s().chaPlayer); }));
}

} // namespace qm
