#include "platform/scene/collider/Slide.h"

#include <algorithm>

namespace {

constexpr double GAP = 1e-4; // to the faces, at rest
constexpr int TURNS = 10;    // faces met in one move; what is left of it then is lost

/// The faces that the ball touches at one place.
class Corner {
public:
    void add(const Vector3& normal) {
        if (count_ == MOST) count_ = 0;
        normals_[count_++] = normal;
    }
    void leave() { count_ = 0; }

    /// What is left of a way that leads into none of them: along one, along the crease between two, or nothing.
    Vector3 along(const Vector3& way) const {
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

void Slide::move(const Vector3& way) {
    Corner corner;
    Vector3 left = way;
    for (int turn = 0; turn < TURNS && left.dot(way) > 0; ++turn) {
        Contact first;
        bool met = false;
        for (const Face& face : faces) met |= face.meet(centre, left, first);
        centre += left * first.time;
        if (!met) return;
        if (left.length() * first.time > 10 * GAP) corner.leave();
        if (first.distance > 1 - GAP) centre += first.normal * GAP;
        corner.add(first.normal);
        left = corner.along(left * (1 - first.time));
    }
}

Contact Slide::deepest() const {
    Contact deepest, near;
    for (const Face& face : faces) {
        double height = face.normal.dot(centre - face.corner);
        if (!(std::abs(height) < 1)) continue;
        face.nearest(centre, near);
        // From behind a face stops nothing, so it does not push either.
        if (near.distance < deepest.distance && near.normal.dot(face.normal) > 0) deepest = near;
    }
    return deepest;
}

void Slide::rise(double most) {
    for (int turn = 0; turn < TURNS && most > 0; ++turn) {
        Contact face = deepest();
        double way = std::min(most, 1 + GAP - face.distance);
        if (!(face.distance < 1)) return;
        move(face.normal * way);
        most -= way;
    }
}
