#include "tools/models/Movements.h"

#include "platform/scene/animation/AnimationClip.h"

#include <algorithm>
#include <numbers>

using std::numbers::pi;

// --- Paths -------------------------------------------------------------------------------------------------------

static double wrapped(double time) { return time - std::floor(time); }

/// How a part of the body is moved, turned and scaled at `time`, a share of the clip from 0 to 1. Parts for which
/// `line` (the clip's description) names no path keep still.
Movements::Offset Movements::follow(const Sources::Words& line, const std::string& part, double time,
                                    const Grip& grip) const {
    std::string name = Sources::value(line, part);
    if (name.empty()) return {.grip = grip};
    if (size_t at = name.find('@'); at != std::string::npos) {
        time = wrapped(time + Sources::number(name.substr(at + 1)));
        name.resize(at);
    }
    const Sources::Block* path = sources_.find("path", name + "." + held_);
    if (!path) path = &sources_.at("path", name);

    struct Key {
        double time;
        Offset offset;
    };
    auto keyOf = [&](const Sources::Words& words) {
        if (words.size() < 7) throw FormatError("a key of a path has a time and six numbers");
        auto n = [&words](size_t i) { return Sources::number(words[i]); };
        Key key{n(0), {{n(1), n(2), n(3)}, {n(4), n(5), n(6)}, 1, grip}};
        if (const std::string other = Sources::value(words, "grip"); !other.empty()) key.offset.grip = gripNamed(other);
        else if (words.size() > 7) key.offset.size = n(7);
        return key;
    };
    Key before = keyOf(path->lines.at(0)), next = before;
    for (const Sources::Words& words : path->lines) {
        next = keyOf(words);
        if (next.time > time) break;
        before = next;
    }
    double span = next.time - before.time, share = span > 0 ? std::clamp((time - before.time) / span, 0.0, 1.0) : 0;
    if (std::ranges::find(path->head, "even") == path->head.end()) share = share * share * (3 - 2 * share);
    auto mix = [share](const Vector3& a, const Vector3& b) { return a + (b - a) * share; };
    Offset result{mix(before.offset.way, next.offset.way), mix(before.offset.turn, next.offset.turn),
                  std::lerp(before.offset.size, next.offset.size, share)};
    for (size_t i = 0; i < grip.size(); ++i)
        result.grip[i] = std::lerp(before.offset.grip[i], next.offset.grip[i], share);
    for (const std::string& other : wordsOf(Sources::value(path->head, "with"), ',')) {
        const Offset added = follow({part + "=" + other}, part, time);
        result.way += added.way, result.turn += added.turn;
    }
    return result;
}

Movements::Grip Movements::gripNamed(const std::string& name) const {
    Grip grip{};
    if (name.empty()) return grip;
    const Sources::Words& bent = sources_.at("grip", name).head;
    for (size_t i = 0; i < grip.size(); ++i) grip[i] = Sources::number(bent.at(i + 2));
    return grip;
}

// --- Poses -------------------------------------------------------------------------------------------------------

void Movements::pose(Figure& figure, const Sources::Words& line, double time) const {
    poseJoints(figure, line, time);
    if (figure.rig().find("Bip001 Pelvis") >= 0) poseLegs(figure, line, time);
    poseArms(figure, line, time);
}

void Movements::poseJoints(Figure& figure, const Sources::Words& line, double time) const {
    for (const std::string& word : line) {
        std::string part = word.substr(0, word.find('=')), joint = part;
        std::ranges::replace(joint, '.', ' ');
        if (part == word || figure.rig().find(joint) < 0) continue;
        Offset offset = follow(line, part, time);
        if (offset.size != 1) figure.scale(joint, offset.size);
        if (offset.way == Vector3{} && offset.turn == Vector3{}) continue;
        figure.put(joint, figure.at(joint) * moved(offset.way) * offset.rotation());
    }
}

