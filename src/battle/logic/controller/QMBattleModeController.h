#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "platform/core/List.h"
#include "platform/loop/Timer.h"

namespace qm {

class BattleResultVo;
class QMBattleMode;
class RoomSetVO;
class RoomVO;
struct BattleModeData;
struct BattleOver;
struct PlayerDie;

/// Chooses the battle's mode, updates it in each step, and carries out the end of the battle.
class QMBattleModeController : public QMBattleController {
public:
    QMBattleModeController();
    ~QMBattleModeController() override;

    /// Returns everybody's results, and plays the end's animation and radio message for the local player. Static, as a
    /// battle may end before it has a mode controller.
    static List<Ref<BattleResultVo>> checkResult(const Ref<BattleOver>& data);

    void init(const Ref<RoomVO>& room, const Ref<BattleModeData>& data);
    void update(double deltaTime);
    void dispose();

    Ref<QMBattleMode> mode;
    Ref<RoomSetVO> getMode() const; // the room's settings

    bool isBattleOver() const { return _isBattleOver; }
    void setIsBattleOver(bool over); // `true` also updates the mode a last time

    // --- From the server -----------------------------------------------------------------------------------------
    void handleBattleOver(const Ref<BattleOver>& data);
    void handlePlayerDie(const Ref<PlayerDie>& pd);

    List<Ref<BattleResultVo>> resultArr = List<Ref<BattleResultVo>>::of();

private:
    void sendFinalResultAndBattleOver();
    void dropTimer();

    bool _isBattleOver = false;
    Ref<Timer> _finalEndTimer;
    Ref<RoomVO> _room;
};

} // namespace qm
