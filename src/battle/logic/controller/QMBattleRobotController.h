#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "platform/core/PerWorker.h"

namespace qm {

struct BulletHit;

/// Stands in for the server in a battle against robots: confirms every hit, and holds the robots' skill level.
class QMBattleRobotController : public QMBattleController {
public:
    static constexpr int32_t MAX_LEVEL = 12;
    struct Statics {
        int32_t level = 2; // of all robots, 1 to 12
    };
    static Statics& s() { return perWorker<Statics>(); }

    void setLevel(int32_t level) { s().level = level; }
    double getLevelParam() const { return static_cast<double>(s().level) / MAX_LEVEL; }
    void handleSetHitPropose(const Ref<BulletHit>& proposal);
};

} // namespace qm