/// The movement of a foot in a step: back along the ground by `stride`, then forwards through the air.
Movements::Offset Movements::step(const Gait& gait, double phase) {
    const double ground = gait.ground;
    Offset offset;
    double way, pitch; // `pitch`: how far the toe points down, in degrees
    if (phase < ground) {
        const double part = phase / ground;
        way = 0.5 - part;
        pitch = -12 * std::max(0.0, 1 - part * 4) + 30 * std::max(0.0, part * 4 - 3);
    } else {
        // Just after leaving the ground and just before meeting it, the foot moves back as fast as on the ground, which
        // avoids jerks. So it swings beyond both ends of the stride.
        const double part = (phase - ground) / (1 - ground), speed = (1 - ground) / ground;
        way = part * part * (3 - 2 * part) - 0.5 - speed * part * (1 - part) * (1 - 2 * part);
        const double up = std::sin(std::pow(part, 0.75) * pi); // the heel rises behind the body
        pitch = 30 * (1 - part) * (1 - part) - 12 * part * part + gait.lift * 1.6 * up;
        offset.way.z = gait.lift * up;
    }
    offset.way += gait.ahead * (way * gait.stride);
    offset.turn.x = pitch * std::min(1.0, gait.stride / 55) * gait.straight;
    // The heel leaves the ground before the toe does.
    if (offset.turn.x > 0) offset.way.z += std::sin(std::min(offset.turn.x, 40.0) * pi / 180) * 12;
    return offset;
}

void Movements::poseLegs(Figure& figure, const Sources::Words& line, double time) const {
    const double stride = Sources::value(line, "stride", 0.0), turn = Sources::value(line, "legs", 0.0);
    const double heading = Sources::value(line, "walk", 0.0) * pi / 180;
    Gait gait{{std::sin(heading), -std::cos(heading), 0},
              std::cos(heading - turn * pi / 180),
              stride,
              Sources::value(line, "lift", 8.0),
              Sources::value(line, "ground", 0.5)};
    if (gait.straight < -0.5) { // walking backwards is walking ahead, played in reverse
        gait.ahead = -gait.ahead, gait.straight = -gait.straight;
        time = 1 - time;
    }
    const bool limp = std::ranges::find(line, "limp") != line.end(); // the feet move with the hips

    Offset hips = follow(line, "hips", time);
    if (stride > 0) {
        // In walking, the hips are lowest while both feet are on the ground; in running, while one foot is.
        const double lowest = gait.ground < 0.5 ? gait.ground / 2 : 0, swing = std::sin(time * 2 * pi);
        hips.way += {swing * 1.2, 0, -std::min(gait.lift * 0.18, 3.0) * (1 + std::cos((time - lowest) * 4 * pi))};
        hips.turn.z += swing * 5 * gait.straight;
    }
    const Transform stood = figure.at("Bip001");
    figure.turn("Bip001", hips.rotation());
    figure.move("Bip001", hips.way);
    const Transform carried = limp ? figure.at("Bip001") * stood.inverse() : Transform{}, aside = turned(0, 0, turn);
    if (turn != 0) figure.turn("Bip001 Pelvis", turned(0, 0, turn * 0.7));

    for (int side : {-1, 1}) {
        const std::string bone = side < 0 ? "Bip001 R " : "Bip001 L ";
        Offset offset = follow(line, side < 0 ? "rfoot" : "lfoot", time), both = follow(line, "feet", time);
        if (stride > 0) both = step(gait, wrapped(time + (side < 0 ? 0 : 0.5)));
        offset.way += both.way, offset.turn += both.turn;
        Transform foot = moved(aside.point(figure.rig().place(bone + "Foot")) + offset.way) * aside * offset.rotation();
        figure.reach({bone + "Thigh", bone + "Calf", bone + "Foot", {1, 0, 0}}, carried * foot,
                     carried.direction(aside.direction({side * 0.15, -1, 0})));
    }
    figure.move("Bip001", {0, 0, Sources::value(line, "above", 0.0)});
}

/// `MODELLED_EYE`: height of the player's eye above the ground, as `content/models` assumes it. `GROUND_BELOW_EYE`: how
/// far below the eye the game places the origin of the model of his own arms. So the arms are moved by the difference.
static constexpr double MODELLED_EYE = 158, GROUND_BELOW_EYE = 150;

/// Position of the wrist relative to the middle of the grip, in the hand's axes.
static constexpr Vector3 WRIST{0, 8, -1};

/// The line of a "hold" block that tells where and at what angle a hand holds something of this kind, and how.
static const Sources::Words& holdOf(const Sources::Block& hold, const std::string& viewer, const std::string& hand) {
    for (const Sources::Words& words : hold.lines)
        if (words[0] == viewer && words.at(1) == hand) return words;
    throw FormatError("what is held needs both hands: " + hold.head.at(1));
}

