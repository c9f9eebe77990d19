/*
 * Shows the settings of the chosen room and sends the notifications that enter it or create
 * another one. The chosen room arrives through setRoomInfo(), either from a touched row or with a
 * new list. The channel's kind from setChannelName() is kept as well, because getRoomInfo() picks
 * the mode of a new room by it, so it has to be set before the player creates one.
 */
#include "mvc/ui/mobileChannel/ChannelLeftView.h"

#include "config/getModelName.h"
#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(ChannelLeftView)

void ChannelLeftView::built() {
    roomPicContainer->setSize(584, 200);
    createButton->setLabel(text("create_room"));
    createButton->clickHandler = bind(this, &ChannelLeftView::onCreate);
    enterButton->setLabel(text("enter_room"));
    enterButton->clickHandler = bind(this, &ChannelLeftView::onEnter);
    quickEnterButton->setLabel("快速加入");
    // This button gets no click handler and stays disabled.
    quickEnterButton->setDisable(true);
}

// --- The chosen room ---------------------------------------------------------------------------------------------

void ChannelLeftView::initRoomsInfo(int rooms, const Ref<RoomVO>& selected) {
    roomNum->setText("房间总数:" + toText(rooms));
    if (selected) setRoomInfo(selected);
}

void ChannelLeftView::setRoomInfo(const Ref<RoomVO>& room) {
    room_ = room;
    const RoomSetVO& settings = *room->mode;
    gameModel->setText("游戏模式:" + getModelName(settings));
    gameWeapon->setText("武器选择:" + settings.modeName());
    gameTarget->setText("胜利目标:" + settings.winRule + toText(settings.winTarget));
    if (settings.map) roomPicContainer->setUrl(settings.map->smallUrl(), settings.map->smallUrl_backup());
}

void ChannelLeftView::setChannelName(const std::string& name, int32_t type) {
    channelName->setText(name);
    channelType_ = type;
}

void ChannelLeftView::onEnter() {
    // Until a first room has been chosen, the button does nothing.
    if (room_) sendNotification(Names::MOBILE_ENTER_ROOM, room_);
}

// --- A new room --------------------------------------------------------------------------------------------------

static Ref<ModeConfig> firstMode(bool evil) {
    // The configuration must hold at least one mode, since front() and back() are undefined on an
    // empty vector.
    const std::vector<Ref<ModeConfig>> modes = RoomConfig::instance().modes.getArray();
    if (!evil) return modes.front();
    const auto found = std::ranges::find_if(modes, [](const auto& mode) { return mode->inEvilChannel(); });
    // If no mode is meant for the infection channel, the last one is used, so the result is a mode
    // in either case.
    return found == modes.end() ? modes.back() : *found;
}

// Fills the settings from the first choice that the configuration offers: first map, first rule,
// first number of players. The mode therefore needs at least one entry in each of these lists.
Ref<RoomSetVO> ChannelLeftView::getRoomInfo() const {
    const RoomConfig& config = RoomConfig::instance();
    const Ref<ModeConfig> mode = firstMode(channelType_ == ChannelProxy::CHANNEL_EVIL);
    const Ref<RuleConfig> rule = mode->rules.getValueAtIndex(0);

    auto settings = make<RoomSetVO>();
    settings->birthTime = toInt32(config.bothTimes.front());
    settings->invincibleTime = toInt32(config.invincibleTime);
    settings->map = mode->maps.getValueAtIndex(0);
    settings->modeId = mode->id;
    settings->setModeName(mode->name);
    settings->playerNum = toInt32(mode->playerNums.front());
    settings->winRule = rule->ruleName;
    settings->isBalanceOpen = OPEN_BALANCE_STATUE;
    // The configured time is multiplied by 60: an entry of 10 gives a totalTime of 600.
    settings->totalTime = toUint32(toInt32(rule->times.at(0)) * 60);
    settings->winTarget = toUint32(rule->winTarget.at(0));
    settings->roomName = text("room_default_name");
    settings->ownerName = QMGameEngine::s().chaPlayer->name;
    settings->isAdd = true;
    // The owner counts as the first player of his room.
    settings->currentPlayerNum = 1;
    // The rows of the room list show a fight only for state 2, so a room with state 1 appears as
    // waiting.
    settings->roomState = 1;
    return settings;
}

void ChannelLeftView::onCreate() { sendNotification(Names::MOBILE_CREATE_ROOM, getRoomInfo()); }

} // namespace qm
