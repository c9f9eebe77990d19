#pragma once
#include "platform/core/Object.h"
#include "platform/scene/Vector3.h"

namespace qm {
struct BattleBox;
}

namespace qm::sample {

class Battle;
struct Fighter;

/// Boxes that come down on a battle's ground now and then, one of each type, and lie there until somebody takes them.
class Boxes {
public:
    static constexpr int32_t HEALTH = 1, LEVEL = 2, WEAPON = 3, AMMUNITION = 4; // types, keys of the box table

    explicit Boxes(Battle& battle) : battle_(battle) {}
    void step(std::vector<int32_t> types);   // each second
    void startOver();                        // a round begins, without any
    void show(const Fighter& fighter) const; // who has just come
    Ref<BattleBox> find(int32_t id) const;   // or none
    void remove(int32_t id);                 // and all hear it

private:
    static constexpr int32_t FIRST_AFTER = 20'000, AGAIN_AFTER = 45'000; // ms
    Vector3 freePlace() const;
    Ref<ByteArray> list() const;

    Battle& battle_;
    std::vector<Ref<BattleBox>> lying_;
    int32_t due_ = FIRST_AFTER; // when the next ones come down
};

} // namespace qm::sample
