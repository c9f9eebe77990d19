#pragma once
#include "battle/logic/mode/QMBattleMode.h"
#include "platform/loop/Timer.h"

namespace qm {

/// A stage in which the player fights against rounds of enemies that this client simulates. The server sends the
/// result.
class QMBattleChallengeMode : public QMBattleMode {
public:
    QMBattleChallengeMode();
    ~QMBattleChallengeMode() override;
    void init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) override;
    void update(double deltaTime) override;
    void dispose() override;

    void handleLocalDeath(const std::string& killBy, const std::string& killByWeapon, const std::string& killType,
                          int32_t liansha) override;
    void handleChallengeEnd(const Ref<ChlgEndR>& data) override;
    void completeChallenge();
    void localPlayerReborn();

protected:
    void updateScoreBoard() override;

private:
    void nextRound();
    void countDown();
    void startRound();

    int32_t _round = 0; // the next round
    bool _endRequested = false;
    Ref<ChlgEndR> _result; // null until the server has sent the result
    const Ref<Timer> _endTimer, _rebornTimer, _roundTimer;
};

} // namespace qm
