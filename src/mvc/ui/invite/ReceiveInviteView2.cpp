/*
 * Turns an invitation into a `RoomVO` and shows its map, mode and target. The same object is kept
 * in `room_` and sent with the "sure" event, so whoever joins gets the channel and room number
 * from it. `showDatas` has to run before the player can answer.
 */
#include "mvc/ui/invite/ReceiveInviteView2.h"

#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "config/RoomConfig.h"
#include "mvc/events/InviteEvent.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Invite.h"

namespace qm {

RECORD_TABLE(ReceiveInviteView2)

static std::string targetOf(int32_t rule, int32_t target) {
    // Takes the rule's number as it stands in the invitation, not the converted `winRule`. Rule 1
    // with target 10 gives "10" and the word for minutes, and rules 2 to 5 count rounds. An
    // unknown rule leaves the target blank.
    switch (rule) {
    case 0: return text("goal_kill_num", toText(target));
    case 1: return toText(target) + text("minute");
    case 2:
    case 3:
    case 4:
    case 5: return toText(target) + text("rule_round");
    default: return "";
    }
}

void ReceiveInviteView2::built() {
    BaseObject::built();
    name = "receiveInviteView"; // test scripts find the popup by this name
    map->fitToBg = true;
    txtMapT->setText(lang("zuozhanditu"));
    txtModeT->setText(lang("game_mode"));
    txtWinTargetT->setText(lang("game_target"));
    btnOk->setLabel(lang("confirm"));
    btnCancel->setLabel(lang("cancel0"));
    btnOk->clickHandler = bind(this, &ReceiveInviteView2::onOk);
    btnCancel->clickHandler = bind(this, &ReceiveInviteView2::onCancel);
}

void ReceiveInviteView2::showDatas(const InviteRe& invitation) {
    room_ = make<RoomVO>();
    room_->hID = invitation.hID;
    room_->id = invitation.rID;
    // The settings are shared with `room_`, so the lines below fill the room as well.
    const Ref<RoomSetVO> settings = room_->mode = make<RoomSetVO>();
    settings->modeId = invitation.mN;
    settings->setModeName(RoomSetVO::modeNameByIndex(invitation.mN));
    settings->winRule = RoomSetVO::winRuleByIndex(invitation.wR);
    settings->winTarget = toUint32(invitation.wT);
    settings->map = RoomConfig::instance().mapById(invitation.mid);

    // For a map that the configuration doesn't know, the picture and the name are left as they
    // were.
    if (settings->map) {
        map->setUrl(settings->map->smallUrl(), settings->map->smallUrl_backup());
        txtMap->setText(settings->map->name);
    }
    txtMode->setText(settings->modeName());
    txtWinTarget->setText(targetOf(invitation.wR, invitation.wT));
    // Room 1024 gives "1024" followed by the text that names the inviter.
    txtTip->setText(toText(invitation.rID) + text("invite_room_info", invitation.inN));
}

void ReceiveInviteView2::onOk() {
    const auto event = make<InviteEvent>(InviteEvent::SURE);
    event->room = room_;
    dispatchEvent(event);
}
void ReceiveInviteView2::onCancel() { dispatchEvent(make<InviteEvent>(InviteEvent::CANCEL)); }

} // namespace qm
