#include "mvc/ui/roominfo/MorvaneHallSetView.h"

#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(MorvaneHallSetView)

void MorvaneHallSetView::built() {
    BaseObject::built();
    const LanManager& texts = LanManager::instance();
    txtHostT->setText(texts.getLang("roomHostT"));
    txtMapT->setText(texts.getLang("mapT"));
    txtModeT->setText(texts.getLang("gameModeT"));
    txtTargetT->setText(texts.getLang("gameTargetT"));
}

void MorvaneHallSetView::showDynamicInfo(const Ref<RoomSetVO>& roomSetVo) {
    const LanManager& texts = LanManager::instance();
    const RoomSetVO& room = *roomSetVo;
    txtHost->setText(room.ownerName);
    txtMap->setText(room.map ? room.map->name : "");
    txtMode->setText(room.modeName());
    const char* pattern = room.winRule == texts.getText("rule_kill")   ? "kill_pattern"
                          : room.winRule == texts.getText("rule_time") ? "time_pattern"
                                                                       : "round_pattern";
    txtTarget->setText(texts.getText(pattern, toText(room.winTarget)));
}

} // namespace qm
