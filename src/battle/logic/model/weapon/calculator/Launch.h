#pragma once
#include "platform/core/Numbers.h"
#include "platform/scene/Vector3.h"

namespace qm {

class QMBattleCharacter;

/// How something leaves a character's hands: towards where it looks, faster when it runs forward. An arm reaches as far
/// as the map leaves room.
struct Launch {
    Vector3 place, direction;
    double speed;

    static Launch from(const QMBattleCharacter& thrower, double height, double speed);
    /// Its direction with the digits that a message carries: everybody flies the same way.
    void round();
    /// Tells it by a message that lets something fly.
    template <class Message>
    void write(Message& message) const {
        message.x = toInt32(place.x), message.y = toInt32(place.y), message.z = toInt32(place.z);
        message.dx = direction.x, message.dy = direction.y, message.dz = direction.z;
        message.v = speed;
    }
};

/// Whether something thrown meets the battle's map on a step, for its `GrenadeFlight`.
bool meetsMap(const Vector3& from, const Vector3& step, Vector3& normal);

} // namespace qm
