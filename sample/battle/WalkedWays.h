#pragma once
#include "platform/scene/Vector3.h"

#include <map>
#include <optional>
#include <set>

namespace qm::sample {

/// Where players have walked. The server has no map, but where they got through, others do, too.
class WalkedWays {
public:
    /// A straight way that is free.
    void join(const Vector3& from, const Vector3& to);
    /// One step of a player; a leap to another place is none.
    void walk(const Vector3& from, const Vector3& to);
    /// Where to go now, to get from one place to another; straight on where no way is known.
    Vector3 next(const Vector3& from, const Vector3& to) const;
    /// The same for who goes on by steps of a length. He keeps his `heading`, and reaches it before he turns elsewhere:
    /// from between two places the way may lead back.
    Vector3 follow(std::optional<Vector3>& heading, const Vector3& from, const Vector3& to, double step) const;

private:
    using Cell = std::pair<int32_t, int32_t>;
    struct Place {
        Vector3 middle;
        std::set<Cell> others; // that are reached from here
    };
    Cell enter(const Vector3& place);
    Cell nearest(const Vector3& place) const;
    std::map<Cell, Place> places_;
};

} // namespace qm::sample
