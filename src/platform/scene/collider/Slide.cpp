#include "platform/scene/collider/Slide.h"

#include <algorithm>

namespace collider {

namespace {

constexpr double GAP = 1e-4;  // distance that the ball keeps from the faces
constexpr double STEEP = 0.5; // contacts whose normal has a smaller z belong to walls, others to floors
constexpr int TURNS = 10;     // most contacts in one move; the rest of the move is dropped

/// The normals of the faces that the ball touches at once.
class Corner {
public:
    void add(const Vector3& normal) {
        if (count_ == MOST) count_ = 0;
        normals_[count_++] = normal;
    }
    void leave() { count_ = 0; }

    /// The longest part of a move that doesn't lead into any of the faces. It runs along one face or along the crease
    /// between two; zero if every way is blocked.
    Vector3 along(const Vector3& way) const {
        if (count_ == 0) return way;
        Vector3 best;
        auto consider = [&](const Vector3& candidate) {
            if (candidate.dot(way) > best.dot(way) && free(candidate)) best = candidate;
        };
        for (int i = 0; i < count_; ++i) {
            consider(way - normals_[i] * way.dot(normals_[i]));
            for (int j = 0; j < i; ++j) {
                Vector3 crease = normals_[i].cross(normals_[j]).normalised();
                consider(crease * way.dot(crease));
            }
        }
        return best;
    }

private:
    static constexpr int MOST = 5;

    bool free(const Vector3& way) const {
        double least = -1e-6 * way.length();
        return std::all_of(normals_, normals_ + count_, [&](const Vector3& n) { return n.dot(way) >= least; });
    }

    Vector3 normals_[MOST];
    int count_ = 0;
};

} // namespace

bool Slide::advance(const Vector3& way, Contact& first) {
    bool met = false;
    for (const Face& face : faces) met |= face.meet(centre, way, first);
    if (met) {
        // The ball is pushed back to a distance of `GAP` only if it is closer than half of that, so that a resting ball
        // doesn't move at all.
        double speed = -way.dot(first.normal), missing = GAP - first.time * speed;
        first.time = std::max(first.time - GAP / speed, 0.0);
        if (missing > GAP / 2 && first.distance > 1 - GAP) centre += first.normal * missing;
    }
    centre += way * first.time;
    return met;
}

bool Slide::move(const Vector3& way) {
    Corner corner;
    Vector3 left = way;
    for (int turn = 0; turn < TURNS && left.dot(way) > 0; ++turn) {
        Contact first;
        if (!advance(left, first)) return turn == 0;
        if (left.length() * first.time > 10 * GAP) corner.leave();
        corner.add(first.normal);
        left = corner.along(left * (1 - first.time));
    }
    return false;
}

Slide::Sunk Slide::sunk() const {
    Sunk result;
    Contact near;
    for (const Face& face : faces) {
        double height = face.normal.dot(centre - face.corner);
        if (!(std::abs(height) < 1)) continue;
        face.nearest(centre, near);
        // Faces are one-sided: they don't stop a ball that is behind them, so they mustn't push it out either.
        if (!(near.distance < 1 && near.normal.dot(face.normal) > 0)) continue;
        // A contact counts as floor only if both normals point up: the contact's and the face's. The contact's alone
        // isn't enough, because it may also point up at an edge between two faces of a wall.
        if (std::min(near.normal.z, face.normal.z) > STEEP)
            result.floor = std::max(result.floor, (1 + GAP - near.distance) / near.normal.z);
        else if (near.distance < result.wall.distance) result.wall = near;
    }
    return result;
}

void Slide::rise(double most) {
    for (double way = sunk().floor; way > 0 && most > 0; way = sunk().floor) {
        Contact above;
        if (advance({0, 0, std::min(way, most)}, above)) return;
        most -= way;
    }
}

void Slide::leaveWalls(const Vector3& start, double reach) {
    Corner corner;
    for (int turn = 0; turn < 4; ++turn) {
        Contact wall = sunk().wall;
        Vector3 out = corner.along({wall.normal.x, wall.normal.y, 0});
        double slope = out.dot(wall.normal), level = out.x * out.x + out.y * out.y;
        if (!(wall.distance < 1 && slope > 0.01 && level > 0.01)) return;
        // The distance along `out` at which the ball is horizontally `reach` away from `start`.
        Vector3 gone = centre - start;
        double along = gone.x * out.x + gone.y * out.y, left = reach * reach - gone.x * gone.x - gone.y * gone.y;
        double most = (std::sqrt(std::max(along * along + level * left, 0.0)) - along) / level;
        double way = std::min(most, (1 + GAP - wall.distance) / slope);
        if (!(way > GAP)) return;
        Contact other;
        if (advance(out * way, other)) corner.add(other.normal);
    }
}

} // namespace collider
