#include "platform/scene/effects/Strips.h"

#include "platform/loop/Clock.h"
#include "platform/scene/Camera.h"

/// The edge shared by two quads of a strip, in camera space.
struct Edge {
    Vector3 middle, right; // `right`: from the middle to the right end
    double u, alpha;
};

static void addQuad(std::vector<DrawList::Vector4>& items, const Edge& from, const Edge& to) {
    auto add = [&items](const Vector3& point, double more) {
        items.push_back({static_cast<float>(point.x), static_cast<float>(point.y), static_cast<float>(point.z),
                         static_cast<float>(more)});
    };
    for (const Edge* edge : {&from, &to}) {
        add(edge->middle - edge->right, edge->u);
        add(edge->middle + edge->right, edge->alpha);
    }
}

/// The unit vector to the right of a line through `place`, as seen by the camera; zero if the camera looks along the
/// line.
static Vector3 rightOf(const DrawList& list, const Vector3& place, const Vector3& along) {
    Vector3 view = list.camera().orthographic ? Vector3{0, 0, 1} : place;
    return view.cross(along).normalised();
}

static void addStrip(DrawList& list, const Material& material, std::span<const DrawList::Vector4> items,
                     const Vector3& centre) {
    DrawList::Piece piece;
    piece.form = DrawData::Form::strip;
    piece.items = items;
    piece.centre = list.fromCamera().point(centre);
    list.add(material, piece);
}

// --- BeamSprite --------------------------------------------------------------------------------------------------

BeamSprite::BeamSprite(double width, double length, double middle, double tile, Ref<Material> material)
    : width(width), length(length), material(std::move(material)), middle_(std::clamp(middle, 0.0, 1.0)), tile_(tile) {}

Ref<Node3D> BeamSprite::copy() const { return make<BeamSprite>(*this); }

void BeamSprite::draw(DrawList& list, const Transform& toWorld) {
    Vector3 place = toWorld.place();
    if (Ref<Node3D> node = followed_.lock()) {
        place = node->toGlobal().place();
        setPosition(parent() ? parent()->globalToLocal(place) : place); // keeps the beam here once the node is gone
    }
    Vector3 along = list.toCamera().direction(toWorld.direction(axis)).normalised();
    Vector3 begin = list.toCamera().point(place) - along * originOffset;
    Vector3 right = rightOf(list, begin, along) * (width / 2);
    if (!material || !(length > 0) || right == Vector3{}) return;

    // The texture's middle part is stretched slightly, so that it repeats a whole number of times and no seam shows
    // before the end cap.
    double capShare = (1 - middle_) / 2;
    double cap = middle_ > 0 ? std::min(tile_ * capShare / middle_, length / 2) : length / 2;
    double repeats = middle_ > 0 ? std::clamp(std::round((length - 2 * cap) / tile_), 1.0, 1000.0) : 0;
    double step = repeats > 0 ? (length - 2 * cap) / repeats : 0;

    items_.clear();
    auto add = [&](double from, double to, double uFrom, double uTo) {
        if (to > from) addQuad(items_, {begin + along * from, right, uFrom, 1}, {begin + along * to, right, uTo, 1});
    };
    add(0, cap, 0, capShare);
    for (double i = 0; i < repeats; ++i) add(cap + i * step, cap + (i + 1) * step, capShare, 1 - capShare);
    add(length - cap, length, 1 - capShare, 1);
    addStrip(list, *material, items_, begin + along * (length / 2));
}

// --- Ribbon ------------------------------------------------------------------------------------------------------

/// Trails are faded where they are nearer to the camera than `FAR`, and invisible nearer than `NEAR`, so that those of
/// the player's own thrown weapons don't block the view.
static constexpr double FAR = 320, NEAR = 70;

Ribbon::Ribbon(double width, int segments, double secondsPerSegment, bool upright)
    : width_(width),
      segmentTime_(secondsPerSegment > 0 ? secondsPerSegment : 1),
      segments_(segments),
      timed_(secondsPerSegment > 0),
      upright_(upright) {}

Ref<Node3D> Ribbon::copy() const { return make<Ribbon>(*this); }

void Ribbon::attach(const Ref<Node3D>& node, const Vector3& offset, const Vector3& direction) {
    node_ = node;
    offset_ = offset;
    across_ = upright_ ? Vector3{0, 0, 1} : direction.normalised();
    dying_ = false;
    sections_.clear();
}

void Ribbon::update() {
    now_ = timed_ ? static_cast<double>(Clock::runtimeMs()) / 1000 : now_ + 1;
    Ref<Node3D> node = node_.lock();
    if (!node) die();
    if (!dying_) {
        Section head{node->toGlobal().place() + offset_, now_};
        size_t size = sections_.size();
        if (size > 1 && sections_[size - 1].time - sections_[size - 2].time < segmentTime_) sections_.back() = head;
        else sections_.push_back(head);
    }
    auto inLife = [this](const Section& section) { return now_ - section.time < life(); };
    auto oldest = std::find_if(sections_.begin(), sections_.end(), inLife);
    if (dying_ && oldest == sections_.end()) visible = false;
    // One expired section is kept, because the trail ends between it and the next one.
    if (oldest != sections_.begin()) sections_.erase(sections_.begin(), oldest - 1);
}

void Ribbon::draw(DrawList& list, const Transform&) {
    if (!material || sections_.size() < 2) return;
    items_.clear();
    Vector3 fixed = list.toCamera().direction(across_) * (width_ / -2);
    Edge before{};
    for (size_t i = 0; i < sections_.size(); ++i) {
        const Section &here = sections_[i], &next = sections_[std::min(i + 1, sections_.size() - 1)],
                      &last = sections_[i > 0 ? i - 1 : 0];
        Vector3 place = here.place;
        double age = now_ - here.time;
        if (age > life()) { // the end moves smoothly between two sections
            double part = (age - life()) / (next.time - here.time);
            place += (next.place - here.place) * part;
            age = life();
        }
        Edge edge{list.toCamera().point(place), fixed, age / life(), 1 - age / life()};
        edge.alpha *= std::clamp((edge.middle.length() - NEAR) / (FAR - NEAR), 0.0, 1.0);
        if (fixed == Vector3{}) {
            edge.right = rightOf(list, edge.middle, list.toCamera().direction(last.place - next.place)) * (width_ / 2);
            if (edge.right == Vector3{}) edge.right = before.right; // seen end-on: same as the previous edge
        }
        if (i > 0) addQuad(items_, edge, before);
        before = edge;
    }
    addStrip(list, *material, items_, before.middle);
}
