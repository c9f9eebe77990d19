#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <functional>

class Node3D;

namespace qm {

class IQMBattlePlayer;
class QMBattleCharacter;
struct QMBattleBotStatus;

/// Determines what a robot sees from its position with its current view.
class QMBattleBotSight {
public:
    struct Seen {
        bool head = false, body = false; // `body`: only the body is visible, the head is hidden
        explicit operator bool() const { return head || body; }
    };

    QMBattleBotSight();
    ~QMBattleBotSight();
    void place(const QMBattleBotStatus& status);
    Seen look(const Vector3& point) const;

    static constexpr Vector3 CHEST{0, 0, 100}; // above the feet
    /// The heading from one place to another, in degrees as in `QMBattleBotStatus`.
    static double headingTo(const Vector3& from, const Vector3& to);
    /// Calls the function for each player of the other team until it returns true.
    static void eachEnemy(int32_t team, const std::function<bool(const Ref<IQMBattlePlayer>&, const Vector3&)>& take);

private:
    Ref<Node3D> _observer;
};

} // namespace qm
