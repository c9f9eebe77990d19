#pragma once
#include "tools/models/Sources.h"

#include <array>

class AnimationClip;

/// Makes clips from the texts in `content/models`: "moves" blocks list a set's clips, "path" blocks tell how a part of
/// the figure moves during a clip.
///
///     moves legs
///       zhanliqianzou 30 walk=0 stride=38 lift=9 hips=swing
///     path swing
///       0    0 0 0   0 0 0      share of the clip, offset, turn in degrees, optionally a scale or "grip=NAME"
///
/// Each line of a path is a keyframe. Between two keyframes the part eases in and out, or moves evenly if "even"
/// follows the path's name. A clip has a length in frames, 30 a second, and a path for each part that moves.
///
/// A part can be any joint, which moves and rotates in its own axes. "hips", "spine" and "feet" (or only "rfoot" or
/// "lfoot") use the figure's axes. "gun" (the right hand with what it holds) and "left" (the left hand) move along the
/// figure's axes, but rotate about their own. If the weapon's "hold" block says "together", "left" moves with the right
/// hand and along that hand's axes.
///
/// "hips=swing@0.5" starts halfway through the path. "above=32" raises the whole figure by 32. A path can have a
/// variant for one kind of weapon: "attack.dao" replaces "attack" while a "dao" is held. "with=change,rack" after a
/// path's name adds the movement of two other paths, so that a hand goes along with what it moves. The head keeps
/// looking ahead when the spine bends, unless the clip has the word "nod".
///
/// A player sees the fingers of his own hands close as a "grip" line tells: the one that the "hold" block names for
/// each hand, or that of a keyframe.
///
/// "walk" is the direction of a step in degrees: 0 ahead, 90 to the left. "stride" is how far a foot moves back while
/// it is on the ground, and "ground" the share of the time that it spends there: 0.5, or less for a run. The body's
/// speed is stride / (ground x seconds of the clip). "legs" turns the legs to the left, in degrees; "lift" is how high
/// a foot rises.
class Movements {
public:
    /// `held` is the kind of weapon in the hands, such as "bq" for rifles. A "hold" block of that name in `sources`
    /// tells where the hands grip it.
    Movements(const Sources& sources, std::string held) : sources_(sources), held_(std::move(held)) {}

    /// The clips that the "moves" block `set` lists. They move the joints of all `rigs`.
    std::vector<Ref<AnimationClip>> clips(const std::string& set, const std::vector<std::string>& rigs) const;

private:
    /// How far the joints of a hand's index, of its other fingers and of its thumb are bent, in degrees.
    using Grip = std::array<double, 6>;
    Grip gripNamed(const std::string& name) const;
    struct Offset {
        Vector3 way, turn;
        double size = 1;
        Grip grip{};
        bool still() const { return way == Vector3{} && turn == Vector3{} && size == 1; }
        Transform rotation() const { return turned(turn.x, turn.y, turn.z); }
    };
    /// `grip`: the one of a hand at keyframes that name none.
    Offset follow(const Sources::Words& line, const std::string& part, double time, const Grip& grip = {}) const;
    struct Gait {
        Vector3 ahead;
        double straight; // 1 when the legs walk ahead, 0 sideways, -1 backwards
        double stride, lift, ground;
    };
    static Offset step(const Gait& gait, double phase);
    void pose(Figure& figure, const Sources::Words& line, double time) const;
    void poseJoints(Figure& figure, const Sources::Words& line, double time) const;
    void poseLegs(Figure& figure, const Sources::Words& line, double time) const;
    void poseArms(Figure& figure, const Sources::Words& line, double time) const;

    const Sources& sources_;
    std::string held_;
};
