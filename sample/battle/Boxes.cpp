/*
 * Replaces the boxes on the ground whenever a due time on the battle's running clock is reached,
 * and then sends everyone the whole new list. Before that time, or without types, `step` changes
 * nothing. `find` and `remove` work by id on the same list, so a box that is taken leaves it at
 * once and a latecomer is shown only what remains.
 */
#include "sample/battle/Boxes.h"

#include "platform/core/Numbers.h"
#include "platform/services/Random.h"
#include "sample/battle/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"

#include <algorithm>

namespace qm::sample {

/// A random place about equally far from the spawn points of both sides, if possible not near another box.
Vector3 Boxes::freePlace() const {
    constexpr double apart = 400;
    const auto isTaken = [&](const Vector3& place) {
        return std::ranges::any_of(lying_, [&](const Ref<BattleBox>& box) {
            return (Vector3(box->x, box->y, box->z) - place).length() < apart;
        });
    };
    Vector3 place = battle_.terrain().midwayOnOneFloor();
    // Draws at most 20 more places, so that a crowded map can't hold up the battle. After that the
    // last place is used, even if it is too near another box.
    for (int tries = 0; tries < 20 && isTaken(place); ++tries) place = battle_.terrain().midwayOnOneFloor();
    return place;
}

void Boxes::step(std::vector<int32_t> types) {
    if (types.empty() || battle_.runningMs() < due_) return;
    // Counts from now and not from the missed time: a drop at 21,000 ms makes the next one due at
    // 66,000.
    due_ = battle_.runningMs() + AGAIN_AFTER;
    lying_.clear();
    while (!types.empty()) {
        // The random number must be below 1, or `chosen` could be the end of the list.
        const auto chosen = types.begin() + toInt32(Random::random() * static_cast<double>(types.size()));
        const Vector3 place = freePlace();
        const Ref<BattleBox> box = lying_.emplace_back(make<BattleBox>());
        box->id = battle_.newId();
        box->type = *chosen;
        box->x = toInt32(place.x), box->y = toInt32(place.y), box->z = toInt32(place.z);
        types.erase(chosen);
    }
    battle_.tell(list());
}

void Boxes::startOver() {
    due_ = battle_.runningMs() + FIRST_AFTER;
    // Empties the list before `list` reads it, so the message sent below holds no boxes and clears
    // the clients' ground. If nothing was lying there, nothing is sent.
    if (std::exchange(lying_, {}).empty()) return;
    battle_.tell(list());
}

void Boxes::show(const Fighter& fighter) const {
    if (!lying_.empty()) fighter.hear(list());
}

Ref<ByteArray> Boxes::list() const {
    BattleBoxSync news;
    news.boxes = List<Ref<BattleBox>>::of();
    for (const Ref<BattleBox>& box : lying_) news.boxes.push(box);
    news.len = news.boxes.size();
    return news.encode();
}

Ref<BattleBox> Boxes::find(int32_t id) const {
    const auto found = std::ranges::find(lying_, id, &BattleBox::id);
    return found == lying_.end() ? Ref<BattleBox>() : *found;
}

void Boxes::remove(int32_t id) {
    std::erase_if(lying_, [&](const Ref<BattleBox>& box) { return box->id == id; });
    BattlePickUpBoxRe news;
    news.id = id;
    battle_.tell(news.encode());
}

} // namespace qm::sample
