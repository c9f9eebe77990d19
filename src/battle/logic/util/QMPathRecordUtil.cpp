/*
 * Turns key presses into one recording of the local player's positions, gathered as XML text and
 * written to a file at the end. `_wayPointRecordSwitch` gates it all: until a start sets it the
 * other steps return at once, and saving clears it. The text and both counters outlive each key
 * press, so a start resets them.
 */
#include "battle/logic/util/QMPathRecordUtil.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "hub/QMGameEngine.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Device.h"

namespace qm {

QMPathRecordUtil& QMPathRecordUtil::instance() { return perWorker<QMPathRecordUtil>(); }

void QMPathRecordUtil::handleKey(const std::string& keyCode) {
    // While a recording runs the start key isn't looked at, so a second press can't wipe the
    // points taken so far.
    if (!_wayPointRecordSwitch) {
        if (keyCode == "76") recordWayPointStart();
    } else if (keyCode == "74") {
        recordWayPoint();
    } else if (keyCode == "72") {
        recordNextPath();
    } else if (keyCode == "75") {
        saveWayPoint();
    }
}

void QMPathRecordUtil::recordWayPointStart() {
    _wayPointRecordSwitch = true;
    _wayPointNumber = _pathNumber = 0;
    _wayPoints = "  <pathNum value=\"0\"/>\n  <path1 value=\"0\"/>\n";
    debugLine("##Way Point Record Start\n");
}

void QMPathRecordUtil::recordWayPoint() {
    if (!_wayPointRecordSwitch) return;
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    const Ref<QMBattleCharacter> character =
        players && players->localPlayer ? players->localPlayer->character() : Ref<QMBattleCharacter>();
    // Leaves before the counter is raised, so a failed attempt makes no gap in the numbers.
    if (!character || !character->model) return;

    const std::string x = toText(character->model->x), y = toText(character->model->y), z = toText(character->model->z);
    const std::string number = toText(++_wayPointNumber);
    _wayPoints += "  <wp" + number + " z=\"" + z + "\" y=\"" + y + "\" x=\"" + x + "\" rt=\"1\"/>\n";
    debugLine("Record wayPoint " + number + ":\n");
    debugLine("x: " + x);
    debugLine("y: " + y);
    debugLine("z: " + z);
    debugLine("r: " + toText(character->rotateZ));
}

void QMPathRecordUtil::recordNextPath() {
    if (!_wayPointRecordSwitch) return;
    debugLine("next path start");
    _wayPointNumber = 0;
    ++_pathNumber;
    // `_pathNumber` counts from 0, the elements from 1: the start has written path1, so the first
    // call here raises it to 1 and writes path2.
    _wayPoints += "  <path" + toText(_pathNumber + 1) + " value=\"0\"/>\n";
}

void QMPathRecordUtil::saveWayPoint() {
    if (!_wayPointRecordSwitch) return;
    ByteArray bytes;
    bytes.writeUTFBytes(wayPointXML());
    Device::saveFile("newfile.xml", bytes);
    _wayPointRecordSwitch = false;
    debugLine("##Way Point Record End\n");
}

} // namespace qm
