#pragma once
#include "battle/logic/model/effect/SurfaceDecal.h"

#include <string>

namespace qm {

/// The mark of a shot or a blade on a wall.
class QMBattleBulletEffect : public SurfaceDecal {
public:
    static constexpr const char* DAO = "daokeng";   // a cut
    static constexpr const char* ZIDAN = "dankeng"; // a hole

    static void artResourceInit();
    explicit QMBattleBulletEffect(const std::string& type); // `type`: `DAO` or `ZIDAN`; throws for others

    void active(const Vector3& pos, const Vector3& normal, double currentTime);
    void play(double currentTime);
};

} // namespace qm
