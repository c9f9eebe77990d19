#pragma once
#include "tools/models/Sources.h"

class AnimationClip;

/// Makes clips from the texts: "moves" blocks list a set's clips, "path" blocks how something goes while one plays.
///
///     moves legs
///       zhanliqianzou 30 walk=0 stride=38 lift=9 hips=swing
///     path swing
///       0    0 0 0   0 0 0      share of the clip, way, turn in degrees, and maybe a size
///
/// Between two keys it starts and ends softly, or goes evenly when "even" follows the path's name.
/// A clip says how many frames it lasts, 30 a second, and which path each part follows: joints in their own axes, and in
/// those of the figure "hips", "spine", "feet" (both, or "rfoot", "lfoot"), "gun" (the right hand with what it holds) and
/// "left" (the other hand). "path@0.5" begins in the middle. "above=32" puts all of the figure so much higher. Where a path
/// exists under its name and that of what is held, as "attack.dao", that one is taken. The head looks ahead however the
/// spine bends, unless "nod" says that it goes along.
///
/// Legs that "walk" in a direction (0 ahead, 90 to the left) make a "stride" while a foot is on the ground, which is for half of
/// the time unless "ground" says less, as for a run; a body goes stride / (ground x seconds of the clip). "legs" turns them to
/// that side, "lift" is how high a foot comes.
class Movements {
public:
    /// `held` names a "hold" block: where the hands are.
    Movements(const Sources& sources, std::string held) : sources_(sources), held_(std::move(held)) {}

    /// Clips of a set for the joints of all these rigs.
    std::vector<Ref<AnimationClip>> clips(const std::string& set, const std::vector<std::string>& rigs) const;

private:
    struct Offset {
        Vector3 way, turn;
        double size = 1;
        bool still() const { return way == Vector3{} && turn == Vector3{} && size == 1; }
        Transform rotation() const { return turned(turn.x, turn.y, turn.z); }
    };
    Offset follow(const Sources::Words& line, const std::string& part, double time) const;
    struct Gait {
        Vector3 ahead;
        double straight; // 1 when the legs face where they go, 0 when they go sideways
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
