#pragma once
#include "battle/logic/model/effect/SurfaceDecal.h"

#include <string>

namespace qm {

/// What a shot or a blade leaves on a wall.
class QMBattleBulletEffect : public SurfaceDecal {
public:
    static constexpr const char* DAO = "daokeng";   // a cut
    static constexpr const char* ZIDAN = "dankeng"; // a hole

    static void artResourceInit();
    explicit QMBattleBulletEffect(const std::string& type); // throws for another kind

    void active(const Vector3& pos, const Vector3& normal, double currentTime);
    void play(double currentTime);
};

} // namespace qm
