#pragma once
#include "platform/core/Numbers.h"
#include "platform/scene/Vector3.h"

namespace qm {

class QMBattleCharacter;

/// Start position, direction and speed of something that a character throws: in the direction of its view, and faster
/// if it runs forward. The start is an arm's length away, or less in front of a wall.
struct Launch {
    Vector3 place, direction;
    double speed;

    static Launch from(const QMBattleCharacter& thrower, double height, double speed);
    /// Rounds the direction as messages do, so that the flight is the same for all players.
    void round();
    /// Fills the corresponding fields of a message.
    template <class Message>
    void write(Message& message) const {
        message.x = toInt32(place.x), message.y = toInt32(place.y), message.z = toInt32(place.z);
        message.dx = direction.x, message.dy = direction.y, message.dz = direction.z;
        message.v = speed;
    }
};

/// Whether something thrown touches the map during `step`. To be passed to `GrenadeFlight::fly`.
bool meetsMap(const Vector3& from, const Vector3& step, Vector3& normal);

} // namespace qm