void Movements::poseArms(Figure& figure, const Sources::Words& line, double time) const {
    const Rig& rig = figure.rig();
    Transform chest;
    if (int spine = rig.find("Bip001 Spine1"); spine >= 0) {
        Offset lean = follow(line, "spine", time);
        if (!lean.still()) figure.turn("Bip001 Spine1", lean.rotation());
        if (std::ranges::find(line, "nod") == line.end()) { // turns the head back, so that it keeps looking ahead
            const Vector3 back = lean.turn * -0.8;
            figure.turn("Bip001 Spine3", turned(back.x, back.y, back.z));
        }
        chest = figure.at(spine) * rig.joints[static_cast<size_t>(spine)].bind.inverse();
    }
    const Sources::Block* hold = held_.empty() ? nullptr : sources_.find("hold", held_);
    if (!hold) return;

    const bool own = rig.find("Hand003") >= 0 || rig.find("Hand021") >= 0; // the player's own arms
    struct Hand {
        Transform place; // in the figure's coordinates; of the left one from the right one, if they hold one thing
        Grip grip;
    };
    auto handOf = [&](const char* hand, const char* part) {
        const Sources::Words& words = holdOf(*hold, own ? "own" : "body", hand);
        auto n = [&words](size_t i) { return i < words.size() ? Sources::number(words[i]) : 0; };
        const Offset offset = follow(line, part, time, gripNamed(Sources::value(words, "grip")));
        return Hand{moved(offset.way) * moved({n(2), n(3), n(4)}) * turned(n(5), n(6), n(7)) * offset.rotation(),
                    offset.grip};
    };
    const Hand right = handOf("right", "gun"), left = handOf("left", "left");
    const bool together = std::ranges::find(hold->head, "together") != hold->head.end();

    auto reach = [&](const std::string& arm, const std::string& hand, const Transform& place, const Grip& grip,
                     double side) {
        if (rig.find(hand) < 0) return;
        const Transform wrist = chest * place * moved(WRIST);
        if (own) { // the shoulder, which is never in sight, lies where the arm is nearly straight
            const double aside = -7 * side, down = -21, far = 51;
            const Vector3 from{aside, std::sqrt(far * far - aside * aside - down * down), down};
            figure.put(arm + "UpperArm", moved(wrist.place() + from));
        }
        figure.reach({arm + "UpperArm", arm + "Forearm", hand, {0, 0, -side}}, wrist,
                     chest.direction({side * 0.4, 0.7, -0.9}));
        if (!own) return;
        constexpr const char* joints[] = {"index", "index tip", "fingers", "fingers tip", "thumb", "thumb tip"};
        for (size_t i = 0; i < grip.size(); ++i)
            figure.put(joints[i], figure.at(joints[i]) * turned(0, 0, -side * grip[i]));
    };
    reach("Bip001 R ", own ? "Hand003" : "Bip001 R Hand", right.place, right.grip, -1);
    reach("Bip001 L ", own ? "Hand021" : "Bip001 L Hand", together ? right.place * left.place : left.place, left.grip,
          1);
    if (own) figure.move("Bip001", {0, 0, GROUND_BELOW_EYE - MODELLED_EYE});
}

// --- Clips -------------------------------------------------------------------------------------------------------

static std::array<float, 4> quaternion(const Transform& t) {
    // Picks the formula for the largest component, because a formula loses precision when its component is near 0.
    double w = 1 + t.a + t.f + t.k, x = 1 + t.a - t.f - t.k, y = 1 - t.a + t.f - t.k, z = 1 - t.a - t.f + t.k;
    std::array<double, 4> q;
    if (w >= x && w >= y && w >= z) q = {t.j - t.g, t.c - t.i, t.e - t.b, w};
    else if (x >= y && x >= z) q = {x, t.b + t.e, t.c + t.i, t.j - t.g};
    else if (y >= z) q = {t.b + t.e, y, t.g + t.j, t.c - t.i};
    else q = {t.c + t.i, t.g + t.j, z, t.e - t.b};
    double size = std::sqrt(q[0] * q[0] + q[1] * q[1] + q[2] * q[2] + q[3] * q[3]);
    std::array<float, 4> result;
    for (size_t i = 0; i < 4; ++i) result[i] = static_cast<float>(std::round(q[i] / size * 16384) / 16384 + 0.0);
    return result;
}

