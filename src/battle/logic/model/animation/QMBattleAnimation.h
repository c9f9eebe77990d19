#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <cstdint>
#include <string>
#include <unordered_set>
#include <vector>

class AnimationClip;
class AnimationController;
class ClipSwitch;
class Node3D;
class Skin;

namespace qm {

/// Plays clips on one skin. Clips belong to named sets (types), shared by all characters. Calls do nothing while a set
/// isn't loaded, so callers simply repeat them in the next step.
class QMBattleAnimation : public Object {
public:
    QMBattleAnimation();
    ~QMBattleAnimation() override;
    virtual void init(const std::string& animConfig, const Ref<Skin>& skin);
    virtual void dispose(); // later calls do nothing

    std::string animationConfig; // common prefix of the names of its clip sets
    const std::string& typeWith(const std::string& suffix);
    bool Attach(const std::string& type); // selects a set; false while it isn't loaded

    /// Plays a clip at such a speed that it lasts `time` seconds (0: at its own speed). `fadeTime`: the share of `time`
    /// in which the clip fades in. A clip that is already playing goes on, unless `resetToStart` is set.
    void playAnimation(const std::string& type, const std::string& index, double time = 0, bool resetToStart = false,
                       bool loop = false, double fadeTime = 0.1);
    void resetAnimation() {}
    virtual void update(); // poses the skin; called once a step while it is visible

    // --- The clip's time, in seconds and as a share of its length ------------------------------------------------
    double currentAnimTime() const;
    void setAnimTime(double time);
    double currentAnimTimePercent() const;
    void setAnimTimePercent(double per);

    const Ref<Skin>& skinAttached() const { return _skinAttached; }
    void setSkinAttached2(const Ref<Skin>& skin); // stores another skin of the model, without animating it
    double speed = 1;

protected:
    bool ended() const; // whether no clip is playing, or it has reached its end
    void updateWith(const std::vector<std::string>& bones, const std::vector<Vector3>& rotations);

private:
    Ref<AnimationClip> activeClip() const;

    Ref<AnimationController> _animationController;
    Ref<ClipSwitch> _animationSwitcher;
    Ref<Skin> _skinAttached, _skinAttached2;
    std::vector<Ref<Skin>> _attachedSkins;
    std::vector<Ref<Node3D>> _childrenSkinList; // all nodes below the skin
    std::unordered_set<std::string> _attatchedClips;
    std::string _type; // the last result of `typeWith`
    bool _disposed = false;
};

} // namespace qm
