/*
 * Shows a room's settings and runs the button with which the player gets ready, starts the battle
 * or joins it. initData stores the room first, then setMap fills in its settings and
 * setReadyStatus works out the button from the room's state and the player's entry. The language
 * key in action_ is both the source of the button's label and what onAction goes by. Clicks change
 * no setting here: they go out as events, and the view shows a new setting when setMap is called.
 */
#include "mvc/ui/mobileRoom/RoomLeftView.h"

#include "config/getModelName.h"
#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "mvc/events/RoomEvent.h"
#include "mvc/events/RoomSetEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(RoomLeftView)

namespace {
constexpr int32_t WAITING = 1, FIGHTING = 2; // states of a room
constexpr int32_t MAP = 2;                   // id of this setting in requests
} // namespace

void RoomLeftView::built() {
    changeMapTip->setText("单击此处切换地图");
    changeMapTip->setFilters({Filter::glow(0x000000, 0.8, 10, 10, 2)}); // readable on the picture
    roomPicContainer->setSize(584, 200);
    roomPicContainer->addEventListener("click", bind(this, &RoomLeftView::onMap));
    createButton->setLabel("模式选择");
    createButton->clickHandler = Function<void()>([] { sendNotification(Names::MOBILE_SHOW_ROOM_SET_VIEW); });
    enterButton->setLabel("邀请玩家");
    enterButton->setDisable(true);
    quickEnterButton->clickHandler = bind(this, &RoomLeftView::onAction);
}

// --- The room ----------------------------------------------------------------------------------------------------

void RoomLeftView::initData(const Ref<RoomVO>& room) {
    // Must come first: setReadyStatus returns at once while room_ is null.
    room_ = room;
    roomNum->setText("房间号:" + toText(room->id));
    setMap(room->mode);
    setReadyStatus();
}

// Keeps the map and the mode's table entry for onMap, which needs both. If the settings have no
// map, the former picture stays.
void RoomLeftView::setMap(const Ref<RoomSetVO>& mode) {
    map_ = mode->map;
    mode_ = modeById(mode->modeId);
    if (map_) roomPicContainer->setUrl(map_->smallUrl(), map_->smallUrl_backup());
    gameModel->setText("游戏模式:" + getModelName(*mode));
    gameWeapon->setText("武器选择:" + mode->modeName());
    gameTarget->setText("胜利目标:" + mode->winRule + toText(mode->winTarget));
}

// A null entry keeps the one already known. The button isn't updated here; that takes a call of
// setReadyStatus.
void RoomLeftView::setSelf(const Ref<PlayerBattleVO>& entry) {
    if (entry) self_ = entry;
}

void RoomLeftView::setChannelName(const std::string& name) { channelName->setText(name); }

/// Asks the server for the next map in the mode's list.
void RoomLeftView::onMap() {
    // Only the host may switch the map, and without the mode's list or a current map there is no
    // next one.
    if (!room_ || !room_->isHost || !mode_ || !map_) return;
    const std::vector<Ref<MapConfig>> maps = mode_->maps.getArray();
    const auto current = std::ranges::find_if(maps, [this](const auto& map) { return map && map->id == map_->id; });
    // Stays 0 if the current map isn't in the list or the entry after it is null.
    int32_t next = 0;
    if (current != maps.end()) {
        // Wraps around: in a list with ids 3, 5 and 8, map 5 is followed by 8, and map 8 by 3.
        const Ref<MapConfig>& following = current + 1 == maps.end() ? maps.front() : current[1];
        if (following) next = following->id;
    }
    dispatchEvent(make<RoomSetEvent>(RoomSetEvent::CHANGE_INFO, true, false, MAP, next));
}

// --- The action button -------------------------------------------------------------------------------------------

void RoomLeftView::setAction(std::string_view key) {
    action_ = key;
    quickEnterButton->setLabel(text(key));
}

// If no case applies, such as for a host whose battle is running, the button keeps its last
// action.
void RoomLeftView::setReadyStatus() {
    if (!room_) return;
    const bool host = room_->isHost;
    roomPicContainer->setInteractiveEnable(host);
    roomPicContainer->childPointer = false;
    roomPicContainer->handCursor = host;
    changeMapTip->setVisible(host);
    if (host) {
        if (room_->mode->roomState == WAITING) setAction("start_game");
    } else if (self_ && self_->status == PlayerBattleVO::UNPREPARED) {
        setAction("ready");
    } else if (self_ && self_->status == PlayerBattleVO::PREPARED) {
        setAction("cancel_ready");
    }
}

// A running battle overrides the label for host and guests alike; in a waiting room only the
// host's label is set.
void RoomLeftView::setGameBtnTitle() {
    if (!room_) return;
    const int32_t state = room_->mode->roomState;
    if (state == FIGHTING) setAction("play_game");
    else if (state == WAITING && room_->isHost) setAction("start_game");
}

void RoomLeftView::onAction() {
    if (action_ == "ready" || action_ == "cancel_ready") {
        // The player's status decides, not the label: a prepared player sends 0 to withdraw, and
        // anyone else sends 1.
        const bool ready = self_ && self_->status == PlayerBattleVO::PREPARED;
        dispatchEvent(make<RoomEvent>(RoomEvent::READY_CLICK, true, false, ready ? 0 : 1));
    } else if (!action_.empty()) {
        dispatchEvent(make<RoomEvent>(RoomEvent::START_GAME, true));
    }
    // Must run before setGameBtnTitle, or "ready" would replace the label for joining a running
    // battle.
    setReadyStatus();
    // While the room's battle runs, the button gets back the label for joining the battle: the server may refuse to let
    // the player in, and he can try again.
    setGameBtnTitle();
}

} // namespace qm
