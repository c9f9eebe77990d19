#pragma once
#include "platform/core/Ref.h"

#include <string>

namespace qm {

/// A developer's tool: records where the local player walks as way points for robots. Only a developer turns it on.
class QMPathRecordUtil : public Object {
public:
    static QMPathRecordUtil& instance();

    bool recording = false; // whether the battle passes key presses to `handleKey`
    /// "76" (L) starts a recording, "74" (J) takes a way point, "72" (H) begins the next path, "75" (K) saves.
    void handleKey(const std::string& keyCode);

    bool wayPointRecordSwitch() const { return _wayPointRecordSwitch; }
    void recordWayPointStart();
    void recordWayPoint();
    void recordNextPath();
    void saveWayPoint(); // as "newfile.xml" in the folder "saved" of the storage folder

    std::string wayPointXML() const { return "<waypoint>\n" + _wayPoints + "</waypoint>\n"; }

private:
    bool _wayPointRecordSwitch = false;
    int32_t _wayPointNumber = 0, _pathNumber = 0;
    std::string _wayPoints; // the recorded points as XML, without the root element
};

} // namespace qm
