#pragma once
#include "platform/core/Object.h"
#include "platform/scene/Vector3.h"

namespace qm {
struct BattleBox;
}

namespace qm::sample {

class Battle;
struct Fighter;

/// Boxes that are dropped on a battle's ground at intervals. They lie there until somebody takes them or the next drop
/// replaces them.
class Boxes {
public:
    static constexpr int32_t HEALTH = 1, LEVEL = 2, WEAPON = 3,
                             AMMUNITION = 4; // box types, as `BoxConfig` numbers them

    explicit Boxes(Battle& battle) : battle_(battle) {}
    void step(std::vector<int32_t> types);   // called each second; `types`: types of the boxes in the next drop
    void startOver();                        // removes all boxes for a new round
    void show(const Fighter& fighter) const; // sends the boxes to a new player
    Ref<BattleBox> find(int32_t id) const;   // null if it is gone
    void remove(int32_t id);                 // removes a box, and tells everyone

private:
    static constexpr int32_t FIRST_AFTER = 20'000, AGAIN_AFTER = 45'000; // ms to the first drop, and between drops
    Vector3 freePlace() const;
    Ref<ByteArray> list() const;

    Battle& battle_;
    std::vector<Ref<BattleBox>> lying_;
    int32_t due_ = FIRST_AFTER; // ms from the battle's beginning to the next drop
};

} // namespace qm::sample
