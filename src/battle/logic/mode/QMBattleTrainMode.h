#pragma once
#include "battle/logic/mode/QMBattleMode.h"

namespace qm {

class QMTrainRecord;

/// The training course: keeps the player in its two corridors.
class QMBattleTrainMode : public QMBattleMode {
public:
    static constexpr Vector3 SPAWN{-3765, 2023, -720};

    void init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) override;
    void update(double deltaTime) override;

    const Ref<QMTrainRecord>& trainRecord() const { return _trainRecord; }
    /// Where the player moved in this step, even if that was outside the corridors and he was put back inside.
    const Vector3& currentPosition() const { return _currentPosition; }

private:
    Ref<QMTrainRecord> _trainRecord;
    Vector3 _currentPosition, _accepted = SPAWN;
};

} // namespace qm
