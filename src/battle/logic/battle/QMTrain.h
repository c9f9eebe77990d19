#pragma once
#include "battle/logic/QMBattle.h"
#include "platform/scene/Vector3.h"

namespace qm {

class QMBattleTrainMode;
class QMBattleTrainObjectController;
class QMTrainArrow;
class QMTrainRecord;
class QMTrainStateMachine;
struct PlayerReborn;

/// The training course, played alone: after each step of the battle its state machine looks at what the player has
/// done.
class QMTrain : public QMBattle {
public:
    static Ref<QMTrain> getInstance() { return instanceOf<QMTrain>(); }
    static Ref<QMTrain> creatNewInstance();

    QMTrain();
    ~QMTrain() override;
    void init(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
              const Ref<ToolConfig>& userToolData) override;
    void quit() override;
    void onEnterFrame(double deltaTime) override;
    void handleInput(const std::string& keyCode, bool pushDown) override;

    const Ref<QMTrainRecord>& trainRecord() const;
    const Vector3& currentPosition() const;
    Ref<QMTrainArrow> arrow() const;     // null until the course has begun
    void showLevelFinish(int32_t level); // shows the award box of a finished level
    const Ref<QMTrainStateMachine>& stateMachine() const { return _stateMachine; }

private:
    Ref<PlayerReborn> firstReborn() const;
    void checkInteractive();
    QMBattleTrainMode& trainMode() const;

    Ref<QMTrainStateMachine> _stateMachine;
    Ref<QMBattleTrainObjectController> _trainObjectController;
    bool _wasInteractive = false;
};

} // namespace qm