namespace {

/// Records the joints of a figure as tracks of a clip.
class Recorder {
public:
    explicit Recorder(const Rig& rig) : rig_(rig), bind_(rig), tracks_(rig.joints.size()) {}

    void note(const Figure& figure, double seconds) {
        for (size_t i = 0; i < tracks_.size(); ++i) {
            int joint = static_cast<int>(i);
            const Transform& now = figure.local(joint);
            Vector3 place = now.place();
            add(tracks_[i].place, seconds, {rounded(place.x), rounded(place.y), rounded(place.z)});
            std::array<float, 4> q = quaternion(now);
            std::vector<float>& before = tracks_[i].rotation.values;
            if (before.size() >= 4) { // q and -q are the same rotation: takes the one closer to the previous keyframe
                const float* last = &before[before.size() - 4];
                if (q[0] * last[0] + q[1] * last[1] + q[2] * last[2] + q[3] * last[3] < 0)
                    for (float& part : q) part = -part;
            }
            add(tracks_[i].rotation, seconds, {q[0], q[1], q[2], q[3]});
            float size = static_cast<float>(figure.scaleOf(joint));
            add(tracks_[i].scale, seconds, {size, size, size});
        }
    }

    /// The recorded tracks, without positions, rotations and scales that never differ from the bind pose. The root's
    /// rotation is always kept, because its last keyframe gives a clip without movement its length.
    std::vector<JointTrack> tracks() {
        std::vector<JointTrack> result;
        Recorder still(rig_);
        still.note(bind_, 0);
        for (size_t i = 0; i < tracks_.size(); ++i) {
            JointTrack& track = tracks_[i];
            track.joint = rig_.joints[i].name;
            trim(track.place, still.tracks_[i].place, 3, false);
            trim(track.rotation, still.tracks_[i].rotation, 4, i == 0);
            trim(track.scale, still.tracks_[i].scale, 3, false);
            if (track.place.times.size() + track.rotation.times.size() + track.scale.times.size() > 0)
                result.push_back(std::move(track));
        }
        return result;
    }

private:
    static float rounded(double number) { return static_cast<float>(std::round(number * 256) / 256 + 0.0); }
    static void add(JointTrack::Channel& channel, double seconds, std::initializer_list<float> values) {
        channel.times.push_back(static_cast<float>(seconds));
        channel.values.insert(channel.values.end(), values);
    }
    static void trim(JointTrack::Channel& channel, const JointTrack::Channel& still, size_t each, bool lasting) {
        std::vector<float>& values = channel.values;
        for (size_t i = each; i < values.size(); ++i)
            if (std::abs(values[i] - values[i - each]) > 1e-4F) return;
        auto near = [](float a, float b) { return std::abs(a - b) < 0.01F; };
        if (lasting) {
            channel.times = {0, channel.times.back()};
            values.resize(each * 2);
        } else if (std::equal(still.values.begin(), still.values.end(), values.begin(), near)) {
            channel = {};
        } else {
            channel.times.resize(1), values.resize(each);
        }
    }

    const Rig& rig_;
    Figure bind_;
    std::vector<JointTrack> tracks_;
};

} // namespace

std::vector<Ref<AnimationClip>> Movements::clips(const std::string& set, const std::vector<std::string>& rigs) const {
    std::vector<Ref<AnimationClip>> clips;
    for (const Sources::Words& line : sources_.at("moves", set).lines) {
        if (line[0] == "like") {
            for (const Ref<AnimationClip>& clip : this->clips(line.at(1), rigs)) clips.push_back(clip);
            continue;
        }
        const double frames = Sources::number(line.at(1));
        const int keys = std::max(2, static_cast<int>(frames / (frames > 40 ? 5 : 2)));
        std::vector<JointTrack> tracks;
        for (const std::string& name : rigs) {
            const Rig& rig = sources_.rig(name);
            Recorder recorder(rig);
            for (int key = 0; key <= keys; ++key) {
                Figure figure(rig);
                pose(figure, line, double(key) / keys);
                recorder.note(figure, frames / 30 * key / keys);
            }
            for (JointTrack& track : recorder.tracks())
                if (std::ranges::find(tracks, track.joint, &JointTrack::joint) == tracks.end())
                    tracks.push_back(std::move(track));
        }
        std::erase_if(clips, [&](const Ref<AnimationClip>& clip) { return clip->name == line[0]; });
        clips.push_back(make<AnimationClip>(line[0], std::move(tracks)));
    }
    return clips;
}
