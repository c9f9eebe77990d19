/*
 * Writes the captions of a panel once and the host, map, mode and target of a room on each call of
 * showDynamicInfo.
 */
#include "mvc/ui/roominfo/MorvaneHallSetView.h"

#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(MorvaneHallSetView)

void MorvaneHallSetView::built() {
    BaseObject::built();
    txtHostT->setText(lang("roomHostT"));
    txtMapT->setText(lang("mapT"));
    txtModeT->setText(lang("gameModeT"));
    txtTargetT->setText(lang("gameTargetT"));
}

void MorvaneHallSetView::showDynamicInfo(const Ref<RoomSetVO>& roomSetVo) {
    const RoomSetVO& room = *roomSetVo;
    txtHost->setText(room.ownerName);
    // A room without a map gets an empty name.
    txtMap->setText(room.map ? room.map->name : "");
    txtMode->setText(room.modeName());
    // winRule holds translated text, so it is compared with translated names. Any other value
    // falls to the round pattern.
    const char* pattern = room.winRule == text("rule_kill")   ? "kill_pattern"
                          : room.winRule == text("rule_time") ? "time_pattern"
                                                              : "round_pattern";
    txtTarget->setText(text(pattern, toText(room.winTarget)));
}

} // namespace qm
