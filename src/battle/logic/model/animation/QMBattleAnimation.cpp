/*
 * Plays clips on one skin through a clip switch and a controller that belong to a whole set and
 * are told which skin is meant in each call. A set must be attached successfully before a clip can
 * be played, because attaching selects the switch and the controller. Playing then activates a
 * clip, and each update poses the skin and the nodes below it. Without a selected set, playing and
 * updating do nothing and the time reads as 0.
 */
#include "battle/logic/model/animation/QMBattleAnimation.h"

#include "battle/logic/assets/QMAsset.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/Skin.h"

#include <algorithm>

namespace qm {

QMBattleAnimation::QMBattleAnimation() = default;
QMBattleAnimation::~QMBattleAnimation() = default;

void QMBattleAnimation::init(const std::string& animConfig, const Ref<Skin>& skin) {
    _skinAttached = skin;
    animationConfig = animConfig;
    // Collected once, so nodes added below the skin later aren't in the list.
    _childrenSkinList = skin->descendants();
}

void QMBattleAnimation::dispose() {
    // The flag stops `Attach` from selecting a set again; without switch and controller the other
    // calls find nothing to act on.
    _disposed = true;
    _animationController = {};
    _animationSwitcher = {};
}

void QMBattleAnimation::setSkinAttached2(const Ref<Skin>& skin) {
    if (!skin) return;
    _skinAttached2 = skin;
    _attachedSkins.push_back(skin);
}

// --- Sets of clips -----------------------------------------------------------------------------------------------

/// Returns the object that switches between the animation clips of a set; null while the set isn't loaded.
static Ref<ClipSwitch> switchOf(const std::string& type) {
    const QMAsset::Clips clips = QMAsset::s().animationDictioanry.getValue(type);
    if (clips.size() == 0) return {};
    // One record is enough, since the switch is common to the set.
    const Ref<QMAssetConfig> any = clips.getValueAtIndex(0);
    return any->anim->clipSwitch();
}

const std::string& QMBattleAnimation::typeWith(const std::string& suffix) {
    // Builds the string only when the suffix changes: with "hero" and "Up", a stored "heroUp" has
    // 6 characters and the right ending, so it is kept. The result refers to `_type`, so a call
    // with another suffix changes it.
    if (_type.size() != animationConfig.size() + suffix.size() || !_type.ends_with(suffix))
        _type = animationConfig + suffix;
    return _type;
}

bool QMBattleAnimation::Attach(const std::string& type) {
    if (_disposed) return false;
    const Ref<ClipSwitch> clipSwitch = switchOf(type);
    if (!clipSwitch) return false;
    // The skin is registered at most once for each set name, and not again if another name leads
    // to the switch already in use.
    if (_attatchedClips.insert(type).second && clipSwitch != _animationSwitcher)
        clipSwitch->registerSkin(_skinAttached);
    // The first animation to attach creates the controller; later ones share it.
    if (!clipSwitch->controller) clipSwitch->controller = make<AnimationController>(clipSwitch);
    _animationSwitcher = clipSwitch;
    _animationController = clipSwitch->controller;
    return true;
}

// --- Playing -----------------------------------------------------------------------------------------------------

void QMBattleAnimation::playAnimation(const std::string& type, const std::string& index, double time, bool resetToStart,
                                      bool loop, double fadeTime) {
    if (!_animationSwitcher) return;
    const Ref<QMAssetConfig> record = QMAsset::s().animationDictioanry.getValue(type).getValue(index);
    if (!record) return;
    const Ref<AnimationClip>& clip = record->anim;
    const Ref<AnimationClip> active = activeClip();
    // Lets callers repeat the request in every step without restarting the clip. Its speed and
    // loop setting then stay as they are, too.
    if (!resetToStart && active == clip) return;

    // A `time` of 2 and a `fadeTime` of 0.1 fade for 0.2 seconds; a `time` of 0 gives no fade.
    _animationSwitcher->activate(_skinAttached, clip, time * fadeTime);
    clip->setTime(_skinAttached, 0);
    clip->loop = loop;
    const double length = record->endTime - record->startTime;
    // A record of 1.5 seconds played in 0.5 seconds gets speed 3.
    clip->speed = length > 0 && time > 0 ? length / time : 1;
    _animationController->markUpdated(_skinAttached);
    if (!active) update(); // otherwise the model's bind pose would show for a moment
}

void QMBattleAnimation::update() { updateWith({}, {}); }

void QMBattleAnimation::updateWith(const std::vector<std::string>& bones, const std::vector<Vector3>& rotations) {
    if (_animationController) _animationController->update(_skinAttached, _childrenSkinList, speed, bones, rotations);
}

// --- The clip's time ---------------------------------------------------------------------------------------------

Ref<AnimationClip> QMBattleAnimation::activeClip() const {
    return _animationSwitcher ? _animationSwitcher->activeClip(_skinAttached) : Ref<AnimationClip>();
}

bool QMBattleAnimation::ended() const {
    const Ref<AnimationClip> clip = activeClip();
    return !clip || clip->ended(_skinAttached);
}

double QMBattleAnimation::currentAnimTime() const {
    const Ref<AnimationClip> clip = activeClip();
    return clip ? clip->time(_skinAttached) : 0;
}

void QMBattleAnimation::setAnimTime(double time) {
    if (const Ref<AnimationClip> clip = activeClip()) clip->setTime(_skinAttached, time);
}

double QMBattleAnimation::currentAnimTimePercent() const {
    const Ref<AnimationClip> clip = activeClip();
    // The length check avoids a division by zero.
    return clip && clip->length() > 0 ? clip->time(_skinAttached) / clip->length() : 0;
}

void QMBattleAnimation::setAnimTimePercent(double per) {
    if (const Ref<AnimationClip> clip = activeClip())
        clip->setTime(_skinAttached, clip->length() * std::clamp(per, 0.0, 1.0));
}

} // namespace qm
