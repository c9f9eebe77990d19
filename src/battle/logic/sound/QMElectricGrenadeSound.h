#pragma once
#include "battle/logic/sound/QMRegularGrenadeSound.h"
#include "platform/loop/EventLoop.h"

namespace qm {

/// The sounds of an electric grenade, whose burst lasts some seconds and has a beginning, a middle and an end.
class QMElectricGrenadeSound : public QMRegularGrenadeSound {
public:
    void init(const std::string& soundType) override;
    void stopAll() override;
    void dispose() override;

    void playBang(const Vector3& place, const Ref<Node3D>& srcObj = {}) override;
    void playBegin(const Vector3& place, const Ref<Node3D>& srcObj = {});
    void playLoop(const Vector3& place, const Ref<Node3D>& srcObj = {});
    void playEnd(const Vector3& place, const Ref<Node3D>& srcObj = {});

private:
    Ref<Sound3D> _beginSound, _loopSound, _endSound;
};

} // namespace qm
