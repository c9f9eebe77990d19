#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <array>
#include <optional>

class Skin;

namespace qm {

class ReuseableBullet;

/// All tracers of the battle: streaks from a shot's origin to the point that it hit. At most fifty fly at once; further
/// ones are ignored.
class QMBattleTrajectoryEffect : public Object {
public:
    static constexpr int32_t MAX_NUM = 50;

    static QMBattleTrajectoryEffect& instance(); // the effect model "gunlight" must be loaded
    static Ref<Skin>& bulletObject();            // the model from which all tracers are copied

    QMBattleTrajectoryEffect();

    /// `unvisible`: length of the first part of the way, where the tracer is hidden. `speed`: in world units per 50 ms.
    /// `showCrater`: whether the tracer leaves a bullet hole at `craterPos`.
    void show(const Vector3& start, const Vector3& end, double unvisible = 0, bool showCrater = false,
              const std::optional<Vector3>& craterPos = {}, const std::optional<Vector3>& craterPlane = {},
              double speed = 1000);
    void update(double deltaTime);
    void dispose(); // removes all tracers without leaving holes

private:
    std::array<Ref<ReuseableBullet>, MAX_NUM> bullets_;
    int32_t cursor_ = 0, used_ = 0;
};

} // namespace qm
