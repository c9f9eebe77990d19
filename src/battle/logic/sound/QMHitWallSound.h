#pragma once
#include "battle/logic/sound/QMSoundResource.h"

#include <array>

namespace qm {

/// The sounds of bullets and blades that hit the scene: several recordings in turn, each with copies, since hits come
/// in bursts.
class QMHitWallSound : public QMSoundResource {
public:
    void init();
    void stopAll() override;
    void dispose() override { stopAll(); }

    void playBulletHitWall(const Vector3& place);
    void playDaggerHitWall(const Vector3& place);

private:
    template <size_t count>
    struct Choice {
        std::array<Sounds, count> pools;
        size_t next = 0;
        void fill(const std::string& files, size_t copies, double scale);
        Ref<Sound3D> take();
    };
    Choice<5> _bullet;
    Choice<2> _dagger;
};

} // namespace qm
