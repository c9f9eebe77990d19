#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Humans against the infected, who choose their roles.
class QMBattleEvilMode : public QMBattleAdversarialMode {
public:
    static constexpr int32_t ROUND_TIME = 180'000; // ms
    static constexpr double CHANGE_TYPE_TIME = 8;  // seconds

    void init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) override;
    void update(double deltaTime) override;
    bool isPartnership(const Ref<IQMBattlePlayer>& local, const Ref<IQMBattlePlayer>& net) const override;

    void handleEvilRoundStart(const Ref<EvilRoundStart>& data) override;
    void handleEvilRoundOver(const Ref<EvilRoundOver>& data) override;
    void handleChangeType(const Ref<ChangeType>& chg) override;
    void handleBoxSync(const Ref<BattleBoxSync>& bs) override;
    void handleWeaponAmmoFull(const Ref<WeaponAmmoFull>& waf) override;
    bool handleInput(const std::string& keyCode, bool pushDown) override;

    void hideChooseRole();

protected:
    bool isAvailablePosition(const Vector3& position) const override;
    void updateScoreBoard() override;
    int32_t sideOf(const IQMBattlePlayer& player) const override; // 1 human, 2 infected
    void checkAcePlayer() override {}
    static void tellOfBoxes(const BattleBoxSync& bs, const char* tip); // shows `tip` if the local player is human

private:
    double _chooseTime = 0;  // ms left; 0: there is nothing to choose
    Ref<ChangeType> _choice; // the local player's last change of type, with the roles offered
};

} // namespace qm
